/*
 * Answers the small questions that the fighter code shares: table rows, animations, targets,
 * distances and random numbers. Rows and animations come from the parser and factory singletons,
 * and the map block from the current battle. No result is kept here, so a repeated call looks
 * things up again.
 */
#include "Battle/Fighters/RoleHelpers.h"

#include "Battle/Battle.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "MapObjects/VLLookfaceParser.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLMainScene.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

using namespace VLEngine;

int randomBelow(std::int64_t count) {
    // The lower limit of 1 keeps the remainder from dividing by zero; a count of 0 or 1 gives 0.
    return static_cast<int>(std::rand() % std::max<std::int64_t>(count, 1));
}

stuMagictype skillRow(std::int64_t id) {
    return TableParser::getSingleton()->getMagicTypeByKey(static_cast<int>(id));
}

stuMagicDynExpand expansionRow(int key, int fallbackKey) {
    const TableParser* tables = TableParser::getSingleton();
    const stuMagicDynExpand row = tables->getMagicDynExpandByKey(key);
    return row.id != 0 ? row : tables->getMagicDynExpandByKey(fallbackKey);
}

bool isHeroFighterId(std::uint32_t id) {
    // An id of 0 is refused first, so that it can't match a heroId() of 0.
    return id != 0 && id == heroId();
}

VLAnimation* lookAnimation(const NBRole& role, int action) {
    VLAnimation* animation = VLLookfaceParser::getSingleton()->getAnimationByLookfaceAndIndex(
        static_cast<unsigned>(role.getInfo().nLookface), static_cast<dirAction>(action));
    if (animation) animation->setFPS(kFighterFps);
    return animation;
}

VLAnimation* effectAnimation(int id) {
    return VLAnimationFactory::getSingleton()->generateAnimationFormPlist(id, static_cast<unsigned>(id),
                                                                          EnumFrameAnchorCenter);
}

void showFrozen(NBRole& role) {
    constexpr int kIceAnimation = 600001;
    role.setSuperWeaponAnimation(effectAnimation(kIceAnimation));
}

NBRole* attackTargetOf(const NBRole& role) {
    return role.getAttackTarget() != 0 ? fighterById(role.getAttackTarget()) : nullptr;
}

bool isInDangerRows(const NBRole& hero, const NBRole& enemy) {
    // Only the vertical distance counts. With cells 40 high the limit is 120: a gap of 119 is in
    // danger, 120 isn't.
    return std::abs(hero.getPosition().y - enemy.getPosition().y) < kDangerRows * getCellSize().height;
}

const __stMapBlockInfo__& fightBlock() {
    // The battle must have a current block, since the pointer is followed unchecked.
    return *NewBattleMessage::getSingleton()->getCurBlockInfo();
}

engine::Point footInMapNode(const NBRole& role) {
    // On a map 1000 high, a y of 300 becomes 700.
    return {role.getPosition().x, role.getMainScene()->getMapSize().height - role.getPosition().y};
}
