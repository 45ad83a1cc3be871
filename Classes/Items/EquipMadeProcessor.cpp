/*
 * Turns the player's choices about strengthening and level-up into requests, and passes each reply
 * to the window, panel or script that shows it. All replies come under one message type, and a
 * leading number tells them apart. The role records are kept in roles_ for the panel, which reads
 * them back through findPiece, so they must be changed before the panel is told to redraw. Role
 * records and state updates are ignored while no panel is set; the level-up window does not depend
 * on the panel.
 */
#include "Items/EquipMadeProcessor.h"

#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Items/EquipLevelUpController.h"
#include "Items/EquipStrengthNode.h"
#include "Items/Guides.h"
#include "ScriptSupport/ControllerFactory.h"
#include "vlengine/VLMessageCenter.h"

namespace {

// The record is read first, so a message that can't be read opens no window. The window must be
// pushed before it can be looked up by its tag and filled.
void showLevelUp(VLEngine::VLDataTransStream& message) {
    const auto info = readRecord<__EquipLevUp_Info__>(message);
    if (!info) return;
    ControllerFactory::pushControllerByTag(EquipLevelUpController::kTag);
    if (auto* window = openController<EquipLevelUpController>(EquipLevelUpController::kTag))
        window->fillEquipLevelUpWindow(*info);
}

}  // namespace

EquipMadeProcessor::EquipMadeProcessor() {
    // Replies are handled only from the moment this object is constructed, since it registers
    // itself here.
    VLEngine::VLMessageCenter::getSingleton()->registCommand(_MSG_MATERIALMADE,
                                                             {this, &EquipMadeProcessor::processEquipMade});
}

void EquipMadeProcessor::RequestSingleEquipStrengthenInfo(unsigned id) {
    request(makeMessage(EquipMade::RoleEquipment, id));
}

void EquipMadeProcessor::sendSureEquipStrengthen(unsigned item) {
    request(makeMessage(EquipMade::Strengthen, item));
}

void EquipMadeProcessor::RequestEquipLevelUpView(int item) {
    request(makeMessage(EquipMade::LevelUpView, item));
}

void EquipMadeProcessor::sendSureEquipLevelUp(unsigned first, unsigned second, unsigned third) {
    request(makeMessage(EquipMade::LevelUp, first, second, third));
}

void EquipMadeProcessor::sendEmoneyEquipLevelUp(unsigned first, unsigned second, unsigned third) {
    request(makeMessage(EquipMade::LevelUpForEmoney, first, second, third));
}

// A new panel has no cards. The number of records decides the number of the next card, so the old
// records must go for the new panel to start at 1.
void EquipMadeProcessor::setStrengthenPanel(EquipStrengthNode* panel) {
    panel_ = panel;
    clearData();
}

// The result points into roles_ and is valid only until a record is added or the list is cleared.
// If several records have the item, the first one wins.
const __ItemStrengthen__* EquipMadeProcessor::findPiece(unsigned item) const {
    for (const __EquipStrengthen_Info__& role : roles_)
        for (const __ItemStrengthen__& piece : role.pieces)
            if (piece.item == item) return &piece;
    return nullptr;
}

// A role that the server has sent twice has two records.
std::vector<__ItemStrengthen__*> EquipMadeProcessor::piecesOf(unsigned role, unsigned item) {
    // All matches are collected, not just the first, so that duplicate records stay in step. The
    // pointers must not be kept beyond the next change to the size of roles_.
    std::vector<__ItemStrengthen__*> pieces;
    for (__EquipStrengthen_Info__& record : roles_)
        for (__ItemStrengthen__& piece : record.pieces)
            if (record.role == role && piece.item == item) pieces.push_back(&piece);
    return pieces;
}

void EquipMadeProcessor::processEquipMade(Stream& message) {
    // Comes before the kind is read, so a reply of an unknown kind ends the waiting as well.
    endWaiting();
    // Reading the number also moves the stream on, so each handler starts at its own record.
    switch (static_cast<EquipMade>(message.readUShort())) {
        case EquipMade::CloseLevelUp:
            return removeWindowCtrlByTag(EquipLevelUpController::kTag);
        case EquipMade::RoleEquipment:
            return addRoleEquipment(message);
        case EquipMade::LevelUpView:
        case EquipMade::LevelUpViewAgain:
            return showLevelUp(message);
        case EquipMade::StrengthenStates:
            return updateStates(message);
        case EquipMade::Strengthened:
            return updatePieces(message);
        case EquipMade::RecastingItems:
            return handToScript(LuaData_EQUIPMADE_EQUIPMENTRECASTING_ITEMS, message);
        case EquipMade::OpenRecasting:
            return handToScript(LuaData_EQUIPMADE_EQUIPMENTRECASTING_OPEN, message);
        case EquipMade::CloseRecasting:
            callScript("closeWnd_ChangeEquiptWnd");
            return;
        default:
            return;
    }
}

void EquipMadeProcessor::addRoleEquipment(Stream& message) {
    const auto role = readRecord<__EquipStrengthen_Info__>(message);
    if (!role || !panel_) return;
    // The record must be stored before the panel is filled. The first piece of the first card
    // selects itself, and its details are then looked up in roles_. The size after adding is also
    // the card's number: the first role gets 1.
    roles_.push_back(*role);
    panel_->fillEquipStrengthenWindow(*role, static_cast<int>(roles_.size()));
}

void EquipMadeProcessor::updateStates(Stream& message) {
    const auto states = readRecord<StrengthenStates>(message);
    if (!states || !panel_) return;
    for (const StrengthenStates::Piece& update : states->pieces) {
        for (__ItemStrengthen__* piece : piecesOf(states->role, update.item)) {
            piece->state = update.state;
            // The button belongs to the details, so a new state of a piece that isn't shown there
            // is only stored.
            if (piece->item == panel_->shownPiece()) panel_->refreshStrengthenBtn(piece->state);
        }
    }
}

void EquipMadeProcessor::updatePieces(Stream& message) {
    const auto role = readRecord<__EquipStrengthen_Info__>(message);
    if (!role) return;
    for (const __ItemStrengthen__& update : role->pieces) {
        for (__ItemStrengthen__* piece : piecesOf(role->role, update.item)) {
            // The new record replaces everything but the state, which is changed only by
            // updateStates. A piece held as AtMaxLevel keeps that state until such a message
            // comes.
            const StrengthenState state = piece->state;
            *piece = update;
            piece->state = state;
        }
    }
    // Must follow the loop, because the panel reads the details back from the records just
    // changed.
    if (panel_) panel_->refreshEquipInfo(*role);
    showGuide(kStrengthenGuide, 4, false);
}
