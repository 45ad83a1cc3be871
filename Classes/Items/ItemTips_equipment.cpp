/*
 * Builds the large tips for worn equipment, wings and wings' fashions on an EquipTipWindow. A tip
 * is filled block by block, with the foot first, then the mark or fashion and the gem rows where
 * they apply, and the title block last; present then stores the item's id as subject and shows the
 * window. Colours and rank texts come from the quality and level tables at the top. The caption
 * decides whether there is a button, and for equipment also whether the profession matters.
 */
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Items/EquipTipWindow.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemTexts.h"
#include "Items/ItemTips.h"
#include "Items/Party.h"
#include "MapObjects/Hero.h"
#include "Roles/Api.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "VLAnimationNode.h"

using namespace VLEngine;

namespace {

constexpr int kAnyProfession = 9;
constexpr int kMaxEquipmentGems = 5;
constexpr int kMaxWingsGems = 3;
constexpr IdRange kWingsGemSlots{1, 3};
// Gems in these slots get no row in the wings' tip; their number goes to the foot of the tip
// instead.
constexpr IdRange kExtraWingsGemSlots{6, 11};
constexpr IdRange kAllGemSlots{0, 255};

struct ColoredKey {
    const char* key;
    engine::Color color;
};
struct ColoredText {
    VLString text;
    engine::Color color;
};

// The quality is the index into the table, so the order of the entries matters. A quality outside
// 0 to 6 gets the neutral text in white.
ColoredKey rankOfQuality(int quality) {
    constexpr ColoredKey kRanks[] = {{"str8176", Palette::green()},  {"str8177", Palette::skyBlue()},
                                     {"str8178", Palette::purple()}, {"str8179", Palette::yellow()},
                                     {"str8180", Palette::orange()}, {"strgb000073", Palette::orange()},
                                     {"str9741", Palette::orange()}};
    return quality >= 0 && quality < std::ssize(kRanks) ? kRanks[quality]
                                                        : ColoredKey{"str0297", Palette::white()};
}

// The first hundred levels of a mark come in five grades of twenty, the last ones in ranks of ten.
ColoredText markGrade(unsigned level) {
    constexpr ColoredKey kGrades[] = {{"str8140", Palette::green()},
                                      {"str8141", Palette::deepBlue()},
                                      {"str8142", Palette::purple()},
                                      {"str8143", Palette::yellow()},
                                      {"strgb000091", Palette::lightYellow()}};
    const VLString unit = languageText("str8145");
    if (level <= 100) {
        // The level must be at least 1, or the unsigned subtraction wraps; addMark returns early
        // for 0. Level 47 gives index 46 / 20 = 2, the purple grade, and step 46 % 20 + 1 = 7.
        // Level 100 is still step 20 of the fifth grade.
        const ColoredKey& grade = kGrades[(level - 1) / 20];
        return {languageText(grade.key) + VLString((level - 1) % 20 + 1) + unit, grade.color};
    }
    // Levels 101 to 150 form a single grade and count from 1, so 120 shows as 20.
    if (level <= 150) return {languageText("str8144") + VLString(level - 100) + unit, Palette::orange()};
    // Level 151 is rank 1 step 1, level 160 is rank 1 step 10, and level 163 is rank 2 step 3. The
    // offset 141 makes the ranks start at 1.
    return {languageText("strgb000080") + VLString((level - 141) / 10) + languageText("str0430") +
                ((level - 1) % 10 + 1) + languageText("str5016"),
            Palette::orange()};
}

VLString iconFile(int icon) {
    engine::Rect part;
    return ItemProcessor::getSingleton()->getItemImagePath(icon, part);
}

// Small type ids stand for open slots without a gem.
bool isInlaid(const stGemInfo& gem) {
    return gem.idType > 255;
}

// Open slots without a gem don't count, even when their position lies in the range.
int countGems(const Item& item, IdRange slots) {
    return static_cast<int>(std::ranges::count_if(item.getData().vecGem, [&](const stGemInfo& gem) {
        return isInlaid(gem) && slots.contains(gem.ucPos);
    }));
}

void addGemRows(EquipTipWindow* tip, const Item& item, unsigned fantasyBonus) {
    const bool isWings = item.usage() == kUsageWings;
    const int maxRows = isWings ? kMaxWingsGems : kMaxEquipmentGems;
    // This total goes to setListItem with every row. With no gems it is 0, and the loop below
    // doesn't run.
    const int rowCount = std::min(countGems(item, isWings ? kWingsGemSlots : kAllGemSlots), maxRows);
    const auto& gems = item.getData().vecGem;
    for (int i = 0; rowCount > 0 && i < maxRows && i < std::ssize(gems); ++i) {
        const stGemInfo& gem = gems[static_cast<std::size_t>(i)];
        // The getters take the index in vecGem, not the gem's slot position, so i must keep
        // counting over entries that are skipped.
        const VLString icon = iconFile(item.getGemIconByIndex(i));
        if (!isInlaid(gem) || icon.isEmpty()) continue;
        tip->setListItem({.iconFile = icon,
                          .name = item.getGemNameByIndex(i),
                          .text = item.getGemAttrByIndexforbs(i, true, isWings, fantasyBonus),
                          .level = static_cast<int>(gem.idType % 100),
                          .slot = isWings ? 0 : gem.ucPos},
                         rowCount);
    }
}

// Returns the colour of the mark.
engine::Color addMark(EquipTipWindow* tip, unsigned level) {
    // Level 0 means no mark: the tip gets no mark block, and white is the title colour that
    // remains for an item without levels.
    if (level == 0) return Palette::white();
    const int percent = TableParser::getSingleton()->getTallyByKey(static_cast<int>(level)).nAddNum;
    const ColoredText grade = markGrade(level);
    tip->setMarkInfo((languageText("str9163") + grade.text).c_str(),
                     (VLString(languageText("str9162")) + " " + percent + "%").c_str(), grade.color);
    return grade.color;
}

void addQualityGlow(EquipTipWindow* tip, int quality) {
    VLNode* frame = findWidget(tip, "101-1");
    const engine::Size size = getNodeContentSize(frame);
    // The glows of these two qualities sit lower than the others: in a frame 80 high they are
    // placed at 18 instead of 40.
    const bool standsLow = quality == 5 || quality == 6;
    addWidget(frame, getQualityNode(quality),
              {.position = {size.width / 2, standsLow ? size.height / 4 - 2 : size.height / 2}});
}

TipWindow* present(EquipTipWindow* tip, const Item& item, const TipWindow::Callback& chosen) {
    // The subject is what lets closeTipOfItem close this tip when the item goes away.
    tip->setSubject(item.getID());
    return presentTip(tip, chosen);
}

}  // namespace

