/*
 * Serves card faces, blank cards and foils out of three bundle caches. LoadAsync fills in the
 * caches, ties the object to its owner and preloads the face bundles, so that faces can then be
 * fetched without waiting. Foils are not preloaded: the first request for one goes through the
 * cache for its size. Blank cards come from the same cache as the faces, but are always fetched by
 * a routine.
 */
#include "shell/bundles/ImageCache.h"

#include "client/QueltPlayerPrefs.h"
#include "foundation/Logging.h"
#include "shell/bundles/AssetBundleCacheExtensions.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/BundlesFactory.h"

namespace quelt {

using platform::Material;
using platform::Texture;

namespace {

OnFailure logged(std::string message) {
    return [message] { zub::ZubLogger::LogError(message); };
}

} // namespace

zub::Routine ImageCache::LoadAsync(RoutineHost owner, std::function<void(ImageCachePtr)> onLoaded,
                                   OnFailure onFail, std::vector<std::string> blankCards) {
    const auto images = std::make_shared<ImageCache>();
    images->cache_ = BundlesFactory::CreateStreamingAssetsCache(*owner);
    images->foilsCache_ = BundlesFactory::CreateFoilCache(true);
    images->smallFoilsCache_ = BundlesFactory::CreateFoilCache(false);
    // Registered only once all three caches are set, since Dispose uses them without a check. The
    // first cache was already registered by its own factory method and is disposed twice, which
    // IDisposable allows.
    Disposer::DisposeOnDestroy(*owner, {images});

    // Holds a shared pointer to the images, and serves both rounds of loading, so the caller may
    // get the same object twice.
    const auto report = [=] { CallIfSet(onLoaded, images); };
    std::vector<std::string> bundles{BundleHelper::CARDFACES1024_BUNDLE, BundleHelper::CARDFACES256_BUNDLE};
    zub::Routine faces = images->cache_->PreloadBundlesAsync(owner, report, onFail, std::move(bundles));
    co_await faces;
    if (blankCards.empty()) co_return;
    bundles = BundleHelper::BlankCard_Bundle(std::move(blankCards));
    zub::Routine blanks = images->cache_->PreloadBundlesAsync(owner, report, onFail, std::move(bundles));
    co_await blanks;
}

ImageCache::TexturePtr ImageCache::GetCardFace(std::string_view cardId) const {
    // Null as long as the bundle is not in the cache, so asking too early gives no face instead of
    // an error.
    const BundlePtr faces = cache_->GetBundle(BundleHelper::CARDFACES1024_BUNDLE);
    return faces ? faces->LoadLargeTexture(std::string(cardId)) : nullptr;
}

ImageCache::TexturePtr ImageCache::GetCardFace256(std::string_view cardId) const {
    if (QueltPlayerPrefs::UseHdArt.Value()) return GetCardFace(cardId);
    const BundlePtr faces = cache_->GetBundle(BundleHelper::CARDFACES256_BUNDLE);
    return faces ? faces->LoadAsset<Texture>(cardId) : nullptr;
}

void ImageCache::KeepCardFaces256() {
    const BundlePtr faces = cache_->GetBundle(BundleHelper::CARDFACES256_BUNDLE);
    // With the large art switched on, GetCardFace256 does not touch the small faces, so keeping
    // them would be of no use.
    if (!faces || QueltPlayerPrefs::UseHdArt.Value()) return;
    for (const std::string& cardId : faces->GetAllAssetNames())
        kept_.push_back(faces->LoadLargeTexture(cardId));
}

void ImageCache::GetBlankCardAssync(RoutineHost owner, std::string cardId,
                                    std::function<void(TexturePtr)> OnEnd) const {
    // Started on the owner and not awaited, so this returns before the picture is there. A failure
    // is written to the log.
    owner->StartRoutine(AssetBundleCacheExtensions::LoadAssetAsync<Texture>(
        cache_, owner, BundleHelper::BlankCard_Bundle(cardId), BundleHelper::BLANK_CARD, std::move(OnEnd),
        logged("Cannot load " + cardId + " blank image bundle")));
}

bool ImageCache::GetFoil(RoutineHost owner, std::string foilId, bool isBig,
                         std::function<void(MaterialPtr, bool)> onLoaded) const {
    // The plain foil id goes in; the filter beneath the cache turns it into the name of the
    // bundle.
    return AssetBundleCacheExtensions::LoadAsset<Material>(
        isBig ? foilsCache_ : smallFoilsCache_, owner, foilId, BundleHelper::MATERIAL, std::move(onLoaded),
        logged("Cannot load " + foilId + " foil bunlde"));
}

zub::Routine ImageCache::GetFoilAsync(RoutineHost owner, std::string foilId,
                                      std::function<void(MaterialPtr)> onSuccess, bool isBig) const {
    return AssetBundleCacheExtensions::LoadAssetAsync<Material>(
        isBig ? foilsCache_ : smallFoilsCache_, owner, foilId, BundleHelper::MATERIAL, std::move(onSuccess),
        logged("Cannot load " + foilId + " foil bundle"));
}

void ImageCache::Dispose() {
    // The kept textures were read from a bundle in the first cache, so they are let go before that
    // cache is disposed.
    kept_.clear();
    smallFoilsCache_->Dispose();
    foilsCache_->Dispose();
    cache_->Dispose();
}

} // namespace quelt
