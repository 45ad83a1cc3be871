#pragma once

#include "Protocol/MapRecords.h"
#include "engine/Ref.h"

#include <deque>

namespace VLEngine {
class VLNode;
}

// The server's questions to the player. The player sees one at a time; others wait their turn, or are parked
// behind buttons of the main screen until the player asks for them.
class Confirmations : public engine::Object {
public:
    void processConfirmMsg(VLEngine::VLDataTransStream& message);
    // Builds the buttons of the parked questions anew.
    void showMainScreenMailer();
    // The row of those buttons; null without a main screen.
    static VLEngine::VLNode* getMainBtnNode();

    // Forgets all questions when the player leaves the game.
    void clear() { *this = {}; }

private:
    using Question = __stTwiceAffirm_Type;
    struct Asked {
        Question question;
        bool isOfTown;                          // It came in town, so no battle shows it.
        engine::Weak<VLEngine::VLNode> window;  // null until its turn
    };

    void park(Question question);
    void addMainBtn(VLEngine::VLNode& strip, const Question& question);
    void onClickedConfirmationBox(VLEngine::VLNode* button);

    void ask(const Question& question);
    void askNext();
    std::deque<Asked>::iterator findAsked(const VLEngine::VLNode* window);
    void onConfirmationReturn(VLEngine::VLNode* window);

    std::vector<Question> parked_;
    std::deque<Asked> asked_;
};
