#pragma once

#include "platform/core/scene/Component.h"
#include "platform/drawing/CanvasGuest.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/drawing/Material.h"

namespace platform {

class WorldLight;

// The base of everything that shows something in the 3D world. Below a canvas it is a part of that instead,
// in its units: a card on the screen.
class WorldRenderer : public Component, public CanvasGuest {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The renderer's own copy of its material, made at the first call: changing it changes nothing else.
    std::shared_ptr<platform::Material> Material(int index = 0) { return materials_.Own(index); }
    // What others may show, too, until somebody asks for the renderer's own copy.
    void SetMaterial(std::shared_ptr<platform::Material> material, int index = 0) {
        materials_.Share(index, std::move(material));
    }
    const MaterialList& Materials() const { return materials_; }

    // In short for the first material.
    TexturePtr Texture() const { return materials_.At(0).GetTexture(); }
    void SetTexture(TexturePtr texture) { Material()->SetTexture(std::move(texture)); }
    platform::Color Color() const { return materials_.At(0).GetColor("_Color"); }
    void SetColor(platform::Color color) { Material()->SetColor("_Color", color); }

    // Lies over all things of a lower order, however far it is. Within a DrawGroup that one's order counts.
    int Order = 0;

    // Where it comes in the order of drawing in the 3D world.
    virtual DrawGroup::Rank RankIn(const CameraView& view) const {
        return DrawGroup::RankOf(Owner(), view, Order);
    }
    // Draws it through the view of the list, which has its order already.
    virtual void Draw(DrawList& list, const WorldLight& light) = 0;
    void DrawOnCanvas(DrawList& list, float alpha) override;

protected:
    // On canvases things are drawn in the order of the tree. True for what lies below the thing that its
    // parent shows nevertheless.
    virtual bool IsBelowParent() const { return false; }
    // Draws a mesh of the object's own space with one of the materials. `normal` points away from it, in the
    // same space.
    void DrawSurface(DrawList& list, const WorldLight& light, const Mesh& mesh, Vector3 normal,
                     int material = 0) const;

    // How a material is drawn now.
    Tint LookOf(int material) const;

    MaterialList materials_;

private:
    static const zub::Member rows[];

    void DrawFlat(DrawList& list, float alpha);

    // What a canvas leaves of it.
    float alpha_ = 1;
};

} // namespace platform
