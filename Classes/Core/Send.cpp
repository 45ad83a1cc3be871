/*
 * Sends messages on the main connection, and opens and closes the waiting indicator for those that
 * expect a reply.
 */
#include "Core/Send.h"

#include "vlengine/VLDataTransThread.h"

using namespace VLEngine;

void send(const VLDataTransStream& message) {
    VLDataTransThread::getSingleton()->transData(message);
}

void request(const VLDataTransStream& message, int timeoutSeconds) {
    send(message);
    VLActivityIndicator::getSingleton()->show(timeoutSeconds);
}

void endWaiting() {
    VLActivityIndicator::getSingleton()->close();
}
