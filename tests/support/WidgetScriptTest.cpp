/*
 * Shows a fresh scene and defines the globals that widget scripts use to record callbacks and
 * compare them.
 */
#include "support/WidgetScriptTest.h"

#include "VLBaseScene.h"

namespace test {

WidgetScriptTest::WidgetScriptTest() {
    stage.show(VLEngine::VLBaseScene::scene());
    // Comes after show(), since `ui` is taken from the running scene. `expect` empties the list
    // before it asserts, so a failure leaves nothing behind.
    run(R"(
        ui = VLBaseScene:getRunningScene():getUINode()
        heard = {}
        function note(what) return function(...) table.insert(heard, what .. table.concat({...}, ',')) end end
        function expect(text)
            local all = table.concat(heard, '; ')
            heard = {}
            assert(all == text, all)
        end)");
}

}  // namespace test
