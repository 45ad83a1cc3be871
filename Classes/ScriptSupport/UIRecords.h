#pragma once

#include "vlengine/VLInputStream.h"
#include "vlengine/VLOutputStream.h"
#include "vlengine/VLString.h"

#include <cstdint>
#include <span>
#include <variant>
#include <vector>

// What layout files hold: a record for each widget, with the type's fields after those that all widgets
// have.
//
// Each type has one list of its fields, in the file's order. Whoever reads, writes or names them goes through
// it. A field's C++ type gives its width in the file; lists have up to 255 items. A field without a name is
// there for the file's sake only.
//
// Sizes and places are in design units. A text key without a text in the language table is the text itself.

struct UIBaseType {
    std::int32_t id = 0;  // the widget's tag
    std::uint8_t kind = 0;
    VLEngine::VLString anchorX;  // a decimal fraction
    VLEngine::VLString anchorY;
    std::int16_t x = 0;
    std::int16_t y = 0;
    std::int16_t width = 0;
    std::int16_t height = 0;
    std::int32_t parent = 0;  // 0 for the top
    std::int16_t unused1 = 0;
    std::int16_t unused2 = 0;
    VLEngine::VLString unused3;
};

struct UIVLButtonType : UIBaseType {
    static constexpr const char* kName = "button";
    VLEngine::VLString normalImage;
    VLEngine::VLString selectedImage;
    bool hasImages = false;
    VLEngine::VLString title;  // key
    std::int32_t unused = 0;
    VLEngine::VLString font;
    std::int16_t fontSize = 0;
    VLEngine::VLString titleImage;

    static void fields(auto& record, const auto& field) {
        field("normalImage", record.normalImage);
        field("selectedImage", record.selectedImage);
        field("hasImages", record.hasImages);
        field("title", record.title);
        field("", record.unused);
        field("font", record.font);
        field("fontSize", record.fontSize);
        field("titleImage", record.titleImage);
    }
};

struct UICheckBoxType : UIBaseType {
    static constexpr const char* kName = "checkBox";
    VLEngine::VLString text;  // no key
    bool selected = false;

    static void fields(auto& record, const auto& field) {
        field("text", record.text);
        field("selected", record.selected);
    }
};

struct UINodeType : UIBaseType {
    static constexpr const char* kName = "node";
    std::uint8_t unused = 0;
    bool canBeDragged = false;

    static void fields(auto& record, const auto& field) {
        field("", record.unused);
        field("canBeDragged", record.canBeDragged);
    }
};

struct UIEditType : UIBaseType {
    static constexpr const char* kName = "edit";
    VLEngine::VLString text;         // no key
    VLEngine::VLString placeHolder;  // key
    bool isPassword = false;
    std::int16_t maxCharacters = 0;
    std::int16_t fewestCharacters = 0;
    bool raisesScene = false;  // while the player types, so that the keyboard doesn't hide the field
    std::int32_t unused = 0;
    std::int16_t raiseHeight = 0;

    static void fields(auto& record, const auto& field) {
        field("text", record.text);
        field("placeHolder", record.placeHolder);
        field("isPassword", record.isPassword);
        field("maxCharacters", record.maxCharacters);
        field("fewestCharacters", record.fewestCharacters);
        field("raisesScene", record.raisesScene);
        field("", record.unused);
        field("raiseHeight", record.raiseHeight);
    }
};

// Files are other layouts of the same folder, by their numbers.
struct UIFormSetType : UIBaseType {
    static constexpr const char* kName = "table";
    std::int16_t pages = 0;
    std::int16_t rows = 0;
    std::int16_t columns = 0;
    std::int16_t columnWidth = 0;
    std::int16_t rowHeight = 0;
    std::vector<std::int16_t> cells;  // files; the first one serves cells beyond the list

    static void fields(auto& record, const auto& field) {
        field("pages", record.pages);
        field("rows", record.rows);
        field("columns", record.columns);
        field("columnWidth", record.columnWidth);
        field("rowHeight", record.rowHeight);
        field("cells", record.cells);
    }
};

struct UIWindowType : UIBaseType {
    static constexpr const char* kName = "window";
    bool hasCloseButton = false;

    static void fields(auto& record, const auto& field) { field("hasCloseButton", record.hasCloseButton); }
};

struct UILabelType : UIBaseType {
    static constexpr const char* kName = "label";
    VLEngine::VLString font;  // ignored
    std::int16_t fontSize = 0;
    VLEngine::VLString text;  // key

    static void fields(auto& record, const auto& field) {
        field("font", record.font);
        field("fontSize", record.fontSize);
        field("text", record.text);
    }
};

