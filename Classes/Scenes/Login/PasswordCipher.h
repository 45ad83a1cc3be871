#pragma once

#include <string>
#include <string_view>

// Protects saved passwords with AES-256-GCM, under the key of the platform's credential store.

// Returns a marked text, or an empty one when there is no key.
std::string encryptPassword(std::string_view password);
// Returns an empty text when the key is gone or the text was changed. A text without the mark comes from an
// older client and is the password itself.
std::string decryptPassword(std::string_view stored);
