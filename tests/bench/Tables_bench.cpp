/*
 * Times the loading of table files and the look-up of records in them. World writes a table of
 * numbers to a temporary folder and keeps the same text in memory. The two loading benchmarks set
 * a parser against split, which merely cuts that text into columns. The last one compares look-ups
 * in 50000 rows with look-ups in 500.
 */
#include "Compare.h"

#include "Data/NewTableParser.h"
#include "Data/TableParser.h"
#include "vlengine/VLPath.h"

#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

namespace {

constexpr int kRows = 50000;
constexpr int kColumns = 20;

// A world with one table, which is not scrambled.
class World {
public:
    explicit World(int rows) {
        std::filesystem::create_directories(folder_ / "common");
        VLEngine::VLPath::setFolders("", "", folder_.string());
        // Keys run from 1 to rows without gaps, and lookUp relies on this.
        for (int row = 1; row <= rows; ++row) {
            text_ += std::to_string(row);
            for (int column = 1; column < kColumns; ++column)
                text_ += "|" + std::to_string(row * column % 10007);
            text_ += '\n';
        }
        // The stream is a temporary, so the file is complete and closed when this statement ends.
        std::ofstream(table(), std::ios::binary) << text_;
    }
    ~World() {
        engine::purgeAllSingletons();
        std::filesystem::remove_all(folder_);
    }

    std::string table() const { return folder_ / "table.ini"; }
    const std::string& text() const { return text_; }

private:
    // Named after the process, so two worlds in one process would share the folder, and the first
    // to go would delete it for both. Only one may exist at a time.
    std::filesystem::path folder_ =
        std::filesystem::temp_directory_path() / ("tables-" + std::to_string(getpid()));
    std::string text_;
};

// The pieces point into the text, which must outlive them. A piece counts only once its separator
// is found, so "1|5\n" gives "1" and "5", but an end without a line break would be left out.
void split(std::string_view text, std::vector<std::string_view>& columns) {
    columns.clear();
    std::size_t start = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '|' && text[i] != '\n') continue;
        columns.push_back(text.substr(start, i - start));
        start = i + 1;
    }
}

void loadTable(benchmark::State& state) {
    const World world(kRows);
    std::vector<std::string_view> columns;
    bench::compare(
        state, [&] { TableParser().parse(world.table().c_str(), TABLE::itemtype); },
        [&] { split(world.text(), columns); }, 3);
}
BENCHMARK(loadTable)->UseManualTime()->Unit(benchmark::kMillisecond);

// Battles want their records ready, so these are built with the table.
void loadBattleTable(benchmark::State& state) {
    const World world(kRows);
    std::vector<std::string_view> columns;
    bench::compare(
        state, [&] { NewTableParser().parse(ENewTableType::MagicType, world.table().c_str()); },
        [&] { split(world.text(), columns); }, 10);
}
BENCHMARK(loadBattleTable)->UseManualTime()->Unit(benchmark::kMillisecond);

void lookUp(const TableParser& tables, int rows) {
    constexpr int kLookUps = 1000;
    // Jumps about the table instead of walking it in order: look-up 7 asks for 55433 % 50000 + 1 =
    // 5434. The step shares no factor with either row count, so the large table gets 1000
    // different keys and the small one each of its 500 keys twice.
    constexpr int kStep = 7919;
    for (int i = 0; i < kLookUps; ++i)
        benchmark::DoNotOptimize(tables.getItemInfoByKey(static_cast<unsigned>(i * kStep % rows + 1)));
}

// A large table may miss the processor's caches, but not more.
void lookUpInALargeTable(benchmark::State& state) {
    constexpr int kFewRows = 500;
    TableParser large;
    TableParser small;
    {
        // The inner block removes this world before the next one is written to the same path.
        const World world(kRows);
        large.parse(world.table().c_str(), TABLE::itemtype);
    }
    {
        const World world(kFewRows);
        small.parse(world.table().c_str(), TABLE::itemtype);
    }
    bench::compare(
        state, [&] { lookUp(large, kRows); }, [&] { lookUp(small, kFewRows); }, 2);
}
BENCHMARK(lookUpInALargeTable)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
