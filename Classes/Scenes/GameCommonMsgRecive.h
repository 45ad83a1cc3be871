#pragma once

#include "Protocol/MapRecords.h"
#include "Protocol/MapSet.h"
#include "engine/Singleton.h"

class Confirmations;
class GameScene;
class MapLayer;
namespace VLEngine {
class VLNode;
}

// Owns the game scene and its map layer, knows the current map, and handles the messages that every map has:
// map info, actions, questions and ticks.
class GameCommonMsgRecive : public engine::Object, public engine::Singleton<GameCommonMsgRecive> {
public:
    GameCommonMsgRecive();
    ~GameCommonMsgRecive() override;

    // The scene is made while the login still runs, so that the map's messages have their handlers.
    void createGameScene();
    void runGameScene();
    // Drops scene and layer, and forgets the map.
    void setReleaseMap();
    // Null before createGameScene() and after setReleaseMap().
    MapLayer* getMapLayer() const;
    GameScene* getGameScene() const;

    bool isOn(const MapSet& maps) const { return maps.contains(map_.kind, map_.templateId); }
    // For scripts: whether the map has one of the kind bits, or else the template id or one in the range.
    bool isKindOfMap(unsigned value, bool byTemplate = false) const {
        return isKindOfMap(value, value, byTemplate);
    }
    bool isKindOfMap(unsigned low, unsigned high, bool byTemplate) const;

    const MapInfo& getMapInfo() const { return map_; }
    // Takes the record as the current map, without loading anything.
    void setMapInfo(const MapInfo& map);
    unsigned getMapID() const { return map_.mapId; }
    unsigned getMapTempleID() const { return map_.templateId; }
    unsigned getMapMusicIndex() const { return map_.music; }
    const char* geiMapName() const { return map_.name.c_str(); }
    void playMapBackgroundMusic() const;

    // What the map makes of the damage of companions and pets, in thousandths.
    int getBeautyDamageRate() const { return map_.beautyDamageRate; }
    int getBeautyDamageScale() const { return map_.beautyDamageScale; }
    int getPetTemplateAdvantage() const { return map_.petAdvantage; }

    // The lobbies of the PvP modes. The last three also hold in the battles that start from there.
    bool getIsPvpMap() const { return lobby_.isPvp; }
    bool getIsPeakPvpMap() const { return lobby_.isPeakPvp; }
    bool getIsPvpTribeWarMap() const { return lobby_.isTribeWar; }
    bool getIsKfYanWuMap() const { return lobby_.isCrossServerDrill; }
    bool getIsSworn_friends_pvpTribeWarMap() const { return lobby_.isSworn3v3; }

    // Starts the clock of the battle, which getBattleUseTime() reads in milliseconds.
    void setBattleTime();
    unsigned getBattleUseTime() const;

    // The buttons of parked questions; see Confirmations.
    VLEngine::VLNode* getMainBtnNode() const;
    void showMainScreenMailer();
    void sentBuyPower() const;

private:
    struct Lobby {
        bool isPvp = false;
        bool isPeakPvp = false;
        bool isTribeWar = false;
        bool isCrossServerDrill = false;
        bool isSworn3v3 = false;
    };

    void processMapInfo(VLEngine::VLDataTransStream& message);
    void processAction(VLEngine::VLDataTransStream& message);
    void processTickInfo(VLEngine::VLDataTransStream& message);
    // Takes a message that has no effect, so that it doesn't go to the scripts.
    void ignoreMessage() {}
    void enterMap(const __SRV_ACTION_INFO__& action);

    engine::Ref<GameScene> scene_;
    engine::Ref<MapLayer> mapLayer_;
    engine::Ref<Confirmations> confirmations_;
    MapInfo map_;
    Lobby lobby_;
    std::int64_t battleStart_ = 0;  // milliseconds
};
