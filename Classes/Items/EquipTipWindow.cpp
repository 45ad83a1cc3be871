/*
 * Builds the large tip from the bottom up out of separately loaded blocks. Each setter loads a
 * block, fills it, sets its height to fit the texts and hands it to stack, which places it at the
 * present top of the window and makes the window higher. foot_ also serves as the sign that there
 * is a foot: the middle blocks and the gem rows are skipped without it, and the title takes its
 * width from it. A block's height must be final before it is stacked, since later blocks are
 * placed by the total.
 */
#include "Items/EquipTipWindow.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/Item.h"
#include "Items/WindowParts.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"
#include "UI/TextParser.h"
#include "VLAnimationNode.h"
#include "VLListBox.h"
#include "VLTextBox.h"
#include "engine/Director.h"
#include "vlengine/VLAnimationFactory.h"

#include <algorithm>
#include <cmath>

using namespace VLEngine;

// All lengths here are in design units.
namespace {

constexpr int kFolder = 1015;
constexpr int kGemRowLayout = 100;
constexpr int kFootLayout = 102;
constexpr int kMiddleLayout = 103;
constexpr int kWingsFootLayout = 105;
// Indexed by Kind, so the order must follow that enum: kFashion is 2 and gets layout 106.
constexpr int kTitleLayouts[] = {101, 104, 106, 107};  // by kind

constexpr int kFootTag = 1;
constexpr int kHolderTag = 1;  // in each block, for its icon or button
constexpr float kFontSize = 11;
constexpr float kTextWidth = 180;
constexpr float kTextLeft = 15;
constexpr int kMarkAnimation = 1020;

VLTextBox* newText(const VLString& text, engine::Size size, float fontSize = kFontSize) {
    auto* box = makeTextBox(size, fontSize);
    box->setScrollVertical(false);
    box->setParserDelegate(TextParser::getSingleton());
    box->setText(text.c_str());
    return box;
}

// Whatever has the tag is removed first, whether it came from the layout or was added later, so
// the new child is the only one with it.
void replaceChild(VLNode* block, VLNode* child, const Placement& placement) {
    block->removeChildByTag(placement.tag, true);
    addWidget(block, child, placement);
}

// Adds a text as high as it needs to be, and returns the height that it takes up.
float addParagraph(VLNode* block, const VLString& text, const Placement& placement) {
    // The first box is made only to be measured and is never added. The second has the height
    // found plus 2. A measured 30.5 gives a box of 32.5 and a result of 33, a whole number just
    // above the box, so the next line starts clear of it.
    const float height = getNodeContentSize(newText(text, {kTextWidth, 10})).height + 2;
    replaceChild(block, newText(text, {kTextWidth, height}), placement);
    return std::trunc(height + 1);
}

VLLabel* addLine(VLNode* block, const VLString& text, const Placement& placement,
                 engine::Color color = engine::kWhite) {
    // A tag of -1 stands for no tag, so there is nothing to replace.
    if (placement.tag != -1) block->removeChildByTag(placement.tag, true);
    return addLabel(block, text.c_str(), kFontSize, placement, color);
}

void moveUp(VLNode* node, float distance) {
    // Node positions are in points, so the distance has to be converted before it is added.
    node->setPosition(node->getPosition() + setPoint({0, distance}));
}

void addHeight(VLNode* node, float height) {
    const engine::Size size = getNodeContentSize(node);
    setNodeContentSize(node, {size.width, size.height + height});
}

void addRefineLine(VLNode* block, int stars, float y) {
    constexpr float kStarStep = 10;
    // With 0 stars a second text takes the place of the images. A title without this line never
    // gets here, as setEquipTitle checks for kNoStars.
    const VLString text = VLString(languageText("str3508")) + (stars == 0 ? languageText("str3509") : "");
    VLLabel* label = addLine(block, text, {.position = {kTextLeft, y}, .anchor = kLowerLeft});
    const engine::Size size = getNodeContentSize(label);
    // The stars are children of the label, so x counts from its left edge: after a text 50 wide,
    // three stars stand at 50, 60 and 70.
    for (int i = 0; i < stars; ++i)
        addImage(label, "2.6/jinglian/new01231.png",
                 {.position = {size.width + kStarStep * static_cast<float>(i), size.height / 2},
                  .anchor = kMiddleLeft});
}

VLString footText(const Item& item, const EquipTipWindow::Foot& foot) {
    VLString text;
    if (foot.extraGemCount > 0)
        text += VLString(languageText("stryf000152")) + "(" + foot.extraGemCount + ")_";
    // Fashion shows its requirement without a caption and wings show none. The other kinds, wings
    // with few attributes among them, get the caption.
    if (foot.kind == EquipTipWindow::kFashion)
        text += foot.requirement;
    else if (foot.kind != EquipTipWindow::kWings)
        text += VLString("*3") + languageText("str8004") + foot.requirement + "_";
    text += VLString("*0") + item.getDescribe();
    if (!item.isPreciousItem()) text += VLString("_") + languageText("str8121") + item.getPrice();
    return text;
}

}  // namespace

