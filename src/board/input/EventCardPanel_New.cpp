/*
 * Shows the alternatives of a card as cards of their own and sends the chosen one to the board.
 * InitPanel asks for a blank picture and does the rest in the callback: it fills the items, opens
 * the answer gate and calls onEnd. Clicks come back through Answer or OnCancel, which take the
 * gate, hide the panel and then make the move. A running number, prompt_, ties a callback to the
 * question it was started for. The loaders must be set before InitPanel.
 */
#include "board/input/EventCardPanel_New.h"

#include "board/Battleboard.h"
#include "cards/CardDatabaseV2.h"
#include "engine/GameMove.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>

using platform::Required;
using namespace QueltServerCore;
using zub::Field;

namespace quelt {

namespace {

using Item = EventCardPanelItem;
using Panel = EventCardPanel_New;

// The alternative that is the card itself.
constexpr std::string_view PlainPlay = "Play card (paying all costs)";

const zub::Member itemMembers[] = {
    Required(Field<&Item::button>("button")),
    Required(Field<&Item::cardImage>("cardImage")),
    Required(Field<&Item::descriptionText>("descriptionText")),
    Required(Field<&Item::eventTypeText>("eventTypeText")),
    Required(Field<&Item::cardNameText>("cardNameText")),
    Required(Field<&Item::goldCostText>("goldCostText")),
    Required(Field<&Item::offenceText>("offenceText")),
    Required(Field<&Item::defenceText>("defenceText")),
    Required(Field<&Item::fade>("fade")),
    Field<&Item::idx>("idx"),
};

std::string withSigns(const ChoiceInfo& choice) {
    std::string text = choice.Description;
    // Braced words come before their bare forms: were offense replaced first, {offense} would keep
    // its braces around the sign.
    for (const auto& [word, sign] : {std::pair("{offense}", "<sprite index=4>"),
                                     {"{offence}", "<sprite index=4>"},
                                     {"offense", "<sprite index=4>"},
                                     {"{defense}", "<sprite index=2>"},
                                     {"defense", "<sprite index=2>"}})
        text = zub::ReplaceAll(text, word, sign);
    const bool costsGold =
        std::find(choice.Costs.begin(), choice.Costs.end(), PowerCostEnum::Coin) != choice.Costs.end();
    // With a Coin among the costs, the text +1 {offense} becomes sprite 3, a colon, +1 and sprite
    // 4.
    return costsGold ? "<sprite index=3> : " + text : text;
}

} // namespace

const zub::MemberTable Item::Members{"EventCardPanelItem", nullptr, itemMembers};
const zub::Member Panel::members_[] = {
    Field<&Panel::battleboard>("battleboard"),
    Field<&Panel::cards>("cards"),
    Required(Field<&Panel::cancelButton>("cancelButton")),
    platform::Operation<&Panel::OnCancel>("OnCancel"),
};
const zub::MemberTable Panel::Members{"EventCardPanel_New", &PanelBase::Members, Panel::members_};

void Item::InitItem(std::shared_ptr<platform::Texture> texture, const DbCard& card, const ChoiceInfo& choice,
                    std::function<void()> onItemSelected, bool isOriginalCard) {
    // Empty for anything but a champion with a value, so a missing offense is not shown as 0.
    const auto number = [&card](const std::optional<int>& value) {
        return value && card.IsChampion() ? std::to_string(*value) : std::string();
    };
    cardImage->Texture = std::move(texture);
    const std::pair<Text, std::string> texts[] = {
        {descriptionText, choice.Description == PlainPlay ? "" : withSigns(choice)},
        {eventTypeText, zub::ToUpper(card.alignment + " " + card.subtype + " " + card.type)},
        {cardNameText, card.name},
        {goldCostText, std::to_string(card.cost)},
        {offenceText, number(card.offense)},
        {defenceText, number(card.defense)}};
    for (const auto& [label, text] : texts) {
        label->SetText(text);
        // Set in both directions, since an item that showed the original card before may now need
        // its labels on the blank one.
        label->Owner().SetActive(!isOriginalCard);
    }
    FlexEvents::SetAction(button->OnClick, std::move(onItemSelected));
    button->SetInteractable(choice.Available);
    fade->SetActive(!choice.Available);
    button->Owner().SetActive(true);
}

// InitItem undoes this, but lets the button be pressed only if the alternative is available.
void Item::Hide() {
    button->SetInteractable(false);
    button->Owner().SetActive(false);
}

void Panel::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void Panel::SetLoadTextureAction(LoadBlankCard loadBlank, LoadCardFace loadOriginal) {
    loadBlankCard = std::move(loadBlank);
    loadOriginalCard = std::move(loadOriginal);
}

void Panel::HideInstantly() {
    // Outdates a callback still waiting for its picture: started with number 1, it finds 2 and
    // returns without opening the gate.
    ++prompt_;
    PanelBase::HideInstantly();
}

void Panel::HideAllItems() {
    for (Item& item : cards) item.Hide();
}

void Panel::InitPanel(ChoicePtr choice, ActionCardPtr card, std::function<void()> onEnd) {
    // The number is raised before the load starts, so a callback that runs at once still matches,
    // and a second InitPanel outdates the first.
    loadBlankCard(choice->SourceStringId, [this, alive = WhileAlive(), prompt = ++prompt_, choice, card,
                                           onEnd](std::shared_ptr<platform::Texture> blank) {
        // The check of alive comes first, because prompt_ may only be read while the panel exists.
        if (!alive() || prompt != prompt_) return;
        HideAllItems();
        _actionCard = card;
        cancelButton->SetActive(bool(card));
        const DbCard* record = loadCardData(choice->SourceStringId);
        const std::size_t count = std::min(cards.size(), choice->Choices.size());
        // Without a card record no item is filled, while cancel, the gate and onEnd go on as
        // usual.
        for (std::size_t i = 0; record && i < count; ++i) {
            const ChoiceInfo& alternative = choice->Choices[i];
            const bool isOriginal = alternative.Description == PlainPlay;
            cards[i].InitItem(
                isOriginal ? loadOriginalCard(choice->SourceStringId) : blank, *record, alternative,
                [this, choice, i] { Answer(choice, static_cast<int>(i)); }, isOriginal);
        }
        battleboard->Answers.Open(AnswerGate::Question::Prompt);
        if (onEnd) onEnd();
    });
}

void Panel::Answer(const ChoicePtr& choice, int index) {
    if (!battleboard->Answers.Take()) return;
    HideInstantly();
    AnswerChoice(*battleboard, choice, _actionCard, index);
}

// Both panels call this after they have taken the gate and hidden themselves. When a card is
// given, index must be a valid position in the list of alternatives.
void AnswerChoice(Battleboard& board, const IEventCardPanel::ChoicePtr& choice, const ActionCardPtr& card,
                  int index) {
    const auto move = std::make_shared<ResolveChoiceEffectMove>(choice->Id, index);
    if (!card) return board.ExecuteMove(move);
    card->EffectInputs.push_back(std::make_shared<ChoiceEffectInput>(index, choice->Id));
    const ChoiceInfo& alternative = choice->Choices[static_cast<std::size_t>(index)];
    std::vector<EffectInfoPtr> next;
    // What follows is worked out from the state kept in CancelData and from this answer; if either
    // the data or the function is missing, next is passed on empty.
    if (alternative.CancelData && alternative.NextEffectInfo)
        next = alternative.NextEffectInfo(*alternative.CancelData->State, *move);
    board.ExecutePlayCardEffectMove(next, card);
}

void Panel::OnCancel() {
    if (!battleboard->Answers.Take()) return;
    HideInstantly();
    battleboard->CancelPlayCardEffectMove(_actionCard);
}

} // namespace quelt
