/*
 * Writes a window's file byte by byte into the stage's folder, has UIParser open it and checks the
 * tags, places and visibility of what comes out. The first test uses these bytes whole and then
 * cut short. The other two hand their data straight to BaseParser and DispatchParser, with no file
 * between.
 */
#include "ScriptSupport/BaseParser.h"
#include "ScriptSupport/DispatchParser.h"
#include "ScriptSupport/UIParser.h"
#include "VLBaseScene.h"
#include "VLButton.h"
#include "VLWindow.h"
#include "engine/Director.h"
#include "support/Stage.h"
#include "vlengine/VLOutputStream.h"

using namespace VLEngine;

namespace {

// The window opens and is tagged as 1234, the last four digits of this id.
constexpr int kWindow = 700'001'234;

// The order is fixed: four neighbours, x, y, width, height, fields left at zero, then the flags.
// Elements written with flags 8 come out visible; the edit field gets 0 and is hidden.
void writePlace(VLOutputStream& file, int x, int y, int width, int height, int flags = 8) {
    for (int neighbour = 0; neighbour < 4; ++neighbour) file.writeShort(-1);
    for (const int value : {x, y, width, height}) file.writeShort(value);
    file.writeInt(0);
    file.writeInt(0);
    file.writeShort(0);
    file.writeByte(flags);
}

void writeBytes(VLOutputStream& file, std::initializer_list<int> values) {
    for (const int value : values) file.writeByte(value);
}

VLOutputStream windowFile() {
    VLOutputStream file;
    file.writeInt(kWindow);
    file.writeByte(0);
    file.writeString("window");
    writePlace(file, 0, 0, 480, 320);
    writeBytes(file, {0, 0, 0, 0, 5});

    const auto begin = [&](int id, int kind) {
        file.writeInt(id);
        file.writeByte(kind);
    };
    begin(1, 2);
    file.writeString("button");
    writePlace(file, 10, 20, 60, 30);
    file.writeString("caption");
    writeBytes(file, {0, 0, 0, 0, 0, 0, 0, 0});
    begin(2, 4);
    file.writeString("list");
    writePlace(file, 100, 20, 101, 90);
    file.writeByte(0);
    file.writeString("");
    writeBytes(file, {2, 2, 3, 0, 0, 0, 0, 0});
    begin(3, 7);
    file.writeString("edit");
    writePlace(file, 10, 100, 80, 20, 0);
    file.writeByte(0);
    file.writeString("");
    writeBytes(file, {0, 0});
    begin(4, 11);
    writePlace(file, 10, 140, 80, 40);
    file.writeString("text");
    file.writeString("");
    file.writeByte(0);
    begin(5, 12);
    file.writeString("table");
    // The table's own size is zero. The 40 written below still counts as its height, so it stands
    // 2 * (320 - 20 - 40) = 520 points from the bottom.
    writePlace(file, 220, 20, 0, 0);
    file.writeByte(2);
    file.writeShort(50);
    file.writeShort(70);
    writeBytes(file, {1, 40, 0, 0});
    return file;
}

}  // namespace

TEST(KeyWindows, OpenFromTheirFiles) {
    test::Stage stage;
    stage.show(VLBaseScene::scene());
    const VLOutputStream file = windowFile();
    const std::string bytes(reinterpret_cast<const char*>(file.bytes().data()), file.bytes().size());
    stage.folder().write("ui/1234.ui", bytes);
    VLWindow* window = UIParser::CreateNewWnd(1234);
    ASSERT_TRUE(window);
    EXPECT_EQ(window->getTag(), 1234);

    // From below, in points: two for a design unit.
    const std::pair<int, engine::Point> places[] = {
        {1, {80, 570}}, {2, {200, 420}}, {3, {100, 420}}, {4, {100, 280}}, {5, {440, 520}}};
    // The button is placed by its centre: 10, 20 with size 60 by 30 gives x = 2 * (10 + 30) = 80
    // and y = 2 * (320 - 20 - 15) = 570. The list is placed by its lower left corner: y = 2 * (320
    // - 20 - 90) = 420.
    for (const auto& [id, place] : places) {
        ASSERT_TRUE(window->getChildByTag(id)) << id;
        EXPECT_EQ(window->getChildByTag(id)->getPosition(), place) << id;
        EXPECT_EQ(window->getChildByTag(id)->getIsVisible(), id != 3) << id;
    }

    // Cut anywhere, it ends there.
    for (std::size_t length = 0; length < bytes.size(); length += 7) {
        stage.folder().write("ui/1.ui", bytes.substr(0, length));
        EXPECT_TRUE(UIParser::CreateNewWnd(1));
    }
    EXPECT_FALSE(UIParser::CreateNewWnd(2));

    // The file of 1234 is still in place, so the null comes from the scene being gone.
    engine::purgeDirector();
    EXPECT_FALSE(UIParser::CreateNewWnd(1234)) << "without a scene";
}

TEST(KeyWindows, NeighboursLieInTheGroupOfTheirElement) {
    VLOutputStream written;
    // A neighbour counts with its low byte, on top of 1000: 0x103 gives 1003 and -1 gives 1255. x
    // keeps its sign, but width is read unsigned, so 40'000 survives its 16 bits.
    for (const int value : {1, 2, 0x103, -1, -5, 6, 40'000, 8}) written.writeShort(value);
    VLInputStream file(written.bytes());
    const BaseParser base = BaseParser::LoadBaseData(kWindow, 2, file);
    EXPECT_EQ(std::tuple(base.leftID, base.rightID, base.upID, base.downID),
              std::tuple(1001, 1002, 1003, 1255));
    EXPECT_EQ(std::tuple(base.lTopX, base.width), std::tuple(-5, 40'000));
}

TEST(KeyWindows, ButtonsAreFilledFromShortTexts) {
    const test::Stage stage;
    for (const auto& [text, mark, hasContent] :
         {std::tuple("!标题", "!", true), std::tuple("标题", "标", true), std::tuple("~~标题", "~", true),
          std::tuple("^标题", "^", false), std::tuple("$img/goodsJade", "$", true),
          std::tuple("%img/none@1", "%", false), std::tuple("", "", false)}) {
        VLButton* button = VLButton::button();
        VLString data = text;
        // Changes data in place to its first character, which stays whole even when it takes
        // several bytes.
        DispatchParser::buttonAddData(*button, data);
        EXPECT_EQ(data, mark);
        EXPECT_EQ(button->getContentSize().width > 0, hasContent) << text;
    }
}
