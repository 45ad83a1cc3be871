#pragma once

#include "engine/Ref.h"

namespace engine {

// What takes typed text. Also a base of Objects.
class TextInputDelegate {
public:
    // Makes this the receiver of typed text. Asks the old receiver whether it can detach, then this one
    // whether it can attach; each is asked once, and only when the step is going to happen. Attaching again
    // is true without asking.
    virtual bool attachWithIME();
    virtual bool detachWithIME();
    bool isAttachedWithIME() const;

    // Where receivers send their begin and end events.
    virtual bool canAttachWithIME() { return false; }
    virtual bool canDetachWithIME() { return false; }

    // The return key is "\n". The text is UTF-8, length its bytes.
    virtual void insertText(const char* text, int length) {}
    virtual void deleteBackward() {}

protected:
    ~TextInputDelegate();
};

class TextInput {
public:
    TextInputDelegate* delegate() const { return delegate_; }

    void insertText(const char* text);
    void deleteBackward();
    // Closes the keyboard. What was typed stays.
    void end();

private:
    friend class TextInputDelegate;
    // Outside the object, since a receiver may outlive the director.
    static TextInputDelegate* delegate_;
};

}  // namespace engine
