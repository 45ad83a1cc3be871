// The hero's partners and the messages about them.

#include "Core/ScriptCalls.h"
#include "Core/ScriptValues.h"
#include "Core/Send.h"
#include "Items/Api.h"
#include "MapObjects/Hero.h"
#include "MapObjects/StoreField.h"
#include "Protocol/PartnerCommands.h"
#include "Protocol/UserAttribute.h"
#include "Roles/Api.h"
#include "Scenes/MapFunctions.h"

using namespace VLEngine;

namespace {

using Partner = _Parter_Data;

// Pairs the number of a partner command with the constant under which the scripts receive it.
// These are the commands that processPartner has no case for, so a command that gets a case there
// no longer reaches its row here.
constexpr ScriptRoute kPartnerRoutes[] = {
    {47, LuaData_EUDEMONSHOW_RECRUIT_PARTNER_LIST},
    {48, LuaData_EUDEMONSHOW_RECRUIT_PARTNER_LIST_END},
    {49, LuaData_EUDEMONSHOW_RECRUIT_PARTNER},
    {61, LuaData_EUDEMONSHOW_EUDEMONINFO_LIST},
    {62, LuaData_EUDEMONSHOW_CHANGEJOB_LIST},
    {63, LuaData_EUDEMONSHOW_CHANGEJOB_INFO},
    {64, LuaData_EUDEMONSHOW_CHANGEJOB},
    {65, LuaData_EUDEMONSHOW_EUDEMONTYPE_INFO},
    {66, LuaData_EUDEMONSHOW_TRAIN_INFO},
    {67, LuaData_EUDEMONSHOW_TRAIN_EUDEMONTYPE},
    {68, LuaData_EUDEMONSHOW_SHOW_EUDEMONTYPE},
    {71, LuaData_EUDEMONSHOW_GODEUDTYPEINFO_BEGIN},
    {72, LuaData_EUDEMONSHOW_GODEUDTYPEINFO_END},
    {73, LuaData_EUDEMONSHOW_RECRUIT_GODEUDTYPE},
};

// Tells processUpdatePartner where each attribute goes; attributes without a row are skipped. The
// id is among them, and after such a change getPartner finds the partner under the new id only.
const std::map<std::uint32_t, StoreField<Partner>> kPartnerFields = {
    {EUDEMONATTRIB_ID, storeField<&Partner::nID>},
    {EUDEMONATTRIB_LOOKFACE, storeField<&Partner::dwLookFace>},
    {EUDEMONATTRIB_OWNER_ID, storeField<&Partner::idOwner>},
    {EUDEMONATTRIB_LEV, storeField<&Partner::usLevel>},
    {EUDEMONATTRIB_EXP, storeField<&Partner::dwExp>},
    {EUDEMONATTRIB_MAX_EXP, storeField<&Partner::dwMaxExp>},
    {EUDEMONATTRIB_STRENGTH_POINT, storeField<&Partner::usStrengthPoint>},
    {EUDEMONATTRIB_DEFENSE_POINT, storeField<&Partner::usSpirtPoint>},
    {EUDEMONATTRIB_LIFE_POINT, storeField<&Partner::usPhysicalStrength>},
    {EUDEMONATTRIB_MAXHP, storeField<&Partner::nHp>},
    {EUDEMONATTRIB_FACE_PHOTO, storeField<&Partner::nFacePhoto>},
    {EUDEMONATTRIB_ATTACK, storeField<&Partner::nAtk>},
    {EUDEMONATTRIB_DEFENSE, storeField<&Partner::nDef>},
    {EUDEMONATTRIB_SKILL_ATTACK, storeField<&Partner::nSkillAtk>},
    {EUDEMONATTRIB_SKILL_DEFENSE, storeField<&Partner::nSkillDef>},
    {EUDEMONATTRIB_WINGS_FASHION, storeField<&Partner::idWingsFantasy>},
    {EUDEMONATTRIB_BILLION_EXP, storeField<&Partner::dwCurBillionExp>},
    {EUDEMONATTRIB_MAX_BILLION_EXP, storeField<&Partner::dwMaxBillionExp>},
};

// Returns the key by which partners are sorted, the greatest first.
auto rankOf(const Partner& partner) {
    // Tuples compare from left to right, so a later value counts only when all earlier ones are
    // equal. A fighter of level 5 comes before a non-fighter of level 90, and with equal fighter
    // state and sort position level 30 comes before level 20.
    return std::tuple(isParterFighter(static_cast<unsigned>(partner.nID)), partner.nSortPos, partner.usLevel,
                      partner.idType);
}

}  // namespace

