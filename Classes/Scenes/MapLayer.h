#pragma once

#include "MapObjects/RoleType.h"
#include "Protocol/MapRecords.h"
#include "Scenes/Unlocks.h"
#include "vlengine/VLMainScene.h"

#include <map>
#include <optional>
#include <set>

class GameScene;
class MainInterface;
class NBManager;
class NBRole;
class Npc;
class Player;
namespace VLEngine {
class VLAnimation;
class VLNode;
}  // namespace VLEngine

// The map of the game scene, with all that lives on it. Every map of a session is loaded into the same layer.
class MapLayer : public VLEngine::VLMainScene {
public:
    static constexpr int kTag = 128;

    MapLayer();
    ~MapLayer() override;
    void onEnter() override;

    // Loading (MapLayer_load.cpp). Takes the number of a file in "common/map/".
    bool launchMap(const char* fileId) override;
    void didFinishLaunching() override;
    void didLaunchingError(const char* text) override;
    // Removes all elements, and what is left of the last battle.
    void clearData();
    // Clears the layer for good when the player leaves the game; a load that is under way is dropped.
    void close();
    // Whether a town is loaded, where the hero reports his walk.
    bool getuse() const { return inUse_; }
    void setuse(bool use) { inUse_ = use; }
    // The parent of all that battles show; null outside of them.
    NBManager* getNewBattleManager() const;
    // Null until the hero's record has come.
    MainInterface* getMainInterface() const;

    // Elements are also listed by their flag, a RoleType. Set flag and tag before adding one.
    using VLMainScene::addElement;
    void addElement(VLEngine::VLSceneElement* element, int tag) override;
    void removeElement(VLEngine::VLSceneElement* element) override;
    void removeAllElements() override;
    engine::Array* getArrayOfPet() const { return lists_.at(RoleTypePet); }
    engine::Array* getArrayOfPlayer() const { return lists_.at(RoleTypePlayer); }
    engine::Array* getArrayOfNpc() const { return lists_.at(RoleTypeNpc); }
    engine::Array* getArrayOfNBRole() const { return lists_.at(RoleTypeFighter); }
    engine::Array* getArrayOfDecorateRole() const { return lists_.at(RoleTypeDecoration); }
    // These return null when there is no such element.
    VLEngine::VLSceneElement* getCompanion(int tag) const { return findListed(RoleTypeCompanion, tag); }
    Npc* getNpc(int tag) const;
    Player* getPlayer(int tag) const;
    NBRole* getFighterById(unsigned id) const;
    // The living fighters of a camp; with a radius above 0, only those so near to the point.
    std::vector<NBRole*> getSameCampNBRoles(unsigned char camp, float radius, engine::Point point) const;

    // Other players, by their position in the list; 0 and empty outside of it.
    int getPlayerCount() const { return getArrayOfPlayer()->count(); }
    int getPlayId(unsigned index) const;
    const char* getPlayName(unsigned index) const;
    int getPlayLevel(unsigned index) const;
    void upDatePlayerLookFace(unsigned id, unsigned lookface);
    // Shows so many other players at most: first those near the hero, then others on the screen, then
    // the rest.
    void showPlayer(int limit);
    // The same with the last limit, after players have come or gone.
    void showPlayers() { showPlayer(playerShowLimit_); }
    // Removes the players and NPCs that are far from the view.
    void searchAndEraseOutScreenPlayersOrNpcs();
    // Keeps the frames of the common looks in memory.
    void preloadPlayerBaseAni();

    // Walking and talking (MapLayer_walk.cpp).
    void onTouchAtMap(const engine::Point& mapPoint) override;
    // After a talk, the hero often stands in front of the NPC.
    bool isTappedFirst(const VLEngine::VLSceneElement& element) const override {
        return element.getFlag() == RoleTypeNpc;
    }
    // Shows or hides the marker of the place that was tapped.
    void setGuideAniShow(bool shown);
    // Adds an NPC who can be tapped; null when its look has no animation.
    Npc* addNpc(const __SRV_NPC_INFO__& info);
    // Talks to the NPC, or walks there first.
    void clickNpc(VLEngine::VLSceneElement* npc);
    // The same for a tap, which ends what the hero was walking for.
    void onNpcTapped(VLEngine::VLSceneElement* npc);
    // The same by id. Returns false when the NPC isn't on the map.
    bool callOnNpc(unsigned id);

