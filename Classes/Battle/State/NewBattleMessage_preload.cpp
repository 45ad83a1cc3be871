/*
 * Loads the animations, portraits and sounds of a battle ahead of their first use and lets them go
 * again. The kind of a record decides which animation cache serves it, both in preloadFighter and
 * in updataElementStatus. Loading a monster also writes its local skills into its roster record,
 * and the release later reads them from there, so the record must outlive the fighter.
 */
#include "Battle/Fighters/NBCollisionDetection.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "Data/TableParser.h"
#include "Protocol/HeroRecords.h"
#include "UI/Build.h"
#include "engine/Audio.h"
#include "vlengine/VLAsyncLoadImage.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

namespace {

void preloadImage(const char* name) {
    if (const char* file = uiImagePath(name)) VLPreLoadImage::addImage(file);
}

// The key is a monster type or a player's look; most have no portrait.
void preloadPlotDialogueByIdType(unsigned key) {
    // A key that isn't listed loads nothing: 401801 brings 5000010.pn, 401802 no image at all.
    constexpr std::pair<unsigned, const char*> kPortraits[] = {
        {111010, "5000020.pn"}, {121010, "5000018.pn"}, {131010, "5000019.pn"},
        {141010, "5000017.pn"}, {401501, "6000007.pn"}, {401801, "5000010.pn"},
        {402001, "6000004.pn"}, {402101, "6000001.pn"}, {402501, "6000035.pn"}};
    for (const auto& [owner, image] : kPortraits)
        if (owner == key) preloadImage(image);
}

void preloadHeroPortrait() {
    if (const __SRV_USER_INFO__* hero = heroInfo()) preloadPlotDialogueByIdType(hero->dwLookFace);
}

// The sounds are numbered without gaps, so the first missing one ends the list.
void forEachFightSound(void (engine::Audio::*action)(const char*)) {
    // Loading and unloading share this walk, so both reach the same files. If sounds 1 to 12
    // exist, number 13 is reported as missing and ends it.
    constexpr int kLastSound = 99;
    for (int number = 1; number <= kLastSound; ++number) {
        const VLString path = "common/fightSoundEffect/" + VLString(number) + ".wav";
        const VLString* file = VLPath::getResourceFile(nullptr, path.c_str());
        if (!file) return reportMissingFile(path.c_str());
        (engine::Audio::audio().*action)(file->c_str());
    }
}

}  // namespace

// Gives null for a record that is neither player, pet nor monster, and callers must check for
// that. It doesn't hand out m_pMAiAnis, which preloadMAiNBAnimation fills directly.
AnimationCache* NewBattleMessage::cacheOf(const Record& record) {
    if (record.isPlayer()) return &m_pFightAnis;
    if (record.isPet()) return &m_pEudAnis;
    return record.isMonster() ? &m_pMonsterAnis : nullptr;
}

void NewBattleMessage::preloadNBAnimation(const Record& record, AnimationCache& cache, bool countUse) {
    NBCollisionDetection::getSingleton();  // reads the hit-area file, for which the first blow would wait
    for (const unsigned skill : record.vecMagics) cache.preloadSkill(skill, countUse, m_bSmallMemory);
    cache.preloadHurtNBAnimation(record.nLookface, countUse);
}

void NewBattleMessage::preloadMAiNBAnimation(const Record& record) {
    preloadNBAnimation(record, m_pMAiAnis, true);
}

void NewBattleMessage::preloadFighter(unsigned id) {
    // This points into the roster and is no copy, because preloadLocalSkill adds to the record.
    Record* record = battle_.roster.find(id);
    AnimationCache* cache = record ? cacheOf(*record) : nullptr;
    if (!cache) return;
    preloadNBAnimation(*record, *cache, true);
    if (!record->isMonster()) return;
    cache->preloadSkill(record->idDeadMagic, true, m_bSmallMemory);
    preloadLocalSkill(*record);
}

void NewBattleMessage::preloadLocalSkill(Record& monster) {
    const stuMonsterMagic row = TableParser::getSingleton()->getMonsterMagic(monster.idType);
    for (const unsigned skill :
         {row.magic1, row.magic2, row.magic3, row.magic4, row.magic5, row.magic6, row.magic7, row.magic8}) {
        // The first 0 ends the row: with 5, 8, 0, 9 only 5 and 8 are loaded. Skills are appended
        // without a look for duplicates, so a second call for the same monster would list and
        // count them twice.
        if (skill == 0) return;
        monster.vecLocalMagics.push_back(skill);
        m_pMonsterAnis.preloadSkill(skill, true, m_bSmallMemory);
    }
}

bool NewBattleMessage::updataElementStatus(const Record& record) {
    AnimationCache* cache = cacheOf(record);
    if (!cache) return false;

    // The results are joined with |=, which still makes every call. With || the first release
    // would keep the later skills from being updated.
    bool released = false;
    for (const unsigned skill : record.vecMagics) released |= cache->updataSingleSkill(skill);
    for (const unsigned skill : {record.idUpMagic, record.idDeadMagic})
        released |= cache->updataSingleSkill(skill);
    for (const unsigned skill : record.vecLocalMagics) released |= cache->updataSingleSkill(skill);
    // The call stands on the left for the same reason: behind a true value it would be skipped.
    return cache->updataHurtAnimation(record.nLookface) || released;
}

void NewBattleMessage::clearAnimations() {
    for (AnimationCache* cache : {&m_pFightAnis, &m_pMonsterAnis, &m_pEudAnis, &m_pMAiAnis}) cache->clear();
}

void NewBattleMessage::preloadPlotDialogue() {
    // With this switch off, no portrait is loaded ahead, not even the hero's.
    if (!PreloadAllMonster) return;
    for (const auto& [type, monster] : battle_.monsters.m_mapMonsterType) preloadPlotDialogueByIdType(type);
    preloadHeroPortrait();
}

void NewBattleMessage::preloadPlotDialogueLvBu() {
    if (!PreloadAllMonster) return;
    preloadImage("PlotPhoto/6000005.pn");
    preloadHeroPortrait();
}

void NewBattleMessage::clearPlotDialogue() {
    VLPreLoadImage::clearImages();
}

void NewBattleMessage::preloadFightSound() {
    forEachFightSound(&engine::Audio::preloadEffect);
}

void NewBattleMessage::unloadFightSound() {
    forEachFightSound(&engine::Audio::unloadEffect);
}
