#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

namespace quelt {

// One mission as the player reads it.
struct CampaignStepInfo {
    // "6:The Drowned Mill"
    std::string Name;
    // The short story and the long one.
    std::string Writeup, Narration;
    // The scene behind it.
    std::string Image;
    int NumberOfRestarts = 0;
    int Level = 0;
    // Its place on the map is shifted by so much.
    int Offset = 0;
    bool IsLocked = false;
    std::string Tip;
};

// The mission screen, as the campaign's controller sees it. Actions that are missing are not offered.
class ITutorialCampaignPrebattleView {
public:
    using Action = std::function<void()>;
    // The mission before, the current one, and the next; at the ends of a campaign one is missing.
    using Infos = std::array<std::optional<CampaignStepInfo>, 3>;

    virtual ~ITutorialCampaignPrebattleView() = default;
    virtual void ShowLoss() = 0;
    // The campaign is won. `onOpen` follows once its last page is there.
    virtual void ShowWin(Action onOpen, std::string story) = 0;
    virtual void ShowMission(const Infos& infos, Action startBattle, Action prev, Action next) = 0;
    virtual void ShowPopup(std::string text) = 0;
    // The player has won this card. `callback` follows when he has seen it.
    virtual void UpgradeCard(std::string cardId, Action callback) = 0;
    virtual void ShowNextMission(Action onClick, std::string buttonText, std::string headerText,
                                 std::string popupText, std::string cutsceneName, int missionNumber) = 0;
    // `start` follows once this screen can be left.
    virtual void PushBattleBoard(Action start) = 0;
    virtual void SyncCampaign() = 0;
};

} // namespace quelt
