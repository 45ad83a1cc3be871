#include "support/WidgetScriptTest.h"

#include "VLBaseScene.h"
#include "engine/Director.h"

namespace test {

WidgetScriptTest::WidgetScriptTest() {
    engine::director()->replaceScene(VLEngine::VLBaseScene::scene());
    stage.wait(0.02F);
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
