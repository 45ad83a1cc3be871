/*
 * Turns touches into clicks and paints a button from layers that are each optional. A press lives
 * in one weak pointer to the finger: touchesBegan sets it, and leaving the button, straying too
 * far, a timer or the release empties it. Drawing reads the same pointer to choose between the
 * looks for rest and press, so no separate flag has to be kept in step. Images and titles pass
 * through shared loaders that also settle the button's size, and each change of size lays the
 * skins out again.
 */
#include "VLButton.h"

#include "VLAnimationHelp.h"
#include "WidgetSound.h"
#include "vlengine/VLDraw.h"

#include <cstring>

namespace VLEngine {

namespace {

// One edges file serves both images, so the two must be divided alike.
struct Skin {
    const char* normal;
    const char* pressed;
    const char* edges;
};

const Skin* skinOf(int type) {
    static constexpr Skin kAtlas{"kernal/ButtonNormal.png", "kernal/ButtonSelect.png", "kernal/Button.ini"};
    static constexpr Skin kForm{"kernal/Form.png", "kernal/FormSelect.png", "kernal/Form.ini"};
    static constexpr Skin kAsh{"kernal/Buttonblack.png", "kernal/Buttonblack.png", "kernal/Button.ini"};
    switch (type) {
        case EnumBtnType9Atlas:
            return &kAtlas;
        case EnumBtnTypeForm:
            return &kForm;
        case EnumBtnTypeAsh:
            return &kAsh;
        default:
            return nullptr;
    }
}

// The image of buttons that close what lies below them as soon as the finger moves.
constexpr const char* kClickOnMovePicture = "new00123.pn";

constexpr engine::Color kPressedTint{122, 122, 122, 122};
constexpr engine::Color kUnderlineColor{255, 255, 0, 255};
constexpr std::uint8_t kPressedUnderlineAlpha = 122;

constexpr float kSlop = 5;             // points either way, of the screen: a list moves its buttons too
constexpr float kLongestPress = 0.8F;  // seconds

}  // namespace

VLRuntimeClass VLButton::classVLButton("VLButton", sizeof(VLButton), &VLNode::classVLNode);
bool VLButton::m_bAbleMusic = true;

VLButton* VLButton::button(int type) {
    auto* button = engine::make<VLButton>();
    if (button) button->setButtonType(type);
    return button;
}

bool VLButton::init() {
    if (!VLNode::init()) return false;
    setContentSize({});
    setIsTouchEnabled(true);
    setMusicPath("btn.mp3");
    return true;
}

void VLButton::setButtonType(int type, const char* picture) {
    skinType_ = type;
    if (type == EnumBtnTypeNormalImg) return;
    const Skin* skin = skinOf(type);
    if (!skin) {
        normalSkin_ = nullptr;
        return;
    }

    // A picture of the caller's own replaces only the resting look; the pressed image and the
    // edges still come from the table.
    const bool hasOwnPicture = picture && type == EnumBtnType9Atlas;
    const char* normal = VLAnimationHelp::getRealUIResourcePath(hasOwnPicture ? picture : skin->normal);
    const char* pressed = VLAnimationHelp::getRealUIResourcePath(skin->pressed);
    const char* edges = VLAnimationHelp::getRealUIResourcePath(skin->edges);
    // With one path missing, the skins set earlier stay in place.
    if (!normal || !pressed || !edges) return;
    normalSkin_ = VLPoint9Atlas::atlas(normal, edges);
    pressedSkin_ = VLPoint9Atlas::atlas(pressed, edges);
    placeSkins();
}

// This only ever raises clicksOnMove_. Loading another picture later doesn't lower it;
// setIsTouchMoveClose does.
std::optional<VLTile> VLButton::loadPicture(const char* file, const PicturePart& part) {
    if (file && std::strstr(file, kClickOnMovePicture)) clicksOnMove_ = true;
    return pictureTile(file, part);
}

void VLButton::setBackgroundImage(const char* file, const PicturePart& part) {
    pressedSkin_ = nullptr;
    // When part tests false, the resting skin goes as well. Otherwise it stays and is drawn
    // beneath the new background.
    if (!part) normalSkin_ = nullptr;
    background_ = loadPicture(file, part);
    if (background_) setContentSize(tileSize(*background_));
}

void VLButton::setBackgroundFormImage(const char* file, float x, float y, const PicturePart& part) {
    formOffset_ = {x, y};
    form_ = loadPicture(file, part);
}

void VLButton::setSelectedImage(const char* file, const PicturePart& part) {
    selected_ = loadPicture(file, part);
    if (selected_) setContentSize(tileSize(*selected_));
}

void VLButton::setTitle(const char* file, const PicturePart& part) {
    showTitle(loadPicture(file, part), engine::kWhite);
}

void VLButton::setTitle(const char* text, const char* font, float size, engine::Color color) {
    showTitle(textTile(text, font, size, color), color);
}

void VLButton::showTitle(std::optional<VLTile> title, engine::Color color) {
    title_ = std::move(title);
    titleColor_ = color;
    // A title sets the size only where nothing else has a claim to it. A form skin isn't on the
    // list, so a form button without a background shrinks or grows to its title.
    const bool hasSize = background_ || skinType_ == EnumBtnType9Atlas || skinType_ == EnumBtnTypeAsh;
    if (title_ && !hasSize) setContentSize(tileSize(*title_));
}

// Reaches only the images that are loaded by now, so set the images first and the transform or
// flip afterwards.
void VLButton::setBackgroundImageTransform(VLTileTransform transform) {
    if (background_) background_->setTransform(transform);
    if (form_) form_->setTransform(transform);
}

void VLButton::setSelectedImageTransform(VLTileTransform transform) {
    if (selected_) selected_->setTransform(transform);
}

void VLButton::setFlipX(bool flip) {
    setBackgroundImageTransform(flip ? VLTileTransform::FlipHorizontal : VLTileTransform::None);
}

void VLButton::setFlipY(bool flip) {
    setBackgroundImageTransform(flip ? VLTileTransform::FlipVertical : VLTileTransform::None);
}

engine::Rect VLButton::getRectWithTouchScale() const {
    const engine::Size size = storedContentSize();
    const engine::Size scaled{size.width * touchScale_.x, size.height * touchScale_.y};
    // Half the difference on either side keeps the centre in place: a size of 100 by 40 with
    // scales 1.5 and 2 gives 150 by 80, starting at -25, -20.
    return {(size.width - scaled.width) / 2, (size.height - scaled.height) / 2, scaled.width, scaled.height};
}

void VLButton::setContentSize(engine::Size size) {
    VLNode::setContentSize(size);
    placeSkins();
}

void VLButton::placeSkins() {
    const engine::Size size = sizeInPixels();
    for (VLPoint9Atlas* skin : {normalSkin_.get(), pressedSkin_.get()})
        if (skin) skin->setRect({0, size.height}, size);
}

// Forgets the finger, so that a button removed while pressed doesn't come back looking pressed.
void VLButton::onExit() {
    endPress();
    VLNode::onExit();
}

void VLButton::draw() {
    VLNode::draw();
    if (const auto& skin = isPressed() ? pressedSkin_ : normalSkin_) skin->draw();
    drawPictures();
    drawTitle();
    if (!underlineVisible_) return;
    engine::Color color = kUnderlineColor;
    if (isPressed()) color.a = kPressedUnderlineAlpha;
    VLDraw::drawLine({0, 0}, {storedContentSize().width, 0}, 1, color);
}

void VLButton::drawPictures() {
    // The selected image stands in for background and overlay together, and is drawn without a
    // tint. Buttons that lack one show the press by tinting the other two.
    if (isPressed() && selected_) {
        selected_->draw();
        return;
    }
    const engine::Color tint = isPressed() ? kPressedTint : imageColor_;
    if (background_) {
        background_->setColor(tint);
        background_->draw();
    }
    if (form_) {
        form_->setViewportSize(sizeInPixels());
        form_->setPosition(formOffset_);
        form_->setColor(tint);
        form_->draw();
    }
}

void VLButton::drawTitle() {
    if (!title_) return;
    // Centres the title by its unscaled size in pixels: 80 by 20 on a button of 200 by 60 lands at
    // 60, 20.
    if (background_ || skinType_ != EnumBtnTypeNormalImg) {
        const engine::Size button = sizeInPixels();
        const engine::Size title = title_->getSourceRect().size;
        title_->setViewportSize(button);
        title_->setPosition({(button.width - title.width) / 2, (button.height - title.height) / 2});
    }
    engine::Color color = titleColor_;
    if (isPressed()) color.a /= 2;
    title_->setColor(color);
    title_->draw();
}

bool VLButton::isOnButton(const engine::Touch& touch) const {
    return getRectWithTouchScale().contains(touch.locationIn(*this));
}

void VLButton::touchesBegan(engine::TouchSet& touches) {
    engine::Touch* touch = touches.first();
    // Hidden or clipped buttons leave here, before clearTouchEvent, and so let touches pass even
    // when touchForce_ is set.
    if (!touch || !isShown() || isClipped(touch->locationInWorld())) return;

    if (!isPressed() && isOnButton(*touch)) {
        const engine::Point place = touch->locationInWorld();
        finger_ = touch;
        // A press at 100, 200 may wander from 95 to 105 and from 195 to 205. The test on the
        // button alone wouldn't notice scrolling, since a button carried along by its list stays
        // under the finger.
        slop_ = {place.x - kSlop, place.y - kSlop, 2 * kSlop, 2 * kSlop};
        // The timer of an earlier press may still run, and would end this one too early.
        unschedule({this, &VLButton::clearTouchStatus});
        schedule({this, &VLButton::clearTouchStatus}, kLongestPress);
    }
    clearTouchEvent(touches);
}

void VLButton::touchesMoved(engine::TouchSet& touches) {
    // The first move counts as the release. That ends the press, so the real release finds no
    // finger and doesn't click again.
    if (clicksOnMove_) {
        touchesEnded(touches);
        return;
    }
    // Losing the press is final: a finger that slides back doesn't regain it, because only
    // touchesBegan sets finger_.
    if (hasFinger(touches) && !(isOnButton(*finger_.get()) && slop_.contains(finger_->locationInWorld())))
        endPress();
    clearTouchEvent(touches);
}

void VLButton::touchesEnded(engine::TouchSet& touches) {
    if (hasFinger(touches)) {
        // Must be read before endPress, which empties finger_. The press in turn ends before the
        // click, so callbacks find the button at rest.
        const bool isInside = isOnButton(*finger_.get());
        endPress();
        if (isInside) {
            click();
            touches.clear();
        }
    } else if (touches.isEmpty()) {
        endPress();  // a widget above has taken the finger
    }
    clearTouchEvent(touches);
}

// The tint is reset before the callbacks run, so one they set survives, while one set earlier
// lasts only until the next click. The sound comes last and follows what the callbacks chose for
// its name or the global switch.
void VLButton::click() {
    imageColor_ = engine::kWhite;
    clicked_(this);
    // A click may switch its button off against a second tap; scripts count on having it back afterwards.
    setIsTouchEnabled(true);
    if (m_bAbleMusic) playWidgetSound(soundName_);
}

// Runs when a press has lasted kLongestPress. Lifting the finger after that is no click, as the
// press is already gone.
void VLButton::clearTouchStatus() {
    unschedule({this, &VLButton::clearTouchStatus});
    endPress();
}

// The first touch decides for the whole set. Emptying it keeps these touches from widgets that get
// the same set later.
void VLButton::clearTouchEvent(engine::TouchSet& touches) const {
    if (touchForce_ && isShown() && !touches.isEmpty() && isOnButton(*touches.first())) touches.clear();
}

}  // namespace VLEngine
