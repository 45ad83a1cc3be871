#pragma once

#include "Protocol/ItemRecords.h"
#include "VLNode.h"

#include <map>

// The panel for strengthening equipment: a card for each role with up to six pieces, and the details of the
// selected piece. EquipMadeProcessor fills the panel that was made last.
class EquipStrengthNode : public VLEngine::VLNode {
public:
    static EquipStrengthNode* newEquipStrengthNode() { return engine::make<EquipStrengthNode>(); }
    bool init() override;

    static void RequestAllEquipStrengthenInfo();
    // Adds a role's card; the number counts from 1.
    void fillEquipStrengthenWindow(const __EquipStrengthen_Info__& role, int number);
    void refreshEquipInfo(const __EquipStrengthen_Info__& role);
    void refreshStrengthenBtn(StrengthenState state);
    void refreshMoney();
    // Removes all cards.
    void refresh();
    unsigned shownPiece() const { return shownPiece_; }

private:
    void addPiece(VLNode* card, int slotTag, const __ItemStrengthen__& piece);
    void select(VLNode* slot, unsigned item);
    void equipStrengthenView(unsigned item);
    void onEquipImgBtnClick(VLNode* button);
    void onEquipStrengthenBtnClick();

    engine::Weak<VLNode> root_;
    engine::Weak<VLNode> highlight_;
    std::multimap<unsigned, engine::Weak<VLNode>> slots_;  // by item
    unsigned shownPiece_ = 0;
};
