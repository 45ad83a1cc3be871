#pragma once

#include "VLNode.h"
#include "engine/ScriptHandler.h"

namespace VLEngine {
class VLLabel;
}

// How a count-down writes the time; other forms show nothing. The last one writes times below a day in full.
// tolua_begin
enum {
    DisplayTimeType_Second,
    DisplayTimeType_Minute_Second,
    DisplayTimeType_Hour_Minute_Second,
    DisplayTimeType_Day_Hour
};
// tolua_end

// Shows how much time is left. It follows the wall clock, so it stays right when the game is put away.
class CountDownNode : public VLEngine::VLNode {
public:
    using Callback = engine::Callback<CountDownNode*>;

    CountDownNode();
    ~CountDownNode() override;
    // The font size is in design units.
    static CountDownNode* newCountDownNode(int form, int fontSize) {
        return engine::make<CountDownNode>(form, fontSize);
    }
    // May be called again on a node in use, which then takes the new form.
    bool init(int form, int fontSize);

    // Starts over. The text changes at each interval, in seconds.
    void setTime(unsigned seconds, float interval);
    // These return the seconds that setTime() was given, and those that were left at the last update.
    int getTime() const { return static_cast<int>(total_); }
    int getCurTime() const { return remaining_; }

    void setColor(engine::Color color) override;

    void setTimeoutSelector(const Callback& callback) { timeout_ = callback; }
    void luasetSelectorOnClose(int handler) { scriptTimeout_.set(handler); }

protected:
    void takeColorFromParent(engine::Color color) override { VLNode::setColor(color); }

private:
    void onCountDown();
    void showTime(unsigned seconds);

    engine::Ref<VLEngine::VLLabel> label_;
    Callback timeout_;
    engine::ScriptHandler scriptTimeout_;
    int form_ = -1;
    unsigned total_ = 0;
    unsigned start_ = 0;  // since 1970, the low 32 bits
    int remaining_ = 0;
};
