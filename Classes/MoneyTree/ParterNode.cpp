/*
 * Fills a layout of the money tree window with one partner's data and makes it a page that
 * PlantNode can line up in its scroll box. init must succeed before addArrows, which places the
 * arrows by the height set there.
 */
#include "MoneyTree/ParterNode.h"

#include "Core/FormatText.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/HeroRecords.h"
#include "Protocol/WindowTags.h"
#include "Scenes/MapFunctions.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Icons.h"
#include "UI/Panels.h"
#include "VLImage.h"

using namespace VLEngine;

namespace {

constexpr int kEntryLayout = 1;
constexpr const char* kArrowImage = "img/new00086.png";

}  // namespace

bool ParterNode::init(const _Parter_Data& partner) {
    VLNode* layout =
        VLDragNode::init() && getMapLayer() ? loadLayout(kMoneyTreeWindow, kEntryLayout) : nullptr;
    // Failing here makes newParterNode return null, and PlantNode then leaves the partner out.
    if (!layout) return false;
    setDragEnabled(false);
    layout->setPosition(0, 0);
    // PlantNode takes the page size of its scroll box from this value, so it must match the
    // layout.
    setContentSize(layout->getContentSize());
    addChild(layout);

    auto* portrait = findWidget<VLButton>(layout, "2");
    const VLString* face = getFaceImagePath(static_cast<unsigned>(partner.nFacePhoto));
    if (portrait && face) portrait->setTitle(face->c_str());
    setText(layout, "3", partner.strName + (isParterFighter(partner.nID) ? languageText("str0184") : ""));
    setText(layout, "4", VLString(languageText("str0013")) + partner.usLevel);
    setText(layout, "5",
            formatText("%s%d %s%d %s%d", languageText("str0141"), partner.usStrengthPoint,
                       languageText("str0145"), partner.usSpirtPoint, languageText("str0143"),
                       partner.usPhysicalStrength));
    return true;
}

void ParterNode::addArrows(bool left, bool right) {
    const float y = getNodeContentSize(this).height / 2;
    if (left) addImage(this, kArrowImage, {.position = {0, y}, .anchor = kMiddleLeft});
    // One picture serves both sides; the right arrow is the same image turned by 180 degrees.
    if (VLImage* arrow =
            right ? addImage(this, kArrowImage, {.position = {227, y}, .anchor = kMiddleLeft}) : nullptr)
        arrow->setRotation(180);
}
