/*
 * Moves a card into the zone To as an entry in the card system's animation queue. Send and Draw
 * differ only in the function that picks the card. Both pass it to Queue, which needs a
 * ZubCardSystem above the zone's object and calls the function inside the move. Draw therefore
 * reads the elements of From at that moment, not at the click.
 */
#include "app/table/CardRoute.h"

#include "app/table/TableCard.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/MoveCardAnim.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

namespace quelt {

using namespace platform;

namespace {

const zub::Member members[] = {zub::Field<&CardRoute::From>("from"),
                               Required(zub::Field<&CardRoute::To>("to")),
                               Operation<&CardRoute::Send>("Send"), Operation<&CardRoute::Draw>("Draw")};

} // namespace

const zub::MemberTable CardRoute::Members{"CardRoute", &Component::Members, members};

void CardRoute::Send(Handle<Object> card) {
    Queue([card] { return card; });
}

void CardRoute::Draw() {
    Queue([from = From] {
        const auto& cards = from->elements();
        return cards.empty() ? nullptr : cards.back();
    });
}

// The card is chosen when its turn comes: whoever clicks twice in a hurry sends it once.
void CardRoute::Queue(std::function<Handle<Object>()> choose) {
    const Handle<ZubCardSystem> system = To->Owner().InParents<ZubCardSystem>();
    system->animController.Add(std::make_shared<MoveCardAnim>([=, to = To](MoveCardAnim&) {
        std::vector<MoveCardAnimItem> moves;
        const Handle<Object> card = choose();
        // No card, or one that lies in To already, leaves the list empty. TakeOne may give a
        // hidden copy instead of the card itself.
        if (card && card->Parent() != Handle<Object>(to->Owner()))
            moves.emplace_back(card->Need<TableCard>().TakeOne(), to, -1).system = system;
        return moves;
    }));
    system->RefreshInputMode();
}

} // namespace quelt
