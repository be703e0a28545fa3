#include "platform/drawing/DrawList.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <span>
#include <utility>

namespace platform {

namespace {

std::uint32_t byteOf(float part) {
    return std::uint32_t(std::clamp(part, 0.f, 1.f) * 255 + 0.5f);
}

std::uint32_t packed(float r, float g, float b, float a) {
    return byteOf(r) | byteOf(g) << 8 | byteOf(b) << 16 | byteOf(a) << 24;
}

// The blend mode adds the picture's colour and lets (1 - alpha) of the ground through. So alpha 0 means that
// all of the ground stays and the picture only brightens it: no change of state is needed for additive
// drawing.
std::uint32_t multiplier(Color color, bool isAdditive) {
    float alpha = std::clamp(color.a, 0.f, 1.f);
    return packed(std::min(color.r, 1.f) * alpha, std::min(color.g, 1.f) * alpha,
                  std::min(color.b, 1.f) * alpha, isAdditive ? 0 : alpha);
}

std::uint32_t addition(const Tint& tint, float alpha) {
    float strength = tint.Glow.a * std::clamp(alpha, 0.f, 1.f);
    return packed(tint.Glow.r * strength, tint.Glow.g * strength, tint.Glow.b * strength, tint.Grey);
}

} // namespace

bool DrawList::Command::GoesOn(const Command& next) const {
    return Texture == next.Texture && Layer == next.Layer && Depth == next.Depth && Inside == next.Inside;
}

void DrawList::Begin(Vector2 screen, Color background) {
    screen_ = screen;
    background_ = background;
    corners_.clear();
    indices_.clear();
    commands_.clear();
    clips_.assign(1, Clip{0, 0, int(screen.x), int(screen.y)});
    SetView(CameraView::Flat(screen));
    SetPlace({});
    SetOrder(0);
}

void DrawList::SetView(const CameraView& view) {
    view_ = view;
}

void DrawList::SetPlace(const Affine& place) {
    place_ = place;
}

void DrawList::SetOrder(int layer, float depth) {
    layer_ = layer;
    depth_ = depth;
}

DrawList::Clip DrawList::ScreenBox(Rect place) const {
    Vector3 corners[] = {ToScreen({place.x, place.y}), ToScreen({place.Right(), place.y}),
                         ToScreen({place.x, place.Top()}), ToScreen({place.Right(), place.Top()})};
    auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    return {int(std::floor(left + 0.5f)), int(std::floor(bottom + 0.5f)), int(std::floor(right + 0.5f)),
            int(std::floor(top + 0.5f))};
}

void DrawList::PushClip(Rect place) {
    Clip outer = clips_.back();
    Clip inner = ScreenBox(place);
    clips_.push_back({std::max(outer.Left, inner.Left), std::max(outer.Bottom, inner.Bottom),
                      std::min(outer.Right, inner.Right), std::min(outer.Top, inner.Top)});
}

void DrawList::PopClip() {
    if (clips_.size() > 1) clips_.pop_back();
}

bool DrawList::CanSee(Rect place) const {
    Clip inside = clips_.back();
    if (inside.IsEmpty()) return false;
    // In the 3D world a corner may lie behind the camera, where it has no place on the screen.
    if (!view_.IsFlat()) return true;
    Clip box = ScreenBox(place);
    return box.Right >= inside.Left && box.Left <= inside.Right && box.Top >= inside.Bottom &&
           box.Bottom <= inside.Top;
}

void DrawList::Draw(const TexturePtr& texture, const Mesh& mesh, const Tint& tint) {
    if (mesh.Indices.empty() || clips_.back().IsEmpty()) return;
    auto base = std::uint32_t(corners_.size());
    // Upright edges fall between pixels or are meant to be hard; smoothing them would only blur them.
    bool isUpright = IsUpright();
    for (const Vertex& vertex : mesh.Vertices) {
        Color color = tint.Color * vertex.Color;
        corners_.push_back({view_.Project(place_.Point(vertex.Position)),
                            {vertex.Uv.x, 1 - vertex.Uv.y},
                            isUpright ? Vector2{0.5f, 0.5f} : vertex.Across,
                            multiplier(color, tint.IsAdditive),
                            addition(tint, color.a)});
    }
    auto first = std::uint32_t(indices_.size());
    for (std::uint16_t index : mesh.Indices) indices_.push_back(base + index);

    Command command{texture, texture ? texture->Version() : 0,  layer_, depth_, clips_.back(),
                    first,   std::uint32_t(mesh.Indices.size())};
    if (!commands_.empty() && commands_.back().GoesOn(command)) {
        commands_.back().IndexCount += command.IndexCount;
    } else {
        commands_.push_back(std::move(command));
    }
}

void DrawList::DrawPicture(const TexturePtr& texture, Rect place, const Tint& tint, Rect uv) {
    if (CanSee(place)) Draw(texture, Mesh::Quad(place, uv), tint);
}

void DrawList::DrawSharp(const TexturePtr& texture, Rect place, const Tint& tint) {
    Vector3 low = ToScreen({place.x, place.y});
    Vector3 high = ToScreen({place.Right(), place.Top()});
    float width = float(texture->Width()), height = float(texture->Height());
    bool isExact =
        IsUpright() && std::abs(high.x - low.x - width) < 1 && std::abs(high.y - low.y - height) < 1;
    if (!isExact) return DrawPicture(texture, place, tint);
    // The upper left corner decides, since texts begin there. The lines of a text often lie between two
    // pixels; all have to go the same way.
    auto nearest = [](float place) { return std::floor(place + 0.501f); };
    DrawInPixels(texture, Mesh::Quad({nearest(low.x), nearest(high.y) - height, width, height}), tint);
}

std::optional<Rect> DrawList::OnPixels(Rect place) const {
    if (!IsUpright()) return std::nullopt;
    Clip box = ScreenBox(place);
    return Rect{float(box.Left), float(box.Bottom), float(box.Right - box.Left), float(box.Top - box.Bottom)};
}

void DrawList::DrawInPixels(const TexturePtr& texture, const Mesh& mesh, const Tint& tint) {
    CameraView view = std::exchange(view_, CameraView::Flat(screen_));
    Affine place = std::exchange(place_, {});
    Draw(texture, mesh, tint);
    view_ = view;
    place_ = place;
}

void DrawList::DrawRectangle(Rect place, Color color) {
    Draw(nullptr, Mesh::Quad(place), {color});
}

bool DrawList::IsUpright() const {
    return view_.IsFlat() && place_.X.x > 0 && place_.Y.y > 0 && std::abs(place_.X.y) < 1e-5f * place_.X.x &&
           std::abs(place_.Y.x) < 1e-5f * place_.Y.y;
}

float DrawList::PixelsPerUnit(Vector2 point) const {
    float size = std::max(place_.X.Length(), place_.Y.Length());
    return size * view_.PixelsPerUnit(place_.Point(point));
}

bool DrawList::PaintsTheSame(const Command& own, const DrawList& other, const Command& theirs) const {
    if (own.Texture != theirs.Texture || own.TextureVersion != theirs.TextureVersion ||
        own.Inside != theirs.Inside || own.IndexCount != theirs.IndexCount)
        return false;
    // The corners may have moved within their list.
    const std::uint32_t *index = &indices_[own.FirstIndex], *otherIndex = &other.indices_[theirs.FirstIndex];
    for (std::uint32_t i = 0; i < own.IndexCount; i++) {
        const Corner &corner = corners_[index[i]], &otherCorner = other.corners_[otherIndex[i]];
        if (std::memcmp(&corner, &otherCorner, sizeof(Corner)) != 0) return false;
    }
    return true;
}

std::size_t DrawList::SameBeginning(const DrawList& other) const {
    if (screen_ != other.screen_ || background_ != other.background_) return 0;
    std::size_t most = std::min(commands_.size(), other.commands_.size()), count = 0;
    while (count < most && PaintsTheSame(commands_[count], other, other.commands_[count])) count++;
    return count;
}

float DrawList::Coverage(std::size_t commandCount) const {
    float pixels = 0;
    for (const Command& command : std::span(commands_).first(commandCount)) {
        float painted = 0;
        for (std::uint32_t i = command.FirstIndex; i < command.FirstIndex + command.IndexCount; i += 3) {
            auto point = [&](std::uint32_t at) {
                Vector4 place = corners_[indices_[at]].Position;
                return Vector2{place.x, place.y} / std::max(place.w, 0.01f);
            };
            Vector2 side = point(i + 1) - point(i), other = point(i + 2) - point(i);
            // Both axes go from -1 to 1.
            painted += std::abs(side.x * other.y - side.y * other.x) / 8 * screen_.x * screen_.y;
        }
        const Clip& clip = command.Inside;
        pixels += std::min(painted, float(clip.Right - clip.Left) * float(clip.Top - clip.Bottom));
    }
    return pixels / (screen_.x * screen_.y);
}

void DrawList::Sort() {
    auto isBefore = [](const Command& a, const Command& b) {
        return a.Layer != b.Layer ? a.Layer < b.Layer : a.Depth > b.Depth;
    };
    if (std::is_sorted(commands_.begin(), commands_.end(), isBefore)) return;
    std::stable_sort(commands_.begin(), commands_.end(), isBefore);

    std::vector<std::uint32_t> indices;
    indices.reserve(indices_.size());
    std::vector<Command> commands;
    commands.reserve(commands_.size());
    for (Command& command : commands_) {
        auto begin = indices_.begin() + command.FirstIndex;
        command.FirstIndex = std::uint32_t(indices.size());
        indices.insert(indices.end(), begin, begin + command.IndexCount);
        bool isJoined = !commands.empty() && commands.back().Texture == command.Texture &&
                        commands.back().Inside == command.Inside;
        if (isJoined) {
            commands.back().IndexCount += command.IndexCount;
        } else {
            commands.push_back(std::move(command));
        }
    }
    indices_ = std::move(indices);
    commands_ = std::move(commands);
}

} // namespace platform
