#pragma once

#include "engine/Object.h"

namespace VLEngine {

class VLButton;
class VLTextBox;

// Lays out the marked-up text of a VLTextBox: colours, links, icons. The box keeps the text itself.
class VLTextParserDelegate : public engine::Object {
public:
    virtual void setText(VLTextBox* box, const char* text) {}
    virtual void addText(VLTextBox* box, const char* text) {}
    // On a new line.
    virtual void addLine(VLTextBox* box, const char* text) {}
    // A button that the parser has put into the text.
    virtual void onScriptButtonClicked(VLButton* button) {}
};

}  // namespace VLEngine
