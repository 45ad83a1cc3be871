#pragma once

#include "Battle/Control/BattleButton.h"

// The button of a skill slot, with the marks that say why it can't be used.
class SkillButton : public BattleButton {
public:
    // A mark is a child of the button; its tag is this number plus the slot.
    enum class Mark { CoolDown = 6000, NoMana = 7000, ReadyFlash = 8000, Seal = 9000, Lock = 9200 };

    bool init(int slot);

    bool has(Mark mark) { return getChildByTag(tagOf(mark)) != nullptr; }
    // False when the button has the mark already, or its image is missing.
    bool add(Mark mark);
    void remove(Mark mark) { removeChildByTag(tagOf(mark), true); }
    // The cool-down covers this share of the button, from the bottom up.
    void showCoolDown(float share);

protected:
    PressStyle pressStyle() const override;
    bool isMeantBy(const engine::Touch& finger) const override;
    // The pressed look lasts one tick.
    void updataAttackStatus() override { letGo(); }

private:
    int tagOf(Mark mark) const { return static_cast<int>(mark) + slot_; }
    void removeReadyFlash() { remove(Mark::ReadyFlash); }

    int slot_ = 0;
};
