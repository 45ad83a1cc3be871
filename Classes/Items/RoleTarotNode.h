#pragma once

#include "Items/RoleView.h"

// A role with eight slots for tarot cards, of which one opens every ten levels.
class RoleTarotNode : public RoleView {
public:
    static RoleTarotNode* newRoleTarotNode(int role, const DragDelegate& delegate) {
        return engine::make<RoleTarotNode>(role, delegate);
    }

private:
    Design design() const override;
    void decorate() override;
    void show(const _Parter_Data& role) override;
    engine::Rect dropArea(const DragButton& slot) const override;
    void onClickedSlot(DragButton* slot) override;

    void showLookFace(unsigned look);
    void showEquip();

    int level_ = 0;
};
