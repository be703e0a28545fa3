/*
 * Draws those sides of a Solid that the camera can see, and keeps the shape together with its
 * name.
 */
#include "platform/world/MeshRenderer.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"

namespace platform {

namespace {

// Copies also get what code has built.
zub::Member meshMember() {
    zub::Member member = Property<&MeshRenderer::MeshName, &MeshRenderer::SetMeshName>("mesh");
    member.Copy = [](zub::Bindable& to, const zub::Bindable& from) {
        static_cast<MeshRenderer&>(to).SetShapeOf(static_cast<const MeshRenderer&>(from));
    };
    return member;
}

const zub::Member members[] = {meshMember()};

} // namespace

const zub::MemberTable MeshRenderer::Members{"MeshRenderer", &WorldRenderer::Members, members};

void MeshRenderer::SetMeshName(std::string name) {
    // Comes first because Find throws for an unknown name; the old shape and name then both stay.
    solid_ = Solid::Find(name);
    meshName_ = std::move(name);
}

void MeshRenderer::SetShapeOf(const MeshRenderer& other) {
    solid_ = other.solid_;
    meshName_ = other.meshName_;
}

void MeshRenderer::Draw(DrawList& list, const WorldLight& light) {
    Vector3 viewer = Place().ToLocal(list.View().Position());
    for (const Solid::Side& side : solid_->Sides) {
        // Takes the side as flat, so one vertex will do. A viewer at z = -5 and a side at z = -0.5
        // facing -z give -4.5 * -1 = 4.5, which is in front.
        bool isInFront = Dot(viewer - side.Shape.Vertices.front().Position, side.Normal) > 0;
        if (!isInFront && !side.IsTwoSided) continue;
        DrawSurface(list, light, side.Shape, isInFront ? side.Normal : -side.Normal, side.Material);
    }
}

} // namespace platform
