#pragma once

#include "engine/Object.h"

#include <concepts>
#include <type_traits>
#include <utility>

namespace engine {

// Owns a counted object. Always adds a reference of its own.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object) {
        if (object_) object_->retain();
    }
    Ref(const Ref& other) : Ref(other.object_) {}
    Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : Ref(other.get()) {}
    ~Ref() { reset(); }

    // Takes the new object before it lets go of the old one, so assigning the same one again is safe.
    Ref& operator=(Ref other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }

    void reset() {
        if (T* old = std::exchange(object_, nullptr)) old->release();
    }

    T* get() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    operator T*() const { return object_; }

private:
    T* object_ = nullptr;
};

// Looks at an object without owning it; reads null once the object's end has begun.
// T may be an interface: then the Weak is made from the object behind it.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(std::nullptr_t) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Weak(U* object) : pointer_(object) {
        watch(object ? static_cast<Object*>(object)->lifeMark() : nullptr);
    }
    template <class U>
        requires std::convertible_to<U*, T*>
    Weak(const Ref<U>& object) : Weak(object.get()) {}
    Weak(const Weak& other) : pointer_(other.pointer_) { watch(other.mark_); }
    template <class U>
        requires std::convertible_to<U*, T*>
    Weak(const Weak<U>& other) : pointer_(other.pointer_) {
        watch(other.mark_);
    }
    Weak(Weak&& other) noexcept
        : pointer_(std::exchange(other.pointer_, nullptr)), mark_(std::exchange(other.mark_, nullptr)) {}
    ~Weak() { detail::leave(mark_); }

    Weak& operator=(Weak other) noexcept {
        std::swap(pointer_, other.pointer_);
        std::swap(mark_, other.mark_);
        return *this;
    }

    T* get() const { return mark_ && mark_->object ? pointer_ : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }

    // The object behind the pointer, to keep it alive during a call.
    Object* object() const { return mark_ ? mark_->object : nullptr; }

    // Still true after the object's end, when its address may belong to another one.
    bool isSameObjectAs(const auto& other) const { return mark_ == other.mark_; }

private:
    template <class U>
    friend class Weak;

    void watch(detail::LifeMark* mark) {
        mark_ = mark;
        if (mark_) ++mark_->users;
    }

    T* pointer_ = nullptr;
    detail::LifeMark* mark_ = nullptr;
};

namespace detail {

template <class T, class... Args>
bool initialise(T& object, Args&&... args) {
    if constexpr (requires { object.init(std::forward<Args>(args)...); })
        return object.init(std::forward<Args>(args)...);
    else
        static_assert(sizeof...(Args) == 0, "there is no init() for these arguments");
    return true;
}

template <class T, class Class, class... Params, class... Args>
bool initialise(T& object, bool (Class::*initialiser)(Params...), Args&&... args) {
    return (object.*initialiser)(std::forward<Args>(args)...);
}

}  // namespace detail

// Makes an object and runs its init(args…), or the initialiser given first: make<Label>(&Label::initWithText,
// text). The pointer lives until the end of the frame unless somebody takes a Ref; null when the initialiser
// fails.
template <class T, class... Args>
T* make(Args&&... args) {
    auto* object = new T();
    if (!detail::initialise(*object, std::forward<Args>(args)...)) {
        object->release();
        return nullptr;
    }
    object->autorelease();
    return object;
}

// Null without a zone, and when it carries no object of this class.
template <class T>
T* objectIn(const CopyZone* zone) {
    return zone ? dynamic_cast<T*>(zone->object) : nullptr;
}

// For copyWithZone, like make(): initialises the zone's object, or else a new one.
template <class T, class... Args>
T* makeIn(CopyZone* zone, Args&&... args) {
    auto* object = objectIn<T>(zone);
    if (!object) return make<T>(std::forward<Args>(args)...);
    return detail::initialise(*object, std::forward<Args>(args)...) ? object : nullptr;
}

}  // namespace engine
