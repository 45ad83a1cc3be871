#pragma once

namespace engine {

int physicalMemoryMB();

}  // namespace engine
