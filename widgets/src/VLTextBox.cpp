/*
 * Wraps a VLText in a scrolling box and keeps the unparsed text beside it. Added text goes to the
 * parser if one is set, otherwise straight into the VLText; then the content size is adjusted and
 * the plain text updated. The report methods pass on what the VLText notices, to the delegate
 * first and then to the script where there is one.
 */
#include "VLTextBox.h"

#include "DelegateCall.h"
#include "DesignUnits.h"

#include <algorithm>

namespace VLEngine {

namespace {

constexpr float kDefaultFontSize = 13;  // design units

}  // namespace

VLRuntimeClass VLTextBox::classVLTextBox("VLTextBox", sizeof(VLTextBox), &VLScrollBox::classVLScrollBox);

bool VLTextBox::initWithWidthHeight(unsigned width, unsigned height) {
    return initWithWidthHeightFont(width, height, kUsualFont, getRealValue(kDefaultFontSize));
}

bool VLTextBox::initWithWidthHeightFont(unsigned width, unsigned height, const char* font, float size) {
    if (!VLScrollBox::initWithWidthHeight(width, height)) return false;
    setIncreaseRender(false);
    setScrollHorizontal(false);
    text_ = VLText::textWithWidthFont(width, font, size);
    text_->setTextBox(this);
    // The text grows downwards from its origin, so it starts at the box's upper edge.
    text_->setPosition(0, static_cast<float>(height));
    addChild(text_);
    plainText_ = {};
    return true;
}

void VLTextBox::setText(const char* text, engine::Color color) {
    if (!text) return;
    const VLString given = text;  // may be the box's own, which clearing empties
    if (parser_) {
        tell(parser_, &VLTextParserDelegate::setText, this, given.c_str());
    } else {
        text_->clear();
        text_->addNormalText(given.c_str(), color);
    }
    resetContentSize();
    // Only now, because clearing the text empties this string as well.
    plainText_ = given;

    // The old text may have been scrolled further than the new one is long.
    const float end = std::max(static_cast<float>(text_->getTextHeight()) - storedContentSize().height, 0.0F);
    // A text 300 high in a box of 200 can scroll by 100, so an offset of 250 becomes 100.
    if (getOffset().y > end) setOffset({getOffset().x, end});
}

void VLTextBox::addText(const char* text, engine::Color color) {
    if (!text) return;
    const VLString given = text;
    if (parser_)
        tell(parser_, &VLTextParserDelegate::addText, this, given.c_str());
    else
        text_->addNormalText(given.c_str(), color);
    resetContentSize();
    plainText_ += given;
}

void VLTextBox::addLine(const char* text, engine::Color color) {
    if (!text) return;
    const VLString given = text;
    if (parser_) {
        tell(parser_, &VLTextParserDelegate::addLine, this, given.c_str());
    } else {
        text_->addNormalText("\n", color);
        text_->addNormalText(given.c_str(), color);
    }
    resetContentSize();
    plainText_ += "\n" + given;
}

void VLTextBox::removeTopLine() {
    const int end = plainText_.find("\n");
    // Worked out before the call below, which empties plainText_ when the last line goes.
    // "a\nb\nc" leaves "b\nc"; without a newline nothing is left.
    const VLString rest = end == VLString::kNotFound ? VLString() : plainText_.substr(end + 1);
    text_->removeTopLine();
    plainText_ = rest;
}

void VLTextBox::clear() {
    text_->clear();
    resetContentSize();
}

void VLTextBox::resetContentSize() {
    const auto height = static_cast<float>(text_->getTextHeight());
    // Only grows. Shorter text keeps the old content height, so setText() limits the offset by the
    // text's own height.
    if (height > getContentSize().height) setContentSize({getContentSize().width, height});
}

void VLTextBox::setInputEnabled(bool enabled) {
    text_->setIsTouchEnabled(enabled);
    // Happens for either value, so a parser has to be set after this call.
    setParserDelegate(nullptr);
}

void VLTextBox::reportBeginInput() {
    tell(inputDelegate_, &VLTextBoxDelegate::onTextBoxBeginInput, this);
    scriptOnBegin_(getTag());
}

void VLTextBox::reportEndInput() {
    tell(inputDelegate_, &VLTextBoxDelegate::onTextBoxEndInput, this);
    scriptOnEnd_(getTag());
}

void VLTextBox::reportClick(VLButton* button) {
    tell(parser_, &VLTextParserDelegate::onScriptButtonClicked, button);
}

bool VLTextBox::acceptsTyped(const char* text, int length) {
    // The script hears of typed text even when it is then refused. In letter mode the length is a
    // reduced count, not the number of bytes in the text.
    scriptOnInsert_(getTag(), length, text);
    // The delegate is asked only if insertsTyped_ is set, and refuses the text by answering true.
    return insertsTyped_ &&
           !tell(inputDelegate_, &VLTextBoxDelegate::onTextBoxInsertText, this, text, length);
}

}  // namespace VLEngine
