#pragma once

#include "MapObjects/MapObject.h"
#include "Protocol/HeroRecords.h"

// Another player on the town map, with titles, mount, wings and weapon. The hero is one too, but has a record
// of another type. Without a record the getters give 0 and the empty text.
class Player : public MapObject {
public:
    // Null when the look has no animation.
    static Player* newPlayer(const __SRV_PLAYER_INFO__& info) { return engine::make<Player>(info); }
    using MapObject::init;
    bool init(const __SRV_PLAYER_INFO__& info);
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override { return copyAs<Player>(zone); }

    void updateWithServerInfo(const __SRV_PLAYER_INFO__& info);
    virtual void changeAttributes(const UserAttributes& changes);

    const __SRV_PLAYER_INFO__* getPlayerInfo() const { return m_pInfo ? &*m_pInfo : nullptr; }
    virtual int getID() const { return m_pInfo ? static_cast<int>(m_pInfo->nID) : 0; }
    virtual int getLookFace() const { return m_pInfo ? static_cast<int>(m_pInfo->dwLookFace) : 0; }
    virtual int getWizardLevel() const { return m_pInfo ? m_pInfo->usElever : 0; }
    int getPlayId() const { return Player::getID(); }
    const char* getPlayName() const { return m_pInfo ? m_pInfo->strName.c_str() : ""; }
    int getPlayLevel() const { return m_pInfo ? static_cast<std::uint8_t>(m_pInfo->usLevel) : 0; }

    // Whether the hero has been set up as a map object.
    bool getisInit() const { return m_bInit; }
    void setisInit(bool initialised) { m_bInit = initialised; }
    unsigned getKeepEfect() const { return m_keepEffect; }
    void setKeepEfect(unsigned bits) { m_keepEffect = bits; }
    // Stops walking, and lowers the soul effect onto the body.
    void endSoul();

    // The aura at the feet of the twenty strongest players. Other ranks change nothing.
    void setAniByCapacityRank(int rank);
    // The saber that floats beside players of advance levels 1 to 5. Other levels change nothing.
    void showDragonSaber(int advanceLevel);
    void onShowPlayerTitle();

    void beginMove() override;
    void endMove() override;
    void upDataStatus() override;
    void changeDir() override { changeWizardDir(); }
    void changeWizardDir();

protected:
    // What a player wears and rides; 0 stands for nothing.
    struct Outfit {
        int horse = 0;
        unsigned wings = 0;
        int superWeapon = 0;
    };
    // Nothing without a record.
    virtual std::optional<Outfit> outfit() const;

    // Chooses the animations of body, wings, mount and weapon.
    void showAnimations(bool walking);
    // Shows an attribute that the hero and other players have in common.
    void showChangedOutfit(std::uint32_t attribute, std::uint32_t value);
    // In the colour of the level.
    void showName(const VLEngine::VLString& name, int level);
    // Null empties the slot.
    void replaceTitle(VLEngine::VLNode* title, int slot);

    bool m_bMoving = false;

private:
    void showRecord(bool isUpdate);
    void changeNumber(std::uint32_t attribute, std::uint32_t value);
    void changeText(std::uint32_t attribute, const VLEngine::VLString& text);

    std::optional<__SRV_PLAYER_INFO__> m_pInfo;
    unsigned m_keepEffect = 0;
    bool m_bInit = false;
};
