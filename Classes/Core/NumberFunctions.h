#pragma once

#include <cstdint>

// The bits of 32-bit numbers, for scripts, whose numbers have none.

// Reads the same bits as an unsigned number.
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