// Works in points, unlike the setters. In a window 200 high, a block of 120 is placed at y 200 and
// the window becomes 320 high. If the screen is 256 high, the scale becomes 0.8; the limit of 1
// keeps a small tip from being enlarged. The scale is worked out again from the full height with
// each block.
void EquipTipWindow::stack(VLNode* block, float heightInPoints) {
    const engine::Size size = getContentSize();
    block->setAnchorPoint(kLowerLeft);
    block->setPosition(0, size.height);
    const float height = size.height + heightInPoints;
    setContentSize({size.width, height});
    setScale(std::min(engine::director()->windowSize().height / height, 1.0F));
    addChild(block);
}

void EquipTipWindow::setFootInfo(const Item& item, const Foot& foot) {
    VLNode* block = loadLayout(kFolder, foot.kind == kWings ? kWingsFootLayout : kFootLayout);
    if (!block) return;
    block->setTag(kFootTag);
    const float width = getNodeContentSize(block).width;
    // The text starts above the button, or near the bottom edge if there is none. y then becomes
    // the height of the block: a text of 60 gives 98 with a button and 72 without.
    float y = addOperationButton(block, foot) ? 38 : 12;
    y += addParagraph(block, footText(item, foot),
                      {.position = {width / 2, y}, .anchor = kLowerMiddle, .tag = 2});
    setNodeContentSize(block, {width, y});
    stack(block, block->getContentSize().height);
    // From here on the middle blocks and the gem rows are accepted.
    foot_ = block;
}

// Returns whether a button was added, which decides how much room setFootInfo leaves below the
// text. An empty caption means no button.
bool EquipTipWindow::addOperationButton(VLNode* block, const Foot& foot) {
    VLNode* holder = block->getChildByTag(kHolderTag);
    if (!holder) return false;
    holder->setAnchorPoint(kLowerMiddle);
    setNodePostion(holder, {getNodePostion(holder).x, 12});
    if (VLString(foot.caption).isEmpty()) return false;

    VLButton* button = VLButton::button(foot.isDisabled ? EnumBtnTypeAsh : EnumBtnType9Atlas);
    setNodeContentSize(button, foot.kind == kFashion ? engine::Size{75, 26} : kButtonSize);
    button->setTitle(foot.caption, getDefaultFontName(), getFontSize(13));
    button->setTag(0);
    // A disabled button is still shown, in the ash style, but takes no touches.
    button->setIsTouchEnabled(!foot.isDisabled);
    button->setSelectorOnButtonClicked({this, &TipWindow::onOperatorBtnClick});
    addCentered(holder, button);
    return true;
}

// Gives a block only if it has its holder, so the callers can use the holder without a check of
// their own.
VLNode* EquipTipWindow::loadMiddleBlock() {
    VLNode* block = foot_ ? loadLayout(kFolder, kMiddleLayout) : nullptr;
    return block && block->getChildByTag(kHolderTag) ? block : nullptr;
}

void EquipTipWindow::setMarkInfo(const char* name, const char* text, engine::Color color) {
    constexpr float kLeft = 56;
    VLNode* block = loadMiddleBlock();
    if (!block) return;
    // Must come before the middle is measured below. A layout 50 high becomes 40, so the name is
    // placed at 28 and the text at 14.
    addHeight(block, -10);
    VLNode* holder = block->getChildByTag(kHolderTag);
    holder->setScale(0.85F);
    moveUp(holder, -2);
    if (auto* glow = VLAnimationFactory::getSingleton()->generateAnimationFormPlist(
            kMarkAnimation, kMarkAnimation, EnumFrameAnchorCenter))
        addCentered(holder, VLAnimationNode::nodeWithAnimation(glow));
    const float middle = getNodeContentSize(block).height / 2;
    addLine(block, name, {.position = {kLeft, middle + 8}, .anchor = kMiddleLeft, .tag = 2}, color);
    replaceChild(block, newText(text, {136, 12}),
                 {.position = {kLeft, middle - 6}, .anchor = kMiddleLeft, .tag = 3});
    // Fashion shares this layout and shows its name in "5", which has no use here.
    setVisible(block, "5", false);
    stack(block, block->getContentSize().height);
}

void EquipTipWindow::setFashionInfo(const char* name, const char* bonus, const char* iconFile) {
    VLNode* block = loadMiddleBlock();
    if (!block) return;
    addCentered(block->getChildByTag(kHolderTag), VLImage::imageWithFile(iconFile));
    setVisible(block, "2", false);
    setVisible(block, "5", true);
    // The boxes come from the layout, so unlike those made by newText they still have to be kept
    // from scrolling. A missing one is skipped and the block is stacked all the same.
    for (const auto& [path, text] : {std::pair{"3", bonus}, std::pair{"5", name}}) {
        auto* box = findWidget<VLTextBox>(block, path);
        if (!box) continue;
        box->setScrollVertical(false);
        TextParser::getSingleton()->setText(box, text);
    }
    stack(block, block->getContentSize().height);
}

