#pragma once

#include "engine/Singleton.h"
#include "vlengine/VLDataTransStream.h"

// Takes the packages of windows that the game server sends, and opens the windows.
class FileTransport : public engine::Object, public engine::Singleton<FileTransport> {
public:
    void onSingletonCreated();

private:
    void doTransFile(VLEngine::VLDataTransStream& message);
};
