#pragma once

#include "Battle/Hud/FighterSide.h"
#include "Battle/Hud/HudState.h"
#include "Protocol/BattleReports.h"
#include "VLNode.h"

class BossBar;
class MessageWindow;

// The HUD of a battle: portraits, life and mana, boss bars, clocks and the panels of other fighters. It is a
// child of the controller, and battleHud() finds it. In its names, "player" and "play" mean the opponent.
// The one-sided layout has boss bars and the two-sided one an opponent; a call for what the layout lacks does
// nothing.
class BattleHeroFace : public VLEngine::VLNode {
public:
    enum ChildTag {
        kAutoFightButtonTag = 1008,
        kCountDownTag = 9000,
        kRankingWindowTag = 9001,
        kRankingPanelTag = 9002,
        kReviveCountDownTag = 9003,
        kCountDownWindowTag = 9004,
        kOpponentPortraitTag = 9005,
        kCopyNameTag = 9006,
        kAutoFightPromptTag = 9007,
        kThroughNoticeTag = 9100,
        kReturnButtonTag = 9111,
        kAidCountDownTag = 9300,
        kReliefCountDownTag = 9301,
        kSecondBossPlateTag = 10101,
        kHeroPortraitTag = 20160805,
    };
    // The modes of the battle's count-down.
    static constexpr int kTimeLimit = 0;
    static constexpr int kWaitingTime = 1;
    // For setDefaultSum(): a max that stays as it is, and a boss life that leaves the boss bar alone.
    static constexpr int kUnchanged = -1;
    static constexpr unsigned kUnchangedBoss = 1;

    // The one-sided and the two-sided layout. Null when one of their images is missing.
    static BattleHeroFace* newBattleHeroFace(int heroMaxHp, int heroMaxMp, unsigned bossLayerLife);
    static BattleHeroFace* newBattleHeroFace(int heroMaxHp, int heroMaxMp, int playerMaxHp, int playerMaxMp);
    bool init(int heroMaxHp, int heroMaxMp, unsigned bossLayerLife);
    bool init(int heroMaxHp, int heroMaxMp, int playerMaxHp, int playerMaxMp);

    const FighterSide& heroSide() const { return hero_; }
    const FighterSide& opponentSide() const { return opponent_; }
    // Null in the two-sided layout, and for a number other than 1 and 2.
    BossBar* bossBar(int bar) const;

    // The two sides (BattleHeroFace.cpp). A value above its max is ignored; a negative max is not set.
    void setHeroHp(int life);
    void setHeroMp(int mana);
    void setPlayerHp(int life);
    void setPlayerMp(int mana);
    // These change the number and leave the bar.
    void refreshHeroHp(int life) { hero_.life.showNumber(life); }
    void refreshHeroMp(int mana) { hero_.mana.showNumber(mana); }
    void refreshPlayHp(int life) { opponent_.life.showNumber(life); }
    void refreshPlayMp(int mana) { opponent_.mana.showNumber(mana); }
    void setHeroDefaultSum(int maxHp, int maxMp) { hero_.setMaxima(maxHp, maxMp); }
    void setPlayDefaultSum(int maxHp, int maxMp) { opponent_.setMaxima(maxHp, maxMp); }
    void setHeroMaxMp(int maxMp);
    // Sets up the hero and the first boss.
    void setDefaultSum(int maxHp, int maxMp, unsigned bossMaxLife);
    void setHeroLookFace(int lookface) { hero_.showPortrait(lookface); }
    void setHeroLookface(int lookface) { setHeroLookFace(lookface); }
    void setPlayLookFace(int lookface) { opponent_.showPortrait(lookface); }
    void SetHeroMpLableVisable(bool visible);
    void SetPlayMpLableVisable(bool visible);
    void setHeroSkillName(const char* name) { hero_.showSkillName(name); }
    void setPlayerSkillName(const char* name) { opponent_.showSkillName(name); }
    // Negative seconds hide the skill.
    void setHeroSkillCD(int seconds) { hero_.showSkillSeconds(seconds); }
    void setPlayerSkillCD(int seconds) { opponent_.showSkillSeconds(seconds); }
    void setHeroPowerDown(bool shown);
    void setPlayerPowerDown(bool shown);
    void removeCopyName() { removeChildByTag(kCopyNameTag, true); }

