#pragma once

#include "shell/popups/PopupMessage.h"

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace quelt {

// Whose side something belongs to.
enum class DisplayOption : int { None, Mine, Opp };
enum class MatchResult : int { None, Won, Lost };
// Of a row's picture.
enum class ColorOption : int { Default, Won, Lost, OppChallenge };
enum class PreviewSprite : int { Beginner, Constructed, DraftProgress, DraftGame, R30 };

// One row of the list of games.
struct GameViewItem {
    DisplayOption ArenaDisplay = DisplayOption::None;
    DisplayOption RtDisplay = DisplayOption::None;
    // Whose turn it is, and in which words that is told.
    std::pair<DisplayOption, std::string> TurnDisplay;
    quelt::ColorOption ColorOption = quelt::ColorOption::Default;
    quelt::MatchResult MatchResult = quelt::MatchResult::None;
    quelt::PreviewSprite PreviewSprite = quelt::PreviewSprite::Beginner;
    bool IsInteractable = false;
    // Still looking for an opponent.
    bool IsWaiting = false;
    std::string GameTitle;
    std::string OppName;
    // Whose clock is shown, and the seconds left on it.
    std::pair<DisplayOption, double> TimeDisplay;
    std::function<void()> OnClick;
};

struct PlayOnlineScreen {
    std::vector<GameViewItem> GameItems;
    // Of the refresh button.
    std::function<void()> ResetAction;
};

// What the hub can show.
class IPlayOnlineView {
public:
    using Action = std::function<void()>;

    virtual ~IPlayOnlineView() = default;

    // Runs whenever the player comes back to the minimised game.
    virtual void SetOnApplicationUnpaused(Action action) = 0;
    virtual void PlayActionNeededSound() = 0;
    virtual void ShowScreen(const PlayOnlineScreen& screen) = 0;
    virtual void ToggleLoadingWheel(bool isShown) = 0;
    virtual void ShowBeginnerDeckPopup(std::function<void(int deck)> onSelected) = 0;
    virtual void ShowChallengePopup(Action accept, Action reject, PreviewSprite preview,
                                    const std::string& sender) = 0;
    virtual void ShowQueuePopup(Action leave) = 0;
    // Rich text.
    virtual void ShowInfoPopup(PopupMessage message) = 0;
    virtual void ShowFreeArenaGlow(bool isShown) = 0;
    // The number of chests that wait; without any there is no way to them.
    virtual void SetUpChestsButton(int chests) = 0;
};

} // namespace quelt
