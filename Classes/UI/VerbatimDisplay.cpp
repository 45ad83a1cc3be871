/*
 * Keeps the whole text aside and sets a longer beginning of it at each tick, cut so that no mark
 * is split. Each text ends in stopVerbatim, called by the tick that finds nothing left or from
 * outside, and the script is told there.
 */
#include "UI/VerbatimDisplay.h"

#include "Core/TextFunctions.h"
#include "UI/TextParser.h"

#include <algorithm>

using VLEngine::VLString;

namespace {

// Returns how many bytes appear next: a character, with the colour and the line break before it, or an icon.
std::size_t nextStep(std::string_view text) {
    // "*1_a" is a single step of 4 bytes: colour, line break and letter.
    std::string_view rest = text;
    const auto skipCharacter = [&] { rest.remove_prefix(rest.empty() ? 0 : firstCharacter(rest).size()); };
    if (rest.starts_with('*')) {
        rest.remove_prefix(1);
        skipCharacter();
    }
    if (rest.starts_with('_')) skipCharacter();
    // An icon reaches to its ')', so "#12)x" gives 4. Without a ')', all the rest appears at once.
    if (rest.starts_with('#'))
        return text.size() - rest.size() + std::min(rest.find(')'), rest.size() - 1) + 1;
    skipCharacter();
    return text.size() - rest.size();
}

}  // namespace

VerbatimDisplay* VerbatimDisplay::newVerbatimDisplay(int width, int height, const char* font,
                                                     float fontSize) {
    auto* display = engine::make<VerbatimDisplay>(&VerbatimDisplay::initWithWidthHeightFont,
                                                  static_cast<unsigned>(std::max(width, 0)),
                                                  static_cast<unsigned>(std::max(height, 0)), font, fontSize);
    if (!display) return nullptr;
    display->setParserDelegate(TextParser::getSingleton());
    display->setScrollVertical(false);
    return display;
}

void VerbatimDisplay::setVerbatimText(const char* text, bool startsNow, float interval) {
    // Stops the old ticks first; otherwise they would reveal the new text even without startsNow.
    unschedule({this, &VerbatimDisplay::revealNext});
    stopped_ = true;
    text_ = text;
    shown_ = 0;
    if (startsNow) startVerbatim(interval);
}

void VerbatimDisplay::startVerbatim(float interval) {
    stopped_ = false;
    schedule({this, &VerbatimDisplay::revealNext}, interval);
}

void VerbatimDisplay::revealNext() {
    const std::string_view text = text_;
    // The end is noticed one interval after the last character has appeared.
    if (shown_ >= text.size()) {
        stopVerbatim();
        return;
    }
    shown_ += nextStep(text.substr(shown_));
    setText(VLString(text.substr(0, shown_)).c_str());
}

bool VerbatimDisplay::stopVerbatim() {
    const bool wasStopped = std::exchange(stopped_, true);
    unschedule({this, &VerbatimDisplay::revealNext});
    setText(text_.c_str());
    // Comes last, so that a script can start the next text here without having it unscheduled
    // again.
    ended_(getTag());
    return wasStopped;
}
