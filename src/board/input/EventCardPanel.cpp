/*
 * Fills ready-made groups of text and button with the alternatives of a choice and turns a click
 * into the answer. InitPanel sets up the groups and then opens the board's answer gate; a click on
 * an alternative or on cancel must take that gate before anything is sent. The answer goes through
 * AnswerChoice, shared with EventCardPanel_New. The texture loader has to be set before InitPanel,
 * which calls it.
 */
#include "board/input/EventCardPanel.h"

#include "board/Battleboard.h"
#include "board/input/ButtonWithCostsManager.h"
#include "board/input/EventCardPanel_New.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using Panel = EventCardPanel;

const zub::Member members[] = {
    Field<&Panel::battleboard>("battleboard"),
    Required(Field<&Panel::cardSprite>("cardSprite")),
    Field<&Panel::groups>("groups"),
    Field<&Panel::descriptions>("descriptions"),
    Field<&Panel::selectButtons>("selectButtons"),
    Required(Field<&Panel::cancelButton>("cancelButton")),
    platform::Operation<&Panel::OnCancel>("OnCancel"),
};

} // namespace

const zub::MemberTable Panel::Members{"EventCardPanel", &PanelBase::Members, members};

void Panel::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void Panel::HideAllButtons() {
    for (const Object& group : groups) group->SetActive(false);
}

void Panel::InitPanel(ChoicePtr choice, ActionCardPtr card) {
    // Groups are reused: after a question with three alternatives, one with two would otherwise
    // still show the third.
    HideAllButtons();
    _actionCard = card;
    cancelButton->SetActive(bool(card));
    // The shortest list decides, so no index runs past any of them: 3 groups, 3 texts, 2 buttons
    // and 3 alternatives give 2.
    const std::size_t count =
        std::min({groups.size(), descriptions.size(), selectButtons.size(), choice->Choices.size()});
    for (std::size_t i = 0; i < count; ++i) InitGroup(i, choice->Choices[i], choice);
    cardSprite->Texture = loadCardImageAction(choice->SourceStringId);
    battleboard->Answers.Open(AnswerGate::Question::Prompt);
}

void Panel::InitGroup(std::size_t index, const QueltServerCore::ChoiceInfo& alternative,
                      const ChoicePtr& choice) {
    groups[index]->SetActive(true);
    ButtonWithCostsManager& button = *selectButtons[index];
    // The position among the alternatives is what gets sent as the answer.
    button.id = static_cast<int>(index);
    button.InitStatus(alternative.Costs, alternative.Available);
    FlexEvents::SetAction(button.button->Owner().Need<platform::Button>().OnClick,
                          [this, choice, id = button.id] { OnButtonClicked(choice, id); });
    platform::TextMesh& text = *descriptions[index];
    text.SetText(alternative.Description);
    // Measured after the text is set, so the row takes the height of this alternative and not of
    // the one before.
    groups[index]->Need<platform::LayoutElement>().PreferredHeight =
        text.Measure(platform::LayoutAxis::Height).Preferred;
}

void Panel::OnButtonClicked(const ChoicePtr& choice, int index) {
    // A click that does not get the gate is dropped before the panel hides or a move is made.
    if (!battleboard->Answers.Take()) return;
    HideInstantly();
    AnswerChoice(*battleboard, choice, _actionCard, index);
}

void Panel::OnCancel() {
    if (!battleboard->Answers.Take()) return;
    HideInstantly();
    battleboard->CancelPlayCardEffectMove(_actionCard);
}

} // namespace quelt
