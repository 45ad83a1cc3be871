#pragma once

#include "engine/Node.h"

namespace engine {

// The root of what is on the stage. Has the window's size.
class Scene : public Node {
public:
    static Scene* scene() { return make<Scene>(); }

    bool init() override;
};

}  // namespace engine
