#pragma once

namespace VLEngine {

class VLAnimationHelp {
public:
    // The full path of a picture of the user interface: from the folder for this display's size if it is
    // there, else from the bare path. Null when there is none.
    static const char* getRealUIResourcePath(const char* path);
};

}  // namespace VLEngine
