/*
 * Writes lists of records as layout files into the stage's folder, has UIEditorParser build
 * widgets from them and compares the resulting tree, often as a line of text. The fixture shows a
 * base scene before a test builds anything. Further tests cover sizes, pictures and page hints,
 * layouts that are far too large or filled with random values, and the paths that lead to a widget
 * and back.
 */
#include "DesignUnits.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "ScriptSupport/UIEditorParser.h"
#include "ScriptSupport/UIRecords.h"
#include "UI/Build.h"
#include "VLBaseScene.h"
#include "VLListBox.h"
#include "VLMultiPage.h"
#include "VLPageHint.h"
#include "support/GameServer.h"
#include "support/Stage.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>
#include <random>

using namespace VLEngine;

namespace {

// What the file says, and the tree that comes of it: "7(1 2)" is the widget 7 with children 1 and 2.
struct Case {
    const char* what;
    std::vector<UIRecord> records;
    const char* tree;
};

// Copies the empty record of the wanted type, so its kind and other fields start as the parser's
// own table has them. The id and parent are set before change runs, which may therefore override
// them. A type that is not in the table gives a default record.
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

// Goes down the tree recursively and keeps the order of the children, so the text also checks
// their order. A null tree becomes "nothing", which lets a case expect that no widget is built.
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

std::string bytesOf(const std::vector<UIRecord>& records) {
    VLOutputStream stream;
    writeUIRecords(records, stream);
    return {reinterpret_cast<const char*>(stream.bytes().data()), stream.bytes().size()};
}

class Layouts : public testing::Test {
protected:
    Layouts() { stage_.show(VLBaseScene::scene()); }

    // Layout n has its main panel in n/n.ui, so build(1) reads what write(1, 1, ...) wrote. Other
    // file numbers in the same folder serve as items and cells.
    void write(int folder, int file, const std::vector<UIRecord>& records) const {
        stage_.folder().write(fmt::format("common/ui/{}/{}.ui", folder, file), bytesOf(records));
    }

    static VLNode* build(int id) { return UIEditorParser::getSingleton()->getUIWithFile(id); }

    test::Stage stage_;
};

}  // namespace

TEST_F(Layouts, TreesFollowTheRecords) {
    // The record still has the fields of a plain node, but its kind names another widget. The two
    // must agree, or the record is left out.
    const auto wrongKind = [](UINodeType& fields) { fields.kind = 8; };
    const auto items = [](UIListType& fields) { fields.items = {2, 1, 3}; };
    // Both pages use the same two cells: file 2 fills the first cell and file 3, which does not
    // exist, leaves the second empty. Hence each page reads (0(2) 1), where the content of a cell
    // is tagged with its file number.
    const auto cells = [](UIFormSetType& fields) {
        fields.pages = 2;
        fields.rows = 1;
        fields.columns = 2;
        fields.cells = {2, 3};
    };
    const auto noRows = [](UIFormSetType& fields) {
        fields.pages = fields.columns = 2;
        fields.rows = 0;
    };
    const auto fewerThanNoRows = [](UIFormSetType& fields) {
        fields.pages = fields.columns = 2;
        fields.rows = -1;
    };
    const auto endlessRows = [](UIFormSetType& fields) {
        fields.pages = 1;
        fields.rows = 30'000;
    };
    // Written once for all cases, since the loop below replaces only file 1. Its widget has id 5,
    // yet shows up as 0 in a list and as 2 in a cell, because the holder gives it a new tag.
    write(1, 2, {node(5, 0)});
    // Parent 0 marks a top. Records 1 and 2 that name each other as parent are never reached from
    // a top, so they vanish without any endless descent.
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
        {"pages without cells", {record<UIFormSetType>(7, 0, noRows)}, "7(0 1)"},
        {"no pages of a senseless size", {record<UIFormSetType>(7, 0, fewerThanNoRows)}, "7"},
        {"no endless rows, even without cells", {record<UIFormSetType>(7, 0, endlessRows)}, "nothing"},
        {"an empty file", {}, "nothing"},
    };
    for (const Case& each : cases) {
        write(1, 1, each.records);
        EXPECT_EQ(describe(build(1)), each.tree) << each.what;
    }
}

TEST_F(Layouts, BrokenFilesGiveWhatTheyHave) {
    // The first byte of a file is the number of records. It is cut off here so that each case can
    // put its own count in front and join records freely.
    const auto recordBytes = [](int id, int parent) { return bytesOf({node(id, parent)}).substr(1); };
    const std::string top = recordBytes(7, 0);
    const std::string child = recordBytes(1, 7);
    const struct {
        const char* what;
        std::string bytes;
        // After the count, each record starts with a byte for its type. In the first case the
        // count is 3: the top, a lone type byte 1 without fields, and the child. In the second the
        // unknown record uses up the count of 2, so the child after it is not read.
        const char* tree;
    } cases[] = {{"an unknown type has no fields", "\3" + top + "\1" + child, "7(1)"},
                 {"but counts", "\2" + top + "\x7F" + child, "7"},
                 {"cut within a record", "\2" + top + child.substr(0, child.size() - 1), "7"},
                 {"fewer records than it says", "\x7F" + top + child, "7(1)"}};
    for (const auto& [what, bytes, tree] : cases) {
        stage_.folder().write("common/ui/1/1.ui", bytes);
        EXPECT_EQ(describe(build(1)), tree) << what;
    }
}

