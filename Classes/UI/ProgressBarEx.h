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
    // The types are those of VLProgressBar. Null when its pictures are missing.
    static ProgressBarEx* newProgressBarEx(int type) { return engine::make<ProgressBarEx>(type); }
    // Empty when its pictures are missing. The width is in design units.
    static ProgressBarEx* newProgressBarEx(int type, unsigned width) {
        return engine::make<ProgressBarEx>(&ProgressBarEx::initWithWidth, type, width);
    }
    bool init(int type);

    // 0 keeps the old one. Until one is set, the bar is hardly to be seen.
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
