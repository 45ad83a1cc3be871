/*
 * Shows a number of seconds in a label, counts it down and reports the end to a native and a
 * script callback. setTime() notes the total and the starting second, and each tick works out the
 * time left from these and the clock instead of counting ticks, so late ticks add no error. init()
 * has to choose the form first, since showTime() writes nothing in an unknown one.
 */
#include "UI/CountDownNode.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "VLLabel.h"
#include "engine/Clock.h"

#include <fmt/format.h>

#include <string>

using VLEngine::VLLabel;

namespace {

unsigned now() {
    return static_cast<unsigned>(engine::currentSeconds());
}

// Returns nothing for an unknown form.
std::string timeText(int form, unsigned seconds) {
    constexpr unsigned kMinute = 60;
    constexpr unsigned kHour = 60 * kMinute;
    constexpr unsigned kDay = 24 * kHour;
    switch (form) {
        case DisplayTimeType_Second:
            return std::to_string(seconds);
        case DisplayTimeType_Minute_Second:
            // Whole hours are dropped here: 3725 seconds give 02:05.
            return fmt::format("{:02}:{:02}", seconds % kHour / kMinute, seconds % kMinute);
        case DisplayTimeType_Day_Hour:
            if (seconds >= kDay)
                return fmt::format("{}{}{}{}", seconds / kDay, languageText("str30234"),
                                   seconds % kDay / kHour, languageText("str30235"));
            [[fallthrough]];
        case DisplayTimeType_Hour_Minute_Second:
            // Hours are not cut at a day, so 90000 seconds give 25:00:00.
            return fmt::format("{:02}:{:02}:{:02}", seconds / kHour, seconds % kHour / kMinute,
                               seconds % kMinute);
        default:
            return {};
    }
}

}  // namespace

CountDownNode::CountDownNode() = default;
CountDownNode::~CountDownNode() = default;

bool CountDownNode::init(int form, int fontSize) {
    VLNode::init();
    form_ = form;
    // Without this the label of an earlier init() would stay among the children beside the new
    // one.
    if (label_) label_->removeSelfFromParentAndCleanup();
    label_ =
        VLLabel::labelWithStringFont(" ", getDefaultFontName(), getFontSize(static_cast<float>(fontSize)));
    // The node works on without a label; showTime() and setColor() test for it.
    if (!label_) return true;
    constexpr int kLabel = 1;
    label_->setTag(kLabel);
    addChild(label_);
    setContentSize(label_->getContentSize());
    return true;
}

void CountDownNode::setTime(unsigned seconds, float interval) {
    total_ = seconds;
    start_ = now();
    remaining_ = static_cast<int>(seconds);
    // Drops the schedule of an earlier setTime(), so that the new interval replaces the old one.
    unschedule({this, &CountDownNode::onCountDown});
    schedule({this, &CountDownNode::onCountDown}, interval);
    showTime(seconds);
}

void CountDownNode::onCountDown() {
    // Unsigned arithmetic keeps this right when the 32-bit clock wraps around.
    remaining_ = total_ == 0 ? 0 : static_cast<int>(total_ + start_ - now());
    // With a total of 10 started at second 100, second 103 leaves 7. A late tick at 112 gives -2,
    // which also counts as the end.
    if (remaining_ > 0) {
        showTime(static_cast<unsigned>(remaining_));
        return;
    }
    showTime(0);
    // This comes before the callbacks, so that one of them can call setTime() without losing the
    // new schedule.
    unschedule({this, &CountDownNode::onCountDown});
    timeout_(this);
    scriptTimeout_();
}

void CountDownNode::showTime(unsigned seconds) {
    const std::string text = timeText(form_, seconds);
    if (!label_ || text.empty()) return;
    label_->setText(text.c_str());
    setContentSize(label_->getContentSize());
}

void CountDownNode::setColor(engine::Color color) {
    if (label_) label_->setColor(color);
}
