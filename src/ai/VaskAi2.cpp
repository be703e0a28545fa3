/*
 * Chooses a move for one player, first by a rule for clear attacks and then by a search through
 * that player's own moves. NextMove copies the game into place 0 of positions_; findBestMove plays
 * each move in the next place and rates it through valueOf, which either searches one place deeper
 * or lets the evaluator judge. A line of search stops when the other player must act, when the
 * turn passes, at the depth limit or when the budget of moves is used up.
 */
#include "ai/VaskAi2.h"

#include "ai/GameContextInput.h"
#include "ai/VaskAi2Extensions.h"
#include "ai/VaskAi2StateEval.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "engine/GamePhase.h"
#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace QueltServerCore {

namespace {

// Counts listed moves and is tested before a list is made, so the last list may overshoot: at 1990
// a list of 50 brings the count to 2040. Its moves are still rated, but nothing deeper is
// searched.
constexpr int searchBudget = 2000;
constexpr int searchDepth = 2;
constexpr std::size_t overwhelmingAttackers = 5;
constexpr int overwhelmingCards = 4;

std::string describe(const GameContextInput* input) {
    if (!input) return "null";
    nlohmann::ordered_json json{{"InputType", zub::ToText(input->InputType)},
                                {"Phase", zub::ToText(input->Phase->Name())}};
    if (const auto* active = dynamic_cast<const GameContextActiveInput*>(input))
        json["ActivePlayer"] = active->ActivePlayer.PlayerId();
    if (const auto* cards = dynamic_cast<const GameContextCardInput*>(input)) {
        json["Actions"] = nlohmann::ordered_json::array();
        for (const ActionCard& card : cards->Actions) json["Actions"].push_back(card.ToString());
    }
    if (const auto* prompts = dynamic_cast<const GameContextEffectInput*>(input)) {
        json["EffectQueue"] = nlohmann::ordered_json::array();
        for (const EffectInfoPtr& prompt : prompts->EffectQueue)
            json["EffectQueue"].push_back({{"Id", prompt->Id},
                                           {"SourceStringId", prompt->SourceStringId},
                                           {"Description", prompt->Description}});
    }
    return zub::ObjectExtensions::PrettyJson(json);
}

std::vector<Combatant> combatantsOf(const CardList& champions, const GameState& state) {
    std::vector<Combatant> combatants;
    for (const GameCard& card : champions) combatants.emplace_back(card, state);
    return combatants;
}

// A waiting prompt belongs to the player who resolves it, whoever holds the initiative.
int actingPlayerId(const GameState& state) {
    return state.ResolvingTriggers() ? state.ResolvingPlayerId() : state.InitiativePlayerId();
}

} // namespace

VaskAi2::VaskAi2(int aiId, int oppId, std::shared_ptr<IVaskAiEval> eval)
    : aiPlayerId_(aiId), oppId_(oppId), eval_(std::move(eval)) {
    if (!eval_) eval_ = std::make_shared<VaskAi2StateEval>();
}

VaskAi2::VaskAi2(const GameState& state)
    : VaskAi2(state.ActingPlayer().PlayerId(),
              state.OtherPlayer(state.ActingPlayer().PlayerId()).PlayerId()) {}

GameMovePtr VaskAi2::NextMove(const GameContext& context) {
    diag_searchCount_ = 0;
    // The root stays in place 0 during the whole search, which therefore starts at place 1.
    // Recording is turned off before trial copies are made from it.
    GameContext& game = copyOf(context, 0);
    game.RecordsActions = false;
    game.ClearActions();
    if (GameMovePtr attack = TryAttackMove(game)) return attack;
    if (const std::optional<AiEval> best = findBestMove(game, searchDepth, 1)) return best->Move;
    throw NoMoveFoundError("Unable to find next move input:" +
                           describe(VaskAi2Extensions::GetInput(game, aiPlayerId_).get()));
}

std::string VaskAi2::Diagnostic() const {
    return std::to_string(diag_searchCount_);
}

CardList VaskAi2::byPoints(CardList champions, const GameState& state) {
    std::vector<std::pair<float, std::size_t>> order;
    // The second number is the place in the given list; it breaks ties and finds the card again.
    // Points 4, 2, 4 give the places 1, 0, 2, cheapest first.
    for (const GameCard& card : champions)
        order.emplace_back(eval_->GetInPlayCardPoints(card, state), order.size());
    std::ranges::sort(order); // of equal ones the first stays first
    CardList sorted;
    for (const auto& [points, place] : order) sorted.push_back(champions[place]);
    return sorted;
}

