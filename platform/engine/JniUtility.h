#pragma once

#include <jni.h>

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The road into the Java shell. Without a virtual machine every class is missing. Only the engine's thread
// may use it.
class JniUtility {
public:
    struct StaticMethod {
        JNIEnv* env = nullptr;
        jclass classId = nullptr;
        jmethodID methodId = nullptr;
    };

    static void setJavaVM(JavaVM* vm);
    static JavaVM* javaVM();
    static JNIEnv* env();

    // None leaves a Java exception pending.
    static jclass findClass(const char* classPath);
    static std::optional<StaticMethod> staticMethod(const char* classPath, const char* name,
                                                    const char* signature);
    // True when the last call threw; the exception is reported and cleared.
    static bool clearException();

    // UTF-8 both ways, whole for characters beyond the basic plane too; null is an empty text.
    static std::string toText(jstring text);
    static jstring toJava(std::string_view text);
};

}  // namespace engine
