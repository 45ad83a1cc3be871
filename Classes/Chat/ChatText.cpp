#include "Chat/ChatText.h"

#include "Chat/ChatProcessor.h"
#include "Chat/Links.h"
#include "Core/TextFunctions.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/TextParser.h"
#include "VLTextBox.h"

#include <algorithm>
#include <ranges>
#include <utility>

using namespace VLEngine;

namespace {
constexpr int kMaxLineBytes = 512;
constexpr unsigned kMaxRowsFromPlayer = 4;
}  // namespace

ChatText::ChatText() = default;
ChatText::~ChatText() = default;

ChatText* ChatText::chatText(unsigned width, const char* font, float fontSize, VLNode* background) {
    return engine::make<ChatText>(width, font, fontSize, background);
}

bool ChatText::init(unsigned width, const char* font, float fontSize, VLNode* background) {
    const auto points = static_cast<unsigned>(static_cast<float>(width) * uiScale().x);
    linkBox_ = VLTextBox::boxWithWidthHeight(points, 0);
    linkBox_->setParserDelegate(TextParser::getSingleton());
    setTextBox(linkBox_);
    background_ = background;
    return initWithWidthFont(points, font, fontSize);
}

void ChatText::setRemoveBottomLineInterval(float seconds) {
    removeInterval_ = seconds;
    unschedule({this, &ChatText::removeBottomLine});
    schedule({this, &ChatText::removeBottomLine}, seconds);
}

void ChatText::addShowChatMsg(const VLString& text, bool isOfPlayer) {
    if (text.length() > kMaxLineBytes) return;
    setIsVisible(ChatProcessor::getSingleton()->getChatTextVisible());
    const bool isFull = std::cmp_greater_equal(messages_.size(), maxLines_);
    if (isFull && !messages_.empty()) messages_.pop_front();
    // The line that is now the oldest gets the full time.
    if (removeInterval_ > 0 && (isFull || messages_.empty())) setRemoveBottomLineInterval(removeInterval_);
    messages_.push_back(isOfPlayer ? firstRowsOf(text) : text);

    clear();
    // Walks a copy, since an icon may run a script that adds lines.
    for (const VLString& message : std::deque(messages_)) addRows(message);
    place();
}

void ChatText::addRows(const VLString& line) {
    for (const VLString row : splitText(line, "_")) TextParser::getSingleton()->addLine(this, row.c_str());
}

// Returns as much of the line as fits into a few rows, long ones broken and icons included. Otherwise a
// single line could cover the town, and take the taps on it. The cut can leave a link that the whole line
// didn't have.
VLString ChatText::firstRowsOf(const VLString& line) {
    const auto heightOf = [this](const VLString& text) {
        clear();
        addRows(text);
        return getTextHeight();
    };
    const unsigned maxHeight = kMaxRowsFromPlayer * heightOf("0");
    if (heightOf(line) <= maxHeight) return line;
    const auto lengths = std::views::iota(0, line.length());
    const auto tooLong = std::ranges::partition_point(
        lengths, [&](int length) { return heightOf(cutText(line, length)) <= maxHeight; });
    return withoutHarmfulLinks(cutText(line, tooLong - lengths.begin() - 1));
}

void ChatText::removeBottomLine() {
    if (messages_.empty()) return setIsVisible(false);
    messages_.pop_front();
    clear();
    for (const VLString& message : std::deque(messages_))
        TextParser::getSingleton()->addLine(this, message.c_str());
    place();
}

void ChatText::setPosition(engine::Point bottomLeft) {
    bottomLeft_ = bottomLeft;
    place();
}

void ChatText::place() {
    const auto height = static_cast<float>(getTextHeight());
    const engine::Point topLeft = bottomLeft_ + engine::Point{0, height};
    VLText::setPosition(topLeft);
    if (!background_) return;
    background_->setContentSize({getContentSize().width, height});
    background_->setAnchorPoint(kUpperLeft);
    background_->setPosition(topLeft);
}

void ChatText::setIsVisible(bool visible) {
    VLText::setIsVisible(visible);
    setShown(background_.get(), visible);
}
