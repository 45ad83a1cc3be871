/*
 * Gives the stage's root the director's window size in init().
 */
#include "engine/Scene.h"

#include "engine/Director.h"

namespace engine {

bool Scene::init() {
    Node::setContentSize(director()->windowSize());
    return true;
}

}  // namespace engine
