/*
 * Turns values from a player's record into nodes that can be hung over the figure: scaled images,
 * animations, or labels in the default font. The functions keep no state and leave the position to
 * the caller, so a title can be built again whenever its value changes. A null result is a normal
 * answer that callers must expect.
 */
#include "MapObjects/Titles.h"

#include "Core/FormatText.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "MapObjects/LookList.h"
#include "MapObjects/TitleHelper.h"
#include "Protocol/IdRange.h"
#include "UI/Build.h"
#include "UI/TextIcons.h"
#include "VLAnimationNode.h"

#include <cmath>

using namespace VLEngine;

namespace {

constexpr float kFontSize = 12;
constexpr IdRange kAnimatedPhotos{10'000'001, 10'002'000};
constexpr IdRange kFramedTribeRanks{10, 19};  // the rank's last two digits
constexpr unsigned kTribeFrame = 1071;
constexpr std::size_t kMaxSwornBytes = 23;
constexpr float kRankScale = 0.8F;
constexpr float kVipScale = 0.4F;
constexpr float kTribeFlagScale = 0.45F;
constexpr float kPhotoFramesPerSecond = 10;
constexpr engine::Color kServerColor{60, 255, 0};

VLNode* image(const VLString& name, float scale = 1) {
    VLImage* image = VLImage::imageWithFile(uiImagePath(name.c_str()));
    if (image) image->setScale(scale);
    return image;
}

VLAnimationNode* animation(unsigned id) {
    VLAnimation* animation = makeAnimation(id, id, EnumFrameAnchorCenter);
    return animation ? VLAnimationNode::nodeWithAnimation(animation) : nullptr;
}

}  // namespace

VLLabel* titleLabel(const VLString& text, engine::Color color) {
    VLLabel* label = VLLabel::labelWithStringFont(text.c_str(), getDefaultFontName(), getFontSize(kFontSize));
    if (label) label->setColor(color);
    return label;
}

VLNode* vipTitle(unsigned level) {
    return level == 0 ? nullptr : image(vipPicture(static_cast<int>(level)), kVipScale);
}

VLNode* honorTitle(unsigned photo) {
    return photo == 0 ? nullptr : image(formatText("rank/new00%d.png", photo));
}

VLNode* photoTitle(long long photo, float imageScale) {
    if (photo == 0) return nullptr;
    // The number goes into the file name as it is: 1233 gives new01233.png.
    if (!kAnimatedPhotos.contains(photo)) return image(formatText("2.0/name/new0%d.png", photo), imageScale);
    VLAnimationNode* title = animation(static_cast<unsigned>(photo));
    if (!title) return nullptr;
    title->getAnimation()->setFPS(kPhotoFramesPerSecond);
    title->setScale(kRankScale);
    return title;
}

// A name equal to the text str5001 gets no title. The last two digits of the rank decide on the
// frame: 312 gives 12, which is framed, while the default 0 leaves a plain label.
VLNode* tribeTitle(const VLString& name, unsigned tribeWarRank) {
    VLLabel* label = name == languageText("str5001") ? nullptr : titleLabel(name);
    if (!label || !kFramedTribeRanks.contains(tribeWarRank % 100)) return label;

    VLNode* frame = animation(kTribeFrame);
    if (!frame) return nullptr;
    label->setAnchorPoint(kCenterAnchor);
    // The label becomes a child of the frame, so its position counts from the frame's own corner.
    label->setPosition(frame->getContentSize().middle());
    frame->addChild(label);
    return frame;
}

VLNode* tribeFlagTitle(unsigned synWarRank) {
    return synWarRank == 1 ? image("tribe/new00825.png", kTribeFlagScale) : nullptr;
}

VLNode* swornTitle(const VLString& title, const VLString& seniority) {
    if (title.isEmpty() || title == " ") return nullptr;
    VLNode* badge = image("2.0/name/new03301.png");
    VLLabel* label =
        titleLabel(cutText(formatText(languageText("strgb000160"), title, seniority), kMaxSwornBytes));
    if (!badge || !label) return nullptr;

    const engine::Size size = badge->getContentSize();
    badge->setAnchorPoint(kLowerLeft);
    label->setAnchorPoint(kMiddleLeft);
    label->setPosition(size.width, size.height / 2);
    VLNode* row = VLNode::node();
    row->addChild(badge);
    // TitleHelper finds the label by this tag when it checks for a blank title.
    row->addChild(label, 0, kSwornLabelTag);
    // Adding children does not give the row a size. Without this one, its anchor could not centre
    // it over the name.
    row->setContentSize({std::trunc(size.width + label->getContentSize().width), std::trunc(size.height)});
    return row;
}

VLNode* crossServerTitle(unsigned rank, bool isUpdate) {
    if (rank == 1) return image("2.0/name/new01233.png", kRankScale);
    if (rank == 2) return image(isUpdate ? "2.0/name/new01234.png" : "2.0/name/new01238.png", kRankScale);
    return nullptr;
}

// Each family of servers counts from a code of its own. Number 0 has a name instead.
VLString serverLabel(int serverCode) {
    // The tests run from the highest family down, so the order must stay. Code 9105 gives 104,
    // 5103 gives 103, 905 gives 4, and 512 gives the text str9583 followed by 12. Codes from 1 to
    // 499 match nothing and give an empty text.
    if (serverCode == 0 || serverCode == 500 || serverCode == 901) return languageText("str5107");
    if (serverCode >= 9100) return serverCode - 9001;
    if (serverCode >= 5100) return serverCode - 5000;
    if (serverCode > 901) return serverCode - 901;
    if (serverCode > 500) return languageText("str9583") + VLString(serverCode - 500);
    return {};
}

VLNode* serverTitle(int gameServer) {
    // With an empty label the title consists of the text strcf034 alone.
    return titleLabel(serverLabel(gameServer) + languageText("strcf034"), kServerColor);
}
