#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

typedef struct _cairo_surface cairo_surface_t;

namespace platform {

// A picture in memory: 32-bit pixels, alpha-premultiplied, first row on top. Cairo draws into it; a Texture
// brings it on the screen.
class Picture {
public:
    // Fully transparent.
    Picture(int width, int height);
    ~Picture();
    Picture(const Picture&) = delete;
    Picture& operator=(const Picture&) = delete;

    // Reads the bytes of a PNG or JPEG file. Throws a FormatError when they are neither, or broken.
    static std::shared_ptr<Picture> Decode(std::span<const std::uint8_t> bytes);
    static std::shared_ptr<Picture> Load(const std::string& path);

    std::vector<std::uint8_t> EncodePng() const;
    // Transparent parts come out black.
    std::vector<std::uint8_t> EncodeJpeg(int quality = 90) const;
    void SavePng(const std::string& path) const;

    int Width() const { return width_; }
    int Height() const { return height_; }
    // 0xAARRGGBB, row by row without gaps. After writing here call `cairo_surface_mark_dirty` on the surface
    // if Cairo goes on drawing.
    std::span<std::uint32_t> Pixels();
    std::span<const std::uint32_t> Pixels() const;
    cairo_surface_t* Surface() const { return surface_; }

    using Copies = std::vector<std::shared_ptr<const Picture>>;
    // The copies of half the size, a quarter and so on that a texture needs for many sizes, the largest
    // first. Whoever reads pictures in the background makes them there; else they are made at each call,
    // while a frame waits.
    Copies Smaller() const { return smaller_.empty() ? Halves() : smaller_; }
    void MakeSmaller() { smaller_ = Halves(); }

private:
    Copies Halves() const;
    std::shared_ptr<Picture> Half() const;
    static std::shared_ptr<Picture> DecodePng(std::span<const std::uint8_t> bytes);

    int width_;
    int height_;
    std::vector<std::uint32_t> pixels_;
    cairo_surface_t* surface_;
    Copies smaller_;
};

} // namespace platform
