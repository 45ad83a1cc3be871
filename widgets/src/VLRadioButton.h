#pragma once

#include "ToggleWidget.h"

namespace VLEngine {

class VLRadioButtonDelegate {
public:
    virtual void onRadioButtonSelected(VLNode* button) {}
    virtual void onRadioButtonUnSelected(VLNode* button) {}

protected:
    ~VLRadioButtonDelegate() = default;
};

// One choice of a VLRadioGroup, which also swaps its pictures: the picture for off always lies on top.
class VLRadioButton : public ToggleWidget {
public:
    static VLRuntimeClass classVLRadioButton;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLRadioButton; }

    static VLRadioButton* newVLRadioButton() { return engine::make<VLRadioButton>(); }

    void setDelegate(const engine::Weak<VLRadioButtonDelegate>& delegate) { delegate_ = delegate; }
    VLRadioButtonDelegate* getDelegate() const { return delegate_.get(); }
    void onSelect(bool selected) override;

    // The caption's colour tints the pictures too.
    void draw() override;

private:
    engine::Weak<VLRadioButtonDelegate> delegate_;
};

}  // namespace VLEngine
