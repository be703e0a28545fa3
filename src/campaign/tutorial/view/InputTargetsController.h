#pragma once

#include "campaign/tutorial/view/BbUiAllScreen.h"

namespace quelt {

// Lets the player choose some of a few cards. It never changes: each click makes another one, which shows
// itself.
struct InputTargetsController {
    std::string Title;
    // Seen until a card is selected.
    std::string Description;
    int MinSelected = 0;
    int MaxSelected = 0;
    BbCards Selectables;
    // In the order of the clicks.
    BbCards Selected;
    std::function<void(const BbCards& selected)> OnDone;
    InputTargetPosition PopupPosition = InputTargetPosition::Bottom;

    bool IsValid() const;
    // Adds the question and the clicks on cards to a screen.
    void CreateScreen(IBbView& view, BbUiAllScreen& screen) const;
    void Show(IBbView& view) const;
    // One too many takes the place of the oldest.
    void SelectCard(BbCardRef card, IBbView& view) const;
    void UnselectCard(BbCardRef card, IBbView& view) const;

private:
    std::string DescribeSelection() const;
};

} // namespace quelt
