#pragma once

#include "online/gloamdraft/core/IDraftUiModel.h"
#include "online/gloamdraft/core/IDraftView.h"

namespace quelt {

// Shows on a board what a draft tells, and gives it the player's picks. It knows nothing of where the
// opponent sits. The board calls back as long as it stands, so this must outlive it.
class DraftController {
public:
    using Ids = IDraftView::Ids;
    using Action = IDraftView::Action;

    // The end action runs when the draft tells of its end; it may be missing.
    DraftController(IDraftView& view, IDraftUiModel& model, Action endAction = {})
        : view_(view), model_(model), endAction_(std::move(endAction)) {}
    DraftController(const DraftController&) = delete;

    void Start() { ReceiveMove(); }
    // The opponent is waited for, with the way to the next game beside it.
    void WaitForInput(const DraftUiGameState& state, const Action& nextGame);

private:
    // In every frame while an input stands.
    void ReceiveMove();

    void Show(const DraftUiInitMove& move);
    void Show(const DraftUiReceiveMove& move);
    void Show(const DraftUiTimerMove& move);
    void Show(const DraftUiEndGameMove& move);
    void Show(const DraftReloadGameMove& move);

    void SetupTimer(std::optional<float> timeLeft);
    void SetupInputMode(const DraftUiReceiveMove& move);
    // Opens an input for so many cards, -1 for waiting.
    void StandardInput(int numSelect, const Action& nextGame = {});
    // Nothing can be done but to listen on.
    void NullInputReceive();
    void Submit(const Ids& cards);
    // Sends what has been chosen, if that is complete.
    void EndPick();

    IDraftView& view_;
    IDraftUiModel& model_;
    Action endAction_;
    DraftUiInputMode inputMode_ = DraftUiInputMode::Null;
    DraftUiGameState state_;
    // Takes the pick for the hand that is open. Gone once there is one: each hand gets one pick, whatever the
    // player clicks and the clock says.
    std::function<void(const Ids&)> onPick_;
};

} // namespace quelt
