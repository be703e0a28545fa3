/*
 * Builds the named shapes of the 3D world out of flat sides and answers questions about them. Find
 * makes a built-in shape when it is first asked for and hands the same one to everybody after
 * that, which is why it is const. Each side carries a mesh, a normal, the index of its material
 * and whether it shows from behind; MeshRenderer goes through them in list order. Bounds, VertexAt
 * and HitBy work on the vertices of all sides, in the shape's own space.
 */
#include "platform/world/Solid.h"

#include "foundation/Errors.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {

namespace {

constexpr int PlaneCells = 28;
// What one sees of a card from the side.
constexpr Color Paper{0.62f, 0.56f, 0.46f, 1};

// An upright plate with round corners. How far a corner is "across" grows from its rim to its middle, which
// makes the whole rim smooth.
Mesh plate(Vector2 size, float radius, float z, Color color, bool isMirrored = false) {
    // A fan around vertex 0, the middle. The radius must not exceed half of either size, or the
    // centers of the corners would cross over; at just half of both the plate is a circle.
    Mesh mesh;
    auto add = [&](Vector2 point, float across) {
        float u = point.x / size.x + 0.5f;
        mesh.Add({Vector3(point.x, point.y, z),
                  {isMirrored ? 1 - u : u, point.y / size.y + 0.5f},
                  color,
                  {across, 0.5f}});
    };
    // Large corners need more steps to look round.
    const int steps = radius > 0.2f ? 12 : 6;
    add({}, 0.5f);
    for (int corner = 0; corner < 4; corner++) {
        // The corners go round from upper right to upper left, lower left and lower right, each
        // starting a quarter turn later. The rim is thus one closed walk, and its straight edges
        // run from the last point of a corner to the first of the next.
        Vector2 center{(size.x / 2 - radius) * (corner == 0 || corner == 3 ? 1.f : -1.f),
                       (size.y / 2 - radius) * (corner < 2 ? 1.f : -1.f)};
        for (int step = 0; step <= steps; step++) {
            float angle = (float(corner) + float(step) / float(steps)) * std::numbers::pi_v<float> / 2;
            add(center + Vector2{std::cos(angle), std::sin(angle)} * radius, 0);
        }
    }
    int last = int(mesh.Vertices.size()) - 1;
    // The last triangle goes back to vertex 1 to close the rim. A card's plate has 4 * 7 = 28 rim
    // points and so 28 triangles.
    for (int i = 1; i <= last; i++) mesh.AddTriangle(0, i, i == last ? 1 : i + 1);
    return mesh;
}

// Thin things need no rim of their own: the far side in the colour of the edge looks out behind the near one.
Solid coinLike(Vector2 size, float radius, float thickness) {
    enum { Face, Back, Edge };
    float half = thickness / 2;
    // The soft corners of the pictures must not show it when one looks straight at them.
    float edgeRadius = std::min(radius * 1.6f, size.x / 2);
    Vector3 front{0, 0, -1}, behind{0, 0, 1};
    // In each pair the far plate comes before the near one, so that the near one is drawn over it.
    // Both have the normal of the side they are seen from, though the far one lies at the other
    // end. The back is mirrored so that its picture reads the right way from behind.
    return {{{plate(size, edgeRadius, half, Paper), front, Edge},
             {plate(size, radius, -half, White), front, Face},
             {plate(size, edgeRadius, -half, Paper), behind, Edge},
             {plate(size, radius, half, White, true), behind, Back}}};
}

// Many thin plates: each has a smooth rim, and together they look round from all sides that a table shows.
Solid column() {
    constexpr int plates = 24;
    Solid solid;
    // 25 plates from z = 0 to z = -1, the lowest first, as they must cover each other when seen
    // from the front. The shade rises from 0.45 at the foot over about 0.59 halfway to 1 at the
    // top.
    for (int i = 0; i <= plates; i++) {
        float height = float(i) / plates;
        Color shade = White * (0.45f + 0.55f * height * height);
        solid.Sides.push_back({plate({1, 1}, 0.5f, -height, shade.WithAlpha(1)), {0, 0, -1}});
    }
    return solid;
}

Solid quad() {
    return {{{Mesh::Quad({-0.5f, -0.5f, 1, 1}), {0, 0, -1}, 0, true}}};
}

// `up` is where the upper edge of the picture points.
Solid cells(Vector3 up, Vector3 normal) {
    Mesh mesh;
    for (int row = 0; row <= PlaneCells; row++) {
        for (int column = 0; column <= PlaneCells; column++) {
            Vector2 share{float(column) / PlaneCells, float(row) / PlaneCells};
            Vector3 place = Vector3(share.x - 0.5f, 0, 0) + up * (share.y - 0.5f);
            mesh.Add({place, share, White, share});
            // The first row and column only lay down points; each later point closes the cell
            // below and left of it. Point 30, in row 1 and column 1, gives the triangles 0, 1, 30
            // and 0, 30, 29.
            if (row == 0 || column == 0) continue;
            int corner = row * (PlaneCells + 1) + column;
            mesh.AddTriangle(corner - PlaneCells - 2, corner - PlaneCells - 1, corner);
            mesh.AddTriangle(corner - PlaneCells - 2, corner, corner - 1);
        }
    }
    return {{{mesh, normal, 0, true}}};
}

Solid box() {
    Solid solid;
    for (Vector3 normal : {Vector3(0, 0, -1), Vector3(0, 0, 1), Vector3(1, 0), Vector3(-1, 0), Vector3(0, 1),
                           Vector3(0, -1)}) {
        // Turns the quad's front, -z, towards the normal. The upward direction must not run along
        // the normal, so top and bottom take z instead of y.
        Quaternion turn = Quaternion::Facing(-normal, normal.y == 0 ? Vector3(0, 1) : Vector3(0, 0, 1));
        Mesh mesh = Mesh::Quad({-0.5f, -0.5f, 1, 1});
        // Moved half a unit to the front before the turn, so that each side ends up half a unit
        // from the middle of the box.
        for (Vertex& vertex : mesh.Vertices) vertex.Position = turn * (vertex.Position - Vector3(0, 0, 0.5f));
        solid.Sides.push_back({mesh, normal});
    }
    return solid;
}

struct NamedSolid {
    std::string_view Name;
    Solid (*Make)();
};

const NamedSolid builtIn[] = {
    {"Quad", quad},
    {"Plane",
     [] {
         return cells({0, 0, 1}, {0, 1, 0});
     }},
    {"Wall",
     [] {
         return cells({0, 1, 0}, {0, 0, -1});
     }},
    {"Card",
     [] {
         return coinLike({1, 1.4f}, 1 / 18.f, 0.012f);
     }},
    {"Coin",
     [] {
         return coinLike({1, 1}, 0.5f, 0.08f);
     }},
    {"Column", column},
    {"Box", box},
};

// The Möller-Trumbore test, which hits from either side. u and v are the weights of b and c, and
// the result is a multiple of the ray's direction. With a at 0, b at x = 1 and c at y = 1, a ray
// from (0.25, 0.25, -2) along +z gives u = v = 0.25 and distance 2.
std::optional<float> hitTriangle(const Ray& ray, Vector3 a, Vector3 b, Vector3 c) {
    Vector3 ab = b - a, ac = c - a;
    Vector3 across = Cross(ray.Direction, ac);
    float volume = Dot(ab, across);
    // The ray runs along the triangle, or the triangle has no area; dividing by this would give
    // nonsense.
    if (std::abs(volume) < 1e-12f) return std::nullopt;
    Vector3 from = ray.Origin - a;
    float u = Dot(from, across) / volume;
    Vector3 turned = Cross(from, ab);
    float v = Dot(ray.Direction, turned) / volume;
    float distance = Dot(ac, turned) / volume;
    if (u < 0 || v < 0 || u + v > 1 || distance < 0) return std::nullopt;
    return distance;
}

} // namespace

