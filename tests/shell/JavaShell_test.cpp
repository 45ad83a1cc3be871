/*
 * Drives the recording shell with plain JNI calls: a static method returns the answer set for it,
 * calls are written down in order with their arguments, and a failure set beforehand leaves a Java
 * exception pending.
 */
#include "support/JavaShell.h"

#include <gtest/gtest.h>

namespace {

// The other tests of the bridge stand on this stand-in.
TEST(RecordingShell, WritesDownCallsAndGivesTheAnswersSet) {
    test::JavaShell shell("recording");
    JNIEnv* env = shell.env();
    shell.answer("getSDKConfig", "7");

    jclass pay = env->FindClass("com/vorlan/trqm/vlpay");
    EXPECT_EQ(env->CallStaticIntMethod(pay, env->GetStaticMethodID(pay, "getSDKConfig", "(I)I"), 3), 7);
    EXPECT_FALSE(env->ExceptionCheck());
    env->CallStaticVoidMethod(pay, env->GetStaticMethodID(pay, "adExitGame", "()V"));
    EXPECT_FALSE(env->ExceptionCheck());
    EXPECT_EQ(shell.takeCalls(), "getSDKConfig(3)\nadExitGame()\n");

    shell.fail("adExitGame");
    env->CallStaticVoidMethod(pay, env->GetStaticMethodID(pay, "adExitGame", "()V"));
    EXPECT_TRUE(env->ExceptionCheck());
    // JNI allows hardly any calls while an exception is pending, so it must not outlive the check.
    env->ExceptionClear();
}

}  // namespace
