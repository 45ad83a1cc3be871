#pragma once

#include "support/LoopbackPeer.h"
#include "vlengine/VLDataTransStream.h"

namespace test {

// The server that the game's main connection reaches, from the first line of a test on.
class GameServer {
public:
    GameServer();
    ~GameServer();

    // Arrives in the next frame.
    static void send(const VLEngine::VLDataTransStream& message);
    // The next message from the game; one without id when none comes.
    VLEngine::VLDataTransStream receive() const;
    // Whether the game has sent nothing further.
    bool hasHeardAll() const;

private:
    LoopbackPeer peer_;
};

}  // namespace test
