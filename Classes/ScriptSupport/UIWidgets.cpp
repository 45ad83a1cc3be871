/*
 * Makes the widget for one layout record. UICreater::bulid calls createWidget, which turns down a
 * record whose kind doesn't fit and picks the builder for the record's C++ type from kBuilders. A
 * builder makes the widget, gives it tag, anchor and place, and connects it to ScriptEventListener
 * where scripts must hear of it. Builders of containers call back into UICreater for the layouts
 * inside, so nested files share the limits of one UILoad. Adding the widget to its parent is left
 * to UICreater.
 */
#include "ScriptSupport/UIWidgets.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "ScriptSupport/ScriptContent.h"
#include "ScriptSupport/ScriptEventListener.h"
#include "ScriptSupport/UICreater.h"
#include "UI/Build.h"
#include "UI/TextParser.h"
#include "VLButton.h"
#include "VLCheckBox.h"
#include "VLDragNode.h"
#include "VLEdit.h"
#include "VLImage.h"
#include "VLLabel.h"
#include "VLListBox.h"
#include "VLMultiPage.h"
#include "VLPageHint.h"
#include "VLProgressBar.h"
#include "VLRadioGroup.h"
#include "VLTable.h"
#include "VLTableBox.h"
#include "VLTextBox.h"
#include "VLWindow.h"

#include <algorithm>
#include <string>
#include <tuple>

using namespace VLEngine;

