#pragma once

#include "VLNode.h"

#include <array>
#include <optional>
#include <random>

struct stuHelp;

// The slideshow during a download: two pages with tips from the help table scroll to the left without end,
// and each gets a new tip when it has left the screen. A tap pauses them.
class LoginBgNode : public VLEngine::VLNode {
public:
    static LoginBgNode* getLoginBgNode() { return engine::make<LoginBgNode>(); }

    bool init() override;
    void runScreenAction() { scheduleUpdate(); }
    void update(float seconds) override;
    void onPauseBtnClick() { isPaused_ = !isPaused_; }

private:
    // Row 0 of the help table gives each page a range of rows. Returns nothing when it doesn't.
    std::optional<stuHelp> pickTip(std::size_t page);
    void changePicture(std::size_t page);

    std::array<engine::Ref<VLNode>, 2> pages_;
    std::minstd_rand random_;
    bool isPaused_ = false;
};
