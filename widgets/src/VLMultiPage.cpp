#include "VLMultiPage.h"

#include "DelegateCall.h"
#include "DesignUnits.h"
#include "VLAnimationHelp.h"
#include "VLButton.h"

#include <cmath>

namespace VLEngine {

namespace {

constexpr int kFirstTabTag = 10086;
constexpr int kSelectedTabZOrder = 10;

struct TabPictures {
    const char* selected;
    const char* other;
};

TabPictures picturesOf(int type) {
    if (type == EnumMultiPageTypeLarge)
        return {"kernal/multi-page-large-current.png", "kernal/multi-page-large-other.png"};
    return {"kernal/ButtonSelect.png", "kernal/ButtonNormal.png"};
}

// Design units. Large tabs start right of the window's title.
constexpr float kLargeTabsLeft = 135;
constexpr float kLargeTabDrop = 9;
constexpr float kShrunkTabDrop = 38;  // to the tab's foot
constexpr float kTabDrop = 4;

}  // namespace

VLRuntimeClass VLMultiPage::classVLMultiPage("VLMultiPage", sizeof(VLMultiPage), &VLNode::classVLNode);

VLMultiPage::~VLMultiPage() {
    for (const engine::Ref<engine::Object>& page : *pages_) static_cast<VLNode*>(page.get())->cleanup();
}

bool VLMultiPage::initWithType(int type) {
    type_ = type;
    return VLNode::init();
}

void VLMultiPage::addPage(VLNode* page) {
    if (!page) return;
    const int index = pages_->count();
    addChild(page);
    pages_->add(page);
    if (index == 0) {
        selected_ = 0;
        setFirstTime(0, false);
    }

    VLButton* tab = VLButton::button();
    tab->setTag(kFirstTabTag + index);
    tab->setSelectorOnButtonClicked({this, &VLMultiPage::onPageSelected});
    if (type_ == EnumMultiPageTypeSmall) tab->setTouchRectScale(1, 1.5F);
    addChild(tab);
    tabs_->add(tab);
    resetPage();
    resetButtonsBackground();
    resetButtonsPosition();
}

VLButton* VLMultiPage::tabAt(unsigned index) const {
    return tabs_->at<VLButton>(static_cast<int>(index));
}

void VLMultiPage::onPageSelected(VLButton* tab) {
    selectPageWithIndex(static_cast<unsigned>(tab->getTag() - kFirstTabTag));
}

void VLMultiPage::selectPageWithIndex(unsigned index) {
    if (!getPageWithIndex(index)) return;
    engine::keepForThisFrame(this);
    selected_ = index;
    resetPage();
    resetButtonsBackground();
    tell(delegate_, &VLMultiPageDelegate::onPageSelected, this, static_cast<int>(index));
    scriptSelected_(getTag(), static_cast<int>(index));
    setFirstTime(index, false);
}

int VLMultiPage::selectedPageIndex() const {
    return pages_->isEmpty() ? -1 : static_cast<int>(selected_);
}

VLNode* VLMultiPage::getPageWithTag(int tag) const {
    for (const engine::Ref<engine::Object>& object : *pages_) {
        auto* page = static_cast<VLNode*>(object.get());
        if (page->getTag() == tag) return page;
    }
    return nullptr;
}

void VLMultiPage::setTitleAtPage(const char* text, const char* font, float size, unsigned index) {
    if (VLButton* tab = tabAt(index)) tab->setTitle(text, font, size);
}

void VLMultiPage::setTitleAtPage(const char* file, const PicturePart& part, unsigned index) {
    if (VLButton* tab = tabAt(index)) tab->setTitle(file, part);
}

bool VLMultiPage::isPageFirstTimeSelected(unsigned index) const {
    return index >= firstTime_.size() || firstTime_[index];
}

void VLMultiPage::setFirstTime(unsigned index, bool firstTime) {
    if (index < firstTime_.size()) firstTime_[index] = firstTime;
}

void VLMultiPage::setContentSize(engine::Size size) {
    VLNode::setContentSize(size);
    resetButtonsPosition();
}

void VLMultiPage::resetPage() {
    for (unsigned i = 0; VLNode* page = getPageWithIndex(i); ++i) page->setIsVisible(i == selected_);
}

void VLMultiPage::resetButtonsBackground() {
    const TabPictures pictures = picturesOf(type_);
    for (unsigned i = 0; VLButton* tab = tabAt(i); ++i) {
        const bool isSelected = i == selected_;
        const char* picture =
            VLAnimationHelp::getRealUIResourcePath(isSelected ? pictures.selected : pictures.other);
        if (!picture) continue;
        tab->setBackgroundImage(picture);
        reorderChild(tab, isSelected ? kSelectedTabZOrder : 0);
    }
}

void VLMultiPage::resetButtonsPosition() {
    if (tabs_->isEmpty()) return;
    const auto picture = pictureTile(VLAnimationHelp::getRealUIResourcePath(picturesOf(type_).other));
    if (!picture) return;

    const engine::Size size = storedContentSize();
    const engine::Point unit = uiScale();
    const bool isLarge = type_ == EnumMultiPageTypeLarge;
    const bool isShrunk = isLarge && tabScale_ > 0 && tabScale_ <= 1;
    const float scale = isShrunk ? tabScale_ : 1;
    const float width = tileSize(*picture).width * scale;
    const float drop = isShrunk ? kShrunkTabDrop : isLarge ? kLargeTabDrop : kTabDrop;
    float x =
        isLarge ? unit.x * kLargeTabsLeft : (size.width - static_cast<float>(tabs_->count()) * width) / 2;
    for (const engine::Ref<engine::Object>& object : *tabs_) {
        auto* tab = static_cast<VLButton*>(object.get());
        tab->setAnchorPoint({0, isShrunk ? 0.0F : 1.0F});
        tab->setScale(scale);
        tab->setPosition(std::trunc(x), size.height - unit.y * drop);
        x = std::trunc(x) + width;
    }
}

}  // namespace VLEngine
