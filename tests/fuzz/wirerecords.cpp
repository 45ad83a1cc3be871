// Reads the input as each record of the protocol.
#include "Protocol/ActivityRecords.h"
#include "Protocol/AiRecords.h"
#include "Protocol/BattleReports.h"
#include "Protocol/BattleResultRecords.h"
#include "Protocol/BuffRecords.h"
#include "Protocol/ChatRecords.h"
#include "Protocol/DialogRecords.h"
#include "Protocol/Fields.h"
#include "Protocol/FighterRecords.h"
#include "Protocol/HeroRecords.h"
#include "Protocol/ItemRecords.h"
#include "Protocol/LoginRecords.h"
#include "Protocol/MapRecords.h"
#include "Protocol/MoneyTreeRecords.h"
#include "Protocol/RoleRecords.h"
#include "Protocol/ShopRecords.h"
#include "Protocol/UpdateRecords.h"

#include <cstddef>
#include <cstdint>
#include <span>

namespace {

// Reads the message once as each record type, from left to right. The comma fold keeps that order,
// and setPosition(0) runs before each read, so a type starts at the first byte however far the one
// before it got. Without the rewind, later types would see only what earlier ones left over. The
// results are dropped, since a run only has to get through the reading without a crash or a
// sanitizer report.
template <class... Records>
void readAsEach(VLEngine::VLDataTransStream& message) {
    ((message.setPosition(0), readRecord<Records>(message)), ...);
}

}  // namespace

// The input isn't divided among the types. With 12 bytes, each type sees the same 12, and one that
// needs more meets the end of the message midway. One stream serves them all because readAsEach
// rewinds it.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const auto bytes = std::as_bytes(std::span(data, size));
    VLEngine::VLDataTransStream message(0, {bytes.begin(), bytes.end()});
    // A record type is read here in its own right only if it is in this list. The order doesn't
    // change what a type sees. A template such as AttributeChange has to be listed with its
    // argument.
    readAsEach<
        st_Daily_Task_Info, DailyTaskHeader, DailyFigures, DailyAward, st_Sociaty_Campaign_Single,
        CampaignList, st_World_Activity_Single, WorldActivityList, WorldActivityChoice, __U_MONSTER_AI__,
        __U_ARENA_AI__, AttackTarget, __stAttackInfo__, __stKillInfo__, __struSkillInfo__, __struSkillmove__,
        __stChgEudStatus__, StatusChanges, StatusEnd, CityGuardLife, __FightWalk__, FightWalks,
        _struOtherRank_, _ranking_Info_, BattleAward, FighterOut, MatchResult, CallBossRanking, st_AwardList,
        stBuffTime, __SRV_MSG_INFO__, TalkPacket, NpcDialogOption, NpcDialogMessage, NpcDialogAnswer,
        MilitaryAidBonus, __stMilitaryAidFightInfo__, __stPlayFighterInfo__, __ST_MONSTERTYPEINFO__,
        __ST_MONSTERINFO__, __SRV_USER_INFO__, __SRV_PLAYER_INFO__, _Parter_Data,
        AttributeChange<std::uint32_t>, UserAttributes, PartnerAttributes, __stGemInfo__, __stAttrInfo__,
        __item_info, EquitItemData, Item_Move, stCutWill, stPackageOpenFlag, st_hunter, __ItemStrengthen__,
        __EquipStrengthen_Info__, StrengthenStates, __ConsumeEquipLevUp__, __EquipLevUp_Info__, AccountLogin,
        LoginGrant, TrialGrant, Registration, ServerListRequest, __NEWSERVER_INFO__, ServerListPage,
        GameLogin, NewRoleName, _CreateRolePackData, MapInfo, __SRV_ACTION_INFO__, Tick, WalkReport,
        _MAPPORTAL_, MapExits, __SRV_NPC_INFO__, NpcMark, NpcTalk, __stTwiceAffirm_Type, RouteLeg, Route,
        Unlock_Msg, UnlockState, FormationPosInfo, FormationInfo, __FieldInfo__, FieldList, __SeedInfo__,
        __BatchSeedInfo__, LifeText, LifeValues, HeroWealth, TrainingMode, TrainingOffer, TrainingResult,
        _stMedicineInfo_, MedicineList, __PartnerInfo__, RecruitList, _stSkill_, SkillList, SkillUpdate,
        OnlineTrainingProgress, ShopOperation, __IdGoods__, __Goods_Info__, __stBuyBack__,
        __MSG_BuyBackInfo__, __stRandomGoods__, RandomGoodsList, __stBuyname__, RandomCountDown, st_WenZGood,
        EmblemGoodsList, EmblemPurchase, st_ExtraGood, ExchangeGoodsList, ExchangePurchase, UpdateRequest,
        ClientOffer, __MSG_UpdateInfo, VersionNotes>(message);
    return 0;
}
