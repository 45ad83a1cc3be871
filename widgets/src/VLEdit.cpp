/*
 * Takes typed text, has it checked and draws it clipped to the field's box. Input runs through
 * insertText, where the character limits and accepts decide, to setContentText, which keeps the
 * string and its rendered picture in step. Drawing then works from ready pictures: the text, the
 * placeholder, or one mask repeated for a password.
 */
#include "VLEdit.h"

#include "DelegateCall.h"
#include "DesignUnits.h"
#include "vlengine/VLDraw.h"

#include <array>
#include <cmath>
#include <cstring>

namespace VLEngine {

namespace {

constexpr float kDefaultFontSize = 18;  // design units
constexpr float kPlaceHolderOpacity = 0.3F;

}  // namespace

VLRuntimeClass VLEdit::classVLEdit("VLEdit", sizeof(VLEdit), &VLNode::classVLNode);

bool VLEdit::init() {
    return initWithFont(kUsualFont, getRealValue(kDefaultFontSize));
}

bool VLEdit::initWithFont(const char* font, float size) {
    if (!VLNode::init()) return false;
    fontName_ = font;
    // Drops the fraction, so a scaled size of 22.5 becomes 22. Pictures made later use this stored
    // size.
    fontSize_ = std::trunc(size);
    mask_ = textTile("*", font, fontSize_, fontColor_);
    setIsTouchEnabled(true);
    return true;
}

void VLEdit::setContentText(const char* text) {
    // An equal text returns early, which saves rendering the same picture again.
    if (!text || text_ == text) return;
    text_ = text;
    textPicture_ = textTile(text_.c_str(), fontName_.c_str(), fontSize_, fontColor_);
}

void VLEdit::setPlaceHolder(const char* text) {
    if (text) placeHolder_ = textTile(text, fontName_.c_str(), fontSize_, fontColor_);
}

void VLEdit::onBeginInput() {
    tell(delegate_, &VLEditDelegate::onEditBeginInput, this);
    scriptOnBegin_(getTag());
}

void VLEdit::onEndInput() {
    // Input is ended first, so the listeners are called after endInput has run.
    endInput();
    tell(delegate_, &VLEditDelegate::onEditEndInput, this);
    scriptOnEnd_(getTag());
}

void VLEdit::insertText(const char* text, int length) {
    if (!text || length <= 0) return;
    // The script or delegate asked in accepts may remove the field, which is still used
    // afterwards.
    engine::keepForThisFrame(this);
    const VLString typed(std::string_view(text, strnlen(text, static_cast<std::size_t>(length))));
    const int returnKey = typed.find("\n");
    const bool endsInput = returnKey != VLString::kNotFound;

    const unsigned count = getCharCount() + countCharacters(typed);
    // Beyond the maximum nothing is added, but a return key still gets to detachWithIME. With a
    // maximum of 5, "abcd" plus "ef" counts 6 and is dropped whole.
    if (count <= maxCharCount_) {
        s_can_detach_input = count >= minCharCount_;
        if ((endsInput && !s_can_detach_input) || !accepts(typed)) return;
        // Only what stands before the return key is added: "ab\ncd" adds "ab".
        setContentText((text_ + typed.substr(0, returnKey)).c_str());
    }
    if (endsInput) detachWithIME();
}

bool VLEdit::accepts(const VLString& typed) {
    if (numberText_) {
        // The return key only ends the input of a number, so nobody is asked about it.
        if (typed[0] == '\n') return true;
        if (typed[0] < '0' || typed[0] > '9') return false;
    }
    constexpr int kRefused = 1;
    // The script comes first, and its refusal spares the delegate the question.
    if (scriptOnInsert_(getTag(), typed.length(), typed.c_str()) == kRefused) return false;
    return !tell(delegate_, &VLEditDelegate::onEditInsertText, this, typed.c_str(), typed.length());
}

void VLEdit::deleteBackward() {
    // Also keeps the size minus one below from wrapping round.
    if (text_.isEmpty()) return;
    const std::string_view text = text_;
    setContentText(VLString(cutText(text, text.size() - 1)).c_str());
    s_can_detach_input = getCharCount() >= minCharCount_;
}

void VLEdit::visit() {
    // Must be paired with the pop below, else later nodes would be clipped to this box too.
    pushScissor(storedContentSize());
    TypingWidget::visit();
    VLDraw::popScissor();
}

void VLEdit::draw() {
    TypingWidget::draw();
    if (bottomColor_.a != 0) drawBox();

    if (passwordText_ && !text_.isEmpty()) {
        drawPassword();
    } else if (textPicture_) {
        // Of a long text the end stays visible.
        const float room = storedContentSize().width - tileSize(textPicture_).width;
        // A text 130 wide in a box of 100 starts at -30; a shorter one starts at 0.
        drawTextAt(textPicture_, std::min(room, 0.0F), fontColor_);
    } else {
        engine::Color faded = fontColor_;
        faded.a = static_cast<std::uint8_t>(faded.a * kPlaceHolderOpacity);
        drawTextAt(placeHolder_, 0, faded);
    }

    drawCaret({caretX(), storedContentSize().height - 2}, {caretX(), 1});
}

void VLEdit::drawBox() const {
    // The filling is opaque at half the brightness of the outline: a channel of 200 becomes 100.
    const auto half = [](std::uint8_t channel) { return static_cast<std::uint8_t>(channel / 2); };
    const auto [width, height] = storedContentSize();
    const std::array<engine::Point, 4> corners{{{0, 0}, {width, 0}, {width, height}, {0, height}}};
    VLDraw::drawPolygon(corners, {half(bottomColor_.r), half(bottomColor_.g), half(bottomColor_.b), 255});
    VLDraw::drawRecttangle({{}, storedContentSize()}, bottomColor_);
}

void VLEdit::drawTextAt(std::optional<VLTile>& picture, float x, engine::Color color) {
    drawTileAt(picture, {x, (storedContentSize().height - tileSize(picture).height) / 2}, color);
}

void VLEdit::drawPassword() {
    // One mask for each character, not each byte.
    for (unsigned i = 0; i < getCharCount(); ++i)
        drawTextAt(mask_, static_cast<float>(i) * tileSize(mask_).width, fontColor_);
}

float VLEdit::caretX() const {
    if (passwordText_) return 1 + tileSize(mask_).width * static_cast<float>(getCharCount());
    const float textWidth = tileSize(textPicture_).width;
    // Stops at the right edge for a long text, matching the shift in draw: in a box of 100, a text
    // of 60 gives 61 and one of 130 gives 100.
    return textWidth > storedContentSize().width ? storedContentSize().width : 1 + textWidth;
}

}  // namespace VLEngine
