#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

class CampaignNarrator;
class CampaignPrebattleView;
class InfoPopupV2TMP;

// The way to the missions of a campaign.
class CampaignPreBattleStartPoint : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<CampaignPrebattleView> view;
    platform::Handle<InfoPopupV2TMP> infoPopup;
    platform::Handle<CampaignNarrator> campaignNarrator;

    static void Open(std::string campaignId);
    // Goes on where the player has left the campaign. Runs anew whenever he comes back to the screen.
    void StartScreen(std::string campaignId);
};

} // namespace quelt
