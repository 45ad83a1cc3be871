#pragma once

#include "VLDragNode.h"

namespace VLEngine {
class VLProgressBar;
}

// A bar of any length that shows a value against its maximum.
class ProgressBarEx : public VLEngine::VLDragNode {
public:
    ProgressBarEx();
    ~ProgressBarEx() override;
    // The types are those of VLProgressBar. Returns null when its pictures are missing.
    static ProgressBarEx* newProgressBarEx(int type) { return engine::make<ProgressBarEx>(type); }
    // The bar shows nothing when its images are missing. The width is in design units.
    static ProgressBarEx* newProgressBarEx(int type, unsigned width) {
        return engine::make<ProgressBarEx>(&ProgressBarEx::initWithWidth, type, width);
    }
    bool init(int type);

    // A width of 0 keeps the old one. Until a width is set, the bar is one point long.
    void setWidth(unsigned width);
    void setMaxValue(unsigned value) { maximum_ = value; }
    void setValue(unsigned value);

private:
    bool initWithWidth(int type, unsigned width);

    engine::Ref<VLEngine::VLProgressBar> bar_;
    engine::Ref<VLEngine::VLProgressBar> background_;
    int type_ = 0;
    unsigned width_ = 1;  // points
    unsigned maximum_ = 480;
};
