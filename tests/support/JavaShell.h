#pragma once

#include <jni.h>

#include <string>

namespace test {

// A JVM inside the test program, with one of the shells of platform/shell: "recording", which writes down
// each call (see Recorder.java), or "empty", whose classes have no methods. A process can start one only
// once; ctest runs each test in a process of its own.
class JavaShell {
public:
    explicit JavaShell(const std::string& shell);

    JavaVM* vm() const { return vm_; }
    JNIEnv* env() const { return env_; }

    // What the library asked of the recording shell since the last time, a line each: "setUserLevel(12)\n".
    std::string takeCalls();
    // Sets what a method of the recording shell gives. Numbers are texts too.
    void answer(const std::string& method, const std::string& value);
    // Lets a method of the recording shell throw.
    void fail(const std::string& method);

private:
    std::string callRecorder(const char* method, const std::string& first = "",
                             const std::string& second = "");

    JavaVM* vm_ = nullptr;
    JNIEnv* env_ = nullptr;
};

}  // namespace test
