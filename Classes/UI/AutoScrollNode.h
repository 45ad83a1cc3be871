#pragma once

#include "VLNode.h"
#include "engine/ScriptHandler.h"

#include <array>
#include <initializer_list>
#include <map>

// tolua_begin
enum { Uninterrupted, Interrupted };
enum { scroll_up = 0, scroll_down = 1, scroll_left = 0, scroll_right = 1 };
// tolua_end

// A window onto layers that scroll by themselves. Uninterrupted, the first layer rises through it again and
// again, like credits. Interrupted, the layers pass one by one like the pictures on a reel, each a layer's
// height further, until one is asked to stay.
class AutoScrollNode : public VLEngine::VLNode {
public:
    static constexpr int kMaxLayers = 6;

    // The size is in points.
    static AutoScrollNode* newAutoScrollNode(unsigned width, unsigned height) {
        return engine::make<AutoScrollNode>(&AutoScrollNode::initWithWidthHeight, width, height);
    }
    bool initWithWidthHeight(unsigned width, unsigned height);

    // These replace the first two, four or six layers; null leaves a place empty. On a reel, all should have
    // the same height. Directions other than up and down stand still.
    void setScrollNode(VLNode* layer1, VLNode* layer2, int direction);
    void setScrollNode1(VLNode* layer1, VLNode* layer2, VLNode* layer3, VLNode* layer4, int direction);
    void setScrollNodeNewFight(VLNode* layer1, VLNode* layer2, VLNode* layer3, VLNode* layer4, VLNode* layer5,
                               VLNode* layer6, int direction);

    // Ends after so many steps since the node was made; 0 for no end.
    void startAutoScroll(int type, int steps);
    // Called after each step of a reel, with the tag of the layer that has left.
    void luaSetSelectorOnScrollStop(int handler) { stepEnded_.set(handler); }

    // 10 + n lets the reel stop when the layer with the number n is in view. Scripts can also leave 10 + the
    // layer's place, 1 to 6, as the first number of LuaReCall. Either request is cleared when it is met.
    void Setflag(int request) { stopRequest_ = request; }
    void SetOrderMap(int layer1, int layer2, int layer3, int layer4, int layer5, int layer6);

    // Whether layers outside the window are hidden, and those inside shown.
    virtual void setIncreaseRender(bool hidesOthers) { hidesOutside_ = hidesOthers; }
    virtual bool getIncreaseRender() const { return hidesOutside_; }
    // Sets how many seconds a step or a rise takes.
    virtual void setDuratio(float seconds) { stepSeconds_ = seconds; }
    virtual float getDuratio() const { return stepSeconds_; }

    void update(float seconds) override;
    void visit() override;

private:
    void rest();
    void replaceLayers(std::initializer_list<VLNode*> layers, int direction);
    void stackLayers();
    void beginStep();
    void endStep();
    // Moves the layer that has left behind the others, and returns its tag for the script.
    int passOn();
    bool hasLeft(const VLNode& layer) const;
    bool isInView(const VLNode* layer) const { return layer && layer->getPosition().y == restingY_; }
    bool meetsStopRequest();

    std::array<engine::Weak<VLNode>, kMaxLayers> layers_;
    std::array<float, kMaxLayers> startsOfStep_{};
    std::map<int, engine::Weak<VLNode>> layersByNumber_;
    float restingY_ = 0;  // of a layer that is in view
    float way_ = 0;       // of this step
    float elapsed_ = 0;
    float stepSeconds_ = 1;
    int direction_ = scroll_up;
    int steps_ = 0;
    int maxSteps_ = 0;
    int stopRequest_ = 0;
    bool isReel_ = false;
    bool hidesOutside_ = true;
    engine::ScriptHandler stepEnded_;
};