    // Sets the keep-effect bits of the hero or of a player. No message id leads here at present.
    void processUserAttriCmd(VLEngine::VLDataTransStream& message);

    // The features that the player has reached, which outlast the map.
    bool isUnlock(unsigned feature) const { return unlocks_->find(feature) != nullptr; }
    int getUnlockInfoSize() const { return static_cast<int>(unlocks_->all().size()); }
    Unlock_Msg* getUnlockInfoWithPos(int position) const { return unlocks_->at(position); }
    Unlock_Msg* getUnlockInfoWithType(int feature) const {
        return unlocks_->find(static_cast<unsigned>(feature));
    }
    const std::list<Unlock_Msg>& getAllUnlockInfo() const { return unlocks_->all(); }
    unsigned getDelType() const { return unlocks_->lastRemoved(); }
    void setMainBtnFlag(int feature, unsigned char flag);
    void clearAllUnlockMsg() { unlocks_->clear(); }

    // Null until the server has sent it.
    FormationInfo* getFormationInfo() { return formation_ ? &*formation_ : nullptr; }
    // Whether the role fights beside the hero.
    bool isInForMation(unsigned role) const;

    // Downloads during play (MapLayer_download.cpp): of the files that the server found changed, after a
    // question, and of the packages for the hero's level.
    void showChangeFileConfirmationWin();
    void upDownloadChangeFile(VLEngine::VLNode* question);
    void upDownloadStar(VLEngine::VLNode* question);
    bool getIsUpdata() const { return isUpdating_; }
    void setIsUpdata(bool updating) { isUpdating_ = updating; }

    // Lets a cloud of the 3v3 screen drift to x, in design units, again and again.
    void Sworn_friends_pvp_Clound_Action(VLEngine::VLNode* cloud, float seconds, int x);

private:
    VLEngine::VLSceneElement* findListed(RoleType type, int tag) const;
    Player* playerOrHero(int id) const;
    const Player* playerAt(unsigned index) const;
    GameScene* gameScene() const;
    // The square that reaches so many cells from the centre to each side.
    engine::Rect cellsAround(engine::Point center, float cells) const;
    // Whether the hero is near enough to talk to the NPC.
    bool isHeroBeside(const Npc& npc) const;
    void removeFarElements(const engine::Array& list);
    void loadShowPlayer();

    void closeWindowsForLoad();
    void placeElementsAgain();
    void setUpTown();
    void setUpBattle();

    void upDate(float seconds);
    void switchMap();
    void processMapPortalCmd(VLEngine::VLDataTransStream& message);
    void processWalkCmd(VLEngine::VLDataTransStream& message);

    void registerMessages();
    void processPlayer(VLEngine::VLDataTransStream& message);
    void processNpcInfo(VLEngine::VLDataTransStream& message);
    void processNpcACT(VLEngine::VLDataTransStream& message);
    void processUserInfo(VLEngine::VLDataTransStream& message);
    void processHeroRecord(VLEngine::VLDataTransStream& message);
    void processFormation(VLEngine::VLDataTransStream& message);
    void processUserAttribPartner(VLEngine::VLDataTransStream& message);
    // Takes a message that has no effect, or a tap on the hero, so that nobody else gets it.
    void ignore() {}

    // What belongs to the loaded map.
    std::map<int, engine::Ref<engine::Array>> lists_;  // by RoleType
    engine::Weak<VLEngine::VLNode> battleManager_;
    engine::Weak<VLEngine::VLAnimation> tapMarker_;
    bool inUse_ = false;

    // What stays until the server replaces it.
    std::vector<_MAPPORTAL_> portals_;
    std::vector<_MAPPORTAL_> copyEntrances_;
    std::map<std::uint32_t, std::uint8_t> npcMarks_;  // a mark may come before its NPC
    engine::Ref<Unlocks> unlocks_;
    std::optional<FormationInfo> formation_;

    std::set<int> windowsToReopen_;  // in the next town, by tag
    std::vector<engine::Ref<VLEngine::VLAnimation>> baseAnimations_;
    int playerShowLimit_ = 0;
    bool isUpdating_ = false;
    bool isClosed_ = false;
};
