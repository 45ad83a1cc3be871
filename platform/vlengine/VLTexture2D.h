#pragma once

#include "engine/Texture.h"

namespace VLEngine {

class VLTexture2D {
public:
    // One texture for all, which draws nothing: it hides what it stands in for.
    static engine::Texture* emptyTexture();
};

}  // namespace VLEngine
