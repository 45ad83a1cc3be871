/*
 * Turns the commands of a widget script into calls on the widgets of the running scene. Both
 * parseData functions read commands and hand them one by one to processMethod, which finds the
 * widget by its path, picks an entry of kMethods by number and kind, and runs it with the
 * command's argument. Entries for one widget class are wrapped in on, which casts the node first.
 * Methods that read a widget add to the event that ScriptRequest holds, so their values are sent
 * only when the script runs between its beginEvent and commitEvent.
 */
#include "ScriptSupport/ScriptDataParser.h"

#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "ScriptSupport/ScriptContent.h"
#include "ScriptSupport/ScriptRequest.h"
#include "ScriptSupport/UIEditorParser.h"
#include "ScriptSupport/WidgetCommand.h"
#include "UI/Build.h"
#include "UI/ParsedNode.h"
#include "VLAnimationNode.h"
#include "VLButton.h"
#include "VLCheckBox.h"
#include "VLEdit.h"
#include "VLImage.h"
#include "VLLabel.h"
#include "VLListBox.h"
#include "VLRadioGroup.h"
#include "VLRole.h"
#include "VLRoleNode.h"
#include "VLTable.h"
#include "VLTableBox.h"
#include "VLTextBox.h"
#include "VLWindow.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLFile.h"

#include <algorithm>
#include <cmath>
#include <map>

using namespace VLEngine;

namespace {

constexpr float kCaptionFontSize = 15;

// A command's argument: a text as a whole, or fields separated by "-". Missing fields are empty, or 0.
class Argument {
public:
    // This isn't explicit, because processMethod passes a command's argument where a method
    // expects an Argument, and the text is split at that point. The default separator is also the
    // minus sign, so no field can hold a negative number, while the whole text keeps its sign.
    Argument(const VLString& text, std::string_view separator = "-")
        : text_(text), fields_(text.split(separator)) {}

    const VLString& text() const { return text_; }
    const char* c_str() const { return text_.c_str(); }
    int number() const { return text_.toInt(); }
    bool flag() const { return number() != 0; }

