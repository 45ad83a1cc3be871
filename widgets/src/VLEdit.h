#pragma once

#include "PictureTile.h"
#include "TypingWidget.h"
#include "engine/ScriptHandler.h"

namespace VLEngine {

class VLEdit;

class VLEditDelegate {
public:
    virtual void onEditBeginInput(VLEdit* edit) {}
    virtual void onEditEndInput(VLEdit* edit) {}
    // Asked before typed text is added; true refuses it.
    virtual bool onEditInsertText(VLEdit* edit, const char* text, int length) { return false; }

protected:
    ~VLEditDelegate() = default;
};

// A field for one line of typed text. The return key ends the input. Font sizes are in pixels; the field gets
// its size from whoever places it.
class VLEdit : public TypingWidget {
public:
    static VLRuntimeClass classVLEdit;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLEdit; }

    static VLEdit* edit() { return engine::make<VLEdit>(); }
    static VLEdit* editWithFont(const char* font, float size) {
        return engine::make<VLEdit>(&VLEdit::initWithFont, font, size);
    }
    bool init() override;
    bool initWithFont(const char* font, float size);

    void setDelegate(const engine::Weak<VLEditDelegate>& delegate) { delegate_ = delegate; }
    VLEditDelegate* getDelegate() const { return delegate_.get(); }
    // The functions get the field's tag. The last one also gets the text's length in bytes and the text; its
    // answer 1 refuses the text, and the delegate isn't asked.
    void luaSetSelectorOnBeginInput(int handler) { scriptOnBegin_.set(handler); }
    void luaSetSelectorOnEndInput(int handler) { scriptOnEnd_.set(handler); }
    void luaSetSelectorOnInsertText(int handler) { scriptOnInsert_.set(handler); }

    // Any text: only typed text is checked.
    void setContentText(const char* text);
    const char* getContentText() const { return text_.c_str(); }
    // Shown while the field is empty.
    void setPlaceHolder(const char* text);
    unsigned getCharCount() const { return countCharacters(text_); }

    // Typed text that would go beyond the maximum is refused whole. Below the minimum the field keeps the
    // keyboard.
    void setMaxCharCount(unsigned count) { maxCharCount_ = count; }
    unsigned getMaxCharCount() const { return maxCharCount_; }
    void setMinCharCount(unsigned count) { minCharCount_ = count; }
    unsigned getMinCharCount() const { return minCharCount_; }
    void setIsPasswordText(bool password) { passwordText_ = password; }
    bool getIsPasswordText() const { return passwordText_; }
    // Takes only typed texts that begin with a digit.
    void setIsNumberText(bool number) { numberText_ = number; }
    bool getIsNumberText() const { return numberText_; }

    // The box behind the text; alpha 0 for none.
    void setBottomColor(engine::Color color) { bottomColor_ = color; }
    const engine::Color& getBottomColor() const { return bottomColor_; }
    void setFontColor(engine::Color color) { fontColor_ = color; }
    const engine::Color& getFontColor() const { return fontColor_; }

    void insertText(const char* text, int length) override;
    void deleteBackward() override;

    void visit() override;
    void draw() override;

protected:
    void onBeginInput() override;
    void onEndInput() override;

private:
    bool accepts(const VLString& typed);
    void drawBox() const;
    void drawTextAt(std::optional<VLTile>& picture, float x, engine::Color color);
    void drawPassword();
    float caretX() const;

    engine::Weak<VLEditDelegate> delegate_;
    engine::ScriptHandler scriptOnBegin_;
    engine::ScriptHandler scriptOnEnd_;
    engine::ScriptHandler scriptOnInsert_;

    VLString text_;
    VLString fontName_;
    float fontSize_ = 0;
    std::optional<VLTile> textPicture_;
    std::optional<VLTile> placeHolder_;
    std::optional<VLTile> mask_;  // stands for each character of a password
    engine::Color bottomColor_ = engine::kWhite;
    engine::Color fontColor_{0, 0, 0, 255};
    unsigned maxCharCount_ = 1000;
    unsigned minCharCount_ = 0;
    bool passwordText_ = false;
    bool numberText_ = false;
};

}  // namespace VLEngine
