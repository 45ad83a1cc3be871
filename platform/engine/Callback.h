#pragma once

#include "engine/Ref.h"

#include <array>
#include <cstring>
#include <tuple>
#include <utility>

namespace engine {

// A member function of an object that is not kept alive by it: {this, &MapLayer::onTick}.
// The function may take fewer arguments, or a base of the sender's class. A call on a dead target does
// nothing; during a call the target stays alive, and the callback itself may be replaced or destroyed.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class Target, class Result, class Class, class... Params>
        requires std::derived_from<Target, Class>
    Callback(Target* target, Result (Class::*member)(Params...))
        : target_(static_cast<Class*>(target), static_cast<Object*>(target)),
          invoke_(&invokeMember<Class, Result (Class::*)(Params...), sizeof...(Params)>) {
        static_assert(sizeof(member) <= sizeof(member_),
                      "member pointers of virtual bases are not supported");
        std::memcpy(member_.data(), &member, sizeof(member));
    }

    void operator()(Args... args) const {
        const Ref<Object> alive = target_.life.get();
        if (!alive) return;
        const auto member = member_;
        invoke_(target_.self, member, args...);
    }

    // Null once the target's end has begun.
    Object* target() const { return target_.life.get(); }
    explicit operator bool() const { return target() != nullptr; }

    bool isFor(const Object* object) const { return object && target() == object; }

    friend bool operator==(const Callback& a, const Callback& b) {
        return a.invoke_ == b.invoke_ && a.member_ == b.member_ &&
               a.target_.life.isSameObjectAs(b.target_.life);
    }

private:
    using MemberBytes = std::array<unsigned char, 2 * sizeof(void*)>;
    using Invoke = void (*)(void*, const MemberBytes&, Args&...);

    struct TargetPointer {
        TargetPointer() = default;
        TargetPointer(void* selfPointer, Object* object) : self(selfPointer), life(object) {}
        void* self = nullptr;
        Weak<Object> life;
    };

    template <class Class, class Member, std::size_t Count>
    static void invokeMember(void* self, const MemberBytes& bytes, Args&... args) {
        Member member;
        std::memcpy(&member, bytes.data(), sizeof(member));
        auto all = std::tie(args...);
        [&]<std::size_t... Index>(std::index_sequence<Index...>) {
            (static_cast<Class*>(self)->*member)(std::get<Index>(all)...);
        }(std::make_index_sequence<Count>());
    }

    TargetPointer target_;
    MemberBytes member_{};
    Invoke invoke_ = nullptr;
};

}  // namespace engine
