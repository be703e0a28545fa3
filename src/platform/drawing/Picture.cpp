#include "platform/drawing/Picture.h"

#include "foundation/Errors.h"

#include <cairo.h>
#include <fstream>
#include <gdk-pixbuf/gdk-pixbuf.h>
#include <iterator>
#include <png.h>

namespace platform {

namespace {

// Larger pictures are refused: nobody needs them, and a few bytes from outside could ask for gigabytes.
constexpr int LargestSide = 8192;

constexpr std::string_view PngType = "png";

const char* typeOf(std::span<const std::uint8_t> bytes) {
    static constexpr std::uint8_t png[] = {0x89, 'P', 'N', 'G'};
    static constexpr std::uint8_t jpeg[] = {0xFF, 0xD8, 0xFF};
    if (bytes.size() > 4 && std::equal(std::begin(png), std::end(png), bytes.begin())) return PngType.data();
    if (bytes.size() > 4 && std::equal(std::begin(jpeg), std::end(jpeg), bytes.begin())) return "jpeg";
    throw zub::FormatError("The picture is neither PNG nor JPEG");
}

[[noreturn]] void fail(const char* what, GError* error) {
    std::string message = what;
    if (error) message += std::string(": ") + error->message;
    g_clear_error(&error);
    throw zub::FormatError(message);
}

// Stops the decoder before it allocates the pixels of a picture that is too large.
void checkSize(GdkPixbufLoader* loader, int width, int height, void*) {
    if (width > LargestSide || height > LargestSide) gdk_pixbuf_loader_set_size(loader, 0, 0);
}

using PixbufPtr = std::unique_ptr<GdkPixbuf, decltype(&g_object_unref)>;

PixbufPtr decodePixbuf(std::span<const std::uint8_t> bytes) {
    GError* error = nullptr;
    std::unique_ptr<GdkPixbufLoader, decltype(&g_object_unref)> loader(
        gdk_pixbuf_loader_new_with_type(typeOf(bytes), &error), g_object_unref);
    if (!loader) fail("No decoder for this picture", error);
    g_signal_connect(loader.get(), "size-prepared", G_CALLBACK(checkSize), nullptr);
    bool isWritten = gdk_pixbuf_loader_write(loader.get(), bytes.data(), bytes.size(), &error);
    // The loader wants to be closed in any case; the first error is the one that tells.
    bool isClosed = gdk_pixbuf_loader_close(loader.get(), error ? nullptr : &error);
    GdkPixbuf* pixbuf = gdk_pixbuf_loader_get_pixbuf(loader.get());
    if (!isWritten || !isClosed || !pixbuf) fail("The picture is broken", error);
    return PixbufPtr(GDK_PIXBUF(g_object_ref(pixbuf)), g_object_unref);
}

std::uint32_t premultiplied(std::uint32_t r, std::uint32_t g, std::uint32_t b, std::uint32_t a) {
    auto scaled = [a](std::uint32_t part) { return (part * a + 127) / 255; };
    return a << 24 | scaled(r) << 16 | scaled(g) << 8 | scaled(b);
}

cairo_status_t append(void* target, const unsigned char* data, unsigned length) {
    auto& bytes = *static_cast<std::vector<std::uint8_t>*>(target);
    bytes.insert(bytes.end(), data, data + length);
    return CAIRO_STATUS_SUCCESS;
}

} // namespace

Picture::Picture(int width, int height) : width_(width), height_(height) {
    if (width < 1 || height < 1 || width > 4 * LargestSide || height > 4 * LargestSide) {
        throw zub::ArgumentError("A picture cannot have the size " + std::to_string(width) + " x " +
                                 std::to_string(height));
    }
    pixels_.resize(std::size_t(width) * height);
    surface_ = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels_.data()),
                                                   CAIRO_FORMAT_ARGB32, width, height, width * 4);
}

Picture::~Picture() {
    cairo_surface_finish(surface_);
    cairo_surface_destroy(surface_);
}

std::shared_ptr<Picture> Picture::Decode(std::span<const std::uint8_t> bytes) {
    if (typeOf(bytes) == PngType) return DecodePng(bytes);
    PixbufPtr pixbuf = decodePixbuf(bytes);
    int width = gdk_pixbuf_get_width(pixbuf.get());
    int height = gdk_pixbuf_get_height(pixbuf.get());
    int channels = gdk_pixbuf_get_n_channels(pixbuf.get());
    int stride = gdk_pixbuf_get_rowstride(pixbuf.get());
    const guint8* source = gdk_pixbuf_read_pixels(pixbuf.get());

    auto picture = std::make_shared<Picture>(width, height);
    std::uint32_t* target = picture->pixels_.data();
    for (int y = 0; y < height; y++) {
        const guint8* pixel = source + std::size_t(y) * stride;
        for (int x = 0; x < width; x++, pixel += channels) {
            *target++ = premultiplied(pixel[0], pixel[1], pixel[2], channels == 4 ? pixel[3] : 255);
        }
    }
    cairo_surface_mark_dirty(picture->surface_);
    return picture;
}

