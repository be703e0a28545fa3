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

    // Of the thing. All lengths are in its own units.
    Vector2 Size{1, 1.4f};
    // The table is a plane through this object, across its z axis; without one it is the plane z = 0.
    Handle<Object> Table;
    float Strength = 0.6f;
    // On the table: how far it is moved, and how far its edge is soft.
    Vector2 Offset{0, -0.08f};
    float Softness = 0.14f;

    // Above what a lifted thing hovers over, but below the thing itself and all that lies beside it.
    DrawGroup::Rank RankIn(const CameraView& view) const override;
    void Draw(DrawList& list, const WorldLight& light) override;

protected:
    bool IsBelowParent() const override { return true; }

private:
    // How the thing is placed above the table.
    struct Lift {
        Quaternion Table;
        Vector3 Normal;
        Vector3 Foot;
        float Height;
    };
    Lift LiftOfThing() const;
};

} // namespace platform
