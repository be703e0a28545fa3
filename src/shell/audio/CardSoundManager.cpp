/*
 * Plays the sound of a card, found in the bundle of card sounds under the card's StringId.
 * PrepareAssets creates the cache and preloads the bundle, and PlayCardSound later reads from that
 * cache.
 */
#include "shell/audio/CardSoundManager.h"

#include "engine/CardData.h"
#include "shell/bundles/AssetBundle.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/BundlesFactory.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {platform::Required(Field<&CardSoundManager::audioSource>("audioSource")),
                               Field<&CardSoundManager::defaultClip>("defaultClip")};

} // namespace

const zub::MemberTable CardSoundManager::Members{"CardSoundManager", &Component::Members, members};

zub::Routine CardSoundManager::PrepareAssets() {
    streamingAssetsCache_ = BundlesFactory::CreateStreamingAssetsCache(*this);
    // The bundle can be counted on only after the caller has let this routine run to its end.
    return streamingAssetsCache_->PreloadBundlesAsync(*this, {}, {}, {BundleHelper::CARDS_SOUND_BUNDLE});
}

void CardSoundManager::PlayCardSound(const std::vector<QueltServerCore::CardData>& cards) {
    if (cards.empty()) return;
    // Without PrepareAssets there is no cache; the bundle stays null and the default clip is
    // played.
    const BundlePtr bundle =
        streamingAssetsCache_ ? streamingAssetsCache_->GetBundle(BundleHelper::CARDS_SOUND_BUNDLE) : nullptr;
    platform::SoundClipPtr clip;
    if (bundle) clip = bundle->LoadAsset<platform::SoundClip>(cards.front().StringId.Text());
    audioSource->PlayOnce(clip ? clip : defaultClip);
}

} // namespace quelt