    const std::map<int, VLString>& fields() const { return fields_; }
    // For "120-45", field(1) is "45" and field(2) is empty. The lookup uses find because
    // operator[] would add the missing field to the map.
    VLString field(int index) const {
        const auto found = fields_.find(index);
        return found == fields_.end() ? VLString() : found->second;
    }
    int number(int index) const { return field(index).toInt(); }
    float length(int index) const { return static_cast<float>(number(index)); }
    // Returns the rectangle in the first field's image that the next four fields name.
    engine::Rect part() const { return setRealRect({{length(1), length(2)}, {length(3), length(4)}}); }

private:
    VLString text_;
    std::map<int, VLString> fields_;
};

// Reads a colour 0xRRGGBB that is written as a decimal number.
engine::Color parseColorValue(const VLString& text) {
    // For example, "16744448" is 0xFF8000 and gives red 255, green 128 and blue 0. The cast to
    // eight bits drops whatever lies above each channel, and the colour is always opaque. A
    // missing field reads as 0 and so gives black.
    const auto value = static_cast<unsigned>(text.toInt());
    const auto channel = [&](int shift) { return static_cast<std::uint8_t>(value >> shift); };
    return {channel(16), channel(8), channel(0), 255};
}

VLNode* layout(const Argument& argument) {
    return UIEditorParser::getSingleton()->getUIWithFile(argument.number(0), argument.number(1));
}

// Numbers and texts go into separate lists of the current event. Their order among each other is
// lost, and commitEvent sends only the first six of each.
void report(int value) {
    ScriptRequest::getSingleton()->addIntData(value);
}
void report(const char* text) {
    ScriptRequest::getSingleton()->addStringData(text);
}

// Any widget.

void moveTo(VLNode& node, const Argument& argument) {
    setNodePostion(&node, {argument.length(0), argument.length(1)});
}
void attachScript(VLNode& node, const Argument& argument) {
    // The text goes in whole, with its dashes, because these bytes are what ScriptEventListener
    // later runs as a script.
    node.setScriptContent(std::as_bytes(std::span(argument.text().str())));
}
void setVisible(VLNode& node, const Argument& argument) {
    node.setIsVisible(argument.flag());
}
void remove(VLNode& node, const Argument&) {
    node.removeFromParentAndCleanup(true);
}
// Adds the fields that look like "#text#" or "$number$" to the event for the server.
void reportConstants(VLNode&, const Argument& argument) {
    // "#abc#" adds the text "abc" and "$42$" adds the number 42; other fields are skipped. The
    // length test comes first since front and back need a character, and since a lone "#" would
    // otherwise match itself. A constant can't contain "-", which has already split the argument.
    for (const auto& [index, field] : argument.fields()) {
        const std::string_view text = field;
        if (text.size() < 2 || text.front() != text.back()) continue;
        const VLString value = text.substr(1, text.size() - 2);
        if (text.front() == '#') report(value.c_str());
        if (text.front() == '$') report(value.toInt());
    }
}
void openLayout(VLNode&, const Argument& argument) {
    VLNode* root = runningUINode();
    // The layout is built only when there is a root to take it.
    VLNode* tree = root ? layout(argument) : nullptr;
    if (tree) root->addChild(tree);
}
void closeLayout(VLNode&, const Argument& argument) {
    // The field is the tag of the layout's root, not its folder or file, and only direct children
    // of the scene's UI root are searched.
    if (VLNode* root = runningUINode()) root->removeChildByTag(argument.number(0), true);
}
void requestScript(VLNode&, const Argument& argument) {
    // This only sends the request. The window opens later, when the server's answer reaches
    // ScriptRequest::responseScript.
    ScriptRequest::getSingleton()->requestScript(argument.number(0), argument.number(1));
}

// Windows. Stored scripts also size other widgets through this.

void setSize(VLNode& node, const Argument& argument) {
    // This takes any node and stands in the table without on, so no cast turns other widget
    // classes away. The command must still name the kind Window.
    setNodeContentSize(&node, {argument.length(0), argument.length(1)});
}
void setWindowTitle(VLWindow& window, const Argument& argument) {
    window.setTitle(argument.c_str());
}
template <class Widget>
void setBackground(Widget& widget, const Argument& argument) {
    widget.setBackgroundColor(parseColorValue(argument.text()));
}

// Buttons.

void setTitle(VLButton& button, const Argument& argument) {
    // Only fields 0 and 3 count: "Go-1-2-255" gives the caption "Go" in the colour 0x0000FF,
    // whatever stands between them. A caption ends at its first dash.
    button.setTitle(argument.field(0).c_str(), getDefaultFontName(), getFontSize(kCaptionFontSize),
                    parseColorValue(argument.field(3)));
}
void setTitlePicture(VLButton& button, const Argument& argument) {
    button.setTitle(uiImagePath(argument.field(0).c_str()));
}
void setPicture(VLButton& button, const Argument& argument) {
    button.setBackgroundImage(uiImagePath(argument.field(0).c_str()));
}
void setPicturePart(VLButton& button, const Argument& argument) {
    // Five fields are needed, such as "a.png-0-0-64-32" for the part at 0, 0 that is 64 wide and
    // 32 high. The picture's name can't contain a dash here, unlike in setImagePart.
    button.setBackgroundImage(uiImagePath(argument.field(0).c_str()), argument.part());
}
void setSelectedPicture(VLButton& button, const Argument& argument) {
    button.setSelectedImage(uiImagePath(argument.field(0).c_str()));
}
void setUnderline(VLButton& button, const Argument& argument) {
    button.setUnderlineVisibled(argument.flag());
}
void setEnabled(VLButton& button, const Argument& argument) {
    button.setIsTouchEnabled(argument.flag());
}

// Returns an empty path for the number 0 and for an item whose icon file doesn't exist. Callers
// then leave the picture as it was. The rectangle is only there because itemIconPath takes one.
VLString itemPicture(const Argument& argument) {
    engine::Rect part;
    if (argument.number() == 0) return {};
    const VLString path = itemIconPath(argument.number(), part);
    return VLFile::isFileExists(path.c_str()) ? path : VLString();
}
void setItem(VLButton& button, const Argument& argument) {
    if (const VLString path = itemPicture(argument); !path.isEmpty()) button.setBackgroundImage(path.c_str());
}

// Fields for typed text.

void setText(VLEdit& edit, const Argument& argument) {
    edit.setContentText(argument.c_str());
}
void setPlaceHolder(VLEdit& edit, const Argument& argument) {
    edit.setPlaceHolder(argument.c_str());
}
void reportText(VLEdit& edit, const Argument&) {
    report(edit.getContentText());
}

// Images.

void setImage(VLImage& image, const Argument& argument) {
    image.setImage(uiImagePath(argument.text().c_str()));
}
void setImagePart(VLImage& image, const Argument& argument) {
    // Images separate their fields by "|", so the whole text is split anew and the fields made by
    // "-" are ignored. "a-b.png|0|0|64|32" therefore names the picture "a-b.png".
    const Argument fields(argument.text(), "|");
    image.setImage(uiImagePath(fields.field(0).c_str()), fields.part());
}
void setImageItem(VLImage& image, const Argument& argument) {
    if (const VLString path = itemPicture(argument); !path.isEmpty()) image.setImage(path.c_str());
}

// Labels.

void setLabelText(VLLabel& label, const Argument& argument) {
    label.setText(argument.c_str());
}
void setLabelColor(VLLabel& label, const Argument& argument) {
    label.setColor(parseColorValue(argument.text()));
}
void reportLabelText(VLLabel& label, const Argument&) {
    report(label.getText());
}

// Lists.

VLNode* furtherItem(const VLNode& box) {
    // The box itself carries the layout for its further items, as a record in its script content.
    // Content of any other size, such as most scripts, gives null. The file number becomes the tag
    // of the new item, and that is the number reportSelectedItem sends when the player has chosen
    // it.
    const auto item = scriptRecord<ItemReference>(box);
    if (!item) return nullptr;
    VLNode* tree = UIEditorParser::getSingleton()->getUIWithFile(item->folder, item->file);
    if (tree) tree->setTag(item->file);
    return tree;
}
void addItem(VLListBox& list, const Argument&) {
    list.addItem(furtherItem(list));
}
void insertItem(VLListBox& list, const Argument& argument) {
    // The whole argument is the index, counted from 0, and an empty one reads as 0.
    list.insertItemAtIndex(furtherItem(list), static_cast<unsigned>(argument.number()));
}
void removeItem(VLListBox& list, const Argument& argument) {
    list.removeItemAtIndex(static_cast<unsigned>(argument.number()));
}
void removeAllItems(VLListBox& list, const Argument&) {
    list.removeAllItems();
}
void addLayout(VLListBox& list, const Argument& argument) {
    // Unlike those from furtherItem, this item keeps the tag that its layout gave it.
    list.addItem(layout(argument));
}
void addText(VLListBox& list, const Argument& argument) {
    list.addItem(getItemTextNode(argument.c_str()));
}
void reportItemCount(VLListBox& list, const Argument&) {
    report(static_cast<int>(list.itemCount()));
}
void reportSelectedItem(VLListBox& list, const Argument&) {
    // Without a selection nothing is added, not even a 0, so numbers that later commands report
    // move up one place in the event.
    if (const VLNode* item = list.getSelectedItem()) report(item->getTag());
}

// Boxes with pages, and those whose pages are tables.

void reportPageCount(VLPageScrollBox& box, const Argument&) {
    report(box.getPageCount());
}
void reportPageIndex(VLPageScrollBox& box, const Argument&) {
    report(box.getPageIndex());
}
void addPage(VLTableBox& box, const Argument&) {
    box.addPage(furtherItem(box));
}
// Lays a button with a normal and a selected frame over each cell of each page's table. Cells are
// found by their tags, which run from 0 to rows times columns minus 1, so a table of 3 rows and 4
// columns is searched for the tags 0 to 11. Missing tables and cells are passed over.
void frameCells(VLTableBox& box, const Argument&) {
    const char* normal = uiImagePath("img/item_frame.png");
    const char* selected = uiImagePath("img/item_frame_select.png");
    for (int page = 0; page < box.getPageCount(); ++page) {
        VLTable* table = box.getTableByIndex(static_cast<unsigned>(page));
        if (!table) continue;
        table->reflashData();
        const int cells = static_cast<int>(table->getNumberOfRows() * table->getNumberOfColumns());
        for (int i = 0; i < cells; ++i) {
            VLNode* cell = table->getChildByTag(i);
            if (!cell) continue;
            VLButton* frame = VLButton::button();
            frame->setAnchorPoint(kCenterAnchor);
            const engine::Size size = getNodeContentSize(cell);
            // Fractions are cut from the size before the middle is taken, so a cell of 61.7 by
            // 40.2 counts as 61 by 40.
            setNodePostion(frame, engine::Size{std::trunc(size.width), std::trunc(size.height)}.middle());
            frame->setBackgroundImage(normal);
            frame->setSelectedImage(selected);
            // The tag counts on across the pages: with 12 cells to a page, cell 5 of page 2 gets 2
            // * 12 + 5 = 29. Tags stay distinct as long as the tables have equally many cells.
            cell->addChild(frame, 0, page * cells + i);
        }
    }
}

// Boxes with marked-up text.

void setBoxText(VLTextBox& box, const Argument& argument) {
    // The text boxes take the argument whole, so their text may contain dashes.
    box.setText(argument.c_str());
}
void addBoxText(VLTextBox& box, const Argument& argument) {
    box.addText(argument.c_str());
}
void addBoxLine(VLTextBox& box, const Argument& argument) {
    box.addLine(argument.c_str());
}

// Animations and roles.

VLAnimation* animationById(const Argument& argument) {
    // Field 0 is passed as it is and field 1 as an unsigned number. The next function reads the
    // same fields but looks the animation up by index instead of id.
    return VLAnimationFactory::getSingleton()->generateAnimationById(
        argument.number(0), static_cast<unsigned>(argument.number(1)));
}
VLAnimation* animationByIndex(const Argument& argument) {
    return VLAnimationFactory::getSingleton()->generateAnimationByIndex(
        argument.number(0), static_cast<unsigned>(argument.number(1)));
}
void setAnimationById(VLAnimationNode& node, const Argument& argument) {
    node.setAnimation(animationById(argument));
}
void setAnimationByIndex(VLAnimationNode& node, const Argument& argument) {
    node.setAnimation(animationByIndex(argument));
}
void setRoleAnimationById(VLRoleNode& node, const Argument& argument) {
    // The animation belongs to the role inside the node, so a node without a role ignores the
    // command, and no animation is generated for it.
    if (VLRole* role = node.getRole()) role->setAnimation(animationById(argument));
}
void setRoleAnimationByIndex(VLRoleNode& node, const Argument& argument) {
    if (VLRole* role = node.getRole()) role->setAnimation(animationByIndex(argument));
}
void setRoleEquipment(VLRoleNode& node, const Argument& argument) {
    // Field 0 is cut to eight bits, so 257 would have the same effect as 1. Field 1 keeps its full
    // value.
    if (VLRole* role = node.getRole())
        role->setEquipment(static_cast<unsigned char>(argument.number(0)), argument.number(1));
}

// Choices.

void setChoiceText(VLRadioGroup& group, const Argument& argument) {
    // Field 0 is the choice and field 1 its text, which ends at the next dash: "1-Yes-No" gives
    // choice 1 the text "Yes". Check boxes, in contrast, take the whole argument as their text.
    group.setDescribe(argument.number(0), argument.field(1).c_str(), getDefaultFontName(),
                      getFontSize(kCaptionFontSize));
}
void choose(VLRadioGroup& group, const Argument& argument) {
    group.setSelectIndex(argument.number());
}
void reportChoice(VLRadioGroup& group, const Argument&) {
    report(group.getSelectIndex());
}
void setCheckBoxText(VLCheckBox& box, const Argument& argument) {
    box.setDescribe(argument.c_str(), getDefaultFontName(), getFontSize(kCaptionFontSize));
}
// Ticks the box as a tap does, so its own script runs too.
void tick(VLCheckBox& box, const Argument& argument) {
    box.onSelect(argument.flag());
}
void reportTicked(VLCheckBox& box, const Argument&) {
    report(box.isSelect() ? 1 : 0);
}

// The server names the kind of the widget; it may be another one, or gone.
template <class Widget>
void runOn(VLNode& node, const Argument& argument, void (*method)(Widget&, const Argument&)) {
    // The cast also accepts classes derived from Widget.
    if (auto* widget = dynamic_cast<Widget*>(&node)) method(*widget, argument);
}
// Gives a method for one widget class the signature that Method::run needs, so that all fit in one
// table. The step through runOn lets the compiler work out the class from the method's first
// parameter. A template such as setBackground must be named with its class, because it has no
// single type otherwise.
template <auto method>
void on(VLNode& node, const Argument& argument) {
    runOn(node, argument, method);
}

// The numbers that servers know the widgets by.
enum Kind {
    Window = 0,
    Button = 2,
    Edit = 3,
    Image = 4,
    Label = 5,
    List = 6,
    PageBox = 10,
    TableBox = 11,
    TextBox = 13,
    Animation = 14,
    Role = 15,
    RadioGroup = 16,
    CheckBox = 17,
    // Entries with this kind match whatever kind the command names, even one that isn't listed
    // here.
    AnyKind = -1
};

// Methods from this number on don't touch the widget.
constexpr int kFirstWithoutWidget = 104;

// From 50 on, methods read the widget for the event that goes to the server.
constexpr struct Method {
    // Kind and number together pick a method: number 0 is setSize for a Window but setTitle for a
    // Button. The search takes the first match, so a second entry with the same pair would never
    // run.
    int kind;
    int number;
    void (*run)(VLNode& node, const Argument& argument);
} kMethods[] = {
    {AnyKind, 100, moveTo},
    {AnyKind, 101, attachScript},
    {AnyKind, 102, setVisible},
    {AnyKind, 103, remove},
    {AnyKind, 104, reportConstants},
    {AnyKind, 105, openLayout},
    {AnyKind, 106, closeLayout},
    {AnyKind, 107, requestScript},
    {Window, 0, setSize},
    {Window, 3, on<setWindowTitle>},
    {Window, 4, on<setBackground<VLWindow>>},
    {Button, 0, on<setTitle>},
    {Button, 1, on<setTitlePicture>},
    {Button, 2, on<setPicture>},
    {Button, 3, on<setPicturePart>},
    {Button, 4, on<setSelectedPicture>},
    {Button, 5, on<setPicturePart>},  // not the selected one: stored scripts rely on it
    {Button, 6, on<setUnderline>},
    {Button, 7, on<setEnabled>},
    {Button, 8, on<setItem>},
    {Edit, 0, on<setText>},
    {Edit, 1, on<setPlaceHolder>},
    {Edit, 50, on<reportText>},
    {Image, 0, on<setImage>},
    {Image, 1, on<setImagePart>},
    {Image, 2, on<setImageItem>},
    {Label, 0, on<setLabelText>},
    {Label, 1, on<setLabelColor>},
    {Label, 50, on<reportLabelText>},
    {List, 0, on<addItem>},
    {List, 1, on<insertItem>},
    {List, 2, on<removeItem>},
    {List, 3, on<removeAllItems>},
    {List, 4, on<addLayout>},
    {List, 5, on<addText>},
    {List, 50, on<reportItemCount>},
    {List, 51, on<reportSelectedItem>},
    {PageBox, 50, on<reportPageCount>},
    {PageBox, 51, on<reportPageIndex>},
    {TableBox, 0, on<addPage>},
    {TableBox, 1, on<frameCells>},
    {TableBox, 50, on<reportPageCount>},
    {TableBox, 51, on<reportPageIndex>},
    {TextBox, 0, on<setBoxText>},
    {TextBox, 1, on<addBoxText>},
    {TextBox, 2, on<addBoxLine>},
    {TextBox, 3, on<setBackground<VLTextBox>>},
    {Animation, 0, on<setAnimationById>},
    {Animation, 1, on<setAnimationByIndex>},
    {Role, 0, on<setRoleAnimationById>},
    {Role, 1, on<setRoleAnimationByIndex>},
    {Role, 2, on<setRoleEquipment>},
    {RadioGroup, 0, on<setChoiceText>},
    {RadioGroup, 1, on<choose>},
    {RadioGroup, 50, on<reportChoice>},
    {CheckBox, 0, on<setCheckBoxText>},
    {CheckBox, 1, on<tick>},
    {CheckBox, 50, on<reportTicked>},
};

}  // namespace

