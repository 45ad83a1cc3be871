/*
 * Makes the two ids of a device and keeps them in files of the writable folder. A file that
 * already has content wins over a new number, so a number stays the same for as long as its file
 * does.
 */
#include "Core/DeviceId.h"

#include "Bridge/VLPay.h"
#include "Core/DeviceFiles.h"
#include "engine/Clock.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLOutputStream.h"

using namespace VLEngine;

namespace {

unsigned newNumber() {
    constexpr unsigned kLimit = 100'000'000;  // eight digits
    const engine::TimeOfDay now = engine::timeOfDay();
    // Counts hundredths of a second and keeps the last eight digits: 1700000123.45 seconds give
    // 170000012345, and so 12345. Leading zeros are lost.
    return static_cast<unsigned>(now.seconds * 100 + now.microseconds / 10'000) % kLimit;
}

void keepText(const VLString& path, const VLString& text) {
    VLOutputStream file;
    file.writeString(text);
    file.saveToFile(path.c_str());
}

}  // namespace

VLString getMac() {
    const VLString path = writablePath("mac_info");
    const VLString phoneId = VLPay::getSingleton()->getOpenUDID();
    // The text "null" counts as no id.
    if (!phoneId.isEmpty() && phoneId != "null") {
        // The first phone id is kept, so that a later call that gets none can still return it.
        if (!VLFile::isFileExists(path.c_str())) keepText(path, phoneId);
        return phoneId;
    }
    VLInputStream kept(path.c_str());
    if (kept.getSize() > 0) return kept.readString();
    const VLString made = newNumber();
    keepText(path, made);
    return made;
}

unsigned getBaoUserID() {
    const VLString path = writablePath("User_BaoId");
    VLInputStream kept(path.c_str());
    if (kept.getSize() > 0) return static_cast<unsigned>(kept.readInt());
    const unsigned made = newNumber();
    VLOutputStream file;
    file.writeInt(static_cast<int>(made));
    file.saveToFile(path.c_str());
    return made;
}
