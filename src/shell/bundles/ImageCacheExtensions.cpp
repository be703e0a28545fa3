/*
 * Dresses card faces, on a renderer in the world or on an interface image, with textures and foils
 * from the image cache. For a renderer, the face goes into a fresh material, and a foil that
 * arrives later is checked against the numbers kept in waiting before it is laid on. For an image,
 * the foil is handed to the caller along with the card's id.
 */
#include "shell/bundles/ImageCacheExtensions.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/RawImage.h"
#include "platform/world/WorldRenderer.h"

#include <map>

namespace quelt {

using platform::Handle;
using platform::Material;
using platform::WorldRenderer;

namespace {

// The faces whose foil is still to come, each with the number of its request.
std::map<Handle<WorldRenderer>, int> waiting;
int lastRequest = 0;

int waitForFoil(const Handle<WorldRenderer>& renderer) {
    // Entries whose renderer is gone are dropped here, so the map does not grow with dead handles.
    std::erase_if(waiting, [](const auto& entry) { return !entry.first; });
    return waiting[renderer] = ++lastRequest;
}

} // namespace

void ImageCacheExtensions::SetCardFace(const ImageCachePtr& ic, const std::string& cardId, bool isFoiled,
                                       bool isZoomed, RoutineHost owner,
                                       platform::Handle<platform::WorldRenderer> r) {
    const auto face = isZoomed ? ic->GetCardFace(cardId) : ic->GetCardFace256(cardId);
    const auto show = [face, r](const Material& look) {
        // A copy, because SetTexture would otherwise write this card's face into the foil material
        // that the cache handed out.
        const auto material = std::make_shared<Material>(look);
        material->SetTexture(face);
        if (r) r->SetMaterial(material);
    };
    // Until the foil is there, the renderer may have got the face of another card.
    const int request = waitForFoil(r);
    // If card A got request 7 and card B then 8 on the same renderer, A's late foil finds 8 and is
    // dropped. A null foil falls back to the plain material.
    const auto showFoil = [=](const ImageCache::MaterialPtr& foil, bool) {
        if (r && waiting[r] == request) show(foil ? *foil : Material("Standard"));
    };
    if (isFoiled && ic->GetFoil(owner, cardId, isZoomed, showFoil)) return;
    show(Material("Standard"));
}

void ImageCacheExtensions::SetCardFaceUi(
    const ImageCachePtr& ic, const std::string& cardId, bool isFoiled, platform::RawImage& ri,
    RoutineHost owner, std::function<void(ImageCache::MaterialPtr, const std::string&)> onLoaded) {
    SetFoil(ri, nullptr);
    ri.Texture = ic->GetCardFace(cardId);
    if (!isFoiled) return;
    ic->GetFoil(owner, cardId, true,
                [=](const ImageCache::MaterialPtr& foil, bool) { CallIfSet(onLoaded, foil, cardId); });
}

void ImageCacheExtensions::SetPicture(platform::RawImage& ri, ImageCache::TexturePtr picture) {
    // Must come before the move, which leaves picture null.
    ri.Owner().SetActive(picture != nullptr);
    ri.Texture = std::move(picture);
}

void ImageCacheExtensions::SetFoil(platform::RawImage& ri, const ImageCache::MaterialPtr& foil) {
    ri.Material = foil;
}

} // namespace quelt
