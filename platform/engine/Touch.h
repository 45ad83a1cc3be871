#pragma once

#include "engine/Geometry.h"
#include "engine/Ref.h"

#include <vector>

namespace engine {

class Node;

// One finger on the screen, from its first contact to its last.
class Touch : public Object {
public:
    // Points, y down.
    Point locationInView() const { return location_; }
    // Points, y up.
    Point locationInWorld() const;
    Point locationIn(const Node& node) const;

    void moveTo(Point locationInView) { location_ = locationInView; }

private:
    Point location_;
};

// The touches of one event, oldest first. Delegates share the set: removing a touch hides it from the rest.
class TouchSet {
public:
    bool isEmpty() const { return touches_.empty(); }
    int count() const { return static_cast<int>(touches_.size()); }
    // The oldest one, or null.
    Touch* first() const { return touches_.empty() ? nullptr : touches_.front().get(); }
    bool contains(const Touch* touch) const;
    void add(Touch* touch) { touches_.emplace_back(touch); }
    void remove(const Touch* touch);
    void clear() { touches_.clear(); }

    std::vector<Ref<Touch>> snapshot() const { return touches_; }
    auto begin() const { return touches_.begin(); }
    auto end() const { return touches_.end(); }

private:
    std::vector<Ref<Touch>> touches_;
};

}  // namespace engine
