/*
 * Turns a password into one self-contained string and back. Both directions share runCipher, which
 * works in place, as GCM keeps the length: the result is the password plus 32 bytes for mark,
 * nonce and tag. Each failure gives an empty string, which callers can't tell from an empty
 * password.
 */
#include "Scenes/Login/PasswordCipher.h"

#include "engine/CredentialStore.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

namespace {

// The stored bytes are the mark, the nonce, the encrypted password and the tag. Nobody can type the mark.
constexpr std::string_view kMark = "\x01gcm";
// This is OpenSSL's default nonce length for GCM, so runCipher sets none. Another size would need
// an extra control call there.
constexpr int kNonceSize = 12;
constexpr int kTagSize = 16;

// The values 0 and 1 are passed straight to EVP_CipherInit_ex as its direction, so their order
// matters.
enum Direction { kDecrypt, kEncrypt };

unsigned char* bytesOf(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

// Converts the text in place. Encrypting fills the tag, and decrypting checks it.
bool runCipher(Direction direction, std::string nonce, std::string& text, std::string& tag) {
    const auto key = engine::credentialKey();
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> owned(EVP_CIPHER_CTX_new(),
                                                                                &EVP_CIPHER_CTX_free);
    EVP_CIPHER_CTX* cipher = owned.get();
    if (!key || !cipher) return false;
    const auto* keyBytes = reinterpret_cast<const unsigned char*>(key->data());
    const auto passTag = [&](int how) { return EVP_CIPHER_CTX_ctrl(cipher, how, kTagSize, tag.data()) == 1; };
    int written = 0;
    // The order is fixed by GCM. Decrypting needs the tag before the final call, which checks it;
    // encrypting can fetch it only after that call.
    return EVP_CipherInit_ex(cipher, EVP_aes_256_gcm(), nullptr, keyBytes, bytesOf(nonce), direction) == 1 &&
           EVP_CipherUpdate(cipher, bytesOf(text), &written, bytesOf(text), static_cast<int>(text.size())) ==
               1 &&
           (direction == kEncrypt || passTag(EVP_CTRL_GCM_SET_TAG)) &&
           EVP_CipherFinal_ex(cipher, bytesOf(text) + written, &written) == 1 &&
           (direction == kDecrypt || passTag(EVP_CTRL_GCM_GET_TAG));
}

}  // namespace

std::string encryptPassword(std::string_view password) {
    std::string nonce(kNonceSize, '\0');
    std::string text(password);
    std::string tag(kTagSize, '\0');
    // Each call draws a new nonce, since GCM loses its protection when a nonce repeats under the
    // same key.
    if (RAND_bytes(bytesOf(nonce), kNonceSize) != 1 || !runCipher(kEncrypt, nonce, text, tag)) return "";
    return std::string(kMark) + nonce + text + tag;
}

std::string decryptPassword(std::string_view stored) {
    if (!stored.starts_with(kMark)) return std::string(stored);
    stored.remove_prefix(kMark.size());
    // Without this test the subtraction below would wrap around. Exactly 28 bytes is valid and
    // stands for an empty password.
    if (stored.size() < kNonceSize + kTagSize) return "";
    std::string text(stored.substr(kNonceSize, stored.size() - kNonceSize - kTagSize));
    std::string tag(stored.substr(stored.size() - kTagSize));
    return runCipher(kDecrypt, std::string(stored.substr(0, kNonceSize)), text, tag) ? text : "";
}
