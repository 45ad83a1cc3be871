/*
 * Receives map data messages, saves a window package as a zip file and has ScriptRequest open it
 * from there.
 */
#include "ScriptSupport/FileTransport.h"

#include "Core/Send.h"
#include "Protocol/UiPackage.h"
#include "ScriptSupport/ScriptRequest.h"
#include "engine/Device.h"
#include "vlengine/VLMessageCenter.h"
#include "vlengine/VLPath.h"

#include <fmt/format.h>

using namespace VLEngine;

void FileTransport::onSingletonCreated() {
    VLMessageCenter::getSingleton()->registCommand(_MSG_MAPDATA, {this, &FileTransport::doTransFile});
}

void FileTransport::doTransFile(VLDataTransStream& message) {
    // Comes before the checks, so that the wait also ends for other commands and unreadable
    // packages.
    endWaiting();
    if (static_cast<MapDataCommand>(message.readByte()) != MapDataCommand::UiPackage) return;
    const auto package = readRecord<UiPackage>(message);
    if (!package) return;
    const std::string path = fmt::format("ui/{}.zip", package->window);
    // Parsing starts only once the archive is saved; window 1007 goes to ui/1007.zip.
    if (VLPath::savePackage(path.c_str(), std::as_bytes(std::span(package->archive))))
        ScriptRequest::getSingleton()->parseUi(package->window);
    else
        engine::messageBox("file trans error!", "error");
}
