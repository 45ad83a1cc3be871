#pragma once

#include <functional>

namespace engine {

// Lets tests hear of every file that readAll() reads; null stops it. Workers call the listener too, one at a
// time.
void setFileReadListener(std::function<void(const char* path)> listener);

}  // namespace engine
