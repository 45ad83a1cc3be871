/*
 * Builds and refreshes one role's page on top of RoleView. The design names the layout and the
 * slots, decorate adds the stand, the level-up buttons and the experience bar, and show refreshes
 * them. Equipment is read from ItemProcessor, the other values mostly from the role's record.
 * Whether the role is the player's own hero decides the first attribute, the foot effect and where
 * the wings come from. A part that could not be built leaves its pointer unset, and the refresh
 * passes over it.
 */
#include "Roles/RoleInfoNode.h"

#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/TextFunctions.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/EquipMadeProcessor.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemSlot.h"
#include "Items/ItemTexts.h"
#include "Items/ItemTips.h"
#include "Items/Party.h"
#include "Items/WindowParts.h"
#include "MapObjects/Hero.h"
#include "MapObjects/HeroEffects.h"
#include "MapObjects/VLLookfaceParser.h"
#include "Protocol/GameKinds.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"
#include "UI/DragButton.h"
#include "UI/Messages.h"
#include "VLAnimationNode.h"
#include "VLProgressBar.h"
#include "vlengine/VLAnimation.h"

#include <fmt/format.h>

using namespace VLEngine;

namespace {

constexpr const char* kHaloExplanationKey = "str9226";

// decorate gives this tag to the button in each slot, and showEquip and onClickedSlot find the
// button by it.
constexpr int kLevelUpButtonTag = 7000;
constexpr int kBehindSlots = -100;
// Slots also take drops this far towards the figure.
constexpr float kDropReach = 44;
// Slots up to this position count as left of the figure in dropArea, later ones as right of it.
constexpr unsigned kLastLeftPosition = 3;
constexpr float kBarLength = 160;
constexpr int kFirstTitleTag = 40;
constexpr int kFirstValueTag = 50;
constexpr engine::Color kValueColor{255, 199, 2, 255};

// Experience comes in hundreds of millions and the rest.
std::string experienceText(unsigned high, unsigned low) {
    // The low part is padded to eight digits so that both parts read as one number: 2 and 345 give
    // 200000345, while 0 and 345 give 345.
    return high != 0 ? fmt::format("{}{:08}", high, low) : std::to_string(low);
}

// The id is the hero's wingsAniId or, for a partner, an icon number. It serves as both arguments
// of the lookup.
VLAnimation* wingsAnimation(unsigned id) {
    return VLLookfaceParser::getSingleton()->getAnimationByIndex(id, id, EnumFrameAnchorFoot);
}

// The label is anchored at its middle and put at half the root's width, so a text of any length
// stays centred. Its height remains that of the layout.
void showCentered(VLNode* root, const char* path, const VLString& text, engine::Color color) {
    auto* label = findWidget<VLLabel>(root, path);
    if (!label) return;
    setLabel(root, path, text, color);
    label->setAnchorPoint(kLowerMiddle);
    label->setPosition(root->getContentSize().width / 2, label->getPosition().y);
}

}  // namespace

RoleView::Design RoleInfoNode::design() const {
    return {.layout = 2007, .firstPosition = kEquipmentPositions.first, .slotCount = 6};
}

void RoleInfoNode::decorate() {
    showPanelFrame(this);
    if (auto* ornament = findWidget<VLImage>(getRootNode(), "102"))
        ornament->setTransform(VLTileTransform::FlipBoth);
    for (DragButton* slot : slots_)
        addButton(slot, "img/img0036.png", {this, &RoleInfoNode::onClickedEquipLevelUp},
                  {.position = {getNodeContentSize(slot).width, 0},
                   .anchor = kLowerRight,
                   .tag = kLevelUpButtonTag});
    addStand();
    addExperienceBar();
}

void RoleInfoNode::addStand() {
    VLNode* root = getRootNode();
    VLImage* stand = addImage(root, "img/new00012.png",
                              {.position = {getNodeContentSize(root).width / 2, 103},
                               .anchor = kLowerMiddle,
                               .zOrder = kBehindSlots});
    // Without a stand look_ is not set here, and show then leaves out the figure and the wings.
    if (!stand) return;
    const engine::Size size = getNodeContentSize(stand);
    look_ = VLAnimationNode::node();
    addWidget(stand, look_.get(), {.position = size.middle()});
    // A partner's stand ends here, because showLookFace sets the foot effect for the hero alone.
    if (!isOwnHero(static_cast<unsigned>(getRoleID()))) return;
    VLButton* help = addButton(stand, "img/new00782.pn", {this, &RoleInfoNode::onFootEffectExplain}, {});
    const engine::Size button = getNodeContentSize(help);
    setNodePostion(help, {size.width - 1.5F * button.width, size.height - button.height});
}

