#include "vlengine/MemoryCache.h"

namespace {

constexpr std::size_t kDefaultSize = 20 * 1024 * 1024;

std::size_t size = kDefaultSize;

}  // namespace

void MemoryCache::initCacheSize(std::size_t bytes) {
    size = bytes;
}

std::size_t MemoryCache::cacheSize() {
    return size;
}

unsigned char s_need_to_reflash_map_texture = 0;
