/*
 * Draws a boss's life as stacked layers and animates its loss. setMaxLife() divides the life into
 * layers; from then on life_ is the current value and shownLife_ the point down to which the pale
 * trail has drained. hit() stores the new life, draws it with the trail still at the old one, and
 * throws a chunk. When the chunk lands, or at once without one, BossHpAniLoop() is scheduled and
 * lowers shownLife_ to life_ step by step, each time through redraw().
 */
#include "Battle/Hud/BossBar.h"

#include "Battle/Hud/HudWidgets.h"
#include "Core/FormatText.h"
#include "DesignUnits.h"
#include "VLLabel.h"
#include "engine/Actions.h"

#include <algorithm>
#include <limits>

using namespace VLEngine;

namespace {

enum PieceTag {
    kLowerLayerTag = 1,
    kTopLayerTag = 2,
    kBadgeTag = 3,
    kBadgeSignTag = 4,
    kTrailTag = 5,
    kLongTrailTag = 111,  // the part of a trail that began in a higher layer
};

constexpr int kLowerLayerZOrder = 1;
// The trail lies between the layers, so only the part beyond the top layer is seen.
// drawLongTrail() raises it when it belongs to a higher layer.
constexpr int kTrailZOrder = 2;
constexpr int kTopLayerZOrder = 3;
constexpr int kChunkZOrder = 10;
constexpr int kBadgeZOrder = 11;

constexpr const char* kOddLayerImage = "blood/new00707.png";
constexpr const char* kEvenLayerImage = "blood/new00708.png";
constexpr const char* kFreshLayerImage = "blood/new00709.png";
constexpr const char* kTrailImage = "blood/new00730.png";
constexpr const char* kChunkCapImage = "blood/new00710.png";
constexpr const char* kFullBadgeImage = "img/img7076.png";

constexpr unsigned kLayerCount = 7;
// Seven layers plus what the division leaves over: 1000 life gives 142 a layer, and the last 6
// points start an eighth.
constexpr unsigned kMaxDrawnLayers = 8;
constexpr unsigned kMaxBadge = 6;
constexpr float kDrainInterval = 0.01F;
constexpr double kDrainTicks = 120;

}  // namespace

bool BossBar::init(Rank rank, unsigned layerLife) {
    rank_ = rank;
    // layersOf() and shareOfLayer() divide by this, so it must not be 0.
    layerLife_ = std::max(layerLife, 1U);
    // The bar's own image has to come first, because addPieces() places the pieces by the bar's
    // size.
    return initWithFile(uiImagePath("blood/new00711.png")) && addPieces() && makePlate();
}

bool BossBar::addPieces() {
    const engine::Size size = getNodeContentSize(this);
    const auto add = [&](const char* image, int zOrder, int tag, float indentInWidths = 0) {
        VLImage* added = addImage(this, image, {.anchor = kMiddleRight, .zOrder = zOrder, .tag = tag});
        setNodePostion(added,
                       {size.width - indentInWidths * getNodeContentSize(added).width, size.height / 2});
        return added != nullptr;
    };
    const bool isComplete =
        add(rank_ == Rank::First ? kEvenLayerImage : kFreshLayerImage, kLowerLayerZOrder, kLowerLayerTag) &&
        add(kTrailImage, kTrailZOrder, kTrailTag) && add(kOddLayerImage, kTopLayerZOrder, kTopLayerTag) &&
        add("img/img7069.png", kBadgeZOrder, kBadgeSignTag, 1.5F) &&
        add(kFullBadgeImage, kBadgeZOrder, kBadgeTag, 0.35F);
    setShown(piece(kTrailTag), false);
    return isComplete;
}

bool BossBar::makePlate() {
    // The plate is not added to the bar; plate_ holds it, and plate() hands it out to be placed.
    plate_ = VLImage::imageWithFile(uiImagePath("blood/new00706.png"));
    if (!plate_) return false;
    name_ = addLabel(plate_, "name", 12, {.position = middleOf(plate_)});
    level_ = addLabel(plate_, "", 16, {.position = getPoint({0, 1}), .anchor = kLowerRight});
    return true;
}

