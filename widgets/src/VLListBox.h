#pragma once

#include "VLScrollBox.h"
#include "engine/ScriptHandler.h"

namespace VLEngine {

class VLListBox;

class VLListBoxDelegate {
public:
    virtual void onListBoxItemSelected(VLListBox* list, VLNode* item, unsigned index) {}
    virtual void onListBoxItemUnSelected(VLListBox* list, VLNode* item, unsigned index) {}
    // The player pulls beyond the last item: time to load more.
    virtual void onListBoxScrollToEnd(VLListBox* list) {}

protected:
    ~VLListBoxDelegate() = default;
};

// Items one below the other, of which a tap selects one. An item's tag is its index when it is added.
class VLListBox : public VLScrollBox {
public:
    static VLRuntimeClass classVLListBox;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLListBox; }

    static VLListBox* boxWithWidthHeight(unsigned width, unsigned height) {
        return engine::make<VLListBox>(&VLListBox::initWithWidthHeight, width, height);
    }
    // Scrolls up and down only.
    bool initWithWidthHeight(unsigned width, unsigned height) override;

    void addItem(VLNode* item);
    // An index beyond the end is ignored, here and below.
    void insertItemAtIndex(VLNode* item, unsigned index);
    void removeItem(VLNode* item);
    void removeItemAtIndex(unsigned index);
    void removeAllItems();
    // Lets the content reach down to the last item. Adding and removing do it by themselves.
    void resetContentSize();

    unsigned itemCount() const { return static_cast<unsigned>(items_->count()); }
    // The list itself.
    engine::Array* getItems() const { return items_; }
    VLNode* getSelectedItem() const { return selected_.get(); }
    // Says nothing of the item that was selected before. An index outside the list selects none.
    void setSelectItem(unsigned index);

    virtual void setDelegate(const engine::Weak<VLListBoxDelegate>& delegate) { delegate_ = delegate; }
    virtual VLListBoxDelegate* getDelegate() const { return delegate_.get(); }
    // Called with the tags of list and item, and the item's index.
    void luaSetSelectorOnItemSelected(int handler) { scriptSelected_.set(handler); }
    void luaSetSelectorOnItemUnSelected(int handler) { scriptUnselected_.set(handler); }
    void luaSetSelectorOnScrollToEnd(int handler) { scriptScrolledToEnd_.set(handler); }

    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;

private:
    void moveItems(unsigned from, float down, int tagChange);
    VLNode* itemAt(engine::Point place) const;
    bool hasListener() const;
    void tapAt(engine::Point place);
    void select(VLNode* item);
    void reportScrollToEnd();

    engine::Weak<VLListBoxDelegate> delegate_;
    engine::ScriptHandler scriptSelected_;
    engine::ScriptHandler scriptUnselected_;
    engine::ScriptHandler scriptScrolledToEnd_;
    engine::Ref<engine::Array> items_ = engine::Array::array();
    engine::Weak<VLNode> selected_;
    engine::Point offsetAtPress_;
    bool maybeTap_ = false;
    bool mayReportEnd_ = false;  // once a drag
};

}  // namespace VLEngine
