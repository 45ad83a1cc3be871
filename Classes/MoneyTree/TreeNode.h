#pragma once

#include "MoneyTree/TreeEffects.h"
#include "Protocol/MoneyTreeRecords.h"
#include "VLDragNode.h"

#include <optional>

namespace VLEngine {
class VLButton;
class VLImage;
}  // namespace VLEngine
class CountDownNode;

// A field of the money tree. A tap sows, harvests, ends the cool-down or opens the field, as its state
// allows.
class TreeNode : public VLEngine::VLDragNode {
public:
    static TreeNode* newTreeNode() { return engine::make<TreeNode>(); }

    TreeNode();
    ~TreeNode() override;
    bool init() override;

    // Shows the record at once.
    void setData(const __FieldInfo__& field);
    // Shows the record with the animations of what has changed.
    void setUpdate(const __FieldInfo__& field);
    // The mark of a field that can be harvested.
    void showCanHaving();
    void removCanHavinAni() { removeChildByTag(kRipeEffect, true); }

private:
    void clearLastShow();
    void showField();
    void showFruit();
    void showCountDownTime();
    void playOnce(TreeEffect effect, const engine::Callback<>& ended = {});
    void onTimeCountEnd();
    void onBtnClick();

    __FieldInfo__ field_;
    std::optional<int> lastLevel_;  // none before the first record
    engine::Ref<VLEngine::VLButton> fieldButton_;
    engine::Ref<VLEngine::VLButton> openButton_;
    engine::Ref<VLEngine::VLImage> fruit_;
    engine::Ref<CountDownNode> countDown_;
};
