/*
 * Builds the small panels of teammates and pets and keeps them in step with the fighters' life.
 * addPanel enters a role in panels_.byRole with its maximum life, and the create methods then
 * attach the widgets to that record. Later calls bring only a role id, which leads through the
 * record to the widget: a teammate's life stretches a bar, while a pet's portrait is darkened and
 * marked at zero. createFengAoyi uses the same records to put a badge on charmed roles.
 */
#include "Battle/Hud/BattleHeroFace.h"

#include "Battle/Battle.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "UI/Icons.h"
#include "VLImage.h"

using namespace VLEngine;

namespace {

constexpr int kSealBadgeTag = 369;
// In a pet's portrait.
constexpr int kShadeTag = 959;
constexpr int kDefeatMarkTag = 998;

constexpr const char* kTeammateFillImage = "blood/new00722.png";
constexpr float kTeammateScale = 0.6F;
constexpr float kTeammateSpacing = 25;
constexpr engine::Size kPetSpacing{30, 26};
constexpr int kPetsPerRow = 5;

// The shade comes down over a pet's portrait as it loses life.
void addShade(VLNode* portrait, int life, int maxLife) {
    const auto [width, height] = getNodeContentSize(portrait);
    // Hangs from the upper edge and covers the share of life that is lost: 25 of 100 shades the
    // upper three quarters.
    addPlainNode(portrait, {width, (1 - shareOf(life, maxLife)) * height},
                 {.position = {width / 2, height}, .anchor = kUpperMiddle, .tag = kShadeTag}, {0, 0, 0, 180});
}

const RolePanel* findPanel(const RolePanels& panels, int roleId) {
    const auto found = panels.byRole.find(roleId);
    return found != panels.byRole.end() ? &found->second : nullptr;
}

// Refuses an unknown role, a maximum of zero, which would give no share, and a life above the
// maximum. With a maximum of 100, a report of 120 is dropped and the panel keeps its former state.
const RolePanel* panelForLife(const RolePanels& panels, int roleId, int life) {
    const RolePanel* panel = findPanel(panels, roleId);
    return panel && panel->maxLife != 0 && life <= panel->maxLife ? panel : nullptr;
}

}  // namespace

// Null when the role has its panel already.
RolePanel* BattleHeroFace::addPanel(int roleId, int maxHp) {
    // Id 0 is let through each time, and its record is then overwritten by a fresh one without
    // widgets.
    if (roleId != 0 && panels_.byRole.contains(roleId)) return nullptr;
    return &(panels_.byRole[roleId] = {.maxLife = maxHp});
}

void BattleHeroFace::CreateOtherPlay(const char* name, int maxHp, int roleId, int lookface, int level) {
    RolePanel* panel = addPanel(roleId, maxHp);
    const VLString* face = panel ? getInstanceFaceImgPath(lookface) : nullptr;
    VLImage* portrait = face ? VLImage::imageWithFile(face->c_str()) : nullptr;
    // The record is already entered at this point, so a role without a portrait stays known but
    // has no widgets and takes no place in the column.
    if (!portrait) return;

    // Teammates stack downwards: the first stands at 94 below the top, the second at 119. The
    // count grows only after the portrait is loaded, so a failure leaves no gap.
    const float bottom =
        screenSize().height - 94 - kTeammateSpacing * static_cast<float>(panels_.teammates++);
    portrait->setScale(kTeammateScale);
    addWidget(this, portrait, {.position = {0, bottom}, .anchor = kLowerLeft});
    const auto [width, height] = getNodeContentSize(portrait);
    // The name is rendered at the size at which it shows, since shrinking it with the portrait blurs it.
    VLLabel* label = addLabel(portrait, (VLString("Lv") + level + " " + name).c_str(), 14 * kTeammateScale,
                              {.position = {width, height / 2}, .anchor = kLowerLeft});
    // Cancels the portrait's own scale, as 0.6 * (1 / 0.6) = 1, and the text of size 8.4 shows
    // unstretched.
    if (label) label->setScale(1 / kTeammateScale);

    // Belongs to the HUD and not to the portrait, so it isn't shrunk. Its x is therefore the
    // portrait's width after scaling.
    VLImage* frame =
        addImage(this, "blood/new00723.png",
                 {.position = {kTeammateScale * width, bottom + 2}, .anchor = kLowerLeft, .tag = roleId});
    panel->widget = frame;
    panel->lifeFill =
        addImage(frame, kTeammateFillImage,
                 {.position = {0, middleOf(frame).y}, .anchor = kMiddleLeft, .zOrder = 1, .tag = roleId});
}

