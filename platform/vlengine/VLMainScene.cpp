/*
 * Shows a tile map by moving the whole node under the window, runs the elements that stand on it
 * and turns touches into taps. setMapCenter limits center_ and placeOnScreen derives the node's
 * position from it; map points count y downwards and node points upwards, so conversions flip y by
 * the map's height. Adding and removing change elements_ and the element's main scene together,
 * and startup and cleanup also follow the scene's own entering and leaving. draw and elementAt
 * sort the elements first, so both work from back to front.
 */
#include "vlengine/VLMainScene.h"

#include "engine/Director.h"
#include "engine/Renderer.h"
#include "vlengine/MemoryCache.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace VLEngine {

namespace {

// A finger that moves further between touching and leaving the screen didn't tap. Points.
constexpr float kLongestTapMove = 40;

// Pixels, as in all maps of the game.
constexpr float kDefaultCellSide = 40;

// The map may be smaller than the window; then its middle stays in the middle.
float clampCenter(float center, float window, float map) {
    // On a map 1000 wide in a window of 400 the centre stays within 200 and 800, so 50 becomes
    // 200. A map 300 wide gives 150 whatever is asked. The first case also keeps clamp from
    // getting a lower bound above its upper one.
    return map <= window ? map / 2 : std::clamp(center, window / 2, map - window / 2);
}

}  // namespace

VLMainScene::VLMainScene() : elements_(engine::make<VLSortArray>()) {
    setIsTouchEnabled(true);
}

VLMainScene::~VLMainScene() {
    VLMainScene::removeAllElements();
}

engine::Size VLMainScene::getCellSize() const {
    if (!map_) return defaultCellSize();
    const engine::Size pixels{static_cast<float>(map_->cellWidth), static_cast<float>(map_->cellHeight)};
    return pixels * (1 / engine::director()->contentScaleFactor());
}

engine::Size VLMainScene::defaultCellSize() {
    // Pixels to points: at a scale factor of 2 the side is 20 points.
    return engine::Size{kDefaultCellSide, kDefaultCellSide} * (1 / engine::director()->contentScaleFactor());
}

engine::Size VLMainScene::getMapSize() const {
    if (!map_) return {};
    const engine::Size cell = VLMainScene::getCellSize();
    return {cell.width * static_cast<float>(map_->columns), cell.height * static_cast<float>(map_->rows)};
}

void VLMainScene::setMapCenter(engine::Point center) {
    center_ = center;
    // Before the first map there is nothing to limit against. The wish is kept as it is, and
    // finishLaunch passes it in again once the map is ready.
    if (!map_) return;
    const engine::Size window = engine::director()->windowSize();
    const engine::Size map = getMapSize();
    center_ = {clampCenter(center.x, window.width, map.width),
               clampCenter(center.y, window.height, map.height)};
    placeOnScreen();
}

void VLMainScene::placeOnScreen() {
    const engine::Size window = engine::director()->windowSize();
    const float pixels = engine::director()->contentScaleFactor();
    // Whole pixels: at fractions of them, pictures blur and gaps open between tiles.
    const auto toPixel = [&](float points) { return std::round(points * pixels) / pixels; };
    // center_.y counts from the map's top, the node's y from its bottom. With a window 600 high, a
    // map 2000 high and a centre at 500, that point lies 1500 above the lower edge, so the node
    // goes to 300 - 1500 = -1200.
    setPosition({toPixel(window.width / 2 - center_.x),
                 toPixel(window.height / 2 - (getMapSize().height - center_.y))});
}

engine::Point VLMainScene::mapPointToScreenPoint(engine::Point mapPoint) const {
    return toWorld({mapPoint.x, getMapSize().height - mapPoint.y});
}

engine::Point VLMainScene::screenPointToMapPoint(engine::Point worldPoint) const {
    const engine::Point inNode = toNode(worldPoint);
    return {inNode.x, getMapSize().height - inNode.y};
}

bool VLMainScene::isMapRectIntersectScreen(const engine::Rect& mapRect) const {
    const engine::Size window = engine::director()->windowSize();
    return mapRect.intersects({center_ - window.middle(), window});
}

void VLMainScene::addElement(VLSceneElement* element) {
    if (element) addElement(element, element->getTag());
}

void VLMainScene::addElement(VLSceneElement* element, int tag) {
    if (!element) return;
    element->setTag(tag);
    VLMainScene* before = element->getMainScene();
    // An element that is already here only gets its new tag; it is neither added twice nor started
    // again.
    if (before == this) return;
    // Leaving the old scene may drop the last reference, so this one carries the element over.
    const engine::Ref<VLSceneElement> alive = element;
    if (before) before->removeElement(element);
    elements_->add(element);
    element->setMainScene(this);
    // In a scene that isn't running yet, onEnter starts the element later.
    if (isRunning()) element->startup();
}

void VLMainScene::removeElement(VLSceneElement* element) {
    if (!element || element->getMainScene() != this) return;
    const engine::Ref<VLSceneElement> alive = element;
    // The element is out of the array and has no scene before its cleanup runs, so a cleanup that
    // removes the element again returns at the check above.
    elements_->remove(element);
    element->setMainScene(nullptr);
    element->cleanup();
}

void VLMainScene::removeElementWithTag(int tag) {
    removeElement(getElementByTag(tag));
}

void VLMainScene::removeAllElements() {
    // One by one from the back, since a clean-up may remove others.
    while (elements_->count() > 0) VLMainScene::removeElement(elements_->getVector().back());
}

VLSceneElement* VLMainScene::getElementByTag(int tag) const {
    const auto& elements = elements_->getVector();
    const auto found = std::find_if(elements.begin(), elements.end(),
                                    [&](const auto& element) { return element->getTag() == tag; });
    return found == elements.end() ? nullptr : found->get();
}