struct UIListType : UIBaseType {
    static constexpr const char* kName = "list";
    std::int16_t unusedBefore = 0;
    std::vector<std::int16_t> items;  // files
    std::vector<std::int16_t> unusedList;
    std::int16_t unusedAfter = 0;

    static void fields(auto& record, const auto& field) {
        field("", record.unusedBefore);
        field("items", record.items);
        field("", record.unusedList);
        field("", record.unusedAfter);
    }
};

struct UIPageHintType : UIBaseType {
    static constexpr const char* kName = "pageHint";
    std::int32_t unused = 0;
    std::uint8_t type = 0;

    static void fields(auto& record, const auto& field) {
        field("", record.unused);
        field("type", record.type);
    }
};

struct UIPageScrollBoxType : UIBaseType {
    static constexpr const char* kName = "pageBox";
    std::int16_t pageCount = 0;       // 0 for one; the width is that of all pages together
    std::vector<std::int16_t> pages;  // files

    static void fields(auto& record, const auto& field) {
        field("pageCount", record.pageCount);
        field("pages", record.pages);
    }
};

struct UIProGressType : UIBaseType {
    static constexpr const char* kName = "progressBar";
    std::int16_t maximum = 0;
    std::int16_t value = 0;

    static void fields(auto& record, const auto& field) {
        field("maximum", record.maximum);
        field("value", record.value);
    }
};

// Only the first of each list of numbers counts.
struct UIRadioGroupType : UIBaseType {
    static constexpr const char* kName = "radioGroup";
    std::vector<std::int16_t> rows;
    std::vector<std::int16_t> columns;
    std::vector<std::int16_t> columnWidth;
    std::vector<std::int16_t> rowHeight;
    std::vector<VLEngine::VLString> captions;
    std::int16_t selected = 0;
    std::int16_t unused = 0;

    static void fields(auto& record, const auto& field) {
        field("rows", record.rows);
        field("columns", record.columns);
        field("columnWidth", record.columnWidth);
        field("rowHeight", record.rowHeight);
        field("captions", record.captions);
        field("selected", record.selected);
        field("", record.unused);
    }
};

struct UISlideCtrType : UIBaseType {
    static constexpr const char* kName = "scrollBox";
    std::int32_t content = 0;  // file

    static void fields(auto& record, const auto& field) { field("content", record.content); }
};

struct UITextType : UIBaseType {
    static constexpr const char* kName = "textBox";
    VLEngine::VLString font;
    std::int16_t fontSize = 0;
    VLEngine::VLString text;  // key; marked up

    static void fields(auto& record, const auto& field) {
        field("font", record.font);
        field("fontSize", record.fontSize);
        field("text", record.text);
    }
};

struct UIImageBoxType : UIBaseType {
    static constexpr const char* kName = "image";
    VLEngine::VLString image;
    bool isPart = false;
    std::vector<std::int16_t> part;  // x, y, width, height

    static void fields(auto& record, const auto& field) {
        field("image", record.image);
        field("isPart", record.isPart);
        field("part", record.part);
    }
};

struct UIPageType : UIBaseType {
    static constexpr const char* kName = "multiPage";
    std::uint8_t type = 0;
    std::vector<VLEngine::VLString> titles;  // keys
    std::vector<std::int16_t> pages;         // files

    static void fields(auto& record, const auto& field) {
        field("type", record.type);
        field("titles", record.titles);
        field("pages", record.pages);
    }
};

// In the order of the types' numbers, from 2.
using UIRecord =
    std::variant<UIVLButtonType, UICheckBoxType, UINodeType, UIEditType, UIFormSetType, UIWindowType,
                 UILabelType, UIListType, UIPageHintType, UIPageScrollBoxType, UIProGressType,
                 UIRadioGroupType, UISlideCtrType, UITextType, UIImageBoxType, UIPageType>;

int typeOf(const UIRecord& record);
const UIBaseType& baseOf(const UIRecord& record);
// A record of each type, with its number as the kind.
const std::vector<UIRecord>& emptyUIRecords();

// Calls field(name, value) for every field of a record that may be constant.
template <class Record, class Visit>
void forEachField(Record& record, const Visit& field) {
    field("id", record.id);
    field("", record.kind);
    field("anchorX", record.anchorX);
    field("anchorY", record.anchorY);
    field("x", record.x);
    field("y", record.y);
    field("width", record.width);
    field("height", record.height);
    field("", record.parent);
    field("", record.unused1);
    field("", record.unused2);
    field("", record.unused3);
    record.fields(record, field);
}

// The records in the file's order. Where the file is cut off, they end before the first incomplete one.
std::vector<UIRecord> readUIRecords(VLEngine::VLInputStream& file);
// A file holds at most 255 records, and a list as many items.
void writeUIRecords(std::span<const UIRecord> records, VLEngine::VLOutputStream& file);
