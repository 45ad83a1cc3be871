/*
 * Lets the player choose a server and, where it has several, a line. init groups the servers into
 * pages, whose entries are indices into servers_, so that list must keep its order while the
 * window is open. Selecting a tab fills a fixed set of buttons with one page. A press on a button
 * stores the server in chosen_ and either enters it at once or opens the list of lines. Both ways
 * end in enterChosenServer, which saves the choice before it asks the account server for a normal
 * or a trial start.
 */
#include "Scenes/Login/ServerListController.h"

#include "Core/AppInfo.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Scenes/Login/LoginLogic.h"
#include "UI/Build.h"
#include "UI/FrameWindow.h"
#include "UI/Messages.h"
#include "UI/Palette.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr const char* kServerClosedKey = "str0222";

constexpr const char* kBackground = "1";
constexpr const char* kTitle = "3";
constexpr const char* kCloseButton = "2000";
constexpr int kPanelTag = 5;
constexpr int kTabsTag = 6;
// The buttons of a page are tagged from here on by their place, and OnClickNewServer subtracts
// this value to get the place back. The range must not reach kRecentServerTag, which the same
// handler tests for.
constexpr int kFirstServerTag = 50;
constexpr int kRecentServerTag = 1080;
// These tag the children of a server's button.
constexpr int kStatusTag = 1;
constexpr int kNameTag = 3;

// The choice of a line is built from two more layouts in the window's folder.
constexpr int kLineLayout = 100;
constexpr int kLinePanelLayout = 101;

constexpr const char* kTabImage = "2.0/server/new01101.png";
constexpr const char* kSelectedTabImage = "2.0/server/new01102.png";
constexpr float kFontSize = 13;

// Returns null for an unknown status.
const char* statusImage(ServerStatus status) {
    constexpr const char* kImages[] = {"2.0/server/new01097.png", "2.0/server/new01100.png",
                                       "2.0/server/new01099.png", "2.0/server/new01098.png"};
    // The images stand in the order of the ServerStatus values. The status may come from a file as
    // a raw byte, so it is checked; a negative value becomes huge in the cast and fails the test
    // too.
    const auto index = static_cast<std::size_t>(status);
    return index < std::size(kImages) ? uiImagePath(kImages[index]) : nullptr;
}

void showServer(VLNode* button, ServerStatus status, const VLString& name) {
    if (auto* image = childOf<VLImage>(button, kStatusTag)) image->setImage(statusImage(status));
    // setText looks up its target by a path, so the tag is turned into text: 3 becomes "3".
    setText(button, VLString(kNameTag).c_str(), name);
}

void showTab(VLNode* tab, const char* image) {
    if (auto* picture = dynamic_cast<VLImage*>(tab)) picture->setImage(uiImagePath(image));
}

}  // namespace

bool ServerListController::init() {
    servers_ = loginLogic().serverList().servers;
    // Later steps rely on a list that isn't empty: recentServer falls back to its first entry.
    if (servers_.empty() || !initPage(kServerListWindow)) return false;
    pages_ = serverPages(servers_, !hasBuildTag("_R5WB"));
    getWindow()->setBackgroundColor(Palette::windowRedTransparent());
    // The panel comes before the tabs, because initServerList does nothing while panel_ is null
    // and the first page would stay unfilled.
    addServerPanel();
    addRecentServer();
    setUpCloseButton();
    return addTabs() && setUpBackgroundAndTitle();
}

bool ServerListController::addTabs() {
    // Gives the list box its width, and also proves that the tab image can be loaded before the
    // loop uses it for each page.
    const VLImage* sample = VLImage::imageWithFile(uiImagePath(kTabImage));
    if (!sample) return false;
    VLListBox* tabs = VLListBox::boxWithWidthHeight(static_cast<unsigned>(sample->getContentSize().width),
                                                    static_cast<unsigned>(220 * uiScale().y));
    tabs->setDelegate(this);
    // The tag has to be set before a tab is selected. onListBoxItemSelected takes a list without
    // it for the list of lines and would enter a server.
    addWidget(getWindow(), tabs, {.position = {10, 270}, .anchor = kUpperLeft, .tag = kTabsTag});
    for (const ServerPage& page : pages_) {
        VLImage* tab = VLImage::imageWithFile(uiImagePath(kTabImage));
        addLabel(tab, page.label.c_str(), kFontSize, {.position = middleOf(tab)}, VLButton::kTitleColor);
        tabs->addItem(tab);
    }
    tabs->setSelectItem(0);
    return true;
}

