/*
 * Calls static Java methods through JNI. The three public functions differ in the result type that
 * they ask for and in the JNI call that they pass to callMethod, which does the look-up, the
 * logging, the conversion of arguments and the check for exceptions. A missing method and one that
 * throws look the same to the caller.
 */
#include "Bridge/ShellCall.h"

#include "Bridge/DiagnosticLog.h"
#include "engine/JniUtility.h"

#include <string>
#include <vector>

using engine::JniUtility;
using VLEngine::VLString;

namespace {

// These are JNI type descriptors. They must match the Java declaration exactly, or the method
// isn't found.
constexpr const char* kNothing = "V";
constexpr const char* kNumber = "I";
constexpr const char* kText = "Ljava/lang/String;";

// A number and a text with a number as the result give "(ILjava/lang/String;)I".
std::string signature(ShellArguments arguments, const char* result) {
    std::string text = "(";
    for (const ShellArgument& argument : arguments)
        text += std::holds_alternative<int>(argument) ? kNumber : kText;
    return text + ")" + result;
}

jvalue javaValue(const ShellArgument& argument) {
    jvalue value{};
    if (const int* number = std::get_if<int>(&argument))
        value.i = *number;
    else if (const char* text = std::get<const char*>(argument))
        value.l = JniUtility::toJava(text);
    return value;
}

// Looks the method up, and passes it to the callback with its arguments as Java values. Returns false when
// the method is missing or throws.
template <class Call>
bool callMethod(const ShellMethod& method, ShellArguments arguments, const char* result, const Call& call) {
    // The frame has to be open before any Java object is created, since it bounds the life of the
    // local references made below.
    const JniUtility::LocalFrame frame;
    const auto found =
        JniUtility::staticMethod(method.classPath, method.name, signature(arguments, result).c_str());
    const char* logText = found ? method.foundText : " function do not exists! ";
    // This comes before the return, so that a missing method is logged as well. A null foundText
    // silences only the success, a null logName both.
    if (method.logName && logText) vlLog("%s%s", method.logName, logText);
    if (!found) return false;

    std::vector<jvalue> values;
    for (const ShellArgument& argument : arguments) values.push_back(javaValue(argument));
    call(*found, values.data());
    // A pending exception would make most later JNI calls invalid, so it is cleared here and
    // reported as a failure.
    return !JniUtility::clearException();
}

}  // namespace

bool callShell(const ShellMethod& method, ShellArguments arguments) {
    return callMethod(method, arguments, kNothing, [](const auto& found, const jvalue* values) {
        found.env->CallStaticVoidMethodA(found.classId, found.methodId, values);
    });
}

std::optional<int> numberFromShell(const ShellMethod& method, ShellArguments arguments) {
    int number = 0;
    const bool answered =
        callMethod(method, arguments, kNumber, [&](const auto& found, const jvalue* values) {
            number = found.env->CallStaticIntMethodA(found.classId, found.methodId, values);
        });
    return answered ? std::optional(number) : std::nullopt;
}

std::optional<VLString> textFromShell(const ShellMethod& method, ShellArguments arguments) {
    VLString text;
    const bool answered = callMethod(method, arguments, kText, [&](const auto& found, const jvalue* values) {
        auto* answer =
            static_cast<jstring>(found.env->CallStaticObjectMethodA(found.classId, found.methodId, values));
        // The text must be copied inside the callback, while the local reference is alive. After a
        // throw the answer isn't touched, and the exception is left for callMethod to clear.
        if (!found.env->ExceptionCheck()) text = JniUtility::toText(answer);
    });
    return answered ? std::optional(text) : std::nullopt;
}
