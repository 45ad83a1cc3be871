#pragma once

#include "engine/Singleton.h"

#include <cstdint>

namespace VLEngine {
class VLDataTransStream;
}
class NBRole;

// The messages about military aids.
class ReinforcementsMessage : public engine::Object, public engine::Singleton<ReinforcementsMessage> {
public:
    // Registers the handler of the aids' records.
    static void Init();

    // Reports that the hero takes an aid form (use 1) or leaves it (0).
    static void SendMilitaryAidUse(std::uint32_t aidId, std::uint8_t use, int unused = 0);
    static void SendPlayerAddHp(NBRole* role, int damage);

private:
    void processMessageMAidFighterInfo(VLEngine::VLDataTransStream& message);
};
