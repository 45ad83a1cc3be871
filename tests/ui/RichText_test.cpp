/*
 * Checks how readRichText() splits chat text into runs of words, levels, icons and links. Describe
 * turns a run into a short text, describe() joins these for a whole message, and the tables
 * compare the result with one line per case. The colour, once set by a mark, holds for the runs
 * that follow until another mark changes it. Besides the full chat forms, the tests cover the
 * smaller set used for rows and the cutting of long names.
 */
#include "UI/RichText.h"

#include <gtest/gtest.h>

#include <string>

namespace {

// Runs as short texts, so that a case is one line: 3'Hello' are words in colour 3.
struct Describe {
    // Looks for the number of a colour by trying the palette from 0 upwards. The search ends just
    // for colours that richTextColor() gives for some number.
    static std::string inColor(engine::Color color, const VLEngine::VLString& text) {
        int number = 0;
        while (richTextColor(number) != color) ++number;
        return std::to_string(number) + "'" + text.str() + "'";
    }

    std::string operator()(const WordsRun& words) const { return inColor(words.color, words.text); }
    std::string operator()(const VipRun& vip) const {
        return (vip.inChannelLine ? "channel vip" : "vip") + std::to_string(vip.level);
    }
    std::string operator()(const IconRun& icon) const {
        std::string text = "icon";
        for (const auto& number : icon.numbers) text += " " + number.str();
        return text;
    }
    std::string operator()(const LinkRun& run) const {
        const stringObj& link = run.link;
        std::string text = "link " + inColor(run.color, run.label);
        const auto add = [&](const char* name, std::int64_t value) {
            // Fields that are 0 are left out, so a case names just what the reader filled in. A
            // field missing from an expected text is therefore checked to be 0.
            if (value != 0) text += std::string(" ") + name + std::to_string(value);
        };
        add("id", link.nId);
        add("a", link.nParam1);
        add("b", link.nParam2);
        add("kind", link.nKind);
        add("mark", link.nMark);
        if (*link.szText) text += std::string(" ") + link.szText;
        if (!run.address.isEmpty()) text += " @" + run.address.str();
        return text;
    }
};

std::string describe(std::string_view text, bool chatForms = true) {
    // The copy mark 5 shows up as mark5 in the links below. The name of the system is what keeps
    // its messages from becoming links to a speaker.
    const RichTextRules rules{.colon = "：", .systemName = "系统", .copyMark = 5, .chatForms = chatForms};
    std::string all;
    for (const RichRun& run : readRichText(text, rules)) {
        if (!all.empty()) all += ", ";
        all += std::visit(Describe{}, run);
    }
    return all;
}

struct Case {
    const char* text;
    const char* runs;
};

TEST(RichText, ReadsEveryForm) {
    // The character after a star is a colour digit, and a to f may be one: *3*apple takes the a as
    // 10 and leaves pple. In a link made with bars the first number is the colour, or the kind if
    // it is 7, and a packed number is split by 1000: 2010003 gives id 2010 and a 3. In @(5003,7,9)
    // the same split gives id 5 and kind 3, but @(5003) alone stays whole.
    const Case cases[] = {
        // Colours
        {"", ""},
        {"欢迎", "0'欢迎'"},
        {"5 men", "0'5 men'"},
        {"*5欢迎", "5'欢迎'"},
        {"*3*绿*绿", "3'绿', 3'绿'"},
        {"*3*apple", "10'pple'"},
        {"*3*5 men", "5' men'"},
        {"白*2*红*a*灰", "0'白', 2'红', 10'灰'"},
        {"a**b", "0'a', 0'b'"},
        {"a|b", "0'a', 0'b'"},
        {"*2|a|3", "0'2', 0'a', 0'3'"},

        // Icons
        {"*0买 #(10003,0)送", "0'买 ', icon 10003 0, 0'送'"},
        {"*4*中#(10005,0)", "4'中', icon 10005 0"},
        {"中(1)#(10005)*#(10006)", "0'中(1)', icon 10005, icon 10006"},
        {"#(7,8,,9)#2#(#()空#a)b#没有", "icon 7 8  9, 2'空', 2'b', 2'没有'"},
        {"#)a(1", "0')a(1'"},
        {"*#a|b+b：", "0'a|b+b：'"},

        // Speakers and channels
        {"*3*[世界]|李明+李明+2+：你好", "3'[世界]', vip2, link 3'李明' kind-99 mark5 李明, 3'：你好'"},
        {"李明+李明：你好", "link 0'李明' kind-99 mark5 李明, 0'：你好'"},
        {"李明+他：你好", "link 0'他：你好' kind-99 mark5 李明"},
        {"系统+系统+0+：你好", "0'：你好'"},
        {"[世界]李明+12+：你好", "0'[世界]', channel vip12, 0'李明：你好'"},
        {"[世界]李明+：你好", "0'[世界]', 0'李明：你好'"},
        {"[]李明+12+：你好", ""},
        {"[世界李明+：]", "link 0'：]' kind-99 mark5 [世界李明"},

        // Links
        {"官网+官网http://a|11|4|21|7|再见", "link 4'官网' a21 b7 kind11 mark5 @官网http://a, 0'再见'"},
        {"x|剑+剑谱|5|2010003|77", "0'x', link 5'剑' id2010 a3 b77 mark5"},
        {"剑+剑谱|7|-1", "link 10'剑谱' kind7 mark5 剑"},
        {"剑+剑谱|7", "0'剑+剑谱', 0'7'"},
        {"剑+谱|7|1|2|3", "0'剑+谱', 0'7', 0'1', 0'2', 0'3'"},

        // Links from scripts
        {"*3@(7,12,30,40)去", "link 3'去' id7 a12 b30 kind40"},
        {"@(5003,7,9)去", "link 0'去' id5 a7 b9 kind3"},
        {"@(5003)", "link 0'' id5003"},
        {"@(1,2)去", "link 0'去'"},
        {"@)去(!来", "0'来'"},
        {"@去", "0'@去'"},
    };
    for (const auto& [text, runs] : cases) EXPECT_EQ(describe(text), runs) << text;
}

TEST(RichText, RowsKnowFewerForms) {
    // Without the chat forms +2+ is no level and stays in the words. The five-part link to a page
    // falls apart at its bars into plain words.
    const Case cases[] = {
        {"李明+李明+2+：你好", "link 0'李明' kind-99 mark5 李明, 0'+2+：你好'"},
        {"[世界]李明+2+：你好", "link 0'2+：你好' kind-99 mark5 [世界]李明"},
        {"官网+官网|11|4|21|7", "0'官网+官网', 0'11', 0'4', 0'21', 0'7'"},
    };
    for (const auto& [text, runs] : cases) EXPECT_EQ(describe(text, false), runs) << text;
}

TEST(RichText, NamesOfLinksAreCutBetweenCharacters) {
    std::string name;
    for (int i = 0; i < 50; ++i) name += "李";
    // 50 characters of 3 bytes make 150 bytes. The kept 126 are 42 whole characters, and one or
    // two bytes more would leave a broken one at the end.
    const auto runs = readRichText(name + "+：", {.colon = "："});
    ASSERT_EQ(runs.size(), 1U);
    const std::string kept = std::get<LinkRun>(runs[0]).link.szText;
    EXPECT_EQ(kept, name.substr(0, 126));
}

}  // namespace
