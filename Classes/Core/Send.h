#pragma once

#include "Protocol/Fields.h"
#include "VLActivityIndicator.h"

// Queues a message on the main connection; without a link it is dropped.
void send(const VLEngine::VLDataTransStream& message);
// Sends a message and shows the waiting indicator, which the reply's handler closes with endWaiting().
void request(const VLEngine::VLDataTransStream& message,
             int timeoutSeconds = VLEngine::VLActivityIndicator::kSeconds);
void endWaiting();
