/*
 * Hands the bytes collected so far to engine::writeAll() for the path.
 */
#include "vlengine/VLOutputStream.h"

#include "engine/FileUtility.h"

namespace VLEngine {

bool VLOutputStream::saveToFile(const char* path) const {
    return engine::writeAll(path, buffer_.bytes());
}

}  // namespace VLEngine