namespace {

constexpr float kEditFontSize = 15;
constexpr float kCaptionFontSize = 12;

const char* textOf(const VLString& key) {
    return languageText(key.c_str());
}

// Layout files name their images without the folder. Returns null for a missing one.
const char* layoutImagePath(const VLString& name) {
    return uiImagePath(("img/" + name.str()).c_str());
}

engine::Point placeOf(const UIBaseType& record) {
    return {static_cast<float>(record.x), static_cast<float>(record.y)};
}

// A negative width or height counts as 0, as boxSizeOf turns the result into unsigned numbers,
// which is undefined in C++ for a negative float.
engine::Size sizeOf(const UIBaseType& record) {
    return {std::max<float>(record.width, 0), std::max<float>(record.height, 0)};
}

// Boxes are made with a size in whole points.
struct BoxSize {
    unsigned width;
    unsigned height;
};
// Fractions are cut off: a width of 101 at a scale of 1.5 gives 151.
BoxSize boxSizeOf(const UIBaseType& record) {
    const engine::Size size = sizeOf(record);
    return {static_cast<unsigned>(size.width * uiScale().x),
            static_cast<unsigned>(size.height * uiScale().y)};
}

void place(VLNode* widget, const UIBaseType& record) {
    widget->setTag(record.id);
    widget->setAnchorPoint({record.anchorX.toFloat(), record.anchorY.toFloat()});
    setNodePostion(widget, placeOf(record));
}

void placeWithSize(VLNode* widget, const UIBaseType& record) {
    setNodeContentSize(widget, sizeOf(record));
    place(widget, record);
}

// Builds another layout to fill a container with. Returns null when it is missing.
VLNode* layoutInside(int file, UICreater& creater) {
    VLNode* tree = creater.layoutInside(file);
    if (!tree) return nullptr;
    // The file number replaces the tag of the layout's own top record, so a path to a widget
    // inside names the file at this step.
    tree->setTag(file);
    tree->setAnchorPoint(kLowerLeft);
    tree->setPosition(0, 0);
    return tree;
}

void rememberItem(VLNode* box, const std::vector<std::int16_t>& files, const UICreater& creater) {
    if (!files.empty()) setScriptRecord(*box, ItemReference{creater.folder(), files.front()});
}

// A button that names one of these images gets the standard skin instead, in the image's size.
constexpr struct StandardButton {
    const char* picture;
    engine::Size size;
} kStandardButtons[] = {
    {"btn0120.png", {60, 26}}, {"btn0121.png", {60, 26}}, {"btn0240.png", {90, 32}},
    {"btn0241.png", {90, 32}}, {"img0008.png", {90, 32}}, {"img0009.png", {90, 32}},
};

constexpr int kShortestPictureName = 4;

void setPictures(VLButton* button, const UIVLButtonType& record) {
    const auto ifThere = [](const VLString& name) {
        return name.length() >= kShortestPictureName ? layoutImagePath(name) : nullptr;
    };
    if (const char* file = ifThere(record.normalImage)) button->setBackgroundImage(file);
    if (const char* file = ifThere(record.selectedImage)) button->setSelectedImage(file);
    if (const char* file = ifThere(record.titleImage)) button->setTitle(file);
}

// The cases are tried in this order: a standard picture, no pictures, the word "form", and
// pictures of its own. One matching name of the two is enough, and a standard picture overrides
// the record's size: btn0120.png in a 200 x 50 record gives a button of 60 x 26.
void setSkin(VLButton* button, const UIVLButtonType& record) {
    const auto isNamed = [&](const char* name) {
        return record.normalImage == name || record.selectedImage == name;
    };
    const auto* standard = std::ranges::find_if(kStandardButtons, isNamed, &StandardButton::picture);
    if (standard != std::end(kStandardButtons)) {
        button->setButtonType(EnumBtnType9Atlas);
        setNodeContentSize(button, standard->size);
    } else if (record.normalImage.length() < 3 && record.selectedImage.length() < 3) {
        button->setButtonType(EnumBtnType9Atlas);
        setNodeContentSize(button, sizeOf(record));
    } else if (isNamed("form")) {
        button->setButtonType(EnumBtnTypeForm);
        setNodeContentSize(button, sizeOf(record));
    } else {
        setPictures(button, record);
    }
}

VLNode* createButton(const UIVLButtonType& record, UICreater&) {
    VLButton* button = VLButton::button();
    place(button, record);
    button->setTitle(textOf(record.title), record.font.c_str(), getFontSize(record.fontSize));
    // Without images, a button takes the record's size only when it has no title; with a title, no
    // size is set here.
    if (record.hasImages)
        setSkin(button, record);
    else if (record.title.isEmpty())
        setNodeContentSize(button, sizeOf(record));
    button->setSelectorOnButtonClicked(
        {ScriptEventListener::getSingleton(), &ScriptEventListener::onButtonClicked});
    return button;
}

VLNode* createVLCheckBox(const UICheckBoxType& record, UICreater&) {
    VLCheckBox* box = VLCheckBox::box();
    box->setSelectorOnButtonClicked(
        {ScriptEventListener::getSingleton(), &ScriptEventListener::onCheckBoxClicked});
    box->setDescribe(record.text.c_str(), getDefaultFontName(), getFontSize(kCaptionFontSize));
    box->setSelect(record.selected);
    place(box, record);
    return box;
}

VLNode* createNode(const UINodeType& record, UICreater&) {
    VLDragNode* node = VLDragNode::node();
    node->setDragEnabled(record.canBeDragged);
    placeWithSize(node, record);
    return node;
}

VLNode* createVLEdit(const UIEditType& record, UICreater&) {
    VLEdit* edit = VLEdit::editWithFont("", getFontSize(kEditFontSize));
    placeWithSize(edit, record);
    if (record.raisesScene) edit->setDelegate(ScriptEventListener::getSingleton());
    // Stored for every edit, also with raises false, while the delegate above is set only where
    // the scene is to be raised.
    setScriptRecord(*edit, EditRaise{.raises = record.raisesScene, .height = record.raiseHeight});
    edit->setPlaceHolder(textOf(record.placeHolder));
    edit->setIsPasswordText(record.isPassword);
    // The editor writes "null" for a text that was never set.
    if (!(record.text == "null")) edit->setContentText(record.text.c_str());
    // As an unsigned number, -1 becomes 4294967295. The minimum below is held at 0 or more, since
    // the same conversion would ask for more characters than anyone can type.
    edit->setMaxCharCount(static_cast<unsigned>(record.maxCharacters));  // -1 for no limit
    edit->setMinCharCount(static_cast<unsigned>(std::max<int>(record.fewestCharacters, 0)));
    return edit;
}

// Rows and columns must not be negative, which createVLTable checks first; the unsigned
// conversions would make huge counts of them.
VLTable* createTable(const UIFormSetType& record, UICreater& creater) {
    VLTable* table = VLTable::table();
    table->setNumberOfColumns(static_cast<unsigned>(record.columns));
    table->setNumberOfRows(static_cast<unsigned>(record.rows));
    for (int i = 0; i < record.columns; ++i) setNodeWidthForColumn(table, record.columnWidth, i);
    for (int i = 0; i < record.rows; ++i) setNodeHeightForRow(table, record.rowHeight, i);
    table->reflashData();

    const std::vector<std::int16_t>& files = record.cells;
    // With 2 rows, 3 columns and the files {7, 8}, cell 0 gets layout 7, cell 1 gets 8, and cells
    // 2 to 5 get 7 again. UILoad reads a repeated file once, but its widgets are built anew for
    // each cell. Without files the cells stay empty.
    for (int i = 0; i < record.rows * record.columns && !files.empty(); ++i) {
        const auto index = static_cast<std::size_t>(i);
        VLNode* cell = table->getChildByTag(i);
        VLNode* content = layoutInside(index < files.size() ? files[index] : files.front(), creater);
        if (!cell || !content) continue;
        // Overrides the lower left corner that layoutInside set, so that the content sits in the
        // cell's middle.
        content->setAnchorPoint(kCenterAnchor);
        setNodePostion(content, middleOf(cell));
        cell->addChild(content);
    }
    return table;
}

VLNode* createVLTable(const UIFormSetType& record, UICreater& creater) {
    const BoxSize size = boxSizeOf(record);
    VLTableBox* box = VLTableBox::boxWithWidthHeight(size.width, size.height);
    if (!box) return nullptr;
    place(box, record);
    const bool isTable = record.rows >= 0 && record.columns >= 0;
    // Each page is counted before it is built. With 100 rows and 30 columns the first page adds
    // 3000, and the second takes the load past 5000, so the whole box is given up. The count isn't
    // taken back then, so later widgets of the same load are refused too.
    for (int i = 0; i < record.pages && isTable; ++i) {
        // A page without cells is a widget too, and its rows or columns take their room.
        if (!creater.mayMake(std::max<int>(record.rows, 1) * std::max<int>(record.columns, 1)))
            return nullptr;
        box->addTable(createTable(record, creater));
    }
    rememberItem(box, record.cells, creater);
    return box;
}

VLNode* createVLWindow(const UIWindowType& record, UICreater&) {
    VLWindow* window = VLWindow::window();
    if (!window) return nullptr;
    placeWithSize(window, record);
    window->setCloseButtonVisibled(record.hasCloseButton);
    return window;
}

VLNode* createVLLabel(const UILabelType& record, UICreater&) {
    VLLabel* label =
        VLLabel::labelWithStringFont(textOf(record.text), getDefaultFontName(), getFontSize(record.fontSize));
    if (label) place(label, record);
    return label;
}

VLNode* createVLList(const UIListType& record, UICreater& creater) {
    const BoxSize size = boxSizeOf(record);
    VLListBox* list = VLListBox::boxWithWidthHeight(size.width, size.height);
    if (!list) return nullptr;
    place(list, record);
    list->setDelegate(ScriptEventListener::getSingleton());
    // Items are taken from the creater directly, so unlike pages and cells they keep the tag and
    // anchor of their own record.
    for (const std::int16_t file : record.items) list->addItem(creater.layoutInside(file));
    return list;
}

// The hint isn't tied to its box yet; UICreater::addPageHint does so when the hint's parent is a
// page box or a table.
VLNode* createVLPageHnit(const UIPageHintType& record, UICreater&) {
    VLPageHint* hint = VLPageHint::hintWithType(record.type);
    if (hint) placeWithSize(hint, record);
    return hint;
}

// The record's size is that of all pages together, and the box shows one of them.
VLNode* createVLPageScrollBox(const UIPageScrollBoxType& record, UICreater& creater) {
    // A count of 0 or less means one page, which also keeps the divisions below from dividing by
    // zero.
    const int pages = std::max<int>(record.pageCount, 1);
    // A record 960 wide with 3 pages gives a page width of 320. The box is made that wide, scaled
    // to points, and placeWithSize then sets the full 960 as its content size.
    const int pageWidth = std::max<int>(record.width, 0) / pages;
    VLPageScrollBox* box = VLPageScrollBox::boxWithWidthHeight(
        static_cast<unsigned>(static_cast<float>(pageWidth) * uiScale().x), boxSizeOf(record).height);
    if (!box) return nullptr;
    placeWithSize(box, record);
    box->setScrollVertical(false);
    for (int i = 0; i < static_cast<int>(record.pages.size()); ++i) {
        VLNode* page = layoutInside(record.pages[static_cast<std::size_t>(i)], creater);
        if (!page) continue;
        // Multiplying before dividing keeps rounding from adding up: at a width of 101 and 3
        // pages, the page at index 2 starts at 202 / 3 = 67, not at 2 * 33 = 66. A page that is
        // missing leaves its room empty, as i still counts it.
        const int left = record.width * i / pages;
        setNodePostion(page, {static_cast<float>(left), 0});
        box->addChild(page);
    }
    rememberItem(box, record.pages, creater);
    return box;
}

VLNode* createVLProBar(const UIProGressType& record, UICreater&) {
    VLProgressBar* bar = VLProgressBar::barWithType(EnumProgressBarTypeGay);
    if (!bar) return nullptr;
    place(bar, record);
    bar->setValue(static_cast<unsigned>(std::max<int>(record.value, 0)));
    bar->setMaxValue(static_cast<unsigned>(std::max<int>(record.maximum, 0)));
    return bar;
}

VLNode* createVLRadioGroup(const UIRadioGroupType& record, UICreater& creater) {
    const auto first = [](const std::vector<std::int16_t>& list) {
        return list.empty() ? 0 : std::max<int>(list.front(), 0);
    };
    // Two 16-bit numbers give at most 32767 * 32767 = 1073676289, which an int holds. The buttons
    // are counted before the group is made, so a group that is too large costs nothing.
    const int count = first(record.rows) * first(record.columns);
    if (!creater.mayMake(count)) return nullptr;
    VLRadioGroup* group = VLRadioGroup::newVLRadioGroup();
    place(group, record);
    group->setRowAndColumnCount(first(record.rows), first(record.columns));
    group->setRowWidthAncColumnHeight(first(record.columnWidth), first(record.rowHeight));
    group->setDelegate(ScriptEventListener::getSingleton());
    for (int i = 0; i < count; ++i) {
        const auto index = static_cast<std::size_t>(i);
        const char* caption = index < record.captions.size() ? record.captions[index].c_str() : " ";
        group->setDescribe(i, caption, getDefaultFontName(), getFontSize(kCaptionFontSize));
    }
    group->setSelectIndex(record.selected);
    return group;
}

// Stored layouts give the size of these boxes in points, not in design units.
VLNode* createVLScrollBox(const UISlideCtrType& record, UICreater& creater) {
    const engine::Size size = sizeOf(record);
    VLScrollBox* box = VLScrollBox::boxWithWidthHeight(static_cast<unsigned>(size.width),
                                                       static_cast<unsigned>(size.height));
    if (!box) return nullptr;
    place(box, record);
    if (VLNode* content = layoutInside(record.content, creater)) box->addChild(content);
    return box;
}

VLNode* createVLText(const UITextType& record, UICreater&) {
    const BoxSize size = boxSizeOf(record);
    VLTextBox* box = VLTextBox::boxWithWidthHeightFont(size.width, size.height, record.font.c_str(),
                                                       getFontSize(record.fontSize));
    if (!box) return nullptr;
    // The parser is set before the text, which may hold markup for it.
    box->setParserDelegate(TextParser::getSingleton());
    box->setScrollHorizontal(false);
    box->setText(textOf(record.text));
    place(box, record);
    return box;
}

PicturePart partOf(const UIImageBoxType& record) {
    // A list of fewer than four numbers is treated like a record that is no part, so the indexes
    // below stay in range.
    if (!record.isPart || record.part.size() < 4) return {};
    const auto& part = record.part;
    return setRealRect({{static_cast<float>(part[0]), static_cast<float>(part[1])},
                        {static_cast<float>(part[2]), static_cast<float>(part[3])}});
}

VLNode* createVLImage(const UIImageBoxType& record, UICreater&) {
    if (record.isPart && record.image.length() < kShortestPictureName) return nullptr;
    VLImage* image = VLImage::imageWithFile(layoutImagePath(record.image), partOf(record));
    if (image) place(image, record);
    return image;
}

VLNode* createVLMultiPage(const UIPageType& record, UICreater& creater) {
    VLMultiPage* pages = VLMultiPage::pageWithType(record.type);
    if (!pages) return nullptr;
    placeWithSize(pages, record);
    // Counts the pages that were added, while i counts those in the list. With pages {4, 5, 6} and
    // 5 missing, layout 6 takes the title at index 2 but becomes page 1 of the box.
    unsigned added = 0;
    for (std::size_t i = 0; i < record.pages.size(); ++i) {
        VLNode* page = layoutInside(record.pages[i], creater);
        if (!page) continue;
        pages->addPage(page);
        const char* title = i < record.titles.size() ? textOf(record.titles[i]) : " ";
        pages->setTitleAtPage(title, getDefaultFontName(), getFontSize(kCaptionFontSize), added++);
    }
    return pages;
}

// Looking up a tuple entry by type compiles only when exactly one entry has that type, so a record
// type without a builder, or with two, is an error at build time.
template <class Record>
using Builder = VLNode* (*)(const Record&, UICreater&);

// There is one builder for each type of record, found by its parameter's type.
constexpr auto kBuilders =
    std::make_tuple(createButton, createVLCheckBox, createNode, createVLEdit, createVLTable, createVLWindow,
                    createVLLabel, createVLList, createVLPageHnit, createVLPageScrollBox, createVLProBar,
                    createVLRadioGroup, createVLScrollBox, createVLText, createVLImage, createVLMultiPage);

}  // namespace

VLNode* createWidget(const UIRecord& record, UICreater& creater) {
    // In a broken file, a record's kind may not match its fields.
    if (baseOf(record).kind != typeOf(record)) return nullptr;
    return std::visit(
        [&]<class Record>(const Record& fields) {
            return std::get<Builder<Record>>(kBuilders)(fields, creater);
        },
        record);
}
