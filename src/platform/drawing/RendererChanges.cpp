// Where a frame looks different from the one before.
#include "platform/drawing/Renderer.h"

#include <cmath>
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
}

} // namespace

PixelArea Renderer::AreaOf(const DrawList& list, const DrawList::Command& command) {
    const PixelArea inside{command.Inside.Left, command.Inside.Bottom, command.Inside.Right,
                           command.Inside.Top};
    Vector2 low{1, 1}, high{-1, -1};
    for (std::uint32_t index : std::span(list.indices_).subspan(command.FirstIndex, command.IndexCount)) {
        const Vector4& place = list.corners_[index].Position;
        // Behind the camera it has no place on the screen.
        if (place.w <= 0) return inside;
        low = {std::min(low.x, place.x / place.w), std::min(low.y, place.y / place.w)};
        high = {std::max(high.x, place.x / place.w), std::max(high.y, place.y / place.w)};
    }
    auto pixel = [](float place, float size) { return (std::clamp(place, -1.f, 1.f) + 1) / 2 * size; };
    return inside.And({int(std::floor(pixel(low.x, list.screen_.x))),
                       int(std::floor(pixel(low.y, list.screen_.y))),
                       int(std::ceil(pixel(high.x, list.screen_.x))),
                       int(std::ceil(pixel(high.y, list.screen_.y)))});
}

// What both have, in the same order, looks the same wherever nothing else has come or gone.
std::vector<PixelArea> Renderer::ChangesTo(const DrawList& list, std::size_t steady) const {
    if (list.screen_ != shown_.screen_ || list.background_ != shown_.background_) return {AreaOf(list)};
    std::vector<PixelArea> areas;
    std::size_t next = steady;
    auto passUntil = [&](std::size_t end) {
        for (; next < end; next++) addArea(areas, AreaOf(shown_, shown_.commands_[next]));
    };
    for (std::size_t i = steady; i < list.commands_.size(); i++) {
        const DrawList::Command& command = list.commands_[i];
        const std::size_t end = std::min(shown_.commands_.size(), next + LongestGap);
        std::size_t same = next;
        while (same < end && !list.PaintsTheSame(command, shown_, shown_.commands_[same])) same++;
        if (same == end) {
            addArea(areas, AreaOf(list, command));
        } else {
            passUntil(same);
            next = same + 1;
        }
    }
    passUntil(shown_.commands_.size());
    if (areas.size() <= MostAreas) return areas;
    PixelArea all = areas.front();
    for (const PixelArea& area : areas) all = all.With(area);
    return {all};
}

} // namespace platform
