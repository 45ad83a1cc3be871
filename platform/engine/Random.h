#pragma once

namespace engine {

// Uniform in [0, 1), from the C library's generator: srand makes a run repeatable.
float random01();

}  // namespace engine
