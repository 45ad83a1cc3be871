#pragma once

#include "Protocol/ShopRecords.h"
#include "ScriptSupport/LayoutController.h"

#include <utility>
#include <vector>

// A shop whose goods the server picks. They change when a count-down ends, or earlier for a fee.
class RandomShopController : public LayoutController {
public:
    using VLNode = VLEngine::VLNode;

    static RandomShopController* newRandomShopController() { return engine::make<RandomShopController>(); }

    bool init();
    // Fills one cell for each of the goods; further cells of a longer list stay.
    void fillGoodsInfo(VLEngine::VLDataTransStream& message);
    // Starts the count-down.
    void fillBuyName(VLEngine::VLDataTransStream& message);
    void refreshMoney();
    // Marks the goods whose button was pressed last as sold.
    void setIsBuy(bool bought);

private:
    void addMoneyDisplay();
    bool setUpPaidRefresh();
    void fillCell(VLNode& cell, const __stRandomGoods__& goods);
    void setTime(int seconds);
    void onCountDown();
    void sendrefreshRandomShop();
    void onClickItemImg(VLNode* button);
    void onClickBuyInBtn(VLNode* button);
    void onClickRefreshBtn();
    void refreshTreasureWnd();

    engine::Weak<VLNode> lastBuyButton_;
    // The labels that are green because their goods were bought, with their own colours.
    std::vector<std::pair<engine::Weak<VLNode>, engine::Color>> soldNotes_;
    int secondsLeft_ = 0;            // as shown
    std::int64_t refreshTime_ = 0;   // since 1970, when they run out
    bool hasAskedForGoods_ = false;  // since the count-down has ended
    std::uint32_t idShop_ = 0;
    std::uint16_t usMoneyType_ = 0;
};
