/*
 * Stands in for the server on a loopback socket. What the game sends is read from that socket,
 * while send() hands its message straight to the message center. The constructor starts the data
 * thread, accepts its connection and steps the game until the thread is running.
 */
#include "support/GameServer.h"

#include "vlengine/VLDataTransThread.h"
#include "vlengine/VLMessageCenter.h"

#include <gtest/gtest.h>

#include <span>
#include <vector>

using namespace VLEngine;

namespace test {

GameServer::GameServer() {
    auto* thread = VLDataTransThread::getSingleton();
    thread->setParams("127.0.0.1", peer_.port());
    thread->run();
    EXPECT_TRUE(peer_.accept());
    EXPECT_TRUE(stepUntil([thread] { return thread->isRunning(); }));
}

GameServer::~GameServer() {
    VLDataTransThread::purgeSingleton();
}

void GameServer::send(const VLDataTransStream& message) {
    VLMessageCenter::getSingleton()->receive(message);
}

VLDataTransStream GameServer::receive() const {
    const auto bytes = [this](std::size_t count) {
        const std::string text = peer_.receive(count);
        const auto span = std::as_bytes(std::span(text));
        return std::vector<std::byte>(span.begin(), span.end());
    };
    // The length counts the id's two bytes but not its own four: with 10, a body of 8 follows.
    const int length = VLDataTransStream(0, bytes(4)).readInt();
    VLDataTransStream id(0, bytes(2));
    if (id.bytesLeft() == 0) return {};
    return VLDataTransStream(id.readUShort(), bytes(static_cast<std::size_t>(length) - 2));
}

bool GameServer::hasHeardAll() const {
    constexpr std::uint16_t kMark = 1;
    // Messages arrive in order, so anything sent earlier comes out before the mark, and is used up
    // by this check.
    VLDataTransThread::getSingleton()->transData(VLDataTransStream(kMark).writeByte(0));
    return receive().getId() == kMark;
}

}  // namespace test
