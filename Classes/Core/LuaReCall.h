#pragma once

#include "engine/Callback.h"
#include "engine/ScriptHandler.h"
#include "engine/Singleton.h"
#include "vlengine/VLString.h"

// The mailbox between native code and scripts: numbers and texts that both sides read and write.
//
// To ask a script: reCall() to clear what is left over, put in the question, call the script's function, read
// the answer. When the answer takes time, leave a callback; the script fills the mailbox and fires it.
class LuaReCall : public engine::Object, public engine::Singleton<LuaReCall, engine::SingletonGroup::Game> {
public:
    using Callback = engine::Callback<LuaReCall*>;

    int getnID() const { return nID_; }
    int getnID2() const { return nID2_; }
    int getnID3() const { return nID3_; }
    unsigned int getuID() const { return uID_; }
    unsigned int getuID2() const { return uID2_; }
    unsigned int getuID3() const { return uID3_; }
    void setnID(int value) { nID_ = value; }
    void setnID2(int value) { nID2_ = value; }
    void setnID3(int value) { nID3_ = value; }
    void setuID(unsigned int value) { uID_ = value; }
    void setuID2(unsigned int value) { uID2_ = value; }
    void setuID3(unsigned int value) { uID3_ = value; }

    // Null for the empty text.
    void setText(const char* text) { text_ = text; }
    void setText2(const char* text) { text2_ = text; }
    VLEngine::VLString getText() const { return text_; }
    VLEngine::VLString getText2() const { return text2_; }
    const char* getszText() const { return text_.c_str(); }
    const char* getszText2() const { return text2_.c_str(); }

    // Unlike other callbacks, this one keeps its target until it is fired or replaced: the answer may come
    // after the asker's window has closed.
    void setReturnSelector(const Callback& callback);
    void luasetSelector(int handler) { scriptHandler_.set(handler); }
    // Calls both, each once.
    void reCall();

private:
    int nID_ = 0;
    int nID2_ = 0;
    int nID3_ = 0;
    unsigned int uID_ = 0;
    unsigned int uID2_ = 0;
    unsigned int uID3_ = 0;
    VLEngine::VLString text_;
    VLEngine::VLString text2_;
    Callback returnSelector_;
    engine::Ref<engine::Object> returnTarget_;
    engine::ScriptHandler scriptHandler_;
};
