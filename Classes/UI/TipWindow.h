#pragma once

#include "UI/ModalPanel.h"
#include "vlengine/VLString.h"

#include <span>
#include <vector>

namespace VLEngine {
class VLTextBox;
}

class ParsedNode;

// Says something about a thing, and offers what can be done with it: a title, a marked-up text
// (UI/RichText.h) and buttons, each of them optional and given in any order. A button closes the tip, and so
// does a tap beside it.
class TipWindow : public ModalPanel {
public:
    // Gets the tip, whose tag is the button's number or kNothingChosen.
    using Callback = engine::Callback<VLNode*>;

    TipWindow();
    ~TipWindow() override;
    static TipWindow* newWindow() { return engine::make<TipWindow>(); }
    // Wider, for the blocks that describe equipment.
    static TipWindow* newEquipWindow() { return engine::make<TipWindow>(&TipWindow::initEquipWindow); }
    bool init() override;
    bool initEquipWindow();

    // The width is in characters. With kKeepsWidth, the tip stays as wide as it is.
    static constexpr int kKeepsWidth = 9;
    void setContent(const char* text, int width = kKeepsWidth);
    // Adds a row at the top, also above an earlier title.
    void setTitle(const char* text, bool centered = true);
    // One button stands in the middle, more stand in two columns.
    void setBtnList(std::span<const char* const> captions);
    // In two columns, also a single one. The captions are separated by "_"; missing ones are empty.
    void setBtnList(const char* captions, int count);

    void setReturnSelector(const Callback& callback) { returned_ = callback; }
    // Called with the button's number, before the native function.
    void luaSetReturnSelector(int handler) { scriptPressed_.set(handler); }
    // For a tap beside the tip. Scripts that want both set this one first: it takes the other away.
    void luaSetSelectorOnClose(int handler);
    // Keeps the callback's target alive until the tip has ended, even when its window closes meanwhile.
    void holdReturnTarget() { returnTarget_ = returned_.target(); }
    // The id of the item that the tip describes, or 0.
    void setSubject(unsigned item) { subject_ = item; }
    unsigned subject() const { return subject_; }
    void setOutSpaceClose(bool closes) { closesOnOutsideTap_ = closes; }

    // The native function gets this button itself, with its own tag.
    void onOperatorBtnClick(VLNode* button) { end(button); }
    void onExit() override;

protected:
    void onTapped(bool inside) override;

private:
    struct Title {
        engine::Ref<ParsedNode> text;
        bool isCentered;
    };

    void setButtons(const std::vector<VLEngine::VLString>& captions, bool centered);
    void onClickedBtn(VLNode* button);
    // Tells the native function once.
    void report(VLNode* choice);
    void end(VLNode* choice);

    // Adds a height to that of the tip's own parts.
    void layOut(float addedHeight = 0);
    void placeTitles();
    void placeButtons();
    std::size_t buttonRows() const { return (buttons_.size() + 1) / 2; }

    Callback returned_;
    engine::Ref<engine::Object> returnTarget_;
    unsigned subject_ = 0;
    engine::ScriptHandler scriptPressed_;
    engine::ScriptHandler scriptClosed_;
    engine::Ref<VLEngine::VLTextBox> text_;
    float textHeight_ = 0;       // that all of it needs
    std::vector<Title> titles_;  // from the bottom
    std::vector<engine::Ref<VLEngine::VLButton>> buttons_;
    bool buttonIsCentered_ = false;
    float ownHeight_ = 0;  // of its titles, text and buttons
    bool closesOnOutsideTap_ = true;
};
