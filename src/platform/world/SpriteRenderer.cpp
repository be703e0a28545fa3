#include "platform/world/SpriteRenderer.h"

#include "platform/core/scene/Object.h"

namespace platform {

namespace {

std::shared_ptr<Material> unlit() {
    static const auto material = std::make_shared<Material>("UI/Default");
    return material;
}

const zub::Member spriteMembers[] = {zub::Field<&SpriteRenderer::PixelsPerUnit>("pixelsperunit"),
                                     zub::Field<&SpriteRenderer::Size>("size")};
const zub::Member lineMembers[] = {
    zub::Field<&LineRenderer::From>("from"), zub::Field<&LineRenderer::To>("to"),
    zub::Field<&LineRenderer::Width>("width"), zub::Field<&LineRenderer::FromColor>("fromcolor"),
    zub::Field<&LineRenderer::ToColor>("tocolor")};

} // namespace

const zub::MemberTable SpriteRenderer::Members{"SpriteRenderer", &WorldRenderer::Members, spriteMembers};
const zub::MemberTable LineRenderer::Members{"LineRenderer", &WorldRenderer::Members, lineMembers};

SpriteRenderer::SpriteRenderer() {
    SetMaterial(unlit());
}

Vector2 SpriteRenderer::ShownSize() const {
    TexturePtr picture = Texture();
    Vector2 pixels = picture ? Vector2{float(picture->Width()), float(picture->Height())} : Vector2{1, 1};
    if (Size.x > 0 && Size.y > 0) return Size;
    if (Size.x > 0) return {Size.x, Size.x * pixels.y / pixels.x};
    if (Size.y > 0) return {Size.y * pixels.x / pixels.y, Size.y};
    return pixels / PixelsPerUnit;
}

void SpriteRenderer::Draw(DrawList& list, const WorldLight& light) {
    Vector2 size = ShownSize();
    DrawSurface(list, light, Mesh::Quad({-size.x / 2, -size.y / 2, size.x, size.y}), {0, 0, -1});
}

LineRenderer::LineRenderer() {
    SetMaterial(unlit());
}

void LineRenderer::Draw(DrawList& list, const WorldLight& light) {
    Vector3 middle = (From + To) / 2;
    Vector3 view = middle - Place().ToLocal(list.View().Position());
    DrawSurface(list, light, Mesh::Line(From, To, Width, FromColor, ToColor, view), {0, 0, -1});
}

} // namespace platform
