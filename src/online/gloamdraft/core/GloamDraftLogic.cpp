/*
 * Carries the rules of a draft as functions that take a state and return the next one. Start
 * shuffles and deals; NextRound then takes the picks of both players together, checks them against
 * their hands, and either swaps the rests or burns them and deals anew. This goes on until a deal
 * from an empty pool gives empty hands, which IsEnded looks for.
 */
#include "online/gloamdraft/core/GloamDraftLogic.h"

#include "foundation/Format.h"

#include <algorithm>

namespace quelt {

using Ids = GloamDraftLogic::Ids;
using Type = GloamDraftMoveType;

namespace {

// GetSelectCardsCount, IsRecieve5 and IsRecieve4 spell out the sizes that follow from this, so
// they must change with it.
constexpr std::size_t handSize = 5;

void append(Ids& list, const Ids& more) {
    list.insert(list.end(), more.begin(), more.end());
}

bool contains(const Ids& cards, const std::string& id) {
    return std::ranges::find(cards, id) != cards.end();
}

// The first cards of the pool, as many as there are.
Ids deal(Ids& pool) {
    // A pool of 3 gives a hand of 3, and an empty pool an empty hand.
    const auto end = pool.begin() + static_cast<std::ptrdiff_t>(std::min(handSize, pool.size()));
    Ids hand(std::make_move_iterator(pool.begin()), std::make_move_iterator(end));
    pool.erase(pool.begin(), end);
    return hand;
}

bool isMove(const GloamDraftMoveData& move, Type type, std::size_t count) {
    return move.MoveType == type && move.Cards.size() == count;
}

} // namespace

zub::EnumNames NamesOf(Type) {
    static constexpr zub::EnumName names[] = {{"send", 0}, {"receive", 1}};
    return names;
}

const zub::MemberTable& GloamDraftMoveData::GetMembers() const {
    using Move = GloamDraftMoveData;
    static const zub::Member members[] = {zub::Field<&Move::MoveType>("MoveType"),
                                          zub::Field<&Move::Cards>("Cards")};
    static const zub::MemberTable table{"GloamDraftMoveData", nullptr, members};
    return table;
}

GloamDraftPlayer GloamDraftPlayer::SelectPassBurn(const Ids& picked, const Ids& passed,
                                                  const Ids& burned) const {
    // The copy keeps its old hand until SetLastReceiveMove replaces it.
    GloamDraftPlayer player = *this;
    append(player.Deck, picked);
    append(player.PassedCards, passed);
    append(player.BurnedCards, burned);
    return player;
}

GloamDraftPlayer GloamDraftPlayer::SetLastReceiveMove(Ids cards) const {
    GloamDraftPlayer player = *this;
    player.LastReceiveMove.emplace(Type::receive, std::move(cards));
    return player;
}

const GloamDraftPlayer& GloamDraftGameState::GetPlayerFromIdx(int index) const {
    if (index != 1 && index != 2) throw zub::InvalidOperationError(std::to_string(index));
    return index == 1 ? Player1 : Player2;
}

GloamDraftGameState GloamDraftLogic::Start(Ids pool, const RangeFunction& r) {
    Shuffle(pool, r);
    return DealNewCards({std::move(pool), {}, {}});
}

GloamDraftGameState GloamDraftLogic::DealNewCards(GloamDraftGameState state) {
    // Player 1 gets the first five and player 2 the next five; the order counts, as deal takes
    // them out of the pool.
    state.Player1 = state.Player1.SetLastReceiveMove(deal(state.CardPool));
    state.Player2 = state.Player2.SetLastReceiveMove(deal(state.CardPool));
    return state;
}

GloamDraftGameState GloamDraftLogic::NextRound(const GloamDraftGameState& state,
                                               const GloamDraftMoveData& p1Send,
                                               const GloamDraftMoveData& p2Send) {
    const GloamDraftPlayer &player1 = state.Player1, &player2 = state.Player2;
    // A missing hand becomes an empty one, of which CheckMove lets nobody pick.
    const GloamDraftMoveData hand1 = player1.LastReceiveMove.value_or(GloamDraftMoveData::END_MOVE());
    const GloamDraftMoveData hand2 = player2.LastReceiveMove.value_or(GloamDraftMoveData::END_MOVE());
    CheckMove(p1Send, hand1);
    CheckMove(p2Send, hand2);
    const Ids rest1 = Rest(hand1.Cards, p1Send.Cards), rest2 = Rest(hand2.Cards, p2Send.Cards);
    // One pick decides for both, which counts on hands of equal size; a pool in tens without
    // duplicate ids gives that. If player 1 keeps a of a b c d e, player 2 gets b c d e next.
    if (p1Send.Cards.size() == 1)
        return {state.CardPool, player1.SelectPassBurn(p1Send.Cards, rest1, {}).SetLastReceiveMove(rest2),
                player2.SelectPassBurn(p2Send.Cards, rest2, {}).SetLastReceiveMove(rest1)};
    // With an empty pool both get empty hands: the end.
    return DealNewCards({state.CardPool, player1.SelectPassBurn(p1Send.Cards, {}, rest1),
                         player2.SelectPassBurn(p2Send.Cards, {}, rest2)});
}

void GloamDraftLogic::CheckMove(const GloamDraftMoveData& send, const GloamDraftMoveData& receive) {
    // No card can be taken more often than it is there.
    const auto isThere = [&](const std::string& id) {
        // Picking a twice from a hand with one a fails, as 2 is more than 1.
        return std::ranges::count(send.Cards, id) <= std::ranges::count(receive.Cards, id);
    };
    if (!std::ranges::all_of(send.Cards, isThere)) throw GloamDraftMoveException("Sent cards not in receive");
    const auto count = GetSelectCardsCount(receive.Cards.size());
    if (!count || static_cast<std::size_t>(*count) != send.Cards.size())
        throw GloamDraftMoveException(
            zub::Format("Sent {0} rcv {1}", send.Cards.size(), receive.Cards.size()));
}

std::optional<int> GloamDraftLogic::GetSelectCardsCount(std::size_t handSize) {
    if (handSize == 5) return 1;
    if (handSize == 4) return 2;
    return {};
}

// The order of the hand is kept, and every copy of a taken id goes: b taken from a b b c leaves a
// c.
Ids GloamDraftLogic::Rest(const Ids& hand, const Ids& taken) {
    Ids rest;
    for (const std::string& id : hand)
        if (!contains(taken, id) && !contains(rest, id)) rest.push_back(id);
    return rest;
}

int GloamDraftLogic::GetRound(const GloamDraftGameState& state) {
    // Cards are burned only at the end of a round, so both of its picks see the same number: 0
    // burned cards give round 1, and 2 give round 2.
    return static_cast<int>(state.Player1.BurnedCards.size()) / 2 + 1;
}

bool GloamDraftLogic::IsEnded(const GloamDraftGameState& state) {
    // Player 1 is dealt to first, so when he gets nothing the pool has nothing for player 2
    // either. Before the first deal there is no hand, and this is false.
    return state.Player1.LastReceiveMove && IsEndMove(*state.Player1.LastReceiveMove);
}

bool GloamDraftLogic::IsRecieve5(const GloamDraftMoveData& move) {
    return isMove(move, Type::receive, 5);
}
bool GloamDraftLogic::IsRecieve4(const GloamDraftMoveData& move) {
    return isMove(move, Type::receive, 4);
}
bool GloamDraftLogic::IsSend1(const GloamDraftMoveData& move) {
    return isMove(move, Type::send, 1);
}
bool GloamDraftLogic::IsSend2(const GloamDraftMoveData& move) {
    return isMove(move, Type::send, 2);
}
bool GloamDraftLogic::IsEndMove(const GloamDraftMoveData& move) {
    // The type doesn't count here, so a send without cards is an end too.
    return move.Cards.empty();
}

void GloamDraftLogic::Shuffle(Ids& cards, const RangeFunction& r) {
    const int count = static_cast<int>(cards.size());
    // Each place draws from the cards not settled yet, its own included: three cards ask for r(0,
    // 3), r(1, 3) and r(2, 3). The same cards and the same numbers give the same order.
    for (int i = 0; i < count; ++i)
        std::swap(cards[static_cast<std::size_t>(i)], cards[static_cast<std::size_t>(r(i, count))]);
}

} // namespace quelt
