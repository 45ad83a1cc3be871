#pragma once

// Absolute paths of this build, each without a separator at its end.
namespace test {

extern const char* const sourceFolder;
extern const char* const buildFolder;
extern const char* const sampleResources;

}  // namespace test
