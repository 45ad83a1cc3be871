/*
 * Looks up arena AI rules, letting an entry from the server override the table's.
 */
#include "Battle/Fighters/CArenaUserAi.h"

#include "Data/TableParser.h"

__U_ARENA_AI__* CArenaUserAi::GetArenaAi(std::uint32_t id) {
    const auto found = entries_.find(id);
    return found != entries_.end() ? &found->second : TableParser::getSingleton()->getArenaAiByKey(id);
}
