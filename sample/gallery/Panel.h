#pragma once

#include "VLNode.h"
#include "vlengine/VLPoint9Atlas.h"

namespace gallery {

// A dark sheet with one of the toolkit's frames, by its name in "kernal/".
class Panel : public VLEngine::VLNode {
public:
    static Panel* panel(engine::Size size, const char* frame) { return engine::make<Panel>(size, frame); }
    bool init(engine::Size size, const char* frame);
    void draw() override;

private:
    engine::Ref<VLEngine::VLPoint9Atlas> frame_;
};

}  // namespace gallery
