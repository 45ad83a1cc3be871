/*
 * Builds the rune window with the rune bag on the right and, on the left, either the role pages or
 * the rune shop. Both the bag and the role pages report drags to this controller, and accepts()
 * decides by position class which items may take part.
 */
#include "Roles/FuWenWindowControlloer.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/BagNode.h"
#include "Items/Item.h"
#include "Protocol/WindowTags.h"
#include "Roles/FuWenRoleNode.h"
#include "ScriptSupport/ControllerFactory.h"
#include "Shops/Api.h"
#include "UI/Build.h"
#include "VLPageScrollBox.h"

namespace {

const ControllerFactory::Window kWindow(kRuneWindow, &FuWenWindowControlloer::newFuWenWindowControlloer);

constexpr int kRuneBagLayout = 2032;
constexpr int kRuneShopKind = 4;

}  // namespace

bool FuWenWindowControlloer::init() {
    if (!initWithLayout(kRuneWindow)) return false;
    getWindow()->setTitle(languageText("strcf010"));
    crateBag();
    createRolePages(getWindow(), {6, 6},
                    [this](int role) { return FuWenRoleNode::newFuWenRoleNode(role, this); });
    return true;
}

void FuWenWindowControlloer::crateBag() {
    BagNode* bag = BagNode::bagNode(kTypeFuWen);
    // The delegate is set before init() builds the bag.
    bag->setItemDragDelete(this);
    bag->init(kRuneBagLayout);
    addWidget(getWindow(), bag,
              {.position = {getNodeContentSize(getWindow()).width - 6, 6}, .anchor = kLowerRight});
    bag_ = bag;
}

bool FuWenWindowControlloer::accepts(const Item& item) const {
    return kRunePositions.contains(item.positionClass());
}

void FuWenWindowControlloer::showFuWenShop() {
    // The shop is made on first use and then only hidden; the window owns it, and shop_ merely
    // watches it.
    if (!shop_) {
        shop_ = newExchangeShop(kRuneShopKind);
        if (shop_) getWindow()->addChild(shop_.get());
    }
    setShopVisible(true);
}

// Shop and role pages share one place, so showing one hides the other.
void FuWenWindowControlloer::setShopVisible(bool visible) {
    setShown(shop_.get(), visible);
    setShown(rolePages_.get(), !visible);
}
