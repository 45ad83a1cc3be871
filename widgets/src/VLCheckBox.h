#pragma once

#include "ToggleWidget.h"
#include "VLEvent.h"

namespace VLEngine {

// A box that each tap ticks or clears.
class VLCheckBox : public ToggleWidget {
public:
    static VLRuntimeClass classVLCheckBox;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLCheckBox; }

    static VLCheckBox* box() { return engine::make<VLCheckBox>(); }
    static VLCheckBox* boxWithDescribe(const char* text, const char* font, float size,
                                       engine::Color color = engine::kWhite);

    // The same text again changes nothing, not even its colour.
    void setDescribe(const char* text, const char* font, float size, engine::Color color = engine::kWhite);

    void setSelectorOnButtonClicked(const VLEvent<VLCheckBox>::Native& callback) {
        clicked_.setNative(callback);
    }
    // The function gets the box's tag, and 1 when it is ticked.
    void luaSetSelectorOnButtonClicked(int handler) { clicked_.setScript(handler); }
    void onSelect(bool selected) override;

    // The box always has the size of what it shows.
    void setContentSize(engine::Size) override { setContentSizeEx(); }
    void draw() override;

private:
    VLEvent<VLCheckBox> clicked_;
};

}  // namespace VLEngine
