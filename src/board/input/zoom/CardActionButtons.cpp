/*
 * Ties actions to buttons by position: the action at index i belongs to the button at index i.
 * Clear starts a new card, Add and AddPowers fill the buttons from the front, and Run takes the
 * index that was clicked. Only the actions are kept here, so the same list of buttons must be
 * passed each time.
 */
#include "board/input/zoom/CardActionButtons.h"

#include "board/Battleboard.h"
#include "board/input/ButtonWithCostsManager.h"
#include "foundation/CommonUtils.h"
#include "platform/core/scene/Object.h"
#include "shell/widgets/ButtonWithTextMesh.h"

namespace quelt {

void CardActionButtons::Clear(const Buttons& buttons) {
    actions_.clear();
    for (const auto& button : buttons) button->Owner().SetActive(false);
}

void CardActionButtons::Add(const Buttons& buttons, const std::string& text,
                            const std::vector<QueltServerCore::PowerCostEnum>& costs, Action action) {
    // Once the buttons are used up, further actions are dropped: with 3 buttons a fourth is
    // ignored. The check also keeps the index below in range.
    if (actions_.size() == buttons.size()) return;
    const auto& button = buttons[actions_.size()];
    button->Owner().SetActive(true);
    button->button->SetText(zub::CommonUtils::TextIconsMatcher(text));
    button->InitStatus(costs, true);
    button->InitCard("", nullptr);
    actions_.push_back(std::move(action));
}

void CardActionButtons::AddPowers(const Buttons& buttons, const ActionCardPtr& card,
                                  const platform::Handle<Battleboard>& board) {
    if (!card->CanUsePowers) return;
    // The id is copied into the action, so running it later does not depend on the list of powers.
    for (const QueltServerCore::PowerData& power : card->Powers)
        Add(buttons, power.Description, power.Costs,
            [card, board, id = power.Id] { board->PlayCardPower(card, id); });
}

void CardActionButtons::Run(int index) const {
    // With two actions, only 0 and 1 run something; -1 and 2 are ignored.
    if (index < 0 || index >= Count()) return;
    const Action action = actions_[static_cast<std::size_t>(index)]; // it may fill the panel anew
    action();
}

} // namespace quelt
