#pragma once

#include "Items/DragExchange.h"
#include "VLListBox.h"
#include "VLPageScrollBox.h"

namespace VLEngine {
class VLButton;
}
class RoleInfoNode;
class WingsPage;

// The main content of the role window: the bag on the right, and on the left either the roles' pages or their
// wings. A script makes the list of roles beside them. List, role pages and wings pages always show the same
// role, and a partner's page is filled only when it first comes into view.
class RoleAndBagNode : public VLEngine::VLNode,
                       public DragExchange,
                       public VLEngine::VLPageScrollBoxDelegate,
                       public VLEngine::VLListBoxDelegate {
public:
    static constexpr int kTag = 9999;
    enum View { kRoleView, kWingsView };

    static VLEngine::VLRuntimeClass classRoleAndBagNode;
    VLEngine::VLRuntimeClass* getRuntimeClass() const override { return &classRoleAndBagNode; }

    // The first view is built when the panel enters the stage.
    static RoleAndBagNode* newRoleAndBagNode(View firstView) {
        return engine::make<RoleAndBagNode>(firstView);
    }
    using VLNode::init;
    bool init(View firstView);
    void onEnter() override;

    // Shows the bag with one of the views, and builds what is missing.
    void showView(View view);
    View shownView() const { return view_; }
    // Hides the role pages and their buttons, to make room for the life data, or shows them again.
    void setRolePagesVisible(bool visible);
    void refreshRoleBaseInfo();
    // Builds the role pages again, for a party that has changed.
    void refreshPageScroll();
    void changeBagBtn();
    void setText(const char* text);

    // The role on a page of a view; 0 when there is none. The wings view always gives that of its current
    // page.
    static constexpr int kCurrentPage = -1;
    int getCurRoleID(View view, int page = kCurrentPage) const;
    // The page that shows a role, or -1.
    int getCurRoleIndex(int role) const;
    int getSelectIndex() const;
    void seletcRole(int row);

    // For the scripts that make the list and decorate each new role page.
    void setRoleList(VLEngine::VLListBox* list) { roleList_ = list; }
    unsigned getCurCreateRoleId() const;
    RoleInfoNode* getCurCreateRoleInfoNode() const;

    // Requests about the role who is shown
    void onClickedMedication();
    void sendTrainViewInfo() const;
    void sendLeaveTeamInfo() const;
    // Selects a row and asks for its role's life data.
    void findMate(int row);
    void onClickedCultivate();
    // For a button whose tag is the id of a wings fashion.
    void onClickedWingsFashion(VLNode* button);

private:
    using PageBox = VLEngine::VLPageScrollBox;

    bool accepts(const Item& item) const override;
    void onPageScrollBoxScrollToPrevious(PageBox* box) override { seletcRole(box->getPageIndex()); }
    void onPageScrollBoxScrollToNext(PageBox* box) override { seletcRole(box->getPageIndex()); }
    void onPageScrollBoxScrollToNotice(PageBox* box, int page) override;
    void onListBoxItemSelected(VLEngine::VLListBox* list, VLNode* row, unsigned index) override;
    void onListBoxItemUnSelected(VLEngine::VLListBox* list, VLNode* row, unsigned index) override;

    void crateBag();
    void showRoleNode();
    void createRoleInfo();
    void addRoleView(int page, RoleInfoNode* view);
    // Lets a script decorate the view.
    void offerToScript(RoleInfoNode* view);
    void createChooseListBox();
    void createBtn();
    void selectRoleWithIndex(int page);
    void onClickedSendFlower();
    void onClickedTipBtn(VLNode* choice);

    // RoleAndBagNode_wings.cpp
    void createWingNode();
    WingsPage* wingsPage(int page) const;
    void upDataWings();
    void setWingsViewVisible(bool visible);
    void upAndDownSelector(VLNode* arrow);

    // In the order of the list and the pages, also when a partner has left or a script has sorted them since.
    std::vector<int> roles_;
    engine::Weak<PageBox> wingsPages_;
    engine::Weak<VLEngine::VLListBox> roleList_;
    engine::Weak<VLEngine::VLButton> detailButton_;
    engine::Weak<RoleInfoNode> newestView_;
    View view_ = kRoleView;
    unsigned tipItem_ = 0;
};
