#pragma once

#include <cstddef>
#include <utility>

namespace engine {

class Object;
template <class T>
class Ref;

namespace detail {

// Says whether an object still lives. Shared by the object and everything that looks at it.
struct LifeMark {
    Object* object = nullptr;
    unsigned users = 1;
};

inline void leave(LifeMark* mark) {
    if (mark && --mark->users == 0) delete mark;
}

}  // namespace detail

// Carries the object that a copy is to fill; without one, the copy makes its own.
struct CopyZone {
    Object* object = nullptr;
};

// Base of all scene objects: counted, and owned through Ref. Only the engine's thread touches objects.
// A new object carries one reference for its maker; make<T>() hands that one to the autorelease pool.
class Object {
public:
    Object();
    Object(const Object&) : Object() {}  // a copy counts its own references
    Object& operator=(const Object&) { return *this; }
    virtual ~Object();

    // Only Ref, the pool and the script glue count references by hand.
    void retain() { ++references_; }
    void release();
    void autorelease();

    unsigned retainCount() const { return references_; }
    // Returns how many objects exist, for tests that look for leaks.
    static std::size_t liveCount();

    // Fills the zone's object or a new one.
    virtual Ref<Object> copyWithZone(CopyZone* zone);

    // Called every frame once Scheduler::scheduleUpdate was asked for this object.
    virtual void update(float seconds) {}

    detail::LifeMark* lifeMark();

private:
    unsigned references_ = 1;
    detail::LifeMark* lifeMark_ = nullptr;
};

// Releases what make<T>() and autorelease() left in the pool. The director does it at the end of each frame.
void drainAutoreleasePool();

// Keeps an object until the end of the frame, for code that goes on after a callback which may drop it.
inline void keepForThisFrame(Object* object) {
    object->retain();
    object->autorelease();
}

// What to do with the script value of an object that ends. Set by the script engine.
using ObjectEndHook = void (*)(Object*);
void setObjectEndHook(ObjectEndHook hook);

}  // namespace engine
