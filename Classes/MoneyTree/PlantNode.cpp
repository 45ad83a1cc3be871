/*
 * Builds the sowing window and lets the player raise the seed's quality and choose the partner who
 * sows. init lays out everything with placeholder texts; setSeedInfo or setBatchInfo later
 * replaces them when a record arrives. The refresh buttons just send a request, and the display
 * changes with the next record. OK hands the partner of the visible page to the controller, which
 * ties the window's result to partnerIds_ staying in page order.
 */
#include "MoneyTree/PlantNode.h"

#include "Data/LanguageTextParser.h"
#include "MapObjects/Hero.h"
#include "MoneyTree/MoneyTreeController.h"
#include "MoneyTree/MoneyTreeProcessor.h"
#include "MoneyTree/ParterNode.h"
#include "MoneyTree/Seeds.h"
#include "Scenes/MapFunctions.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "VLImage.h"
#include "VLLabel.h"
#include "VLPageScrollBox.h"

#include <algorithm>
#include <utility>

using namespace VLEngine;

namespace {

constexpr const char* kNoPartnersKey = "str0170";

constexpr int kFullQualityFeature = 38;
constexpr int kOkButtonTag = 1;
constexpr const char* kQualityKeys[kBestQuality] = {"str0171", "str0172", "str0173", "str0174", "str0175"};

enum RefreshMode { kDrawQuality, kFullQuality };

// Gives the lower left corner of a quality's step, with a gap of 10 between steps. With a width of
// 36, quality 1 lies at x = 40 and quality 3 at 40 + 2 * 46 = 132.
engine::Point stepPosition(int quality, float stepWidth) {
    return {40 + static_cast<float>(quality - 1) * (stepWidth + 10), 75};
}

bool isSeedKind(int kind) {
    return kind == kMoneySeed || kind == kExperienceSeed;
}

// Labels that were not built are skipped: count_ and secondValue_ exist in a batch window alone,
// and a weak reference also becomes empty when its label goes.
void show(const engine::Weak<VLLabel>& label, const VLString& text) {
    if (label) label->setText(text.c_str());
}

}  // namespace

bool PlantNode::init(int kind, unsigned char field, bool batch) {
    const engine::Size size = sizeInPoints({320, 200});
    if (!initWithWidthHeight(static_cast<unsigned>(size.width), static_cast<unsigned>(size.height)))
        return false;
    if (!batch && !getMapLayer()) return false;
    // Must be set before addQualitySteps(), which picks the fruit picture by kind_.
    kind_ = kind;
    field_ = field;
    isBatch_ = batch;
    setTitle(languageText("str0163"));
    setIsScriptVisible(true);
    setIsExitBtnVisible(false);
    addQualitySteps();
    addText(languageText("str0164"), {40, 55});
    quality_ = addText(languageText("str0165"), {93, 55}, Palette::orange());
    caption_ = addText(languageText("str0166"), {40, 35});
    value_ = addText("1000000", {93, 35}, Palette::orange());

    const auto add = [this](const char* titleKey, const engine::Rect& frame, void (PlantNode::*clicked)(),
                            int tag = -1) {
        addWidget(this, makeTextButton(languageText(titleKey), 12, frame.size, {this, clicked}),
                  {.position = frame.origin, .anchor = kLowerLeft, .tag = tag});
    };
    add("str0167", {130, 8, 70, 26}, &PlantNode::onClickOK, kOkButtonTag);
    if (batch) {
        createBatch();
    } else {
        add("str0168", {170, 45, 48, 26}, &PlantNode::onClickRefresh);
        if (isUnLock(kFullQualityFeature)) add("str0169", {220, 45, 48, 26}, &PlantNode::onClickFull);
    }
    // A false result fails the whole init, so newPlantNode returns null and the message is all the
    // player sees.
    if (createBox()) return true;
    showMessage(languageText(kNoPartnersKey));
    return false;
}

VLLabel* PlantNode::addText(const char* text, engine::Point position, engine::Color color) {
    return addLabel(this, text, 12, {.position = position, .anchor = kLowerLeft}, color);
}

