#pragma once

#include "engine/Layer.h"
#include "vlengine/VLSceneElement.h"
#include "vlengine/VLTileGround.h"
#include "vlengine/VLTileMap.h"

#include <filesystem>
#include <memory>
#include <set>

namespace VLEngine {

// A tile map with elements on it, scrolled so that one map point stands in the middle of the screen. Map
// points are points from the map's top left, y down. Child nodes of the scene are drawn over the elements;
// their positions count from the map's lower left, y up.
class VLMainScene : public engine::Layer {
public:
    VLMainScene();
    ~VLMainScene() override;

    // Loads the file at a full path. Its cells count at once; its images load in the background. When they
    // are there and all messages that were received are handled, didFinishLaunching or didLaunchingError is
    // called, never inside this call. A later launch silences an earlier one. False when there is nothing to
    // load.
    virtual bool launchMap(const char* fullPath);
    virtual void didFinishLaunching() {}
    virtual void didLaunchingError(const char* text) {}
    // Null before the first map.
    const VLTileMap* getMap() const { return map_.get(); }

    // A tap that hit no element with a click callback.
    virtual void onTouchAtMap(const engine::Point& mapPoint) {}
    // Whether the element gets a tap even when others stand in front of it.
    virtual bool isTappedFirst(const VLSceneElement& element) const { return false; }
    void setAcceptTouches(bool accept) { acceptTouches_ = accept; }

    // The default one before the first map.
    virtual engine::Size getCellSize() const;
    static engine::Size defaultCellSize();
    virtual engine::Size getMapSize() const;

    // The centre stops where the map's edge would come onto the screen.
    virtual engine::Point getMapCenter() const { return center_; }
    virtual void setMapCenter(engine::Point center);
    void setMapCenter(int x, int y) {
        setMapCenter(engine::Point{static_cast<float>(x), static_cast<float>(y)});
    }
    // The anchor of a map is the map point in the middle of the screen.
    void setAnchorPoint(engine::Point mapPoint) override { setMapCenter(mapPoint); }
    const engine::Point& getAnchorPoint() const override { return center_; }

    // World points, y up.
    engine::Point mapPointToScreenPoint(engine::Point mapPoint) const;
    engine::Point screenPointToMapPoint(engine::Point worldPoint) const;
    // Whether any part is on the screen.
    bool isMapRectIntersectScreen(const engine::Rect& mapRect) const;

    // Holds the element under the tag until it is removed; several may share a tag. Elements may be removed
    // while their array is walked from the back, and from inside their own callbacks.
    virtual void addElement(VLSceneElement* element);
    virtual void addElement(VLSceneElement* element, int tag);
    virtual void removeElement(VLSceneElement* element);
    virtual void removeElementWithTag(int tag);
    virtual void removeAllElements();
    // The first one with the tag, or null.
    VLSceneElement* getElementByTag(int tag) const;
    VLSortArray* arrayOfElement() const { return elements_; }

    // True for a blocked cell, one under an active dynamic mask, and any cell off the map: callers pass
    // negative numbers too.
    bool isPassMaskCell(unsigned column, unsigned row) const;
    // Whether something on the map stands in front of this place.
    bool isObjectMaskPos(engine::Point mapPoint) const;
    // Above 0 where a dynamic mask lies over the cell.
    int getDynamicMaskIndex(int column, int row) const;
    void setDynamicMask(int index, bool on);
    // Whether dynamic masks count. The game sets it before each launch.
    virtual void setHaveDynMask(bool have) { haveDynamicMasks_ = have; }

    void onEnter() override;
    void onExit() override;
    void draw() override;
    void touchesBegan(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;
    void touchesCancelled(engine::TouchSet& touches) override;

private:
    // The finger that came down last, and what lay under it then: the map may scroll before it lifts, and a
    // figure walk on.
    struct Press {
        engine::Weak<engine::Touch> finger;
        engine::Point began;  // world
        engine::Point place;  // on the map
        engine::Weak<VLSceneElement> element;
    };

    struct LoadedImages;
    static LoadedImages loadImages(const std::filesystem::path& file, const VLTileMap* map);
    void finishLaunch(const LoadedImages& loaded);
    void placeOnScreen();
    // The one that a tap there reaches, or null.
    VLSceneElement* elementAt(engine::Point mapPoint) const;

    std::shared_ptr<const VLTileMap> map_;
    VLTileGround ground_;  // shows the old map while the next one's images load
    engine::Ref<VLSortArray> elements_;
    std::set<int> activeDynamicMasks_;
    engine::Point center_;
    Press press_;
    int launches_ = 0;
    bool haveDynamicMasks_ = false;
    bool acceptTouches_ = true;
};

}  // namespace VLEngine
