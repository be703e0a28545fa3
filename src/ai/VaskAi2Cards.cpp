// The moves that the search player considers when it may act with cards.
#include "ai/GameContextInput.h"
#include "ai/VaskAi2.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "engine/GamePhase.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

// Cards that strengthen or weaken champions: wasted before it is known who fights whom.
constexpr std::string_view buffCards[] = {"arm",     "brave_squire",   "ensnaring_rune", "fumble",
                                          "go_wild", "lash",           "lesser_squire",  "mighty_blow",
                                          "rage",    "smash_and_burn", "wind_of_change", "wolf_companion"};

// The text of the card's StringId must equal a listed name in full.
bool isBuff(const ActionCard& card) {
    return std::ranges::find(buffCards, std::string_view(card.Card.StringId.Text())) != std::end(buffCards);
}

// MustBlock alone forbids passing. MustAttack forbids it just as long as CannotAttack is not set
// as well, since otherwise the player would be left without a legal answer.
bool cantPass(const GameState& state, int playerId) {
    const auto has = [&](PropertyId property) { return state.PlayerProperties.Has(playerId, property); };
    return (has(PropertyId::MustAttack) && !has(PropertyId::CannotAttack)) || has(PropertyId::MustBlock);
}

// The ability is a pointer to one of the bool members, so the same filter serves attackers and
// blockers. The results point into input.Actions and are valid no longer than that input.
std::vector<const ActionCard*> actionsWith(const GameContextCardInput& input, bool ActionCard::*ability) {
    std::vector<const ActionCard*> cards;
    for (const ActionCard& card : input.Actions)
        if (card.*ability) cards.push_back(&card);
    return cards;
}

// Adds a move for one token of each kind, then for every card that is accepted.
template <class Accept, class Make>
void addSingles(VaskAi2::Moves& moves, const std::vector<const ActionCard*>& cards, Accept accept,
                Make make) {
    for (PropertyId kind : VaskAi2::TokenKinds) {
        const auto token = std::ranges::find_if(
            cards, [&](const ActionCard* card) { return card->Card.IsToken() && card->Card.Is(kind); });
        if (token != cards.end()) moves.push_back(make((*token)->Id));
    }
    for (const ActionCard* card : cards)
        if (accept(*card)) moves.push_back(make(card->Id));
}

} // namespace

VaskAi2::Moves VaskAi2::EnumerateCardInputs(const GameContextCardInput& input, const GameContext& context) {
    const GameState& state = context.State;
    Moves moves;
    // Passing is put first, so it wins a tie against moves that gain nothing.
    if (!cantPass(state, state.ActingPlayer().PlayerId())) moves.push_back(std::make_shared<PassMove>());

    const bool blocksAreKnown =
        state.Phase().Is({GamePhaseEnum::Block_Cur_Events, GamePhaseEnum::Block_Opp_Events});
    // During its own attack the player holds its events back while the opponent still has gold to
    // answer with. Cards of other types stay in the list.
    const bool keepsEvents =
        state.CurrentPlayerId() == aiPlayerId_ && state.IsAttacking && state.GetPlayer(oppId_).HasGold();
    for (const ActionCard& card : input.Actions) {
        if (!card.CanPlay || (keepsEvents && card.Card.Type == CardType::Event)) continue;
        if (blocksAreKnown || !isBuff(card))
            moves.push_back(std::make_shared<PlayCardMove>(card.Id, EffectInputs{}, false));
    }
    for (const ActionCard& card : input.Actions)
        if (card.CanUsePowers)
            for (const PowerData& power : card.Powers)
                moves.push_back(std::make_shared<PlayPowerMove>(power.Id, nullptr));

    // Tokens are refused here because one of each kind has just been added: three Wolf tokens that
    // can attack give one move, not three.
    addSingles(
        moves, actionsWith(input, &ActionCard::CanAttack),
        [](const ActionCard& card) { return !card.Card.IsToken(); },
        [](int id) { return std::make_shared<DeclareAttackersMove>(std::vector{id}, false); });
    addSingles(
        moves, actionsWith(input, &ActionCard::CanBlock), [](const ActionCard&) { return true; },
        [](int id) { return std::make_shared<DeclareBlockersMove>(std::vector{id}); });
    // The growing blocks come after the single ones, so a block by one champion wins a tie against
    // a group.
    std::ranges::move(EnumerateBreakthroughBlock(input, context), std::back_inserter(moves));
    std::ranges::move(EnumerateGroupBlock(input, context), std::back_inserter(moves));
    return moves;
}

VaskAi2::Moves VaskAi2::EnumerateGroupBlock(const GameContextCardInput& input, const GameContext& context) {
    const GameState& state = context.State;
    if (std::ranges::none_of(input.Actions, &ActionCard::CanBlock)) return {};
    const CardList attackers = state.GetCombatants(state.CurrentPlayerId());
    if (attackers.size() != 1) return {};
    // The attacker's defense is what has to be reached, and the blockers' offense is what adds up
    // towards it.
    return growingBlocks(input, state, attackers.front().Defense(state), &CardData::Offense);
}

VaskAi2::Moves VaskAi2::EnumerateBreakthroughBlock(const GameContextCardInput& input,
                                                   const GameContext& context) {
    const GameState& state = context.State;
    if (std::ranges::none_of(input.Actions, &ActionCard::CanBlock)) return {};
    // Attackers without Breakthrough add nothing. Two Breakthrough attackers with offense 5 and 3
    // give a need of 8, which the blockers' defense has to cover.
    int need = 0;
    for (const GameCard& attacker : state.GetCombatants(state.CurrentPlayerId()))
        if (attacker.Is(state, PropertyId::Breakthrough)) need += attacker.Offense(state, true);
    return need < 1 ? Moves{} : growingBlocks(input, state, need, &CardData::Defense);
}

// Each move extends the one before it. With a need of 7 and blockers of strength 2, 4 and 3 in
// order of points, the sums are 2, 6 and 9, which gives three moves with one, two and three
// blockers. If all of them together fall short, the full group is still the last move.
VaskAi2::Moves VaskAi2::growingBlocks(const GameContextCardInput& input, const GameState& state, int need,
                                      int CardData::*strength) {
    CardList blockers;
    for (const ActionCard* card : actionsWith(input, &ActionCard::CanBlock))
        blockers.push_back(state.GetCard(card->Id));
    Moves moves;
    std::vector<int> block;
    int sum = 0;
    for (const GameCard& blocker : byPoints(std::move(blockers), state)) {
        if (sum >= need) break;
        block.push_back(blocker.Id);
        // The find result is used without a check for the end. That holds because the blockers
        // were fetched by the ids of these same actions.
        sum += std::ranges::find(input.Actions, blocker.Id, &ActionCard::Id)->Card.*strength;
        moves.push_back(std::make_shared<DeclareBlockersMove>(block));
    }
    return moves;
}

} // namespace QueltServerCore
