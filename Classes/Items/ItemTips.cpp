/*
 * Composes the text, title colour, icon and buttons of the plain tips and hands the finished
 * TipWindow to presentTip. Tips for an item end in the overload with a colour code and buttons,
 * while tips for a type, gem or reward end in the one without buttons, which picks the title
 * colour from the type number. Tips for an item also record its id as their subject, by which
 * closeTipOfItem finds them later. Treasures, recognised by id ranges, replace the usual text with
 * one about their grade.
 */
#include "Items/ItemTips.h"

#include "Core/SceneFunctions.h"
#include "Core/TextFunctions.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemTexts.h"
#include "MapObjects/Hero.h"
#include "Protocol/CombatAttribute.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "UI/Messages.h"

using namespace VLEngine;

namespace {

constexpr int kLineCharacters = 15;
constexpr int kPlainItemColorCode = 6;
constexpr std::size_t kMaxButtons = 100;

// The grades of treasures. The first type of the second grade has a text of its own.
constexpr IdRange kFirstGradeTreasures{1'901'000'000, 1'901'999'999};
constexpr IdRange kSecondGradeTreasures{1'902'000'000, 1'902'999'999};
constexpr IdRange kThirdGradeTreasures{1'903'000'000, 1'903'999'999};
constexpr IdRange kTopGradeTreasures{1'910'000'010, 1'990'000'009};
// Covers the third grade, the top grade and the ids between and after them. showTip(id) uses this
// wide range, while the mount and gem tips replace the text for the third grade alone.
constexpr IdRange kTreasuresFromThirdGrade{1'903'000'000, 1'993'999'999};
constexpr IdRange kCardsWithoutLevel{1'899'000'002, 1'899'000'008};

constexpr int kMoneyReward = 1;
constexpr int kVipReward = 9;
constexpr int kGoldReward = 101;
constexpr int kUsualAmount = -1;

// One entry of the reward table. The name and the description are language keys, and the icon is a
// picture number for showTip.
struct Reward {
    int kind;
    const char* name;
    int icon;
    const char* description = nullptr;  // in place of the amount
};
// luaShowTipCpp searches this by kind and takes the first match, so a kind must not appear twice.
// The kind is also passed on as the type of the tip, which is why hasOwnPicture and
// titleMarkOfType must know the reward kinds.
constexpr Reward kRewards[] = {
    {kMoneyReward, "str6157", 2001001},
    {4, "str5172", 2001002},
    {5, "str0193", 2001003},
    {7, "str0138", 2001008},
    {8, "str8161", 2001004, "str9304"},
    {kVipReward, "str8158", 2001005},
    {kGoldReward, "str6156", 2001006},
    {102, "strgb000074", 2001020},
    {103, "str3134", 2005003, "str3136"},
    {104, "str3135", 2005002, "str3137"},
    {105, "str9294", 2001017, "str9295"},
    {120, "str9347", 2200009, "strgb000234"},
    {121, "str9348", 2200023},
    {123, "strgb000089", 2202802, "strzbh0170"},
    {125, "strzjh00152", 2202803, "strgb000235"},
    {126, "str9667", 2203303, "strywl00072"},
    {127, "str9715", 2203304, "strywl00073"},
    {135, "stryf000197", 2001022, "stryf000201"},
    {136, "stryf000365", 2001023, "stryf000366"},
    {137, "strbzsc0024", 2001031, "strbzsc0029"},
    {138, "strdmss51", 2001032, "strdmss52"},
};

// The icons of these rewards are whole pictures, with names that end in ".jp".
bool hasOwnPicture(unsigned kind) {
    return IdRange{1, 5}.contains(kind) || kind == 7 || kind == 9 || IdRange{101, 104}.contains(kind);
}

VLString colorMark(long code) {
    return "*" + VLString(qualityColorNumber(code));
}

// Hangs the framed icon into the tip's upper right corner.
void addIcon(TipWindow* tip, VLNode* icon, unsigned type, float margin) {
    if (!icon) return;
    const engine::Size size = getNodeContentSize(tip);
    // The anchor is the frame's upper right corner, so the margin is the gap to the tip's right
    // edge and 12 the gap to its top.
    VLImage* frame = addImage(tip, "img/new00002.png",
                              {.position = {size.width - margin, size.height - 12}, .anchor = kUpperRight});
    if (!frame) return;
    frame->setScale(0.7F);
    // The icon becomes a child of the frame, so it shrinks to 0.7 together with it.
    addWidget(frame, icon, {.position = middleOf(frame)});
    if (ItemProcessor::changeItemTypeToItemUsedType(type) == kUsageEquipScroll)
        addLevelDigits(icon, type % 100);
}

VLString titleMarkOfType(unsigned type) {
    // Reward kinds are small numbers without a quality digit, so they are settled before the
    // colour is read from the type.
    if (hasOwnPicture(type) || kSecondGradeTreasures.contains(type)) return "*4";
    if (kThirdGradeTreasures.contains(type)) return "*7";
    if (kTopGradeTreasures.contains(type)) return "*6";
    // Colour number 0 means that the type has no quality colour, and the title then gets the same
    // mark as a reward.
    return qualityColorNumber(type) == 0 ? "*4" : colorMark(type);
}

// Gives a tip's first button the black skin, and returns it.
VLButton* greyFirstButton(TipWindow* tip) {
    // Buttons are named by their index, so "0" is the first. A tip without buttons gives null.
    auto* button = findWidget<VLButton>(tip, "0");
    if (button) button->setButtonType(EnumBtnTypeAsh);
    return button;
}

VLString openedMark(unsigned type) {
    return ItemProcessor::getSingleton()->isUsedPackageItem(type) ? "*2" + VLString(languageText("strsz008"))
                                                                  : "";
}

VLString cardExperienceLine(const ItemInfo& card) {
    const unsigned quality = card.idType % 10;
    // Qualities below 5 share the experience rows after 900, and higher ones have a block of a
    // thousand each. Level 3 reads row 903 at quality 4, row 1003 at quality 5 and row 2003 at
    // quality 6.
    const unsigned firstKey = quality >= 5 ? (quality - 4) * 1000 : 900;
    return VLString("_") + languageText("str9173") + card.dwData1 + "/" +
           TableParser::getSingleton()->getEudLevExp(firstKey + card.dwData2).exp;
}

const char* secondGradeText(unsigned type) {
    return languageText(type == kSecondGradeTreasures.first ? "str9251" : "str3109");
}

VLString treasureText(const ItemInfo& treasure) {
    VLString text;
    // dwMarkExp packs a percentage for each attribute into two decimal digits, the first attribute
    // lowest. With 1205 the first attribute shows (+5%) and the second (+12%).
    unsigned bonuses = treasure.dwMarkExp;
    for (const stAttrInfo& attribute : treasure.vecAttr) {
        text += "_*5" + Item::getAttrNameByIndex(attribute.nAttrType / 10) + "  +" + attribute.nAttrData;
        if (bonuses % 100 != 0) text += "*3(+" + VLString(bonuses % 100) + "%)";
        // The shift happens for a bonus of 0 as well, or the later attributes would read the wrong
        // digits.
        bonuses /= 100;
    }
    if (kSecondGradeTreasures.contains(treasure.idType))
        return text + "__" + secondGradeText(treasure.idType);
    return text + "__" + languageText(kFirstGradeTreasures.contains(treasure.idType) ? "str3244" : "str3110");
}

// The result goes to colorMark as a colour code, so it stands for a quality and not for a colour
// number of the markup.
int treasureColorCode(unsigned type) {
    if (kFirstGradeTreasures.contains(type)) return 5;
    if (kSecondGradeTreasures.contains(type)) return 6;
    return kThirdGradeTreasures.contains(type) ? 7 : 8;
}

VLString effectLine(const VLString& name, int value) {
    return "_*5" + name + " +" + value;
}

VLString effectLines(const stuItemtype& type, bool showsPercent = false) {
    VLString text;
    for (const ItemEffect& effect : effectsOf(type)) {
        // Type 0 marks an unused effect entry. In the others the attribute's index stands above
        // the last digit, so effect type 231 names attribute 23.
        if (effect.type == 0) continue;
        text += effectLine(Item::getAttrNameByIndex(effect.type / 10), effect.value);
        if (showsPercent && effect.type / 10 == AttributeBaojiDmg) text += "%";
    }
    return text;
}

// What follows the effects in the tip of a type.
VLString typeDetails(const stuItemtype& type) {
    // need_profession holds the profession above its last digit, so 30 stands for profession 3.
    VLString text;
    if (kEquipmentTypes.contains(type.id))
        text += VLString("_*3") + languageText("profession") + professionName(type.need_profession / 10);
    text += "_*0";
    if (type.need_level > 0) text += levelRequirement(type.need_level) + "_";
    text += type.description;
    if (isScrolltype(type.id)) text += "__" + ownedScrollsLine(type.id);
    return text;
}

// Treasures of the second grade and of the given higher ones show only a text about their grade.
TipWindow* showTypeTip(unsigned id, const stuItemtype& type, VLString content, IdRange higherGrades) {
    // Here the content put together by the caller is dropped completely, including its effects and
    // level requirement. The caller's range decides which higher grades this applies to.
    if (kSecondGradeTreasures.contains(id)) content = secondGradeText(id);
    if (higherGrades.contains(id)) content = languageText("str3110");
    return showTip(content.c_str(), type.name.c_str(), type.icon, id);
}

stuItemtype typeOf(unsigned id) {
    return TableParser::getSingleton()->getItemInfoByKey(id);
}

// The number, from 1, of the first VIP level whose award the hero hasn't taken.
int nextVipAward() {
    const Hero* hero = Hero::getSingleton();
    // Bit 0 of the flag stands for the first award, and the run of set low bits counts the awards
    // taken without a gap. Flag 0b1011 has a run of 2, so award 3 is next; at VIP level 1 the
    // minimum is 1 and the result is 2. It can't go beyond one above the hero's VIP level.
    return std::min<int>(std::countr_one<std::uint32_t>(hero->getdwAwardFlag()), hero->getVipLevel()) + 1;
}

VLString rewardAmount(int kind, int amount) {
    // An amount given by the caller is shown as it is. The usual amounts of money and gold depend
    // on the next VIP award: award 3 gives 150 for money and 5 for gold, each followed by the unit
    // text.
    if (amount != kUsualAmount) return amount;
    const int award = nextVipAward();
    const VLString tenThousand = languageText("str0285");
    if (kind == kMoneyReward) return award * 50 + tenThousand;
    if (kind == kGoldReward) return (award == 3 || award == 4 ? 5 : 10) + tenThousand;
    return kind == kVipReward ? 20 : amount;
}

// The captions of a text that separates them by "_".
class Captions {
public:
    explicit Captions(const char* joined) {
        splitString(joined, "_", texts_);
        // The list is cut before the pointers are taken, since they must refer to the strings in
        // their final place.
        texts_.resize(std::min(texts_.size(), kMaxButtons));
        for (const VLString& text : texts_) pointers_.push_back(text.c_str());
    }
    // The span refers to pointers_. A temporary Captions in a call's arguments lives until that
    // call returns, which is long enough for showTip to read it.
    TipButtons buttons() const { return pointers_; }

private:
    std::vector<VLString> texts_;
    std::vector<const char*> pointers_;
};

TipWindow* describing(const Item& item, TipWindow* tip) {
    // Passes a null tip through, so callers can wrap a showTip that found no running scene.
    if (tip) tip->setSubject(item.getID());
    return tip;
}

}  // namespace

