#pragma once

#include "engine/Singleton.h"
#include "vlengine/VLDataTransStream.h"
#include "vlengine/VLString.h"

#include <vector>

// What a player did in a window of the server's making, and what the window's script adds to it.
struct EventMessage {
    int scriptId = 0;
    VLEngine::VLString tagList;  // of the widget
    std::vector<int> numbers;
    std::vector<VLEngine::VLString> texts;
};

// Windows that the server describes: asks for them, shows them, and reports what the player does there.
class ScriptRequest : public engine::Object, public engine::Singleton<ScriptRequest> {
public:
    void onSingletonCreated();

    // The server answers with the window's package, unless the stored one is new enough.
    void requestScript(int id, int argument);
    int getCurrentScriptId() const { return currentScriptId_; }
    // Shows a window whose package is here. Nothing happens while it is open.
    void parseUi(int id);

    // An event, from the player's touch on.
    void beginEvent();
    void setTagList(const char* path);
    void addIntData(int value) { event_.numbers.push_back(value); }
    void addStringData(const char* text) { event_.texts.emplace_back(text); }
    void commitEvent();

private:
    void responseScript(VLEngine::VLDataTransStream& message);

    int currentScriptId_ = 0;
    EventMessage event_;
};
