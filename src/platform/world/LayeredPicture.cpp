/*
 * Reads the pictures of a comma-separated list, paints them over each other with cairo, and gives
 * the result to the WorldRenderer of the same object when it wakes. A missing picture throws
 * before the texture is set.
 */
#include "platform/world/LayeredPicture.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Textures.h"
#include "platform/world/WorldRenderer.h"

#include <cairo.h>

namespace platform {

using zub::Field;

namespace {

const zub::Member members[] = {Required(Field<&LayeredPicture::Layers>("layers"))};

} // namespace

const zub::MemberTable LayeredPicture::Members{"LayeredPicture", &Component::Members, members};

std::shared_ptr<Picture> LayeredPicture::Paint(std::string_view layers) {
    std::shared_ptr<Picture> all;
    for (std::string_view name : zub::Split(layers, ',')) {
        const std::shared_ptr<Picture> layer = Textures::ReadPicture(zub::Trim(name));
        if (!layer) throw zub::KeyNotFoundError("There is no picture " + std::string(name));
        if (all) {
            cairo_t* brush = cairo_create(all->Surface());
            // Must come before the source is set, because cairo ties a source to the scale in
            // force at that moment. A layer 512 wide on a first picture of 1024 is drawn twice as
            // wide.
            cairo_scale(brush, double(all->Width()) / layer->Width(),
                        double(all->Height()) / layer->Height());
            cairo_set_source_surface(brush, layer->Surface(), 0, 0);
            cairo_paint(brush);
            cairo_destroy(brush);
        } else {
            all = layer;
        }
    }
    return all;
}

void LayeredPicture::OnWake() {
    Owner().Need<WorldRenderer>().SetTexture(Texture::Of(Paint(Layers), TextureUse::Scaled));
}

} // namespace platform
