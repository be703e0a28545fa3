// Where a frame looks different from the one before.
#include "platform/drawing/Renderer.h"

#include <cmath>
#include <cstring>
#include <span>

namespace platform {

namespace {

// So many commands are looked through for the next one that both frames have.
constexpr std::size_t LongestGap = 40;
// More areas than this are painted as one.
constexpr std::size_t MostAreas = 8;

// Areas that lie close together become one, when that is no more to paint.
void addArea(std::vector<PixelArea>& areas, PixelArea area) {
    if (area.IsEmpty()) return;
    auto isWorthJoining = [&area](const PixelArea& other) {
        return other.With(area).Size() <= other.Size() + area.Size();
    };
    for (auto other = std::ranges::find_if(areas, isWorthJoining); other != areas.end();
         other = std::ranges::find_if(areas, isWorthJoining)) {
        area = other->With(area);
        areas.erase(other);
    }
    areas.push_back(area);
    if (areas.size() <= MostAreas) return;
    for (const PixelArea& other : areas) area = area.With(other);
    areas = {area};
}

} // namespace

PixelArea Renderer::AreaOf(const DrawList& list, const DrawList::Command& command) {
    return AreaOf(list, command, 0, command.IndexCount);
}

PixelArea Renderer::AreaOf(const DrawList& list, const DrawList::Command& command, std::uint32_t first,
                           std::uint32_t count) {
    const PixelArea inside{command.Inside.Left, command.Inside.Bottom, command.Inside.Right,
                           command.Inside.Top};
    Vector2 low{1, 1}, high{-1, -1};
    for (std::uint32_t index : std::span(list.indices_).subspan(command.FirstIndex + first, count)) {
        const Vector4& place = list.corners_[index].Position;
        // Behind the camera it has no place on the screen.
        if (place.w <= 0) return inside;
        low = {std::min(low.x, place.x / place.w), std::min(low.y, place.y / place.w)};
        high = {std::max(high.x, place.x / place.w), std::max(high.y, place.y / place.w)};
    }
    auto pixel = [](float place, float size) { return (std::clamp(place, -1.f, 1.f) + 1) / 2 * size; };
    return inside.And(
        {int(std::floor(pixel(low.x, list.screen_.x))), int(std::floor(pixel(low.y, list.screen_.y))),
         int(std::ceil(pixel(high.x, list.screen_.x))), int(std::ceil(pixel(high.y, list.screen_.y)))});
}

// Plain shapes that follow each other are one command, of which mostly a few triangles change.
void Renderer::AddChangedTriangles(std::vector<PixelArea>& areas, const DrawList& list,
                                   const DrawList::Command& command, const DrawList::Command& before) const {
    for (std::uint32_t i = 0; i < command.IndexCount; i += 3) {
        auto isSame = [&](std::uint32_t corner) {
            return std::memcmp(&list.corners_[list.indices_[command.FirstIndex + corner]],
                               &shown_.corners_[shown_.indices_[before.FirstIndex + corner]],
                               sizeof(DrawList::Corner)) == 0;
        };
        if (isSame(i) && isSame(i + 1) && isSame(i + 2)) continue;
        addArea(areas, AreaOf(list, command, i, 3));
        addArea(areas, AreaOf(shown_, before, i, 3));
    }
}

// What both have, in the same order, looks the same wherever nothing else has come or gone.
std::vector<PixelArea> Renderer::ChangesTo(const DrawList& list, std::size_t steady) const {
    if (list.screen_ != shown_.screen_ || list.background_ != shown_.background_) return {AreaOf(list)};
    std::vector<PixelArea> areas;
    auto isAlike = [](const DrawList::Command& one, const DrawList::Command& other) {
        return one.Texture == other.Texture && one.TextureVersion == other.TextureVersion &&
               one.Inside == other.Inside && one.IndexCount == other.IndexCount;
    };
    std::size_t next = steady;
    auto passUntil = [&](std::size_t end) {
        for (; next < end; next++) addArea(areas, AreaOf(shown_, shown_.commands_[next]));
    };
    for (std::size_t i = steady; i < list.commands_.size(); i++) {
        const DrawList::Command& command = list.commands_[i];
        const std::size_t end = std::min(shown_.commands_.size(), next + LongestGap);
        std::size_t same = next;
        while (same < end && !list.PaintsTheSame(command, shown_, shown_.commands_[same])) same++;
        if (same == end && next < end && isAlike(command, shown_.commands_[next])) {
            AddChangedTriangles(areas, list, command, shown_.commands_[next++]);
        } else if (same == end) {
            addArea(areas, AreaOf(list, command));
        } else {
            passUntil(same);
            next = same + 1;
        }
    }
    passUntil(shown_.commands_.size());
    return areas;
}

} // namespace platform
