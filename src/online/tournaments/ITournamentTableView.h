#pragma once

#include "foundation/ValueTypes.h"
#include "shell/popups/PopupMessage.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace quelt {

enum class TournamentTableEntryColor : int { Golden, Bluish, Transparent };
zub::EnumNames NamesOf(TournamentTableEntryColor);

// A player's row in the standings.
struct TournamentTableEntryVM {
    std::string Name, CurrentRank, Points, GameWonAsFirstPlayer, ByesNumber, OpponentPoints, SecondsLeft;
    TournamentTableEntryColor Color = TournamentTableEntryColor::Transparent;
    // The player's own.
    bool IsMine = false;
    std::function<void()> OnCopyDeckClick;
};

// All that the screen of a tournament shows at one time.
struct TournamentTableVM {
    using Action = std::function<void()>;

    bool IsLoading = false;
    bool IsScreenContentVisible = false;
    bool IsRegisterButtonActive = false;
    std::string RegisterButtonText;
    // The player takes part, so the button is his way out.
    bool IsRegistered = false;
    std::string TournamentName;
    // Of the server to this player.
    std::string UserMessage;
    // What it waits for, or that it runs or has ended.
    std::string TournamentDate;
    Action OnRegisterClick, OnRefreshClick, OnRoundsInfoClick, OnTournamentInfoClick;
    bool IsRoundsButtonEnable = false;
    bool IsCopyDeckAvailable = false;
    std::vector<TournamentTableEntryVM> Entries;
};

// Two players of a round, or one alone.
struct TournamentGameVM {
    struct Player {
        std::string Nickname;
        // Missing while the game is undecided.
        std::optional<bool> IsWinner;
    };

    Player Player1, Player2;
    std::string GameStatus;
    // Missing when the game is not the player's own, or does not run.
    std::function<void()> OnClick;
};

struct RoundInfoPopupPage {
    virtual ~RoundInfoPopupPage() = default;

    std::string Header, AdditionalHeader;
};

struct RoundInfoPage : RoundInfoPopupPage {
    bool IsEnded = false;
    std::vector<TournamentGameVM> Games;
};

struct WinnerRoundPopupPage : RoundInfoPopupPage {
    std::string WinnerUsername, WinnerAvatar;
};

struct RoundsPopupData {
    // -1 without pages.
    int StartPageIdx = -1;
    std::vector<std::shared_ptr<const RoundInfoPopupPage>> Pages;
};

// What the screen of a tournament can show.
class ITournamentTableView {
public:
    virtual ~ITournamentTableView() = default;
    virtual void Setup(const TournamentTableVM& model) = 0;
    // Rich text.
    virtual void ShowInfoPopup(PopupMessage message) = 0;
    // In the place of the standings until it is closed.
    virtual void OpenRoundsInfoPopup(const RoundsPopupData& data) = 0;
    virtual void OpenTournamentInfoPopup(const std::string& info) = 0;
    virtual void UpdateTournamentDate(const std::string& text) = 0;
};

} // namespace quelt
