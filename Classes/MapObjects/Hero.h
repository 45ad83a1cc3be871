#pragma once

#include "MapObjects/AutoRoute.h"
#include "MapObjects/MountBudget.h"
#include "MapObjects/Player.h"
#include "engine/Singleton.h"

#include <list>

class MapLayer;

// The player's own character: his record, his walk and his partners.
class Hero : public Player, public engine::Singleton<Hero> {
public:
    Hero();
    ~Hero() override;

    // Sets the hero up as a map object; false before his record has come.
    bool init() override;
    // Reads the record and shows its titles. Returns false, and changes nothing, when the message is cut
    // short.
    bool updateWithServerInfo(VLEngine::VLDataTransStream* message);
    void changeAttributes(const UserAttributes& changes) override;
    // Forgets the partners and removes the titles.
    void clearData();

    // Null before the game server has sent it. Later records replace it at the same address.
    __SRV_USER_INFO__* getHeroInfo() { return m_pUserInfo ? &*m_pUserInfo : nullptr; }
    const __SRV_USER_INFO__* getHeroInfo() const { return m_pUserInfo ? &*m_pUserInfo : nullptr; }

    // Without a record, the id is -1 and everything else 0 or empty.
    int getID() const override { return m_pUserInfo ? m_pUserInfo->nID : -1; }
    int getLookFace() const override { return static_cast<int>(record().dwLookFace); }
    int getWizardLevel() const override { return record().usElever; }
    int getServerID() const { return record().serverID; }
    int getGameID() const { return record().nGameId; }
    int getLeval() const { return record().ucLevel; }
    int getProfessionID() const { return record().ucProfession; }
    unsigned getMoney() const { return record().dwMoney; }
    unsigned getEmoney() const { return record().dwEMoney; }
    int getVipLevel() const { return m_pUserInfo && m_dwTmpVipTimeout != 0 ? 1 : record().ucVipLevel; }
    unsigned getExperience() const { return record().dwBattleHonor; }
    int getTiredness() const { return record().nTiredness; }
    int getTirednessAdd() const { return record().nTirednessAdd; }
    int getIdTribe() const { return record().nIDTribe; }
    int getRank() const { return record().ucTribeRank; }
    bool isSocietyLeader() const;
    bool isSocietymember() const;
    int getFaceIconID() const { return record().nHeadImg; }
    unsigned getFragment() const { return record().dwFragment; }
    int getSynWarRank() const { return record().ucSynWarRank; }
    unsigned getHufu() const { return record().dwHufu; }
    int getGridLevel() const { return record().usGridLevel; }
    int getHorsePhotoId() const { return record().idHorsePhoto; }
    int getSuperWeaponId() const { return record().nEliteWeaponsLookFace; }
    VLEngine::VLString getName() const { return record().strName; }
    VLEngine::VLString getTitle() const { return record().strTitle; }
    VLEngine::VLString getSwornTitle() const { return record().szSwornTitle; }
    bool iSATeamLeader() { return hasEffects(kTeamMember | kTeamLeader); }
    bool isATeamMember() { return hasEffects(kTeamMember); }
    void onKeepEffectChange();

    // The level -1 stands for the hero's own.
    int getNameColorIndex(int level = -1) const;
    engine::Color getNameColor(int level = -1) const;

    // Returns whether a player with this mount and these wings may be shown.
    bool checkHorsesAndWings(int horse, unsigned wings);
    void clearHorsesAndWingsCount() { mounts_.clear(); }

    // Walking. The hero stays where he is while he can't move; otherwise the map follows him.
    using Player::setPosition;
    void setPosition(engine::Point position) override;
    void moveToPoint(engine::Point target);
    void beginMove() override;
    void endMove() override;
    void cleanup() override;
    void setCurPos(engine::Point position) { setcurPos(position); }
    bool getCanMove() const { return m_bCanMove; }
    void setCanMove(bool can) { m_bCanMove = can; }
    // A barrier at a column: side 1 keeps the hero right of it, any other side left of it.
    void setCanNotPassPX(int cells, int side = 0);
    // Tells the server where the hero is, if he has moved. Returns whether it did.
    bool sendWalkMsg(float seconds);

    // The automatic route.
    void processOnAutoFindRoad(VLEngine::VLDataTransStream& message);
    // Adds a leg. When the walk that is under way ends, the hero talks to the target.
    void setAutoFindRoad(unsigned mapId, int column, int row, int kind, unsigned target, unsigned extra);
    void doNextFindRoad();
    // Goes on in a town that has just loaded. A route whose next leg lies on another map has ended, unless it
    // leads to a copy.
    void continueRouteInTown();
    // Goes on when the hero has reached the end of his leg.
    void AutoFindRoadLoop(engine::Point position);
    void cancelAutoFindRoad();
    void stopAutoMove();
    bool getAutoWork() const { return route_.m_bAutoWork; }
    void setAutoWork(bool on);
    unsigned getIDCopy() const { return route_.m_dwIDCopy; }
    void clearIDCopy() { route_.m_dwIDCopy = 0; }

    // Partners. A record stays at its address until the partner leaves.
    _Parter_Data* getPartner(int id);
    _Parter_Data* getPartnerWithPos(int position);
    int partnerSize() const { return static_cast<int>(m_partners.size()); }
    std::list<_Parter_Data>& getPartnerData() { return m_partners; }
    // Those in the formation come first. Does nothing while the list counts as sorted.
    void sortPartnerData();
    bool getIsSortPartnerData() const { return m_bIsSortPartnerData; }
    void setIsSortPartnerData(bool sorted) { m_bIsSortPartnerData = sorted; }
    void onMsgDelPartner(VLEngine::VLDataTransStream* message);
    void removeAllPartners();