TipWindow* showTip(const char* content, const char* name, int icon, unsigned type, int colorCode,
                   TipButtons buttons, const TipWindow::Callback& chosen) {
    TipWindow* tip = TipWindow::newWindow();
    // Content, buttons and title are set before the icon, because addIcon places its frame by the
    // tip's content size.
    tip->setContent(content, kLineCharacters);
    tip->setBtnList(buttons);
    tip->setTitle((colorMark(colorCode) + name).c_str(), false);
    addIcon(tip, ItemProcessor::getSingleton()->getItemImage(icon, 0), type, 15);
    return presentTip(tip, chosen);
}

TipWindow* showTip(Item* item, TipButtons buttons, const TipWindow::Callback& chosen) {
    if (!item) return nullptr;
    const unsigned type = item->getIdType();
    VLString content = item->getTip();
    VLString name = item->getName() + openedMark(type);
    int colorCode = kPlainItemColorCode;
    // Cards add their experience and level to the usual text and take their quality from the
    // type's last digit. The excepted types are shown like plain items.
    if (kTarotCardTypes.contains(type) && !kCardsWithoutLevel.contains(type)) {
        content += cardExperienceLine(item->getData());
        name += "Lv" + VLString(item->getData().dwData2);
        colorCode = static_cast<int>(type % 10);
    } else if (kTreasureTypes.contains(type)) {
        // The item's own tip text is replaced here, not extended.
        content = treasureText(item->getData());
        colorCode = treasureColorCode(type);
    }
    TipWindow* tip =
        showTip(content.c_str(), name.c_str(), item->getIconID(), type, colorCode, buttons, chosen);
    // A hero below the needed level sees a grey first button, and clearing its selector makes a
    // press do nothing. Treasures are exempt from this level check.
    if (!kTreasureTypes.contains(type) && Hero::getSingleton()->getLeval() < item->getTypeData().need_level)
        if (VLButton* first = greyFirstButton(tip)) first->setSelectorOnButtonClicked({});
    return describing(*item, tip);
}

