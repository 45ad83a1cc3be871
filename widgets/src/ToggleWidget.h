#pragma once

#include "PictureTile.h"
#include "TapWidget.h"

namespace VLEngine {

// What check boxes and radio buttons share: a picture for off and one for on, a caption to their right, and a
// state that taps turn. Files are full paths, font sizes in pixels.
class ToggleWidget : public TapWidget {
public:
    bool init() override;

    // Off and on. Each of these three sizes the widget anew.
    void setBackgroundImage(const char* file);
    void setSelectedImage(const char* file);
    void setDescribe(const char* text, const char* font, float size, engine::Color color = engine::kWhite);
    const VLString& getDescribe() const { return caption_; }
    // Takes the size of the picture for off, widened by the caption.
    void setContentSizeEx();

    // Tells nobody.
    void setSelect(bool selected) { selected_ = selected; }
    bool isSelect() const { return selected_; }
    // Selects or clears the widget as a tap does.
    virtual void onSelect(bool selected) = 0;

protected:
    ToggleWidget();

    void onTap() override { onSelect(!selected_); }

    void drawBackgroundImage(engine::Color color) { drawTileAt(offPicture_, {}, color); }
    void drawSelectedImage(engine::Color color);
    void drawCaption();
    engine::Color captionColor() const { return captionColor_; }

private:
    std::optional<VLTile> offPicture_;
    std::optional<VLTile> onPicture_;
    std::optional<VLTile> captionPicture_;
    VLString caption_;
    engine::Color captionColor_ = engine::kWhite;
    bool selected_ = false;
};

}  // namespace VLEngine
