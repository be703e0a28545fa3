/*
 * Moves draft cards from zone to zone, one scene event at a time. Draw makes new cards, PickCard
 * splits the hand into deck and passed cards, OppDraw takes those up and OppPick splits them
 * again. The later steps find their cards by reading a zone, so they rely on the step before
 * having filled it. Each step ends by queuing one move animation. DraftCardEvalInfo stands apart
 * and only fills text fields.
 */
#include "online/gloamdraft/board/DraftScreen.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/TextMesh.h"
#include "uikit/cards/MoveCardAnim.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = DraftScreen;

constexpr int HandSize = 5, OppPicks = 2;

const zub::Member members[] = {
    Required(Field<&This::cardSystem>("cardSystem")),
    Required(Field<&This::cardPrefab>("cardPrefab")),
    Operation<&This::Draw>("Draw"),
    Operation<&This::PickCard>("PickCard"),
    Operation<&This::OppDraw>("OppDraw"),
    Operation<&This::OppPick>("OppPick"),
};
const zub::Member evalMembers[] = {Required(Field<&DraftCardEvalInfo::texts>("texts"))};

} // namespace

const zub::MemberTable This::Members{"DraftScreen", &Component::Members, members};
const zub::MemberTable DraftCardEvalInfo::Members{"DraftCardEvalInfo", &Component::Members, evalMembers};

// The list is a copy, so callers may shorten it without touching the zone.
This::Cards This::CardsIn(const char* zone) const {
    return cardSystem->GetScroller(zone)->elements();
}

void This::AddMoves(MoveCardAnim& move, const Cards& cards, const char* zone) const {
    for (const Handle<Object>& card : cards)
        move.AddMove(card, cardSystem->GetScroller(zone), -1, cardSystem);
}

void This::Draw() {
    const Handle<ZubBaseScroller> space = cardSystem->GetScroller("Space");
    Cards cards;
    for (int i = 0; i < HandSize; ++i) {
        cards.push_back(Copy(cardPrefab, space->Owner()));
        // New cards join "Space" first, so that the move has a zone to take them from.
        space->AddElement(cards.back());
    }
    const auto move = std::make_shared<MoveCardAnim>();
    AddMoves(*move, cards, "Hand");
    cardSystem->animController.Add(move);
}

void This::PickCard(Handle<Object> card) {
    zub::ZubLogger::Log("PickCard");
    Cards rest = CardsIn("Hand");
    // The picked card must leave the list, or it would get a second move, to "OppWait", in the
    // same animation.
    std::erase(rest, card);
    const auto move = std::make_shared<MoveCardAnim>();
    AddMoves(*move, {card}, "Deck");
    AddMoves(*move, rest, "OppWait");
    cardSystem->animController.Add(move);
}

void This::OppDraw() {
    const auto move = std::make_shared<MoveCardAnim>();
    AddMoves(*move, CardsIn("OppWait"), "OppHand");
    cardSystem->animController.Add(move);
}

void This::OppPick() {
    const Cards cards = CardsIn("OppHand");
    // Of four cards two go to the deck and two burn; a single card is taken and nothing burns.
    const auto rest = cards.begin() + std::min<std::ptrdiff_t>(OppPicks, std::ssize(cards));
    const auto move = std::make_shared<MoveCardAnim>();
    AddMoves(*move, {cards.begin(), rest}, "OppDeck");
    AddMoves(*move, {rest, cards.end()}, "Burn");
    cardSystem->animController.Add(move);
}

void DraftCardEvalInfo::SetEvalInfo(const std::string& first, const std::string& second,
                                    const std::string& third, const std::string& fourth) {
    const std::string* const all[] = {&first, &second, &third, &fourth};
    // Stops at the shorter list: with two text fields the third and fourth text are dropped, with
    // five the last field keeps what it had.
    for (std::size_t i = 0; i < texts.size() && i < std::size(all); ++i) texts[i]->SetText(*all[i]);
}

} // namespace quelt
