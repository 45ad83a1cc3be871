#pragma once

#include "UI/TipWindow.h"

namespace VLEngine {
class VLListBox;
}
class Item;

// The large tip of equipment and wings: a stack of blocks from the layouts in folder 1015. Each call puts its
// block on top of the earlier ones, so call them from the foot to the title. A block whose layout is missing
// is left out, and without a foot there is only a title.
class EquipTipWindow : public TipWindow {
public:
    enum Kind { kEquipment, kWings, kFashion, kWingsWithFewAttributes };
    static constexpr int kNoStars = -1;

    struct Foot {
        Kind kind = kEquipment;
        VLEngine::VLString requirement = {};
        const char* caption = "";  // empty for no button
        bool isDisabled = false;
        int extraGemCount = 0;
    };
    struct GemRow {
        VLEngine::VLString iconFile;
        VLEngine::VLString name;
        VLEngine::VLString text;
        int level = 0;
        int slot = 0;
    };
    struct Title {
        Kind kind = kEquipment;
        VLEngine::VLString name;
        VLEngine::VLString attributes;
        VLEngine::VLString level = {};
        VLEngine::VLString iconFile;
        engine::Color color = engine::kWhite;
        int stars = kNoStars;
    };

    static EquipTipWindow* create() { return engine::make<EquipTipWindow>(&TipWindow::initEquipWindow); }

    void setFootInfo(const Item& item, const Foot& foot);
    void setMarkInfo(const char* name, const char* text, engine::Color color);
    void setFashionInfo(const char* name, const char* bonus, const char* iconFile);
    // The first call makes the list, with room for so many rows.
    void setListItem(const GemRow& gem, int rowCount);
    void setEquipTitle(const Title& title);

private:
    bool addOperationButton(VLNode* block, const Foot& foot);
    VLNode* loadMiddleBlock();
    void stack(VLNode* block, float heightInPoints);

    engine::Weak<VLNode> foot_;
    engine::Weak<VLEngine::VLListBox> gems_;
};