void RoleInfoNode::show(const _Parter_Data& role) {
    showEquip();
    showAttInfo(role);
    showExperience(role);
    // This comes last because it calls a script, which may remove any widget.
    if (look_) showLookFace(role);
}

// The standing figure is looked up again only when the look differs from the last one. The wings
// are refreshed on each call, as they can change while the look stays the same.
void RoleInfoNode::showLookFace(const _Parter_Data& role) {
    const bool isHero = isOwnHero(role.nID);
    if (role.dwLookFace != shownLook_) {
        shownLook_ = role.dwLookFace;
        // The look is already remembered at this point. If it has no animation, the figure keeps
        // the one it had, and the same look is not looked up again.
        if (auto* standing =
                VLLookfaceParser::getSingleton()->getAnimationByLookfaceAndIndex(shownLook_, dirAction_Stand))
            look_->setAnimation(standing);
        if (isHero) setHeroFootAnimation(heroInfo()->nFightCapacityRank, look_.get());
    }
    isHero ? showHeroWings() : showPartnerWings(role);
}

void RoleInfoNode::showHeroWings() {
    const unsigned wings = heroInfo()->wingsAniId;
    // An id of 0 passes null, so that wings from an earlier refresh do not stay on the figure.
    look_->setBackAnimation(wings > 0 ? wingsAnimation(wings) : nullptr);
}

// Takes the wings from the item that the role wears. A fantasy type with an id other than 0
// replaces the item's icon, so the figure can show other wings than those worn.
void RoleInfoNode::showPartnerWings(const _Parter_Data& partner) {
    const Item* wings = ItemProcessor::getSingleton()->getItemByPositionOwner(kWingsPosition, getRoleID());
    if (!wings) return look_->setBackAnimation(nullptr);
    const stuItemtype fantasy = wingsFantasyOf(partner.nID).type;
    // The reference keeps the animation alive during the script call below, which may remove the
    // figure that shows it.
    const engine::Ref<VLAnimation> animation =
        wingsAnimation(static_cast<unsigned>(fantasy.id != 0 ? fantasy.icon : wings->getIconID()));
    look_->setBackAnimation(animation);
    if (!animation) return;
    // The script runs with this partner's idType set, so this has to come before the call. The
    // number it returns shifts the wings vertically, in design units.
    LuaReCall::getSingleton()->setuID(partner.idType);
    const auto shift = static_cast<float>(callScript("RoleEudHelper_ResetWingPos"));
    animation->setPosition(animation->getPosition() + setPoint({0, shift}));
}

void RoleInfoNode::showEquip() {
    const ItemProcessor* items = ItemProcessor::getSingleton();
    for (DragButton* slot : slots_) {
        // Hidden again on each refresh, before the slot gets its item. onClickedSlot takes a
        // visible button to mean that the tip offers the level-up too.
        setShown(slot->getChildByTag(kLevelUpButtonTag), false);
        items->setItemDargBtnData(slot);
        const Item* item = items->getItemByNode(slot);
        // An empty slot, or an item that isn't equipment, gets no quality mark here.
        if (item && item->usage() == kUsageEquipment) slot->setQualityNode(item->quality());
    }
}

void RoleInfoNode::showAttInfo(const _Parter_Data& role) {
    VLNode* root = getRootNode();
    const engine::Color nameColor = Hero::getSingleton()->getNameColor(role.usLevel);
    showCentered(root, "99", role.strName, nameColor);
    showCentered(root, "100", languageText("str0013") + VLString(role.usLevel), nameColor);

    // The order of the rows sets their widgets: row 0 fills title 40 and value 50, row 5 title 45
    // and value 55. The first row is the profession for the hero and the clan name for a partner.
    const std::pair<const char*, VLString> rows[] = {
        {"str0140", isOwnHero(role.nID) ? professionName(heroInfo()->ucProfession) : role.strClanName},
        {"str0141", role.nHp},
        {"str0142", role.nAtk},
        {"str0143", role.nDef},
        {"str0144", role.nSkillAtk},
        {"str0145", role.nSkillDef}};
    // i may only grow in the second call, since the title and the value of a row share its number.
    for (int i = 0; const auto& [key, value] : rows) {
        setText(root, VLString(kFirstTitleTag + i).c_str(), languageText(key));
        setLabel(root, VLString(kFirstValueTag + i++).c_str(), value, kValueColor);
    }
}

