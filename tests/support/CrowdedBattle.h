/*
 * Sets up a battle of any size and runs it frame by frame. fill() comes first: it loads the map
 * and places the fighters. After that fightForAFrame() makes the idle ones strike before the frame
 * passes, and standForAFrame() lets it pass without new orders.
 */
#pragma once

#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/CMonsterAi.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "engine/Director.h"
#include "engine/Renderer.h"
#include "support/BattleBench.h"

namespace test {

// Pairs of fighters who trade blows for ever, with the HUD over them. The first 40 fill the screen.
class CrowdedBattle : public BattleBench {
public:
    void fill(unsigned count) {
        constexpr unsigned kPairsInColumn = 5;
        constexpr std::uint32_t kAi = 1;
        // beginLoading() reads mapFile, so it has to be set before enter().
        mapFile = 1003;
        enter();
        CMonsterAi::getSingleton()->store(
            {.id = kAi, .ucAiNum = 1, .ucAi_AttackRange = {2}, .nAi_odds = {1}});
        for (unsigned i = 0; i < count; ++i) {
            const bool isLeft = i % 2 == 0;
            Record record = i == 0 ? heroRecord() : monsterRecord(kMonsterId + i);
            record.nLookface = isLeft ? 111010 : 300001;
            record.vecMagics = {isLeft ? kSwing : 202'001'001};
            record.ucCamp = isLeft ? 1 : 2;
            record.ucDir = isLeft ? kFacingRight : kFacingLeft;
            // Each column holds five pairs, two rows apart, and columns are five cells apart.
            // Fighter 13 is the right one of pair 6: column 1, second row, hence cell (8, 15),
            // with its opponent on (6, 15).
            record.usPosX = static_cast<std::uint16_t>(i / 2 / kPairsInColumn * 5 + (isLeft ? 1 : 3));
            record.usPosY = static_cast<std::uint16_t>(13 + i / 2 % kPairsInColumn * 2);
            // Far more life than blows with an attack of 500 use up, so the crowd keeps its size.
            record.nMaxLife = record.nCurrLife = 1'000'000'000;
            record.nSpeed = 0;
            record.dwMonsterAI = kAi;
            add(record);
        }
        getMapLayer()->setMapCenter(engine::Point{480, 640});
        engine::director()->renderer().setFillsPixels(false);
    }

    void standForAFrame() { stage.wait(Stage::kFrameSeconds); }

    // Whoever has nothing to do strikes again.
    void fightForAFrame() {
        battleManager()->setGoStatus(false);
        for (NBRole* role : battleRoles())
            if (role->getActionCount() == 0) role->runSkill(role->getInfo().vecMagics.front());
        standForAFrame();
    }
};

}  // namespace test
