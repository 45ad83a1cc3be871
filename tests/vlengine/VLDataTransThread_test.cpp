/*
 * Drives a message link over a loopback socket and checks which events it reports, and in what
 * order. Connection callbacks come straight from VLDataTransThread and messages come through
 * VLMessageCenter, but both end in one log, so their relative order can be compared. Events arrive
 * while frames are stepped: a test acts on the peer, then steps until the log is long enough. The
 * last test uses Connection directly to see how much it reads ahead.
 */
#include "vlengine/VLDataTransThread.h"

#include "support/LoopbackPeer.h"
#include "vlengine/VLMessageCenter.h"

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <string>
#include <thread>
#include <vector>

using namespace VLEngine;
using engine::Ref;
using test::stepUntil;

namespace {

constexpr int kMessage = 1010;

// A frame with one number in it.
std::string frame(int number, std::uint32_t length = 6) {
    VLDataTransStream bytes;
    // Four bytes of length, two of id and four of number make ten. The length does not count
    // itself, hence 6 by default. Another value gives a header that disagrees with what follows.
    bytes << length << std::uint16_t{kMessage} << number;
    return {reinterpret_cast<const char*>(bytes.fields().data()), bytes.fields().size()};
}

}  // namespace

class Connections : public testing::Test {
protected:
    struct Log : engine::Object {
        void onSuccess(VLDataTransThread* thread) {
            EXPECT_TRUE(thread->isRunning());
            events.emplace_back("connected");
        }
        void onFailed(VLDataTransThread* thread) { events.emplace_back("failed"); }
        void onInterrupt(VLDataTransThread* thread) {
            EXPECT_FALSE(thread->isRunning());
            events.emplace_back("interrupted");
        }
        void onMessage(VLDataTransStream& message) {
            events.push_back(std::to_string(message.readInt()));
            // Runs while the message is being handed out, so a test can end the link when later
            // messages are already on their way.
            if (duringMessage) duringMessage();
        }
        std::vector<std::string> events;
        std::function<void()> duringMessage;
    };
    using Events = std::vector<std::string>;

    Connections() {
        thread_->setSelectorOnConnectSuccess({log_.get(), &Log::onSuccess});
        thread_->setSelectorOnConnectFailed({log_.get(), &Log::onFailed});
        thread_->setSelectorOnInterrupt({log_.get(), &Log::onInterrupt});
        VLMessageCenter::getSingleton()->registCommand(kMessage, {log_.get(), &Log::onMessage});
    }

    void connect(test::LoopbackPeer& peer) {
        thread_->setParams("127.0.0.1", peer.port());
        thread_->run();
        // The call to run() only starts connecting. The link counts as running once stepped frames
        // have brought the result, even if the peer has accepted earlier.
        EXPECT_FALSE(thread_->isRunning());
        ASSERT_TRUE(peer.accept());
        ASSERT_TRUE(stepUntil([&] { return thread_->isRunning(); }));
    }

    bool happens(const Events& events) {
        // Waits for the number of events and then compares them in full. An event that comes later
        // goes unnoticed here; eventsAfterAWhile() is for that.
        return stepUntil([&] { return log_->events.size() >= events.size(); }) && log_->events == events;
    }

    // What would arrive late has arrived by then.
    Events eventsAfterAWhile() {
        const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(30);
        stepUntil([end] { return std::chrono::steady_clock::now() > end; });
        return log_->events;
    }

    // Declared before the thread and so destroyed after it, as the thread's handlers point to this
    // log.
    Ref<Log> log_ = engine::make<Log>();
    Ref<VLDataTransThread> thread_ = engine::make<VLDataTransThread>();
    test::LoopbackPeer peer_;
};

TEST_F(Connections, MessagesTravelBothWays) {
    VLDataTransStream message(kMessage);
    message.writeInt(7);
    thread_->transData(message);  // without a link
    connect(peer_);
    thread_->transData(VLDataTransStream());  // without an id
    thread_->transData(message);
    thread_->getTcpClient()->getConnection()->writeData("ab", 2);
    // Ten bytes of frame and the two raw ones. The message sent without a link and the one without
    // an id would have come before them, so both were dropped.
    EXPECT_EQ(peer_.receive(12), frame(7) + "ab");

    const std::string two = frame(1) + frame(2);
    // Sent byte by byte, so a length or a body may be spread over several reads and has to be put
    // together.
    for (const char byte : two) peer_.send({&byte, 1});
    // The opposite case: two whole frames in one piece, followed by 7 of the 10 bytes of a third.
    // That one is never completed and must not be reported when the link ends.
    peer_.send(frame(3) + frame(4) + frame(5).substr(0, 7));
    EXPECT_TRUE(happens({"connected", "1", "2", "3", "4"}));

    peer_.closeClient();
    EXPECT_TRUE(happens({"connected", "1", "2", "3", "4", "interrupted"}));
    EXPECT_FALSE(thread_->getTcpClient()->getLastErrInfo().isEmpty());
    EXPECT_EQ(eventsAfterAWhile().size(), 6U);
}

TEST_F(Connections, FrameOfImpossibleLengthEndsTheLink) {
    // A length has to cover at least the two bytes of the id and at most kLargest. The frame
    // before the bad one is still delivered; the one after it is not, since its start can no
    // longer be known.
    for (const std::uint32_t length : {0U, 1U, Frame::kLargest + 1, 0xFFFFFFFFU}) {
        log_->events.clear();
        connect(peer_);
        peer_.send(frame(1) + frame(2, length) + frame(3));
        EXPECT_TRUE(happens({"connected", "1", "interrupted"})) << length;
        // Nothing to read: this side has closed the link, and the peer sees its end.
        EXPECT_EQ(peer_.receive(1), "");
    }
}

