/*
 * Builds a window of choices line by line and turns a click into a game move or into an input for
 * the card being played. Reset comes first, since it clears the old lines and sets whether the
 * prompt can be cancelled, which decides both the window's height and the route that Send takes.
 * The Add methods then each make one line with its buttons through AddLine and AddButtonTo.
 * PopupOpened opens the answer gate, and each click has to take the answer from it before anything
 * is sent.
 */
#include "board/input/ChoiceEffectsPopup.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/input/ButtonWithCostsManager.h"
#include "board/input/ChoiceEffectButton.h"
#include "engine/GameMove.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Input.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>

using platform::Required;
using namespace QueltServerCore;
using zub::Field;

namespace quelt {

namespace {

using Popup = ChoiceEffectsPopup;

constexpr float LineHeight = 80;
// Of the button that takes a card back, with the space above it.
constexpr float CancelHeight = 44;

} // namespace

const zub::Member Popup::members_[] = {
    Field<&Popup::battleboard>("battleboard"),
    Required(Field<&Popup::standartChoiceButtonPrefab>("standartChoiceButtonPrefab")),
    Required(Field<&Popup::cancelBtnPrefab>("cancelBtnPrefab")),
    Required(Field<&Popup::horisontalChoiceHolderPrefab>("horisontalChoiceHolderPrefab")),
    Required(Field<&Popup::buttonsHolder>("buttonsHolder")),
    Field<&Popup::baseHeight>("baseHeight"),
    Field<&Popup::maxHeight>("maxHeight"),
    Required(Field<&Popup::window>("window")),
    Required(Field<&Popup::cancelBtn>("cancelBtn")),
    Field<&Popup::title>("title"),
};
const zub::MemberTable Popup::Members{"ChoiceEffectsPopup", &PopupBase::Members, Popup::members_};

void Popup::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

// It keeps the keys, and its own button takes Escape where there is something to cancel.
void Popup::OnFrame() {
    if (!Cancelable && platform::Input::KeysFor(Owner()).WentDown(platform::Key::Escape))
        battleboard->uiController->Escape();
}

void Popup::PopupOpened() {
    PopupBase::PopupOpened();
    battleboard->Answers.Open(AnswerGate::Question::Prompt);
}

// When cancelable is true, a card is needed too, because Send writes to it.
void Popup::Reset(bool cancelable, ActionCardPtr card) {
    Cancelable = cancelable;
    ActionCard = std::move(card);
    cancelBtn->Owner().SetActive(cancelable);
    // The list is emptied before the loop runs, so the next AddLine counts from one. A line may
    // already be gone, hence the test.
    for (const Object& line : std::exchange(_linesObjectsList, {}))
        if (line) line->Destroy();
}

Popup::Object Popup::AddLine(const std::string& sourceName) {
    const Object line = platform::Copy(horisontalChoiceHolderPrefab, buttonsHolder);
    line->SetActive(true);
    _linesObjectsList.push_back(line);
    const auto lines = static_cast<float>(_linesObjectsList.size());
    // A single effect has nothing to come before.
    if (title) title->SetText(lines > 1 ? "What comes first?" : sourceName);
    // Grows with each line up to maxHeight. With the default sizes, one cancelable line gives 60 +
    // 80 = 140, two lines without cancel give 60 - 44 + 160 = 176, and five cancelable lines would
    // give 460 and are held at 450.
    const float height = baseHeight - (Cancelable ? 0 : CancelHeight) + LineHeight * lines;
    window->Box().SetSize({window->Box().Size().x, std::min(maxHeight, height)});
    return line;
}

platform::Handle<ButtonWithCostsManager> Popup::AddButtonTo(const Object& line, const Line& content,
                                                            Answer answer, bool isSkip) {
    const Object object = platform::Copy(isSkip ? cancelBtnPrefab : standartChoiceButtonPrefab, line);
    object->SetActive(true);
    object->SetName("Button-" + content.Text);
    const platform::Handle<ButtonWithCostsManager> button = object->Need<ButtonWithCostsManager>();
    button->button->SetText(isSkip ? "X" : content.Text);
    // A neutral start, enabled and without costs; AddButtonsPack sets the real values afterwards.
    button->InitStatus({}, true);
    button->InitCard(isSkip ? "" : content.CardStringId,
                     isSkip || !loadCardImageAction ? nullptr : loadCardImageAction(content.CardStringId));
    if (const auto hover = object->Get<ChoiceEffectButton>()) hover->ToggleHighlight = content.Highlight;
    FlexEvents::SetAction(button->button->OnClick, [this, act = std::move(answer)] {
        // If the gate does not give the answer, the click does nothing and the window stays.
        if (!battleboard->Answers.Take()) return;
        // Hidden before the answer runs, so that anything the answer itself opens is not closed by
        // this call.
        HideInstantly();
        act();
    });
    return button;
}

// Only one of the two arguments is used. Without cancel the move is executed and the input
// dropped. With cancel the move is dropped, and the input is appended to the card's EffectInputs
// before the card is played with all inputs gathered so far.
void Popup::Send(GameMovePtr move, EffectInputPtr input) {
    if (!Cancelable) return battleboard->ExecuteMove(std::move(move));
    ActionCard->EffectInputs.push_back(std::move(input));
    battleboard->ExecutePlayCardEffectMove({}, ActionCard);
}

void Popup::AddButton(EffectInfoPtr effect, OnHighlight onHighlight) {
    AddButtonTo(AddLine(effect->SourceName),
                {effect->Description, effect->SourceStringId, std::move(onHighlight)}, [this, effect] {
                    // An effect with targets does not go through Send; it is passed on together
                    // with the card, which is whatever Reset was given.
                    if (const auto targeted = std::dynamic_pointer_cast<const TargetedEffectInfo>(effect))
                        return battleboard->ResolveTargetedEffect(targeted, ActionCard, true, -1);
                    Send(std::make_shared<ResolveEffectMove>(effect->Id),
                         std::make_shared<ResolveEffectInput>(effect->Id, effect->Description));
                });
}

// Needs at least one effect, as the text, the source and the single id come from the first. For
// ids 4, 7 and 9 the line gets an "x3" button that resolves all three and an "x1" button that
// resolves only 4.
void Popup::AddButtonsStack(const Effects& effects, OnHighlight onHighlight) {
    const EffectInfo& first = *effects.front();
    std::vector<int> ids;
    for (const EffectInfoPtr& effect : effects) ids.push_back(effect->Id);
    const Object line = AddLine(first.SourceName);
    const Line content{first.Description, first.SourceStringId, std::move(onHighlight)};
    const auto all = AddButtonTo(line, content, [this, ids, text = first.Description] {
        Send(std::make_shared<ResolveStackedEffectMove>(ids),
             std::make_shared<ResolveStackedEffectInput>(ids, text));
    });
    const auto one = AddButtonTo(line, content, [this, id = ids.front(), text = first.Description] {
        Send(std::make_shared<ResolveEffectMove>(id), std::make_shared<ResolveEffectInput>(id, text));
    });
    // AddButtonTo gave both buttons the same object name; this one is renamed to tell them apart.
    one->Owner().SetName("Button-1-" + first.Description);
    for (const auto& [button, text] : {std::pair(all, "x" + std::to_string(ids.size())), {one, "x1"}}) {
        if (!button->multyInfo) continue;
        button->multyInfo->SetText(text);
        button->multyInfo->Owner().SetActive(true);
    }
}

void Popup::AddButtonsPack(ChoicePtr choice, OnHighlight onHighlight) {
    const Object line = AddLine(choice->SourceName);
    // The index in Choices is the answer that gets sent, so alternatives must not be left out or
    // sorted without keeping their original index.
    for (int i = 0; i < static_cast<int>(choice->Choices.size()); ++i) {
        const ChoiceInfo& alternative = choice->Choices[static_cast<std::size_t>(i)];
        // Skipping is recognised by the description alone, in upper or lower case: "Skip" counts,
        // "Skip this" does not.
        const bool isSkip = zub::ToLower(alternative.Description) == "skip";
        const auto button = AddButtonTo(
            line, {alternative.Description, choice->SourceStringId, onHighlight},
            [this, i, id = choice->Id] {
                // The move takes the id first and the index second, the input the other way round.
                // Both are numbers, so a swap could go unnoticed.
                Send(std::make_shared<ResolveChoiceEffectMove>(id, i),
                     std::make_shared<ChoiceEffectInput>(i, id));
            },
            isSkip);
        button->id = i;
        // Replaces the neutral status from AddButtonTo. An alternative that is not available keeps
        // its button, but it cannot be pressed.
        button->InitStatus(alternative.Costs, alternative.Available);
    }
}

// Reset only shows or hides the cancel button; its action is set here. It takes the answer from
// the same gate as the choices, and the card goes back to the caller through onCancel.
void Popup::AddCancelBtnHandler(ActionCardPtr card, std::function<void(ActionCardPtr)> onCancel) {
    FlexEvents::SetAction(cancelBtn->OnClick, [this, card, onCancel] {
        if (!battleboard->Answers.Take()) return;
        HideInstantly();
        onCancel(card);
    });
}

} // namespace quelt
