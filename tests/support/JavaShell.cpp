/*
 * Starts a JVM in this process and steers its Recorder class through JNI. The public methods all
 * go through callRecorder, which passes two strings and gets one back. They must be called on the
 * thread that built the object, since a JNIEnv belongs to one thread.
 */
#include "support/JavaShell.h"

#include <array>
#include <cstdlib>

#include <fmt/core.h>

#include "support/BuildPaths.h"

namespace test {

JavaShell::JavaShell(const std::string& shell) {
    std::string classPath = fmt::format("-Djava.class.path={}/platform/shell/{}", buildFolder, shell);
    std::array<JavaVMOption, 3> options{};
    // The option only points into classPath, which must therefore live until the JVM has been
    // created.
    options[0].optionString = classPath.data();
    // The JVM checks the arguments of JNI calls with this option, and uses fewer of the system's
    // signals with the next.
    options[1].optionString = const_cast<char*>("-Xcheck:jni");
    options[2].optionString = const_cast<char*>("-Xrs");
    JavaVMInitArgs arguments{JNI_VERSION_1_8, static_cast<jint>(options.size()), options.data(), JNI_FALSE};

    if (JNI_CreateJavaVM(&vm_, reinterpret_cast<void**>(&env_), &arguments) != JNI_OK) {
        fmt::print(stderr, "No JVM could be started\n");
        std::abort();
    }
}

std::string JavaShell::takeCalls() {
    return callRecorder("takeCalls");
}

void JavaShell::answer(const std::string& method, const std::string& value) {
    callRecorder("answer", method, value);
}

void JavaShell::fail(const std::string& method) {
    callRecorder("fail", method);
}

// The Recorder's methods share one signature, so unused arguments are passed as empty strings.
std::string JavaShell::callRecorder(const char* name, const std::string& first, const std::string& second) {
    jclass recorder = env_->FindClass("com/vorlan/trqm/Recorder");
    jmethodID method =
        env_->GetStaticMethodID(recorder, name, "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;");
    // Modified UTF-8 is the same as UTF-8 for all that tests say here.
    auto result = static_cast<jstring>(env_->CallStaticObjectMethod(
        recorder, method, env_->NewStringUTF(first.c_str()), env_->NewStringUTF(second.c_str())));
    if (env_->ExceptionCheck()) return {};

    const char* bytes = env_->GetStringUTFChars(result, nullptr);
    // The text is copied here because the bytes are invalid once released.
    std::string text = bytes;
    env_->ReleaseStringUTFChars(result, bytes);
    return text;
}

}  // namespace test
