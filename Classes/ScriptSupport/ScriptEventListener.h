#pragma once

#include "VLEdit.h"
#include "VLListBox.h"
#include "VLRadioGroup.h"
#include "engine/Singleton.h"

#include <deque>
#include <string>

// Hears what the player does with widgets from layout files. Where one carries a script, the script runs, and
// the server hears of the touch and of what the script has read from the window.
class ScriptEventListener : public engine::Object,
                            public VLEngine::VLEditDelegate,
                            public VLEngine::VLRadioGroupDelegate,
                            public VLEngine::VLListBoxDelegate,
                            public engine::Singleton<ScriptEventListener> {
public:
    void onButtonClicked(VLEngine::VLNode* button) { runScript(*button, *button); }
    void onCheckBoxClicked(VLEngine::VLNode* box) { runScript(*box, *box); }
    void onRadioGroupItemSelected(VLEngine::VLRadioGroup* group, unsigned index) override;
    // The script is the item's; the server hears of the list.
    void onListBoxItemSelected(VLEngine::VLListBox* list, VLEngine::VLNode* item, unsigned index) override;

    // A field that the keyboard would hide takes the scene up with it.
    void onEditBeginInput(VLEngine::VLEdit* edit) override;
    void onEditEndInput(VLEngine::VLEdit* edit) override;

    // Tags of the badges in rows of text. The second one has the title's id as its script content.
    static constexpr int kAllTitlesTag = 0;
    static constexpr int kTitleTag = 1;
    void onParserBtnClick(VLEngine::VLNode* button);

private:
    struct Script {
        const VLEngine::VLNode* source;
        std::string text;
        VLEngine::VLString path;  // of the widget that the server hears of
    };

    void runScript(const VLEngine::VLNode& source, const VLEngine::VLNode& reported);
    static void report(const Script& script);
    void watchField();
    void lowerScene();

    // These are the scripts that the current touch has started; there are none between touches. In a deque,
    // the running one stays in place while others join.
    std::deque<Script> scripts_;
    engine::Weak<VLEngine::VLEdit> raisedFor_;
};
