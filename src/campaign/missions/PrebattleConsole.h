#pragma once

#include "campaign/core/CampaignState.h"
#include "client/ConsoleInput.h"

#include <functional>
#include <memory>

namespace quelt {

// What developers can type where the missions are shown.
class PrebattleConsole : public zub::diag::ConsoleInput {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Whoever starts the screen sets both.
    std::shared_ptr<QueltCampaignCore::ICampaignStorage> Storage;
    std::function<void()> ResetPrebattle; // shows the missions anew, as they are stored

    void Restart(const std::string& campaignId);
};

} // namespace quelt
