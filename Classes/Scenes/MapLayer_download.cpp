// Downloads during play.

#include "Core/SceneFunctions.h"
#include "Data/LanguageTextParser.h"
#include "MapObjects/Hero.h"
#include "Scenes/MapLayer.h"
#include "UI/Messages.h"
#include "engine/NotBuilt.h"

void MapLayer::showChangeFileConfirmationWin() {
    showConfirmationWindow(languageText("str9363"), WIN_YES, {this, &MapLayer::upDownloadChangeFile});
}

void MapLayer::upDownloadChangeFile(VLEngine::VLNode* question) {
    NOT_BUILT("a call from the map into another area");
}

void MapLayer::upDownloadStar(VLEngine::VLNode* question) {
    Hero::getSingleton()->saveLevelFile();
    NOT_BUILT("a call from the map into another area");
}
