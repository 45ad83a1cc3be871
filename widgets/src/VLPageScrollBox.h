#pragma once

#include "VLScrollBox.h"
#include "engine/ScriptHandler.h"

#include <set>
#include <vector>

namespace VLEngine {

class VLPageScrollBox;

class VLPageScrollBoxDelegate {
public:
    virtual void onPageScrollBoxScrollToPrevious(VLPageScrollBox* box) {}
    virtual void onPageScrollBoxScrollToNext(VLPageScrollBox* box) {}
    // A page that was to be announced comes into view.
    virtual void onPageScrollBoxScrollToNotice(VLPageScrollBox* box, int page) {}

protected:
    ~VLPageScrollBoxDelegate() = default;
};

// A row or column of pages of equal size. Content that is let go moves on to the edge of a page. Each child
// is a page; whoever adds it gives it its place and makes the content large enough.
class VLPageScrollBox : public VLScrollBox {
public:
    static VLRuntimeClass classVLPageScrollBox;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLPageScrollBox; }

    static VLPageScrollBox* boxWithWidthHeight(unsigned width, unsigned height) {
        return engine::make<VLPageScrollBox>(&VLPageScrollBox::initWithWidthHeight, width, height);
    }
    bool initWithWidthHeight(unsigned width, unsigned height) override;

    // That of the box until another is set.
    virtual void setPageSize(engine::Size size) { pageSize_ = size; }
    virtual const engine::Size& getPageSize() const { return pageSize_; }
    // The page nearest to the offset.
    int getPageIndex() const;
    int getPageCount();

    // True until the player comes to the page. The first one counts as seen.
    bool isPageFirstTimeSelected(unsigned page) const;
    void setPageIndexSelected(unsigned page, bool firstTime);
    void canclePageSelectedFlag(unsigned page) { setPageIndexSelected(page, true); }
    // Announces the page to the delegate, once.
    void addNoticeIndex(unsigned page) { notices_.insert(page); }

    virtual void setDelegate(const engine::Weak<VLPageScrollBoxDelegate>& delegate) { delegate_ = delegate; }
    virtual VLPageScrollBoxDelegate* getDelegate() const { return delegate_.get(); }
    void luaSetSelectorOnScrollToPrevious(int handler) { scriptPrevious_.set(handler); }
    void luaSetSelectorOnScrollToNext(int handler) { scriptNext_.set(handler); }

    using VLScrollBox::setOffset;
    void setOffset(engine::Point offset) override;
    using VLScrollBox::addChild;
    void addChild(VLNode* page, int zOrder, int tag) override;
    void removeChild(engine::Node* page, bool cleanup) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;

protected:
    engine::Point offsetAfterClick() const override;

private:
    int pageAt(engine::Point offset) const;
    void announce(int page);
    void reportPageChange();

    engine::Weak<VLPageScrollBoxDelegate> delegate_;
    engine::ScriptHandler scriptPrevious_;
    engine::ScriptHandler scriptNext_;
    engine::Size pageSize_;
    std::vector<bool> firstTime_;  // by page
    std::set<unsigned> notices_;
    engine::Point fingerAtPress_;
    engine::Point offsetAtPress_;
};

}  // namespace VLEngine
