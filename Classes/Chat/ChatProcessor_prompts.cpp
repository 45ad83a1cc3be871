/*
 * Shows icons for waiting prompts in the main screen's button row and opens a prompt when its icon
 * is clicked. An icon's tag is its index in prompts_, so whatever changes that list must call
 * refreshPromptInfo afterwards, or icons would point at the wrong prompts.
 */
#include "Chat/ChatProcessor.h"
#include "Core/ScriptCalls.h"
#include "DesignUnits.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MainInterface.h"
#include "Scenes/MapFunctions.h"
#include "UI/Build.h"
#include "UI/Messages.h"
#include "VLButton.h"

#include <algorithm>
#include <cmath>
#include <utility>

using namespace VLEngine;

namespace {

// Parked questions and prompt icons share these places.
constexpr int kPlaceCount = 5;
// Buttons of the scripts that have no place on tribe-war and drill maps.
constexpr int kTownOnlyTags[] = {185862, 185863};

const char* iconOf(int type) {
    switch (type) {
        case TALK_FLOWER_PROMPT:
            return "img/img5043.png";
        case TALK_LETTER_PROMPT:
            return "img/img5042.png";
        default:
            return "img/new00641.png";
    }
}

}  // namespace

void ChatProcessor::refreshPromptInfo() {
    GameCommonMsgRecive::getSingleton()->showMainScreenMailer();
}

void ChatProcessor::showPromptInfo(int usedPlaces) {
    VLNode* screen = mainInterface();
    if (!screen) return;
    const GameCommonMsgRecive* map = GameCommonMsgRecive::getSingleton();
    const bool isTribeWar = map->getIsPvpTribeWarMap();
    // Both kinds of map lose the town buttons, but only a tribe war hides the row as well.
    if (isTribeWar || map->getIsKfYanWuMap())
        for (const int tag : kTownOnlyTags) screen->removeChildByTag(tag, true);
    VLNode* row = map->getMainBtnNode();
    row->setIsVisible(!isTribeWar);
    if (isTribeWar) return;

    // The row has just been rebuilt, and holds only the buttons of parked questions. The icons follow them.
    const int count = std::clamp(kPlaceCount - usedPlaces, 0, static_cast<int>(prompts_.size()));
    // Starting at the row's present width puts the first icon to the right of the buttons already
    // there.
    float x = row->getContentSize().width;
    engine::Size rowSize;
    // With 3 places used and 4 prompts, two icons are made and the other prompts wait in the list.
    // More than 5 used places give none.
    for (int place = 0; place < count; ++place) {
        VLButton* icon = VLButton::button();
        row->addChild(icon, 0, place);
        icon->setPosition(x, 0);
        icon->setSelectorOnButtonClicked({this, &ChatProcessor::onPromptInfoClick});
        icon->setTitle(uiImagePath(iconOf(prompts_[place].usType)));
        const float width = std::trunc(icon->getContentSize().width);
        x += width + 10 * uiScale().x;
        rowSize = {rowSize.width + width + std::trunc(5 * uiScale().x),
                   std::trunc(icon->getContentSize().height)};
    }
    // The size is in points already, so on large displays the row stands left of the middle.
    setNodeContentSize(row, rowSize);
}

void ChatProcessor::onPromptInfoClick(VLNode* icon) {
    const int place = icon->getTag();
    if (place >= 0 && std::cmp_less(place, prompts_.size())) {
        // A copy is needed, since erasing destroys this element and moves the later ones down.
        const __SRV_MSG_INFO__ prompt = prompts_[place];
        prompts_.erase(prompts_.begin() + place);
        showConfirmationWindow(prompt.szContent.c_str(), WIN_YES, {});
        if (prompt.usType == TALK_FLOWER_PROMPT) callScript("showSendFlowSuccessAnimation");
    }
    // Runs for a tag out of range too, so an icon without a prompt doesn't stay.
    refreshPromptInfo();
}

void ChatProcessor::clearPromptInfoInTribeWarField() {
    prompts_.clear();
    refreshPromptInfo();
}
