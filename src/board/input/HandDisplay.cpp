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
    Required(Field<&HandDisplay::chosenMark>("chosenMark")),
    Required(Field<&HandDisplay::heartMark>("heartMark")),
};

// What is seen of the card: its object stays in its slot.
void liftTo(float height, const HandDisplay::Object& card) {
    const HandDisplay::Object& picture = card->Need<ViewCard>().CardActivator;
    platform::Tweens::Kill(picture);
    platform::Animate(platform::MoveLocal(*picture, {0, height, 0}), LiftSeconds);
}

} // namespace

const zub::MemberTable HandDisplay::Members{"HandDisplay", &Component::Members, members};

void HandDisplay::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void HandDisplay::Show() {
    if (std::exchange(isShown_, true)) return;
    const platform::Object& hand = battleboard->table->Zone("Player.Hand")->Owner();
    for (std::size_t i = 0; i < home_.size(); ++i) {
        const platform::Transform& mark = hand.Child(Marks[i])->Place();
        home_[i] = {mark.Position(), mark.LocalScale()};
    }
    LayOut({{{from->Place().Position(), from->Place().LocalScale()},
             {to->Place().Position(), to->Place().LocalScale()}}},
           true);
}

void HandDisplay::Hide() {
    if (!isShown_) return;
    ShowChosen({}, 0);
    isShown_ = false;
    LayOut(home_, false);
}

void HandDisplay::ShowChosen(const std::vector<Object>& cards, int healthForEach) {
    if (!isShown_) return;
    for (const Object& mark : std::exchange(marks_, {}))
        if (mark) mark->Destroy();
    for (const Object& card : std::exchange(chosen_, cards))
        if (card) liftTo(0, card);
    for (const Object& card : cards) {
        liftTo(Lift, card);
        Mark(chosenMark, card->Need<ViewCard>().CardActivator, healthForEach);
    }
    if (!cards.empty())
        Mark(heartMark, battleboard->myPlayer->playerInfoCanvas,
             healthForEach * static_cast<int>(cards.size()));
}

void HandDisplay::Mark(const Object& mark, const Object& on, int health) {
    marks_.push_back(platform::Copy(mark, on));
    marks_.back()->Need<TargetDamageAssignmentManager>().UpdateVisual({}, health);
}

void HandDisplay::LayOut(const std::array<Slot, 2>& slots, bool isLarge) {
    if (veil) veil->SetActive(isLarge);
    // The player's own panel lies on top of the veil.
    battleboard->myPlayer->playerInfoCanvas->Need<platform::Canvas>().Order += isLarge ? 1 : -1;
    const platform::Handle<ZubBaseScroller> hand = battleboard->table->Zone("Player.Hand");
    for (std::size_t i = 0; i < slots.size(); ++i) {
        platform::Transform& mark = hand->Owner().Child(Marks[i])->Place();
        mark.SetPosition(slots[i].Position);
        mark.SetLocalScale(slots[i].Scale);
    }
    hand->InitializeScroller();
    for (const Object& card : hand->elements())
        if (const auto view = card ? card->Get<ViewCard>() : nullptr; view && view->Card())
            battleboard->SetCardFace(view, isLarge ? CardTextureSize::Zoom : CardTextureSize::Normal);
    hand->Refresh(Seconds);
}

} // namespace quelt
