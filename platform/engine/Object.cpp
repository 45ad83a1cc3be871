#include "engine/Object.h"

#include "engine/Ref.h"

#include <vector>

namespace engine {

namespace {

// An object that ends holds this many references, so that callbacks made from its destructor cannot end it
// twice.
constexpr unsigned kEnding = 1U << 30;

std::vector<Object*>& pool() {
    static std::vector<Object*> objects;
    return objects;
}

ObjectEndHook endHook = nullptr;
std::size_t liveObjects = 0;

}  // namespace

Object::Object() {
    ++liveObjects;
}

std::size_t Object::liveCount() {
    return liveObjects;
}

Object::~Object() {
    --liveObjects;
    if (endHook) endHook(this);
    if (lifeMark_) lifeMark_->object = nullptr;
    detail::leave(lifeMark_);
}

void Object::release() {
    if (--references_ != 0) return;
    references_ = kEnding;
    if (lifeMark_) lifeMark_->object = nullptr;
    delete this;
}

void Object::autorelease() {
    pool().push_back(this);
}

Ref<Object> Object::copyWithZone(CopyZone* zone) {
    return zone ? zone->object : nullptr;
}

detail::LifeMark* Object::lifeMark() {
    if (!lifeMark_) lifeMark_ = new detail::LifeMark{references_ < kEnding ? this : nullptr};
    return lifeMark_;
}

void drainAutoreleasePool() {
    // Destructors may put further objects into the pool.
    while (!pool().empty()) {
        std::vector<Object*> objects;
        objects.swap(pool());
        for (Object* object : objects) object->release();
    }
}

void setObjectEndHook(ObjectEndHook hook) {
    endHook = hook;
}

}  // namespace engine
