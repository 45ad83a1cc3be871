/*
 * Reads property lists from text and checks that they come out as nested dictionaries of texts, or
 * as null when anything about them is wrong. There is no partial result: one bad entry makes the
 * whole list null.
 */
#include "engine/FileUtility.h"

#include "engine/Dictionary.h"

#include <gtest/gtest.h>

#include <string>

using namespace engine;

TEST(PropertyList, HoldsTextsAndDictionaries) {
    const Ref<Dictionary> list = parsePropertyList(R"(<?xml version="1.0" encoding="UTF-8"?>
        <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
        <plist version="1.0"><dict>
            <key>1001</key><dict><key>-1</key><string>5_7</string><key>a &amp; b</key><string> </string></dict>
            <key>speed</key><real>1.5</real>
            <key>none</key><string></string>
        </dict></plist>)");
    ASSERT_TRUE(list);
    // Only the entries of the outer dictionary count: 1001, speed and none.
    EXPECT_EQ(list->count(), 3);
    ASSERT_TRUE(list->child("1001"));
    EXPECT_EQ(*list->child("1001")->text("-1"), "5_7");
    EXPECT_EQ(*list->child("1001")->text("a & b"), " ");
    // Numbers stay texts, just as they were written.
    EXPECT_EQ(*list->text("speed"), "1.5");
    // An empty text is present, and differs from a key that is not there.
    EXPECT_EQ(*list->text("none"), "");
}

TEST(PropertyList, IsNullForAnythingElse) {
    std::string deep = "<plist>";
    // This makes 1.8 MB of dictionaries, each inside the last. The parser has to refuse them
    // before its stack runs out.
    for (int i = 0; i < 100'000; ++i) deep += "<dict><key>a</key>";
    for (const std::string& text : {std::string(), std::string("x"), std::string("<plist></plist>"),
                                    std::string("<plist><dict><key>a</key></dict></plist>"),
                                    std::string("<plist><dict><string>a</string><key>b</key></dict></plist>"),
                                    std::string("<plist><dict><key>a</key><array/></dict></plist>"), deep})
        EXPECT_EQ(parsePropertyList(text), nullptr) << text.substr(0, 80);
    EXPECT_EQ(readPropertyList("missing.plist"), nullptr);
}
