#pragma once

// One line to the diagnostic log, printf-style; at most 1023 bytes of it.
[[gnu::format(printf, 1, 2)]] void vlLog(const char* format, ...);
