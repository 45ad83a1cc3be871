/*
 * Turns the fields of a message into one text for the window. Each show method reads the fields in
 * the order of the message and ends in setInfo; titles and achievements first become labelled rows
 * joined by "_", while a pet's attributes go through as they come.
 */
#include "Chat/ChatView.h"

#include "Data/LanguageTextParser.h"
#include "Protocol/Fields.h"

using namespace VLEngine;

namespace {

constexpr int kLayout = 3750;

VLString row(const char* labelKey, const VLString& value) {
    return languageText(labelKey) + value;
}

}  // namespace

bool ChatView::init() {
    return initWithLayout(kLayout);
}

void ChatView::setInfo(const VLString& text) {
    setText("1", text);
}

void ChatView::showTitleInfo(VLDataTransStream& message) {
    // The ids aren't shown, but they come before the name and have to be read to reach it.
    std::array<std::uint32_t, 2> ids{};
    VLString name;
    VLString description;
    VLString attributes;
    if (!readFields(message, ids, name, description, attributes)) return;
    setInfo(row("chenghaomingcheng", name) + "_" + row("chenghaoshuoming", description) + "_" +
            row("chenghaoshuxing", attributes.isEmpty() ? languageText("wu") : attributes));
}

void ChatView::showAchieveInfo(VLDataTransStream& message) {
    std::array<std::uint32_t, 2> ids{};
    std::uint32_t points = 0;
    std::uint32_t completed = 0;
    std::uint32_t required = 0;
    VLString name;
    VLString goal;
    // These fields follow the goal. As they are part of the same read, a message that ends before
    // them shows nothing.
    std::array<std::uint32_t, 3> unusedNumbers{};
    std::array<VLString, 2> unusedTexts;
    std::uint8_t unusedFlag = 0;
    if (!readFields(message, ids, points, completed, required, name, goal, unusedNumbers, unusedTexts,
                    unusedFlag))
        return;
    // With 3 completed and 10 required, the third row ends in "3/10".
    setInfo(row("chengjiumingcheng", name) + "_" + row("chengjiudianshu", points) + "_" +
            row("chengjiuwanchengshuliang", VLString(completed) + "/" + required) + "_" +
            row("chengjiumubiao", goal));
}

void ChatView::showPetFightAttrInfo(VLDataTransStream& message) {
    std::int32_t petId = 0;
    VLString attributes;
    if (readFields(message, petId, attributes)) setInfo(attributes);
}
