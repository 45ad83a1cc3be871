/*
 * Sets up a background, a menu with one button for each entry of pages(), and the page that is
 * shown at the moment. A button's tag is its index in both menu_ and pages(), and a click hands
 * that tag to showPage. There the old page is taken down, the buttons are marked anew and the next
 * page is made from its entry.
 */
#include "gallery/GalleryScene.h"

#include "Core/Upcalls.h"
#include "VLActivityIndicator.h"
#include "VLAnimationHelp.h"
#include "VLImage.h"
#include "VLNavigationController.h"
#include "engine/Director.h"
#include "gallery/Pages.h"

using namespace VLEngine;

namespace gallery {

namespace {

const engine::Rect kMenu{24, 14, 150, 612};
constexpr float kMenuGap = 4;
constexpr engine::Point kPagePlace{196, 50};
constexpr int kBehindMaps = -1;
constexpr engine::Color kDusk{18, 26, 30, 180};

}  // namespace

bool GalleryScene::init() {
    if (!VLBaseScene::init()) return false;
    reloadAniConfig();
    VLActivityIndicator::getSingleton()->init();
    addBackground();
    addMenu();
    // Comes after addMenu, as showPage marks the current button among those in menu_.
    showPage(0);
    return true;
}

void GalleryScene::addBackground() {
    const engine::Size window = engine::director()->windowSize();
    if (VLImage* picture =
            VLImage::imageWithFile(VLAnimationHelp::getRealUIResourcePath("imgBK/img0004.jp"))) {
        const engine::Size size = picture->getContentSize();
        // Each axis has its own scale, so the picture fills the window even when its proportions
        // differ.
        picture->setScale(window.width / size.width, window.height / size.height);
        addChild(picture, kBehindMaps);
    }
    VLNode* dusk = VLNode::node();
    dusk->setBackgroundColor(kDusk);
    addChild(dusk, kBehindMaps);
}

void GalleryScene::addMenu() {
    const float step = kMenu.size.height / static_cast<float>(pages().size());
    float y = kMenu.top();
    for (const PageEntry& entry : pages()) {
        // Places are lower left corners, so the step is taken first. With 15 entries it is 612 /
        // 15 = 40.8, and each button is 36.8 high.
        y -= step;
        VLButton* button = placed(VLButton::button(EnumBtnType9Atlas), {kMenu.left(), y});
        button->setContentSize({kMenu.size.width, step - kMenuGap});
        button->setTitle(entry.title, "", 20);
        button->setSelectorOnButtonClicked({this, &GalleryScene::onMenuClicked});
        getUINode()->addChild(button, 0, static_cast<int>(menu_.size()));
        menu_.emplace_back(button);
    }
}

VLButton* GalleryScene::menuButton(int index) const {
    return menu_.at(static_cast<std::size_t>(index));
}

void GalleryScene::showPage(int index) {
    // Windows opened by a page can have buttons that call back into it, so they go before the page
    // does.
    getNavigationController()->removeAllWindowControllers();
    if (page_.get()) page_->removeFromParentAndCleanup(true);
    for (const auto& button : menu_) {
        const bool isCurrent = button->getTag() == index;
        button->setButtonType(EnumBtnType9Atlas, isCurrent ? "kernal/ButtonSelect.png" : nullptr);
    }
    Page* page = placed(pages()[static_cast<std::size_t>(index)].make(), kPagePlace);
    getUINode()->addChild(page);
    // Weak: the page belongs to the node tree, and page_ is empty before the first call.
    page_ = page;
}

}  // namespace gallery
