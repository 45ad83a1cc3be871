#pragma once

namespace VLEngine {

class VLDevice {
public:
    // An old kind of mobile network that needs a proxy; never here.
    static bool isCMWAP() { return false; }
};

}  // namespace VLEngine
