#pragma once

namespace VLEngine {

// Where the buff animations of a role stand, in design units. It must outlive them.
struct _stuEffectPos_ {
    float scale = 1;
    float spacing = 0;  // between two of a row
    float firstRow = 0;
    float secondRow = 0;

    friend bool operator==(const _stuEffectPos_&, const _stuEffectPos_&) = default;
};

}  // namespace VLEngine
