/*
 * Shows buttons made in three ways, from built-in skins, from pictures and as underlined text,
 * with one click counter for them all. init() lays them out from left to right and passes them
 * through add(), which connects them to onClicked(). The counter's label is made before the first
 * button, because onClicked() writes to it.
 */
#include "VLAnimationHelp.h"
#include "gallery/Pages.h"

#include <fmt/format.h>

using namespace VLEngine;

namespace gallery {

namespace {

// The line on which the picture buttons are centred, so that pictures of different heights still
// align.
constexpr float kPicturesMiddle = 214;

class ButtonsPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("按钮", "点一下任意按钮，右上角会计数。");
        counter_ = addText("点击 0 次", {560, 466}, 22, kGold);

        constexpr struct {
            int skin;
            const char* title;
        } kSkins[] = {{EnumBtnType9Atlas, "金边"}, {EnumBtnTypeForm, "方框"}, {EnumBtnTypeAsh, "灰色"}};
        float x = 40;
        for (const auto& skin : kSkins) {
            VLButton* button = add(VLButton::button(skin.skin), {x, 340});
            button->setTitle(skin.title, "", 24);
            button->setContentSize({190, 56});
            // Steps by the fixed width of 190 and a gap of 30, so the buttons start at 40, 260 and
            // 480.
            x += 220;
        }

        addText("用图片做成的按钮", {40, 262});
        constexpr struct {
            const char* picture;
            const char* pressed;
            const char* title;
        } kPictures[] = {{"kernal/ButtonNormal.png", "kernal/ButtonSelect.png", "出发"},
                         {"kernal/close-normal.png", "kernal/close-selected.png", ""},
                         {"img/channelSetOpen.png", "img/channelSetClose.png", ""}};
        x = 40;
        for (const auto& pictures : kPictures) {
            VLButton* button = add(VLButton::button(), {x, kPicturesMiddle});
            button->setAnchorPoint({0, 0.5F});
            button->setBackgroundImage(VLAnimationHelp::getRealUIResourcePath(pictures.picture));
            button->setSelectedImage(VLAnimationHelp::getRealUIResourcePath(pictures.pressed));
            button->setTitle(pictures.title, "", 24);
            // The width is asked for after the pictures and the title are set. A button 120 wide
            // puts the next one at 40 + 120 + 40 = 200.
            x += button->getContentSize().width + 40;
        }

        addText("带下划线的文字", {40, 118});
        VLButton* link = add(VLButton::button(), {40, 74});
        link->setTitle("查看详情", "", 22, {255, 220, 120, 255});
        link->setUnderlineVisibled(true);
        return true;
    }

private:
    VLButton* add(VLButton* button, engine::Point place) {
        // Returns the button already connected and in the page, so that callers can go on setting
        // its looks.
        button->setSelectorOnButtonClicked({this, &ButtonsPage::onClicked});
        addChild(placed(button, place));
        return button;
    }

    // Counts before it formats, so the first click shows 1, following the 0 that init() wrote.
    void onClicked() { counter_->setText(fmt::format("点击 {} 次", ++clicks_).c_str()); }

    engine::Ref<VLLabel> counter_;
    int clicks_ = 0;
};

}  // namespace

Page* buttonsPage() {
    return engine::make<ButtonsPage>();
}

}  // namespace gallery
