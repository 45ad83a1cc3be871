/*
 * Draws a horizontal bar from three tiles of one skin. initWithType() loads them and places the
 * middle one, the setters store numbers and restore the node's size, and draw() works out the cut
 * of the middle and the place of the right cap. The tiles thus follow the value only when the bar
 * is drawn.
 */
#include "VLProgressBar.h"

#include "VLAnimationHelp.h"
#include "engine/Director.h"

#include <array>

namespace VLEngine {

namespace {

struct Skin {
    const char* left;
    const char* middle;
    const char* right;
};

// The type is the index into this table, so the rows must keep the order of EnumProgressBarType,
// with the one for kUpdateBar last.
constexpr std::array<Skin, 9> kSkins{{
    {"kernal/gay-left.png", "kernal/gay-mid.png", "kernal/gay-right.png"},
    {"kernal/red-left.png", "kernal/red-mid.png", "kernal/red-right.png"},
    {"kernal/blue-left.png", "kernal/blue-mid.png", "kernal/blue-right.png"},
    {"kernal/green-left.png", "kernal/green-mid.png", "kernal/green-right.png"},
    {"kernal/black-left.png", "kernal/black-mid.png", "kernal/black-right.png"},
    {"kernal/yellow-left.png", "kernal/yellow-mid.png", "kernal/yellow-right.png"},
    {"kernal/battle_red-left.png", "kernal/battle_red-mid.png", "kernal/battle_red-right.png"},
    {"kernal/img5149.png", "kernal/img5148.png", "kernal/img5147.png"},
    {"update/1004.png", "update/1003.png", "update/1002.png"},
}};

}  // namespace

VLRuntimeClass VLProgressBar::classVLProgressBar("VLProgressBar", sizeof(VLProgressBar),
                                                 &VLNode::classVLNode);

bool VLProgressBar::initWithType(int type) {
    // A negative type becomes a huge index and fails the same range check as one that is too
    // large.
    const auto index = static_cast<std::size_t>(type);
    if (!VLNode::init() || index >= kSkins.size()) return false;
    const Skin& skin = kSkins[index];
    const auto load = [](const char* file) {
        return pictureTile(VLAnimationHelp::getRealUIResourcePath(file));
    };
    const auto left = load(skin.left);
    const auto middle = load(skin.middle);
    const auto right = load(skin.right);
    // The members are assigned only once all three pictures are there.
    if (!left || !middle || !right) return false;

    left_ = *left;
    middle_ = *middle;
    right_ = *right;
    middle_.setPosition({left_.pictureSize().width, 0});
    takeFullSize();
    return true;
}

void VLProgressBar::takeFullSize() {
    const float middle = getFullWidth();
    // The size is that of a full bar whatever the value, and the height comes from the left cap
    // alone.
    setContentSize({tileSize(left_).width + middle + tileSize(right_).width, tileSize(left_).height});
}

void VLProgressBar::setMaxValue(unsigned value) {
    maxValue_ = value;
    // A new maximum can make the bar visible, so the size is taken again by way of setValue().
    setValue(value_);
}

void VLProgressBar::setValue(unsigned value) {
    value_ = value;
    if (!showsNothing()) takeFullSize();
}

void VLProgressBar::setWidth(float pixels) {
    const float full = middle_.pictureSize().width;
    // The result is cut to a whole number: with a maximum of 50 and a picture of 200 pixels, 101
    // pixels give 25.25 and so 25.
    if (pixels >= 0 && pixels <= full) setValue(static_cast<unsigned>(maxValue_ * pixels / full));
}

float VLProgressBar::getFullWidth() const {
    return middle_.pictureSize().width / engine::director()->contentScaleFactor();
}

void VLProgressBar::draw() {
    VLNode::draw();
    // This also keeps a maximum of 0 out of the division below.
    if (showsNothing()) return;

    const engine::Size picture = middle_.pictureSize();
    // With a picture of 200 pixels, 30 of 120 fills 50 of them, and the right cap moves to 50
    // pixels after the left one.
    const float filled = picture.width * static_cast<float>(value_) / static_cast<float>(maxValue_);
    middle_.setSourceRect({{}, {filled, picture.height}});
    right_.setPosition({left_.pictureSize().width + filled, 0});
    for (const VLTile* piece : {&left_, &middle_, &right_}) piece->draw();
}

}  // namespace VLEngine