VLImage* BossBar::piece(int tag) {
    return childOf<VLImage>(this, tag);
}

void BossBar::showWithPlate(bool visible) {
    setIsVisible(visible);
    plate_->setIsVisible(visible);
}

void BossBar::setName(const char* name) {
    if (name_) name_->setText(name);
}

void BossBar::setLevel(unsigned short level) {
    if (level_ && level != 0) level_->setText(formatText("Lv.%d", level).c_str());
}

void BossBar::setMaxLife(unsigned life) {
    if (life > 0) {
        // A full top layer is drawn empty, so the first bar never starts on the edge of one.
        const bool avoidsEdge = rank_ == Rank::First && life % kLayerCount == 0;
        // The 1 is only taken off when the life is a multiple of 7 above 0, so the subtraction
        // can't wrap. On the first bar, 700 life gives 99 a layer: seven layers and 7 points of an
        // eighth.
        layerLife_ = std::max(life / kLayerCount - (avoidsEdge ? 1 : 0), 1U);
    }
    setLife(life);
    for (const int tag : {kLowerLayerTag, kTopLayerTag, kBadgeTag, kBadgeSignTag}) setShown(piece(tag), true);
    showImage(piece(kLowerLayerTag), kFreshLayerImage);
    showImage(piece(kTopLayerTag), kOddLayerImage);
    showImage(piece(kBadgeTag), kFullBadgeImage);
    setIsVisible(true);
    if (rank_ == Rank::First) plate_->setIsVisible(true);
}

unsigned BossBar::layersOf(unsigned life) const {
    // Rounds up, so a layer that is partly used counts: with 300 a layer, 700 life makes 3 layers.
    return life / layerLife_ + (life % layerLife_ != 0 ? 1 : 0);
}

float BossBar::shareOfLayer(unsigned life) const {
    return shareOf(life % layerLife_, layerLife_);
}

void BossBar::redraw(unsigned shownLife) {
    if (!piece(kLowerLayerTag) || !piece(kTopLayerTag) || !piece(kTrailTag)) return;
    const unsigned layers = layersOf(life_);
    if (layers <= kMaxDrawnLayers) drawLayers(shownLife);
    drawLongTrail(layersOf(shownLife) > layers);
    // The file number ends in the layer count less one, at most 6, so 3 layers give img7072.png.
    // At 0 layers the subtraction would wrap, hence the check.
    if (layers > 0)
        showImage(piece(kBadgeTag), formatText("img/img707%d.png", std::min(layers - 1, kMaxBadge)).c_str());
    if (shownLife > 0) return;
    showWithPlate(false);
    for (const int tag : {kLowerLayerTag, kTopLayerTag, kBadgeTag, kBadgeSignTag})
        setShown(piece(tag), false);
}

// The bar drains towards its right end, so each piece keeps the right part of its image.
void BossBar::drawLayers(unsigned shownLife) {
    const unsigned layers = layersOf(life_);
    // Parity picks the images, so a layer keeps its colour when it moves from the lower piece to
    // the top one: the even image is below at 3 layers and on top at 2.
    const bool isEven = layers > 1 && layers % 2 == 0;
    setShown(piece(kLowerLayerTag), layers > 1);
    showImage(piece(kLowerLayerTag), isEven ? kOddLayerImage : kEvenLayerImage);
    setShown(piece(kTopLayerTag), layers > 0);
    showStretch(piece(kTopLayerTag), isEven ? kEvenLayerImage : kOddLayerImage, 1 - shareOfLayer(life_), 1);
    setShown(piece(kTrailTag), true);
    showStretch(piece(kTrailTag), kTrailImage, 1 - shareOfLayer(shownLife), 1);
}

