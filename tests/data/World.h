/*
 * Gives a test its own resource folder, with tables scrambled as the parser expects them, and
 * resets the global paths when the test ends.
 */
#pragma once

#include "Data/TableText.h"
#include "support/Files.h"
#include "vlengine/VLPath.h"

#include <string>
#include <string_view>

// A world with just the files that a test writes.
class World {
public:
    World() {
        VLEngine::VLPath::setFolders(folder_.path().string(), folder_ / "files", "");
        folder_.write("common/srv.ini", R"("TableKey" = "0x5A")");
    }
    ~World() { VLEngine::VLPath::setFolders("", "", ""); }

    void writeTable(const std::string& name, std::string rows) const {
        // The key must equal the TableKey that the constructor writes.
        scramble(rows, 0x5A);
        folder_.write("common/table/" + name + ".ini", rows);
    }

protected:
    test::TemporaryFolder folder_;
};
