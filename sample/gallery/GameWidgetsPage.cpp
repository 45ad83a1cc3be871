/*
 * Shows game widgets with sample goods: item slots, an entry button with a countdown, a reel of
 * pictures, a life bar and a timer. init lays them out once, and afterwards the buttons drive them
 * through the small methods below. spin and stop work on reel_, while strike changes lifeLeft_ and
 * copies it to life_. The flying numbers and lanterns are made anew at each click, and the page
 * keeps no reference to them.
 */
#include "DesignUnits.h"
#include "UI/ActionNode.h"
#include "UI/AutoScrollNode.h"
#include "UI/BtnMainInterface.h"
#include "UI/CountDownNode.h"
#include "UI/DragButton.h"
#include "UI/ProgressBarEx.h"
#include "UI/VLDigitNode.h"
#include "UI/triggerEffect.h"
#include "VLAnimationHelp.h"
#include "VLImage.h"
#include "VLProgressBar.h"
#include "engine/Random.h"
#include "gallery/Pages.h"

#include <algorithm>
#include <array>

using namespace VLEngine;

namespace gallery {

namespace {

struct Goods {
    const char* picture;
    int quality;
    int level;
    int count;
};
// The slots show every entry, but the reel takes exactly the first four, so the array must not get
// shorter than that.
constexpr Goods kGoods[] = {{"img/goodsSword.png", 1, 7, 1},
                            {"img/goodsPill.png", 2, 0, 12},
                            {"img/goodsJade.png", 3, 11, 1},
                            {"img/goodsLantern.png", 1, 0, 3}};
constexpr float kSlot = 84;

const char* picture(const char* name) {
    return VLAnimationHelp::getRealUIResourcePath(name);
}

class GameWidgetsPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("道具", "长按拿起，点一下使用；到了时辰，活动就开。");
        addSlots();
        addEntry();
        addReel();
        addButton("一刀", {200, 60, 120, 48}, {this, &GameWidgetsPage::strike});
        addButton("送灯", {340, 60, 120, 48}, {this, &GameWidgetsPage::sendLantern});
        addButton("得宝", {480, 60, 120, 48}, {this, &GameWidgetsPage::celebrate});

        life_ = placed(ProgressBarEx::newProgressBarEx(EnumProgressBarTypeRed, 150), {200, 190});
        life_->setMaxValue(kMaxLife);
        // lifeLeft_ starts at kMaxLife, so the bar begins full.
        life_->setValue(lifeLeft_);
        addChild(life_);
        CountDownNode* time =
            placed(CountDownNode::newCountDownNode(DisplayTimeType_Minute_Second, 12), {200, 140});
        time->setTime(90, 1);
        addChild(time);
        return true;
    }

private:
    static constexpr unsigned kMaxLife = 1000;

    void addSlots() {
        float x = 40;
        for (const Goods& goods : kGoods) {
            DragButton* slot = placed(DragButton::newDragButton(), {x, 300});
            slot->hsetBackgroundImage(picture("img/item_frame.png"));
            slot->setDragImg(picture(goods.picture));
            slot->setQualityNode(goods.quality);
            slot->setIconLev(goods.level);
            slot->setCount(goods.count);
            // The slots share this handler with a button below; it takes no argument, so it can't
            // tell which slot was clicked.
            slot->setClickedSelector({this, &GameWidgetsPage::celebrate});
            addChild(slot);
            // A gap of 24 between slots puts them at x = 40, 148, 256 and 364.
            x += kSlot + 24;
        }
    }

    void addEntry() {
        constexpr int kSeconds = 5;
        addChild(
            placed(BtnMainInterface::getMainInterfaceButton("MainInterfaceImg/5001.png", "开宝箱", kSeconds),
                   {560, 296}));
    }

    void addReel() {
        AutoScrollNode* reel = placed(
            AutoScrollNode::newAutoScrollNode(static_cast<unsigned>(kSlot), static_cast<unsigned>(kSlot)),
            {60, 150});
        std::array<VLNode*, 4> layers{};
        for (std::size_t i = 0; i < layers.size(); ++i) {
            layers[i] = VLNode::node();
            // Each layer has the size of the reel's cell, 84 by 84, with its picture 10 in from
            // the lower left corner.
            layers[i]->setContentSize({kSlot, kSlot});
            layers[i]->addChild(placed(VLImage::imageWithFile(picture(kGoods[i].picture)), {10, 10}));
        }
        reel->setScrollNode1(layers[0], layers[1], layers[2], layers[3], scroll_up);
        reel->SetOrderMap(1, 2, 3, 4, 0, 0);
        reel->setDuratio(0.25F);
        reel->setBackgroundColor({0, 0, 0, 120});
        addChild(reel);
        reel_ = reel;
        addButton("转", {40, 60, 60, 48}, {this, &GameWidgetsPage::spin});
        addButton("停", {106, 60, 60, 48}, {this, &GameWidgetsPage::stop});
    }

    void spin() {
        // Clears the value that an earlier stop has left, before the reel starts again.
        reel_->Setflag(0);
        reel_->startAutoScroll(Interrupted, 0);
    }
    // Chooses one of four whole numbers from 11 to 14, as long as random01 stays below 1: 0.6 * 4
    // is 2.4, cut to 2, which gives 13.
    void stop() { reel_->Setflag(10 + 1 + static_cast<int>(engine::random01() * 4)); }

    void strike() {
        // Damage is at least 80 and is capped at the life left, as the unsigned subtraction below
        // would wrap around otherwise. With 150 left and a random value of 0.75, 80 + 90 = 170
        // becomes 150.
        const unsigned damage = std::min(lifeLeft_, 80 + static_cast<unsigned>(engine::random01() * 120));
        // A blow that takes all the life fills it up again at once, so the bar goes back to 1000
        // and is never set to 0. The number still shows the capped damage, "-150" in the example
        // above.
        lifeLeft_ = lifeLeft_ == damage ? kMaxLife : lifeLeft_ - damage;
        life_->setValue(lifeLeft_);
        VLDigitNode* number = placed(VLDigitNode::newVLDigitNode(VLString("-") + damage, 1), {360, 200});
        number->setToPos({420, 290});
        number->setMoveTime(0.8F);
        addChild(number);
    }

    void sendLantern() {
        ActionNode* lantern = placed(ActionNode::newActionNode(), {370, 110});
        VLImage* image = VLImage::imageWithFile(picture("img/goodsLantern.png"));
        // The node takes the size of its picture, so both cover the same area.
        lantern->setContentSize(image->getContentSize());
        lantern->addChild(image);
        // Set because nothing here removes the lantern after its flight, and each click adds
        // another one.
        lantern->setAutoRemove(true);
        addChild(lantern);
        lantern->moveTo({480, 430}, 3, true);
    }

    void celebrate() { triggerEffect::createShowedEffect(30012, 30012); }

    engine::Ref<ProgressBarEx> life_;
    engine::Ref<AutoScrollNode> reel_;
    unsigned lifeLeft_ = kMaxLife;
};

}  // namespace

Page* gameWidgetsPage() {
    return engine::make<GameWidgetsPage>();
}

}  // namespace gallery