TipWindow* showTip(Item* equipment, const char* caption, const TipWindow::Callback& chosen) {
    if (!equipment) return nullptr;
    const Item& item = *equipment;
    const int profession = item.getTypeData().need_profession / 10;
    const bool suitsHero =
        profession == kAnyProfession || profession == Hero::getSingleton()->getProfessionID();
    // The caption is the one sign of what the button does, so callers must pass this same language
    // text for the profession check to work. The button is then disabled if the hero is the role
    // shown and has the wrong profession.
    const bool offersToWear = VLString(caption) == languageText("str0118");

    EquipTipWindow* tip = EquipTipWindow::create();
    tip->setFootInfo(item, {.requirement = profession == kAnyProfession ? languageText("str9167")
                                                                        : professionName(profession),
                            .caption = caption,
                            .isDisabled = offersToWear && !suitsHero && isHeroShownInRoleWindow()});
    // The mark is added before the title because its colour becomes the title colour of equipment
    // without levels.
    const engine::Color markColor = addMark(tip, item.getMarkLev());
    addGemRows(tip, item, 0);

    const ColoredKey rank = rankOfQuality(item.quality());
    const int level = item.getusUpLev();
    const int stars = item.getStarLevel();
    // The key joins the star count with the type id divided by the first equipment id. Three stars
    // and a quotient of 2 give 30002; without stars the key is 0.
    const int starKey =
        stars > 0 ? stars * 10'000 + static_cast<int>(item.getIdType() / kEquipmentTypes.first) : 0;
    tip->setEquipTitle(
        {.name = item.getName(),
         .attributes = item.getAttr(true, starKey),
         .level = level > 0 ? languageText(rank.key) + VLString(level) + languageText("str5016") : "",
         .iconFile = iconFile(item.getIconID()),
         .color = level > 0 ? rank.color : markColor,
         .stars = stars});
    addQualityGlow(tip, item.quality());
    return present(tip, item, chosen);
}

