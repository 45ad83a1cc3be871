#pragma once

// Writes one line to the diagnostic log, in the style of printf. It is cut after 1023 bytes.
[[gnu::format(printf, 1, 2)]] void vlLog(const char* format, ...);
