/*
 * Brings the events of the connections to the game in order. collectReceived() moves them from
 * each connection into its events_, and nextReceived() works them off: it returns messages to the
 * caller and reports connects and ends through callbacks on the way. The list of live objects is
 * shared by both. A link counts as running from the moment its connect event is handled, not from
 * run().
 */
#include "vlengine/VLDataTransThread.h"

#include "engine/Log.h"
#include "engine/Singleton.h"
#include "vlengine/Frame.h"
#include "vlengine/VLMessageCenter.h"

#include <algorithm>
#include <chrono>
#include <thread>
#include <utility>

namespace VLEngine {

namespace {

engine::Ref<VLDataTransThread>& mainThread() {
    static engine::Ref<VLDataTransThread> thread;
    return thread;
}

// Plain pointers that own nothing: the constructor adds an object and the destructor takes it out.
std::vector<VLDataTransThread*>& allThreads() {
    static std::vector<VLDataTransThread*> threads;
    return threads;
}

}  // namespace

bool VLSocketConnection::writeData(const void* bytes, int count) {
    const auto* first = static_cast<const std::byte*>(bytes);
    return bytes && count >= 0 && thread_.send({first, first + count});
}

void VLTcpClient::close() {
    thread_.stop();
}

const VLString& VLTcpClient::getLastErrInfo() const {
    return thread_.lastError_;
}

VLDataTransThread::VLDataTransThread() {
    allThreads().push_back(this);
    // It asks the connections in every frame.
    VLMessageCenter::getSingleton();
}

VLDataTransThread::~VLDataTransThread() {
    std::erase(allThreads(), this);
}

VLDataTransThread* VLDataTransThread::getSingleton() {
    if (!mainThread()) setSingleton(engine::make<VLDataTransThread>());
    return mainThread();
}

void VLDataTransThread::setSingleton(VLDataTransThread* thread) {
    mainThread() = thread;
    // Lets the main connection be released together with the other singletons of its group.
    engine::rememberSingleton(engine::SingletonGroup::Library, &purgeSingleton);
}

void VLDataTransThread::purgeSingleton() {
    mainThread().reset();
}

void VLDataTransThread::setParams(const char* host, std::uint16_t port) {
    host_ = host;
    port_ = port;
}

void VLDataTransThread::run() {
    // Ends the old link and drops its unhandled events, so they can't be taken for those of the
    // new one.
    stop();
    connection_ = std::make_unique<Connection>(host_.str(), port_);
}

void VLDataTransThread::stop() {
    connection_.reset();
    events_.clear();
    running_ = false;
    // A link that was paused doesn't leave the next one paused.
    paused_ = false;
}

void VLDataTransThread::transData(const VLDataTransStream& message) {
    if (!message.hasId()) return;
    auto frame = encodeFrame(static_cast<std::uint16_t>(message.getId()), message.fields());
    if (frame)
        send(std::move(*frame));
    else
        engine::log("message %d is too large to be sent", message.getId());
}

bool VLDataTransThread::send(std::vector<std::byte> bytes) {
    // running_ also guarantees a connection: it is set while handling that connection's event, and
    // stop() clears both together.
    if (!running_) return false;
    connection_->send(std::move(bytes));
    return true;
}

void VLDataTransThread::collectReceived() {
    for (VLDataTransThread* thread : allThreads()) {
        // New events stay with the connection until the old ones are handled: its queue has a bound.
        if (thread->connection_ && thread->events_.empty())
            thread->events_ = thread->connection_->takeEvents();
    }
}

engine::Ref<VLDataTransStream> VLDataTransThread::nextReceived() {
    // A callback may make and end connections, this one too, so everything is asked anew after each event.
    for (std::size_t i = 0; i < allThreads().size(); ++i) {
        // Weak, because a callback may delete the object between two events. The list is asked by
        // index since it may grow or shrink meanwhile.
        const engine::Weak<VLDataTransThread> thread = allThreads()[i];
        while (thread && thread->hasEvent()) {
            // Keeps the object alive until its own callback has returned, even if that gives up
            // the last other reference.
            const engine::Ref<VLDataTransThread> alive = thread.get();
            // The next call starts again at the first connection, so one connection's events are
            // worked off before those of the next.
            if (auto message = alive->takeEvent()) return message;
        }
    }
    return nullptr;
}

engine::Ref<VLDataTransStream> VLDataTransThread::takeEvent() {
    // Taken off the queue before it is reported, since a callback may call stop(), which empties
    // the queue.
    Connection::Event event = std::move(events_.front());
    events_.pop_front();
    if (auto* frame = std::get_if<Frame>(&event)) {
        ++receivedCount_;
        auto* message = engine::make<VLDataTransStream>();
        *message = VLDataTransStream(frame->id, std::move(frame->fields));
        return message;
    }
    if (const auto* end = std::get_if<Connection::Ended>(&event))
        onEnded(end->reason);
    else
        onConnected();
    return nullptr;
}

void VLDataTransThread::onConnected() {
    // Set before the callback, so that it can already send.
    running_ = true;
    onConnectSuccess_(this);
}

void VLDataTransThread::onEnded(const std::string& reason) {
    lastError_ = reason;
    // Chosen before stop() resets running_: an end before the connect event was handled is a
    // failed connection, a later one an interruption. The copy stays intact if the callback sets
    // another.
    const EventCallback callback = running_ ? onInterrupt_ : onConnectFailed_;
    // Comes before the callback, which may call run() again; stopping afterwards would end the new
    // link.
    stop();
    callback(this);
}

bool VLDataTransThread::testConnection(const char* host, std::uint16_t port, int timeoutMs) {
    using std::chrono::milliseconds;
    using std::chrono::steady_clock;
    // Not in the list of connections, so nothing of this trial reaches callbacks or message
    // handlers. It ends with the function.
    Connection connection(host ? host : "", port);
    const auto end = steady_clock::now() + milliseconds(timeoutMs);
    while (steady_clock::now() < end) {
        const auto events = connection.takeEvents();
        // The first event decides. With a timeout of 0 or less none is asked for, and the result
        // is false.
        if (!events.empty()) return std::holds_alternative<Connection::Connected>(events.front());
        std::this_thread::sleep_for(milliseconds(5));
    }
    return false;
}

}  // namespace VLEngine
