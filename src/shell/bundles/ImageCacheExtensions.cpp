#include "shell/bundles/ImageCacheExtensions.h"

#include "platform/ui/RawImage.h"
#include "platform/world/WorldRenderer.h"

namespace quelt {

using platform::Material;

void ImageCacheExtensions::SetCardFace(const ImageCachePtr& ic, const std::string& cardId, bool isFoiled,
                                       bool isZoomed, RoutineHost owner,
                                       platform::Handle<platform::WorldRenderer> r) {
    const auto face = isZoomed ? ic->GetCardFace(cardId) : ic->GetCardFace256(cardId);
    const auto show = [face, r](const Material& look) {
        const auto material = std::make_shared<Material>(look);
        material->SetTexture(face);
        if (r) r->SetMaterial(material);
    };
    const auto showFoil = [show](const ImageCache::MaterialPtr& foil, bool) {
        show(foil ? *foil : Material("Standard"));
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

void ImageCacheExtensions::SetFoil(platform::RawImage& ri, const ImageCache::MaterialPtr& foil) {
    ri.Material = foil;
}

} // namespace quelt
