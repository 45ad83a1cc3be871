#pragma once

#include "engine/Text.h"

#include <vector>

namespace VLEngine {

// A run of a VLText: text of one colour whose characters stand where the lines around it put them.
// In pixels of the text's own space, y up.
class VLTextAtlas : public engine::Object {
public:
    // Returns false for an empty text.
    bool initWithString(const char* text, const char* font, float size, engine::Color color);

    // Newlines are among them; whoever lays out the run breaks the line there.
    const std::vector<engine::Text::Glyph>& glyphs() const { return text_->glyphs(); }
    // Shows a glyph of this run with its top left corner here.
    void addQuad(const engine::Text::Glyph& glyph, engine::Point topLeft) {
        quads_.push_back({&glyph, topLeft});
    }

    void draw() const;

private:
    struct Quad {
        const engine::Text::Glyph* glyph;
        engine::Point topLeft;
    };

    engine::Ref<engine::Text> text_;
    std::vector<Quad> quads_;
    engine::Color color_;
};

}  // namespace VLEngine
