#pragma once

#include "VLNode.h"
#include "engine/Text.h"

namespace VLEngine {

// A line of text, with a shadow and an outline if asked for. Font sizes are in pixels.
class VLLabel : public VLNode {
public:
    static VLRuntimeClass classVLLabel;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLLabel; }

    // With an opaque black shadow. Null without a text or font.
    static VLLabel* labelWithStringFont(const char* text, const char* font, float size);
    // Gives the label no shadow.
    bool initWithString(const char* text, const char* font, float size);

    // The node takes the text's size.
    void setText(const char* text);
    const char* getText() const { return text_.c_str(); }
    // Takes effect with the next text.
    void setFontSize(float size) { fontSize_ = size; }

    // The text's own colour, which a colour set on a parent leaves alone.
    void setColor(engine::Color color) override { textColor_ = color; }
    const engine::Color& getColor() const override { return textColor_; }
    // The offset of the shadow and the width of the outline are in pixels. Alpha 0 draws none.
    void setDoubleRenderWithColor(engine::Color color, float offset = 1) { shadow_ = {color, offset}; }
    void setStrokeWithColor(engine::Color color, float width = 1) { stroke_ = {color, width}; }
    void setOpacity(std::uint8_t opacity) override;

    void draw() override;

protected:
    void takeColorFromParent(engine::Color color) override;

private:
    struct Effect {
        engine::Color color{0, 0, 0, 0};
        float distance = 1;
        std::uint8_t opacity = 255;  // the label's, when it fades

        engine::Color drawnColor() const;
    };

    void render();

    VLString text_;
    VLString fontName_;
    float fontSize_ = 0;
    engine::Ref<engine::Text> picture_;
    engine::Color textColor_ = engine::kWhite;
    Effect shadow_;
    Effect stroke_;
};

}  // namespace VLEngine