// Null means that no attack is clear and the search decides. An attack names a single champion,
// and as the list runs from the cheapest up, the least valuable one that fits is sent.
GameMovePtr VaskAi2::TryAttackMove(const GameContext& context) {
    const GameState& state = context.State;
    if (!state.Phase().Is(GamePhaseEnum::Cur_MainPhase)) return nullptr;
    const GameContextInputPtr input = VaskAi2Extensions::GetInput(context, aiPlayerId_);
    // Prompts are left to the search. This test comes before the cast below, whose failure throws,
    // also for null input.
    if (dynamic_cast<const GameContextEffectInput*>(input.get())) return nullptr;
    const auto* cards = dynamic_cast<const GameContextCardInput*>(input.get());
    if (!cards) throw zub::InvalidOperationError("The computer player is asked when it cannot act");
    const auto attackWith = [](int cardId) {
        return std::make_shared<DeclareAttackersMove>(std::vector{cardId}, false);
    };

    CardList attackers;
    for (const ActionCard& card : cards->Actions)
        if (card.CanAttack) attackers.push_back(state.GetCard(card.Id));
    attackers = byPoints(std::move(attackers), state);
    for (const GameCard& attacker : attackers)
        if (attacker.Is(state, PropertyId::Unblockable)) return attackWith(attacker.Id);

    CardList blockers = state.GetCards(CardLocation::InPlay, state.OtherPlayer(aiPlayerId_).PlayerId());
    erase_if(blockers, [&](const GameCard& blocker) {
        return !blocker.IsChampion() || blocker.Position != CardPosition::Prepared ||
               std::ranges::none_of(attackers, [&](const GameCard& attacker) {
                   return attacker.CanBeBlockedBy(state, blocker);
               });
    });
    blockers = byPoints(std::move(blockers), state);
    if (blockers.empty())
        for (const GameCard& attacker : attackers) {
            // The attackers were taken from these actions, so the find succeeds. A champion with
            // usable powers is held back here, as is one with Offense 1 or less.
            const auto action = std::ranges::find(cards->Actions, attacker.Id, &ActionCard::Id);
            if (!action->CanUsePowers && attacker.Offense(state, true) > 1) return attackWith(attacker.Id);
        }

    const std::vector<Combatant> free =
        GetOverkillAttackers(combatantsOf(attackers, state), combatantsOf(blockers, state), {});
    if (free.empty()) return nullptr;
    int damage = 0;
    for (const Combatant& attacker : free) damage += attacker.Offense;
    const int ownCards = state.CountCards(CardLocation::InPlay, aiPlayerId_);
    // One of the tests is enough, and each needs more than its limit: six free attackers, damage
    // above the next player's health, or, against two blockers, seven own cards in play.
    const bool isClear = free.size() > overwhelmingAttackers || damage > state.NextPlayer().Health ||
                         ownCards > static_cast<int>(blockers.size()) + overwhelmingCards;
    return isClear ? attackWith(free.front().Id) : nullptr;
}

std::vector<Combatant> VaskAi2::GetOverkillAttackers(std::vector<Combatant> attackers,
                                                     std::vector<Combatant> blockers,
                                                     std::vector<Combatant> directAttackers) {
    // Pairs an attacker with the first remaining blocker that can stop it and uses that blocker
    // up. With three attackers and two blockers that can block anyone, the third attacker is free.
    // The pairing is greedy, so the order of both lists affects the result.
    for (const Combatant& attacker : attackers) {
        const auto blocker = std::ranges::find_if(
            blockers, [&](const Combatant& candidate) { return attacker.CanBeBlockedBy(candidate); });
        if (blocker == blockers.end())
            directAttackers.push_back(attacker);
        else
            blockers.erase(blocker);
    }
    return directAttackers;
}

// `place` may be at most the current size. Callers hold references to earlier places while
// positions_ grows, so its container must not move elements when one is added at the end.
GameContext& VaskAi2::copyOf(const GameContext& context, std::size_t place) {
    if (place == positions_.size()) return positions_.emplace_back(context);
    return positions_[place] = context;
}

std::optional<AiEval> VaskAi2::findBestMove(const GameContext& context, int ply, std::size_t movesAhead) {
    if (diag_searchCount_ > searchBudget) return {};
    const GameContextInputPtr input = VaskAi2Extensions::GetInput(context, aiPlayerId_);
    if (!input) return {};
    const Moves moves = EnumerateMoves(*input, context);
    diag_searchCount_ += static_cast<int>(moves.size());
    std::optional<AiEval> best;
    std::optional<float> turnValue;
    for (const GameMovePtr& move : moves) {
        // Each move overwrites the copy used for the one before it. Deeper searches write only to
        // later places, so `context` and `next` stay intact.
        GameContext& next = copyOf(context, movesAhead);
        move->Execute(next);
        AiEval rated;
        if (next.State.CurrentPlayerId() == context.State.CurrentPlayerId()) {
            rated.StateValue = valueOf(next, ply, movesAhead);
        } else {
            // What a turn was worth shows before it ends: afterwards the other player has drawn and may act.
            // So all moves that end it are worth the same, and what they lead to decides only between them.
            if (!turnValue) turnValue = eval_->EvalState(context.State, aiPlayerId_);
            rated.StateValue = *turnValue;
            rated.NextTurnValue = eval_->EvalState(next.State, aiPlayerId_);
        }
        if (best && !rated.IsBetterThan(*best)) continue;
        rated.Move = move;
        best = std::move(rated);
    }
    return best;
}

float VaskAi2::valueOf(const GameContext& context, int ply, std::size_t movesAhead) {
    const GameState& state = context.State;
    if (actingPlayerId(state) == aiPlayerId_ && !state.GameEnded()) {
        const bool isPrompt = state.ResolvingTriggers(); // answering it takes no depth
        // At ply 2 one more own move is searched at ply 1, where the evaluator then judges. A
        // prompt is searched at an unchanged ply, so the budget, not the depth, limits a long
        // chain of prompts. If the deeper search returns nothing, the position itself is judged.
        if (isPrompt || ply >= 2)
            if (const auto deeper = findBestMove(context, isPrompt ? ply : ply - 1, movesAhead + 1))
                return deeper->StateValue;
    }
    return eval_->EvalState(state, aiPlayerId_);
}

} // namespace QueltServerCore
