/*
 * Fills a panel with one role's portrait, header line and attributes. Each show() for a life
 * record picks the hero's or the partner's header, empties the attribute area and fills it again,
 * either from one formatted text or from a list of single values. The show() for wealth adds to
 * that list and so has to come after the values. The window owns the nodes, and the panel holds
 * only a weak reference to their root.
 */
#include "Roles/LifeDataPanel.h"

#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemTexts.h"
#include "Items/Party.h"
#include "Items/WindowParts.h"
#include "MapObjects/Hero.h"
#include "Protocol/RoleRecords.h"
#include "Protocol/WindowTags.h"
#include "Scenes/MapFunctions.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "UI/ParsedNode.h"
#include "UI/TextParser.h"
#include "VLListBox.h"
#include "VLTextBox.h"

using namespace VLEngine;

namespace {

constexpr int kLayout = 202;
constexpr const char* kFace = "1";
constexpr const char* kAttributes = "3";
constexpr const char* kAttributeList = "3-1";
constexpr const char* kReturnButton = "4";
constexpr const char* kHeader = "5";

constexpr engine::Size kRowSize{210, 25};
constexpr engine::Size kCellSize{97, 18};
constexpr engine::Point kCellTextPosition{2, 3};
constexpr float kCellFontSize = 11;

// Joins a translated caption, a gap and a number. With the caption "Life" and the value 120, the
// default gap gives "Life 120" and an empty one gives "Life120", which suits captions that bring
// their own separator.
struct Caption {
    const char* key;
    const char* gap = " ";

    VLString with(std::int64_t value) const { return VLString(languageText(key)) + gap + value; }
};
// In the order of the server's values, two to a row. The last one is a button that explains itself.
constexpr Caption kValueCaptions[] = {
    {"str0398", ""}, {"str0399", ""}, {"str0388", ""}, {"str0389", ""}, {"str0390", ""},
    {"str0391", ""}, {"str9314"},     {"str9315"},     {"str0400", ""}, {"str0401", ""},
    {"str0402", ""}, {"str0403", ""}, {"str0404", ""}, {"str0405", ""}, {"str0406", ""},
    {"str9313"},     {"str9316"},     {"str9317"},     {"str9318"},     {"str9319"},
    {"strzjh00020"}, {"strzjh00040"}, {"strmr000015"}, {"strmr000016"}, {"strmr000017"}};

VLNode* addRow(VLListBox* list) {
    VLNode* row = VLNode::node();
    setNodeContentSize(row, kRowSize);
    list->addItem(row);
    return row;
}

// The right cell starts at 97 + 4 = 101 and ends at 198, which fits into the row's width of 210.
VLNode* addCell(VLNode* row, bool isRight) {
    VLDragNode* cell = makeFramedPanel(kCellSize, EnumFrameTypeListNormal);
    addWidget(row, cell,
              {.position = isRight ? engine::Point{kCellSize.width + 4, 4} : engine::Point{0, 3.5F},
               .anchor = kLowerLeft});
    return cell;
}

// Even indices open a new row and odd ones fill its right half. Three texts thus make two rows,
// the second with its right half empty. A call never continues a row that an earlier call left
// half full.
void addRows(VLListBox* list, std::span<const VLString> texts) {
    VLNode* row = nullptr;
    for (std::size_t i = 0; i < texts.size(); ++i) {
        const bool isRight = i % 2 == 1;
        if (!isRight) row = addRow(list);
        addLabel(addCell(row, isRight), texts[i].c_str(), kCellFontSize,
                 {.position = kCellTextPosition, .anchor = kLowerLeft});
    }
}

// The asterisks and the underscore are markup for the text parser that init() gives to the header.
// The name is drawn in the colour that belongs to the level, and "*5" switches the colour for what
// the caller appends.
VLString nameLine(const VLString& name, int level) {
    return "*" + VLString(Hero::getSingleton()->getNameColorIndex(level)) + name + "_" +
           languageText("profession") + "*5";
}

bool isPartner(int role) {
    return Hero::getSingleton()->getPartner(role) != nullptr;
}

}  // namespace

// Only the layout itself is required. A missing header or return button is passed over, and the
// panel still works without it.
bool LifeDataPanel::init(VLNode* window, const engine::Callback<VLButton*>& returnClicked) {
    VLNode* root = loadLayout(kRoleWindow, kLayout);
    if (!root) return false;
    root_ = root;
    // From here on the window owns the root, so root_ turns null when the panel is removed from
    // it.
    addWidget(window, root, {.position = {60, 6}, .anchor = kLowerLeft});
    showPanelFrame(root);
    showFrames(root, {"2"}, EnumFrameTypeRound);
    if (auto* header = findWidget<VLTextBox>(root, kHeader)) {
        // Without this parser the colour marks from nameLine() would not be interpreted.
        header->setParserDelegate(TextParser::getSingleton());
        header->setScrollVertical(false);
    }
    if (auto* button = findWidget<VLButton>(root, kReturnButton)) {
        setTitleImage(button, "img/new00080.png");
        setNodeContentSize(button, {80, 30});
        button->setButtonType(EnumBtnType9Atlas);
        button->setSelectorOnButtonClicked(returnClicked);
    }
    return true;
}

void LifeDataPanel::setIsVisible(bool visible) {
    setShown(root_.get(), visible);
}

void LifeDataPanel::showFace(const char* file) {
    if (auto* face = findWidget<VLImage>(root_.get(), kFace)) face->setImage(file);
}

