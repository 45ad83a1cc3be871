// Weak stand-ins for what chat and shops call, until the items have their code. Delete this file then.
#include "Items/Api.h"
#include "Items/BagNode.h"
#include "Items/Item.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemTips.h"
#include "UI/DragButton.h"
#include "engine/NotBuilt.h"

// Defines item functions as weak symbols, so the program links with or without the real ones.
// Where a strong definition of the same function is linked, the linker takes that and drops the
// weak one. Otherwise the call lands here, and apart from this empty destructor each body goes
// through NOT_BUILT.
[[gnu::weak]] BagNode::~BagNode() {}
// What NOT_BUILT gives must convert to each return type used here: pointers, int, bool and an
// enum.
[[gnu::weak]] BagNode* ItemProcessor::showTempBag(int, int) {
    return NOT_BUILT("items");
}
[[gnu::weak]] Item* ItemProcessor::getItemByPlace(int) const {
    return NOT_BUILT("items");
}
[[gnu::weak]] Item* ItemProcessor::getItemByNode(DragButton*) const {
    return NOT_BUILT("items");
}
[[gnu::weak]] void ItemProcessor::sendLookOtherItem(unsigned) {
    NOT_BUILT("items");
}
[[gnu::weak]] void ItemProcessor::sendMoveItem(const Item_Move&) {
    NOT_BUILT("items");
}
[[gnu::weak]] ItemUsage ItemProcessor::changeItemTypeToItemUsedType(unsigned) {
    return NOT_BUILT("items");
}
// Item_texts.cpp has a strong definition of this one, which wins when both are linked.
[[gnu::weak]] VLEngine::VLString Item::getEffectNameByPos(int) const {
    NOT_BUILT("items");
    return {};
}
[[gnu::weak]] int Item::getParamByPos(int) const {
    return NOT_BUILT("items");
}
[[gnu::weak]] int Item::getEffectAmount() const {
    return NOT_BUILT("items");
}
[[gnu::weak]] void Item::setItemtypeInfo(const stuItemtype&) {
    NOT_BUILT("items");
}
[[gnu::weak]] bool BagNode::init(int) {
    return NOT_BUILT("items");
}
[[gnu::weak]] void BagNode::onExit() {
    NOT_BUILT("items");
}
[[gnu::weak]] BagNode* BagNode::bagNode(int) {
    return NOT_BUILT("items");
}
[[gnu::weak]] Item* BagNode::getPointItem(engine::Point, int&) const {
    return NOT_BUILT("items");
}
[[gnu::weak]] void showTarotSale(VLEngine::VLDataTransStream&) {
    NOT_BUILT("items");
}
[[gnu::weak]] TipWindow* showTip(unsigned) {
    return NOT_BUILT("items");
}
// The parameter types must match the declared overload exactly, since they are part of the
// symbol's name.
[[gnu::weak]] TipWindow* showTip(const char*, const char*, int, unsigned, int, TipButtons,
                                 const TipWindow::Callback&) {
    return NOT_BUILT("items");
}
