#pragma once

#include "campaign/core/CampaignState.h"
#include "platform/core/scene/Handle.h"
#include "platform/core/WebForm.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {
class Component;
}

namespace quelt {

class QueltNotificationsManager;

struct BaseCampaignSaveData {
    static constexpr int COUNT_LEVELS_TOTAL = 15;
    int MaxLevel = 0;
};

// What travels of a campaign.
struct CampaignSaveData {
    std::string Id;
    BaseCampaignSaveData Data;
};

// Keeps the highest levels on this device and on the game server the same: the higher one counts. Made for
// one synchronisation; its requests end with the owner.
class CampaignSynchronizator : public std::enable_shared_from_this<CampaignSynchronizator> {
public:
    static constexpr const char* IntermediateCampaign = "IntermediateCampaign";
    static constexpr const char* HardCampaign = "HardCampaign";
    static constexpr const char* Campaigns[] = {IntermediateCampaign, HardCampaign};

    // What came of it, as the player reads it.
    using Callback = std::function<void(bool isSuccess, const std::string& message)>;
    // Where the server knows a higher level, the player may be led there; not while he looks at a mission.
    enum class CurrentMission { Stays, Follows };
    // Shows the outcome in passing.
    static Callback TellIn(QueltNotificationsManager& manager);
    static void Synchronize(platform::Component& owner, CurrentMission currentMission, Callback callback);

    CampaignSynchronizator(platform::Component& owner, CurrentMission currentMission, Callback callback);

private:
    // None when the player has never saved.
    using Records = std::optional<std::vector<CampaignSaveData>>;

    void SendRestoreCampaignRequest();
    void OnRestoredCampaign(const Records& records);
    void SaveLocally(const std::string& campaignId, int level);
    void SendSaveRequest();
    platform::WebPairs GetForm() const;
    void Tell(bool isSuccess, const char* message) const;

    platform::Handle<platform::Component> owner_;
    CurrentMission currentMission_;
    Callback callback_;
    QueltCampaignCore::CampaignStorage storage_;
};

} // namespace quelt
