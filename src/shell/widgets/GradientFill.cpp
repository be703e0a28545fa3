/*
 * Replaces the colour of each vertex by a blend that depends on its height within the mesh. The
 * earlier vertex colours are lost, not multiplied.
 */
#include "shell/widgets/GradientFill.h"

#include "platform/core/scene/Object.h"

#include <algorithm>

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&GradientFill::topColor>("topColor"),
    Field<&GradientFill::bottomColor>("bottomColor"),
};

} // namespace

const zub::MemberTable GradientFill::Members{"GradientFill", &Component::Members, members};

void GradientFill::Reshape(platform::Mesh& mesh) {
    if (!IsRunning() || mesh.Vertices.empty()) return;
    const auto isLower = [](const platform::Vertex& a, const platform::Vertex& b) {
        return a.Position.y < b.Position.y;
    };
    const auto [lowest, highest] = std::minmax_element(mesh.Vertices.begin(), mesh.Vertices.end(), isLower);
    const float bottom = lowest->Position.y, height = highest->Position.y - bottom;
    for (platform::Vertex& vertex : mesh.Vertices) {
        // With heights from 10 to 30, a vertex at 15 gets 0.25, a quarter of the way from
        // bottomColor to topColor. A flat mesh takes topColor, which avoids a division by zero.
        const float share = height > 0 ? (vertex.Position.y - bottom) / height : 1;
        vertex.Color = platform::Lerp(bottomColor, topColor, share);
    }
}

} // namespace quelt
