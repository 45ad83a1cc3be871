#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/Ref.h"

#include <vector>

namespace VLEngine {

class VLMainScene;
class VLSceneElement;

// What a map keeps in drawing order: smaller keys are drawn first.
class VLSortObject : public engine::Object {
public:
    virtual int getSortKey() const { return sortKey_; }
    virtual void setSortKey(int key) { sortKey_ = key; }
    virtual int getTag() const { return tag_; }
    virtual void setTag(int tag) { tag_ = tag; }

private:
    int sortKey_ = 0;
    int tag_ = 0;
};

// The elements of a map, sorted when the map draws them. Holds a reference for each.
class VLSortArray : public engine::Object {
public:
    const std::vector<engine::Ref<VLSceneElement>>& getVector() const { return elements_; }
    int count() const { return static_cast<int>(elements_.size()); }

    void add(VLSceneElement* element) { elements_.emplace_back(element); }
    void remove(const VLSceneElement* element);
    // Equal keys keep their order.
    void sort();

private:
    std::vector<engine::Ref<VLSceneElement>> elements_;
};

using ElementCallback = engine::Callback<VLSceneElement*>;

// Something that stands on a map. Positions and rectangles are in map units: points from the map's top left,
// y down. "In pixels" means the same, multiplied by the display's pixels for a point.
class VLSceneElement : public VLSortObject {
public:
    // The copy stands at the same place, but on no map, and is not started.
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override;

    // Null while it is on no map. Only the map sets it.
    virtual VLMainScene* getMainScene() const { return mainScene_; }
    virtual void setMainScene(VLMainScene* scene) { mainScene_ = scene; }

    // Who stands further down the map is drawn later.
    virtual void setPosition(engine::Point position);
    virtual void setPosition(int x, int y);
    virtual const engine::Point& getPosition() const { return position_; }
    // What the element covers of the map; moves with it.
    virtual const engine::Rect& getFrameRect() const { return frameRect_; }
    void setFrameRect(const engine::Rect& rect) { frameRect_ = rect; }
    virtual engine::Rect getFrameRectInPixels() const;

    // What kind of thing this is, as bits; the game gives them their meaning.
    virtual int getFlag() const { return flag_; }
    virtual void setFlag(int flag) { flag_ = flag; }
    virtual bool getIsVisibled() const { return visible_; }
    virtual void setIsVisibled(bool visible) { visible_ = visible; }

    // The map starts its elements while it is on the stage, and cleans them up when they or it leave.
    virtual void startup() { started_ = true; }
    // Stops every timer of this element too, also of one that never started.
    virtual void cleanup();
    bool isStarted() const { return started_; }

    // In the map's node space.
    virtual void draw() {}

    // Called when the element is tapped; the map then hears nothing of the tap.
    void setSelectorOnClicked(const ElementCallback& callback) { onClicked_ = callback; }
    const ElementCallback& selectorOnClicked() const { return onClicked_; }

private:
    VLMainScene* mainScene_ = nullptr;
    engine::Point position_;
    engine::Rect frameRect_;
    int flag_ = 0;
    bool visible_ = true;
    bool started_ = false;
    ElementCallback onClicked_;
};

}  // namespace VLEngine