// Takes hardly more than half the time of the general way, and nearly all pictures are of this kind.
std::shared_ptr<Picture> Picture::DecodePng(std::span<const std::uint8_t> bytes) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    const std::unique_ptr<png_image, decltype(&png_image_free)> owner(&image, png_image_free);
    const auto check = [&image](bool isFine) {
        if (!isFine) throw zub::FormatError(std::string("The picture is broken: ") + image.message);
    };
    check(png_image_begin_read_from_memory(&image, bytes.data(), bytes.size()));
    if (image.width > LargestSide || image.height > LargestSide)
        throw zub::FormatError("The picture is too large");
    image.format = PNG_FORMAT_BGRA;
    auto picture = std::make_shared<Picture>(static_cast<int>(image.width), static_cast<int>(image.height));
    check(png_image_finish_read(&image, nullptr, picture->pixels_.data(), 0, nullptr));
    for (std::uint32_t& pixel : picture->pixels_)
        if (pixel >> 24 != 255)
            pixel = premultiplied(pixel >> 16 & 255, pixel >> 8 & 255, pixel & 255, pixel >> 24);
    cairo_surface_mark_dirty(picture->surface_);
    return picture;
}

std::shared_ptr<Picture> Picture::Load(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw zub::FormatError("Unable to read the picture " + path);
    std::vector<std::uint8_t> bytes{std::istreambuf_iterator<char>(file), {}};
    return Decode(bytes);
}

std::vector<std::uint8_t> Picture::EncodePng() const {
    std::vector<std::uint8_t> bytes;
    cairo_surface_write_to_png_stream(surface_, append, &bytes);
    return bytes;
}

std::vector<std::uint8_t> Picture::EncodeJpeg(int quality) const {
    PixbufPtr pixbuf(gdk_pixbuf_new(GDK_COLORSPACE_RGB, false, 8, width_, height_), g_object_unref);
    guint8* target = gdk_pixbuf_get_pixels(pixbuf.get());
    int stride = gdk_pixbuf_get_rowstride(pixbuf.get());
    for (int y = 0; y < height_; y++) {
        guint8* pixel = target + std::size_t(y) * stride;
        for (int x = 0; x < width_; x++) {
            std::uint32_t value = pixels_[std::size_t(y) * width_ + x];
            *pixel++ = value >> 16;
            *pixel++ = value >> 8;
            *pixel++ = value;
        }
    }
    gchar* buffer = nullptr;
    gsize size = 0;
    GError* error = nullptr;
    std::string level = std::to_string(quality);
    if (!gdk_pixbuf_save_to_buffer(pixbuf.get(), &buffer, &size, "jpeg", &error, "quality", level.c_str(),
                                   nullptr)) {
        fail("Unable to write a JPEG picture", error);
    }
    std::vector<std::uint8_t> bytes(buffer, buffer + size);
    g_free(buffer);
    return bytes;
}

void Picture::SavePng(const std::string& path) const {
    std::vector<std::uint8_t> bytes = EncodePng();
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    if (!file) throw zub::InvalidOperationError("Unable to write the picture " + path);
}

std::shared_ptr<Picture> Picture::Half() const {
    auto half = std::make_shared<Picture>(std::max(1, width_ / 2), std::max(1, height_ / 2));
    // The last row or column of a picture that is one pixel thin counts twice.
    const std::size_t right = width_ > 1 ? 1 : 0, below = height_ > 1 ? std::size_t(width_) : 0;
    std::uint32_t* target = half->pixels_.data();
    for (int y = 0; y < half->height_; y++) {
        const std::uint32_t* pixel = pixels_.data() + std::size_t(y) * 2 * std::size_t(width_);
        for (int x = 0; x < half->width_; x++, pixel += 2) {
            const std::uint32_t four[] = {pixel[0], pixel[right], pixel[below], pixel[below + right]};
            // Two of the four channels at a time, with room for their sums between them.
            constexpr std::uint32_t Lanes = 0x00FF00FF, Rounding = 0x00020002;
            std::uint32_t low = Rounding, high = Rounding;
            for (const std::uint32_t one : four) {
                low += one & Lanes;
                high += one >> 8 & Lanes;
            }
            *target++ = (low >> 2 & Lanes) | (high >> 2 & Lanes) << 8;
        }
    }
    return half;
}

Picture::Copies Picture::Halves() const {
    Copies halves;
    for (const Picture* last = this; last->width_ > 1 || last->height_ > 1; last = halves.back().get())
        halves.push_back(last->Half());
    return halves;
}

std::span<std::uint32_t> Picture::Pixels() {
    cairo_surface_flush(surface_);
    return pixels_;
}

std::span<const std::uint32_t> Picture::Pixels() const {
    cairo_surface_flush(surface_);
    return pixels_;
}

} // namespace platform