void ScriptDataParser::parseData(std::string_view script) {
    // Each command looks up its widget only when its turn comes, so it sees what the commands
    // before it have opened, changed or removed.
    for (const WidgetCommand& command : readWidgetScript(script)) processMethod(command);
}

void ScriptDataParser::parseData(VLDataTransStream& message) {
    // These commands come straight from the server, with no touch behind them and no event begun
    // for them. What reading methods add here is cleared by the next beginEvent.
    for (const WidgetCommand& command : readWidgetScript(message)) processMethod(command);
}

void ScriptDataParser::processMethod(const WidgetCommand& command) {
    VLNode* node = UIEditorParser::getSingleton()->getNodeByID(command.path.c_str());
    const auto* method = std::ranges::find_if(kMethods, [&](const Method& known) {
        return known.number == command.method && (known.kind == AnyKind || known.kind == command.kind);
    });
    // Methods that don't touch the widget still need a path that leads to one. An empty path will
    // do for them, as the check below lets the root through from kFirstWithoutWidget on.
    if (!node || method == std::end(kMethods)) return;
    // An empty path leads to the root, without which nothing could be shown any more.
    if (node == runningUINode() && command.method < kFirstWithoutWidget) return;
    // A method can take the widget out of the tree, as remove does, while the call still holds a
    // reference to it. The node must therefore outlive its place in the tree.
    engine::keepForThisFrame(node);
    method->run(*node, command.argument);
}
