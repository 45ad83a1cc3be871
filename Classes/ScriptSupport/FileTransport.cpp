#include "ScriptSupport/FileTransport.h"

#include "Core/Send.h"
#include "Protocol/MessageIds.h"
#include "ScriptSupport/ScriptRequest.h"
#include "engine/Device.h"
#include "vlengine/VLMessageCenter.h"
#include "vlengine/VLPath.h"

#include <fmt/format.h>

using namespace VLEngine;

namespace {

constexpr int kUiPackage = 45;

}  // namespace

void FileTransport::onSingletonCreated() {
    VLMessageCenter::getSingleton()->registCommand(_MSG_MAPDATA, {this, &FileTransport::doTransFile});
}

// The message holds a sub-command byte, the window's id, an unused 16-bit number, and the package.
void FileTransport::doTransFile(VLDataTransStream& message) {
    endWaiting();
    if (message.readByte() != kUiPackage) return;
    const int id = message.readInt();
    message.readShort();
    const std::vector<std::byte> package = message.readData();
    if (message.hasFailed()) return;
    if (VLPath::savePackage(fmt::format("ui/{}.zip", id).c_str(), package))
        ScriptRequest::getSingleton()->parseUi(id);
    else
        engine::messageBox("file trans error!", "error");
}
