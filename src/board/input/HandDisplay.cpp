/*
 * Enlarges the player's hand by moving the two marks in its zone, then has the zone's own scroller
 * arrange the cards again. Show saves the marks' places, Hide puts them back, and both go through
 * SwitchTo, which reads isShown_ to choose the direction. While the hand is shown, OnFrame repeats
 * the layout when the zone has moved, and ShowChosen lifts picked cards and puts marks on them.
 */
#include "board/input/HandDisplay.h"

#include "board/Battleboard.h"
#include "board/cards/BoardTable.h"
#include "board/input/damage/DamageAssignmentManagers.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Canvas.h"
#include "uikit/cards/ZubBaseScroller.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

// For showing and hiding; after a change of the window the layout is done with 0 instead.
constexpr float Seconds = 0.26f;
// How far chosen cards rise, in widths of a card, and how long it takes.
constexpr float Lift = 0.053f, LiftSeconds = 0.12f;
// The marks in the zone of the hand.
constexpr const char* Marks[] = {"From", "To"};

const zub::Member members[] = {
    Field<&HandDisplay::battleboard>("battleboard"),
    Required(Field<&HandDisplay::from>("from")),
    Required(Field<&HandDisplay::to>("to")),
    Field<&HandDisplay::veil>("veil"),
    Field<&HandDisplay::lit>("lit"),
    Required(Field<&HandDisplay::chosenMark>("chosenMark")),
    Required(Field<&HandDisplay::heartMark>("heartMark")),
};

// What is seen of the card: its object stays in its slot.
void liftTo(float height, const HandDisplay::Object& card) {
    const HandDisplay::Object& picture = card->Need<ViewCard>().CardActivator;
    // An earlier rise or fall may still be running and would pull the picture elsewhere.
    platform::Tweens::Kill(picture);
    platform::Animate(platform::MoveLocal(*picture, {0, height, 0}), LiftSeconds);
}

} // namespace

const zub::MemberTable HandDisplay::Members{"HandDisplay", &Component::Members, members};

void HandDisplay::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

platform::Transform& HandDisplay::MarkOf(std::size_t end) const {
    return battleboard->table->Zone("Player.Hand")->Owner().Child(Marks[end])->Place();
}

void HandDisplay::Show() {
    // A second Show would save the enlarged places as home, and Hide could not bring the small
    // hand back.
    if (std::exchange(isShown_, true)) return;
    for (std::size_t i = 0; i < home_.size(); ++i)
        home_[i] = {MarkOf(i).LocalPosition(), MarkOf(i).LocalScale()};
    SwitchTo(CardTextureSize::Zoom);
}

void HandDisplay::Hide() {
    if (!isShown_) return;
    // Comes before the flag is cleared, since ShowChosen returns at once when the hand is not
    // shown.
    ShowChosen({}, 0);
    isShown_ = false;
    SwitchTo(CardTextureSize::Normal);
}

void HandDisplay::OnFrame() {
    if (!isShown_) return;
    // The window has got another shape, and the hand has moved with its half of the table.
    const platform::Vector3 place = battleboard->table->Zone("Player.Hand")->Place().Position();
    // LayOut stores the new place, so the same move of the zone does not cause another layout in
    // the next frame.
    if (place != laidOutAt_) LayOut(0);
}

void HandDisplay::ShowChosen(const std::vector<Object>& cards, int healthForEach) {
    if (!isShown_) return;
    for (const Object& mark : std::exchange(marks_, {}))
        if (mark) mark->Destroy();
    // A card chosen both before and now is lowered and lifted in the same call; the second liftTo
    // ends the first movement, so it stays up.
    for (const Object& card : std::exchange(chosen_, cards))
        if (card) liftTo(0, card);
    for (const Object& card : cards) {
        liftTo(Lift, card);
        Mark(chosenMark, card->Need<ViewCard>().CardActivator, healthForEach);
    }
    // The sum for all of them: 3 cards at 2 each show 6. With none chosen there is no mark at the
    // heart.
    if (!cards.empty())
        Mark(heartMark, battleboard->myPlayer->playerInfoCanvas,
             healthForEach * static_cast<int>(cards.size()));
}

void HandDisplay::Mark(const Object& mark, const Object& on, int health) {
    marks_.push_back(platform::Copy(mark, on));
    marks_.back()->Need<TargetDamageAssignmentManager>().UpdateVisual({}, health);
}

void HandDisplay::SwitchTo(CardTextureSize size) {
    if (veil) veil->SetActive(isShown_);
    // They lie on top of the veil.
    std::vector<platform::Handle<platform::Canvas>> lights = lit;
    lights.push_back(battleboard->myPlayer->playerInfoCanvas->Get<platform::Canvas>());
    // Raised by one on showing and lowered by one on hiding, so lit must hold the same canvases
    // both times.
    for (const auto& canvas : lights) canvas->Order += isShown_ ? 1 : -1;
    for (const Object& card : battleboard->table->Zone("Player.Hand")->elements())
        if (const auto view = card ? card->Get<ViewCard>() : nullptr; view && view->Card())
            battleboard->SetCardFace(view, size);
    LayOut(Seconds);
}

void HandDisplay::LayOut(float seconds) {
    const Object large[] = {from, to};
    for (std::size_t i = 0; i < home_.size(); ++i) {
        // from and to may hang under other parents, so their world positions are used; the saved
        // ones are local and follow the zone if it has moved meanwhile.
        if (isShown_)
            MarkOf(i).SetPosition(large[i]->Place().Position());
        else
            MarkOf(i).SetLocalPosition(home_[i].Position);
        MarkOf(i).SetLocalScale(isShown_ ? large[i]->Place().LocalScale() : home_[i].Scale);
    }
    const platform::Handle<ZubBaseScroller> hand = battleboard->table->Zone("Player.Hand");
    laidOutAt_ = hand->Place().Position();
    hand->InitializeScroller();
    hand->Refresh(seconds);
}

} // namespace quelt
