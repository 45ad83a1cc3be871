// The end of the update: the scripts run, the game's singletons come to life, and the login scene opens.
#include "Bridge/InstallerRecord.h"
#include "Bridge/StartSteps.h"
#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Data/NewTableParser.h"
#include "Data/TableParser.h"
#include "Data/TextLines.h"
#include "Scenes/Login/LoginSystemScene.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "Update/UpdateProcessor.h"
#include "Update/UpdateWindowControllor.h"
#include "engine/Director.h"
#include "engine/LuaEngine.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

namespace {

constexpr std::size_t kMinScriptNameLength = 4;

// Returns null, and reports the file, when it is missing.
const VLString* findScriptFile(const VLString& name) {
    const VLString relative = VLString("common/lua/") + name;
    const VLString* path = VLPath::getResourceFile(nullptr, relative.c_str());
    if (!path) reportMissingFile(relative.c_str());
    return path;
}

}  // namespace

void UpdateProcessor::updateCompleted() {
    // A running game points into the tables that are dropped below.
    if (isDuringPlay()) return closeUpdateInGame();

    if (auto* window = UpdateWindowControllor::current()) window->toggleSlideshow();
    report(StartStep::UpdateEnding);
    saveErrorMsgToBuffer(UpdateReport::Ending);
    saveErrorMsgToBuffer(UpdateReport::HandingOverInstaller);
    upDateApk();
    report(StartStep::InstallerHandedOver);

    // These parsers may hold tables and texts from before the update, so they are dropped before
    // the scripts run and initialization() follows. Moving this below loadLua() could let new
    // scripts meet old data.
    TableParser::purgeSingleton();
    NewTableParser::purgeSingleton();
    LanguageTextParser::purgeSingleton();
    loadLua();
    initialization();
    reloadAniConfig();
    report(StartStep::GameInitialized);

    http_ = nullptr;
    disconnect();
    openLoginScene();
}

bool UpdateProcessor::isDuringPlay() const {
    return duringPlay_ || isInGame();
}

void UpdateProcessor::closeUpdateInGame() {
    // Both flags must be cleared here. If duringPlay_ stayed set, isDuringPlay() would hold for
    // the next update before a login too, and updateCompleted() would end here instead of opening
    // the login scene.
    duringPlay_ = false;
    isInGamePackage_ = false;
    // The player may have left the map or the scene meanwhile, so both are looked up anew and may
    // be missing.
    if (MapLayer* map = getMapLayer()) map->setIsUpdata(false);
    if (VLNode* ui = runningUINode()) {
        ui->removeChildByTag(UpdateWindowControllor::kTag, true);
        ui->removeChildByTag(UpdateWindowControllor::kFrameTag, true);
    }
}

// Runs the scripts named line by line in luacfg_res.ini. A script that is missing is reported and
// passed over, and the others still run; without the list or a script engine nothing runs.
void UpdateProcessor::loadLua() {
    const VLString* list = findScriptFile("luacfg_res.ini");
    if (!list || !engine::scripts()) return;
    forEachLine(readText(list->c_str()), [](std::string_view name) {
        // Skips blank lines and remnants: "a.b" has three characters and is ignored, while a name
        // of four is looked up.
        if (name.size() < kMinScriptNameLength) return;
        if (const VLString* path = findScriptFile(name)) engine::scripts()->runFile(path->c_str());
    });
}

// Unlike updateCompleted(), this keeps the data tables and skips initialization(). Only the texts
// are dropped, and the client and unzipper are released before the scene changes.
void UpdateProcessor::setPreLoadingOk(bool isOver) {
    isPreloadingOver_ = isOver;
    saveErrorMsgToBuffer(UpdateReport::Preloaded);
    LanguageTextParser::purgeSingleton();
    http_ = nullptr;
    zip_ = nullptr;
    disconnect();
    openLoginScene();
}

void UpdateProcessor::openLoginScene() {
    LoginSystemScene* scene = LoginSystemScene::scene();
    // When the scene can't be made, the current one stays and the failure is recorded.
    if (scene) engine::director()->replaceScene(scene);
    saveErrorMsgToBuffer(scene ? UpdateReport::AllWell : UpdateReport::LoginSceneFailed);
}
