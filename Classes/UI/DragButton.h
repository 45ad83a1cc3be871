#pragma once

#include "VLButton.h"
#include "VLDragNode.h"

namespace VLEngine {
class VLImage;
class VLLabel;
}  // namespace VLEngine

// A slot for an item. A tap goes to its button; a long press picks up what lies in it: the icon with count
// and level, a glow for the quality, a text. It has no size until it gets one, or a picture.
//
// The place for the item carries the slot's own tag, so its listeners know where it came from.
class DragButton : public VLEngine::VLNode {
public:
    using Color = engine::Color;
    using PicturePart = VLEngine::PicturePart;

    DragButton();
    ~DragButton() override;
    static DragButton* newDragButton() { return engine::make<DragButton>(); }
    bool init() override;

    void setContentSize(engine::Size size) override;
    void setTag(int tag) override;

    // These dress the button, whose size the slot takes. Files are full paths, font sizes in pixels; parts of
    // pictures are in design units, but that of a title is in points.
    void hsetTitle(const char* text, const char* font, float size, Color color = engine::kWhite);
    void hsetTitle(const char* file, const PicturePart& part = {});
    void hsetBackgroundImage(const char* file, const PicturePart& part = {});
    void hsetSelectedImage(const char* file, const PicturePart& part = {});
    void setClickedSelector(const VLEngine::VLEvent<VLEngine::VLButton>::Native& callback);
    void luaSetClickedSelector(int handler) { button_->luaSetSelectorOnClicked(handler); }
    void setChildBtnTag(int tag) { button_->setTag(tag); }
    int getChildBtnTag() const { return button_->getTag(); }

    // Sets the icon, which the player can drag away.
    void setDragImg(const char* file, const PicturePart& part = {});
    void setDragImgIsVisible(bool visible);
    bool getDragImgIsVisible() const;
    // Shows a count of 2 or more on the icon.
    void setCount(int count);
    // Shows a level from 2 to 12 on the icon. Levels up to 9 also remove the count.
    void setIconLev(int level);
    void setQualityNode(int quality);
    void setText(const char* text);
    // Puts a widget in the middle, in place of the last one. Null only removes that one.
    void setDragNode(VLNode* node);
    void removeDragNodeChild();
    // Also removes the glow of the item's quality.
    void setDragNodeIsVisible(bool visible);
    bool getDragNodeIsVisible() const { return item_->getIsVisible(); }

    void setDragNodeDelegate(const engine::Weak<VLEngine::VLDragNodeDelegate>& delegate);
    void luaSetSelectorOnDragBegin(int handler) { item_->luaSetSelectorOnDragBegin(handler); }
    void luaSetSelectorOnDragEnd(int handler) { item_->luaSetSelectorOnDragEnd(handler); }
    void setChildDragNodeTag(int tag) { item_->setTag(tag); }
    int getChildDragNodeTag() const { return item_->getTag(); }

private:
    void setDragNodeSize();
    void addToItem(VLNode* node, int zOrder);
    void addLevelDigit(const char* digits, int digit, float offset);

    engine::Ref<VLEngine::VLButton> button_;
    engine::Ref<VLEngine::VLDragNode> item_;
    engine::Ref<VLEngine::VLImage> icon_;
    engine::Ref<VLEngine::VLLabel> text_;
    engine::Ref<VLNode> quality_;
};
