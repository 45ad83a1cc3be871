/*
 * Holds one byte limit for the whole process, 20 MiB until initCacheSize() replaces it.
 */
#include "vlengine/MemoryCache.h"

unsigned char s_need_to_reflash_map_texture = 0;

namespace {

std::size_t maxBytes = std::size_t{20} << 20;

}  // namespace

void MemoryCache::initCacheSize(std::size_t bytes) {
    maxBytes = bytes;
}

std::size_t MemoryCache::cacheSize() {
    return maxBytes;
}
