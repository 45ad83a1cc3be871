/*
 * Converts between design units, in which layouts are written, and the points of the actual
 * display, and offers helpers that apply this to nodes, boxes and tables. Everything rests on
 * three findings: the device type by pixel width, the UI scale of 1 or 2, and a separate scale for
 * battle positions. They are worked out on first use and then kept in the Display singleton, so
 * the director must know its display before the first call here. Functions that take a node, box
 * or table accept null and then do nothing or return an empty value.
 */
#include "DesignUnits.h"

#include "VLListBox.h"
#include "VLNode.h"
#include "VLPageScrollBox.h"
#include "VLScrollBox.h"
#include "VLTable.h"
#include "VLTextBox.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Singleton.h"
#include "vlengine/VLMainScene.h"

#include <algorithm>
#include <optional>

using engine::Point;
using engine::Rect;
using engine::Size;

namespace {

// A display has to be wider than this to count as large; exactly 480 is still small.
constexpr float kSmallDisplayWidth = 480;  // pixels
constexpr int kLargeDevice = 0;
constexpr int kSmallDevice = 6;
// What servers take for the window of a large display, in points.
constexpr Size kBattleWindow{960, 640};

// What follows from the display, each kept from its first use on.
struct Display : engine::Object, engine::Singleton<Display, engine::SingletonGroup::Library> {
    // Optional, because 0 is a real device type and could not stand for "not yet found".
    std::optional<int> deviceType;
    std::optional<Point> uiScale;
    std::optional<float> specialScaleX;
    std::optional<float> specialScaleY;
};

// Runs find only while the value is empty. A later change of the display is therefore not noticed.
// The reference points into the optional itself, so it lasts as long as its owner.
template <class T, class Find>
const T& kept(std::optional<T>& value, const Find& find) {
    if (!value) value = find();
    return *value;
}

float contentScale() {
    return engine::director()->contentScaleFactor();
}

bool hasDoublePixels() {
    return contentScale() == 2;
}

int findDeviceType() {
    const Size display = engine::director()->displaySizeInPixels();
    const int type = display.width > kSmallDisplayWidth ? kLargeDevice : kSmallDevice;
    engine::log("----------currentDeviceType = %f, %f", display.width, display.height);
    engine::log("----------device = %d", type);
    return type;
}

// A large display with a content scale of 2 already has two pixels to a point, so its units need
// no further doubling. At 960 pixels across, a content scale of 1 gives 2 and a content scale of 2
// gives 1.
Point findUiScale() {
    return isLargeDisplay() && !hasDoublePixels() ? Point{2, 2} : Point{1, 1};
}

// 1 where the battle's positions fit the window as they are.
Point findSpecialScale() {
    // The axes are scaled on their own, so proportions may change: a large window of 1024 by 768
    // gives about 1.07 across and 1.2 up.
    const Size window = engine::director()->windowSize();
    if (!isLargeDisplay() || window == Size{480, 320} || isIphone5()) return {1, 1};
    return {window.width / kBattleWindow.width, window.height / kBattleWindow.height};
}

// Whole points for widgets whose sizes have no sign.
unsigned pointsAcross(int units) {
    return static_cast<unsigned>(std::max(static_cast<float>(units) * uiScale().x, 0.0F));
}
unsigned pointsUp(int units) {
    return static_cast<unsigned>(std::max(static_cast<float>(units) * uiScale().y, 0.0F));
}

}  // namespace

int currentDeviceType() {
    return kept(Display::getSingleton()->deviceType, findDeviceType);
}

// Both device types, 0 and 6, fit into the narrower type.
unsigned char getAppType() {
    return static_cast<unsigned char>(currentDeviceType());
}

bool isLargeDisplay() {
    return currentDeviceType() == kLargeDevice;
}

const Point& uiScale() {
    return kept(Display::getSingleton()->uiScale, findUiScale);
}

Point gUIScale() {
    return uiScale();
}

// Gives pixels, not points. On a large display 10 becomes 20 either way: 1 * 10 * 2 with a content
// scale of 1, or 2 * 10 * 1 with one of 2.
float getRealValue(float value) {
    return contentScale() * value * uiScale().x;
}

// Goes through float and cuts the fraction off towards zero.
int getRealValue(int value) {
    return static_cast<int>(getRealValue(static_cast<float>(value)));
}

const char* getDefaultFontName() {
    return "宋体";
}

// A small display takes the design size as it is, without regard to its content scale.
float getFontSize(float designSize) {
    return isLargeDisplay() ? getRealValue(designSize) : designSize;
}

bool isAndroid() {
    return !hasDoublePixels();
}

bool isIphone5() {
    return engine::director()->windowSize().width == 568;
}

