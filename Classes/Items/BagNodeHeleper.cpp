/*
 * Repeats each item change to the registered bags that still exist. Only weak references are kept,
 * and the entries of deleted bags are dropped whenever a bag is added or a change is passed on.
 */
#include "Items/BagNodeHeleper.h"

#include "Items/BagNode.h"
#include "Items/ItemProcessor.h"

void BagNodeHeleper::addBagNode(BagNode* bag) {
    clearUnUsedBag();
    bags_.emplace_back(bag);
}

void BagNodeHeleper::clearUnUsedBag() {
    std::erase_if(bags_, [](const auto& bag) { return !bag; });
}

std::vector<engine::Ref<BagNode>> BagNodeHeleper::openBags() {
    clearUnUsedBag();
    std::vector<engine::Ref<BagNode>> bags;
    for (const auto& bag : bags_) bags.emplace_back(bag.get());
    return bags;
}

void BagNodeHeleper::addItem(const Item* item) {
    for (BagNode* bag : openBags()) bag->addItem(item);
}

void BagNodeHeleper::delItem(unsigned short place) {
    for (BagNode* bag : openBags()) bag->delItem(place);
}

void BagNodeHeleper::changePos(const Item* item, unsigned short oldPlace) {
    // When two items swap, the other one may lie at the old place already.
    const Item* successor = ItemProcessor::getSingleton()->getItemByPlace(oldPlace);
    // After a swap, delItem would empty a slot that already has a new item.
    successor ? addItem(successor) : delItem(oldPlace);
    addItem(item);
}
