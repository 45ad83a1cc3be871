#pragma once

#include "Core/Upcalls.h"
#include "UI/RichText.h"
#include "VLTextParserDelegate.h"
#include "engine/Singleton.h"
#include "vlengine/VLString.h"

#include <vector>

namespace VLEngine {
class VLDragNode;
class VLText;
}  // namespace VLEngine

// Lays marked-up texts (UI/RichText.h) out. A text box whose parser it is shows them; it also fills text
// widgets and rows of labels and buttons. In a box, "_" starts a new line.
class TextParser : public VLEngine::VLTextParserDelegate, public engine::Singleton<TextParser> {
public:
    // Appends to what the widget shows.
    void Parser(VLEngine::VLText* widget, const char* text);
    // A single row, however long; the node grows to the right with it. The font size is in design units. Rows
    // have no links with data; their icons are badges that lead to the player's titles.
    void ParserForNode(VLEngine::VLDragNode* row, const char* text, int fontSize = 12);

    void setText(VLEngine::VLTextBox* box, const char* text) override;
    void addText(VLEngine::VLTextBox* box, const char* text) override { addContent(box, text); }
    void addLine(VLEngine::VLTextBox* box, const char* text) override;
    void addLine(VLEngine::VLText* widget, const char* text);
    void addContent(VLEngine::VLTextBox* box, const char* text);

    void onScriptButtonClicked(VLEngine::VLButton* button) override;

    // The web page of the last such link that was clicked or laid out, in any text.
    const VLEngine::VLString& getStrLink() const { return webPage_; }
    // Scripts end the parser with this, but boxes go on using it.
    static void forgetLink() { getSingleton()->webPage_ = {}; }

    // A text up to and with its first colour mark, and what follows the mark.
    static VLEngine::VLString beforeSpecificSymbol(const char* text);
    static VLEngine::VLString afterSpecificSymbol(const char* text);

private:
    static std::vector<RichRun> read(const char* text, bool chatForms);

    VLEngine::VLString webPage_;
};
