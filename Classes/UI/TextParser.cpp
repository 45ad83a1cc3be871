/*
 * Appends marked-up text to text widgets. The text is first read into runs, and WidgetLayout then
 * adds each run as words, a button or an image. A web link's address travels with its button as a
 * child node, and webPage_ holds the last address that was laid out or clicked. Text for a box is
 * cut into lines at "_" before that, and setText also clears what the widget showed.
 */
#include "UI/TextParser.h"

#include "Core/TextFunctions.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/TextIcons.h"
#include "VLButton.h"
#include "VLTextBox.h"

#include <span>

using VLEngine::VLString;
using VLEngine::VLText;
using VLEngine::VLTextBox;

namespace {

// The bytes are a view into the link, not a copy, so the link must outlive the call that gets
// them.
VLText::Content contentOf(const stringObj& link) {
    return std::as_bytes(std::span(&link, 1));
}

// The unseen child by which a web link's button remembers its address, which is too long for a stringObj.
struct WebAddress : VLEngine::VLNode {
    static constexpr int kTag = 1;
    VLString text;
};

// Appends each run to a text widget.
struct WidgetLayout {
    VLText& widget;

    void operator()(const WordsRun& words) const { widget.addNormalText(words.text.c_str(), words.color); }

    void operator()(const LinkRun& run) const {
        widget.addTextButton(run.label.c_str(), run.color, contentOf(run.link));
        // The button just added is looked up as the widget's last child, so an address is attached
        // only to a link with a label.
        if (run.address.isEmpty() || run.label.isEmpty() || !widget.getChildren()) return;
        auto* button = static_cast<VLEngine::VLNode*>(widget.getChildren()->last());
        if (!button) return;
        auto* address = engine::make<WebAddress>();
        address->text = run.address;
        button->addChild(address, 0, WebAddress::kTag);
    }

    void operator()(const IconRun& run) const {
        const auto icon = textIcon(run.numbers);
        if (!icon) return;
        // Red packets have a link but no part of a picture, so they end up in the last branch.
        if (!icon->link)
            widget.addNormalImage(icon->picture.c_str(), icon->part);
        else if (icon->part)
            widget.addImageButton(icon->picture.c_str(), contentOf(*icon->link), icon->part);
        else
            widget.addImageButtonWithoutUnderline(icon->picture.c_str(), contentOf(*icon->link));
    }

    void operator()(const VipRun& vip) const {
        const float onSmallDisplay = vip.inChannelLine ? 0.22F : 0.25F;
        widget.addNormalImage(vipPicture(vip.level).c_str(), uiScale().y == 1 ? onSmallDisplay : 0.4F);
    }
};

// Returns the position after the text's first colour mark, or 0 when it has none.
std::size_t endOfFirstMark(std::string_view text) {
    // In "Hi *3Hello" the mark is at 3 and the character after it is one byte long, which gives 5.
    // A "*" at the very end counts alone, so a text with a mark never gives 0.
    const std::size_t mark = text.find('*');
    if (mark == std::string_view::npos) return 0;
    const std::string_view rest = text.substr(mark + 1);
    return mark + 1 + (rest.empty() ? 0 : firstCharacter(rest).size());
}

}  // namespace

std::vector<RichRun> TextParser::read(const char* text, bool chatForms) {
    return readRichText(text, {.colon = languageText("colon"),
                               .systemName = languageText("System"),
                               .copyMark = chatCopyMark(text),
                               .chatForms = chatForms});
}

void TextParser::Parser(VLText* widget, const char* text) {
    if (!widget || !text) return;
    const engine::Ref<VLText> alive(widget);  // an icon may ask a script
    widget->resetTextHeight();
    // The runs are complete before the first one is laid out, so the original text is no longer
    // needed when an icon calls a script.
    for (const RichRun& run : read(text, true)) {
        const auto* link = std::get_if<LinkRun>(&run);
        if (link && !link->address.isEmpty()) webPage_ = link->address;
        std::visit(WidgetLayout{*widget}, run);
    }
}

void TextParser::onScriptButtonClicked(VLEngine::VLButton* button) {
    if (!button) return;
    // Set before the link is followed, so that getStrLink gives this button's page by then and not
    // the one laid out last.
    if (const auto* address = childOf<WebAddress>(button, WebAddress::kTag)) webPage_ = address->text;
    followLink(button);
}

void TextParser::setText(VLTextBox* box, const char* text) {
    if (!box) return;
    const VLString kept(text);  // the box forgets its own text
    if (VLText* widget = box->getTextControl()) widget->clear();
    addContent(box, kept.c_str());
}

void TextParser::addLine(VLTextBox* box, const char* text) {
    if (box) addLine(box->getTextControl(), text);
}

void TextParser::addLine(VLText* widget, const char* text) {
    if (!widget) return;
    widget->addNormalText("\n", engine::kWhite);
    Parser(widget, text);
}

void TextParser::addContent(VLTextBox* box, const char* text) {
    if (!box || !text) return;
    if (strIndexOf(text, "_") < 0) return Parser(box->getTextControl(), text);
    const VLString kept(text);  // an icon may ask a script, which changes the mailbox
    // With "a_b" the widget gets a line break before "a" as well as before "b".
    for (const std::string_view line : splitText(kept, "_")) addLine(box, VLString(line).c_str());
}

// Cuts "Hi *3Hello" after "Hi *3", and afterSpecificSymbol returns "Hello". Without a mark both
// return an empty text.
VLString TextParser::beforeSpecificSymbol(const char* text) {
    return text ? std::string_view(text).substr(0, endOfFirstMark(text)) : std::string_view();
}

VLString TextParser::afterSpecificSymbol(const char* text) {
    const std::size_t end = text ? endOfFirstMark(text) : 0;
    return end > 0 ? std::string_view(text).substr(end) : std::string_view();
}
