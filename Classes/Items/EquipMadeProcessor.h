#pragma once

#include "Protocol/ItemRecords.h"
#include "engine/Ref.h"
#include "engine/Singleton.h"

class EquipStrengthNode;

// The messages about strengthening equipment and raising its level.
class EquipMadeProcessor : public engine::Object, public engine::Singleton<EquipMadeProcessor> {
public:
    EquipMadeProcessor();

    // Requests. Each shows the waiting indicator.
    void RequestSingleEquipStrengthenInfo(unsigned id);
    void sendSureEquipStrengthen(unsigned item);
    void RequestEquipLevelUpView(int item);
    void sendSureEquipLevelUp(unsigned first, unsigned second, unsigned third);
    void sendEmoneyEquipLevelUp(unsigned first, unsigned second, unsigned third);

    // The panel that gets the replies about strengthening. It starts without records.
    void setStrengthenPanel(EquipStrengthNode* panel);
    void clearData() { roles_.clear(); }
    // Null when no role's record has it.
    const __ItemStrengthen__* findPiece(unsigned item) const;

private:
    using Stream = VLEngine::VLDataTransStream;

    void processEquipMade(Stream& message);
    void addRoleEquipment(Stream& message);
    void updateStates(Stream& message);
    void updatePieces(Stream& message);
    std::vector<__ItemStrengthen__*> piecesOf(unsigned role, unsigned item);

    std::vector<__EquipStrengthen_Info__> roles_;  // in the order of arrival
    engine::Weak<EquipStrengthNode> panel_;
};
