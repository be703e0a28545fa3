#pragma once

#include "platform/core/scene/Component.h"

#include <functional>

namespace quelt {

class CampaignButton;

// Where the player chooses one of the two campaigns.
class CampaignSelectScreen : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<CampaignButton> normalModeButton, hardModeButton;
    platform::Handle<platform::Object> loadingWheel;

    // In place of so many screens. Whoever comes then has his progress fetched first.
    static void Open(int screensToPop);
    // Shows how far the player has come.
    void OnScreenLoaded();
    void OpenNormalCampaign();
    void OpenHardCampaign();

private:
    void Synchronize(const std::function<void()>& onEnd);
};

} // namespace quelt