// The result points into the list itself. Sorting, or adding and removing others, leaves it valid,
// but it dangles once this partner is removed.
Partner* Hero::getPartner(int id) {
    const auto found = std::ranges::find(m_partners, id, &Partner::nID);
    return found == m_partners.end() ? nullptr : &*found;
}

// Counts from 0 in the list's present order, so sortPartnerData can change who stands at a
// position. Positions outside the list give null.
Partner* Hero::getPartnerWithPos(int position) {
    return position >= 0 && position < partnerSize() ? &*std::next(m_partners.begin(), position) : nullptr;
}

void Hero::sortPartnerData() {
    // The flag is set and its old value tested in one step, so further calls return at once until
    // addPartner clears it.
    if (std::exchange(m_bIsSortPartnerData, true)) return;
    // Sorting a std::list relinks its nodes without moving the partners, so their addresses, which
    // removePartner hands to forgetScriptValue, stay the same.
    m_partners.sort([](const Partner& a, const Partner& b) { return rankOf(a) > rankOf(b); });
}

// Reads the command from the front of the message and leaves the rest for the handler, so handlers
// must not read the command again. Three training commands share one handler, which is why it is
// also given the number.
void Hero::processPartner(VLDataTransStream& message) {
    endWaiting();
    const int command = message.readShort();
    switch (static_cast<PartnerCommand>(command)) {
        case PartnerCommand::Add:
            return addPartner(message);
        case PartnerCommand::LifeData:
        case PartnerCommand::OtherLifeData:
            return showLifeData(message);
        case PartnerCommand::TrainingInfo:
        case PartnerCommand::Train:
        case PartnerCommand::SaveTraining:
            return showAttributeTraining(message, command);
        case PartnerCommand::LifeDataEx:
            return showLifeDataEx(message);
        case PartnerCommand::NewLifeData:
            return showNewLifeData(message);
        default:
            return routeToScript(kPartnerRoutes, command, message);
    }
}

void Hero::addPartner(VLDataTransStream& message) {
    const auto partner = readRecord<Partner>(message);
    if (!partner) return;
    // The hero has at most one partner of a type. A second one isn't added, but its type is still
    // taken off the recruits below.
    if (std::ranges::count(m_partners, partner->idType, &Partner::idType) == 0) {
        // A partner who joins an empty list is in order already, so only later ones call for a new
        // sort.
        if (!m_partners.empty()) m_bIsSortPartnerData = false;
        m_partners.push_back(*partner);
    }
    removeRecruit(partner->idType);
}

// An unreadable message or an unknown id ends here without a refresh. Otherwise all known
// attributes are stored first, and the items are refreshed once at the end.
void Hero::processUpdatePartner(VLDataTransStream& message) {
    endWaiting();
    const auto changes = readRecord<PartnerAttributes>(message);
    Partner* partner = changes ? getPartner(changes->id) : nullptr;
    if (!partner) return;
    for (const auto& [attribute, value] : changes->numbers)
        if (const auto field = kPartnerFields.find(attribute); field != kPartnerFields.end())
            field->second(*partner, value);
    ItemProcessor::getSingleton()->refresh();
}

void Hero::processUpdatePartnerEx(VLDataTransStream& message) {
    endWaiting();
    if (static_cast<PartnerChange>(message.readShort()) == PartnerChange::Remove) onMsgDelPartner(&message);
}

// A null or too short message and an id that no partner has change nothing.
void Hero::onMsgDelPartner(VLDataTransStream* message) {
    std::int32_t id = 0;
    if (!message || !readFields(*message, id)) return;
    const auto found = std::ranges::find(m_partners, id, &Partner::nID);
    if (found != m_partners.end()) removePartner(found);
}

// Removes one by one instead of clearing the list, so that removePartner also runs
// forgetScriptValue for each. The first element is fetched anew each time, as erasing invalidates
// its iterator.
void Hero::removeAllPartners() {
    while (!m_partners.empty()) removePartner(m_partners.begin());
}

void Hero::removePartner(std::list<Partner>::iterator partner) {
    // Must come before the erase: the address is the key, and afterwards it is no longer valid and
    // could be reused for a new partner.
    forgetScriptValue(&*partner);
    m_partners.erase(partner);
}
