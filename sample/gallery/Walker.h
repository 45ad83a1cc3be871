#pragma once

#include "VLRole.h"

namespace gallery {

// The sample's figure. Faces where it goes, and moves its legs only on the way.
class Walker : public VLEngine::VLRole {
public:
    Walker();

    void stand();
    void walk();

    void willSetPosition(engine::Point position) override;
    void beginMove() override { walk(); }
    void endMove() override { stand(); }

private:
    void show(unsigned action);
};

}  // namespace gallery
