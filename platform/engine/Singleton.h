#pragma once

#include "engine/Ref.h"

#include <utility>

namespace engine {

// The order of destruction: features first, what they stand on last. Of equal ones, the newest is first.
enum class SingletonGroup { Feature, Game, Data, Library };

void rememberSingleton(SingletonGroup group, void (*purge)());
// Destroys all of them. Runs at the end of the program and between tests.
void purgeAllSingletons();

// class Chat : public engine::Object, public engine::Singleton<Chat> { … };
// T is created on first use and lives until purgeSingleton() or the program's end. What its constructor
// cannot do yet, because it needs getSingleton() itself, stands in onSingletonCreated().
template <class T, SingletonGroup Group = SingletonGroup::Feature>
class Singleton {
public:
    static T* getSingleton() {
        if (!instance_) {
            instance_ = new T();
            rememberSingleton(Group, &purgeSingleton);
            if constexpr (requires(T& object) { object.onSingletonCreated(); })
                instance_->onSingletonCreated();
        }
        return instance_;
    }

    static void purgeSingleton() {
        if (T* ended = std::exchange(instance_, nullptr)) ended->release();
    }

    static bool hasSingleton() { return instance_ != nullptr; }

private:
    static inline T* instance_ = nullptr;
};

}  // namespace engine
