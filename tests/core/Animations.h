#pragma once

#include "support/Files.h"

#include <fmt/format.h>

namespace test {

// Adds an animation of one frame to the resources, in a file of the same number.
inline void writeAnimation(const TemporaryFolder& resources, int number) {
    resources.write(fmt::format("common/ani/plist/{}.plist", number),
                    fmt::format(R"(<plist><dict><key>{}</key><dict>
                        <key>box</key><string>64 64</string>
                        <key>frames</key><dict><key>0</key><string>waiting.png 0 0 64 64 0 0</string></dict>
                        </dict></dict></plist>)",
                                number));
}

}  // namespace test
