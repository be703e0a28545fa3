/*
 * Turns a mission number and a part of its text into the name of a recording and hands that to the
 * base narrator's queue. Initialize must come first, since the names are built from the campaign
 * id.
 */
#include "campaign/missions/CampaignNarrator.h"

#include "platform/core/Bundle.h"

namespace quelt {

const zub::MemberTable CampaignNarrator::Members{"CampaignNarrator", &Narrator::Members, {}};

void CampaignNarrator::Initialize(std::string id) {
    campaignId = std::move(id);
    Narrator::Initialize();
}

void CampaignNarrator::Play(int missionNumber, CampaignMissionPart part, float delay) {
    ClearQueue();
    PlayInQueue(missionNumber, part, delay);
}

void CampaignNarrator::PlayInQueue(int missionNumber, CampaignMissionPart part, float delay) {
    Narrator::PlayInQueue(BundleHelper::GetCampaignNarratorBundleName(campaignId, missionNumber, part),
                          delay);
}

void CampaignNarrator::LoadNarratorAudioClip(std::string clipId, OnClip onLoaded) {
    // What nobody has recorded is not read aloud.
    const std::string path = std::string(BundleHelper::NARRATOR_BUNDLE) + "/" + clipId;
    // A missing recording is answered with a null clip, so that the caller is told in either case.
    if (platform::Bundle::LoadAsset(path, platform::AssetType::Sound))
        Narrator::LoadNarratorAudioClip(std::move(clipId), std::move(onLoaded));
    else
        onLoaded(nullptr);
}

} // namespace quelt
