#pragma once

#include "PictureTile.h"
#include "TypingWidget.h"
#include "VLTextAtlas.h"
#include "engine/ScriptHandler.h"

#include <cstddef>
#include <span>
#include <vector>

namespace VLEngine {

class VLButton;
class VLTextBox;

// Text of many colours that flows from its top left corner downwards, with buttons and pictures among the
// words. Lines break at a fixed width and at newlines. It usually lives in a VLTextBox, which scrolls it and
// gives it what typed text and clicks need.
//
// Files are names of the user interface's pictures. Font sizes are in pixels.
class VLText : public TypingWidget {
public:
    // Bytes that a button keeps a copy of, as its script content.
    using Content = std::span<const std::byte>;

    static VLRuntimeClass classVLText;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLText; }

    static VLText* text() { return engine::make<VLText>(); }
    static VLText* textWithWidth(unsigned width) {
        return engine::make<VLText>(&VLText::initWithWidth, width);
    }
    static VLText* textWithWidthFont(unsigned width, const char* font, float size) {
        return engine::make<VLText>(&VLText::initWithWidthFont, width, font, size);
    }
    // Makes the text as wide as the window.
    bool init() override;
    bool initWithWidth(unsigned width);
    bool initWithWidthFont(unsigned width, const char* font, float size);

    // What can't be shown adds nothing.
    void addNormalText(const char* text, engine::Color color);
    void addTextButton(const char* text, engine::Color color, Content content);
    void addImageButton(const char* file, Content content, const PicturePart& part = {});
    // For icons: the next resetTextHeight() makes the following rows as low as those before the icon.
    void addImageButtonWithoutUnderline(const char* file, Content content);
    void addNormalImage(const char* file, float scale = 1) { addNormalImage(file, {}, scale); }
    void addNormalImage(const char* file, const PicturePart& part, float scale = 1);

    void clear();
    // What stands below keeps its place in the text, and the text moves up.
    void removeTopLine();
    // Lines end at newlines. There is always one.
    int getLineCount() const { return static_cast<int>(lines_.size()); }
    // Points.
    unsigned getTextHeight() const;
    void resetTextHeight();

    // The box's parser hears of a click first. The function gets the text's tag, or the button's when the
    // text has none.
    void luaSetSelectorOnTextClicked(int handler) { scriptOnClicked_.set(handler); }

    // The box that the text belongs to; it is not kept alive.
    void setTextBox(VLTextBox* box);

    void setMaxCharCount(unsigned count) { maxCharCount_ = count; }
    unsigned getMaxCharCount() const { return maxCharCount_; }
    // Counts the characters of the typed text.
    unsigned getCharCount() const { return charCount_; }
    // The text of the box, unparsed; null without a box.
    const char* getContentText() const;

    void insertText(const char* text, int length) override;
    // Works only for a text in a box.
    void deleteBackward() override;

    void draw() override;

protected:
    // A text takes the keyboard when the player taps the visible part of the container around it.
    bool isTappedBy(const engine::Touch& finger) const override;
    void onBeginInput() override;
    void onEndInput() override;

private:
    struct Line {
        std::vector<engine::Ref<VLTextAtlas>> runs;
        std::vector<engine::Ref<VLNode>> widgets;
        float height = 0;  // of the rows that it has filled
    };

    // A new row when something of this width goes beyond the text's.
    void adjustmentFocusWithWidth(float width);
    void breakRow();
    // Goes on after what was placed at the pen.
    void movePenPast(engine::Size placed);
    void addButton(VLButton* button, Content content);
    void addWidget(VLNode* widget, engine::Size points);
    void onButtonClicked(VLButton* button);

    engine::Weak<VLTextBox> box_;
    engine::ScriptHandler scriptOnClicked_;
    VLString fontName_;
    float fontSize_ = 0;
    unsigned maxCharCount_ = 10000;
    unsigned charCount_ = 0;

    // All in pixels; the pen is the top left corner of what comes next, y up.
    std::vector<Line> lines_{1};
    float wrapWidth_ = 0;
    engine::Point pen_;
    float rowHeight_ = 0;
    float rowHeightBeforeIcon_ = 0;
    float removedHeight_ = 0;
};

}  // namespace VLEngine
