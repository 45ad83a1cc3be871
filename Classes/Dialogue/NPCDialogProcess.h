#pragma once

#include "engine/Object.h"
#include "engine/Singleton.h"
#include "vlengine/VLString.h"

#include <vector>

namespace VLEngine {
class VLDataTransStream;
class VLNode;
}  // namespace VLEngine

// An option of a dialogue.
struct NpcDialogElement {
    enum Kind { kHidden = 2, kShown = 3 };

    int kind = kShown;
    VLEngine::VLString text;  // marked up
    unsigned action = 0;      // an NpcDialogFunction; 0 for the server's options
    unsigned first = 0;       // the answer to the server, or the action's first argument
    unsigned second = 0;
    unsigned third = 0;
};

// Holds the one NPC dialogue that the player sees, from the server or from a script, and acts on the option
// that the player picks. The quest manager creates and destroys it.
class NPCDialogProcess : public engine::Object, public engine::Singleton<NPCDialogProcess> {
public:
    using VLString = VLEngine::VLString;

    // The tag of the window's first row.
    static constexpr int kFirstRowTag = 5;

    NPCDialogProcess();
    ~NPCDialogProcess() override;

    void processNpcDialog(VLEngine::VLDataTransStream& message);

    void addNpcBaseInfo(unsigned npcId, int lookFace, const VLString& title);
    void addNpcDlgTitle(const VLString& title) { dialog_.title = title; }
    // Also drops the options.
    void addNpcDlgText(const VLString& text);
    void addNpcDlgData(int kind, const VLString& text, unsigned action, unsigned first, unsigned second,
                       unsigned third);
    // Opens or refreshes the window, unless a script or another window objects.
    void createNpcDlg();
    void closeNpcDlg();
    // Forgets the dialogue and leaves the window as it is.
    void removeData() { dialog_ = {}; }

    unsigned getNPCId() const { return dialog_.npcId; }
    int getLookFace() const { return dialog_.lookFace; }
    VLString getNpcDlgTitle() const { return dialog_.title; }
    VLString getNpcDlgText() const { return dialog_.text; }
    std::vector<NpcDialogElement> getNpcDlgElement() const { return dialog_.options; }
    // The index counts shown options only. Returns false when there are fewer.
    bool getNpcDlgElementInfo(int index, NpcDialogElement& option) const;

    void onTaskLinkClicked(VLEngine::VLNode* row);
    // Returns true when nothing is left to talk about after the ready quest is handed in.
    bool isEnableClose() const;

    int getDailogGuideFlag() const { return guideFlag_; }
    void setDailogGuideFlag(int flag) { guideFlag_ = flag; }

private:
    struct Dialog {
        unsigned npcId = 0;
        int lookFace = 0;
        VLString title = " ";
        VLString text = " ";
        std::vector<NpcDialogElement> options;
    };

    bool isScripted() const;
    void runOption(const NpcDialogElement& option);
    void answerServer(unsigned answer);
    void advanceGuide();

    Dialog dialog_;
    int guideFlag_ = 0;  // how often the player has agreed with the first NPC, up to 2
};
