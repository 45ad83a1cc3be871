/*
 * Reaches Java through one virtual machine pointer, which setJavaVM() has to store first. The
 * functions ask env() for the calling thread's environment and do nothing or give an empty result
 * without one. Text crosses as a byte array that Java's String encodes or decodes.
 */
#include "engine/JniUtility.h"

#include <utility>

namespace engine {

namespace {

JavaVM* theVM = nullptr;

// Java's own conversion, since the JNI's text functions know no characters beyond the basic plane.
constexpr const char* kCharset = "utf-8";

}  // namespace

void JniUtility::setJavaVM(JavaVM* vm) {
    theVM = vm;
}

JNIEnv* JniUtility::env() {
    void* env = nullptr;
    // GetEnv attaches no thread; one that the machine doesn't know gets null.
    if (theVM) theVM->GetEnv(&env, JNI_VERSION_1_4);
    return static_cast<JNIEnv*>(env);
}

bool JniUtility::clearException() {
    JNIEnv* jni = env();
    if (!jni || !jni->ExceptionCheck()) return false;
    jni->ExceptionDescribe();
    jni->ExceptionClear();
    return true;
}

jclass JniUtility::findClass(const char* classPath) {
    JNIEnv* jni = env();
    if (!jni) return nullptr;
    jclass found = jni->FindClass(classPath);
    // A missing class is an answer, not an error to report.
    if (!found) jni->ExceptionClear();
    return found;
}

std::optional<JniUtility::StaticMethod> JniUtility::staticMethod(const char* classPath, const char* name,
                                                                 const char* signature) {
    jclass owner = findClass(classPath);
    if (!owner) return std::nullopt;
    // Not null here, since findClass() has just found a class through it.
    JNIEnv* jni = env();
    jmethodID method = jni->GetStaticMethodID(owner, name, signature);
    if (!method) {
        // A failed lookup leaves NoSuchMethodError pending, and most JNI calls are not allowed
        // until it is cleared.
        jni->ExceptionClear();
        return std::nullopt;
    }
    return StaticMethod{jni, owner, method};
}

std::string JniUtility::toText(jstring text) {
    JNIEnv* jni = env();
    if (!jni || !text) return {};
    // Frees the class, the array and the charset name; the bytes have been copied out by then.
    const LocalFrame frame;
    jclass type = jni->GetObjectClass(text);
    jmethodID getBytes = jni->GetMethodID(type, "getBytes", "(Ljava/lang/String;)[B");
    auto* bytes = static_cast<jbyteArray>(jni->CallObjectMethod(text, getBytes, jni->NewStringUTF(kCharset)));
    if (clearException() || !bytes) return {};
    // The array's length counts, so zero characters survive. An emoji takes four bytes here, but
    // six in the JNI's modified UTF-8.
    std::string result(static_cast<std::size_t>(jni->GetArrayLength(bytes)), '\0');
    jni->GetByteArrayRegion(bytes, 0, static_cast<jsize>(result.size()),
                            reinterpret_cast<jbyte*>(result.data()));
    return result;
}

// No LocalFrame here, since it would free the result too. The result and the helper objects stay
// until the caller's own frame ends or its native method returns.
jstring JniUtility::toJava(std::string_view text) {
    JNIEnv* jni = env();
    if (!jni) return nullptr;
    const auto length = static_cast<jsize>(text.size());
    jbyteArray bytes = jni->NewByteArray(length);
    if (clearException()) return nullptr;
    jni->SetByteArrayRegion(bytes, 0, length, reinterpret_cast<const jbyte*>(text.data()));
    jclass type = findClass("java/lang/String");
    jmethodID fromBytes = jni->GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
    auto* result = static_cast<jstring>(jni->NewObject(type, fromBytes, bytes, jni->NewStringUTF(kCharset)));
    return clearException() ? nullptr : result;
}

JniUtility::LocalFrame::LocalFrame() {
    constexpr jint kUsualCount = 32;
    JNIEnv* jni = env();
    if (!jni) return;
    // env_ is set only when the push worked, so the destructor never pops a frame that belongs to
    // someone else.
    if (jni->PushLocalFrame(kUsualCount) == JNI_OK)
        env_ = jni;
    else
        clearException();
}

JniUtility::LocalFrame::~LocalFrame() {
    if (env_) env_->PopLocalFrame(nullptr);
}

}  // namespace engine
