#include "campaign/tutorial/board/TutorialNarrator.h"

#include "platform/core/Bundle.h"
#include "shell/bundles/BundleHelper.h"

namespace quelt {

const zub::MemberTable TutorialNarrator::Members{"TutorialNarrator", &Narrator::Members, {}};

void TutorialNarrator::Play(int tutorialNumber, int clipNumber) {
    Narrator::Play(BundleHelper::GetTutorialNarratorBundleName(tutorialNumber, clipNumber));
}

void TutorialNarrator::LoadNarratorAudioClip(std::string clipId, OnClip onLoaded) {
    const std::string path = std::string(BundleHelper::TUTORIAL_NARRATOR_BUNDLE) + "/" + clipId;
    auto bytes = platform::Bundle::LoadAsset(path, platform::AssetType::Sound);
    onLoaded(bytes ? platform::SoundClip::Decode(clipId, std::move(*bytes)) : nullptr);
}

} // namespace quelt
