#pragma once

#include <vector>

#include "engine/Object.h"
#include "engine/Singleton.h"
#include "vlengine/VLString.h"

// What one fighter achieved in a simulated battle.
struct _stBattleSimulatorResult_ {
    unsigned id = 0;
    VLEngine::VLString szName;
    int damage = 0;
    int beautyDamage = 0;
    int killCount = 0;
    int killBeautyCount = 0;
    int survivalSecond = 0;
};
using stBattleSimulatorResult = _stBattleSimulatorResult_;

// The scripts' interface to a battle simulator. The game has none: scripts that ask are told so, and their
// other calls are accepted without effect.
class BattleSimulator : public engine::Object, public engine::Singleton<BattleSimulator> {
public:
    using Results = std::vector<_stBattleSimulatorResult_>;

    bool IsSimulator() const { return false; }
    void ClearData() {}
    void SendBeginFight(unsigned = 0) {}
    void StopSimulator() {}
    void SetMaxTimes(int) {}
    void SetAI(unsigned) {}
    void SetPower(unsigned, unsigned) {}
    void SetWindowCtrl(int) {}
    void SetFightIdsToLua(bool, bool) {}
    int GetMaxTimes() const { return 0; }
    int GetCurIndex() const { return 0; }
    int GetWinCount(bool) const { return 0; }
    VLEngine::VLString GetAttr(unsigned, int) const { return {}; }
    VLEngine::VLString GetAttrName(int) const { return {}; }
    Results GetResult(bool) const { return {}; }

    int GetResultCount(const Results& results) const { return static_cast<int>(results.size()); }
    // An empty record for an index outside the list.
    _stBattleSimulatorResult_ GetResultByIndex(const Results& results, int index) const {
        return index >= 0 && index < GetResultCount(results) ? results[index] : _stBattleSimulatorResult_{};
    }
};
