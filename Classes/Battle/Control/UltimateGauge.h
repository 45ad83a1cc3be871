#pragma once

#include "VLImage.h"

class SkillButton;

// The ultimate's button inside its gauge. The button takes touches only while the gauge is full.
class UltimateGauge : public VLEngine::VLImage {
public:
    // Null when one of its images is missing.
    static UltimateGauge* newUltimateGauge(SkillButton* button) {
        return engine::make<UltimateGauge>(button);
    }
    bool init(SkillButton* button);

    SkillButton* button();
    bool isReady() const { return isReady_; }
    // The charge is full from 991 on. The gauge moves there over these seconds, or at once with 0.
    void showCharge(int charge, float seconds = 0);

private:
    void createDaZhaoCoolAni();
    void setReady(bool ready);

    bool isReady_ = false;
};
