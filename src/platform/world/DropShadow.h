#pragma once

#include "platform/world/WorldRenderer.h"

namespace platform {

// The soft shadow that a flat thing throws on the table below it. The higher the thing is lifted, the wider,
// softer and fainter the shadow gets. It belongs to an object of its own below the thing's, so that they do
// not share their pictures' attributes:
//
//     <Object name="Card"><MeshRenderer mesh="Card"/><Object name="Shadow"><DropShadow/></Object></Object>
class DropShadow : public WorldRenderer {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Of the thing.
    Vector2 Size{1, 1.4f};
    // The table is a plane through this object, across its z axis; without one it is the plane z = 0.
    Handle<Object> Table;
    float Strength = 0.6f;
    // On the table: how far it is moved, and how far its edge is soft.
    Vector2 Offset{0, -0.08f};
    float Softness = 0.14f;

    void Draw(DrawList& list, const WorldLight& light) override;
};

} // namespace platform
