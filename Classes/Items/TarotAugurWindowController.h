#pragma once

#include "ScriptSupport/LayoutController.h"

#include <array>

namespace VLEngine {
class VLDataTransStream;
}
class Item;
struct st_hunter;

// The divination window, where the player hunts tarot cards. Hunted cards wait in a field, each tagged with
// its place, until a tap sells them or picks them for the hunter bag.
class TarotAugurWindowController : public LayoutController {
public:
    using Stream = VLEngine::VLDataTransStream;

    static TarotAugurWindowController* newTarotAugurWindowController() {
        return engine::make<TarotAugurWindowController>();
    }
    using LayoutController::init;
    bool init();
    void onPushEnded() override;
    void onPopBegan() override;

    // Shows a card that waits in the field; other items are ignored.
    void setAugurItem(const Item* card);
    // An item has left one place for another, or for kNoPlace.
    void setTarotPosChange(int fromPlace, int toPlace);

    // Replies, after their sub-command
    void setHunterData(Stream& message);
    void setHunterMsg(Stream& message);
    void setPickMsg(Stream& message);
    void setFreeTime(Stream& message);
    void setSellMsg(Stream& message);

private:
    using VLNode = VLEngine::VLNode;

    bool bindButtons();
    void bindDistilSwitch();
    void showCurTarot();
    void showSpot(VLEngine::VLButton* button, const st_hunter& spot);
    void refreshMoney();
    // The upper left corner of a card in the field, in design units.
    engine::Point getPtByPlace(int place) const;
    VLNode* cardAt(int place) const;
    // Takes the card's tag away, so that nothing finds it while it leaves. Null when there is none.
    VLNode* releaseCard(int place) const;
    void actionMoveTo(VLNode* node, engine::Point target, float seconds);
    void endMoveCallBack(engine::Node* node);

    void onClickedBtnHunter(VLNode* button);
    void onClickedCallOut(VLNode* button);
    void onClickedAutoAction(VLNode* button);
    void onClickedItem(VLNode* card);
    void onClickedAutoAff() { distils_ = !distils_; }
    void onClickedTarot();

    // These can't be found by their tags, which become the ids of their spots.
    std::array<engine::Weak<VLEngine::VLButton>, 5> spotButtons_;
    engine::Point returnPoint_;  // where picked cards fly, in points
    bool distils_ = false;
};
