/*
 * Counts kills and deaths by fighter id and announces them. The kill panel shows the hero's own
 * two counts, and the notice box names killers, victims, long streaks and fallen towers. Both
 * boxes are optional: the counts go on without them. A kill must be announced before it is
 * counted, because the notice works out the streak and the first kill from the counts as they
 * stood before.
 */
#include "Battle/Control/NBManager.h"

#include "Battle/Battle.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/HudWidgets.h"
#include "Data/LanguageTextParser.h"
#include "UI/TextParser.h"
#include "VLTextBox.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr float kPanelBottom = 170;
constexpr int kShortestStreak = 3;
// From the third kill on; the last one stands for all longer streaks.
constexpr std::array kStreakKeys{"str9274", "str9275", "str9277", "str9279", "str9280", "str9281"};

void addTextPanel(VLNode* manager, engine::Size size, const Placement& placement) {
    // A second call keeps the panel that is already there, with its text.
    if (manager->getChildByTag(placement.tag)) return;
    VLTextBox* panel = addFixedTextBox(manager, size, 12, placement);
    panel->setParserDelegate(TextParser::getSingleton());
    panel->setBackgroundColor({0, 0, 0, 150});
}

int countOf(const std::map<unsigned, int>& counts, unsigned id) {
    // Looks up without adding an entry. The first kill is recognised by an empty map, so a mere
    // query must leave it empty.
    const auto found = counts.find(id);
    return found != counts.end() ? found->second : 0;
}

// What a pet does is announced in its owner's name.
const __stPlayFighterInfo__& ownerOf(const __stPlayFighterInfo__& killer) {
    // Falls back to the killer himself when he is his own owner or the owner is not among the
    // fighters.
    const NBRole* owner = killer.idOwner != killer.idRole ? fighterById(killer.idOwner) : nullptr;
    return owner ? owner->getInfo() : killer;
}

}  // namespace

void NBManager::createPvpInfoNode() {
    addTextPanel(this, {60, 30}, {.position = {0, kPanelBottom}, .anchor = kLowerLeft, .tag = kKillPanelTag});
    updataPvpInfo();
}

void NBManager::createBattleInfo() {
    addTextPanel(
        this, {200, 48},
        {.position = {screenSize().width, kPanelBottom}, .anchor = kLowerRight, .tag = kKillNoticesTag});
}

void NBManager::updataPvpInfo() {
    auto* panel = childOf<VLTextBox>(this, kKillPanelTag);
    // The counts may change before the panel exists; createPvpInfoNode calls this again to catch
    // up.
    if (!panel) return;
    const auto line = [](const char* key, int count) {
        return VLString("*5") + languageText(key) + ":*0" + count;
    };
    panel->setText((line("str9724", getKill(heroId())) + "_" + line("str9735", getBeKill(heroId()))).c_str());
}

void NBManager::setKill(unsigned id) {
    // An id not seen before starts at 0, so its first kill makes 1.
    ++killCounts_.kills[id];
    updataPvpInfo();
}

void NBManager::setBeKill(unsigned id) {
    ++killCounts_.deaths[id];
    updataPvpInfo();
}

int NBManager::getKill(unsigned id) const {
    return countOf(killCounts_.kills, id);
}

int NBManager::getBeKill(unsigned id) const {
    return countOf(killCounts_.deaths, id);
}

void NBManager::countKill(const __stPlayFighterInfo__& killer, unsigned killerOwner, NBRole& victim) {
    // The mark on the victim makes each death count once, however many hits report it.
    if (victim.getIsDeathCounted()) return;
    victim.setIsDeathCounted(true);
    // Must come before setKill. The other way round, a first kill would be taken for the second
    // and the first kill text would never appear.
    updataBattleInfo(killer, victim.getInfo());
    setKill(killerOwner);
}

void NBManager::updataBattleInfo(const __stPlayFighterInfo__& killer, const __stPlayFighterInfo__& victim) {
    const __stPlayFighterInfo__& owner = ownerOf(killer);
    // The kill being announced is not in the count yet, hence the 1.
    const int streak = getKill(owner.idRole) + 1;
    if (streak >= kShortestStreak) {
        // The third kill gives index 0 and the eighth index 5, the last key. The twentieth would
        // give 17 and is held at 5.
        const auto index = std::min<std::size_t>(streak - kShortestStreak, kStreakKeys.size() - 1);
        return addKillNotice(owner.szName, languageText(kStreakKeys.at(index)));
    }
    VLString deed = VLString(languageText("str9737")) + "*2" + victim.szName;
    const bool isFirstBlood = killCounts_.kills.empty();
    if (isFirstBlood) deed += VLString("*0") + languageText("str9736");
    addKillNotice(owner.szName, deed);
}

void NBManager::updataKillBaseInfo(const __stPlayFighterInfo__& killer, unsigned char bossType) {
    if (!isTowerType(bossType)) return;
    // Outer towers of both camps share one text, and the remaining tower types share the other.
    const bool isOuter = bossType == kCamp1OuterTower || bossType == kCamp2OuterTower;
    addKillNotice(ownerOf(killer).szName, languageText(isOuter ? "str9738" : "str9739"));
}

// The box shows the last two notices.
void NBManager::addKillNotice(const VLString& killer, const VLString& deed) {
    auto* box = childOf<VLTextBox>(this, kKillNoticesTag);
    if (!box) return;
    // With two lines in the box the older one goes before the new one is added.
    if (box->getLineCount() > 1) box->removeTopLine();
    box->addLine((VLString("*2") + killer + "*0" + deed).c_str());
}
