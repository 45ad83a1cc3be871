/*
 * Checks the test support that the journeys rest on: the second player runs in a process and a
 * script state of his own, and a message that he sends is recorded by the server within one frame.
 */
#include "support/Journey.h"
#include "vlengine/VLDataTransThread.h"

#include <unistd.h>

namespace {

using Harness = test::Journey;

TEST_F(Harness, TheSecondPlayerHasAProcessAndScriptsOfHisOwn) {
    player.start();
    other().start();
    EXPECT_NE(other().ask([] { return getpid(); }), getpid());
    other().script("mine = 7");
    EXPECT_EQ(other().script("return mine"), "7");
    EXPECT_EQ(player.script("return mine"), "");
}

TEST_F(Harness, WhatWasSentHasArrivedByTheNextFrame) {
    using VLEngine::VLDataTransThread;
    other().start();
    other().ask(
        [](std::uint16_t port) {
            VLDataTransThread::getSingleton()->setParams("127.0.0.1", port);
            VLDataTransThread::getSingleton()->run();
        },
        server.port(sample::Service::Game));
    runFrame();
    other().ask([] { VLDataTransThread::getSingleton()->transData(makeMessage(_MSG_TICK, 1, 2, 3)); });
    runFrame();
    EXPECT_EQ(sent(_MSG_TICK).size(), 1U);

    // The killed process takes its connection with it, and the server drops the session within a
    // frame.
    other().kill();
    runFrame();
    EXPECT_TRUE(server.sessions().empty());
}

}  // namespace
