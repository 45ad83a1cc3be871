#pragma once

#include "engine/Ref.h"
#include "engine/Singleton.h"

#include <vector>

class BagNode;
class Item;

// Passes the changes of items on to every bag, also to one that a script has taken off the stage for a while.
// It keeps no bag alive.
class BagNodeHeleper : public engine::Object, public engine::Singleton<BagNodeHeleper> {
public:
    void addBagNode(BagNode* bag);

    void addItem(const Item* item);
    void delItem(unsigned short place);
    // The item has left its old place, for another one or to be worn.
    void changePos(const Item* item, unsigned short oldPlace);

private:
    void clearUnUsedBag();
    // A copy of the list, since a change can end a drag whose script closes a bag.
    std::vector<engine::Ref<BagNode>> openBags();

    std::vector<engine::Weak<BagNode>> bags_;
};
