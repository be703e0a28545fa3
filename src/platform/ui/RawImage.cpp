#include "platform/ui/RawImage.h"

#include "platform/core/scene/Object.h"
#include "platform/drawing/Textures.h"

namespace platform {

const zub::Member RawImage::members_[] = {zub::Field<&RawImage::Texture>("texture"),
                                          Property<&RawImage::Uv, &RawImage::SetUv>("uvrect"),
                                          Property<&Graphic::Color, &Graphic::SetColor>("color")};
const zub::MemberTable RawImage::Members{"RawImage", &Graphic::Members, members_};

void RawImage::Draw(const DrawContext& context) {
    DrawMesh(context, Texture, Mesh::Quad(Box().LocalRect(), UvRect));
    if (Overlay) DrawMesh(context, Overlay, Mesh::Quad(Box().LocalRect(), UvRect));
}

} // namespace platform
