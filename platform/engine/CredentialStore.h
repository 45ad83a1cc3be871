#pragma once

#include <array>
#include <cstddef>
#include <optional>

namespace engine {

using CredentialKey = std::array<std::byte, 32>;

// The key with which the game protects what it keeps of the player's, such as passwords. Made on first use;
// it lies apart from the game's files and is open to this user alone. Nothing when it can't be kept.
std::optional<CredentialKey> credentialKey();

}  // namespace engine