std::shared_ptr<const Solid> Solid::Find(std::string_view name) {
    static std::array<std::shared_ptr<const Solid>, std::size(builtIn)> made;
    for (std::size_t i = 0; i < made.size(); i++) {
        if (builtIn[i].Name != name) continue;
        if (!made[i]) made[i] = std::make_shared<const Solid>(builtIn[i].Make());
        return made[i];
    }
    throw zub::KeyNotFoundError("There is no mesh '" + std::string(name) + "'");
}

std::array<Vector3, 2> Solid::Bounds() const {
    if (Sides.empty()) return {};
    // Starts from a real vertex, not from 0, so that a shape away from the origin does not get a
    // box reaching back to it.
    Vector3 low = VertexAt(0).Position, high = low;
    for (const Side& side : Sides) {
        for (const Vertex& vertex : side.Shape.Vertices) {
            Vector3 p = vertex.Position;
            low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
            high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
        }
    }
    return {low, high};
}

// Counts through the sides as if their vertices were one list. In a card, with 29 vertices a side,
// index 30 is vertex 1 of the second side. A negative index matches nowhere and ends in the
// exception.
const Vertex& Solid::VertexAt(int index) const {
    auto left = std::size_t(std::max(index, 0));
    for (const Side& side : Sides) {
        if (index >= 0 && left < side.Shape.Vertices.size()) return side.Shape.Vertices[left];
        left -= side.Shape.Vertices.size();
    }
    throw zub::OutOfRangeError("index");
}

// Tries every triangle of every side, whichever way it faces, and keeps the nearest hit; nothing
// comes back when none is met.
std::optional<float> Solid::HitBy(const Ray& ray) const {
    std::optional<float> nearest;
    for (const Side& side : Sides) {
        const auto& [vertices, indices] = side.Shape;
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
            auto hit = hitTriangle(ray, vertices[indices[i]].Position, vertices[indices[i + 1]].Position,
                                   vertices[indices[i + 2]].Position);
            if (hit && (!nearest || *hit < *nearest)) nearest = hit;
        }
    }
    return nearest;
}

} // namespace platform
