// sample_server SAMPLE_FOLDER SETTINGS_FILE [--update]
// Writes the settings that lead a client here into the file, and serves until it is told to end.
#include "engine/FileUtility.h"
#include "server/Server.h"
#include "server/Update.h"

#include <chrono>
#include <cstdio>
#include <span>
#include <string_view>

int main(int count, char** arguments) {
    // The flag counts only as the third argument and spelled exactly. Any other fourth entry fails
    // the check below and ends with the usage line.
    const bool offersUpdate = count == 4 && std::string_view(arguments[3]) == "--update";
    if (count != 3 && !offersUpdate) {
        fmt::print(stderr, "sample_server SAMPLE_FOLDER SETTINGS_FILE [--update]\n");
        return 2;
    }
    sample::Server server({.sampleFolder = arguments[1], .offersUpdate = offersUpdate});
    server.onLog = [](const std::string& line) {
        fmt::print("server: {}\n", line);
        // Output to a pipe or file is buffered in blocks, so without the flush a reader would see
        // the lines late.
        std::fflush(stdout);
    };
    // Needs the server object first, since both parts are asked of it.
    const std::string settings =
        server.clientSettings() + fmt::format("\"str0010\" = \"{}\"\n", sample::repairAddress(server));
    if (!engine::writeAll(arguments[2], std::as_bytes(std::span(settings)))) {
        fmt::print(stderr, "{} can't be written\n", arguments[2]);
        return 1;
    }

    constexpr int kTickMs = 20;
    for (auto last = std::chrono::steady_clock::now();;) {
        server.poll(kTickMs);
        const auto now = std::chrono::steady_clock::now();
        // Stores the new time and yields the old one in one step, so time spent handling messages
        // counts too and none is lost between rounds.
        server.advance(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    }
}
