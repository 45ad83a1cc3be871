#include "engine/Device.h"

#include <unistd.h>

namespace engine {

int physicalMemoryMB() {
    constexpr long kBytesPerMB = 1024 * 1024;
    return static_cast<int>(sysconf(_SC_PHYS_PAGES) / (kBytesPerMB / sysconf(_SC_PAGESIZE)));
}

}  // namespace engine