// Without hero data the header and the portrait stay as they were.
void LifeDataPanel::showHeroHeader() {
    const __SRV_USER_INFO__* hero = heroInfo();
    if (!hero) return;
    setText(root_.get(), kHeader,
            nameLine(hero->strName, hero->ucLevel) + professionName(hero->ucProfession) + "_" +
                languageText("str9158") + "*5" + hero->nReputation);
    // The path may be null, and showFace() then clears the portrait.
    const VLString* portrait = getFaceImagePath(hero->dwLookFace, 1);
    showFace(portrait ? portrait->c_str() : nullptr);
}

// The role must be one that isPartner() accepts, because the partner is used without a null test.
// Both callers check this first.
void LifeDataPanel::showPartnerHeader(int role, int face) {
    const _Parter_Data* partner = Hero::getSingleton()->getPartner(role);
    setText(root_.get(), kHeader, nameLine(partner->strName, partner->usLevel) + partner->strClanName);
    // Face 12 asks for "faceicon/12.jp".
    showFace(uiImagePath(("faceicon/" + VLString(face) + ".jp").c_str()));
}

// This also removes the list that show(const LifeValues&) made, so wealth rows have nowhere to go
// until the values are shown again.
VLNode* LifeDataPanel::clearAttributes() {
    VLNode* area = findWidget(root_.get(), kAttributes);
    if (area) area->removeAllChildrenWithCleanup(true);
    return area;
}

// A partner who is no fighter gets the hero's header here, unlike in the overload for values,
// which accepts any partner.
void LifeDataPanel::show(const LifeText& life) {
    const bool isFighter = isPartner(life.role) && isParterFighter(static_cast<unsigned>(life.role));
    isFighter ? showPartnerHeader(life.role, life.face) : showHeroHeader();
    VLNode* area = clearAttributes();
    ParsedNode* lines = ParsedNode::getSingleNode();
    // Cell size and column count are set before parser() lays out the text.
    lines->setPerWidthAndHeight(100, 20);
    lines->setColumns(2);
    lines->parser(life.text.c_str(), ParsedNode::kFrames, 12);
    const engine::Size size = getNodeContentSize(area);
    // Anchored at the top middle, so the text grows downwards from the upper edge of the area.
    addWidget(area, lines, {.position = {size.width / 2, size.height}, .anchor = kUpperMiddle});
}

// Expects at least one value and no more than there are captions, since each value takes the
// caption at its own index and the last one becomes the button. With all 25 values, 24 fill twelve
// rows and the button stands alone in the thirteenth.
void LifeDataPanel::show(const LifeValues& life) {
    isPartner(life.role) ? showPartnerHeader(life.role, life.face) : showHeroHeader();
    VLNode* area = clearAttributes();
    if (!area) return;
    // The list box is sized in points, so the row width is converted from design units; the area's
    // own content size needs no conversion.
    VLListBox* list = VLListBox::boxWithWidthHeight(static_cast<unsigned>(sizeInPoints(kRowSize).width),
                                                    static_cast<unsigned>(area->getContentSize().height));
    // The tag 1 inside the area "3" is what makes the list reachable as "3-1" for show(const
    // HeroWealth&).
    addWidget(area, list,
              {.position = {getNodeContentSize(area).width / 2 + 6, 0}, .anchor = kLowerMiddle, .tag = 1});

    std::vector<VLString> texts;
    for (std::size_t i = 0; i < life.values.size(); ++i)
        texts.push_back(kValueCaptions[i].with(life.values[i]));
    // The last text is held back for the button below.
    addRows(list, std::span(texts).first(texts.size() - 1));
    VLButton* button = VLButton::button();
    button->setTitle(texts.back().c_str(), getDefaultFontName(), getFontSize(kCellFontSize),
                     Palette::yellow());
    button->setSelectorOnButtonClicked({this, &LifeDataPanel::onClickedAttrBtn});
    addWidget(addCell(addRow(list), false), button,
              {.position = kCellTextPosition, .anchor = kLowerLeft, .tag = 1});
}

// Appends to the list that is already there and does nothing when there is none. The fourteen
// cells make seven rows, and they start on a fresh row, so the one with the button keeps its empty
// half.
void LifeDataPanel::show(const HeroWealth& wealth) {
    const auto owned = [](unsigned type) {
        return ItemProcessor::getSingleton()->getItemQuantityWithTypeID(type);
    };
    // One operand is widened first, so the sum is formed in 64 bits and cannot wrap at 32.
    const std::int64_t bulbs = std::int64_t{owned(3'901'000'021)} + callScript("TreasureHunt3_getNumberBULB");
    auto* list = findWidget<VLListBox>(root_.get(), kAttributeList);
    if (!list) return;
    const auto& values = wealth.values;
    // Ingots and coins are read as unsigned: a stored -1 is shown as 4294967295, not as a negative
    // amount.
    const auto ingots = static_cast<std::uint32_t>(values[2]);
    const auto coins = static_cast<std::uint32_t>(values[0]);
    // The order here is the order on screen, two to a row, and differs from that of the values:
    // index 1 comes first and index 0 fourth.
    const std::pair<const char*, std::int64_t> cells[] = {{"str5169", values[1]},
                                                          {"str5167", ingots},
                                                          {"str5171", values[3]},
                                                          {"str5168", coins},
                                                          {"str5170", values[4]},
                                                          {"str9294", values[5]},
                                                          {"str8161", values[6]},
                                                          {"str0340", values[7]},
                                                          {"str9347", values[8]},
                                                          {"strgb000089", values[9]},
                                                          {"strzjh00152", values[10]},
                                                          {"strgb000092", bulbs},
                                                          {"str30239", owned(3'901'000'031)},
                                                          {"str21158", owned(3'901'000'032)}};
    std::vector<VLString> texts;
    for (const auto& [key, value] : cells) texts.push_back(Caption{key}.with(value));
    addRows(list, texts);
}

void LifeDataPanel::onClickedAttrBtn() {
    showTipLua(languageText("strmr000018"));
}
