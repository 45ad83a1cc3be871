/*
 * Checks the texts that VLPay builds for the statistics calls of the Java shell. The fixture fixes
 * the device's id, its model, two channel numbers and the clock, so each call can be compared
 * character by character. The tests then cover the order of the values, the escaping of quotes and
 * control characters, and the name used for a new account.
 */
#include "Bridge/VLPay.h"
#include "ShellTest.h"

namespace {

class Statistics : public ShellTest {
protected:
    Statistics() {
        shell.answer("getOpenUDID", "dev-1");
        shell.answer("getDeviceModel", "phone");
        // The two numbers differ so that a test can tell which one an event carries: 31 for
        // StartProcess, 32 for DeviceActive.
        shell.answer("getFeoBao", "31");
        shell.answer("getFeoBaoID", "32");
        stage.setClock(1000000000);
    }

    // The last thing that the shell was asked.
    std::string lastCall() {
        const std::string calls = shell.takeCalls();
        // The search starts before the closing line break: "a\nb\n" gives "b\n". With a single
        // call nothing is found, and npos + 1 is 0, the whole text.
        return calls.substr(calls.rfind('\n', calls.size() - 2) + 1);
    }

    VLPay& pay = *VLPay::getSingleton();
};

TEST_F(Statistics, EventsCarryTheirValuesInOrder) {
    pay.vlInitStatistics();
    EXPECT_EQ(lastCall(),
              "initStatistics(945, e8b3f7c9a2d64e0f1b5c8a7d3e9f6b2c, http://127.0.0.1:7004/api/, "
              "http://127.0.0.1:7004/api/, DeviceActive,RegisterProcess,Login,Register)\n");
    pay.StartStatisticsStartProcess(2, "why");
    // The marksign is the id "dev-1" followed directly by the clock's 1000000000.
    EXPECT_EQ(lastCall(),
              R"(vlStatistics(StartProcess, {"channel":"31","client_type":"phone","client_version":"1600",)"
              R"("mac":"dev-1","marksign":"dev-11000000000","reason":"why","type_id":"2"}, 0))"
              "\n");
    pay.StartStatisticsDeviceActive();
    EXPECT_EQ(lastCall(),
              R"(vlStatistics(DeviceActive, {"channel":"32","client_type":"phone","client_version":"1600",)"
              R"("mac":"dev-1","serverid":"0"}, 0))"
              "\n");
    pay.vlWebMsgStatistics("said \"no\"");
    EXPECT_EQ(lastCall(), R"(vlStatistics(clientlog, {"info":"said \"no\"", "mac":"dev-1"}, 0))"
                          "\n");
}

TEST_F(Statistics, NamesCannotBreakTheText) {
    pay.vlSDKStatistics("Login", {{"userName", "a\"b\\c\n"}}, true);
    EXPECT_EQ(lastCall(), R"(vlSDKStatistics(Login, {"userName":"a\"b\\c\u000a"}, 1))"
                          "\n");
}

TEST_F(Statistics, AJustRegisteredAccountHasOnlyAName) {
    VLPay::m_strGWRegisterAccount = "newcomer";
    pay.StartStatisticsRegister();
    EXPECT_THAT(lastCall(), testing::HasSubstr(R"({"accountid":"newcomer",)"));
}

}  // namespace
