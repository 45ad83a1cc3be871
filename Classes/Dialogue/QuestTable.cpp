/*
 * Parses the quest table line by line: each row is split at "|" and its columns are poured into a
 * record in a fixed order.
 */
#include "Dialogue/QuestTable.h"

#include "Data/TextLines.h"

#include <utility>

using VLEngine::VLString;

namespace {

// Hands out the columns of a row from left to right.
class ColumnReader {
public:
    explicit ColumnReader(std::string_view row) : columns_(VLString(row).split("|")) {}
    // The comma fold reads the fields strictly from left to right, which keeps next_ in step with
    // the arguments.
    void operator()(auto&... fields) { (read(fields), ...); }

private:
    // Indexing the map yields an empty text for a missing column, so short rows are harmless here.
    void read(VLString& field) { field = columns_[next_++]; }
    void read(std::integral auto& field) {
        field = static_cast<std::remove_reference_t<decltype(field)>>(columns_[next_++].toInt64());
    }
    template <class T, std::size_t Count>
    void read(std::array<T, Count>& fields) {
        for (T& field : fields) read(field);
    }

    std::map<int, VLString> columns_;
    int next_ = 0;
};

__stuQuestInfo__ readQuest(std::string_view row) {
    __stuQuestInfo__ q;
    // The arguments must follow the column order. Arrays take several columns: the prerequisites
    // fill columns 7 to 10, and a whole row has 25.
    ColumnReader{row}(q.id, q.family, q.completionIndex, q.name, q.minLevel, q.maxLevel, q.prerequisites,
                      q.acceptNpc, q.handInNpc, q.acceptText, q.goalText, q.progressText, q.completionText,
                      q.serverValues, q.moneyReward, q.expReward, q.acceptOption, q.handInOption);
    return q;
}

}  // namespace

QuestTable readQuestTable(std::string_view text) {
    QuestTable table;
    bool isHeader = true;
    bool hasEnded = false;
    forEachLine(text, [&](std::string_view line) {
        if (std::exchange(isHeader, false)) return;
        hasEnded = hasEnded || line.empty();
        if (hasEnded) return;
        const __stuQuestInfo__ quest = readQuest(line);
        table.try_emplace(quest.id, quest);
    });
    return table;
}
