#pragma once

#include <map>
#include <memory>
#include <typeindex>

namespace sample {

// Lets each area keep a type of its own in the server, a character or a session, which need not know it.
class AreaStates {
public:
    // Made on first use.
    template <class State>
    State& state() {
        std::shared_ptr<void>& state = states_[typeid(State)];
        if (!state) state = std::make_shared<State>();
        return *static_cast<State*>(state.get());
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> states_;
};

}  // namespace sample
