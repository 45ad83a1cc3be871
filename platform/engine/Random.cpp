#include "engine/Random.h"

#include <cstdlib>

namespace engine {

float random01() {
    // As many bits as a float holds: with more of them the largest would round up to 1.
    static_assert(RAND_MAX == 0x7FFFFFFF);
    constexpr int kSpareBits = 7;
    constexpr float kSteps = 1 << 24;
    return static_cast<float>(std::rand() >> kSpareBits) / kSteps;
}

}  // namespace engine
