#pragma once

#include "engine/Ref.h"

#include <vector>

namespace engine {

// A list of objects that holds a reference for each entry. It is an object itself, so it can be handed out
// and reach scripts. Whoever calls back while walking it walks a snapshot().
class Array : public Object {
public:
    static constexpr int kNotFound = -1;

    static Array* array() { return make<Array>(); }

    int count() const { return static_cast<int>(items_.size()); }
    bool isEmpty() const { return items_.empty(); }

    // Null outside the array.
    Object* objectAt(int index) const {
        return index >= 0 && index < count() ? items_[static_cast<std::size_t>(index)].get() : nullptr;
    }
    template <class T>
    T* at(int index) const {
        return static_cast<T*>(objectAt(index));
    }
    Object* last() const { return objectAt(count() - 1); }
    int indexOf(const Object* object) const;
    bool contains(const Object* object) const { return indexOf(object) != kNotFound; }

    void add(Object* object) { items_.emplace_back(object); }
    // An index beyond the end appends.
    void insertAt(int index, Object* object);
    void removeAt(int index);
    void remove(const Object* object) { removeAt(indexOf(object)); }
    void removeAll();

    std::vector<Ref<Object>> snapshot() const { return items_; }
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

private:
    std::vector<Ref<Object>> items_;
};

}  // namespace engine
