/*
 * Computes a digest for each file named in a list while the tables load, and later sends the
 * digests in the order of that list. Without the list there is a single digest "0", so a report
 * still goes out.
 */
#include "Core/Digest.h"
#include "Core/Send.h"
#include "Data/TableFile.h"
#include "Data/TableParser.h"
#include "vlengine/VLPath.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr int kReport = 3;
constexpr std::size_t kMaxInPacket = 6;

}  // namespace

void TableParser::parseCheckFile() {
    const VLString* list = VLPath::getResourceFile(nullptr, "common/table/itemtypeEx.ini");
    if (!list) {
        content_.digests = {"0"};
        return;
    }
    // A missing file keeps its place with an empty digest.
    forEachLine(readTableFile(list->c_str()), [this](std::string_view name) {
        // The name is a view into the list's text and has no terminator of its own, hence the
        // copy.
        const VLString* path = VLPath::getResourceFile(nullptr, VLString(name).c_str());
        content_.digests.push_back(path ? VLMD5_getFileMd5(path->c_str(), false).str() : "");
    });
}

void TableParser::sendCheckMD5Info() const {
    const std::vector<std::string>& digests = content_.digests;
    // Fourteen digests go out as messages of 6, 6 and 2. Their numbers start at 1 and run on
    // across messages, so the last two are 13 and 14.
    for (std::size_t first = 0; first < digests.size(); first += kMaxInPacket) {
        const std::size_t end = std::min(first + kMaxInPacket, digests.size());
        VLDataTransStream message(_MSG_FILE_CHECK);
        message.writeShort(kReport).writeByte(static_cast<int>(end - first));
        for (std::size_t i = first; i < end; ++i)
            message.writeInt(static_cast<int>(i) + 1).writeString(digests[i]);
        send(message);
    }
}
