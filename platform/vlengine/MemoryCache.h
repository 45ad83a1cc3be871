#pragma once

#include <cstddef>

// How much memory decoded animation frames may keep while nobody shows them.
class MemoryCache {
public:
    static void initCacheSize(std::size_t bytes);
    static std::size_t cacheSize();
};

// 1 after the graphics context was made anew: the map then draws its tiles from fresh textures and clears it.
extern unsigned char s_need_to_reflash_map_texture;
