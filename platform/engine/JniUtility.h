#pragma once

#include <jni.h>

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The road into the Java shell. Without a virtual machine every class is missing. Only the engine's thread
// may use it. None of the functions leaves a Java exception pending.
class JniUtility {
public:
    struct StaticMethod {
        JNIEnv* env = nullptr;
        jclass classId = nullptr;
        jmethodID methodId = nullptr;
    };

    static void setJavaVM(JavaVM* vm);
    // Null without a virtual machine.
    static JNIEnv* env();

    static jclass findClass(const char* classPath);
    static std::optional<StaticMethod> staticMethod(const char* classPath, const char* name,
                                                    const char* signature);
    // True when the last call threw; the exception is reported and cleared.
    static bool clearException();

    // UTF-8 both ways, whole for characters beyond the basic plane too; null is an empty text.
    static std::string toText(jstring text);
    static jstring toJava(std::string_view text);

    // Java objects found or made while it lives are let go at its end.
    class LocalFrame {
    public:
        LocalFrame();
        ~LocalFrame();
        LocalFrame(const LocalFrame&) = delete;
        LocalFrame& operator=(const LocalFrame&) = delete;

    private:
        JNIEnv* env_ = nullptr;
    };
};

}  // namespace engine
