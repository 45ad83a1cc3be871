/*
 * Lays out text, buttons and pictures one after another at a pen that moves right and, at the wrap
 * width or a newline, down. Layout is in pixels; child widgets and the text's own position are
 * converted to points. Each line holds its runs and widgets, so that removeTopLine() can drop them
 * together. Typed text goes through the box if there is one, which may refuse it and otherwise
 * adds it back here, directly or through its parser.
 */
#include "VLText.h"

#include "VLAnimationHelp.h"
#include "VLButton.h"
#include "VLImage.h"
#include "VLTextBox.h"
#include "engine/Director.h"

#include <algorithm>
#include <cctype>
#include <cstring>

namespace VLEngine {

namespace {

constexpr float kDefaultFontSize = 13;
constexpr float kEmptyRowCaret = 13;  // pixels
constexpr float kTextButtonTouchWidth = 1.2F;

float scale() {
    return engine::director()->contentScaleFactor();
}

// How much of so many characters or bytes counts: in letter mode, what is no ASCII letter or digit counts a
// third.
unsigned countedPart(std::string_view text, unsigned total, bool letterMode) {
    if (!letterMode) return total;
    // The range check comes first because std::isalnum() depends on the locale above ASCII.
    const auto isLetterOrDigit = [](unsigned char c) { return c < 0x80 && std::isalnum(c); };
    const auto letters = static_cast<unsigned>(std::ranges::count_if(text, isLetterOrDigit));
    // The total may be characters or bytes. With 2 letters among 8 characters the result is 2 + 6
    // / 3 = 4; the division rounds down.
    return letters + (total - letters) / 3;
}

}  // namespace

VLRuntimeClass VLText::classVLText("VLText", sizeof(VLText), &VLNode::classVLNode);

bool VLText::init() {
    return initWithWidth(static_cast<unsigned>(engine::director()->windowSize().width));
}

bool VLText::initWithWidth(unsigned width) {
    return initWithWidthFont(width, kUsualFont, kDefaultFontSize);
}

bool VLText::initWithWidthFont(unsigned width, const char* font, float size) {
    if (!VLNode::init()) return false;
    fontName_ = font;
    fontSize_ = size;
    const auto points = static_cast<float>(width);
    wrapWidth_ = points * scale();
    setContentSize({points, size});
    return true;
}

void VLText::breakRow() {
    // The row height is kept for the next row, which is therefore at least as high as this one,
    // even if it stays empty. resetTextHeight() is what lowers it again.
    pen_ = {0, pen_.y - rowHeight_};
    lines_.back().height += rowHeight_;
}

void VLText::adjustmentFocusWithWidth(float width) {
    if (pen_.x + width > wrapWidth_) breakRow();
}

void VLText::movePenPast(engine::Size placed) {
    pen_.x += placed.width;
    rowHeight_ = std::max(rowHeight_, placed.height);
}

void VLText::addNormalText(const char* text, engine::Color color) {
    auto* run =
        engine::make<VLTextAtlas>(&VLTextAtlas::initWithString, text, fontName_.c_str(), fontSize_, color);
    if (!run) return;
    for (const engine::Text::Glyph& glyph : run->glyphs()) {
        if (glyph.isNewline) {
            // The row must be closed before the new line is added, so that its height counts for
            // the line it ends.
            breakRow();
            lines_.emplace_back();
            continue;
        }
        adjustmentFocusWithWidth(glyph.box.size.width);
        run->addQuad(glyph, pen_);
        movePenPast(glyph.box.size);
    }
    // The whole run belongs to the line in which it ends, including glyphs placed on earlier
    // lines, and is drawn until that line is removed.
    lines_.back().runs.emplace_back(run);
}

void VLText::addTextButton(const char* text, engine::Color color, Content content) {
    if (!text || !*text) return;
    VLButton* button = VLButton::button();
    button->setTitle(text, fontName_.c_str(), fontSize_, color);
    button->setTouchRectScale(kTextButtonTouchWidth, 1);
    button->setUnderlineVisibled(true);
    addButton(button, content);
    // Set after the button is added, so the number includes it: behind one picture, a button gets
    // 2. Scripts receive this tag when the text has none.
    if (scriptOnClicked_) button->setTag(storedChildren()->count());
}

void VLText::addImageButton(const char* file, Content content, const PicturePart& part) {
    VLButton* button = VLButton::button();
    button->setBackgroundImage(VLAnimationHelp::getRealUIResourcePath(file), part);
    button->setUnderlineVisibled(true);
    addButton(button, content);
}

void VLText::addImageButtonWithoutUnderline(const char* file, Content content) {
    const char* path = VLAnimationHelp::getRealUIResourcePath(file);
    if (!path) return;
    VLButton* button = VLButton::button();
    button->setBackgroundImage(path);
    // Must be saved before addButton(), which raises the row height to the icon's. With rows of 16
    // and an icon of 40, resetTextHeight() returns to 16.
    rowHeightBeforeIcon_ = rowHeight_;
    addButton(button, content);
}

void VLText::addButton(VLButton* button, Content content) {
    button->setScriptContent(content);
    button->setSelectorOnButtonClicked({this, &VLText::onButtonClicked});
    addWidget(button, button->getContentSize());
}

void VLText::addNormalImage(const char* file, const PicturePart& part, float factor) {
    VLImage* image = VLImage::imageWithFile(VLAnimationHelp::getRealUIResourcePath(file), part);
    if (!image) return;
    image->setScale(factor);
    addWidget(image, image->getContentSize() * factor);
}

void VLText::addWidget(VLNode* widget, engine::Size points) {
    if (points == engine::Size{}) return;  // its picture is missing
    const engine::Size pixels = points * scale();
    adjustmentFocusWithWidth(pixels.width);
    // With the top left corner as anchor, the pen is the widget's position. It is read only after
    // the width check, which may have moved it to a new row.
    widget->setAnchorPoint({0, 1});
    widget->setPosition(pen_ * (1 / scale()));
    addChild(widget);
    movePenPast(pixels);
    lines_.back().widgets.emplace_back(widget);
}

void VLText::clear() {
    removeAllChildrenWithCleanup(true);
    // One empty line always remains, because the adding methods use lines_.back() unchecked.
    lines_ = std::vector<Line>(1);
    pen_ = {};
    rowHeight_ = 0;
    rowHeightBeforeIcon_ = 0;
    charCount_ = 0;
    // Back down from where removed lines have raised it.
    if (removedHeight_ != 0) setPosition(getPosition() - engine::Point{0, removedHeight_ / scale()});
    removedHeight_ = 0;
    if (box_) box_->forgetText();
}

void VLText::removeTopLine() {
    if (lines_.size() == 1) {
        clear();
        return;
    }
    // Holds the widgets by reference while they are taken out of the children.
    const Line line = std::move(lines_.front());
    lines_.erase(lines_.begin());
    for (const auto& widget : line.widgets) removeChild(widget, true);
    removedHeight_ += line.height;
    setPosition(getPosition() + engine::Point{0, line.height / scale()});
}

unsigned VLText::getTextHeight() const {
    // The pen doesn't move when lines are removed, so their height is subtracted here. A row of 16
    // with the pen at -32 and 16 removed leaves 32 pixels, or 16 points at scale 2. The lower
    // limit keeps the conversion to unsigned valid.
    return static_cast<unsigned>(std::max(0.0F, rowHeight_ - pen_.y - removedHeight_) / scale());
}

void VLText::resetTextHeight() {
    if (rowHeightBeforeIcon_ != 0) rowHeight_ = rowHeightBeforeIcon_;
}

void VLText::onButtonClicked(VLButton* button) {
    if (box_) box_->reportClick(button);
    scriptOnClicked_(getTag() == kNoTag ? button->getTag() : getTag());
}

void VLText::setTextBox(VLTextBox* box) {
    box_ = box;
}

const char* VLText::getContentText() const {
    return box_ ? box_->getText() : nullptr;
}

bool VLText::isTappedBy(const engine::Touch& finger) const {
    return touchClip() && !getIsInputing() && touchClip()->contains(finger.locationInWorld());
}

void VLText::onBeginInput() {
    // The reference keeps the box alive while its delegate and script run.
    if (const engine::Ref<VLTextBox> box = box_.get()) box->reportBeginInput();
}

void VLText::onEndInput() {
    if (const engine::Ref<VLTextBox> box = box_.get()) box->reportEndInput();
    endInput();
}

void VLText::insertText(const char* text, int length) {
    if (!text || length <= 0) return;
    const VLString typed(std::string_view(text, strnlen(text, static_cast<std::size_t>(length))));
    const engine::Ref<VLTextBox> box = box_.get();
    const bool letterMode = box && box->getIsLetter();
    const unsigned count = countedPart(typed, countCharacters(typed), letterMode);
    // Text that would pass the limit is refused whole, not shortened.
    if (charCount_ + count > maxCharCount_) return;
    const unsigned bytes = countedPart(typed, static_cast<unsigned>(typed.length()), letterMode);
    if (box && !box->acceptsTyped(typed.c_str(), static_cast<int>(bytes))) return;

    charCount_ += count;
    s_can_detach_input = true;
    // The box also records the plain text and feeds its parser, which adding here directly would
    // bypass.
    if (box)
        box->addText(typed.c_str(), engine::kWhite);
    else
        addNormalText(typed.c_str(), engine::kWhite);
}

void VLText::deleteBackward() {
    const engine::Ref<VLTextBox> box = box_.get();
    if (!box || !*box->getText()) return;
    const std::string_view text = box->getText();
    // Copied, because the view points into the box's own text, which setText() replaces.
    const VLString rest(cutText(text, text.size() - 1));
    box->setText(rest.c_str(), engine::kWhite);
    // Counted afresh after setText(), since clearing the text sets the count to 0.
    charCount_ = countedPart(rest, countCharacters(rest), box->getIsLetter());
}

void VLText::draw() {
    TypingWidget::draw();
    for (const Line& line : lines_)
        for (const auto& run : line.runs) run->draw();
    const engine::Point caret = pen_ * (1 / scale());
    // Before anything is placed there is no row height, so the caret takes a fixed one.
    const float height = (rowHeight_ != 0 ? rowHeight_ : kEmptyRowCaret) / scale();
    if (getIsTouchEnabled()) drawCaret(caret, {caret.x, caret.y - height});
}

}  // namespace VLEngine
