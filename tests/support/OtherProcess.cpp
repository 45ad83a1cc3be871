/*
 * Starts this same program a second time and has it run functions for the first over a socket
 * pair. A variable in the environment tells the copy its role: while globals are set up, before
 * main, it gets a listener that serves calls where the tests would start. A request is one block
 * with a function's distance and its argument, and the reply is one block with the result. The
 * copy serves until its link closes.
 */
#include "support/OtherProcess.h"

#include "support/Packing.h"

#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <utility>
#include <vector>

namespace test {

namespace {

constexpr const char* kMark = "GAME_TEST_IS_OTHER_PROCESS";
constexpr int kLinkInOther = 100;

bool receiveAll(int link, void* bytes, std::size_t count) {
    return count == 0 || recv(link, bytes, count, MSG_WAITALL) == static_cast<ssize_t>(count);
}

std::optional<std::string> receiveBlock(int link) {
    std::size_t size = 0;
    if (!receiveAll(link, &size, sizeof size)) return std::nullopt;
    std::string block(size, '\0');
    return receiveAll(link, block.data(), size) ? std::optional(block) : std::nullopt;
}

void sendBlock(int link, const std::string& block) {
    std::string bytes;
    pack(bytes, block.size());
    bytes += block;
    // With the other end gone, a plain send would raise SIGPIPE and end this process. This way the
    // loss shows at the next receive.
    send(link, bytes.data(), bytes.size(), MSG_NOSIGNAL);
}

// Each process has the program at another address, so functions travel as distances from this one.
std::uintptr_t origin() {
    return reinterpret_cast<std::uintptr_t>(&origin);
}

// In the other process, this takes the place of the tests.
class ServeCalls : public testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest&) override {
        while (const auto block = receiveBlock(kLinkInOther)) {
            std::string_view call = *block;
            const auto function =
                reinterpret_cast<OtherProcess::Function>(origin() + unpack<std::uintptr_t>(call));
            sendBlock(kLinkInOther, function(call));
        }
        // Leaves before a test can start, yet still runs the exit handlers.
        std::exit(EXIT_SUCCESS);
    }
};

const bool installed = [] {
    if (std::getenv(kMark)) testing::UnitTest::GetInstance()->listeners().Append(new ServeCalls);
    return true;
}();

}  // namespace

OtherProcess::OtherProcess() {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
        throw std::runtime_error("no socket pair");
    link_ = ends[0];

    std::string mark = std::string(kMark) + "=1";
    std::vector<char*> environment{mark.data()};
    for (char** variable = environ; *variable; ++variable) environment.push_back(*variable);
    environment.push_back(nullptr);
    std::string program = "/proc/self/exe";
    char* arguments[] = {program.data(), nullptr};

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // Both ends close on exec, but the duplicate doesn't inherit that flag, so it's the one end
    // that the new program keeps.
    posix_spawn_file_actions_adddup2(&actions, ends[1], kLinkInOther);
    const int error =
        posix_spawn(&process_, program.c_str(), &actions, nullptr, arguments, environment.data());
    posix_spawn_file_actions_destroy(&actions);
    // If this process kept the far end open, a receive after a crash would wait forever instead of
    // seeing the stream end.
    close(ends[1]);
    if (error != 0) throw std::runtime_error("no second process");
}

OtherProcess::~OtherProcess() {
    // Must come before the wait, since the closed link is what ends the other's loop.
    close(link_);
    if (process_ == 0) return;
    int status = 0;
    waitpid(process_, &status, 0);
    EXPECT_EQ(status, 0) << "The second process did not end cleanly.";
}

std::string OtherProcess::call(Function function, const std::string& argument) const {
    std::string call;
    pack(call, reinterpret_cast<std::uintptr_t>(function) - origin());
    sendBlock(link_, call + argument);
    auto result = receiveBlock(link_);
    if (!result) throw std::runtime_error("The second process has crashed.");
    return std::move(*result);
}

void OtherProcess::kill() {
    ::kill(process_, SIGKILL);
    // The zero tells the destructor that nothing is left to wait for or to check.
    waitpid(std::exchange(process_, 0), nullptr, 0);
}

}  // namespace test