TipWindow* showTipForVouchers(Item* item, TipButtons buttons, const TipWindow::Callback& chosen) {
    if (!item) return nullptr;
    TipWindow* tip = showTip(item->getTip(), item->getName(), item->getIconID(), item->getIdType(),
                             kPlainItemColorCode, buttons, chosen);
    // An expired voucher changes the look of the button alone; its selector stays, unlike in the
    // level check of showTip(Item*).
    if (item->isExpiredVoucher()) greyFirstButton(tip);
    return describing(*item, tip);
}

TipWindow* showTipForVouchersByLua(Item* item) {
    return showTipForVouchers(item, std::array{languageText("str0124")}, {});
}

TipWindow* showTipEx(const char* buttons, const char* content, const char* name, int icon, unsigned type,
                     int colorCode) {
    return buttons ? showTip(content, name, icon, type, colorCode, Captions(buttons).buttons(), {}) : nullptr;
}

TipWindow* showTipExe(Item* item, const char* buttons, int) {
    return buttons ? showTip(item, Captions(buttons).buttons(), {}) : nullptr;
}

TipWindow* showTip(const char* content, const char* name, int icon, unsigned type) {
    TipWindow* tip = TipWindow::newWindow();
    tip->setContent(content, kLineCharacters);
    // This leaves kinds 103 and 104 out, although they have pictures of their own. The title's
    // second argument is thus true just for tips without an icon whose type is no basic reward.
    const bool isBasicReward = hasOwnPicture(type) && type < 103;
    tip->setTitle((titleMarkOfType(type) + name).c_str(), icon == 0 && !isBasicReward);
    if (icon != 0) {
        VLImage* picture =
            hasOwnPicture(type)
                ? VLImage::imageWithFile(uiImagePath(("item/" + VLString(icon) + ".jp").c_str()))
                : ItemProcessor::getSingleton()->getItemImage(icon, 0);
        addIcon(tip, picture, type, 10);
    }
    return presentTip(tip, {});
}

