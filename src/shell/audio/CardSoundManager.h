#pragma once

#include "platform/sound/SoundSource.h"
#include "shell/bundles/AssetBundleCache.h"

namespace QueltServerCore {
struct CardData;
}

namespace quelt {

// Gives the cards on the board their voices.
class CardSoundManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::SoundSource> audioSource;
    // For cards without a sound of their own.
    platform::SoundClipPtr defaultClip;

    zub::Routine PrepareAssets();
    // The sound of the first card.
    void PlayCardSound(const std::vector<QueltServerCore::CardData>& cards);

private:
    BundleCachePtr streamingAssetsCache_;
};

} // namespace quelt