void EquipTipWindow::setListItem(const GemRow& gem, int rowCount) {
    if (!foot_) return;
    // The list is stacked once, so it needs its full height before the first row goes in; later
    // calls don't read rowCount. Five rows give 22 * 3 + 26 * 2 = 118.
    if (!gems_) {
        // Gems beyond the third are those with two lines.
        const int height = 22 * std::min(rowCount, 3) + 26 * std::max(rowCount - 3, 0);
        const engine::Size size = sizeInPoints({270, static_cast<float>(height)});
        gems_ = VLListBox::boxWithWidthHeight(static_cast<unsigned>(size.width),
                                              static_cast<unsigned>(size.height));
        gems_->setScrollVertical(false);
        // The size is in points already, as stack expects. gems_ is a weak reference, so it is the
        // window, as parent, that keeps the list.
        stack(gems_.get(), size.height);
    }
    VLNode* row = loadLayout(kFolder, kGemRowLayout);
    VLNode* holder = row ? row->getChildByTag(kHolderTag) : nullptr;
    if (!holder) return;
    // A gem without a picture still gets its row with name and text.
    if (VLImage* icon = VLImage::imageWithFile(gem.iconFile.c_str())) {
        holder->setScale(0.48F);
        addCentered(holder, icon);
        if (gem.level > 0)
            addLabel(icon, ("Lv" + VLString(gem.level)).c_str(), 15,
                     {.position = {0, getNodeContentSize(icon).height}, .anchor = kUpperLeft});
    }
    setText(row, "2", gem.name);
    const bool hasTwoLines = gem.slot == 6 || gem.slot == 7;
    // The 4 added here is the step from 22 to 26 in the height of the list. The icon moves up by
    // half of it to stay in the middle, and the text below is placed by the new height.
    if (hasTwoLines) {
        addHeight(row, 4);
        moveUp(holder, 2);
    }
    replaceChild(row, hasTwoLines ? newText(gem.text, {156, 26}, 10) : newText(gem.text, {156, 15}),
                 {.position = {42, getNodeContentSize(row).height / 2 + 1}, .anchor = kMiddleLeft, .tag = 3});
    gems_->addItem(row);
}

// From the bottom: attributes, stars, level and name, with the icon at the right.
void EquipTipWindow::setEquipTitle(const Title& title) {
    // Without an icon file there is no title at all, not just a title without a picture.
    VLNode* block = title.iconFile.isEmpty() ? nullptr : loadLayout(kFolder, kTitleLayouts[title.kind]);
    if (!block) return;
    // y climbs from line to line. If the attributes take up 40 and there are stars, the stars
    // stand at 40, the level at 52, the name at 63 and the top of the icon at 78, and the block is
    // 92 high.
    float y =
        addParagraph(block, title.attributes, {.position = {kTextLeft, 0}, .anchor = kLowerLeft, .tag = 4});
    // 0 is not the same as kNoStars: it still gets the line, with a text in place of the stars.
    if (title.stars != kNoStars) {
        addRefineLine(block, title.stars, y);
        y += 12;
    }
    float x = kTextLeft;
    if (!title.level.isEmpty()) {
        const char* prefix = languageText(title.kind == kWings ? "str6269" : "str9177");
        // The level starts 1 after its prefix: a prefix 40 wide puts it at 15 + 40 + 1 = 56.
        x += getNodeContentSize(addLine(block, prefix, {.position = {x, y}, .anchor = kLowerLeft, .tag = 11}))
                 .width +
             1;
    }
    // Also done for an empty level, which clears what the layout has under this tag; the line
    // keeps its height of 11.
    addLine(block, title.level, {.position = {x, y}, .anchor = kLowerLeft, .tag = 3}, title.color);
    y += 11;
    if (VLNode* name = findWidget(block, "2")) {
        setLabel(block, "2", title.name, title.color);
        setNodePostion(name, {getNodePostion(name).x, y});
        y += 15;
    }
    if (VLNode* frame = block->getChildByTag(kHolderTag)) {
        frame->setScale(0.9F);
        frame->setAnchorPoint(kUpperRight);
        setNodePostion(frame, {196, y});
        addCentered(frame, VLImage::imageWithFile(title.iconFile.c_str()));
    }
    // The width of the foot is used so that the blocks line up. Without a foot the window's own
    // width takes its place.
    setNodeContentSize(block, {getNodeContentSize(foot_ ? foot_.get() : this).width, y + 14});
    stack(block, block->getContentSize().height);
}
