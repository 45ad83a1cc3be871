#pragma once

#include "Scenes/Login/LoginPage.h"
#include "Scenes/Login/ServerPages.h"
#include "UI/menuList.h"
#include "VLListBox.h"

// Lets the player choose a game server from the last list and, where it has several, a line. The choice is
// saved and logs in.
class ServerListController : public LoginPage, public VLEngine::VLListBoxDelegate, public StringListDelegate {
public:
    // Returns false without any server.
    bool init();
    void onPushEnded() override;
    void onBackToSelf() override;

    void onListBoxItemSelected(VLEngine::VLListBox* list, VLEngine::VLNode* item, unsigned index) override;
    void onListBoxItemUnSelected(VLEngine::VLListBox* list, VLEngine::VLNode* item, unsigned index) override;
    void onStringListSelected(menuList* menu, int index, const char* text) override;

private:
    void addServerPanel();
    bool addTabs();
    VLEngine::VLButton* addServerButton(VLEngine::VLNode* parent, const Placement& placement);
    void addRecentServer();
    void setUpCloseButton();
    bool setUpBackgroundAndTitle();

    void initServerList(std::size_t page);
    const __NEWSERVER_INFO__& recentServer() const;
    void showLines();

    void OnClickNewServer(VLEngine::VLButton* button);

    void saveChoice(int line);
    void enterChosenServer(int line);

    std::vector<__NEWSERVER_INFO__> servers_;  // never empty
    std::vector<ServerPage> pages_;
    std::size_t page_ = 0;
    __NEWSERVER_INFO__ recent_;  // as its button shows it; a choice whose login fails changes the saved one
    __NEWSERVER_INFO__ chosen_;
    // Not looked up by its tag, which a node of the layout may have too.
    engine::Weak<VLEngine::VLNode> panel_;
    engine::Weak<VLEngine::VLNode> lineWindow_;
};