// Stretches the bar from its left end: 30 of 120 fills a quarter.
void BattleHeroFace::setOtherPlay(int roleId, int life) {
    if (const RolePanel* panel = panelForLife(panels_, roleId, life))
        showStretch(panel->lifeFill.get(), kTeammateFillImage, 0, shareOf(life, panel->maxLife));
}

void BattleHeroFace::CreatePetPlayer(const char* name, int maxHp, int roleId, int lookface, int level,
                                     int life) {
    addPetPanel(panels_.ownPets, 48, maxHp, roleId, lookface, life);
}

void BattleHeroFace::CreateOtherPetPlayer(const char* name, int maxHp, int roleId, int lookface, int level,
                                          int life) {
    // The other side's pets also run from left to right, so their row starts 158 before the right
    // edge.
    addPetPanel(panels_.otherPets, screenSize().width - 158, maxHp, roleId, lookface, life);
}

void BattleHeroFace::addPetPanel(int& count, float left, int maxHp, int roleId, int lookface, int life) {
    RolePanel* panel = addPanel(roleId, maxHp);
    // A pet that has its panel already isn't drawn again; its shade and defeat mark are cleared,
    // so it looks unhurt.
    if (!panel) return ResetOtherPetPlayer(roleId);
    VLImage* portrait = getFaceImg(lookface, 1);
    if (!portrait) return;

    // With 7 pets placed on a PvP map, the next goes to row 1, column 7 - 5 = 2, which is 60 to
    // the right and 26 down. On other maps the row stays 0 and the pets run on in one line.
    const int row = isOn(kPetPvpMaps) ? count / kPetsPerRow : 0;
    const int column = count++ - row * kPetsPerRow;
    portrait->setScale(0.4F);
    addWidget(this, portrait,
              {.position = {left + static_cast<float>(column) * kPetSpacing.width,
                            screenSize().height - 70 - static_cast<float>(row) * kPetSpacing.height},
               .anchor = kLowerLeft,
               .tag = roleId});
    panel->widget = portrait;
    // Only a pet that enters hurt is shaded; full life or none adds nothing here.
    if (life > 0 && life < maxHp) addShade(portrait, life, maxHp);
}

void BattleHeroFace::setPetPlayerHp(int roleId, int life) {
    const RolePanel* panel = panelForLife(panels_, roleId, life);
    if (!panel || !panel->widget) return;
    VLImage* portrait = panel->widget.get();
    // The former shade and mark go first, or the shades would pile up and darken the portrait with
    // every report. This also takes the defeat mark off a pet that has life again.
    ResetOtherPetPlayer(roleId);
    addShade(portrait, life, panel->maxLife);
    if (life > 0) return;
    VLImage* mark = addImage(portrait, "2.8/za/new2801.png",
                             {.position = middleOf(portrait), .zOrder = 1, .tag = kDefeatMarkTag});
    // The portrait is scaled to 0.4, so the mark shows at 2.6 * 0.4 = 1.04 of its own size.
    if (mark) mark->setScale(2.6F);
}

void BattleHeroFace::ResetOtherPetPlayer(int roleId) {
    const RolePanel* panel = findPanel(panels_, roleId);
    if (!panel) return;
    removeChildOf(panel->widget.get(), kShadeTag);
    removeChildOf(panel->widget.get(), kDefeatMarkTag);
}

// Players are marked on one of the two large portraits, other roles on the widget of their panel,
// which is the portrait for a pet and the life bar's frame for a teammate. A role that isn't
// charmed or has no widget is passed over.
void BattleHeroFace::createFengAoyi(unsigned roleId) {
    if (!NewBattleMessage::getSingleton()->talents().charmed.contains(roleId)) return;
    const bool isPlayer = kPlayerIds.contains(roleId);
    VLNode* target = nullptr;
    if (isPlayer)
        target = (roleId == heroId() ? hero_ : opponent_).portrait.get();
    else if (const RolePanel* panel = findPanel(panels_, static_cast<int>(roleId)))
        target = panel->widget.get();
    // The tag keeps repeated calls from adding a second badge.
    if (!target || target->getChildByTag(kSealBadgeTag)) return;

    const float right = getNodeContentSize(target).width;
    VLImage* badge = addImage(target, "6.4/img/fenAoyi.png",
                              {.position = isPlayer ? engine::Point{right - 3, 4} : engine::Point{right, 0},
                               .anchor = kLowerRight,
                               .tag = kSealBadgeTag});
    if (badge && isPlayer) badge->setScale(0.5F);
}