bool VLMainScene::isPassMaskCell(unsigned column, unsigned row) const {
    const int x = static_cast<int>(column);
    const int y = static_cast<int>(row);
    // A negative number passed as unsigned turns back here: 4294967295 becomes -1, which is not
    // inside the map and so counts as blocked.
    if (!map_ || !map_->isInside(x, y) || map_->at(map_->mask, x, y) != 0) return true;
    const int mask = getDynamicMaskIndex(x, y);
    return mask > 0 && activeDynamicMasks_.contains(mask);
}

bool VLMainScene::isObjectMaskPos(engine::Point mapPoint) const {
    if (!map_) return false;
    const engine::Size cell = getCellSize();
    // Rounds down rather than towards zero: with cells 40 wide, x = -5 gives column -1, where a
    // plain cast would give column 0.
    return map_->at(map_->object, static_cast<int>(std::floor(mapPoint.x / cell.width)),
                    static_cast<int>(std::floor(mapPoint.y / cell.height))) != 0;
}

int VLMainScene::getDynamicMaskIndex(int column, int row) const {
    // While dynamic masks don't count, every cell answers 0, and isPassMaskCell then ignores the
    // active ones.
    return map_ && haveDynamicMasks_ ? static_cast<int>(map_->at(map_->dynamic, column, row)) : 0;
}

void VLMainScene::setDynamicMask(int index, bool on) {
    if (on)
        activeDynamicMasks_.insert(index);
    else
        activeDynamicMasks_.erase(index);
}

void VLMainScene::onEnter() {
    Layer::onEnter();
    // Copies, here and below: an element may add or remove others.
    for (const auto& element : std::vector(elements_->getVector()))
        if (element->getMainScene() == this) element->startup();
}

void VLMainScene::onExit() {
    // The elements stay in the scene and are started again by the next onEnter.
    for (const auto& element : std::vector(elements_->getVector())) element->cleanup();
    Layer::onExit();
}

void VLMainScene::draw() {
    Layer::draw();
    if (!map_) return;
    if (s_need_to_reflash_map_texture) {
        ground_.reload();
        s_need_to_reflash_map_texture = 0;
    }
    const float pixels = engine::director()->contentScaleFactor();
    // Not simply around the centre: the scene may be moved aside for the keyboard, or shaken.
    const engine::Size window = engine::director()->windowSize();
    // The visible area is needed twice: in map points to choose the elements, and in the node's
    // own points for the ground, which takes it in pixels.
    const auto visible = engine::Rect::between(screenPointToMapPoint({}),
                                               screenPointToMapPoint({window.width, window.height}));
    const auto visibleGround = engine::Rect::between(toNode({}), toNode({window.width, window.height}));
    ground_.draw(engine::director()->renderer(), visibleGround * pixels, pixels);
    elements_->sort();
    // Titles, mounts and effects reach beyond an element's own frame, by this many points at most.
    constexpr float kReach = 400;
    const engine::Rect near(visible.left() - kReach, visible.bottom() - kReach,
                            visible.size.width + 2 * kReach, visible.size.height + 2 * kReach);
    for (const auto& element : std::vector(elements_->getVector())) {
        // Either test is enough, since an element's position need not lie within its frame.
        const bool isNear = near.contains(element->getPosition()) || near.intersects(element->getFrameRect());
        if (isNear && element->getIsVisibled()) element->draw();
    }
}

void VLMainScene::touchesBegan(engine::TouchSet& touches) {
    if (!acceptTouches_ || touches.isEmpty()) return;
    const engine::Point began = touches.first()->locationInWorld();
    const engine::Point place = screenPointToMapPoint(began);
    // A finger that comes down later replaces this one, and lifting the earlier finger then does
    // nothing.
    press_ = {touches.first(), began, place, elementAt(place)};
}

void VLMainScene::touchesEnded(engine::TouchSet& touches) {
    if (!touches.contains(press_.finger.get())) return;
    // Taken out before anything else happens, so neither an early return nor a callback finds an
    // old press.
    const Press press = std::exchange(press_, {});
    const engine::Point ended = press.finger->locationInWorld();
    // Measured on the screen, not on the map, so a map scrolling under a resting finger doesn't
    // spoil the tap. A move of 30 right and 30 down is about 42 points and no longer a tap.
    if (!acceptTouches_ || engine::distance(press.began, ended) > kLongestTapMove) return;

    // Null if the element was deleted while the finger was down. Otherwise it is held, since its
    // callback may remove it from the scene.
    const engine::Ref<VLSceneElement> tapped = press.element.get();
    // An element that has gone or left this scene makes it a tap on the map, at the place where
    // the finger came down.
    if (!tapped || tapped->getMainScene() != this) {
        onTouchAtMap(press.place);
        return;
    }
    // The callback may set another one.
    const ElementCallback callback = tapped->selectorOnClicked();
    callback(tapped);
}

void VLMainScene::touchesCancelled(engine::TouchSet& touches) {
    press_ = {};
}

VLSceneElement* VLMainScene::elementAt(engine::Point mapPoint) const {
    // Who is drawn last is in front.
    elements_->sort();
    VLSceneElement* tapped = nullptr;
    for (const auto& element : elements_->getVector()) {
        const bool isHit = element->getIsVisibled() && element->selectorOnClicked() &&
                           element->getFrameRect().contains(mapPoint);
        // Walking from back to front, a later hit replaces an earlier one unless only the earlier
        // is tapped first. With A behind B, B wins if neither or both are tapped first, and A wins
        // if it alone is.
        if (isHit && (!tapped || isTappedFirst(*element) || !isTappedFirst(*tapped))) tapped = element;
    }
    return tapped;
}

}  // namespace VLEngine
