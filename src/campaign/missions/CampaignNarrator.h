#pragma once

#include "shell/audio/Narrator.h"
#include "shell/bundles/BundleHelper.h"

namespace quelt {

// Reads the missions of one campaign aloud, as far as there are recordings.
class CampaignNarrator : public Narrator {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void Initialize(std::string campaignId);
    // Only this part, whatever else was to be said.
    void Play(int missionNumber, CampaignMissionPart part, float delay);
    void PlayInQueue(int missionNumber, CampaignMissionPart part, float delay);

protected:
    void LoadNarratorAudioClip(std::string clipId, OnClip onLoaded) override;

private:
    std::string campaignId;
};

} // namespace quelt
