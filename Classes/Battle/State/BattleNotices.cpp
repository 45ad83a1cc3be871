/*
 * Three helpers that share no data. The question box is added to the battle manager here, and its
 * tag there is what keeps a second one away. The award's text and the offline notice are only
 * built and returned, so showing them is up to the caller.
 */
#include "Battle/State/BattleNotices.h"

#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "MapObjects/Titles.h"
#include "Protocol/BattleReports.h"
#include "Protocol/MapSet.h"
#include "Protocol/WindowTags.h"
#include "UI/Build.h"
#include "VLDragNode.h"
#include "engine/Director.h"

#include <climits>

using namespace VLEngine;

bool showAutoCloseConfirmationWindow(const char* text, int seconds, int windowType,
                                     const MessageWindow::Callback& answered) {
    NBManager* manager = battleManager();
    // The box that hangs under the tag is itself the mark that a question is open. On a refusal
    // the callback isn't stored, so the caller has to act on false itself.
    if (!isInGame() || isOn(kTownMaps) || !manager || manager->getChildByTag(kQuestionTag)) return false;

    auto* window = engine::make<MessageWindow>();
    if (!window) return false;
    window->setWindowType(windowType);
    window->setContent(text);
    window->setAutoCloseTime(seconds);
    window->setReturnSelector(answered);
    window->setCloseBtnVisible(false);
    centerOnScreen(window);
    // The highest possible order draws the box above the manager's other children.
    manager->addChild(window, INT_MAX, kQuestionTag);
    return true;
}

VLString awardList(const BattleAward& award) {
    // The eighth amount is paid in two currencies.
    constexpr std::pair<int, const char*> kUnits[] = {
        {0, "str9179"}, {1, "str9180"}, {2, "str9181"}, {3, "str9182"}, {4, "str9183"}, {5, "str9184"},
        {6, "str9185"}, {7, "str9186"}, {7, "str9193"}, {8, "str9187"}, {9, "str9188"}};
    // Extras of other kinds are left out of the text.
    constexpr int kListedExtraKind = 101;

    VLString list;
    // The separator goes in front of each entry but the first, so none is left at the end. Amounts
    // of 5 at index 0 and 3 at index 2 give 5 with str9179, the separator, then 3 with str9181.
    const auto append = [&list](int amount, const char* unitKey) {
        if (!list.isEmpty()) list += languageText("str9190");
        list += VLString(amount) + languageText(unitKey);
    };
    // The entries follow the order of the table, and amounts of zero or less are skipped.
    for (const auto& [index, key] : kUnits)
        if (award.amounts[index] > 0) append(award.amounts[index], key);
    for (const BattleAward::Extra& extra : award.extras)
        if (extra.kind == kListedExtraKind) append(extra.amount, "str9191");
    // An id of 0 means that the table has no such item, and then the award names none.
    if (const stuItemtype item = TableParser::getSingleton()->getItemInfoByKey(award.itemType);
        item.id != 0) {
        append(award.itemCount, "str2008");
        // Added directly and not through append, because the name belongs to the count before it
        // and takes no separator.
        list += item.name;
    }
    return list;
}

VLNode* makeOfflineNotice(const FighterOut& fighter) {
    constexpr std::size_t kMaxTeamBytes = 126;
    constexpr float kFontSize = 15;
    constexpr engine::Color kRed{255, 0, 0, 255};

    VLDragNode* notice = VLDragNode::node();
    const engine::Size window = engine::director()->windowSize();
    notice->setAnchorPoint(kMiddleLeft);
    // The anchor is the middle of the left edge, so the notice begins at a twentieth of the
    // window's width, halfway up.
    notice->setPosition({window.width * 0.05F, window.height / 2});
    notice->setContentSize({210, 30});
    notice->setFrameType(EnumFrameTypeListNormal);
    notice->setFrameVisibled(false);
    notice->setDragEnabled(false);

    const VLString team = serverLabel(fighter.serverCode) + languageText("strcf034") + fighter.team;
    // The limit covers the server's label and the caption as well as the team's name. The
    // fighter's name isn't cut.
    const std::pair<VLString, engine::Color> parts[] = {{cutText(team, kMaxTeamBytes), kRed},
                                                        {languageText("str6078"), engine::kWhite},
                                                        {fighter.name, kRed},
                                                        {languageText("strywl00047"), engine::kWhite}};
    engine::Point position{4, 10};
    for (const auto& [text, color] : parts)
        position.x +=
            getNodeContentSize(addLabel(notice, text.c_str(), kFontSize, {position, kMiddleLeft}, color))
                .width;
    return notice;
}