    // Clocks (BattleHeroFace_clocks.cpp). They follow the time of day. Starting one again restarts it.
    void creatCountDownNode(unsigned seconds, int mode);
    // Stops the battle's clock and leaves it on the screen.
    void storCountDownNode();
    void resetCountDownNode(unsigned seconds);
    void setImageByIndex(int position, int digit);
    void createBattleReviveCountDownNode(unsigned seconds);
    void createMilitaryAidCountDownNode(unsigned seconds);
    void createReliefTroopsCountDownNode(unsigned seconds);
    void clearMilitaryAidCountDown();
    // These three also clear the go flag.
    void clearCountDownNode();
    void claerReviveCountDown();
    void clearReliefTroopsCountDown();

    // Boss bars (BattleHeroFace_bosses.cpp). A bar is 1 or 2.
    void showBossHp(bool visible);
    void showBossHp2(bool visible);
    void setBossName(const char* name);
    void setBossName2(const char* name);
    void setBossLevel(unsigned short level);
    void setBossLevel2(unsigned short level);
    void setDefaultSum2(unsigned bossMaxLife) { setBossMaxLife(bossMaxLife, 2); }
    // Stores the boss's life without drawing it.
    void setBossCurHp(unsigned life, int bar);
    // Draws the stored life, with its trail at this value.
    void setBossHp(unsigned shownLife, int bar);
    void BossHpAniStart(unsigned newLife, unsigned oldLife, int bar);

    // Rankings of damage (BattleHeroFace_ranking.cpp).
    void setRankingInfo(const char* ownRank);
    void setRankingInfoList(const _ranking_Info_& ranking);
    void createCallBossRankInfo();
    void setCallBossHeroDamage(unsigned damage);
    // Reads the rest of the message.
    void setCallBossRankInfo(VLEngine::VLDataTransStream* message);

    // The buttons (BattleHeroFace_buttons.cpp).
    void setAutoAiBtnVisible(bool visible);
    // Switches auto-fight on. Without the button, the AI starts but nothing shows or remembers it.
    void onAutoFightAiBtnClick(VLNode* button);
    void onCancleAutoAiBtnClick();
    void onLostBattleBtnClick();
    // Takes back the question whether to leave, if it is open.
    void closeLeaveQuestion();

    // Teammates and pets (BattleHeroFace_panels.cpp). Each role gets its panel once.
    void CreateOtherPlay(const char* name, int maxHp, int roleId, int lookface, int level);
    void setOtherPlay(int roleId, int life);
    void CreatePetPlayer(const char* name, int maxHp, int roleId, int lookface, int level, int life);
    void CreateOtherPetPlayer(const char* name, int maxHp, int roleId, int lookface, int level, int life);
    void setPetPlayerHp(int roleId, int life);
    // Shows a pet as unhurt again.
    void ResetOtherPetPlayer(int roleId);
    // Marks the role when its upanishad is sealed.
    void createFengAoyi(unsigned roleId);

private:
    bool addHeroSide(bool twoSided);
    bool addOpponentSide();
    bool addSkillLine(FighterSide& side, float x);
    bool addBossBars(unsigned firstLayerLife);
    void setBossMaxLife(unsigned life, int bar);

    void startClock(CountDownClock& clock, unsigned seconds, void (BattleHeroFace::*tick)());
    VLNode* addCountDownWindow(int zOrder);
    void addWaitingWindow();
    void showTime(unsigned seconds);
    void showThroughNotice();
    void showReviveTime(unsigned seconds);
    void showMilitaryAidTime(unsigned seconds);
    void showReliefTroopsTime(unsigned seconds);
    void onCountDown();
    void endCountDown();
    void onReviveCountDown();
    void onMilitaryAidCountDown();
    void onReliefTroopsCountDown();

    void showRankingPanel(engine::Point position, const char* text, int textTag,
                          void (BattleHeroFace::*clicked)());
    void lookRankingInfo(bool opens);
    VLEngine::VLString damageShareText(unsigned damage);
    void onRankingBtnClick();
    void onCallBossRankBtnClick();

    bool addButtons(bool twoSided, float portraitHeight);
    void addAutoFightPrompt(VLNode* button);
    void askToLeave(const char* questionKey);
    void onIsReturnBtnClick();
    void onIsNewReturnBtnClick();
    void onReturnBtnClick(VLNode* question);

    RolePanel* addPanel(int roleId, int maxHp);
    void addPetPanel(int& count, float left, int maxHp, int roleId, int lookface, int life);

    FighterSide hero_;
    FighterSide opponent_;
    std::array<engine::Weak<BossBar>, 2> bossBars_;
    HudClocks clocks_;
    RolePanels panels_;
    _ranking_Info_ ranking_;
    engine::Weak<MessageWindow> leaveQuestion_;
    unsigned callBossMaxLife_ = 0;  // 0 until it is known
};
