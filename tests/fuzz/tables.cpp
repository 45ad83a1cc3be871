#include "Data/NewTableParser.h"
#include "Data/TableFile.h"

#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <string>

// Reading files needs the rest of the game. The rows here come from memory.
std::string readTableFile(const char*) {
    std::abort();
}

// Any bytes as the rows of each battle table, whose records are built at once.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    NewTableParser tables;
    for (int type = 0; type <= static_cast<int>(ENewTableType::EudTemplate); ++type)
        forEachRow(text, [&](const TableRow& row) { tables.parse(static_cast<ENewTableType>(type), row); });
    return 0;
}

// Some getters ask the running game, which a fuzz target doesn't have.
int damageNumberSize() {
    return 1;
}
int mapBeautyDamageRate() {
    return 0;
}
int mapBeautyDamageScale() {
    return 0;
}
