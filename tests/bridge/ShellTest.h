#pragma once

#include "engine/JniUtility.h"
#include "support/JavaShell.h"
#include "support/Stage.h"

#include <gmock/gmock.h>

#include <iostream>
#include <string>

// The library with a Java shell beside it. The JVM complains on the standard output when the library uses it
// wrongly; then the test fails.
class ShellTest : public testing::Test {
protected:
    explicit ShellTest(const char* shellName = "recording")
        : shell((testing::internal::CaptureStdout(), shellName)) {
        engine::JniUtility::setJavaVM(shell.vm());
    }

    ~ShellTest() override {
        const std::string output = testing::internal::GetCapturedStdout();
        std::cout << output;
        EXPECT_THAT(output, testing::Not(testing::HasSubstr("in native method")));
    }

    test::Stage stage;
    test::JavaShell shell;
};
