/*
 * Gives the hero and the partners one common record form, so that item code can ask about a role
 * by id without knowing which of the two it is. The hero's record is converted on each call and a
 * partner's is copied, so changes to a result don't reach the party.
 */
#include "Items/Party.h"

#include "Core/Upcalls.h"
#include "Data/TableParser.h"
#include "MapObjects/Hero.h"

namespace {

_Parter_Data changeHeroDataToParterData(const __SRV_USER_INFO__& hero) {
    _Parter_Data role;
    // The hero counts as the owner of his own record, so both ids are the same.
    role.nID = role.idOwner = hero.nID;
    role.dwLookFace = hero.dwLookFace;
    role.strName = hero.strName;
    role.usLevel = hero.ucLevel;
    role.strClanName = hero.strClanName;
    role.dwExp = hero.dwExp;
    role.dwMaxExp = hero.dwMaxExp;
    role.dwCurBillionExp = hero.dwCurBillionExp;
    role.dwMaxBillionExp = hero.dwMaxBillionExp;
    role.usStrengthPoint = hero.usStrength_point;
    role.usSpirtPoint = hero.usintellect_point;
    role.usPhysicalStrength = hero.usSkill_point;
    role.strSkillTypeName = hero.strMagicTypeName;
    role.nFacePhoto = hero.nHeadImg;
    // The record gets the maximum life, not the current one.
    role.nHp = hero.nMaxLife;
    role.nAtk = hero.nAtk;
    role.nDef = hero.nDef;
    role.nSkillAtk = hero.nSkillAtk;
    role.nSkillDef = hero.nSkillDef;
    role.idWingsFantasy = hero.idWingsFantasy;
    return role;
}

}  // namespace

std::vector<int> partyIds() {
    Hero* hero = Hero::getSingleton();
    std::vector<int> ids{hero->getID()};
    for (const _Parter_Data& partner : hero->getPartnerData()) ids.push_back(partner.nID);
    return ids;
}

bool isOwnHero(unsigned role) {
    return static_cast<int>(role) == Hero::getSingleton()->getID();
}

std::optional<_Parter_Data> partyMember(unsigned role) {
    // Before the hero's record is there, his id falls through to the search among the partners.
    if (heroInfo() && isOwnHero(role)) return changeHeroDataToParterData(*heroInfo());
    if (const _Parter_Data* partner = Hero::getSingleton()->getPartner(static_cast<int>(role)))
        return *partner;
    return std::nullopt;
}

VLEngine::VLString partyMemberName(unsigned role) {
    const auto member = partyMember(role);
    return member ? member->strName : "";
}

WingsFantasy wingsFantasyOf(unsigned role) {
    const auto member = partyMember(role);
    // A partner is found without heroInfo, but the bonus below reads it, so it is checked here as
    // well.
    if (!member || member->idWingsFantasy == 0 || !heroInfo()) return {};
    const stuItemtype type = TableParser::getSingleton()->getItemInfoByKey(member->idWingsFantasy);
    // An addition of 50 and a data1 of 200 give 250 thousandths.
    return {.isSet = true, .type = type, .bonus = std::int64_t{heroInfo()->dwFantasyAddition} + type.data1};
}
