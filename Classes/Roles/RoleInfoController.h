#pragma once

#include "Roles/LifeDataPanel.h"
#include "ScriptSupport/LayoutController.h"
#include "VLMultiPage.h"

#include <vector>

namespace VLEngine {
class VLDataTransStream;
}
class RoleAndBagNode;

// The role window. Its first tab and its wings tab show a RoleAndBagNode; scripts fill the other tabs.
class RoleInfoController : public LayoutController, public VLEngine::VLMultiPageDelegate {
public:
    using Stream = VLEngine::VLDataTransStream;

    // A tab after the first two is there when the feature with its number is unlocked.
    enum Page { kBasePage = 0, kSkillPage = 1, kWingsPage = 80, kMilitaryAidPage = 146, kTreasurePage = 147 };
    // What the hero's open-bag type asks for. Other values select no page.
    enum OpenBagType { kOpensOnBase = 0, kOpensOnWings = 2 };

    static RoleInfoController* newRoleInfoController() { return engine::make<RoleInfoController>(); }
    using LayoutController::init;
    bool init();
    void onPushEnded() override;
    void onPopBegan() override;

    // What the first page starts with: 1 the hero's life data, 2 the fashions, from 3 on a partner's life
    // data.
    void setSurfaceType(unsigned char type) { surfaceType_ = type; }
    // Selects the first page when this one has no tab.
    void selectPage(Page page);
    Page selectedPage() const { return selectedPage_; }
    RoleAndBagNode* panel() const { return panel_.get(); }
    bool isLifeDataShown() const;

    // Replies, after their sub-command
    void setLifeData(Stream& message);
    void setLifeDataEx(Stream& message);
    void setNewLifeData(Stream& message);
    // Only hides the life data.
    void setDetailedData(Stream& message);
    void setRoleAttrUpData(Stream& message, int command);

private:
    void onPageSelected(VLEngine::VLMultiPage* tabs, int index) override;
    void addTabs(VLEngine::VLMultiPage* tabs);
    void onClickedBase();
    // Shows the role panel with the view that belongs to the first page or the wings page.
    void showPanel(Page page);
    void showScriptPage(const char* function);
    void applySurfaceType();
    void setLifeDataVisible(bool visible);
    void onReturnBtnClick() { setLifeDataVisible(false); }
    template <class Record>
    void showLifeData(Stream& message);

    engine::Weak<RoleAndBagNode> panel_;
    engine::Ref<LifeDataPanel> lifeData_;
    std::vector<Page> pages_;  // in the order of their tabs
    Page selectedPage_ = kBasePage;
    unsigned char surfaceType_ = 0;
};
