/*
 * Splits a look number by its decimal digits into the frame file, sex, race and profession of a
 * figure.
 */
#include "MapObjects/LookfaceObject.h"

namespace {

constexpr int kLooksOfAKind = 100'000;
enum LookKind { kMale = 1, kFemale = 2, kNpc = 5, kSharedFrameFile = 7, kOwnFrameFile = 8 };

constexpr int kAlternativeBodies = 102'000;
constexpr RoleProfession kProfessionWithOwnBody = 2;

}  // namespace

bool LookfaceObject::init(int lookface, bool alternative) {
    lookface_ = lookface;
    const int kind = lookface / kLooksOfAKind;
    // 712345 gives file 7123, while 812345 is kept whole below.
    if (kind == kSharedFrameFile) animationGroupId_ = lookface / 100;
    if (kind == kOwnFrameFile) animationGroupId_ = lookface;
    if (kind != kMale && kind != kFemale) return true;

    animationGroupId_ = alternative ? kAlternativeBodies : role_ani_group_id;
    // A look of 101203 has race 3 and profession 2, so with the ordinary bodies its animation
    // index becomes 2.
    sex_ = kind;
    race_ = lookface % 10;
    profession_ = lookface % 1000 / 100;
    if (!alternative && profession_ == kProfessionWithOwnBody) animationIndex_ = 2;
    return true;
}

bool LookfaceObject::isNpcLook() const {
    return lookface_ / kLooksOfAKind == kNpc;
}
