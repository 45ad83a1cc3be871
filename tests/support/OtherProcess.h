#pragma once

#include <sys/types.h>

#include <string>
#include <string_view>

namespace test {

// A second process of this test program, which runs functions for the first. The game's singletons allow only
// one client in a process.
class OtherProcess {
public:
    using Function = std::string (*)(std::string_view argument);

    OtherProcess();
    // The test fails when the process doesn't end cleanly, which is how its leaks show.
    ~OtherProcess();
    OtherProcess(const OtherProcess&) = delete;
    OtherProcess& operator=(const OtherProcess&) = delete;

    // Throws when the process has crashed.
    std::string call(Function function, const std::string& argument) const;
    // Ends it without any clean-up, as the system does with an app.
    void kill();

private:
    pid_t process_ = 0;
    int link_ = -1;
};

}  // namespace test