void ServerListController::addServerPanel() {
    constexpr engine::Size kSize{370, 240};
    constexpr int kColumns = 2;
    // kMaxServers has to be a multiple of kColumns, or the places of the last row would not be
    // counted.
    constexpr int kRows = ServerPage::kMaxServers / kColumns;

    VLDragNode* panel = VLDragNode::node();
    panel_ = panel;
    setNodeContentSize(panel, kSize);
    panel->setFrameWithFile(uiImagePath("kernal/server.png"), uiImagePath("kernal/server.ini"));
    panel->setFrameVisibled(true);
    panel->setDragEnabled(false);
    addWidget(getWindow(), panel, {.position = {100, 40}, .anchor = kLowerLeft, .tag = kPanelTag});

    // The buttons are made once for all pages. initServerList later changes their contents and
    // hides those it doesn't need.
    for (int place = 0; place < ServerPage::kMaxServers; ++place) {
        VLButton* button = addServerButton(panel, {.anchor = kLowerLeft, .tag = kFirstServerTag + place});
        const engine::Size size = getNodeContentSize(button);
        // Spreads the free space evenly between the buttons and along the edges. Buttons 170 wide
        // leave 370 - 340 = 30, so each of the three gaps is 10 and the columns start at 10 and
        // 190.
        const engine::Point gap{(kSize.width - kColumns * size.width) / (kColumns + 1),
                                (kSize.height - kRows * size.height) / (kRows + 1)};
        const int column = place % kColumns;
        // Heights count from the bottom, but the places fill from the top: places 0 and 1 have all
        // other rows below them.
        const int rowsBelow = kRows - 1 - place / kColumns;
        setNodePostion(button, gap + engine::Point{static_cast<float>(column) * (size.width + gap.x),
                                                   static_cast<float>(rowsBelow) * (size.height + gap.y)});
    }
}

VLButton* ServerListController::addServerButton(VLNode* parent, const Placement& placement) {
    VLButton* button = VLButton::button();
    button->setBackgroundImage(uiImagePath("2.0/server/new01096.png"));
    button->setSelectorOnButtonClicked({this, &ServerListController::OnClickNewServer});
    addWidget(parent, button, placement);

    engine::Point position{8, getNodeContentSize(button).height / 2};
    // The closed status is only a start value that showServer replaces. Its image's width decides
    // where the name begins.
    VLImage* status = VLImage::imageWithFile(statusImage(ServerStatus::Closed));
    addWidget(button, status, {.position = position, .anchor = kMiddleLeft, .tag = kStatusTag});
    position.x += getNodeContentSize(status).width + 3;
    addLabel(button, "", kFontSize, {.position = position, .anchor = kMiddleLeft, .tag = kNameTag});
    return button;
}

void ServerListController::addRecentServer() {
    const engine::Point corner{25, screen().bottom() + 10};
    VLImage* caption =
        addImage(getWindow(), "2.0/server/new01103.png", {.position = corner, .anchor = kLowerLeft});
    // The button is placed by the caption's size, so without the caption there is no button
    // either.
    if (!caption) return;
    const engine::Size size = getNodeContentSize(caption);
    VLButton* button =
        addServerButton(getWindow(), {.position = corner + engine::Point{size.width + 5, size.height / 2},
                                      .anchor = kMiddleLeft,
                                      .tag = kRecentServerTag});
    button->setScale(0.8F);
    button->getChildByTag(kNameTag)->setScale(0.9F);

    recent_ = recentServer();
    VLString name = recent_.displayName;
    // A server without a display name gets a fixed text. Otherwise the line is added only if an
    // account is known, as the line belongs to that account's login record.
    if (name.isEmpty())
        name = languageText("strcf028");
    else if (!loginLogic().getLoginInfo().strAccName.isEmpty())
        name = nameWithLine(name);
    showServer(button, recent_.status, name);
}

// An exact name goes first, since the login name "s1" also occurs in the name of server "s11".
const __NEWSERVER_INFO__& ServerListController::recentServer() const {
    const VLString saved = loginLogic().getServerName();
    auto server = std::ranges::find_if(
        servers_, [&](const auto& entry) { return entry.displayName == saved || entry.loginName == saved; });
    // If no name matches exactly, a server is accepted whose login name occurs somewhere in the
    // saved text.
    if (server == servers_.end())
        server = std::ranges::find_if(
            servers_, [&](const auto& entry) { return saved.find(entry.loginName) != VLString::kNotFound; });
    return server == servers_.end() ? servers_.front() : *server;
}

void ServerListController::setUpCloseButton() {
    auto* button = find<VLButton>(kCloseButton);
    if (!button) return;
    button->setSelectorOnButtonClicked({this, &ServerListController::onCloseClicked});
    const char* title = uiImagePath("img/img7039.png");
    const char* background = uiImagePath("img/img7094.png");
    // The look changes only when both images exist. Otherwise the button keeps that of the layout,
    // and still closes the window.
    if (title && background) {
        button->setBackgroundImage(background);
        button->setSelectedImage(background);
        button->setTitle(title);
    }
    placeCornerButton(kCloseButton);
}

bool ServerListController::setUpBackgroundAndTitle() {
    setImage(kBackground, "2.0/begin/new00944.png");
    if (!stretchOverScreen(kBackground) || !placeTitle(kTitle)) return false;
    VLNode* title = find(kTitle);
    addImage(title, "2.0/begin/new00940.png",
             {.position = {getNodeContentSize(title).width / 2, 3}, .zOrder = -1});
    return true;
}

