#pragma once

#include "VLScrollBox.h"
#include "VLText.h"
#include "VLTextParserDelegate.h"

namespace VLEngine {

class VLTextBoxDelegate {
public:
    virtual void onTextBoxBeginInput(VLTextBox* box) {}
    virtual void onTextBoxEndInput(VLTextBox* box) {}
    // Asked before typed text is added; true refuses it.
    virtual bool onTextBoxInsertText(VLTextBox* box, const char* text, int length) { return false; }

protected:
    ~VLTextBoxDelegate() = default;
};

// A scrolling area of text. A parser may lay out marked-up text; the player may type into it.
class VLTextBox : public VLScrollBox {
public:
    static VLRuntimeClass classVLTextBox;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLTextBox; }

    static VLTextBox* boxWithWidthHeight(unsigned width, unsigned height) {
        return engine::make<VLTextBox>(&VLTextBox::initWithWidthHeight, width, height);
    }
    // The font size is in pixels.
    static VLTextBox* boxWithWidthHeightFont(unsigned width, unsigned height, const char* font, float size) {
        return engine::make<VLTextBox>(&VLTextBox::initWithWidthHeightFont, width, height, font, size);
    }
    // May be called again on a box in use, which then starts afresh.
    bool initWithWidthHeight(unsigned width, unsigned height) override;
    bool initWithWidthHeightFont(unsigned width, unsigned height, const char* font, float size);

    // The colour is for plain text: with a parser, the text says its colours itself.
    void setText(const char* text, engine::Color color = engine::kWhite);
    void addText(const char* text, engine::Color color = engine::kWhite);
    void addLine(const char* text, engine::Color color = engine::kWhite);
    void removeTopLine();
    void clear();
    // Returns the text as it was given, with its mark-up.
    const char* getText() const { return plainText_.c_str(); }
    int getLineCount() const { return text_ ? text_->getLineCount() : 0; }
    VLText* getTextControl() const { return text_; }
    // Makes room to scroll over the whole text. Never takes room away.
    void resetContentSize();

    void setParserDelegate(VLTextParserDelegate* parser) { parser_ = parser; }
    VLTextParserDelegate* getParserDelegate() const { return parser_.get(); }

    // Whether the player can type into the box. It shows plain text from then on.
    void setInputEnabled(bool enabled);
    bool getIsInputing() const { return text_->getIsInputing(); }
    void stopInput() { text_->detachWithIME(); }
    void setMaxCharCount(unsigned count) { text_->setMaxCharCount(count); }
    unsigned getMaxCharCount() const { return text_->getMaxCharCount(); }
    unsigned getCharCount() const { return text_->getCharCount(); }
    void setKeyboardType(VLKeyboardType type) { text_->setKeyboardType(type); }
    VLKeyboardType getKeyboardType() const { return text_->getKeyboardType(); }
    void setReturnKeyType(VLReturnKeyType type) { text_->setReturnKeyType(type); }
    VLReturnKeyType getReturnKeyType() const { return text_->getReturnKeyType(); }
    // Typed characters that are no ASCII letters or digits then count a third each.
    void setIsLetter(bool letterMode) { letterMode_ = letterMode; }
    bool getIsLetter() const { return letterMode_; }

    void setInputDelegate(const engine::Weak<VLTextBoxDelegate>& delegate) { inputDelegate_ = delegate; }
    VLTextBoxDelegate* getInputDelegate() const { return inputDelegate_.get(); }
    // The functions get the box's tag. The last one also gets the text's length in bytes and the text; its
    // answer counts for nothing: to refuse typed text, it switches insertion off.
    void luaSetSelectorOnBeginInput(int handler) { scriptOnBegin_.set(handler); }
    void luaSetSelectorOnEndInput(int handler) { scriptOnEnd_.set(handler); }
    void luaSetSelectorOnInsertText(int handler) { scriptOnInsert_.set(handler); }
    void luaSetSelectorOnInsertChar(bool inserts) { insertsTyped_ = inserts; }
    bool getTextBoxIsInsertChar() const { return insertsTyped_; }

    // What the text inside has to tell.
    void reportBeginInput();
    void reportEndInput();
    void reportClick(VLButton* button);
    bool acceptsTyped(const char* text, int length);
    void forgetText() { plainText_ = {}; }

private:
    engine::Ref<VLText> text_;
    VLString plainText_;
    engine::Weak<VLTextParserDelegate> parser_;
    engine::Weak<VLTextBoxDelegate> inputDelegate_;
    engine::ScriptHandler scriptOnBegin_;
    engine::ScriptHandler scriptOnEnd_;
    engine::ScriptHandler scriptOnInsert_;
    bool letterMode_ = false;
    bool insertsTyped_ = true;
};

}  // namespace VLEngine
