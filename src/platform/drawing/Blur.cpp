#include "platform/drawing/Blur.h"

#include "platform/drawing/Picture.h"

#include <algorithm>
#include <array>
#include <cairo.h>
#include <cmath>
#include <vector>

namespace platform {

namespace {

// Replaces each pixel of a row or column by the mean of its neighbourhood. `step` leads from pixel to pixel.
void blurLine(std::uint32_t* line, int length, int step, int reach, std::vector<std::uint32_t>& copy) {
    copy.resize(std::size_t(length));
    for (int i = 0; i < length; i++) copy[std::size_t(i)] = line[std::ptrdiff_t(i) * step];
    // All four parts of a pixel are summed side by side.
    std::array<std::uint32_t, 4> sum{};
    auto change = [&](int at, std::uint32_t sign) {
        if (at < 0 || at >= length) return;
        std::uint32_t pixel = copy[std::size_t(at)];
        for (int part = 0; part < 4; part++) sum[std::size_t(part)] += sign * (pixel >> part * 8 & 0xFF);
    };
    auto width = std::uint32_t(2 * reach + 1);
    std::uint32_t factor = (1u << 20) / width;
    for (int i = 0; i < reach; i++) change(i, 1);
    for (int i = 0; i < length; i++) {
        change(i + reach, 1);
        std::uint32_t pixel = 0;
        for (int part = 0; part < 4; part++) {
            auto mean = std::uint32_t((std::uint64_t(sum[std::size_t(part)]) * factor + (1u << 19)) >> 20);
            pixel |= std::min(mean, 255u) << part * 8;
        }
        line[std::ptrdiff_t(i) * step] = pixel;
        change(i - reach, ~0u);
    }
}

} // namespace

void Blur(Picture& picture, float radius) {
    // Three means in a row come close to a bell curve; this is their common width.
    int reach = int(std::lround((std::sqrt(4 * radius * radius + 1) - 1) / 2));
    if (reach < 1) return;
    std::uint32_t* pixels = picture.Pixels().data();
    int width = picture.Width(), height = picture.Height();
    std::vector<std::uint32_t> copy;
    for (int pass = 0; pass < 3; pass++) {
        for (int y = 0; y < height; y++) blurLine(pixels + std::ptrdiff_t(y) * width, width, 1, reach, copy);
        for (int x = 0; x < width; x++) blurLine(pixels + x, height, width, reach, copy);
    }
    cairo_surface_mark_dirty(picture.Surface());
}

} // namespace platform