TipWindow* showTipForWings(Item* wings, const char* caption, const TipWindow::Callback& chosen) {
    constexpr int kFullAttributeCount = 4;
    constexpr int kBestQuality = 4;
    if (!wings) return nullptr;
    const Item& item = *wings;
    EquipTipWindow* tip = EquipTipWindow::create();
    tip->setFootInfo(item, {.kind = EquipTipWindow::kWings,
                            .caption = caption,
                            .extraGemCount = countGems(item, kExtraWingsGemSlots)});
    // Wings that aren't worn have no owner to ask, so they get an empty fantasy and no bonus.
    const WingsFantasy fantasy = item.isWorn() ? wingsFantasyOf(item.getOwnerID()) : WingsFantasy{};
    if (fantasy.isSet)
        tip->setFashionInfo((VLString(languageText("str3318")) + "*7" + fantasy.type.name).c_str(),
                            (VLString(languageText("str9162")) + " *3" + fantasy.bonus / 10 + "%").c_str(),
                            iconFile(fantasy.type.icon).c_str());
    // The clamp keeps a negative bonus from turning into a huge number in the unsigned parameter.
    addGemRows(tip, item, static_cast<unsigned>(std::max<std::int64_t>(fantasy.bonus, 0)));

    const int level = item.getusUpLev();
    // Wings take a rank colour up to quality 4. Higher qualities stay white here, although
    // rankOfQuality has colours for 5 and 6.
    const bool hasColor = level > 0 && item.quality() <= kBestQuality;
    tip->setEquipTitle({.kind = item.getAttrAmount() < kFullAttributeCount
                                    ? EquipTipWindow::kWingsWithFewAttributes
                                    : EquipTipWindow::kWings,
                        .name = item.getName(),
                        .attributes = item.getAttrEx(),
                        .level = level > 0 ? VLString(level) + languageText("str5016") : "",
                        .iconFile = iconFile(item.getIconID()),
                        .color = hasColor ? rankOfQuality(item.quality()).color : Palette::white()});
    return present(tip, item, chosen);
}

TipWindow* showTipForWingsNoBtn(Item* wings) {
    // The empty caption leaves out the button, so no callback is needed.
    return showTipForWings(wings, "", {});
}

TipWindow* showTipForWingsFashion(Item* fashion, const char* caption, const TipWindow::Callback& chosen) {
    if (!fashion) return nullptr;
    // Name, icon, level and bonus come from the item's type, so two fashions of one type show the
    // same text.
    const stuItemtype& type = fashion->getTypeData();
    EquipTipWindow* tip = EquipTipWindow::create();
    tip->setFootInfo(*fashion,
                     {.kind = EquipTipWindow::kFashion,
                      .requirement = type.need_level > 0 ? levelRequirement(type.need_level) + "_" : "",
                      .caption = caption,
                      .isDisabled = Hero::getSingleton()->getLeval() < type.need_level});
    tip->setEquipTitle({.kind = EquipTipWindow::kFashion,
                        .name = type.name,
                        .attributes = VLString("*5") + languageText("str3295") + type.data1 / 10 + "%",
                        .iconFile = iconFile(type.icon),
                        .color = Palette::purple()});
    return present(tip, *fashion, chosen);
}

TipWindow* showTipForWingsFashionNoBtn(Item* fashion) {
    return showTipForWingsFashion(fashion, "", {});
}

TipWindow* showTip(const char* title, const char* icon, const char* attributes) {
    const char* file = uiImagePath(icon);
    // The picture is checked before the window is created, so a failure leaves nothing behind. No
    // subject is set, because this tip belongs to no item.
    if (!file) return nullptr;
    EquipTipWindow* tip = EquipTipWindow::create();
    tip->setEquipTitle({.name = title, .attributes = attributes, .iconFile = file});
    return presentTip(tip, {});
}
