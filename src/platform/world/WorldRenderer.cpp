#include "platform/world/WorldRenderer.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/Shine.h"
#include "platform/world/Light.h"

namespace platform {

namespace {

// The materials are copied as a whole.
zub::Member notCopied(zub::Member member) {
    member.Copy = nullptr;
    return member;
}

// The light lies in the colours of the corners, and the picture is moved and scaled.
void prepare(Mesh& mesh, const Material& material, const WorldLight& light, const Affine& place,
             Vector3 normal) {
    Vector2 offset = material.TextureOffset(), scale = material.TextureScale();
    for (Vertex& vertex : mesh.Vertices) {
        if (material.IsLit()) vertex.Color = vertex.Color * light.At(place.Point(vertex.Position), normal);
        vertex.Uv = offset + vertex.Uv * scale;
    }
}

} // namespace

const zub::Member WorldRenderer::rows[] = {
    zub::Field<&WorldRenderer::Order>("order"),
    zub::Field<&WorldRenderer::materials_>("materials"),
    notCopied(Property<&WorldRenderer::Texture, &WorldRenderer::SetTexture>("texture")),
    notCopied(Property<&WorldRenderer::Color, &WorldRenderer::SetColor>("color")),
};
const zub::MemberTable WorldRenderer::Members{"WorldRenderer", &Component::Members, rows};

void WorldRenderer::DrawSurface(DrawList& list, const WorldLight& light, const Mesh& mesh, Vector3 normal,
                                int material) const {
    const platform::Material& look = materials_.At(material);
    const Affine& place = Place().LocalToWorld();
    // Kept, because every card needs one in every frame.
    static Mesh prepared;
    prepared = mesh;
    prepare(prepared, look, light, place, Place().Rotation() * normal);
    list.SetPlace(place);
    const Tint tint = LookOf(material);
    list.Draw(look.GetTexture(), prepared, tint);
    if (const TexturePtr overlay = look.GetTexture(Material::Overlay)) list.Draw(overlay, prepared, tint);
    if (const TexturePtr foil = look.Foil())
        list.Draw(foil, ShineOver(prepared, place, list.View()), {.Color = tint.Color, .IsAdditive = true});
}

Tint WorldRenderer::LookOf(int material) const {
    Tint tint = materials_.At(material).Look();
    tint.Color.a *= alpha_;
    return tint;
}

void WorldRenderer::DrawOnCanvas(DrawList& list, float alpha) {
    Handle<Object> parent = Owner().Parent();
    bool isDrawnAlready = IsBelowParent() && parent && parent->Get<WorldRenderer>();
    if (isDrawnAlready) return;
    for (const Handle<WorldRenderer>& part : Owner().OnChildren<WorldRenderer>())
        if (part->IsBelowParent()) part->DrawFlat(list, alpha);
    DrawFlat(list, alpha);
}

void WorldRenderer::DrawFlat(DrawList& list, float alpha) {
    if (!IsRunning()) return;
    alpha_ = alpha;
    // No lamp shines on canvases.
    Draw(list, WorldLight());
    alpha_ = 1;
}

} // namespace platform
