#include "DesignUnits.h"
#include "ScriptSupport/UIEditorParser.h"
#include "ScriptSupport/UIRecords.h"
#include "VLBaseScene.h"
#include "VLListBox.h"
#include "support/Stage.h"

#include <functional>

using namespace VLEngine;

namespace {

// What the file says, and the tree that comes of it: "7(1 2)" is the widget 7 with children 1 and 2.
struct Case {
    const char* what;
    std::vector<UIRecord> records;
    const char* tree;
};

template <class Record>
UIRecord record(int id, int parent, const std::function<void(Record&)>& change = {}) {
    for (UIRecord made : emptyUIRecords()) {
        auto* fields = std::get_if<Record>(&made);
        if (!fields) continue;
        fields->id = id;
        fields->parent = parent;
        if (change) change(*fields);
        return made;
    }
    return {};
}

UIRecord node(int id, int parent) {
    return record<UINodeType>(id, parent);
}

std::string describe(VLNode* tree) {
    if (!tree) return "nothing";
    std::string text = std::to_string(tree->getTag());
    if (!tree->getChildren() || tree->getChildren()->isEmpty()) return text;
    const char* separator = "(";
    for (const auto& child : *tree->getChildren()) {
        text += separator + describe(static_cast<VLNode*>(child.get()));
        separator = " ";
    }
    return text + ")";
}

class Layouts : public testing::Test {
protected:
    Layouts() { stage_.show(VLBaseScene::scene()); }

    void write(int folder, int file, const std::vector<UIRecord>& records) const {
        VLOutputStream stream;
        writeUIRecords(records, stream);
        const auto* bytes = reinterpret_cast<const char*>(stream.bytes().data());
        stage_.folder().write("common/ui/" + std::to_string(folder) + "/" + std::to_string(file) + ".ui",
                              {bytes, stream.bytes().size()});
    }

    static VLNode* build(int id) { return UIEditorParser::getSingleton()->getUIWithFile(id); }

    test::Stage stage_;
};

}  // namespace

TEST_F(Layouts, TreesFollowTheRecords) {
    const auto wrongKind = [](UINodeType& fields) { fields.kind = 8; };
    const auto items = [](UIListType& fields) { fields.items = {2, 1, 3}; };
    const auto cells = [](UIFormSetType& fields) {
        fields.pages = 2;
        fields.rows = 1;
        fields.columns = 2;
        fields.cells = {2, 3};
    };
    write(1, 2, {node(5, 0)});
    const Case cases[] = {
        {"children in the file's order, also before their parent",
         {node(2, 7), node(7, 0), node(1, 7)},
         "7(2 1)"},
        {"the last of several tops", {node(7, 0), node(8, 0), node(1, 7)}, "8"},
        {"nothing for a parent that isn't there", {node(7, 0), node(1, 9)}, "7"},
        {"no loops", {node(0, 0), node(1, 2), node(2, 1)}, "0"},
        {"no widget that is its own parent", {node(7, 0), node(7, 7)}, "7(7)"},
        {"no widget from another kind's fields", {node(7, 0), record<UINodeType>(1, 7, wrongKind)}, "7"},
        // The second item would hold the whole layout again, and the third has no file.
        {"items once", {record<UIListType>(7, 0, items)}, "7(0)"},
        {"files in cells, and nothing for a missing one",
         {record<UIFormSetType>(7, 0, cells)},
         "7(0(0(2) 1) 1(0(2) 1))"},
        {"an empty file", {}, "nothing"},
    };
    for (const Case& each : cases) {
        write(1, 1, each.records);
        EXPECT_EQ(describe(build(1)), each.tree) << each.what;
    }
}

// Some names of pictures stand for a skin, and for the size that the picture had.
TEST_F(Layouts, ButtonsTakeSkinAndSizeFromTheirPictures) {
    constexpr engine::Size kInFile{70, 50};
    const struct {
        const char* normal;
        const char* selected;
        engine::Size size;
    } cases[] = {{"btn0241.png", "", {90, 32}},
                 {"goodsJade.png", "img0008.png", {90, 32}},
                 {"btn0241.png", "btn0120.png", {60, 26}},
                 {"", "", kInFile},
                 {"", "form", kInFile},
                 {"goodsJade.png", "", {32, 32}},
                 {"none.png", "none.png", {0, 0}}};
    for (const auto& [normal, selected, size] : cases) {
        write(1, 1, {record<UIVLButtonType>(1, 0, [&](UIVLButtonType& fields) {
                  fields.width = 70;
                  fields.height = 50;
                  fields.hasImages = true;
                  fields.normalImage = normal;
                  fields.selectedImage = selected;
              })});
        EXPECT_EQ(getNodeContentSize(build(1)), size) << normal << " " << selected;
    }
}

// A server can ask for any number of widgets; what a file asks for beyond reason is left out.
TEST_F(Layouts, HugeOnesEndEarly) {
    std::vector<UIRecord> deep;
    for (int i = 0; i < 255; ++i) deep.push_back(node(i + 1, i));
    write(1, 1, deep);
    int levels = 0;
    for (VLNode* widget = build(1); widget; widget = widget->getChildByTag(widget->getTag() + 1)) ++levels;
    EXPECT_EQ(levels, 30);

    // Nine lists, each with the next one 255 times.
    for (std::int16_t file = 1; file <= 9; ++file)
        write(2, file, {record<UIListType>(1, 0, [&](UIListType& list) {
                  list.items.assign(255, static_cast<std::int16_t>(file % 9 + 1));
              })});
    EXPECT_TRUE(build(2));

    write(3, 3, {record<UIFormSetType>(1, 0, [](UIFormSetType& table) {
              table.pages = table.rows = table.columns = 32767;
          })});
    EXPECT_FALSE(build(3));
    write(3, 3, {record<UIRadioGroupType>(1, 0, [](UIRadioGroupType& group) {
              group.rows = group.columns = {32767};
          })});
    EXPECT_FALSE(build(3));
}

TEST_F(Layouts, PathsLeadBackToTheWidget) {
    VLNode* window = build(8001);
    VLBaseScene::getRunningScene()->getUINode()->addChild(window);
    auto* parser = UIEditorParser::getSingleton();
    for (const char* path : {"8001", "8001-1-12", "8001-1-12-1-2", "8001-1-13-2-1-3"}) {
        VLNode* widget = parser->getNodeByID(path);
        ASSERT_TRUE(widget) << path;
        EXPECT_EQ(parser->getIDList(widget), path) << "also through boxes that scroll";
    }
    EXPECT_FALSE(parser->getNodeByID("8001-99-1"));
    EXPECT_EQ(parser->getNodeByID("1-12", window), parser->getNodeByID("8001-1-12"));
    EXPECT_FALSE(parser->getUIWithFile("../secret.ui"));
}
