#include "platform/ui/RawImage.h"

#include "platform/core/scene/Object.h"
#include "platform/drawing/Textures.h"

namespace platform {

const zub::Member RawImage::members_[] = {zub::Field<&RawImage::Texture>("texture"),
                                          zub::Field<&RawImage::Material>("material"),
                                          Property<&RawImage::Uv, &RawImage::SetUv>("uvrect"),
                                          Property<&Graphic::Color, &Graphic::SetColor>("color")};
const zub::MemberTable RawImage::Members{"RawImage", &Graphic::Members, members_};

void RawImage::Draw(const DrawContext& context) {
    const Mesh mesh = Mesh::Quad(Box().LocalRect(), UvRect);
    DrawContext painted = context;
    TexturePtr texture = Texture, over;
    if (Material) {
        painted.Tint = Material->Look();
        painted.Tint.Color = painted.Tint.Color * context.Tint.Color;
        if (!texture) texture = Material->GetTexture();
        over = Material->GetTexture(platform::Material::Overlay);
    }
    DrawMesh(painted, texture, mesh);
    if (over) DrawMesh(painted, over, mesh);
    if (Overlay) DrawMesh(context, Overlay, mesh);
}

} // namespace platform