TipWindow* showTip(unsigned id) {
    stuItemtype type = typeOf(id);
    // typeDetails tests the id inside the record, so the requested id is written there in case the
    // table's row carries another one.
    type.id = id;
    type.name += openedMark(id);
    return showTypeTip(id, type, effectLines(type) + typeDetails(type) + treasureMadeLine(id),
                       kTreasuresFromThirdGrade);
}

TipWindow* showTipformount(unsigned id, Item* mount) {
    if (!mount) return nullptr;
    const stuItemtype type = typeOf(id);
    VLString content = effectLines(type) + "__";
    // The mount's own attributes follow the effects of its type. Their type numbers are looked up
    // whole, without the division by 10 that item effects need.
    for (const stAttrInfo& attribute : mount->getData().vecAttr)
        content += effectLine(getAttributeNameByTypeIdOfHunter(attribute.nAttrType), attribute.nAttrData);
    return showTypeTip(id, type, content + typeDetails(type) + treasureMadeLine(id), kThirdGradeTreasures);
}

TipWindow* showTipforMixGem(unsigned gem) {
    const BaoShuxing row = TableParser::getSingleton()->getBOS(gem);
    const stuItemtype type = typeOf(row.gem_itemtype);
    // A row with id 0 counts as not found. Both the gem's row and its item type are needed, the
    // first for the effects and the second for name, icon and description.
    if (row.id == 0 || type.id == 0) return nullptr;
    VLString content;
    for (const ItemEffect& effect : effectsOf(row))
        if (effect.type != 0) content += effectLine(Item::getAttrNameByIndex(effect.type / 10), effect.value);
    if (!content.isEmpty()) content += "_";
    return showTip((content + type.description).c_str(), type.name.c_str(), type.icon, type.id);
}

