/*
 * Loads a file's bytes into a string unchanged, line ends included.
 */
#include "Data/TextLines.h"

#include "engine/FileUtility.h"

std::string readText(const char* path) {
    const auto bytes = engine::readAll(path);
    if (!bytes) return {};
    return {reinterpret_cast<const char*>(bytes->data()), bytes->size()};
}
