/*
 * Parses the text of one animation into frames that can be shared. read() takes the general values
 * first and then the frames by number, splitting each into parts that readPart() checks and joins
 * with their image. Missing general values leave the defaults, but one bad part or missing picture
 * makes the whole result null, so no half-read animation gets out.
 */
#include "vlengine/VLAnimationFrames.h"

#include "vlengine/VLAnimation.h"

#include <sstream>
#include <string>

namespace VLEngine {

namespace {

constexpr char kPartSeparator = ';';
constexpr const char* kBlanks = " \t\r\n";

std::istringstream textOf(const engine::Dictionary& dictionary, std::string_view name) {
    const std::string* text = dictionary.text(name);
    return std::istringstream(text ? *text : std::string());
}

// Lengths are whole pixels, so they are read as such: text like "nan" is no length.
bool readPart(const std::string& text, const VLAnimationFrames::FindImage& findImage,
              VLAnimationFrames::Part& part) {
    std::istringstream fields(text);
    std::string picture;
    int x = 0, y = 0, width = 0, height = 0, left = 0, top = 0;
    // Positions and offsets may be negative, sizes must be positive. A fraction fails too: in "a
    // 12.5 0" x takes 12, and ".5" is no whole number for y.
    if (!(fields >> picture >> x >> y >> width >> height >> left >> top) || width <= 0 || height <= 0)
        return false;
    part.source = engine::Rect(static_cast<float>(x), static_cast<float>(y), static_cast<float>(width),
                               static_cast<float>(height));
    part.offset = {static_cast<float>(left), static_cast<float>(top)};
    if (fields >> part.place) {
        if (part.place < 0 || part.place >= static_cast<int>(std::tuple_size_v<VLPlaceTextures>))
            return false;
    } else {
        // Needed although it is the default: a failed read of text that is no number stores 0,
        // which would be a valid place.
        part.place = VLAnimationFrames::Part::kNoPlace;
    }
    // Looked up last, so that a part with bad numbers doesn't load an image.
    part.picture = findImage(picture);
    return part.picture != nullptr;
}

}  // namespace

std::shared_ptr<const VLAnimationFrames> VLAnimationFrames::read(const engine::Dictionary& animation,
                                                                 const FindImage& findImage) {
    auto result = std::make_shared<VLAnimationFrames>();
    // Read into a variable of its own, since a failed read may store 0. The default rate then
    // stays.
    if (float rate = 0; textOf(animation, "FPS") >> rate) result->framesPerSecond = rate;
    textOf(animation, "box") >> result->box.width >> result->box.height;
    textOf(animation, "foot") >> result->foot.x >> result->foot.y;

    const engine::Dictionary* frames = animation.child("frames");
    // Stops at the first gap: of "0", "1" and "3" the last is not read. An empty text still makes
    // a frame, one without parts.
    for (int index = 0; frames && frames->text(std::to_string(index)); ++index) {
        Frame& frame = result->frames.emplace_back();
        std::istringstream parts = textOf(*frames, std::to_string(index));
        for (std::string text; std::getline(parts, text, kPartSeparator);) {
            // A separator at the end leaves a blank piece, which is no error.
            if (text.find_first_not_of(kBlanks) == std::string::npos) continue;
            Part part;
            if (!readPart(text, findImage, part)) return nullptr;
            // Parts of 20x30 at (10, 5) and of 10x10 at (0, 0) give a cover of 30x35 at (0, 0).
            result->cover = result->cover.united({part.offset, part.source.size});
            frame.push_back(std::move(part));
        }
    }
    return result->frames.empty() ? nullptr : result;
}

}  // namespace VLEngine
