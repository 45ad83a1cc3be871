#pragma once

#include "engine/Callback.h"
#include "vlengine/Connection.h"
#include "vlengine/VLDataTransStream.h"
#include "vlengine/VLString.h"

#include <cstddef>
#include <cstdint>
#include <deque>
#include <memory>
#include <vector>

namespace VLEngine {

class VLDataTransThread;

// The link's raw side: bytes without a frame.
class VLSocketConnection {
public:
    explicit VLSocketConnection(VLDataTransThread& thread) : thread_(thread) {}
    // Returns false without a link.
    bool writeData(const void* bytes, int count);

private:
    VLDataTransThread& thread_;
};

class VLTcpClient {
public:
    explicit VLTcpClient(VLDataTransThread& thread) : thread_(thread), connection_(thread) {}

    void close();
    // Why the last connection failed or ended.
    const VLString& getLastErrInfo() const;
    VLSocketConnection* getConnection() { return &connection_; }

private:
    VLDataTransThread& thread_;
    VLSocketConnection connection_;
};

// The connection to a server. Messages and events arrive in order, through the message centre, in a later
// frame; never inside run(). What the program ends itself (stop, close, another run, deletion) is not
// reported, and nothing of the old link arrives late. All of that is allowed inside the callbacks and message
// handlers.
class VLDataTransThread : public engine::Object {
public:
    using EventCallback = engine::Callback<VLDataTransThread*>;

    VLDataTransThread();
    ~VLDataTransThread() override;

    // The game's main connection; made on first use, and replaceable.
    static VLDataTransThread* getSingleton();
    static void setSingleton(VLDataTransThread* thread);
    static void purgeSingleton();

    // Sets the server that the next run() connects to.
    void setParams(const char* host, std::uint16_t port);
    const VLString& getHost() const { return host_; }
    std::uint16_t getPort() const { return port_; }

    void setSelectorOnConnectSuccess(const EventCallback& callback) { onConnectSuccess_ = callback; }
    void setSelectorOnConnectFailed(const EventCallback& callback) { onConnectFailed_ = callback; }
    void setSelectorOnInterrupt(const EventCallback& callback) { onInterrupt_ = callback; }

    void run();
    void stop();
    // The link stays up and loses nothing, but nothing is delivered until resume().
    void pause() { paused_ = true; }
    void resume() { paused_ = false; }
    // True only while connected.
    bool isRunning() const { return running_; }
    // How many messages have been delivered, over all its links.
    unsigned receivedCount() const { return receivedCount_; }

    // Copies and queues the message. One without id, or without a connection, is not sent.
    void transData(const VLDataTransStream& message);

    VLTcpClient* getTcpClient() { return &client_; }

    // Tries a server and closes again; waits for it.
    static bool testConnection(const char* host, std::uint16_t port, int timeoutMs);

    // For the message centre: what all connections have received until now, message by message. Events on the
    // way to the next message are reported.
    static void collectReceived();
    static engine::Ref<VLDataTransStream> nextReceived();

private:
    friend class VLTcpClient;
    friend class VLSocketConnection;

    bool hasEvent() const { return !paused_ && !events_.empty(); }
    // A message, or null after an event that has been reported.
    engine::Ref<VLDataTransStream> takeEvent();
    void onConnected();
    void onEnded(const std::string& reason);
    bool send(std::vector<std::byte> bytes);

    VLString host_;
    std::uint16_t port_ = 0;
    EventCallback onConnectSuccess_;
    EventCallback onConnectFailed_;
    EventCallback onInterrupt_;

    std::unique_ptr<Connection> connection_;
    std::deque<Connection::Event> events_;
    bool running_ = false;
    bool paused_ = false;
    unsigned receivedCount_ = 0;
    VLString lastError_;
    VLTcpClient client_{*this};
};

}  // namespace VLEngine
