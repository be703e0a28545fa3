#include "board/input/HandDisplay.h"

#include "board/Battleboard.h"
#include "board/cards/BoardTable.h"
#include "board/ViewCard.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubBaseScroller.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

constexpr float Seconds = 0.26f;
// The marks in the zone of the hand.
constexpr const char* Marks[] = {"From", "To"};

const zub::Member members[] = {
    Field<&HandDisplay::battleboard>("battleboard"),
    Required(Field<&HandDisplay::from>("from")),
    Required(Field<&HandDisplay::to>("to")),
    Field<&HandDisplay::veil>("veil"),
};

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
    if (std::exchange(isShown_, false)) LayOut(home_, false);
}

void HandDisplay::LayOut(const std::array<Slot, 2>& slots, bool isLarge) {
    if (veil) veil->SetActive(isLarge);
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
