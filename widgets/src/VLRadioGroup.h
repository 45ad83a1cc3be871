#pragma once

#include "VLRadioButton.h"
#include "engine/ScriptHandler.h"

namespace VLEngine {

class VLRadioGroup;

// Hears of the old choice first, also when the player taps the same one again.
class VLRadioGroupDelegate {
public:
    virtual void onRadioGroupItemUnSelected(VLRadioGroup* group, unsigned index) {}
    virtual void onRadioGroupItemSelected(VLRadioGroup* group, unsigned index) {}

protected:
    ~VLRadioGroupDelegate() = default;
};

// A grid of radio buttons, numbered row by row from the top. Once the player has tapped one, exactly one is
// selected.
class VLRadioGroup : public VLNode, public VLRadioButtonDelegate {
public:
    static VLRuntimeClass classVLRadioGroup;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLRadioGroup; }

    static VLRadioGroup* newVLRadioGroup() { return engine::make<VLRadioGroup>(); }

    void setDelegate(const engine::Weak<VLRadioGroupDelegate>& delegate) { delegate_ = delegate; }
    VLRadioGroupDelegate* getDelegate() const { return delegate_.get(); }
    // The functions get the group's tag and the index.
    void luaSetSelectorOnItemSelected(int handler) { scriptOnSelected_.set(handler); }
    void luaSetSelectorOnItemUnSelected(int handler) { scriptOnUnSelected_.set(handler); }

    // Adds the buttons of a whole grid. Cells are in design units, 50 by 30 unless set; each row stands one
    // cell higher than the group's own rectangle.
    void setRowAndColumnCount(int rows, int columns);
    void setRowWidthAncColumnHeight(int width, int height);
    // Adds the button as selected, without telling anybody.
    void addRadioButton(VLRadioButton* button);
    void removeRadioButton(VLRadioButton* button);

    // As a tap does. An index that has no button is ignored, here and below.
    void setSelectIndex(int index);
    // The first selected one; the number of buttons when none is.
    int getSelectIndex() const;
    void setDescribe(int index, const char* text, const char* font, float size,
                     engine::Color color = engine::kWhite);
    // A blank for an index that has no button.
    VLString getDescirbe(int index) const;
    // Design units.
    void setRadioBtnPostions(int index, int x, int y);
    void setItemVisible(int index, bool visible);

    void onRadioButtonSelected(VLNode* button) override;
    // A button of a group can't be cleared by a tap: it is selected once more.
    void onRadioButtonUnSelected(VLNode* button) override;

private:
    VLRadioButton* buttonAt(int index) const;
    void placeInCell(VLRadioButton* button, int row, int column) const;
    void fitToCells();

    engine::Weak<VLRadioGroupDelegate> delegate_;
    engine::ScriptHandler scriptOnSelected_;
    engine::ScriptHandler scriptOnUnSelected_;
    std::vector<engine::Ref<VLRadioButton>> buttons_;
    int selectedIndex_ = 0;
    int rows_ = 0;
    int columns_ = 0;
    engine::Size cell_;  // design units
};

}  // namespace VLEngine
