#pragma once

#include "online/gloamdraft/core/DraftStatus.h"
#include "online/gloamdraft/core/DraftUiGameState.h"

#include <functional>
#include <optional>
#include <variant>

// What a draft tells the board, whoever the opponent is and wherever he sits.
namespace quelt {

// What the player can do after a move.
enum class DraftUiInputMode : int {
    Null, // nothing
    Wait, // look at cards until the opponent has picked
    Send1,
    Send2 // pick so many cards
};

// A draft is shown from this state on.
struct DraftUiInitMove {
    std::string OppName;
    std::optional<float> TimeLeft; // seconds
    DraftUiGameState InitialGameState;
};

// A hand or a pick of the player.
struct DraftUiReceiveMove {
    GloamDraftMoveData Move;
    DraftUiGameState GameState; // after it
    std::optional<float> TimeLeft = {};
    DraftUiInputMode InputMode = DraftUiInputMode::Null;
    // Takes what the player picks next.
    std::function<void(const std::vector<std::string>& cards)> InputModeCallback = {};
};

struct DraftUiTimerMove {
    float TimeLeft = 0;
    // Offered while the opponent is waited for; may be missing.
    std::function<void()> NextGameAction = {};
    std::function<void(int missedTurns)> MissedTurnsAction = {};
    int MissedTurns = 0;
};

struct DraftUiEndGameMove {
    DraftStatus status = DraftStatus::InProgress;
};

// The draft can't go on like this, and must be loaded anew.
struct DraftReloadGameMove {
    std::function<void()> onReload;
    std::string errorMessage;
};

using DraftUiMove = std::variant<DraftUiInitMove, DraftUiReceiveMove, DraftUiTimerMove, DraftUiEndGameMove,
                                 DraftReloadGameMove>;

class IDraftUiModel {
public:
    virtual ~IDraftUiModel() = default;

    // What has happened next; none when there is nothing new.
    virtual std::optional<DraftUiMove> ReceiveMove() = 0;
    // The player's pick.
    virtual void SubmitMove(const std::vector<std::string>& cards) = 0;
};

} // namespace quelt