// While the trail is still in a higher layer, it also covers what the top layer leaves free.
void BossBar::drawLongTrail(bool isNeeded) {
    // Once raised, the trail shares the top layer's z-order, so the piece that belongs in front is
    // moved last. With 300 a layer, life 500 and the trail at 700, the trail covers the right
    // third, the long trail fills the left third, and the top layer shows between them.
    reorderChild(piece(isNeeded ? kTrailTag : kTopLayerTag), kTopLayerZOrder);
    if (!isNeeded) return removeChildByTag(kLongTrailTag, true);
    if (!piece(kLongTrailTag)) {
        VLImage* trail = addImage(this, kTrailImage,
                                  {.anchor = kMiddleLeft, .zOrder = kTrailZOrder, .tag = kLongTrailTag});
        const auto [width, height] = getNodeContentSize(this);
        // Uses the width of the whole image, so it must run before showStretch() crops the piece.
        setNodePostion(trail, {width - getNodeContentSize(trail).width, height / 2});
    }
    showStretch(piece(kLongTrailTag), kTrailImage, 0, 1 - shareOfLayer(life_));
}

void BossBar::hit(unsigned newLife, unsigned oldLife) {
    life_ = newLife;
    // If the shown life already equals the new one, as after setLife(), it goes back to the old
    // life so that there is something to drain. A trail that is still higher goes on from where it
    // is.
    if (shownLife_ == newLife) shownLife_ = oldLife;
    if (shownLife_ <= newLife) return;

    // The first tick runs at once, and draws the bar where the drain begins.
    drainStep_ = (shownLife_ - newLife) / kDrainTicks;
    // BossHpAniLoop() takes the step off again at once: from 1000 to 880 the step is 1, so 1001
    // returns to 1000. The cap keeps the sum within the range of the cast.
    shownLife_ = static_cast<unsigned>(
        std::min<double>(shownLife_ + drainStep_, std::numeric_limits<unsigned>::max()));
    BossHpAniLoop();

    // The drain waits for the chunk to land.
    unschedule({this, &BossBar::BossHpAniLoop});
    if (!throwChunk(newLife, oldLife)) startDrain();
}

bool BossBar::throwChunk(unsigned newLife, unsigned oldLife) {
    constexpr float kSmallestShare = 0.01F;
    if (newLife >= oldLife || !uiImagePath(kChunkCapImage)) return false;
    VLImage* chunk = addImage(this, kTrailImage, {.anchor = kMiddleLeft, .zOrder = kChunkZOrder});
    if (!chunk) return false;

    const float oldShare = shareOfLayer(oldLife);
    // At the edge of a layer the share is about 0, and the chunk starts at the left end instead of
    // the far right. Otherwise, 500 life with 300 a layer starts it a third of the way in.
    const float start = oldShare < kSmallestShare ? 0 : 1 - oldShare;
    const engine::Size whole = getNodeContentSize(chunk);
    const engine::Point rest{start * whole.width, whole.height / 2};
    setNodePostion(chunk, rest);
    showStretch(chunk, kTrailImage, start, std::min(start + shareOfLayer(oldLife - newLife), 1.0F));
    // The caps follow the crop, so they sit at the ends of the visible chunk.
    addImage(chunk, kChunkCapImage,
             {.position = {getNodeContentSize(chunk).width, rest.y}, .anchor = kMiddleRight});
    addImage(chunk, kChunkCapImage, {.position = {0, rest.y}, .anchor = kMiddleLeft});

    const auto moveToHeight = [&](float seconds, float aboveRest) {
        return engine::moveTo(seconds, setPoint({rest.x, rest.y + aboveRest}));
    };
    chunk->runAction(engine::sequence({moveToHeight(0.05F, 7), moveToHeight(0.1F, -2), moveToHeight(0.05F, 0),
                                       engine::callFunc({this, &BossBar::onBloodPerformance})}));
    return true;
}

void BossBar::onBloodPerformance(engine::Node* chunk) {
    removeChild(chunk, true);
    startDrain();
}

void BossBar::startDrain() {
    schedule({this, &BossBar::BossHpAniLoop}, kDrainInterval);
}

void BossBar::BossHpAniLoop() {
    if (shownLife_ <= life_) {
        setShown(piece(kTrailTag), false);
        unschedule({this, &BossBar::BossHpAniLoop});
        return;
    }
    // The cast drops fractions, so even a step below 1 moves the trail: 1000 less 0.5 becomes 999.
    // The lower bound stops it exactly at the life.
    shownLife_ = static_cast<unsigned>(std::max<double>(shownLife_ - drainStep_, life_));
    redraw(shownLife_);
}
