#pragma once

#include <cstdint>

namespace VLEngine {

// What the fade actions drive. Widgets that can't fade ignore it.
class VLOpacityProtocol {
public:
    virtual std::uint8_t getOpacity() const { return 0; }
    virtual void setOpacity(std::uint8_t opacity) {}

protected:
    ~VLOpacityProtocol() = default;
};

}  // namespace VLEngine
