// Settings of the sanitizers, here so that a test program needs no environment of its own.

// NOLINTBEGIN(bugprone-reserved-identifier): the sanitizers look for these names.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libjvm.so\n"
           "leak:libfontconfig\n"
           "leak:libGL\n"
           "leak:libEGL\n"
           "leak:libdbus\n";
}

extern "C" const char* __ubsan_default_options() {
    return "print_stacktrace=1";
}
// NOLINTEND(bugprone-reserved-identifier)
