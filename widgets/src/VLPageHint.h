#pragma once

#include "VLNode.h"
#include "engine/Texture.h"

namespace VLEngine {

class VLPageScrollBox;

// tolua_begin
enum EnumPageHintType { EnumPgaeHintTypeHorizontal, EnumPageHintTypeVertical };
// tolua_end

// Shows which page of a box the player sees: as a row or column of dots, or as "2 / 5".
class VLPageHint : public VLNode {
public:
    static VLRuntimeClass classVLPageHint;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLPageHint; }

    // Null when the pictures of the dots are missing.
    static VLPageHint* hintWithType(int type) {
        return engine::make<VLPageHint>(&VLPageHint::initWithType, type);
    }
    VLPageHint();
    ~VLPageHint() override;
    virtual bool initWithType(int type);

    virtual void setBoundPageScrollBox(VLPageScrollBox* box);
    virtual VLPageScrollBox* getBoundPageScrollBox() const { return box_; }
    void setIsShowByValue(bool asText);

    void setContentSize(engine::Size size) override;
    void onEnter() override;
    void update(float seconds) override;
    void draw() override;

private:
    struct Pages {
        int shown = 0;
        int count = 0;
        friend bool operator==(const Pages&, const Pages&) = default;
    };

    void showText();
    void drawDot(int page, engine::Point lowerLeft) const;

    engine::Ref<VLPageScrollBox> box_;
    engine::Ref<engine::Texture> currentDot_;
    engine::Ref<engine::Texture> otherDot_;
    Pages pages_;
    int type_ = EnumPgaeHintTypeHorizontal;
    bool asText_ = false;
};

}  // namespace VLEngine
