#pragma once

#include "engine/Callback.h"
#include "vlengine/VLDataTransStream.h"
#include "vlengine/VLString.h"

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>

namespace VLEngine {

class VLDataTransThread;

// The link's raw side: bytes without a frame.
class VLSocketConnection {
public:
    explicit VLSocketConnection(VLDataTransThread& thread) : thread_(thread) {}
    bool writeData(const void* bytes, int count);

private:
    VLDataTransThread& thread_;
};

class VLTcpClient {
public:
    explicit VLTcpClient(VLDataTransThread& thread) : thread_(thread), connection_(thread) {}

    // Closed by the program: no interrupt is reported.
    void close();
    VLString getLastErrInfo() const;
    VLSocketConnection* getConnection() { return &connection_; }

private:
    VLDataTransThread& thread_;
    VLSocketConnection connection_;
};

// The connection to a server. A worker connects, writes queued messages and reads frames: a 32-bit length of
// what follows (2 bytes to 1 MiB, else the link is closed), a 16-bit id, the fields. Received messages go to
// the message centre. Callbacks arrive on the engine's thread in a later frame, never inside run(). What the
// program ends itself (stop, close, another server, deletion) is never reported, and nothing of the old link
// arrives late. All of that is allowed inside the thread's own callbacks.
class VLDataTransThread : public engine::Object {
public:
    using EventCallback = engine::Callback<VLDataTransThread*>;
    static constexpr std::uint32_t kLargestFrame = 1024 * 1024;

    VLDataTransThread();
    ~VLDataTransThread() override;

    // The game's main connection; made on first use, and replaceable.
    static VLDataTransThread* getSingleton();
    static void setSingleton(VLDataTransThread* thread);
    static void purgeSingleton();

    void setParams(const char* host, std::uint16_t port);
    const VLString& getHost() const;
    std::uint16_t getPort() const;

    void setSelectorOnConnectSuccess(const EventCallback& callback);
    void setSelectorOnConnectFailed(const EventCallback& callback);
    void setSelectorOnInterrupt(const EventCallback& callback);

    void run();
    void stop();
    // The link stays up and loses nothing, but nothing is delivered until resume().
    void pause();
    void resume();
    // True only while connected.
    bool isRunning() const;

    // Copies and queues the message; safe without a connection, when it is dropped. One without id is not
    // sent.
    void transData(const VLDataTransStream& message);

    // Null before the first run().
    VLTcpClient* getTcpClient();

    // Tries a server and closes again; how long it may take is in milliseconds.
    static bool testConnection(const char* host, std::uint16_t port, int timeoutMs);

private:
    friend class VLTcpClient;
    friend class VLSocketConnection;
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace VLEngine
