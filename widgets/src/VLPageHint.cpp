/*
 * Draws one dot for each page of a bound scroll box, or a text such as "2 / 5", and follows the
 * box by polling. update() compares the box's page index and count with pages_ and stops there
 * while they are equal. draw() reads only that cache, while the text is a child label that is
 * rebuilt when the cache changes. Setters that change the source or the style reset the cache, so
 * that the next update takes the numbers afresh.
 */
#include "VLPageHint.h"

#include "DesignUnits.h"
#include "VLAnimationHelp.h"
#include "VLLabel.h"
#include "VLPageScrollBox.h"
#include "engine/Director.h"
#include "engine/TextureCache.h"
#include "vlengine/VLDraw.h"

namespace VLEngine {

namespace {

constexpr int kLabelTag = 3200;
constexpr float kFontSize = 15;  // design units
constexpr float kGap = 5;        // design units, between the dots of a row

}  // namespace

VLRuntimeClass VLPageHint::classVLPageHint("VLPageHint", sizeof(VLPageHint), &VLNode::classVLNode);

VLPageHint::VLPageHint() = default;
VLPageHint::~VLPageHint() = default;

bool VLPageHint::initWithType(int type) {
    if (!VLNode::init()) return false;
    type_ = type;
    engine::TextureCache& textures = engine::director()->textures();
    currentDot_ = textures.addImage(VLAnimationHelp::getRealUIResourcePath("kernal/page-current.png"));
    otherDot_ = textures.addImage(VLAnimationHelp::getRealUIResourcePath("kernal/page-other.png"));
    // draw() uses both textures unchecked, so one missing picture fails the whole init.
    return currentDot_ && otherDot_;
}

void VLPageHint::setBoundPageScrollBox(VLPageScrollBox* box) {
    box_ = box;
    // 0 of 0 differs from the numbers of a box with pages, which makes the next update() refresh.
    // With a null box it leaves no dots to draw.
    pages_ = {};
}

void VLPageHint::setIsShowByValue(bool asText) {
    asText_ = asText;
    pages_ = {};
    if (!asText) removeChildByTag(kLabelTag, true);
}

void VLPageHint::setContentSize(engine::Size size) {
    VLNode::setContentSize(size);
    if (VLNode* label = getChildByTag(kLabelTag)) label->setPosition(size.width / 2, 0);
}

void VLPageHint::onEnter() {
    VLNode::onEnter();
    scheduleUpdate();
}

void VLPageHint::update(float seconds) {
    if (!box_) return;
    const Pages pages{box_->getPageIndex(), box_->getPageCount()};
    if (pages == pages_) return;
    pages_ = pages;
    // The player can pull beyond the first and the last page.
    if (asText_ && pages.shown >= 0 && pages.shown < pages.count) showText();
}

void VLPageHint::showText() {
    // The index counts from 0, so index 1 of 5 pages reads "2 / 5".
    const VLString text = VLString(pages_.shown + 1) + " / " + VLString(pages_.count);
    VLLabel* label = VLLabel::labelWithStringFont(text.c_str(), getDefaultFontName(), getFontSize(kFontSize));
    label->setAnchorPoint({0.5F, 0});
    label->setPosition(storedContentSize().width / 2, 0);
    // Old and new label share the tag, so the old one has to go before the new one is added.
    removeChildByTag(kLabelTag, true);
    addChild(label, 0, kLabelTag);
}

void VLPageHint::draw() {
    VLNode::draw();
    if (asText_) return;
    const engine::Size size = storedContentSize();
    const engine::Size dot = otherDot_->contentSize();
    const auto count = static_cast<float>(pages_.count);
    if (type_ == EnumPgaeHintTypeHorizontal) {
        const float step = dot.width + kGap * uiScale().x;
        // count * step holds one gap too many, which is added back. With a width of 100, dots of
        // 10, a gap of 5 and 3 pages, step is 15 and left is (100 - 45 + 5) / 2 = 30; the dots
        // start at 30, 45 and 60 and leave 30 free on both sides.
        const float left = (size.width - count * step + kGap * uiScale().x) / 2;
        for (int i = 0; i < pages_.count; ++i)
            drawDot(i, {left + static_cast<float>(i) * step, (size.height - dot.height) / 2});
        return;
    }
    // The larger dot has its middle where the others have theirs.
    const engine::Size current = currentDot_->contentSize();
    const engine::Point shift{(dot.width - current.width) / 2, (dot.height - current.height) / 2};
    const float top = (size.height + dot.height * (2 * count - 1)) / 2;
    for (int i = 0; i < pages_.count; ++i) {
        // Page 0 is the highest. Each next one lies two dot heights lower, which leaves one dot
        // height free between them.
        const engine::Point place{(size.width - dot.width) / 2, top - static_cast<float>(i) * 2 * dot.height};
        drawDot(i, i == pages_.shown ? place + shift : place);
    }
}

void VLPageHint::drawDot(int page, engine::Point lowerLeft) const {
    VLDraw::drawTextureAtPoint(page == pages_.shown ? currentDot_ : otherDot_, lowerLeft, engine::kWhite);
}

}  // namespace VLEngine
