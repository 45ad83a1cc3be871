/*
 * Works in two passes: InitUI lays out the frame, a result picture and three captions under fixed
 * tags, and ShowResultNodeInfo later finds them by those tags and continues each caption with its
 * numbers. The numbers are added and not replaced, so one panel takes one message. The back button
 * hangs on the panel itself and not on the frame, so it is there whatever becomes of the frame or
 * the message.
 */
#include "Battle/Results/NB_3V3_PVP_Final_ResultNode.h"

#include "Battle/Hud/HudWidgets.h"
#include "Core/FormatText.h"
#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BattleResultRecords.h"
#include "UI/Palette.h"
#include "VLButton.h"
#include "VLImage.h"
#include "VLLabel.h"

using namespace VLEngine;

namespace {

constexpr int kFrameTag = 1;
// In the frame.
constexpr int kResultImageTag = 2;
constexpr int kGainRowTag = 3;
constexpr int kRankRowTag = 4;
constexpr int kScoreRowTag = 5;

constexpr const char* kWonImage = "3.4/3v3/new34050.pn";
constexpr const char* kLostImage = "3.4/3v3/new34051.pn";
constexpr float kFontSize = 13;

// Continues the label's line with another label, which becomes its child.
VLNode* append(VLNode* label, const VLString& text, int tag, engine::Color color = Palette::white()) {
    // A caption that wasn't created ends the whole chain: the null returned here goes into the
    // next append, which then does nothing either.
    if (!label) return nullptr;
    const auto [width, height] = getNodeContentSize(label);
    // The position is in the coordinates of the parent label, so its full width and half its
    // height put the new text right behind it on the same line.
    return addLabel(label, text.c_str(), kFontSize,
                    {.position = {width, height / 2}, .anchor = kMiddleLeft, .tag = tag}, color);
}

// Tags for the three labels behind a caption. In "15(+5)" the value is "15(", the change is "+5"
// and the bracket is ")".
struct RowTags {
    int value;
    int change;
    int bracket;
};

// Continues a caption as in "15(+5)".
void appendChange(VLNode* caption, int value, std::int64_t change, RowTags tags,
                  engine::Color unchangedColor = Palette::white()) {
    VLNode* label = append(caption, formatText("%d(", value), tags.value);
    // The sign is part of the format, so a negative change is negated first: -5 becomes "-5" in
    // red. Zero becomes "+0" in unchangedColor.
    if (change < 0)
        label = append(label, formatText("-%d", -change), tags.change, Palette::red());
    else
        label = append(label, formatText("+%d", change), tags.change,
                       change > 0 ? Palette::green() : unchangedColor);
    append(label, ")", tags.bracket);
}

}  // namespace

bool NB_3V3_PVP_Final_ResultNode::init() {
    if (!VLNode::init()) return false;
    InitUI();
    return true;
}

void NB_3V3_PVP_Final_ResultNode::InitUI() {
    setBackgroundColor(Palette::windowBlack());
    if (VLImage* frame =
            addImage(this, "3.4/3v3/new34052.pn", {.position = middleOf(this), .tag = kFrameTag})) {
        // The picture of a victory is only a placeholder until the message is read.
        addImage(frame, kWonImage, {.position = {middleOf(frame).x, 125}, .tag = kResultImageTag});
        addLabel(frame, languageText("str21254"), kFontSize, {.position = {150, 47}, .tag = kGainRowTag});
        addLabel(frame, languageText("strywl00062"), kFontSize, {.position = {150, 65}, .tag = kRankRowTag});
        addLabel(frame, languageText("strywl00063"), kFontSize, {.position = {137, 83}, .tag = kScoreRowTag});
    }
    addBackButton(this, {75, 28}, {this, &NB_3V3_PVP_Final_ResultNode::ReturnBtnClick},
                  {.position = {240, 114}});
}

void NB_3V3_PVP_Final_ResultNode::ShowResultNodeInfo(VLDataTransStream* message) {
    const auto match = message ? readRecord<MatchResult>(*message) : std::nullopt;
    VLNode* frame = getChildByTag(kFrameTag);
    // The placeholder must go, or an unreadable message would look like a victory. The captions
    // stay, without numbers.
    if (!match) return removeChildOf(frame, kResultImageTag);

    showImage(childOf<VLImage>(frame, kResultImageTag),
              match->result == MatchResult::kWon ? kWonImage : kLostImage);
    append(childOf(frame, kGainRowTag), formatText("+%d", match->gain), 6, Palette::green());
    // A lower rank is a better one, and the first rank that a team gets counts as a gain.
    const bool wasRanked = match->oldRank != 0;
    // Going from rank 20 to 15 gives 20 - 15 = 5 and shows "15(+5)" in green; the way back shows
    // "20(-5)" in red. The old rank is widened before the subtraction, so a worse rank comes out
    // negative. A team without an old rank that is now 40th shows "40(+40)".
    appendChange(childOf(frame, kRankRowTag), match->rank,
                 wasRanked ? std::int64_t{match->oldRank} - match->rank : match->rank, {7, 8, 9},
                 wasRanked ? Palette::white() : Palette::green());
    appendChange(childOf(frame, kScoreRowTag), match->score, match->scoreChange, {10, 11, 8});
}

void NB_3V3_PVP_Final_ResultNode::ReturnBtnClick() {
    removeAllChildrenWithCleanup(true);
    removeSelfFromParentAndCleanup();
    // The message is built from a constant alone, so it needs nothing from the panel that has just
    // been removed.
    send(makeMessage(SwornPvpCommand::LeaveResult));
}
