#include "campaign/tutorial/view/InputTargetsController.h"

#include "foundation/Format.h"

#include <cctype>
#include <sstream>

namespace quelt {

namespace {

// "angel_of_light" is Angel Of Light.
std::string nameOf(const std::string& stringId) {
    std::string name, word;
    for (std::istringstream words(stringId); std::getline(words, word, '_');) {
        if (word.empty()) continue;
        word[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(word[0])));
        name += (name.empty() ? "" : " ") + word;
    }
    return name;
}

} // namespace

bool InputTargetsController::IsValid() const {
    const int count = static_cast<int>(Selected.size());
    return MinSelected <= count && count <= MaxSelected;
}

std::string InputTargetsController::DescribeSelection() const {
    if (Selected.empty()) return Description;
    if (Selected.size() == 1)
        return zub::Format("<b><#f3d85a>{0}</color></b> has been selected", nameOf(Selected[0]->StringId()));
    return zub::Format("You have selected {0} cards.", Selected.size());
}

void InputTargetsController::CreateScreen(IBbView& view, BbUiAllScreen& screen) const {
    InputTargetScreen box{.Title = Title, .Description = DescribeSelection(), .BoxPosition = PopupPosition};
    if (IsValid()) {
        box.PositiveButtonText = "Done";
        box.OnDone = [done = OnDone, selected = Selected] { done(selected); };
    }
    screen.Screen = std::move(box);
    for (const BbCardRef& card : Selectables)
        screen.CardInputs[card] = CardInputs::LeftClick(
            BbCardHighlight::Normal, [self = *this, card, &view] { self.SelectCard(card, view); });
    for (const BbCardRef& card : Selected)
        screen.CardInputs[card] = CardInputs::LeftClick(
            BbCardHighlight::Selected, [self = *this, card, &view] { self.UnselectCard(card, view); });
}

void InputTargetsController::Show(IBbView& view) const {
    BbUiAllScreen screen;
    CreateScreen(view, screen);
    view.SetScreen(screen);
}

void InputTargetsController::SelectCard(BbCardRef card, IBbView& view) const {
    if (MaxSelected == 0) return;
    InputTargetsController next = *this;
    if (static_cast<int>(Selected.size()) >= MaxSelected) next.Selected.erase(next.Selected.begin());
    next.Selected.push_back(card);
    next.Show(view);
}

void InputTargetsController::UnselectCard(BbCardRef card, IBbView& view) const {
    InputTargetsController next = *this;
    std::erase(next.Selected, card);
    next.Show(view);
}

} // namespace quelt
