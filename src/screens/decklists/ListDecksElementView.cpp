/*
 * Copies one deck's view model into the buttons, labels, background and alignment icons of a list
 * element. Show switches icons on but never off, so it counts on a freshly copied element;
 * ListDecksView makes a new copy for each deck it shows.
 */
#include "screens/decklists/ListDecksElementView.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Transform.h"
#include "platform/ui/Button.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "screens/decklists/IListDecksView.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;
using Element = ListDecksElementView;

namespace {

constexpr float SmallIconModifier = 0.75f;
constexpr int FewCards = 15;

const zub::Member members[] = {
    Required(Field<&Element::mainButton>("mainButton")),
    Required(Field<&Element::ResetButton>("ResetButton")),
    Required(Field<&Element::DeckNameTxt>("DeckNameTxt")),
    Required(Field<&Element::CardsCountTxt>("CardsCountTxt")),
    Required(Field<&Element::BackgroundImage>("BackgroundImage")),
    Required(Field<&Element::backgroundImages>("backgroundImages")),
    Required(Field<&Element::AlignmentSprites>("AlignmentSprites")),
};

} // namespace

const zub::MemberTable ListDecksElementView::Members{"ListDecksElementView", &Component::Members, members};

void ListDecksElementView::Show(const ListDecks_DeckVM& deck) {
    FlexEvents::SetAction(mainButton->OnClick, deck.OnClick);
    FlexEvents::SetAction(ResetButton->OnClick, deck.OnReset);
    ResetButton->Owner().SetActive(deck.IsResetButtonActive);
    DeckNameTxt->SetText(deck.Name);
    CardsCountTxt->SetText(deck.CardsCount);
    BackgroundImage->Owner().SetActive(deck.BackgroundSprite.has_value());
    // The enum's value is the index into backgroundImages, and at() throws if the list is too
    // short for it.
    if (deck.BackgroundSprite)
        BackgroundImage->SetSprite(
            platform::Sprite::Need(backgroundImages.at(static_cast<std::size_t>(*deck.BackgroundSprite))));
    for (const auto& [alignment, count] : deck.Alignments) {
        const platform::Handle<platform::Object> icon = AlignmentSprites->Child(alignment);
        // An alignment without a child of its name is skipped.
        if (!icon) continue;
        icon->SetActive(true);
        // 14 cards give a scale of 0.75, 15 give full size.
        icon->Place().SetLocalScale(count < FewCards ? SmallIconModifier : 1);
        // Each icon moves before those already placed, so they end up in the reverse of the order
        // of Alignments.
        icon->SetSiblingIndex(0);
    }
}

} // namespace quelt
