/*
 * Changes fighters into their military aids and back, and tells the other clients. A click in the
 * chooser sends a message; without other players the change is cast at once, otherwise it comes
 * back through militaryAidShapeshift(), which also shows and answers the changes of other players.
 * In each case the change itself is a skill that the fighter runs. Reinforcements holds the flag
 * that the hero is using an aid, which blocks further clicks until it is cleared.
 */
#include "Battle/Control/NBManager.h"

#include "Battle/Battle.h"
#include "Battle/Damage/NewBatteHelper.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Damage/ReinforcementsMessage.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "UI/Palette.h"
#include "VLButton.h"
#include "VLDragNode.h"
#include "VLImage.h"

#include <algorithm>

using namespace VLEngine;

namespace {

// The chooser's buttons have the tags 1 to 3, from the top.
constexpr int kAidButtons = 3;
constexpr int kFaceTag = 999;

constexpr std::uint8_t kLeaveForm = 0;
constexpr std::uint8_t kTakeForm = 1;
constexpr int kOwnForm = 0;  // in place of an aid type

bool isUsed(const __stMilitaryAidFightInfo__& aid) {
    return aid.dwMAidState == 1;
}

// Null when the hero is missing or has fallen.
NBRole* standingHero() {
    NBRole* hero = heroFighter();
    return hero && hero->IsAlive() && hero->getStatus() != StatusDead ? hero : nullptr;
}

void castChange(NBRole* role, int aidType) {
    // The script could remove the fighter while the skill is being looked up, so this reference
    // holds it until runSkill() has returned. The role must not be null.
    const engine::Ref<NBRole> caster = role;  // the skill comes from a script
    caster->runSkill(static_cast<unsigned>(Reinforcements::GetMilitaryAidSkill(aidType)));
}

enum class Response { Ignore, Show, ShowAndReport };

// In three against three only the other camp's changes count, and only the client that fights confirms them.
Response responseToChangeOf(unsigned roleId) {
    if (!isOn(k3v3Maps)) return Response::ShowAndReport;
    const NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    const NBRole* role = fighterById(roleId);
    if (!role || role->getInfo().ucCamp == battle.GetSelfCamp()) return Response::Ignore;
    return battle.GetSameCampPlayerID() == heroId() ? Response::ShowAndReport : Response::Show;
}

// An aid fighter stands for its owner.
unsigned resolveOwner(unsigned id) {
    // An aid without a known owner keeps its own id, so the result is 0 only for an id of 0.
    const unsigned owner = kAidIds.contains(id) ? Reinforcements::getSingleton()->GetMAidOwnerId(id) : 0;
    return owner != 0 ? owner : id;
}

// Each client answers a change with a report about the player who has changed. In a duel he waits for it;
// elsewhere he has changed at once, and clients that answered the answers would never stop.
bool isNeedlessAnswer(unsigned reporter, unsigned owner) {
    // Reporter 7 with owner 7 or 0 is the change itself and passes. Reporter 8 with owner 7 is an
    // answer, which outside of three against three only client 7 acts on, and only in a duel.
    // Three against three is left to responseToChangeOf().
    if (owner == 0 || owner == reporter || isOn(k3v3Maps)) return false;
    return owner != heroId() || !NewBattleMessage::getSingleton()->isPvpMilitaryAid();
}

}  // namespace

void NBManager::creatBattleAidListNode() {
    const auto [right, height] = screenSize();
    VLDragNode* chooser = VLDragNode::node();
    chooser->setFrameVisibled(true);
    chooser->setIsVisible(false);
    setNodeContentSize(chooser, {50, 128});
    addWidget(this, chooser,
              {.position = {right, height / 2 - 19}, .anchor = kLowerRight, .tag = kAidChooserTag});
    for (int number = 1; number <= kAidButtons; ++number) {
        // The buttons sit at heights 104, 64 and 24 in the chooser, which is 128 high.
        VLButton* button =
            addButton(chooser, "img/new00002.png", {this, &NBManager::onClickAidEvent},
                      {.position = {21, 144 - 40 * static_cast<float>(number)}, .tag = number});
        if (button) button->setScale(0.9F);
    }
}

void NBManager::setChooseAidNodeVisible(bool visible) {
    // Set even when the chooser node is missing; offerAids() goes by this flag, not by the node.
    aidChooser_.isOffered = visible;
    setShown(getChildByTag(kAidChooserTag), visible);
}

// Without a face, the button is hidden.
void NBManager::setChooseAidLookface(int number, const char* face, bool isUsed) {
    VLNode* button = childOf(getChildByTag(kAidChooserTag), number);
    if (!button || !face) return setShown(button, false);
    VLImage* image = VLImage::imageWithFile(uiImagePath(face));
    // An image that can't be made leaves the button as it was, with its old face.
    if (!image) return;
    button->setIsVisible(true);
    button->removeChildByTag(kFaceTag, true);
    image->setScale(0.65F);
    image->setColor(isUsed ? Palette::gray() : Palette::white());
    addWidget(button, image, {.position = middleOf(button), .tag = kFaceTag});
}

void NBManager::offerAids(const __stPlayFighterInfo__& fighter) {
    const std::vector<__stMilitaryAidFightInfo__>& aids = fighter.vecMAidFightInfo;
    setChooseAidNodeVisible(!aids.empty() && !NewBattleMessage::getSingleton()->isPvpMilitaryAid());
    if (!aidChooser_.isOffered) return;
    // Aid i belongs to button i + 1, and onClickAidEvent() takes the 1 off again. With two aids
    // the third button is hidden; a fourth aid would get no button.
    for (int i = 0; i < kAidButtons; ++i) {
        if (i >= std::ssize(aids)) {
            setChooseAidLookface(i + 1, nullptr, false);
            continue;
        }
        const VLString face = VLString("faceicon/") + aids[i].nMAidValue1 + ".jpg";
        setChooseAidLookface(i + 1, face.c_str(), isUsed(aids[i]));
    }
}

