#pragma once

#include "shell/bundles/AssetBundleCache.h"

namespace platform {
class Material;
class Texture;
} // namespace platform

namespace quelt {

// The art of the cards, for screens that show some. Each screen has its own; it goes with the owner's object.
// Faces come at once, foils when they are loaded.
class ImageCache : public IDisposable, public std::enable_shared_from_this<ImageCache> {
public:
    using TexturePtr = std::shared_ptr<platform::Texture>;
    using MaterialPtr = std::shared_ptr<platform::Material>;

    // Makes one and loads the faces into it. With blank cards it is handed over a second time, once their
    // pictures are there too; and they are loaded even when the faces have failed.
    static zub::Routine LoadAsync(RoutineHost owner,
                                  std::function<void(std::shared_ptr<ImageCache>)> onLoaded, OnFailure onFail,
                                  std::vector<std::string> blankCards = {});

    // The whole face by card id. Null when there is none.
    TexturePtr GetCardFace(std::string_view cardId) const;
    // The small one, or the whole one for players who want that.
    TexturePtr GetCardFace256(std::string_view cardId) const;
    // Reads the small faces of all cards in the background and keeps them, for screens that turn many pages.
    // What is asked for before its turn is clear for a moment. Whole faces would take too much memory.
    void KeepCardFaces256();
    // Call it once a frame: the graphics card gets the next of them that has been read.
    void SendKeptFace();
    // The face without name, numbers and texts.
    void GetBlankCardAssync(RoutineHost owner, std::string cardId,
                            std::function<void(TexturePtr)> OnEnd) const;
    // What the face is to look like on a foil card, for large or small cards. True when it was there already:
    // then the callback has run, with null if there is none. Its flag tells the same.
    bool GetFoil(RoutineHost owner, std::string foilId, bool isBig,
                 std::function<void(MaterialPtr, bool immediate)> onLoaded) const;
    // Ends when it is there or has failed: for those who want several, one after the other.
    zub::Routine GetFoilAsync(RoutineHost owner, std::string foilId,
                              std::function<void(MaterialPtr)> onSuccess, bool isBig = true) const;

    void Dispose() override;

private:
    BundleCachePtr cache_;
    BundleCachePtr foilsCache_;
    BundleCachePtr smallFoilsCache_;
    std::vector<TexturePtr> kept_;
    std::size_t sentCount_ = 0;
};

using ImageCachePtr = std::shared_ptr<ImageCache>;

} // namespace quelt