// Doesn't call the base version, since this page has no edit fields and never needs the resting
// position.
void ServerListController::onPushEnded() {
    getWindow()->setCloseButtonVisibled(false);
}

// Returning to this page doesn't show it again: it makes way for the login window.
void ServerListController::onBackToSelf() {
    removeWindowCtrl(this);
    loginLogic().showLoginWin();
}

void ServerListController::initServerList(std::size_t page) {
    // Only an index that passes this test reaches page_, which OnClickNewServer later uses without
    // a check of its own.
    if (!panel_ || page >= pages_.size()) return;
    page_ = page;
    const std::vector<int>& shown = pages_[page].servers;
    // Goes through all places and not just the used ones, so that a page of three servers hides
    // the buttons a fuller page has left behind.
    for (int place = 0; place < ServerPage::kMaxServers; ++place) {
        VLNode* button = panel_->getChildByTag(kFirstServerTag + place);
        if (!button) continue;
        button->setIsVisible(place < std::ssize(shown));
        if (!button->getIsVisible()) continue;
        const __NEWSERVER_INFO__& server = servers_[shown[place]];
        showServer(button, server.status, server.displayName);
    }
}

void ServerListController::onListBoxItemSelected(VLListBox* list, VLNode* item, unsigned index) {
    // This object is the delegate of both list boxes. In the list of lines, the index is the line
    // itself, counted from 0.
    if (list->getTag() != kTabsTag) return enterChosenServer(static_cast<int>(index));
    showTab(item, kSelectedTabImage);
    initServerList(index);
}

void ServerListController::onListBoxItemUnSelected(VLListBox* list, VLNode* item, unsigned /*index*/) {
    if (list->getTag() == kTabsTag) showTab(item, kTabImage);
}

void ServerListController::onStringListSelected(menuList* /*menu*/, int index, const char* /*text*/) {
    // Saves first, so that the platform's login already finds the chosen server and line in the
    // record.
    saveChoice(index);
    loginLogic().platformLoginMsg();
}

void ServerListController::OnClickNewServer(VLButton* button) {
    const std::vector<int>& shown = pages_[page_].servers;
    const int place = button->getTag() - kFirstServerTag;
    const bool isRecent = button->getTag() == kRecentServerTag;
    // The recent server's button has no place on the page, so only the others are checked against
    // the servers shown.
    if (!isRecent && (place < 0 || place >= std::ssize(shown))) return;
    const __NEWSERVER_INFO__& server = isRecent ? recent_ : servers_[shown[place]];
    if (server.status == ServerStatus::Closed) return showMessage(languageText(kServerClosedKey));

    // Has to be set before the branch below, as both ways read the server from chosen_.
    chosen_ = server;
    loginLogic().setIsOneLine(server.lineCount == 1);
    if (server.lineCount == 1)
        enterChosenServer(0);
    else
        showLines();
}

void ServerListController::showLines() {
    auto* panel = loadLayoutAs<VLDragNode>(kServerListWindow, kLinePanelLayout);
    auto* list = findWidget<VLListBox>(panel, "1");
    if (!list) return;
    panel->setFrameVisibled(true);
    list->removeAllItems();
    list->setDelegate(this);
    for (int line = 1; line <= chosen_.lineCount; ++line) {
        VLNode* item = loadLayout(kServerListWindow, kLineLayout);
        if (!item) break;
        setPanelFrame(item, EnumFrameTypeListNormal);
        ::setText(item, "1", chosen_.displayName);
        ::setText(item, "2", VLString(line) + languageText("str0002"));
        list->addItem(item);
    }

    FrameWindow* frame = FrameWindow::frameWnd();
    const engine::Size size = getNodeContentSize(panel);
    // The panel is centred in a frame 20 units larger each way, which leaves a margin of 10 on
    // every side.
    setNodeContentSize(frame, {size.width + 20, size.height + 20});
    addWidget(frame, panel, {.position = middleOf(frame)});
    addWidget(getWindow(), frame, {.position = layoutSize().middle()});
    lineWindow_ = frame;
}

void ServerListController::saveChoice(int line) {
    // This is a reference to LoginLogic's own record, so the changes take effect there even before
    // the save.
    st_UserLoginInfo& record = loginLogic().currentOrSavedLogin();
    record.strServerName = chosen_.loginName;
    record.nLine = line;
    loginLogic().saveUserLoginInfo(record);
    // The record holds the login name, while this call gets the display name. recentServer accepts
    // either.
    loginLogic().saveServerName(chosen_.displayName.c_str());
}

void ServerListController::enterChosenServer(int line) {
    saveChoice(line);
    // With a known account the game starts under it, and this window is left as it is. Without
    // one, the player gets a trial game.
    if (!loginLogic().getLoginInfo().strAccName.isEmpty())
        return loginLogic().sendMsgToAccountServer(OperationStartGame);
    if (lineWindow_) {
        lineWindow_->removeSelfFromParentAndCleanup();
        // The page may be gone after this call, so the code that follows must not touch its
        // members.
        removeWindowCtrl(this);
    }
    loginLogic().sendMsgToAccountServer(OperationPlayerTryGame);
}
