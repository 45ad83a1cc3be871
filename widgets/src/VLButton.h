#pragma once

#include "PictureTile.h"
#include "VLEvent.h"
#include "VLNode.h"
#include "vlengine/VLPoint9Atlas.h"

namespace VLEngine {

// The skin of a button.
// tolua_begin
enum EnumBtnType {
    EnumBtnTypeNormalImg,  // only its own images
    EnumBtnType9Atlas,
    EnumBtnTypeForm,
    EnumBtnTypeAsh
};
// tolua_end

// A push button: a skin that stretches, images for rest and press, and a title. It clicks when a finger
// that came down on it leaves it soon after and at the same place. Files are full paths, font sizes in
// pixels.
class VLButton : public VLNode {
public:
    static constexpr engine::Color kTitleColor{253, 230, 171, 255};

    static VLRuntimeClass classVLButton;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLButton; }

    static VLButton* button(int type = EnumBtnTypeNormalImg);
    // Starts without a size: the first image, skin or title gives it one.
    bool init() override;

    // EnumBtnTypeNormalImg leaves the skin as it is, unknown types remove it. Only EnumBtnType9Atlas takes a
    // image of its own.
    void setButtonType(int type, const char* picture = nullptr);

    void setBackgroundImage(const char* file, const PicturePart& part = {});
    // Drawn over the background at an offset in pixels, y down.
    void setBackgroundFormImage(const char* file, float x, float y, const PicturePart& part = {});
    void setSelectedImage(const char* file, const PicturePart& part = {});
    void setTitle(const char* file, const PicturePart& part = {});
    void setTitle(const char* text, const char* font, float size, engine::Color color = kTitleColor);
    void setUnderlineVisibled(bool visible) { underlineVisible_ = visible; }

    // The tint of background and overlay while the button rests.
    void setBackgroundImageColor(engine::Color color) { imageColor_ = color; }
    void setBackgroundImageTransform(VLTileTransform transform);
    void setSelectedImageTransform(VLTileTransform transform);
    // Of background and overlay. Each replaces the whole transform.
    void setFlipX(bool flip);
    void setFlipY(bool flip);

    void setSelectorOnButtonClicked(const VLEvent<VLButton>::Native& callback) {
        clicked_.setNative(callback);
    }
    void luaSetSelectorOnClicked(int handler) { clicked_.setScript(handler); }

    // Where fingers may press: the content rectangle, scaled about its centre.
    void setTouchRectScale(float x, float y) { touchScale_ = {x, y}; }
    engine::Rect getRectWithTouchScale() const;
    // Takes every touch of a set whose oldest touch lies on the button.
    void setTouchForce(bool force) { touchForce_ = force; }
    bool getTouchForce() const { return touchForce_; }
    // Clicks as soon as the finger moves.
    void setIsTouchMoveClose(bool clicksOnMove) { clicksOnMove_ = clicksOnMove; }

    // The click's sound, a file name under "common/Audio/"; null for none.
    void setMusicPath(const char* name) { soundName_ = name; }
    // Turns the click sound of every button on or off.
    static void setMusicEnable(bool enabled) { m_bAbleMusic = enabled; }

    void setContentSize(engine::Size size) override;
    void onExit() override;
    void draw() override;
    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;

protected:
    bool isOnButton(const engine::Touch& touch) const;
    // Calls the click's callbacks without its sound, for buttons that take touches in their own way.
    void notifyClicked() { clicked_(this); }

private:
    static bool m_bAbleMusic;

    std::optional<VLTile> loadPicture(const char* file, const PicturePart& part);
    void showTitle(std::optional<VLTile> title, engine::Color color);
    void placeSkins();
    void drawPictures();
    void drawTitle();

    bool isPressed() const { return finger_.get() != nullptr; }
    bool hasFinger(const engine::TouchSet& touches) const { return touches.contains(finger_.get()); }
    void endPress() { finger_ = nullptr; }
    void clearTouchStatus();
    void click();
    void clearTouchEvent(engine::TouchSet& touches) const;

    VLEvent<VLButton> clicked_;
    std::optional<VLTile> background_;
    std::optional<VLTile> form_;
    std::optional<VLTile> selected_;
    std::optional<VLTile> title_;
    engine::Ref<VLPoint9Atlas> normalSkin_;
    engine::Ref<VLPoint9Atlas> pressedSkin_;
    int skinType_ = EnumBtnTypeNormalImg;
    engine::Point formOffset_;
    engine::Point touchScale_{1, 1};
    engine::Color imageColor_ = engine::kWhite;
    engine::Color titleColor_ = engine::kWhite;
    engine::Weak<engine::Touch> finger_;  // the one that presses the button
    engine::Rect slop_;                   // where it must stay to click, in the world
    VLString soundName_;
    bool underlineVisible_ = false;
    bool touchForce_ = false;
    bool clicksOnMove_ = false;
};

}  // namespace VLEngine