TipWindow* showTipforbs(unsigned gem) {
    const BaoShuxing row = TableParser::getSingleton()->getBOS(gem);
    const stuItemtype type = typeOf(row.gem_itemtype);
    if (row.id == 0 || type.id == 0) return nullptr;
    // The first effect of the gem's row gets a line of its own after the effects of the item type.
    // Further effects of the row aren't shown.
    const VLString inlaid =
        effectLine(Item::getAttrNameByIndex(row.effect_type_1 / 10), row.effect_param_1) + "_";
    return showTypeTip(type.id, type, effectLines(type, true) + inlaid + typeDetails(type),
                       kThirdGradeTreasures);
}

TipWindow* luaShowTipCpp(int kind, int amount) {
    const auto type = static_cast<unsigned>(kind);
    const VLString gains = languageText("str6181");
    const auto* reward = std::ranges::find(kRewards, kind, &Reward::kind);
    // An unknown kind still gives a tip, with the general text, no name and no icon.
    if (reward == std::end(kRewards)) return showTip(gains.c_str(), "", 0, type);
    const char* name = languageText(reward->name);
    const VLString content =
        reward->description ? languageText(reward->description) : gains + rewardAmount(kind, amount) + name;
    return showTip(content.c_str(), name, reward->icon, type);
}

void closeTipOfItem(unsigned id) {
    // A tip that had no subject set, such as one for a type or a reward, isn't meant to match an
    // item's id here.
    if (TipWindow* tip = openTip(); tip && tip->subject() == id) tip->removeSelfFromParentAndCleanup();
}

bool isScrolltype(unsigned type) {
    constexpr IdRange kLeveledScrolls{3'101'000'002, 3'101'100'009};
    // The last four digits must be 2 to 9: 3101010004 is a scroll, while 3101010012 lies in the
    // range but ends in 12 and isn't.
    return (kLeveledScrolls.contains(type) && IdRange{2, 9}.contains(type % 10'000)) ||
           kTreasureScrollTypes.contains(type) || type == kScrollPackageType;
}

int isSameTyte(unsigned type) {
    constexpr IdRange kGemFamilies{3'900'000'001, 3'900'100'009};
    const bool isGem = kGemFamilies.contains(type) && IdRange{1, 9}.contains(type % 10'000);
    // Each family spans 10000 ids and uses the endings 1 to 9. For 3900030005 the distance to the
    // first id is 30004, which gives family 3.
    return isGem ? static_cast<int>((type - kGemFamilies.first) / 10'000) : -1;
}