void RoleInfoNode::addExperienceBar() {
    VLNode* placeholder = findWidget(getRootNode(), "7");
    VLProgressBar* back = VLProgressBar::barWithType(EnumProgressBarTypeBlack);
    VLProgressBar* front = VLProgressBar::barWithType(EnumProgressBarTypeBlue);
    // If anything is missing, no bar is added and both pointers stay empty, which showExperience
    // checks.
    if (!placeholder || !back || !front) return;
    for (VLProgressBar* bar : {back, front}) {
        setBarLength(bar, kBarLength);
        addWidget(this, bar, {.position = getNodePostion(placeholder), .anchor = kLowerLeft});
    }
    experienceBar_ = front;
    // The label sits at half of the full length, 80, so it doesn't move when the front bar gets
    // shorter.
    experienceLabel_ = addLabel(front, "", 12, {.position = {kBarLength / 2, 0}, .anchor = kLowerMiddle});
}

void RoleInfoNode::showExperience(const _Parter_Data& role) {
    if (!experienceBar_ || !experienceLabel_) return;
    // With no maximum the ratio is 0, and getExpPercent isn't asked to work with a maximum of
    // zero.
    const bool hasMax = role.dwMaxBillionExp != 0 || role.dwMaxExp != 0;
    const float ratio =
        hasMax ? getExpPercent(role.dwCurBillionExp, role.dwExp, role.dwMaxBillionExp, role.dwMaxExp) : 0;
    // A ratio of 0.25 gives a length of 40. Experience above the maximum still ends at 160, within
    // the back bar.
    setBarLength(experienceBar_.get(), kBarLength * std::clamp(ratio, 0.0F, 1.0F));
    experienceLabel_->setText((experienceText(role.dwCurBillionExp, role.dwExp) + "/" +
                               experienceText(role.dwMaxBillionExp, role.dwMaxExp))
                                  .c_str());
}

engine::Rect RoleInfoNode::dropArea(const DragButton& slot) const {
    const float reach = setPoint({kDropReach, 0}).x;
    const bool isLeft = slotData(&slot).value_or(Item_Script_Data{}).position <= kLastLeftPosition;
    // The area is relative to the slot. If the slot is 60 wide and the reach 44, a left slot takes
    // drops from 0 to 104 and a right one from -44 to 60.
    return {isLeft ? 0 : -reach, 0, slot.getContentSize().width + reach, slot.getContentSize().height};
}

void RoleInfoNode::onClickedSlot(DragButton* slot) {
    Item* item = ItemProcessor::getSingleton()->getItemByNode(slot);
    if (!item) return;
    const TipWindow::Callback chosen{this, &RoleInfoNode::onClickedTipBtn};
    const char* takeOff = languageText(kTakeOffKey);
    const VLNode* levelUp = slot->getChildByTag(kLevelUpButtonTag);
    // The level-up is checked first, so an item that offers it gets the tip with two buttons
    // whatever its usage.
    if (levelUp && levelUp->getIsVisible())
        showTip(item, std::array{takeOff, languageText("str6087")}, chosen);
    else if (item->usage() == kUsageWings)
        showTipForWings(item, takeOff, chosen);
    else
        showTip(item, takeOff, chosen);
}

// The item is looked up at the time of the click, and an empty slot sends no request.
void RoleInfoNode::onClickedEquipLevelUp(VLNode* button) {
    if (const Item* item = itemInSlotOf(button))
        EquipMadeProcessor::getSingleton()->RequestEquipLevelUpView(static_cast<int>(item->getID()));
}

void RoleInfoNode::onFootEffectExplain() {
    showConfirmationWindow(languageText(kHaloExplanationKey), WIN_YES, {});
}