TEST_F(Connections, FailureToConnectIsReportedLater) {
    const test::ClosedPort unused;
    EXPECT_FALSE(VLDataTransThread::testConnection("127.0.0.1", unused.number(), 30'000));
    EXPECT_TRUE(VLDataTransThread::testConnection("127.0.0.1", peer_.port(), 30'000));
    thread_->setParams("127.0.0.1", unused.number());
    thread_->run();
    // Even a failure known at once is not reported from inside run(), so a caller is not called
    // back before that returns.
    EXPECT_TRUE(log_->events.empty());
    EXPECT_TRUE(happens({"failed"}));
    thread_->setParams("", peer_.port());
    thread_->run();
    EXPECT_TRUE(happens({"failed", "failed"}));
}

TEST_F(Connections, NothingOfAnEndedLinkArrives) {
    const test::LoopbackPeer other;
    // Each way of ending the link runs inside the handler of message 1, with message 2 and the
    // peer's closing still to come. The third opens a new link at once, so one more "connected" is
    // right. The one that drops the thread has to be last, because connect() uses it.
    const struct {
        std::function<void()> end;
        Events events;
    } cases[] = {
        {[&] { thread_->stop(); }, {"connected", "1"}},
        {[&] { thread_->getTcpClient()->close(); }, {"connected", "1"}},
        {[&] { thread_->setParams("127.0.0.1", other.port()), thread_->run(); },
         {"connected", "1", "connected"}},
        {[&] { thread_ = nullptr; }, {"connected", "1"}},
    };
    for (const auto& [end, events] : cases) {
        log_->events.clear();
        log_->duringMessage = end;
        connect(peer_);
        peer_.send(frame(1) + frame(2));
        peer_.closeClient();
        EXPECT_TRUE(happens(events));
        EXPECT_EQ(eventsAfterAWhile(), events);
    }
}

TEST_F(Connections, LastMessagesLeaveBeforeTheLinkCloses) {
    connect(peer_);
    VLDataTransStream message(kMessage);
    message.writeData(std::vector<std::byte>(1'000'000));
    thread_->transData(message);
    peer_.send(frame(1));
    thread_->stop();
    // Length, id, length of the data, and the data. The peer gets the full million bytes although
    // stop() came right after they were handed over, while the message sent to this side is no
    // longer delivered.
    EXPECT_EQ(peer_.receive(2'000'000).size(), 4 + 2 + 4 + 1'000'000);
    EXPECT_EQ(eventsAfterAWhile(), (Events{"connected"}));
}

TEST_F(Connections, PausedLinkLosesNothing) {
    connect(peer_);
    thread_->pause();
    peer_.send(frame(1) + frame(2));
    peer_.closeClient();
    EXPECT_EQ(eventsAfterAWhile(), (Events{"connected"}));
    // The peer has closed already, but the pause holds back that news along with the messages.
    // After resume() they arrive in their order, the interruption last.
    EXPECT_TRUE(thread_->isRunning());
    thread_->resume();
    EXPECT_TRUE(happens({"connected", "1", "2", "interrupted"}));
}

TEST_F(Connections, AnswersReachACallerThatHoldsUpTheFrames) {
    thread_->setParams("127.0.0.1", peer_.port());
    thread_->run();
    ASSERT_TRUE(peer_.accept());
    peer_.send(frame(1));
    VLMessageCenter& center = *VLMessageCenter::getSingleton();
    Ref<VLDataTransStream> message;
    // No frame is stepped here, as when a caller blocks while it waits for an answer. Fetching the
    // next message has to be enough to report the connection too, which is why "connected" is in
    // the log.
    for (int i = 0; i < 30'000 && !message; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        message = center.next();
    }
    center.dispatch(message);
    EXPECT_EQ(log_->events, (Events{"connected", "1"}));
}

TEST(Connection, AFastSenderHasToWaitAndNothingIsLost) {
    constexpr int kMessages = 40;
    constexpr std::uint32_t kLength = 1'000'000;
    test::LoopbackPeer peer;
    Connection link("127.0.0.1", peer.port());
    ASSERT_TRUE(peer.accept());
    // Joins when it goes out of scope, before the peer it sends through is destroyed.
    const std::jthread sender([&] {
        // The frame already holds 6 of the bytes that its length announces, so the filling is that
        // much shorter.
        for (int i = 0; i < kMessages; ++i) peer.send(frame(i, kLength) + std::string(kLength - 6, 'x'));
    });

    // The fifth message fills the queue.
    const auto bytesRead = [] { return Connection::openLinks().front().bytesReceived; };
    EXPECT_TRUE(stepUntil([&] { return bytesRead() >= 5 * kLength; }));
    std::this_thread::sleep_for(std::chrono::milliseconds(200));  // time to read on, if it did
    // Reading has to stop after the fifth of 40 messages. The margin leaves room for the length
    // fields and for the part of the sixth that came with the last read.
    EXPECT_LT(bytesRead(), 5 * kLength + 50'000);

    int received = 0;
    ASSERT_TRUE(stepUntil([&] {
        // Taking the events makes room in the queue, so the sender can go on. Other events, such
        // as the one for connecting, are not counted.
        for (const Connection::Event& event : link.takeEvents())
            received += std::holds_alternative<Frame>(event);
        return received == kMessages;
    }));
}
