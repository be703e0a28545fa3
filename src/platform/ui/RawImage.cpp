/*
 * Draws one quad over the object's rectangle, and with a Material up to three: the picture, its
 * overlay and its foil, in that order, each on top of the last.
 */
#include "platform/ui/RawImage.h"

#include "platform/core/scene/Object.h"
#include "platform/drawing/Shine.h"
#include "platform/drawing/Textures.h"

namespace platform {

const zub::Member RawImage::members_[] = {zub::Field<&RawImage::Texture>("texture"),
                                          zub::Field<&RawImage::Material>("material"),
                                          Property<&RawImage::Uv, &RawImage::SetUv>("uvrect"),
                                          Property<&Graphic::Color, &Graphic::SetColor>("color")};
const zub::MemberTable RawImage::Members{"RawImage", &Graphic::Members, members_};

void RawImage::Draw(const DrawContext& context) {
    const Mesh mesh = Mesh::Quad(Box().LocalRect(), UvRect);
    if (!Material) return DrawMesh(context, Texture, mesh);
    DrawContext painted = context;
    painted.Tint = Material->Look();
    // Look() has just replaced the whole tint, so the colour that came with the context is
    // multiplied in again, or it would be lost.
    painted.Tint.Color = painted.Tint.Color * context.Tint.Color;
    DrawMesh(painted, Texture ? Texture : Material->GetTexture(), mesh);
    if (const TexturePtr over = Material->GetTexture(platform::Material::Overlay))
        DrawMesh(painted, over, mesh);
    if (const TexturePtr foil = Material->Foil()) {
        // Only the colour is kept from the material's look; the foil is added to what lies beneath
        // instead of covering it.
        painted.Tint = {.Color = painted.Tint.Color, .IsAdditive = true};
        DrawMesh(painted, foil, ShineOver(mesh, Place().LocalToWorld(), context.List.View()));
    }
}

} // namespace platform
