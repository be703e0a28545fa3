#pragma once

#include "platform/world/Solid.h"
#include "platform/world/WorldRenderer.h"

namespace platform {

// Shows a solid thing: a card, a table, or what code has built.
//
//     <MeshRenderer mesh="Card" texture="cardfaces256/gorm"/>
class MeshRenderer : public WorldRenderer {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    const std::string& MeshName() const { return meshName_; }
    // One of those that Solid::Find knows.
    void SetMeshName(std::string name);
    const Solid& Shape() const { return *solid_; }
    void SetShape(std::shared_ptr<const Solid> solid) { solid_ = std::move(solid); }
    void SetShapeOf(const MeshRenderer& other);

    void Draw(DrawList& list, const WorldLight& light) override;

private:
    std::string meshName_ = "Quad";
    std::shared_ptr<const Solid> solid_ = Solid::Find("Quad");
};

} // namespace platform
