// Stand-ins for the damage model. They are weak, so a real definition replaces its stand-in.
#include "Battle/State/NewBattleMessage.h"
#include "engine/NotBuilt.h"

// Each function here only hands its own name to NOT_BUILT, and the two with a result return what
// NOT_BUILT gives. The linker matches definitions by their full signature, so a replacement takes
// effect only with the same parameter types, and with const where it stands here. No state is read
// or written.
[[gnu::weak]] void NewBattleMessage::sendHurtInfo(NBRole* attacker, NBRole* target, bool remote,
                                                  EShowDamageType kind, __stAttackInfo__& attack,
                                                  __stKillInfo__& kill) {
    NOT_BUILT("sendHurtInfo");
}

// What NOT_BUILT yields has to convert to a 64-bit integer here and to a float in
// getAddDmgPercent.
[[gnu::weak]] std::int64_t NewBattleMessage::getMaxAttackValue(NBRole* attacker, NBRole* target) {
    return NOT_BUILT("getMaxAttackValue");
}

[[gnu::weak]] float NewBattleMessage::getAddDmgPercent(unsigned char camp) const {
    return NOT_BUILT("getAddDmgPercent");
}

[[gnu::weak]] void NewBattleMessage::setAddDmgPercent(unsigned char camp, float ratio) {
    NOT_BUILT("setAddDmgPercent");
}

[[gnu::weak]] void NewBattleMessage::initTalentSkillInfo(const Record& record) {
    NOT_BUILT("initTalentSkillInfo");
}

[[gnu::weak]] void NewBattleMessage::tryRemoveTalent(unsigned owner, unsigned role) {
    NOT_BUILT("tryRemoveTalent");
}

[[gnu::weak]] void NewBattleMessage::clearTalentSkillInfo() {
    NOT_BUILT("clearTalentSkillInfo");
}

[[gnu::weak]] void NewBattleMessage::supportTime(float seconds) {
    NOT_BUILT("supportTime");
}

[[gnu::weak]] void NewBattleMessage::onTalentTime(float seconds) {
    NOT_BUILT("onTalentTime");
}

[[gnu::weak]] void NewBattleMessage::onBurningTime(float seconds) {
    NOT_BUILT("onBurningTime");
}
