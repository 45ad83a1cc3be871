/*
 * Checks what the login screen keeps in files: the saved logins with their encrypted passwords,
 * the server list that arrives in pages, and the texts that hold versions and level packages. Most
 * tests write through one function and read back through its counterpart, while older formats are
 * written field by field. Servers and accounts mostly have names of one letter, so a joined string
 * shows their order at a glance. The stage supplies the folder in which the files lie.
 */
#include "Scenes/Login/SavedLogins.h"

#include "Data/LanguageTextParser.h"
#include "Scenes/Login/PasswordCipher.h"
#include "Scenes/Login/ServerPages.h"
#include "Update/UpdateFiles.h"
#include "support/Stage.h"
#include "vlengine/VLOutputStream.h"

#include <fmt/ranges.h>

namespace {

using std::string;

class SavedFiles : public testing::Test {
protected:
    static string savedAccounts() {
        string names;
        for (const auto logins = readSavedLogins(); const auto& login : *logins)
            names += login.strAccName.str();
        return names;
    }
    // Makes one server from each letter. A '*' becomes the text str9373, the name that puts a
    // server into a tab of its own kind.
    static std::vector<__NEWSERVER_INFO__> servers(const string& names) {
        std::vector<__NEWSERVER_INFO__> list;
        for (const char name : names)
            list.push_back({name == '*' ? languageText("str9373") : string{name}, "s"});
        return list;
    }
    static string namesOf(const __NEWSERVER_LIST_INFO__& list) {
        string names;
        for (const auto& server : list.servers) names += server.displayName.str();
        return names;
    }

