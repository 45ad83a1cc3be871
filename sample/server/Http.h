#pragma once

#include <memory>
#include <string>

namespace sample {

// Serves downloads from memory, on a thread of its own and a free port of this machine. It is a state of the
// server: server.state<WebServer>().
class WebServer {
public:
    WebServer();
    ~WebServer();

    // Ends with a slash.
    std::string baseAddress() const;
    // With a duration, the file trickles out so that a player can watch it come.
    void put(const std::string& name, std::string content, double seconds = 0);
    // How often the name was asked for, whether there is such a file or not.
    int requestCount(const std::string& name) const;

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace sample
