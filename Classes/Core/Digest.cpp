/*
 * Computes all digests with one small wrapper around OpenSSL, which takes its input in pieces and
 * is read once at the end. Digests of files start with a shared key that lives in this process, so
 * setFileDigestKey has to run before the first file is checked; digests of bytes and texts don't
 * use it.
 */
#include "Core/Digest.h"

#include <openssl/evp.h>

#include <array>
#include <cstdio>
#include <cstring>
#include <memory>
#include <string>

namespace {

class Md5 {
public:
    Md5() { EVP_DigestInit_ex(context_.get(), EVP_md5(), nullptr); }

    void add(const void* bytes, std::size_t length) { EVP_DigestUpdate(context_.get(), bytes, length); }

    // Ends the computation, so it must be the last call on the object.
    VLEngine::VLString text(bool upperCase) {
        std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
        unsigned length = 0;
        EVP_DigestFinal_ex(context_.get(), digest.data(), &length);
        const char* const digits = upperCase ? "0123456789ABCDEF" : "0123456789abcdef";
        std::string text;
        for (unsigned i = 0; i < length; ++i) {
            // The high half of the byte comes first and zeros are kept: 10 becomes "0a", so 16
            // bytes always give 32 digits.
            text += digits[digest[i] >> 4];
            text += digits[digest[i] & 15];
        }
        return text;
    }

private:
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context_{EVP_MD_CTX_new(), &EVP_MD_CTX_free};
};

struct CloseFile {
    void operator()(std::FILE* file) const { std::fclose(file); }
};

std::string& fileDigestKey() {
    static std::string key;
    return key;
}

}  // namespace

VLEngine::VLString VLMD5_getMd5(const void* bytes, std::size_t length, bool upperCase) {
    Md5 digest;
    digest.add(bytes, length);
    return digest.text(upperCase);
}

VLEngine::VLString getMD5(const char* text, unsigned long length, bool upperCase) {
    return text ? VLMD5_getMd5(text, length, upperCase) : VLEngine::VLString();
}

VLEngine::VLString getMD5(const char* text) {
    // strlen must not see a null pointer; the other overload then returns the empty value.
    return getMD5(text, text ? std::strlen(text) : 0, false);
}

VLEngine::VLString VLMD5_getFileMd5(const char* path, bool upperCase) {
    const std::unique_ptr<std::FILE, CloseFile> file(path ? std::fopen(path, "rb") : nullptr);
    if (!file) return {};
    Md5 digest;
    digest.add(fileDigestKey().data(), fileDigestKey().size());
    // The server reads its copy as lines of text too, so what follows a zero byte in a line doesn't count.
    std::array<char, 1024> line{};
    // Each round reads up to a line end or 1023 bytes, so a longer line comes in several pieces.
    while (std::fgets(line.data(), line.size(), file.get()))
        digest.add(line.data(), std::strlen(line.data()));
    return std::ferror(file.get()) ? VLEngine::VLString() : digest.text(upperCase);
}

void setFileDigestKey(std::string_view key) {
    fileDigestKey() = key;
}