    test::Stage stage;
};

TEST_F(SavedFiles, TheNewestLoginComesFirstAndFiveAreKept) {
    for (const char* name : {"F", "E", "D", "C", "B", "A"}) saveLogin({name, "secret", "s1", 2});
    EXPECT_EQ(savedAccounts(), "ABCDE");
    // A known name moves to the front instead of appearing twice. E drops out as well, which
    // leaves four.
    saveLogin({"C", "other", "s2", 0});
    EXPECT_EQ(savedAccounts(), "CABD");
    EXPECT_EQ(readSavedLogins()->at(1).strPwd, "secret");
    EXPECT_EQ(readSavedLogins()->at(1).nLine, 2);
}

TEST_F(SavedFiles, AnOlderClientsPasswordIsReadAndThenEncrypted) {
    const string path = stage.folder() / "files/Account_login_info";
    VLEngine::VLOutputStream file;
    file.writeInt(1'000'000'000);
    // The order is name, password, server. The password lies here as plain text, and the next save
    // has to rewrite this entry, too.
    for (const char* text : {"old", "plain-secret", "s1"}) file.writeString(text);
    file.writeInt(0);
    file.saveToFile(path.c_str());

    saveLogin({"new", "", "", 0});
    EXPECT_EQ(savedAccounts(), "newold");
    EXPECT_EQ(readSavedLogins()->at(1).strPwd, "plain-secret");
    EXPECT_EQ(test::contentOf(path).find("plain-secret"), string::npos);
}

TEST_F(SavedFiles, APasswordIsEmptyWhenItsTextOrTheKeyHasChanged) {
    const string stored = encryptPassword("secret");
    // Encrypting the same text twice gives different results, so stored passwords can't be
    // compared with each other.
    EXPECT_NE(stored, encryptPassword("secret"));
    string changed = stored;
    // Flipping one bit in the middle is enough to make the whole text unreadable; no damaged
    // password comes out.
    changed[changed.size() / 2] ^= 1;
    EXPECT_EQ(decryptPassword(changed), "");
    EXPECT_EQ(decryptPassword(stored.substr(0, 10)), "");

    // The key depends on this folder, so a text encrypted under the old one no longer opens.
    setenv("XDG_DATA_HOME", (stage.folder() / "other").c_str(), 1);
    EXPECT_EQ(decryptPassword(stored), "");
    // The path now names a plain file, under which no key can be stored. The result is then empty,
    // not the plain password.
    setenv("XDG_DATA_HOME", stage.folder().write("no-folder", "x").c_str(), 1);
    EXPECT_EQ(encryptPassword("secret"), "");
}

TEST_F(SavedFiles, ServerPagesMayRepeatButLeaveNoGap) {
    __NEWSERVER_LIST_INFO__ list;
    // The third number is the position of the page's first server. Position 2 is refused while the
    // list is empty and accepted once "ab" fills 0 and 1. Sent again, it replaces "cd" with "CD".
    EXPECT_FALSE(list.addPage({7, 6, 2, servers("cd")}));
    EXPECT_TRUE(list.addPage({7, 6, 0, servers("ab")}));
    EXPECT_FALSE(list.addPage({7, 6, -1, servers("x")}));
    EXPECT_TRUE(list.addPage({7, 6, 2, servers("cd")}));
    EXPECT_TRUE(list.addPage({7, 6, 2, servers("CD")}));
    saveServerList(list);
    EXPECT_EQ(namesOf(readServerList()), "abCD");
    EXPECT_EQ(readServerList().version, 7);
}

TEST_F(SavedFiles, HalfAListOfAnOlderClientIsNone) {
    VLEngine::VLOutputStream file;
    for (const int number : {7, 2, 1}) file.writeInt(number);
    for (const char* name : {"a", "s1"}) file.writeString(name);
    for (const int byte : {1, 1}) file.writeByte(byte);
    file.saveToFile((stage.folder() / "files/ServerList_info").c_str());
    EXPECT_EQ(readServerList().version, 0);
    EXPECT_TRUE(readServerList().servers.empty());
}

TEST_F(SavedFiles, ServersAreDividedIntoTabs) {
    const struct {
        string servers;
        bool endsWithTestServer;
        string tabs;
    } cases[] = {
        {"a", true, "推荐[0] 体验服[0] "},
        {"abcdefghi", false, "推荐[0, 1] 9区[0] 1-8区[1, 2, 3, 4, 5, 6, 7, 8] "},
        {"abcdefghi", true, "推荐[0, 1] 1-8区[0, 1, 2, 3, 4, 5, 6, 7] 体验服[8] "},
        {"a*cd*", true, "推荐[0, 1] 竞技专区[1, 4] 1-4区[0, 1, 2, 3] 体验服[4] "},
    };
    // The numbers are positions in the list, which runs from the highest server down: of nine,
    // position 0 is server 9. A test server at the end is taken out of the ranges first, so the
    // same nine leave 1 to 8. The '*' servers are listed a second time in their own tab.
    for (const auto& each : cases) {
        string tabs;
        for (const ServerPage& page : serverPages(servers(each.servers), each.endsWithTestServer))
            tabs += fmt::format("{}{} ", page.label.str(), page.servers);
        EXPECT_EQ(tabs, each.tabs);
    }
}

TEST_F(SavedFiles, VersionsAndLevelPackagesAreReadFromTexts) {
    EXPECT_EQ(readVersion(stage.folder().write("a", "other 3\r\nresVer 12\r\n").c_str(), "resVer"), 12);
    // An empty first line is enough for the version not to be found.
    EXPECT_EQ(readVersion(stage.folder().write("b", "\nresVer 12\n").c_str(), "resVer"), std::nullopt);

    // Only the section whose client type ends the name "game_A" counts. In it, 30 has no size and
    // "4 0" is no number, so 40 alone remains.
    const LevelPackages list = parseLevelPackages(
        "[1]\nclienttype=_B\naddr=b/\n10=b.zip 1\n[2]\nclienttype=_A\r\naddr=a/\r\n30=no-size.zip\n4 0=x\n"
        "40=a.zip 2048\n[3]\n50=c.zip 1\n",
        "game_A");
    EXPECT_EQ(list.baseAddress, "a/");
    ASSERT_EQ(list.packages.size(), 1U);
    EXPECT_EQ(list.packages[0].level, 40);
    EXPECT_EQ(list.packages[0].name, "a.zip");
}

}  // namespace
