#pragma once

#include "engine/NotBuilt.h"
#include "engine/Singleton.h"

// Brings the resources and scripts up to date before the login.
class UpdateProcessor : public engine::Object, public engine::Singleton<UpdateProcessor> {
public:
    void startUpdate(bool onlyLevelPackages) { NOT_BUILT("the update before the login"); }
    int getCurResourceVer() const { return NOT_BUILT("the version of the installed resources"); }

    // Until the packaged resources have been unpacked.
    static bool isFirstTimeInstall();
    // Music and effects as the player left them.
    static void readSoundIsOpenSet();
};
