#pragma once

#include "VLBaseScene.h"
#include "VLButton.h"
#include "gallery/Page.h"

#include <vector>

namespace gallery {

// Every widget, to look at and to use: a menu at the left, and the page that was chosen from it.
class GalleryScene : public VLEngine::VLBaseScene {
public:
    static GalleryScene* scene() { return engine::make<GalleryScene>(); }
    bool init() override;

    // Shows the page at this place of the menu, counted from 0.
    void showPage(int index);
    Page* page() const { return page_.get(); }
    VLEngine::VLButton* menuButton(int index) const;

private:
    void addBackground();
    void addMenu();
    void onMenuClicked(VLEngine::VLButton* button) { showPage(button->getTag()); }

    std::vector<engine::Ref<VLEngine::VLButton>> menu_;
    engine::Weak<Page> page_;
};

}  // namespace gallery
