/*
 * Answers GET requests from a map of named files and counts them by name. The constructor binds a
 * port, starts the listening thread and waits for it to run, and the destructor stops the server
 * before it joins that thread. Requests arrive on the HTTP library's threads, so a mutex guards
 * both maps against the callers of put and requestCount.
 */
#include "server/Http.h"

#include <httplib.h>

#include <algorithm>
#include <chrono>
#include <map>
#include <mutex>
#include <thread>

namespace sample {

namespace {

struct File {
    std::string content;
    double seconds = 0;
};

void trickle(httplib::Response& response, const File& file) {
    constexpr std::size_t kPieces = 30;
    // Keeps its own copy of the file, because it runs after answer has let go of the lock.
    const auto writePiece = [file](std::size_t offset, std::size_t left, httplib::DataSink& sink) {
        std::this_thread::sleep_for(std::chrono::duration<double>(file.seconds / kPieces));
        // 300 bytes go out in pieces of 11. The added 1 keeps pieces from being empty when a file
        // has fewer than 30 bytes.
        return sink.write(file.content.data() + offset, std::min(left, file.content.size() / kPieces + 1));
    };
    response.set_content_provider(file.content.size(), "application/octet-stream", writePiece);
}

}  // namespace

struct WebServer::State {
    void answer(const httplib::Request& request, httplib::Response& response) {
        constexpr int kNotFound = 404;
        const std::scoped_lock lock(mutex);
        const std::string name = request.path.substr(1);
        ++requestCounts[name];
        if (const auto file = files.find(name); file != files.end())
            trickle(response, file->second);
        else
            response.status = kNotFound;
    }

    httplib::Server http;
    int port = 0;
    std::jthread thread;
    std::mutex mutex;  // for the two maps
    std::map<std::string, File> files;
    std::map<std::string, int> requestCounts;
};

WebServer::WebServer() : state_(std::make_unique<State>()) {
    State* state = state_.get();
    state->http.Get("/.*",
                    [state](const auto& request, auto& response) { state->answer(request, response); });
    state->port = state->http.bind_to_any_port("127.0.0.1");
    if (state->port <= 0) return;
    state->thread = std::jthread([state] { state->http.listen_after_bind(); });
    // Until it runs, stop() would have no effect.
    while (!state->http.is_running()) std::this_thread::yield();
}

WebServer::~WebServer() {
    state_->http.stop();
    // Assigning an empty thread joins the old one before the maps are destroyed.
    state_->thread = {};
}

std::string WebServer::baseAddress() const {
    return "http://127.0.0.1:" + std::to_string(state_->port) + "/";
}

void WebServer::put(const std::string& name, std::string content, double seconds) {
    const std::scoped_lock lock(state_->mutex);
    state_->files[name] = {std::move(content), seconds};
}

int WebServer::requestCount(const std::string& name) const {
    const std::scoped_lock lock(state_->mutex);
    // An unknown name gets an entry with 0.
    return state_->requestCounts[name];
}

}  // namespace sample