void PlantNode::addQualitySteps() {
    for (int quality = 1; quality <= kBestQuality; ++quality) {
        VLButton* step = VLButton::button();
        // The steps are buttons just for their background and title pictures; they must not take
        // touches.
        step->setIsTouchEnabled(false);
        step->setBackgroundImage(uiImagePath("img/img1030.png"));
        step->setTitle(uiImagePath(seedStrip(kind_)), seedPart(quality));
        // Measured from the finished button and kept, because showSeed needs the same width to
        // move the frame onto a step.
        stepWidth_ = getNodeContentSize(step).width;
        addWidget(this, step, {.position = stepPosition(quality, stepWidth_), .anchor = kLowerLeft});
    }
    // Added after the steps so that it lies over them; it starts at quality 1.
    qualityFrame_ =
        addImage(this, "img/img1031.png", {.position = stepPosition(1, stepWidth_), .anchor = kLowerLeft});
}

void PlantNode::createBatch() {
    addText(languageText("str0178"), {180, 55});
    count_ = addText(languageText("str0179"), {233, 55});
    addText(languageText("str0180"), {180, 35});
    secondValue_ = addText(languageText("str0181"), {233, 35}, Palette::orange());
}

// Returns false when there is no partner to show.
bool PlantNode::createBox() {
    std::vector<ParterNode*> entries;
    for (const _Parter_Data& partner : Hero::getSingleton()->getPartnerData()) {
        ParterNode* entry = ParterNode::newParterNode(partner);
        // Skipping the partner before both push_back calls keeps partnerIds_ and the pages in
        // step, so page n belongs to partnerIds_[n].
        if (!entry) continue;
        entries.push_back(entry);
        partnerIds_.push_back(partner.nID);
    }
    if (entries.empty()) return false;

    // The first page sets the size for all. With three pages 240 wide, the content is 720 wide and
    // the pages start at 0, 240 and 480.
    const engine::Size page = entries.front()->getContentSize();
    auto* pages = VLPageScrollBox::boxWithWidthHeight(static_cast<unsigned>(page.width),
                                                      static_cast<unsigned>(page.height));
    pages->setScrollVertical(false);
    pages->setContentSize({page.width * static_cast<float>(entries.size()), page.height});
    for (float x = 0; ParterNode * entry : entries) {
        entry->addArrows(entry != entries.front(), entry != entries.back());
        entry->setPosition(x, 0);
        pages->addChild(entry);
        x += page.width;
    }
    addWidget(this, pages, {.position = {42, 110}, .anchor = kLowerLeft});
    pages_ = pages;
    return true;
}

// Clamping keeps the key lookup and the frame within the five steps: quality 0 is shown as 1 and
// quality 7 as 5, which reads kQualityKeys[4].
void PlantNode::showSeed(int quality, const char* captionKey, unsigned value) {
    const int step = std::clamp(quality, 1, kBestQuality);
    show(quality_, VLString(languageText(kQualityKeys[step - 1])) + languageText("str0159"));
    setNodePostion(qualityFrame_.get(), stepPosition(step, stepWidth_));
    show(caption_, languageText(captionKey));
    show(value_, value);
}

void PlantNode::setSeedInfo(const __SeedInfo__& seed) {
    if (isSeedKind(seed.kind))
        showSeed(seed.quality, seed.kind == kMoneySeed ? "str0176" : "str0177", seed.value);
}

// The caption for experience seeds differs from the one in setSeedInfo. The two labels filled last
// come from createBatch().
void PlantNode::setBatchInfo(const __BatchSeedInfo__& batch) {
    if (!isSeedKind(batch.kind)) return;
    showSeed(batch.quality, batch.kind == kMoneySeed ? "str0176" : "str0166", batch.value);
    show(count_, VLString(batch.count) + languageText("str0182"));
    show(secondValue_, VLString(batch.secondValue) + languageText("str0183"));
}

void PlantNode::onClickRefresh() {
    if (MoneyTreeController::open())
        MoneyTreeProcessor::getSingleton()->sendRefreshSeedQuality(field_, kind_, kDrawQuality);
}

void PlantNode::onClickFull() {
    if (MoneyTreeController::open())
        MoneyTreeProcessor::getSingleton()->sendRefreshSeedQuality(field_, kind_, kFullQuality);
}

// Without an open tree window nothing happens and this window stays. Otherwise it closes even if
// no valid page was found, but then nothing is sown.
void PlantNode::onClickOK() {
    MoneyTreeController* tree = MoneyTreeController::open();
    if (!tree) return;
    const int page = pages_ ? pages_->getPageIndex() : -1;
    // The page is signed and may be -1, hence the lower bound and std::cmp_less, which compares it
    // with the unsigned size without converting it.
    if (page >= 0 && std::cmp_less(page, partnerIds_.size())) tree->onClickPlant(partnerIds_[page], isBatch_);
    // Comes last because removal may destroy this node, and the lines above still read its
    // members.
    removeSelfFromParentAndCleanup();
}
