#pragma once

#include "VLNode.h"

#include <array>

// A banner that stamps four images onto the middle of the screen, one after another, and removes itself three
// seconds after the first.
class StampBanner : public VLEngine::VLNode {
public:
    struct Look {
        std::array<const char*, 4> stamps;
        float spacing;  // half the distance between two stamps, in design units
        const char* background = nullptr;
        bool hasOpening = false;  // the screen darkens and a blade crosses it first
    };

    // The four characters of a victory.
    static constexpr std::array kVictoryStamps{"img/new00392.png", "img/new00393.png", "img/new00394.png",
                                               "img/new00395.png"};
    static constexpr const char* kVictoryBackground = "img/new00663.png";

    bool init(const Look& look);

protected:
    // Runs once, after the banner has removed itself; not when somebody else removes it.
    virtual void onEnded() = 0;

private:
    static constexpr float kFirstScale = 2;

    void onKnifeEffect();
    void initImg();
    void addStamp(int index);
    void landStamp();
    void step();

    Look look_{};
    float m_fStampScale = kFirstScale;
    int m_nStampStep = 0;
};
