/*
 * Gives tests Lua source text: a line that loads a helper script, and numbers from ordinary to
 * extreme.
 */
#pragma once

#include "support/BuildPaths.h"

#include <string>

namespace test {

// Lua that loads odd_arguments.lua.
inline std::string loadOddArguments() {
    return "dofile([[" + std::string(sourceFolder) + "/tests/support/odd_arguments.lua]])";
}

// The last entry makes NaN in Lua.
inline const std::string kOddNumbers[] = {"1",   "0",   "1e-30", "-1",    "30",
                                          "1e5", "4e9", "-4e9",  "1e300", "0 / 0"};

}  // namespace test
