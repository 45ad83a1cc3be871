#pragma once

#include "VLBaseScene.h"
#include "VLNode.h"

// The parent of the main screen's buttons. Scripts build them, and call a handler here with the button's tag.
class MainInterface : public VLEngine::VLNode {
public:
    // Its tag among the children of the scene's UI node.
    static constexpr int kTag = 5918;

    static MainInterface* newMainInterface() { return engine::make<MainInterface>(); }
    // The scene on which the handlers open their windows.
    void setParentScene(VLEngine::VLBaseScene* scene) { scene_ = scene; }

    void refreshCurrencyInfo();
    // Shows the point in the scripts' read-out of coordinates, if they have built one.
    void showCoordinates(engine::Point mapPoint);

    void onClickBag(int button);
    void onClickTarot(int button);
    void onClickHero(int page);
    void onClickLucky(int button);
    void onClickSociety(int button);
    void onClickChat(int button);
    void onClickSkills(int button);
    void onClickNormalWork(int button);
    void onClickVipBuyPower(int button);
    void onClickPhantom(int button);
    void onClickSroundPalyer(int button);

    // Scripts open these windows themselves, but may still call the handlers.
    void onClickDoujingChang(int button) {}
    void onClickSystem(int button) {}
    void onClickWoldMap(int button) {}
    void onClickMission(int button) {}
    void onClickMail(int button) {}
    void onClickMainSceneCtrl(int button) {}
    void onClickFormation(int button) {}
    void onPractice(int button) {}

private:
    // Does nothing when the window is open already or unknown.
    void openWindow(int tag);

    engine::Weak<VLEngine::VLBaseScene> scene_;
};