void NBManager::onClickAidEvent(VLNode* button) {
    Reinforcements& aids = *Reinforcements::getSingleton();
    NBRole* hero = standingHero();
    if (!hero || aids.getUseMilitaryAid()) return;
    const std::vector<__stMilitaryAidFightInfo__>& entries = hero->getInfo().vecMAidFightInfo;
    // A tag below 1 turns into a huge index here, which the size check then refuses.
    const auto index = static_cast<std::size_t>(button->getTag() - 1);
    if (index >= entries.size() || isUsed(entries[index])) return;
    // One click a second counts.
    const std::int64_t now = engine::currentSeconds();
    // Whole seconds are compared, not the time between clicks, so two quick clicks on either side
    // of a new second both count. The second is stored only once the checks above have passed, so
    // a refused click doesn't use it up.
    if (std::exchange(aidChooser_.lastUseSecond, now) == now) return;

    const unsigned aidType = entries[index].idMAid;
    const __stPlayFighterInfo__* aid = aids.GetMAidFighterInfoById(hero->getIDOwner(), aidType);
    if (!aid) return;
    ReinforcementsMessage::SendMilitaryAidUse(aid->idRole, kTakeForm);
    // With other players, the change comes back as a report.
    if (NewBattleMessage::getSingleton()->isMultipleBattle()) return;
    // In a battle with other players this flag is set by militaryAidShapeshift() instead, when the
    // report arrives. Until then only the limit of one click a second holds back a repeated
    // message.
    aids.setUseMilitaryAid(true);
    castChange(hero, static_cast<int>(aidType));
}

void NBManager::militaryAidShapeshift(int roleId, int aidId, int ownerId, unsigned char change, bool report) {
    const auto reporter = static_cast<unsigned>(roleId);
    if (reporter == heroId()) return;
    const unsigned owner = resolveOwner(static_cast<unsigned>(ownerId));
    const bool isOwn = owner == heroId();
    if (isNeedlessAnswer(reporter, owner)) return;
    // The fighter who changes is the hero if he is the owner, in three against three the named
    // owner, and otherwise the reporter. For hero 7, a report from 8 with owner 7 changes 7, and
    // one from 8 with owner 0 changes 8.
    const engine::Ref<NBRole> actor =
        fighterById(isOwn || (isOn(k3v3Maps) && ownerId > 0) ? owner : reporter);
    // The hero's own change is shown without a reply, since a report about it from another client
    // is already the answer.
    const Response response = isOwn ? Response::Show : responseToChangeOf(reporter);
    if (!actor || response == Response::Ignore) return;

    Reinforcements& aids = *Reinforcements::getSingleton();
    if (change != kTakeForm) {
        if (isOwn) clearMilitaryAidData();
        if (response == Response::ShowAndReport) {
            NewBatteHelper::sendAttackMessage(heroId(), reporter, aidId, change);
            // Outside of duels, the form ends because its time is over, and the player fights on.
            const bool hasFallen = report && NewBattleMessage::getSingleton()->isPvpMilitaryAid();
            // In a duel the hero is credited with the kill of the aid's owner; if no owner is
            // known, nothing is sent.
            if (const unsigned victim = hasFallen ? aids.GetMAidOwnerId(aidId) : 0)
                NewBattleMessage::getSingleton()->sendKillInfo(heroId(), victim, heroId());
        }
        return castChange(actor, kOwnForm);
    }

    const __stPlayFighterInfo__* aid = aids.GetMAidFighterInfoById(aidId);
    // The mark set at the end of this method makes a repeated report of the same aid do nothing,
    // so the change is neither cast nor answered twice.
    if (!aid || aids.FindMAChange(aidId)) return;
    if (isOwn) aids.setUseMilitaryAid(true);
    if (response == Response::ShowAndReport)
        NewBatteHelper::sendAttackMessage(heroId(), reporter, aidId, change);
    castChange(actor, aid->baseForm.nOrgLookface);
    aids.SetMAChange(aidId, true);
}

void NBManager::militaryAidRevert() {
    NBRole* hero = standingHero();
    if (!hero) return;
    // A duel ends the aid through the fighter itself: neither the message nor the change below is
    // made here.
    if (NewBattleMessage::getSingleton()->isPvpMilitaryAid()) return hero->startPvpMilitaryAidInfo();
    ReinforcementsMessage::SendMilitaryAidUse(hero->getMilitaryAidRoleId(), kLeaveForm);
    Reinforcements::getSingleton()->setUseMilitaryAid(false);
    castChange(hero, kOwnForm);
}

void NBManager::clearMilitaryAidData() {
    Reinforcements::getSingleton()->setUseMilitaryAid(false);
    if (BattleHeroFace* face = hud()) face->clearMilitaryAidCountDown();
}

bool NBManager::isUseAllMilitaryAid() {
    const NBRole* hero = heroFighter();
    // True also for a hero without aids, so the result means that none is left to use.
    return !hero || std::ranges::all_of(hero->getInfo().vecMAidFightInfo, isUsed);
}

void NBManager::updataAidState() {
    // Takes its own timer away first, so each scheduling leads to a single run.
    unschedule({this, &NBManager::updataAidState});
    NewBattleMessage::getSingleton()->beginFightUseMilitaryAid();
}
