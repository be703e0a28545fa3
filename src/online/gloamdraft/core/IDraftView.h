#pragma once

#include "online/gloamdraft/core/DraftUiGameState.h"

#include <functional>
#include <optional>

namespace quelt {

// What the player can do now, and what there is to look at.
struct DraftInputData {
    // So many cards are to be picked; -1 while the opponent is waited for, 0 when there is nothing to do.
    int NumSelect = 0;
    // Takes the pick. Missing when there is none.
    std::function<void(const std::vector<std::string>& cards)> OnSelect;
    int NumDrafted = 0;
    // Show lists of cards.
    std::function<void()> OnPassClick, OnBurnClick, OnDraftedClick;
    DraftUiGameState GameState;
};

// The board of a draft. Moves and inputs are shown one after another; all else at once.
class IDraftView {
public:
    using Ids = std::vector<std::string>;
    using Action = std::function<void()>;

    virtual ~IDraftView() = default;

    // Shows what the player has picked (`isSend`), or his new hand.
    virtual void Animate(bool isSend, const Ids& cards) = 0;
    // Opens an input when everything before it has been shown. `background` runs in every frame while it
    // stands; `nextGame` is offered beside it. All three may be missing.
    virtual void StandardInput(std::optional<DraftInputData> input, Action background, Action nextGame) = 0;
    virtual void ShowCardList(const Ids& cards, const std::string& title) = 0;
    virtual void Init(const std::string& oppName) = 0;
    virtual void SetRound(const std::string& round) = 0;
    virtual void SetMissedTurns(int missedTurns) = 0;
    // Tells whether something is on its way to the server or back.
    virtual void SetNetActivityIndicator(std::function<bool()> indicator) = 0;
    // Leaving is giving up this draft, from now on.
    virtual void EnableConcede(int draftId) = 0;
    // Seconds from now; without any the clock is hidden.
    virtual void SetTimer(std::optional<float> timeLeft) = 0;
    // What the clock shows; none while it is hidden.
    virtual std::optional<float> Timer() const = 0;
    // The cards of a complete choice that has not been sent. Empty from the moment a pick is sent until the
    // next one opens.
    virtual Ids SelectedCards() const = 0;
    virtual void ShowDraftEndMessage(const std::string& message, Action onConfirm) = 0;
};

} // namespace quelt
