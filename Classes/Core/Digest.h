#pragma once

#include "vlengine/VLString.h"

#include <cstddef>
#include <string_view>

// MD5 digests as 32 hexadecimal digits. They tell files and texts apart; they protect nothing.
VLEngine::VLString VLMD5_getMd5(const void* bytes, std::size_t length, bool upperCase);
// Returns an empty value for a null text.
VLEngine::VLString getMD5(const char* text, unsigned long length, bool upperCase);
VLEngine::VLString getMD5(const char* text);

// Returns the digest with which the game server checks the client's data files: that of the key, then of the
// file. Returns an empty value when the file can't be read.
VLEngine::VLString VLMD5_getFileMd5(const char* path, bool upperCase = false);
// Sets the key of file digests, a text of 32 characters that client and server share.
void setFileDigestKey(std::string_view key);
