#include "Core/Upcalls.h"
#include "support/OddArguments.h"
#include "support/WidgetScriptTest.h"

namespace {

class AnyArguments : public test::WidgetScriptTest {};

// Whatever a script passes, at worst it gets an error. The sanitizers see the rest.
TEST_F(AnyArguments, HarmNothingBeforeTheLogin) {
    reloadAniConfig();
    run(test::loadOddArguments());
    for (const std::string& number : test::kOddNumbers) {
        run("Odd.callAll(" + number + ") Odd.callThoseThatEnd(" + number + ") Odd.show(ui)");
        stage.tap({480, 320});
        stage.wait(0.1F);
    }
}

}  // namespace
