/*
 * Holds what all graphics share: the sinking of a pressed control, the graphic's own part of the
 * tint, and the last step of drawing, in which the mesh effects of the object reshape the
 * triangles before they go to the draw list.
 */
#include "platform/ui/Graphic.h"

#include "platform/core/scene/Object.h"

namespace platform {

namespace {

// Units, downwards.
constexpr float SinkWhenPressed = 1.5f;

constexpr zub::EnumName stateNames[] = {{"Normal", 0}, {"Highlighted", 1}, {"Pressed", 2}, {"Disabled", 3}};

const zub::Member members[] = {zub::Field<&Graphic::BlocksPointer>("blockspointer"),
                               zub::Field<&Graphic::Grey>("grey"),
                               zub::Field<&Graphic::IsAdditive>("additive")};

} // namespace

std::span<const zub::EnumName> NamesOf(ControlState) {
    return stateNames;
}

const zub::MemberTable Graphic::Members{"Graphic", &Component::Members, members};

void Graphic::ShowState(ControlState state, float seconds) {
    float goal = state == ControlState::Pressed ? -SinkWhenPressed : 0;
    // Only a changed goal is passed on. Going from Normal to Highlighted keeps the goal 0 and
    // leaves a running glide alone.
    if (goal != sink_.Goal()) sink_.GoTo(goal, seconds);
}

Tint Graphic::OwnTint() const {
    return {.Color = BaseTint() * tint_.Now(), .Grey = Grey, .IsAdditive = IsAdditive};
}

void Graphic::DrawMesh(const DrawContext& context, const TexturePtr& texture, Mesh mesh) const {
    // The mesh is a copy, so effects can change it freely; each one gets the result of those
    // before it.
    for (const Handle<MeshEffect>& effect : Owner().GetAll<MeshEffect>()) effect->Reshape(mesh);
    context.List.Draw(texture, mesh, context.Tint);
}

} // namespace platform
