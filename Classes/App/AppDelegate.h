#pragma once

#include "engine/Application.h"

// The game as the platform sees it: how it starts, goes to the background, and comes back.
class AppDelegate : public engine::Application {
public:
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
