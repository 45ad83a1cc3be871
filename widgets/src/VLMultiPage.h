#pragma once

#include "PictureTile.h"
#include "VLNode.h"
#include "engine/ScriptHandler.h"

#include <array>

namespace VLEngine {

class VLButton;
class VLMultiPage;

// The look of the tabs.
// tolua_begin
enum EnumMultiPageType {
    EnumMultiPageTypeLarge,
    EnumMultiPageTypeSmall  // buttons that are easier to hit than to see; other types are plain buttons
};
// tolua_end

class VLMultiPageDelegate {
public:
    virtual void onPageSelected(VLMultiPage* pages, int index) {}

protected:
    ~VLMultiPageDelegate() = default;
};

// Pages in the same place, with a row of tabs of which a tap shows one.
class VLMultiPage : public VLNode {
public:
    static VLRuntimeClass classVLMultiPage;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLMultiPage; }

    static VLMultiPage* pageWithType(int type) {
        return engine::make<VLMultiPage>(&VLMultiPage::initWithType, type);
    }
    ~VLMultiPage() override;
    virtual bool initWithType(int type);

    // The first page is shown at once, without a report.
    void addPage(VLNode* page);
    // An index without a page is ignored, here and below.
    void selectPageWithIndex(unsigned index);
    // -1 without pages.
    int selectedPageIndex() const;
    VLNode* getPageWithIndex(unsigned index) const { return pages_->at<VLNode>(static_cast<int>(index)); }
    VLNode* getCurrentPage() const { return getPageWithIndex(selected_); }
    VLNode* getPageWithTag(int tag) const;
    VLNode* getChildByTag(int tag) override { return getPageWithTag(tag); }

    // Of the tab: a text, with its size in pixels, or a picture with its full path.
    void setTitleAtPage(const char* text, const char* font, float size, unsigned index);
    void setTitleAtPage(const char* file, unsigned index) { setTitleAtPage(file, PicturePart(), index); }
    void setTitleAtPage(const char* file, const PicturePart& part, unsigned index);
    // Shrinks large tabs, from the next layout on. Anything but 0 to 1 leaves them as they are.
    void setPageTitleScale(float scale) { tabScale_ = scale; }

    // True until the page is selected, and always from the sixth page on.
    bool isPageFirstTimeSelected(unsigned index) const;
    void canclePageSelectedFlag(unsigned index) { setFirstTime(index, true); }

    virtual void setDelegate(const engine::Weak<VLMultiPageDelegate>& delegate) { delegate_ = delegate; }
    virtual VLMultiPageDelegate* getDelegate() const { return delegate_.get(); }
    // Called with the tag and the page's index.
    void luaSetSelectorOnPageSelected(int handler) { scriptSelected_.set(handler); }

    void setContentSize(engine::Size size) override;

private:
    VLButton* tabAt(unsigned index) const;
    void onPageSelected(VLButton* tab);
    void setFirstTime(unsigned index, bool firstTime);
    void resetPage();
    void resetButtonsBackground();
    void resetButtonsPosition();

    engine::Weak<VLMultiPageDelegate> delegate_;
    engine::ScriptHandler scriptSelected_;
    engine::Ref<engine::Array> pages_ = engine::Array::array();
    engine::Ref<engine::Array> tabs_ = engine::Array::array();
    std::array<bool, 5> firstTime_{true, true, true, true, true};
    int type_ = EnumMultiPageTypeLarge;
    unsigned selected_ = 0;
    float tabScale_ = 0;
};

}  // namespace VLEngine
