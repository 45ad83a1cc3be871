/*
 * Calls VLPay from a Lua script and checks that answers come back to the script and arguments
 * reach the recording Java shell.
 */
#include "Bridge/VLPay.h"
#include "ShellTest.h"
#include "support/ScriptTest.h"

namespace {

class ShellScripts : public test::ScriptTest {
protected:
    test::JavaShell shell{"recording"};
};

TEST_F(ShellScripts, ReachTheShell) {
    engine::JniUtility::setJavaVM(shell.vm());
    shell.answer("callPlatformMethod", "answer");
    // This text is read from the library itself, so it adds no line to the recorded calls. The
    // second purge in the script must do no harm.
    VLPay::m_strUrlCallbackData = "data";
    run(R"(
        local pay = VLPay:getSingleton()
        assert(pay:callPlatformMethod("name", "argument") == "answer")
        assert(pay:getUserCenterMenuMSG(3) == "")
        assert(pay:GetURLCallBackData() == "data")
        pay:statisticalInterface(9, "end")
        VLPay:purgeSingleton()
        VLPay:purgeSingleton())");
    EXPECT_EQ(shell.takeCalls(),
              "callPlatformMethod(name, argument)\ngetUserCenterMenuMSG(3)\nstatisticalInterface(end, 9)\n");
}

}  // namespace
