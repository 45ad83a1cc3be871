#pragma once

#include "engine/Node.h"

#include <map>

namespace VLEngine {
class VLNode;
}

// The places over a figure's head. A title's tag is its slot.
enum TitleSlot : int {
    kNameTitle = 1,
    kMarkTitle = 2,  // the mark of an NPC, or the life bar of a fighter
    kPhotoTitle = 3,
    kVipTitle = 4,
    kHonorTitle = 5,
    kTribeTitle = 6,
    kTribeFlagTitle = 7,
    kServerTitle = 8,
    kCrossServerTitle = 9,
    kSwornTitle = 10,
    // Slots from 1000 to 2000 stand where setTitlePos() puts them.
    kSoulTitle = 1998,
    kWizardTitle = 1999,
};

// The tag of the label inside a sworn title.
constexpr int kSwornLabelTag = 22;

// Lays out the titles over a figure, which are the children of its title node. Nothing is shown before that
// node is bound.
class TitleHelper : public engine::Object {
public:
    void blindTitle(engine::Node* carrier) { carrier_ = carrier; }

    // Replaces the title in the slot.
    void setTitle(VLEngine::VLNode* title, int slot);
    // Keeps a title that is in the slot already.
    void addTitle(VLEngine::VLNode* title, int slot);
    // The title rises and then disappears.
    void addMoveTitle(VLEngine::VLNode* title);
    void removeTitle(int slot);
    void removeAllTitle();
    // Design units from the middle of the figure's top.
    void setTitlePos(int slot, const engine::Point& offset);
    void ajustTitlePos();

    // Stops the timer of the rising titles.
    void cleanup();

private:
    void onTimer(float seconds);
    int freeRisingTag() const;
    void placeAtOffset(engine::Node& title, engine::Point offset) const;

    engine::Ref<engine::Node> carrier_;
    std::map<int, engine::Weak<VLEngine::VLNode>> rising_;  // by tag
    std::map<int, engine::Point> offsets_;                  // by slot
};