TEST_F(Layouts, TheServerHearsOfMissingOnes) {
    const test::GameServer server;
    constexpr int kGameScene = 2;
    VLBaseScene::getRunningScene()->setTag(kGameScene);
    EXPECT_FALSE(build(0));
    EXPECT_FALSE(UIEditorParser::getSingleton()->getUIWithFile(1007, 25));

    // One message is expected in all: asking for layout 0 reports nothing, and the path of the
    // absent file closes the fields. The view below points into report, which must outlive it.
    const VLDataTransStream report = server.receive();
    EXPECT_EQ(report.getId(), 1022);
    const std::string_view fields(reinterpret_cast<const char*>(report.fields().data()),
                                  report.fields().size());
    EXPECT_TRUE(fields.ends_with("common/ui/1007/25.ui"));
    EXPECT_TRUE(server.hasHeardAll());
}

TEST_F(Layouts, ScriptsNameFilesOfTheWritableFolderOnly) {
    stage_.folder().write("files/own.ui", bytesOf({node(7, 0)}));
    // This file exists, one folder above the writable one, so a refusal below is not due to its
    // absence. It is tried by a relative and by an absolute path.
    const std::string outside = stage_.folder().write("secret.ui", bytesOf({node(8, 0)}));
    auto* parser = UIEditorParser::getSingleton();
    EXPECT_EQ(describe(parser->getUIWithFile("own.ui")), "7");
    for (const char* name : {"missing.ui", "../secret.ui", outside.c_str()})
        EXPECT_FALSE(parser->getUIWithFile(name)) << name;
}

// A hint must not scroll away with the pages. The list gives its item another tag than the record's id.
TEST_F(Layouts, HintsStandBesideTheirBoxes) {
    const auto centred = [](UIFormSetType& table) {
        table.anchorX = table.anchorY = "0.5";
        table.x = 100;
        table.y = 80;
        table.width = 61;
        table.height = 40;
    };
    write(1, 1, {node(7, 0), record<UIFormSetType>(5, 7, centred), record<UIPageHintType>(6, 5)});
    VLNode* tree = build(1);
    ASSERT_EQ(describe(tree), "7(5 6)");
    // The record names the box as the hint's parent, but the hint becomes the box's sibling. It
    // stands at the corner of the box, not at its centre: 80 - 40 / 2 = 60 for y, and for x 100
    // less half of 61, in whole units 70.
    EXPECT_EQ(getNodePostion(tree->getChildByTag(6)), (engine::Point{70, 60}));

    write(1, 1,
          {record<UIListType>(7, 0), record<UIPageScrollBoxType>(5, 7), node(3, 5),
           record<UIPageHintType>(6, 5)});
    EXPECT_EQ(describe(build(1)), "7(0(3) 6)");
}