int getScreenWidth() {
    return static_cast<int>(engine::director()->windowSize().width);
}

int getScreenHeight() {
    return static_cast<int>(engine::director()->windowSize().height);
}

// Each axis is kept by itself, so the scale is worked out once for X and once for Y.
float getSpecialScaleX() {
    return kept(Display::getSingleton()->specialScaleX, [] { return findSpecialScale().x; });
}

float getSpecialScaleY() {
    return kept(Display::getSingleton()->specialScaleY, [] { return findSpecialScale().y; });
}

Point getAniOffset() {
    return {60 * uiScale().y, uiScale().y};
}

Rect setRealRect(const Rect& rect) {
    return {setPoint(rect.origin), sizeInPoints(rect.size)};
}

Size sizeInPoints(Size size) {
    return {size.width * uiScale().x, size.height * uiScale().y};
}

Point setPoint(Point point) {
    return {point.x * uiScale().x, point.y * uiScale().y};
}

// The way back from setRealRect: points are divided by the scale, so 60 points at a scale of 2 are
// 30 units.
Rect getRealRect(const Rect& rect) {
    return {getPoint(rect.origin), {rect.size.width / uiScale().x, rect.size.height / uiScale().y}};
}

Rect setRealRectForItem(const Rect& rect) {
    return getRealRect(rect);
}

Rect getRealRectForItem(const Rect& rect) {
    return getRealRect(rect);
}

Point getPoint(Point point) {
    return {point.x / uiScale().x, point.y / uiScale().y};
}

Size getCellSize() {
    return VLEngine::VLMainScene::defaultCellSize();
}

Size GlogetCellSize() {
    return getCellSize();
}

// Takes a position in hundredths of a cell. The arithmetic is in floats, so the 50 adds half a
// point and nothing is cut off: with a cell 60 wide, 50 gives (3000 + 50) / 100 = 30.5.
Point getRealPos(Point position) {
    const Size cell = getCellSize();
    return {(cell.width * position.x + 50) / 100, (cell.height * position.y + 50) / 100};
}

void setNodePostion(VLEngine::VLNode* node, Point position) {
    if (node) node->setPosition(setPoint(position));
}

void setNodeContentSize(VLEngine::VLNode* node, Size size) {
    if (node) node->setContentSize(sizeInPoints(size));
}

Point getNodePostion(VLEngine::VLNode* node) {
    return node ? getPoint(node->getPosition()) : Point{};
}

// Passes through getRealRect with an empty origin, since only the size matters.
Size getNodeContentSize(VLEngine::VLNode* node) {
    return node ? getRealRect({{}, node->getContentSize()}).size : Size{};
}

void setSCrollBoxWithWidthHeight(VLEngine::VLScrollBox* box, int width, int height) {
    if (box) box->initWithWidthHeight(pointsAcross(width), pointsUp(height));
}

// Null stands both for a missing box and for one whose initialisation failed.
VLEngine::VLListBox* VLListBoxInitWithWidthHeight(VLEngine::VLListBox* box, int width, int height) {
    return box && box->initWithWidthHeight(pointsAcross(width), pointsUp(height)) ? box : nullptr;
}

void setVLTextWithWidthHeightFont(VLEngine::VLTextBox* box, int width, int height, const char* fontName,
                                  float fontSize) {
    // Only the width and height are converted; the font size is handed on as it came.
    if (box) box->initWithWidthHeightFont(pointsAcross(width), pointsUp(height), fontName, fontSize);
}

void setRealPagtSize(VLEngine::VLPageScrollBox* box, int width, int height) {
    // The page size is a Size of floats, so it skips the whole-number helpers and is not cut off
    // at zero.
    if (box) box->setPageSize(sizeInPoints({static_cast<float>(width), static_cast<float>(height)}));
}

void setNodeWidthForColumn(VLEngine::VLTable* table, int width, int column) {
    // The column is an index and is not scaled. It must not be negative, since the cast would turn
    // -1 into the largest unsigned number.
    if (table) table->setWidthForColumn(pointsAcross(width), static_cast<unsigned>(column));
}

void setNodeHeightForRow(VLEngine::VLTable* table, int height, int row) {
    if (table) table->setHeightForRow(pointsUp(height), static_cast<unsigned>(row));
}

VLEngine::VLTextBox* getBoxWithWidthHeight(int width, int height) {
    return VLEngine::VLTextBox::boxWithWidthHeight(pointsAcross(width), pointsUp(height));
}

// Only the width is given in design units; a caller who wants a scaled font passes the result of
// getFontSize.
VLEngine::VLText* getTextWithWidthFont(int width, const char* fontName, float fontSize) {
    return VLEngine::VLText::textWithWidthFont(pointsAcross(width), fontName, fontSize);
}
