#pragma once

#include "engine/Clock.h"

#include <cstdint>

// Clocks, and bits of 32-bit numbers, for scripts that have neither.

inline unsigned int currentTimeInSecond() {
    return static_cast<unsigned int>(engine::currentSeconds());
}
inline unsigned int timeForLua() {
    return currentTimeInSecond();
}
// Milliseconds since 1970.
inline std::int64_t getCurTimeInMS() {
    const engine::TimeOfDay now = engine::timeOfDay();
    return now.seconds * 1000 + now.microseconds / 1000;
}
inline std::int64_t getCurrentTime() {
    return getCurTimeInMS();
}
// In hundredths of seconds, in spite of its name; the low 32 bits.
inline unsigned int currentTimeInMS() {
    return static_cast<unsigned int>(getCurTimeInMS() / 10);
}

// The same bits, read as an unsigned number.
inline std::int64_t convertInt(int value) {
    return static_cast<unsigned int>(value);
}
inline unsigned int intToUint(int value) {
    return static_cast<unsigned int>(value);
}

inline unsigned int getLeftMoveBit(unsigned char places) {
    return 1U << (places % 32);
}
inline unsigned int getAndBit(unsigned int a, unsigned int b) {
    return a & b;
}
inline unsigned int getOrBit(unsigned int a, unsigned int b) {
    return a | b;
}
inline unsigned int getXorBit(unsigned int a, unsigned int b) {
    return a ^ b;
}
