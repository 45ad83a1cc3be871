/*
 * Turns PNG and JPEG files into RGBA pixels of four bytes each, and writes such pixels as PNG.
 * load() reads the file and hands it to decode(), which picks the decoder by the first byte; both
 * decoders check the claimed size before they allocate pixels, and give no image on failure.
 * sizeOfPng() takes a shorter way and looks only at the header and the end of the file.
 */
#include "engine/Image.h"

#include "engine/FileUtility.h"

#include <png.h>

#include <algorithm>
#include <array>
#include <csetjmp>
#include <cstdio>
#include <memory>
#include <string_view>
// Needs <cstdio> before it.
#include <jpeglib.h>

namespace engine {

namespace {

// A small file can claim a huge image, so the size is checked before any pixel is decoded.
bool isSensibleSize(std::uint64_t width, std::uint64_t height) {
    return width > 0 && height > 0 && std::max(width, height) <= Image::kLargestSide;
}

std::optional<Image> decodePng(std::span<const std::byte> file) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    std::optional<Image> image;
    if (png_image_begin_read_from_memory(&png, file.data(), file.size()) &&
        isSensibleSize(png.width, png.height)) {
        // Set between the two calls: libpng has read the header by now, and converts to this
        // format while it reads the pixels. The buffer must already have its full size, with rows
        // packed tightly, which the stride of 0 stands for.
        png.format = PNG_FORMAT_RGBA;
        image = Image::blank(static_cast<int>(png.width), static_cast<int>(png.height));
        if (!png_image_finish_read(&png, nullptr, image->rgba.data(), 0, nullptr)) image.reset();
    }
    png_image_free(&png);
    return image;
}

// Looks for the chunk that ends every PNG file.
bool hasEndOfPng(std::FILE* file) {
    using namespace std::string_view_literals;
    // The suffix keeps the zero bytes; a plain C string would end at the first one.
    constexpr std::string_view kEnd = "\0\0\0\0IEND\xAE\x42\x60\x82"sv;
    std::array<char, kEnd.size()> last{};
    // In a file shorter than these 12 bytes the seek fails, and the answer is false.
    return std::fseek(file, -static_cast<long>(last.size()), SEEK_END) == 0 &&
           std::fread(last.data(), 1, last.size(), file) == last.size() &&
           std::string_view(last.data(), last.size()) == kEnd;
}

// The JPEG library reports an error by a jump, which must not pass any destructor.
class JpegDecoder {
public:
    JpegDecoder() {
        // This fills in all the handlers, so our own must be set after it.
        // jpeg_create_decompress() later clears the struct but keeps err and client_data.
        jpeg_.err = jpeg_std_error(&errors_);
        jpeg_.client_data = this;
        errors_.error_exit = giveUp;
        // Warnings tell of damaged data, such as a file that is cut short.
        errors_.emit_message = [](j_common_ptr jpeg, int level) {
            // Levels from 0 up are mere trace messages and are dropped.
            if (level < 0) giveUp(jpeg);
        };
    }
    // Works after a failure at any point, even before the decoder was created, because jpeg_
    // starts out zeroed.
    ~JpegDecoder() { jpeg_destroy_decompress(&jpeg_); }
    JpegDecoder(const JpegDecoder&) = delete;
    JpegDecoder& operator=(const JpegDecoder&) = delete;

    bool decode(std::span<const std::byte> file, Image& image) {
        // Returns 0 when called and 1 when giveUp() jumps back here, so it must come before the
        // first library call that can fail. The image belongs to the caller, so that the jump
        // skips no destructor; after a failure it may be half filled.
        if (setjmp(onError_) != 0) return false;
        jpeg_create_decompress(&jpeg_);
        jpeg_mem_src(&jpeg_, reinterpret_cast<const unsigned char*>(file.data()), file.size());
        jpeg_read_header(&jpeg_, TRUE);
        if (!isSensibleSize(jpeg_.image_width, jpeg_.image_height)) return false;
        // Must follow jpeg_read_header(), which sets a default, and precede the start of decoding.
        // The library fills the alpha with 255.
        jpeg_.out_color_space = JCS_EXT_RGBA;
        jpeg_start_decompress(&jpeg_);
        image = Image::blank(static_cast<int>(jpeg_.output_width), static_cast<int>(jpeg_.output_height));
        for (int y = 0; y < image.height; ++y) {
            JSAMPROW row = image.pixel(0, y);
            jpeg_read_scanlines(&jpeg_, &row, 1);
        }
        return true;
    }

private:
    [[noreturn]] static void giveUp(j_common_ptr jpeg) {
        std::longjmp(static_cast<JpegDecoder*>(jpeg->client_data)->onError_, 1);
    }

    jpeg_decompress_struct jpeg_{};
    jpeg_error_mgr errors_{};
    std::jmp_buf onError_;
};

}  // namespace

Image Image::blank(int width, int height) {
    // The bytes start as 0, which is transparent black. The cast comes before the product, so that
    // it isn't computed as an int.
    return {width, height, std::vector<std::uint8_t>(4 * static_cast<std::size_t>(width) * height)};
}

std::optional<Image> Image::load(const char* path) {
    const auto file = readAll(path);
    return file ? decode(*file) : std::nullopt;
}

// Does not go through readAll(), so a read listener hears nothing of it. Damage in the middle of
// the file goes unnoticed, but one that is cut short is refused.
std::optional<Size> Image::sizeOfPng(const char* path) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(path ? std::fopen(path, "rb") : nullptr,
                                                               &std::fclose);
    if (!file) return std::nullopt;
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    const bool isPng = png_image_begin_read_from_stdio(&png, file.get()) != 0;
    // Frees only libpng's working state; the width and height stay readable. The FILE remains
    // ours, and hasEndOfPng() still needs it.
    png_image_free(&png);
    if (!isPng || !isSensibleSize(png.width, png.height) || !hasEndOfPng(file.get())) return std::nullopt;
    return Size{static_cast<float>(png.width), static_cast<float>(png.height)};
}

std::optional<Image> Image::decode(std::span<const std::byte> file) {
    constexpr std::byte kFirstOfJpeg{0xFF};
    if (file.empty()) return std::nullopt;
    // Whatever doesn't start like a JPEG goes to the PNG decoder, which refuses any other format.
    if (file.front() != kFirstOfJpeg) return decodePng(file);
    Image image;
    if (!JpegDecoder().decode(file, image)) return std::nullopt;
    return image;
}

Color Image::at(int x, int y) const {
    // Callers may ask beyond the edges and get a transparent pixel; pixel() is reached only with
    // coordinates inside the image.
    if (x < 0 || y < 0 || x >= width || y >= height) return {0, 0, 0, 0};
    const std::uint8_t* bytes = pixel(x, y);
    return {bytes[0], bytes[1], bytes[2], bytes[3]};
}

bool Image::savePng(const char* path) const {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(width);
    png.height = static_cast<png_uint_32>(height);
    png.format = PNG_FORMAT_RGBA;
    return png_image_write_to_file(&png, path, 0, rgba.data(), 0, nullptr) != 0;
}

}  // namespace engine
