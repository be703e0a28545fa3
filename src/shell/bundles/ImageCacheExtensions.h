#pragma once

#include "shell/bundles/ImageCache.h"

namespace platform {
class RawImage;
class WorldRenderer;
} // namespace platform

namespace quelt {

// Puts the faces of cards on what shows them.
class ImageCacheExtensions {
public:
    // On a card in the 3D world. A foil that is still to be loaded comes on later.
    static void SetCardFace(const ImageCachePtr& ic, const std::string& cardId, bool isFoiled, bool isZoomed,
                            RoutineHost owner, platform::Handle<platform::WorldRenderer> r);
    // On an image of the user interface, always the whole face. The foil goes to the callback, which lays it
    // over the face with SetFoil.
    static void
    SetCardFaceUi(const ImageCachePtr& ic, const std::string& cardId, bool isFoiled, platform::RawImage& ri,
                  RoutineHost owner,
                  std::function<void(ImageCache::MaterialPtr, const std::string& cardId)> onLoaded);
    // Hides the image when there is no picture; it would be a white area.
    static void SetPicture(platform::RawImage& ri, ImageCache::TexturePtr picture);
    // Null takes the foil off.
    static void SetFoil(platform::RawImage& ri, const ImageCache::MaterialPtr& foil);
};

} // namespace quelt
