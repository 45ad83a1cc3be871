/*
 * Plays the server for VLHttpClient on a loopback port and checks both the delegate's reports and
 * the file left on disk. A test starts a download with get(), lets answer() take the request, send
 * a raw response and close, and then steps frames until the expected reports are in. An older file
 * at the target shows whether a download has touched it.
 */
#include "vlengine/VLHttpClient.h"

#include "engine/Async.h"
#include "support/Files.h"
#include "support/LoopbackPeer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>
#include <string>
#include <vector>

using namespace VLEngine;
using test::stepUntil;

namespace {

struct Delegate : engine::Object, VLHttpClientDelegate {
    void onHttpGetBegin(VLHttpClient*, const char*) override { events.emplace_back("begin"); }
    void onHttpGetting(VLHttpClient*, const char*, int total, int done) override {
        progress = std::to_string(done) + "/" + std::to_string(total);
    }
    void onHttpGetCompleted(VLHttpClient*, const char* address) override { end("completed"); }
    void onHttpGetError(VLHttpClient*, const char* address) override { end("error"); }
    void onHttpRequestError(VLHttpClient*, const VLHttpRequestDetail* detail) override {
        end("no connection to " + detail->host.str() + ":" +
            std::to_string(static_cast<std::uint16_t>(detail->port)));
    }
    void end(const std::string& how) {
        events.push_back(how);
        // Cleared before it is called, so that a download started from here does not start another
        // one when it ends.
        if (const auto next = std::exchange(onEnd, nullptr)) next();
    }

    std::vector<std::string> events;
    std::string progress;
    std::function<void()> onEnd;
};

}  // namespace

class HttpClient : public testing::Test {
protected:
    HttpClient() {
        // Keeps a proxy set in the environment from getting the requests meant for the local peer.
        setenv("no_proxy", "127.0.0.1", 1);
        client_->setDelegate(delegate_);
    }

    void get(std::uint16_t port) {
        const std::string address = "http://127.0.0.1:" + std::to_string(port) + "/res_3.zip";
        client_->getFile(address.c_str(), (folder_ / "res_3.zip").c_str());
    }
    void answer(const std::string& response) {
        ASSERT_TRUE(peer_.accept());
        // The whole request is read: with unread bytes, closing would reset the link in place of ending it.
        std::string request;
        // Reads up to the blank line that ends the request's header, byte by byte so as not to
        // wait for more. The bound ends the loop if that line never comes.
        for (int i = 0; i < 1000 && !request.ends_with("\r\n\r\n"); ++i) request += peer_.receive(1);
        EXPECT_TRUE(request.starts_with("GET /res_3.zip HTTP")) << request;
        peer_.send("HTTP/1.1 " + response);
        peer_.closeClient();
    }
    bool ends(const std::vector<std::string>& events) {
        return stepUntil([&] { return delegate_->events.size() >= events.size(); }) &&
               delegate_->events == events;
    }

    test::TemporaryFolder folder_;
    test::LoopbackPeer peer_;
    engine::Ref<Delegate> delegate_ = engine::make<Delegate>();
    // Declared after its delegate and so destroyed before it.
    engine::Ref<VLHttpClient> client_ = engine::make<VLHttpClient>();
};

TEST_F(HttpClient, FileAppearsWhenComplete) {
    folder_.write("res_3.zip", "old");
    get(peer_.port());
    answer("200 OK\r\nContent-Length: 5\r\n\r\nhello");
    EXPECT_TRUE(ends({"begin", "completed"}));
    EXPECT_EQ(delegate_->progress, "5/5");
    EXPECT_EQ(test::contentOf(folder_ / "res_3.zip"), "hello");
}

TEST_F(HttpClient, EachFailureIsReportedOnceAndLeavesNoFile) {
    // The second try starts inside the report of the first.
    delegate_->onEnd = [&] { get(peer_.port()); };
    get(peer_.port());
    answer("404 Not Found\r\nContent-Length: 4\r\n\r\ngone");
    // Exactly two events, although the second download has been started by now: its "begin" is
    // reported later and not from inside getFile().
    EXPECT_TRUE(ends({"begin", "error"}));
    // Announces five bytes, sends three and closes, so the end of the link must not pass for the
    // end of the file.
    answer("200 OK\r\nContent-Length: 5\r\n\r\nhel");
    EXPECT_TRUE(ends({"begin", "error", "begin", "error"}));
    // Neither the target nor a partly written file remains.
    EXPECT_TRUE(std::filesystem::is_empty(folder_.path()));

    const test::ClosedPort unused;
    delegate_->events.clear();
    get(unused.number());
    // Without a connection, the report comes through onHttpRequestError, with host and port, and
    // onHttpGetError does not follow.
    EXPECT_TRUE(ends({"begin", "no connection to 127.0.0.1:" + std::to_string(unused.number())}));

    delegate_->events.clear();
    // The file exists and could be read, so the error shows that addresses of this kind are
    // refused.
    const std::string local = "file://" + folder_.write("secret", "x");
    client_->getFile(local.c_str(), (folder_ / "copy").c_str());
    EXPECT_TRUE(ends({"begin", "error"}));
}

TEST_F(HttpClient, AnswersThatAreNotTheFileLeaveTheOldOne) {
    folder_.write("res_3.zip", "old");
    // A redirect that is not followed, an answer without a body, a header that breaks off before
    // its blank line, and just a part of the file. None of them may replace the old file, even
    // where a complete body arrived.
    for (const std::string response :
         {"302 Found\r\nContent-Length: 4\r\n\r\npage", "204 No Content\r\n\r\n", "200 OK\r\nServer: x\r\n",
          "206 Partial Content\r\nContent-Length: 3\r\n\r\nhel"}) {
        delegate_->events.clear();
        get(peer_.port());
        answer(response);
        EXPECT_TRUE(ends({"begin", "error"})) << response;
        EXPECT_EQ(test::contentOf(folder_ / "res_3.zip"), "old") << response;
    }
}

TEST_F(HttpClient, StoppedDownloadIsSilent) {
    get(peer_.port());
    ASSERT_TRUE(peer_.accept());
    // The first request is under way, with its link accepted. The single "begin" below belongs to
    // the second download, so the stopped one reports nothing, not even that it began.
    client_->stop();
    get(peer_.port());  // waits until the first has noticed
    answer("200 OK\r\nContent-Length: 3\r\n\r\nnew");
    EXPECT_TRUE(ends({"begin", "completed"}));
    EXPECT_EQ(test::contentOf(folder_ / "res_3.zip"), "new");
}

TEST_F(HttpClient, SlowDownloadsHoldUpNoOtherWork) {
    std::vector<engine::Ref<VLHttpClient>> clients;
    for (int i = 0; i < 8; ++i) {
        const std::string address = "http://127.0.0.1:" + std::to_string(peer_.port());
        clients.emplace_back(engine::make<VLHttpClient>())
            ->getFile(address.c_str(), (folder_ / "slow").c_str());
    }
    bool isDone = false;
    // The peer has answered none of the eight downloads. This task still finishes, so waiting
    // downloads must not use up the threads that run other work.
    engine::runAsync([] {}, [&] { isDone = true; });
    EXPECT_TRUE(stepUntil([&] { return isDone; }));
    ASSERT_TRUE(peer_.accept()) << "the first download is still waiting";
    EXPECT_EQ(peer_.receive(5), "GET /");
    // The peer never answers, so the downloads are told to stop instead of being left to wait.
    for (VLHttpClient* client : clients) client->stop();
}
