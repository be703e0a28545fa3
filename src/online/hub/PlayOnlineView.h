#pragma once

#include "online/hub/IPlayOnlineView.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"

namespace platform {
class Button;
class Label;
class RawImage;
} // namespace platform

namespace quelt {

class BeginnerDeckSelectPopup;
class ChallengeDecisionPopup;
class HintPopup;
class InfoPopupV2TMP;
class QueueItemPopup;
class RectPaginator;
class ZubSound;

class PlayOnlineView : public platform::Component, public IPlayOnlineView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::RawImage> avatarImg;
    platform::Handle<platform::Button> refreshBtn;
    // A GameItemListManager, and what shows those of one page.
    platform::Handle<platform::Object> gameItemPrefab;
    platform::Handle<RectPaginator> paginator;
    platform::Handle<platform::Label> pageNumber;
    platform::Handle<ZubSound> actionNeededSound;
    platform::Handle<HintPopup> hintPopup;
    platform::Handle<ChallengeDecisionPopup> challengeDecisionPopup;
    platform::Handle<BeginnerDeckSelectPopup> beginnerDeckSelectPopup;
    platform::Handle<QueueItemPopup> queuePopup;
    platform::Handle<InfoPopupV2TMP> infoPopup;
    platform::Handle<platform::Object> loadingWheel;
    // What is seen while there are no games.
    platform::Handle<platform::Object> noGames, quickMatchGlow;
    // Seen until the store has been visited today.
    platform::Handle<platform::Object> storeGlow;
    platform::Handle<platform::Object> ArenaButtonGlow;
    platform::Handle<platform::Object> chestsButton;
    platform::Handle<platform::Label> chestsNumber;

    void SetOnApplicationUnpaused(Action action) override { OnApplicationUnpaused = std::move(action); }
    void PlayActionNeededSound() override;
    void ShowScreen(const PlayOnlineScreen& screen) override;
    void ToggleLoadingWheel(bool isShown) override;
    void ShowBeginnerDeckPopup(std::function<void(int deck)> onSelected) override;
    void ShowChallengePopup(Action accept, Action reject, PreviewSprite preview,
                            const std::string& sender) override;
    void ShowQueuePopup(Action leave) override;
    void ShowInfoPopup(PopupMessage message) override;
    void ShowFreeArenaGlow(bool isShown) override;
    void SetUpChestsButton(int chests) override;

    // Asks for a deck, or none, and queues for a game of any kind.
    void StartQuickMatch();
    void OpenNewGame();
    void OpenChallenge();
    void OpenLeaderboardsScreen();
    void OpenFoilsStoreScreen();
    void OpenChestsScreen();
    void OpenTournamentsScreen();
    void OpenQuestsScreen();
    void OpenArenaScreen();

protected:
    void OnWake() override;
    void OnResumed() override;

private:
    void ShowEmptiness(bool isShown);

    Action OnApplicationUnpaused;
    std::vector<platform::Handle<platform::Object>> rows_;
    // Keys find no rows of other pages.
    std::vector<platform::ControlLock> locks_;
};

} // namespace quelt
