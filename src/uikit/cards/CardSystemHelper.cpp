/*
 * Queues the move of a whole zone as one step on the card system's animController. MoveCards only
 * adds a SpawnAnim; its function builds the MoveCardAnim later, from the cards that the source
 * holds by then.
 */
#include "uikit/cards/CardSystemHelper.h"

#include "uikit/anim/ActionAnims.h"
#include "uikit/cards/MoveCardAnim.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

using platform::Handle;
using zub::Field;

namespace quelt {

namespace {

// "MoveCards" leads to MoveCardsBetween, which takes the names as one list and throws when there
// are fewer than two. inputTarget has no row and is set through "SetTarget".
const zub::Member members[] = {
    Field<&CardSystemHelper::cardSystem>("cardSystem"),
    Field<&CardSystemHelper::moveCardsTiming>("moveCardsTiming"),
    platform::Operation<&CardSystemHelper::MoveCardsBetween>("MoveCards"),
    platform::Operation<&CardSystemHelper::SetTarget>("SetTarget"),
};

} // namespace

const zub::MemberTable CardSystemHelper::Members{"CardSystemHelper", &Component::Members, members};

void CardSystemHelper::MoveCards(const std::string& sourceName, const std::string& destName) {
    // Timing and names are fixed at the call, but both zones are looked up when the step runs.
    auto makeMoves = [system = cardSystem, timing = moveCardsTiming, sourceName, destName]() -> AnimPtr {
        auto moves = std::make_shared<MoveCardAnim>();
        moves->delay = timing;
        ZubBaseScroller& source = *system->GetScroller(sourceName);
        Handle<ZubBaseScroller> destination = system->GetScroller(destName);
        // A zone may hold empty handles, as a FixedScroller does for its free slots.
        for (const Handle<platform::Object>& card : source.elements())
            if (card) moves->AddMove(card, destination, -1, system);
        return moves;
    };
    cardSystem->animController.Add(
        std::make_shared<SpawnAnim>(makeMoves, "Move Cards " + sourceName + " to " + destName));
}

} // namespace quelt
