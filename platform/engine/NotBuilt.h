#pragma once

namespace engine {

// Stands in a function that is still to be built: logs once what is missing and gives an empty value of any
// type.
class NotBuilt {
public:
    NotBuilt(bool& logged, const char* what);

    template <class T>
    operator T() const {
        return T{};
    }
};

}  // namespace engine

#define NOT_BUILT(what)                 \
    ::engine::NotBuilt(                 \
        []() -> bool& {                 \
            static bool logged = false; \
            return logged;              \
        }(),                            \
        what)