TEST_F(Layouts, TabsKeepTheirTitlesAfterAMissingPage) {
    write(1, 2, {node(1, 0)});
    // Gives the pixels of a page widget with these titles and page files. The widget is taken off
    // the stage again, so that the next picture shows its own pages alone.
    const auto pictureOf = [&](const std::vector<VLString>& titles, const std::vector<std::int16_t>& files) {
        write(1, 1, {record<UIPageType>(1, 0, [&](UIPageType& pages) {
                  pages.width = 480;
                  pages.height = 320;
                  pages.titles = titles;
                  pages.pages = files;
              })});
        VLNode* pages = build(1);
        stage_.show(pages);
        const engine::Image picture = stage_.picture();
        pages->removeSelfFromParentAndCleanup();
        return picture.rgba;
    };
    // File 3 is absent, so its title must go with it, and the result must look just like a widget
    // with the second page alone. The check after it shows that different titles do change the
    // picture, without which this equality would prove nothing.
    EXPECT_TRUE(pictureOf({"无", "有"}, {3, 2}) == pictureOf({"有"}, {2}));
    EXPECT_FALSE(pictureOf({"无"}, {2}) == pictureOf({"有"}, {2}));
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

TEST_F(Layouts, AMissingImageLeavesTheOneThatIsThere) {
    VLImage* coin = VLImage::imageWithFile(uiImagePath("img/2001001.png"));
    VLNode* panel = VLNode::node();
    panel->addChild(coin, 0, 3);
    stage_.show(panel);
    const auto colorOfCoin = [&] {
        // A change of image shows only once a new frame is drawn, so the colour is read after
        // that.
        stage_.nextFrame();
        return stage_.colorAt(test::Stage::centerOf(*coin));
    };
    const engine::Color color = colorOfCoin();
    setImage(panel, "3", "img/missing.png");
    EXPECT_EQ(colorOfCoin(), color);
    // Taking the image away must change the colour, which proves that the checks looked at the
    // coin and not at what lies behind it.
    coin->setImage(nullptr);
    EXPECT_NE(colorOfCoin(), color);
}

// A server can ask for any number of widgets; what a file asks for beyond reason is left out.
TEST_F(Layouts, HugeOnesEndEarly) {
    std::vector<UIRecord> deep;
    // Each node is the child of the one before, and the first has parent 0 and is the top. Of the
    // 255 levels, 30 are built and the deeper ones are dropped.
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

    for (const std::int16_t rows : {32767, 0}) {
        write(3, 3, {record<UIFormSetType>(1, 0, [rows](UIFormSetType& table) {
                  // Pages times columns is already over a billion, and with 32767 rows the product
                  // no longer fits 32 bits. Zero rows must not slip through because the product
                  // becomes zero.
                  table.pages = table.columns = 32767;
                  table.rows = rows;
              })});
        EXPECT_FALSE(build(3));
    }
    write(3, 3, {record<UIRadioGroupType>(1, 0, [](UIRadioGroupType& group) {
              group.rows = group.columns = {32767};
          })});
    EXPECT_FALSE(build(3));
}

// Fills any field of a record with a value that is likely to hurt.
struct SenselessField {
    std::mt19937& random;

    template <class T>
    T anyOf(std::initializer_list<T> values) const {
        return values.begin()[random() % values.size()];
    }
    void operator()(const char* /*name*/, VLString& text) const {
        text =
            anyOf({"", "0.5", "-1e30", "form", "goodsJade.png", "../../config.ini", "*3中_#(1", "\xE4\xB8"});
    }
    template <class T>
    void operator()(const char*, T& number) const {
        number = static_cast<T>(anyOf({0, 1, 2, 3, 100, -1, 32767, -32768}));
    }
    template <class T>
    void operator()(const char* name, std::vector<T>& list) const {
        list.resize(random() % 6);
        for (T& item : list) (*this)(name, item);
    }
};

// Whatever a server's package holds, its window can be built, drawn and touched.
TEST_F(Layouts, SenselessOnesDoNoHarm) {
    // The fixed seed gives the same layouts in every run, so a failure can be repeated.
    std::mt19937 random(5);
    const auto anyRecord = [&](int id) {
        UIRecord made = emptyUIRecords()[random() % emptyUIRecords().size()];
        std::visit(
            [&](auto& fields) {
                fields.fields(fields, SenselessField{random});
                for (auto* number : {&fields.x, &fields.y, &fields.width, &fields.height})
                    SenselessField{random}("", *number);
                SenselessField{random}("", fields.anchorX);
                fields.id = id;
                // The parent is always below the id: record 1 gets 0 and is a top, record 3 gets
                // 0, 1 or 2. This rules out loops, and as the ids are set after the random fill,
                // they stay as asked. An id of 0 would divide by zero here.
                fields.parent = static_cast<int>(random() % static_cast<unsigned>(id));
            },
            made);
        return made;
    };
    int shown = 0;
    for (int round = 0; round < 150; ++round) {
        for (int file = 1; file <= 3; ++file) write(1, file, {anyRecord(1), anyRecord(2), anyRecord(3)});
        // The reference keeps the tree alive after it is taken from its parent. Some random
        // layouts give no widget at all and are skipped.
        const engine::Ref<VLNode> tree = build(1);
        if (!tree) continue;
        stage_.show(tree.get());
        stage_.drag({100, 100}, {10, 10}, 0.05F);
        stage_.tap({5, 5});
        tree->removeSelfFromParentAndCleanup();
        ++shown;
    }
    // Without this the test would also pass if nearly every layout were refused.
    EXPECT_GT(shown, 50);
}

TEST_F(Layouts, PathsLeadBackToTheWidget) {
    VLNode* window = build(8001);
    // Paths given without a start are looked up from the running scene, so the window has to hang
    // there first.
    VLBaseScene::getRunningScene()->getUINode()->addChild(window);
    auto* parser = UIEditorParser::getSingleton();
    for (const char* path : {"8001", "8001-1-12", "8001-1-12-1-2", "8001-1-13-2-1-3"}) {
        VLNode* widget = parser->getNodeByID(path);
        ASSERT_TRUE(widget) << path;
        EXPECT_EQ(parser->getIDList(widget), path) << "also through boxes that scroll";
    }
    EXPECT_FALSE(parser->getNodeByID("8001-99-1"));
    // With a start widget the path leaves out that widget's own tag.
    EXPECT_EQ(parser->getNodeByID("1-12", window), parser->getNodeByID("8001-1-12"));
}
