#pragma once

#include "Data/TableText.h"
#include "support/Files.h"
#include "vlengine/VLPath.h"

#include <gtest/gtest.h>

#include <string>
#include <string_view>

// A world with just the files that a test writes.
class World : public testing::Test {
protected:
    World() {
        VLEngine::VLPath::setFolders(folder_.path().string(), folder_ / "files", "");
        folder_.write("common/srv.ini", R"("TableKey" = "0x5A")");
    }
    ~World() override { VLEngine::VLPath::setFolders("", "", ""); }

    void writeTable(const std::string& name, std::string rows) const {
        scramble(rows, 0x5A);
        folder_.write("common/table/" + name + ".ini", rows);
    }

    test::TemporaryFolder folder_;
};
