/*
 * Shows the hero's two balances in two framed panels, each with a coin picture and an amount
 * beside it. init() builds the panels and starts a timer; each tick reads the hero's record and
 * passes both balances through amountText() into the labels. The node keeps no pointers to its
 * widgets: the tags given while building are the way back to them, so addPanel() and showAmount()
 * must agree on those.
 */
#include "UI/MoneyNode.h"

#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/HeroRecords.h"
#include "UI/Build.h"
#include "VLDragNode.h"
#include "VLImage.h"
#include "VLLabel.h"

#include <algorithm>

using VLEngine::VLDragNode;
using VLEngine::VLImage;
using VLEngine::VLLabel;

namespace {

enum Panel { kMoney = 1, kPremium = 2 };
constexpr int kLabel = 1;
constexpr int kCoin = 16;  // design units

}  // namespace

bool MoneyNode::init(int gap, int width, int height) {
    if (!VLNode::init()) return false;
    width = std::max(width, kCoin);
    height = std::max(height, kCoin);
    setNodeContentSize(this,
                       {static_cast<float>(gap) + static_cast<float>(width), static_cast<float>(height)});
    // Each panel gets half of the width, rounded down, and the gap lies between them: a gap of 10
    // and a width of 201 give panels 100 wide at 0 and at 110.
    const int half = width / 2;
    const engine::Size panel{static_cast<float>(half), static_cast<float>(height)};
    if (!addPanel(kMoney, 0, panel, 2 * kCoin)) return false;
    if (!addPanel(kPremium, static_cast<float>(gap) + static_cast<float>(half), panel, kCoin)) return false;
    schedule({this, &MoneyNode::refreshMoney}, 1);
    return true;
}

bool MoneyNode::addPanel(int tag, float x, engine::Size size, float coinX) {
    constexpr float kSize = kCoin;
    // The picture is the step that can fail, so it comes before anything is added to the node. The
    // two calls cut different coins out of one image, at 32 and at 16.
    VLImage* coin =
        VLImage::imageWithFile(uiImagePath("img/img5041.png"), setRealRect({coinX, 0, kSize, kSize}));
    if (!coin) return false;
    VLLabel* amount = VLLabel::labelWithStringFont(" ", getDefaultFontName(), getFontSize(12));
    setNodePostion(amount, {kSize, (size.height - kSize) / 2});

    VLDragNode* panel = VLDragNode::node();
    setNodeContentSize(panel, size);
    setNodePostion(panel, {x, 0});
    panel->setFrameType(VLEngine::EnumFrameTypeListNormal);
    panel->setFrameVisibled(true);
    addWidget(panel, coin, {.position = {kSize / 2, size.height / 2}});
    panel->addChild(amount, 0, kLabel);
    addChild(panel, 0, tag);
    return true;
}

void MoneyNode::refreshMoney(float) {
    const __SRV_USER_INFO__* hero = heroInfo();
    // Without a hero the labels keep what they showed last.
    if (!hero) return;
    showAmount(kMoney, hero->dwMoney);
    showAmount(kPremium, hero->dwEMoney);
}

void MoneyNode::showAmount(int panel, std::uint32_t amount) {
    VLNode* shown = getChildByTag(panel);
    auto* label = childOf<VLLabel>(shown, kLabel);
    if (label) label->setText(amountText(amount).c_str());
}

VLEngine::VLString MoneyNode::amountText(std::uint32_t amount) {
    constexpr std::uint32_t kSmall = 100'000;
    constexpr std::uint32_t kTenThousand = 10'000;
    constexpr std::uint32_t kHundredMillion = 100'000'000;
    if (amount < kSmall) return amount;
    VLEngine::VLString text;
    if (amount >= kHundredMillion) {
        text = VLEngine::VLString(amount / kHundredMillion) + languageText("str0284");
        // Goes on with the rest: 250,000,000 gives 2 with the first unit and then 5000 with the
        // second, while 200,050,000 stops after the 2, because its rest of 50,000 is below kSmall.
        amount %= kHundredMillion;
        if (amount < kSmall) return text;
    }
    // Below a hundred million the text is still empty here. The division drops the rest, so
    // 123,456 gives 12 and the unit.
    return text + VLEngine::VLString(amount / kTenThousand) + languageText("str0285");
}
