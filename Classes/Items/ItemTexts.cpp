/*
 * Builds short pieces of text from language keys and asks the scripts about made treasures. Pieces
 * that don't apply come back empty, so callers can append them without a test.
 */
#include "Items/ItemTexts.h"

#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Data/LanguageTextParser.h"
#include "Items/ItemProcessor.h"
#include "UI/Icons.h"

using VLEngine::VLString;

namespace {

// The script answers with the player's stage in the last digit, and above it a bit for each treasure of that
// stage.
bool isTreasureMade(unsigned scroll) {
    constexpr int kScrollsPerStage = 12;
    constexpr std::array kStages{2, 3, 4, 1};
    LuaReCall::getSingleton()->reCall();
    callScript("treasure_treasureIsMake");
    const int answer = LuaReCall::getSingleton()->getnID();
    // The index must stay below 48, as kStages has four entries. Index 14 gives stage 3 and bit 2,
    // so the answer 43 means made: its stage is 3, and 4 has bit 2 set. An answer with a later
    // stage also counts as made.
    const auto index = static_cast<std::size_t>(scroll - kTreasureScrollTypes.first);
    const int stage = kStages[index / kScrollsPerStage];
    if (answer % 10 != stage) return answer % 10 > stage;
    return (answer / 10 >> index % kScrollsPerStage & 1) != 0;
}

}  // namespace

VLString professionName(int profession) {
    const char* key = professionKey(profession);
    return key ? languageText(key) : "";
}

VLString levelRequirement(int level) {
    return level > 0 ? VLString(languageText("str8120")) + level + languageText("str2042") : "";
}

VLString ownedScrollsLine(unsigned type) {
    const int count = ItemProcessor::getSingleton()->getItemQuantityWithTypeID(type);
    return VLString(languageText("str0483")) + count + languageText("str0484") + "__";
}

VLString treasureMadeLine(unsigned type) {
    // The range test comes first, so the script isn't run for other types.
    return kTreasureScrollTypes.contains(type) && isTreasureMade(type)
               ? VLString(languageText("str6305")) + "__"
               : "";
}