    // After a lost battle: 1 asks for advice, and then the number of the advice that is shown.
    int getBattleFailure() const { return m_nBattleFailure; }
    void setBattleFailure(int advice) { m_nBattleFailure = advice; }
    // Opens the advised window when the player has said yes.
    void onBattleFailure(VLEngine::VLNode* question);

    // Whether the last map was a battle.
    bool getBatter() const { return m_bBatter; }
    void setBatter(bool fought) { m_bBatter = fought; }
    // Whether the joystick follows the finger.
    bool getKeyboardType() const { return m_bKeyboardType; }
    void setKeyboardType(bool follows) { m_bKeyboardType = follows; }
    // Whether the player steers with the joystick.
    bool getIsKeyboard() const { return m_bIsKeyboard; }
    void setIsKeyboard(bool steers) { m_bIsKeyboard = steers; }
    bool isAutoFight() const { return m_bAutoFight; }
    void setAutoFight(bool on) { m_bAutoFight = on; }
    bool getIsCreateRole() const { return m_bIsCreateRole; }
    void setIsCreateRole(bool created) { m_bIsCreateRole = created; }
    int getOpenBagType() const { return m_ucOpenBagType; }
    void setOpenBagType(unsigned char type) { m_ucOpenBagType = type; }

    // What the hero keeps for the scripts.
    int getNowMapType() const { return m_nNowMapType; }
    void setNowMapType(int type) { m_nNowMapType = type; }
    unsigned getTmpVipTimeout() const { return m_dwTmpVipTimeout; }
    void setTmpVipTimeout(unsigned timeout) { m_dwTmpVipTimeout = timeout; }
    unsigned getdwAwardFlag() const { return m_dwAwardFlag; }
    void setdwAwardFlag(unsigned flags) { m_dwAwardFlag = flags; }
    int getSevenDayGiftFlag() const { return m_ucSevenDayGiftFlag; }
    void setSevenDayGiftFlag(unsigned char flag) { m_ucSevenDayGiftFlag = flag; }
    int getSevenDayGiftDayIndex() const { return m_ucSevenDayGiftDayIndex; }
    void setSevenDayGiftDayIndex(unsigned char day) { m_ucSevenDayGiftDayIndex = day; }
    bool getFirstHuntFlag() const { return m_bFirstHuntFlag; }
    void setFirstHuntFlag(bool flag) { m_bFirstHuntFlag = flag; }
    bool getFirstHuntEatfastFlag() const { return m_bFirstHuntEatfastFlag; }
    void setFirstHuntEatfastFlag(bool flag) { m_bFirstHuntEatfastFlag = flag; }
    unsigned getSweepTeamplateID() const { return m_dwSweepTemplateID; }
    void setSweepTeamplateID(unsigned id) { m_dwSweepTemplateID = id; }
    // Seconds, which count down to 0.
    unsigned getSweepLeaveTime() const;
    void setSweepLeaveTime(unsigned seconds);
    unsigned getSoulSweepLeaveTime() const;
    void setSoulSweepLeaveTime(unsigned seconds);

    // Writes the level into the file that the next start reads for its level packages.
    void saveLevelFile() const;

private:
    // Bits of the record's dwEffect.
    static constexpr unsigned kSoulState = 1U << 3;
    static constexpr unsigned kTeamLeader = 1U << 6;
    static constexpr unsigned kTeamMember = 1U << 21;

    const __SRV_USER_INFO__& record() const;
    std::optional<Outfit> outfit() const override;
    bool hasEffects(unsigned bits);
    void showTitles();
    void changeNumber(std::uint32_t attribute, std::uint32_t value);
    void changeText(std::uint32_t attribute, const VLEngine::VLString& text);
    void showChangedNumber(std::uint32_t attribute);
    void showWizardBadge();

    // Null while the hero is on no map.
    MapLayer* map() const;
    bool kickBackAtBarrier();
    void talkToRouteTarget();

    void processPartner(VLEngine::VLDataTransStream& message);
    void processUpdatePartner(VLEngine::VLDataTransStream& message);
    void processUpdatePartnerEx(VLEngine::VLDataTransStream& message);
    void addPartner(VLEngine::VLDataTransStream& message);
    void removePartner(std::list<_Parter_Data>::iterator partner);

    std::optional<__SRV_USER_INFO__> m_pUserInfo;
    MountBudget mounts_;

    AutoRoute route_;
    int m_nCanNotPassCells = 100;
    int m_nCanNotPassSide = 0;
    bool m_bSilentKickBack = false;
    bool m_bCanMove = true;

    std::list<_Parter_Data> m_partners;
    bool m_bIsSortPartnerData = false;

    int m_nBattleFailure = 0;
    bool m_bBatter = false;
    bool m_bKeyboardType = false;
    bool m_bIsKeyboard = false;
    bool m_bAutoFight = false;
    bool m_bIsCreateRole = false;
    unsigned char m_ucOpenBagType = 0;

    int m_nNowMapType = 0;
    unsigned m_dwTmpVipTimeout = 0;
    unsigned m_dwAwardFlag = 0;
    unsigned char m_ucSevenDayGiftFlag = 0;
    unsigned char m_ucSevenDayGiftDayIndex = 0;
    bool m_bFirstHuntFlag = true;
    bool m_bFirstHuntEatfastFlag = true;
    unsigned m_dwSweepTemplateID = 0;
    unsigned m_dwSweepDeadline = 0;  // seconds since 1970
    unsigned m_dwSoulSweepDeadline = 0;
};
