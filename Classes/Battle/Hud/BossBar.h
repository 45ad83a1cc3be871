#pragma once

#include "VLImage.h"

namespace VLEngine {
class VLLabel;
}

// The life of a boss, in about seven layers of alternating colour, with a badge that counts them. After a
// hit, the lost chunk jumps off the bar and a pale trail follows the life down. The name plate is a widget
// of its own beside the bar.
class BossBar : public VLEngine::VLImage {
public:
    // The two bars divide a boss's life a little differently.
    enum class Rank { First, Second };

    // Null when one of its images is missing.
    static BossBar* newBossBar(Rank rank, unsigned layerLife) {
        return engine::make<BossBar>(rank, layerLife);
    }
    bool init(Rank rank, unsigned layerLife);
    VLImage* plate() const { return plate_; }

    void showWithPlate(bool visible);
    void setName(const char* name);
    // Level 0 changes nothing.
    void setLevel(unsigned short level);
    // Fills the bar for a new boss, and shows it.
    void setMaxLife(unsigned life);
    // Stores the life without drawing it.
    void setLife(unsigned life) { life_ = shownLife_ = life; }
    // Draws the stored life, with its trail at this value. At 0 the bar and its plate go.
    void redraw(unsigned shownLife);
    void hit(unsigned newLife, unsigned oldLife);

    unsigned life() const { return life_; }
    // Above life() while the bar drains.
    unsigned shownLife() const { return shownLife_; }

private:
    bool addPieces();
    bool makePlate();
    VLImage* piece(int tag);
    unsigned layersOf(unsigned life) const;
    float shareOfLayer(unsigned life) const;
    void drawLayers(unsigned shownLife);
    void drawLongTrail(bool isNeeded);
    bool throwChunk(unsigned newLife, unsigned oldLife);
    void onBloodPerformance(engine::Node* chunk);
    void startDrain();
    void BossHpAniLoop();

    Rank rank_ = Rank::First;
    unsigned layerLife_ = 1;  // never 0
    unsigned life_ = 0;
    unsigned shownLife_ = 0;
    double drainStep_ = 0;
    engine::Ref<VLImage> plate_;
    engine::Weak<VLEngine::VLLabel> name_;
    engine::Weak<VLEngine::VLLabel> level_;
};
