/*
 * Chooses a move for the player who must act, together with the answers planned for that player's
 * own prompts. Candidates are the answers to a waiting prompt or else the plays on offer; powers
 * that cost expending push out all other candidates, and only without them do the attack and block
 * rules speak. What is left goes to Lookahead, which plays candidates on copies and recurses
 * through the player's prompts, with one count of positions for the whole decision. The overrides
 * at the end search nothing: where chance decides, they shuffle with the object's generator.
 */
#include "ai/VaskAi.h"

#include "ai/AiGameExtensions.h"
#include "engine/effects/Ability.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "engine/GamePhase.h"
#include "foundation/Combinations.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"
#include "foundation/Logging.h"

#include <algorithm>
#include <numeric>

namespace QueltServerCore {

namespace {

using Moves = std::vector<GameMovePtr>;

// The answers to prompts multiply. After so many positions only the first answer to each is followed.
constexpr std::size_t patience = 20000;

GameContext quietGame(const GameState& state) {
    GameContext game(state);
    game.RecordsActions = false;
    return game;
}

// What the acting player may do with cards; none while a prompt waits.
std::vector<ActionCard> actionsIn(const GameState& state) {
    return state.GameEnded() ? std::vector<ActionCard>() : quietGame(state).GetActionCards(true);
}

// Tries moves for one decision.
class Lookahead {
public:
    struct AiMove {
        float Result = 0;  // what the player gains
        Moves ResultMoves; // the move, and his answers
    };

    // The start value is fixed here and positions_ is not reset, so one object serves one
    // decision.
    explicit Lookahead(const GameState& start)
        : playerId_(start.ActingPlayer().PlayerId()), startValue_(VaskAi::EvalState(start, playerId_)) {}

    // The first of the best ones. A pass is never worth a thought.
    AiMove GetBestMove(const Moves& moves, const GameState& state) {
        // Throws if there is nothing but passes, so the caller must deal with a lone pass, as
        // NextMoves does. The best of the rest is returned even if its Result is negative.
        std::optional<AiMove> best;
        for (const GameMovePtr& move : moves) {
            if (dynamic_cast<const PassMove*>(move.get())) continue;
            // Only answers to prompts are cut short; a list of ordinary moves is still rated to
            // its end. `best` must be set first, so that even with the budget spent one answer is
            // followed through.
            if (best && state.ResolvingTriggers() && positions_ >= patience) break;
            AiMove rated = evaluate(move, state);
            if (!best || rated.Result > best->Result) best = std::move(rated);
        }
        if (!best) throw zub::InvalidOperationError("Sequence contains no elements");
        return std::move(*best);
    }

private:
    int playerId_;
    float startValue_;
    std::size_t positions_ = 0;

    AiMove evaluate(const GameMovePtr& move, const GameState& before) {
        ++positions_;
        GameContext game = quietGame(before);
        try {
            move->Execute(game);
        } catch (const std::exception& error) {
            zub::ZubLogger::LogWarning("{0} cannot be tried: {1}", move->Kind(), error.what());
            throw;
        }
        const GameState& state = game.State;
        const int actingId = state.ActingPlayer().PlayerId();
        if (state.GameEnded() || !state.ResolvingTriggers() || actingId != playerId_)
            return {VaskAi::EvalState(state, actingId) - startValue_, {move}};
        const Moves answers = VaskAi::GetEffectMoves(*state.EffectsQueue().front(), state, answersLeft());
        // A prompt without an answer ends this line of play: the position counts as worth 0, which
        // makes the result minus the start value.
        if (answers.empty()) return {-startValue_, {move}};
        AiMove best = GetBestMove(answers, state);
        best.Result -= startValue_;
        // Each level puts its move in front on the way back, so the list reads in the order of
        // play.
        best.ResultMoves.insert(best.ResultMoves.begin(), move);
        return best;
    }

    // Not 0, since evaluate would take an empty list for a prompt without answers. After 19990
    // positions up to 10 target answers are built, from 20000 on just one.
    std::size_t answersLeft() const { return positions_ < patience ? patience - positions_ : 1; }
};

// A mulligan answer names one to three targets. Any other takes as many as it may: with MaxTargets
// 2 and 5 offered, two; with 1 offered, that one. A prompt that is not optional and offers fewer
// than MinTargets gets an empty list.
Moves targetMoves(const TargetedEffectInfo& prompt, bool isMulligan, std::size_t most) {
    const int offered = static_cast<int>(prompt.Targets.size());
    Moves moves;
    const auto addAll = [&](int count) {
        for (auto targets : zub::Combinations::Combination(prompt.Targets, count)) {
            if (moves.size() >= most) return;
            moves.push_back(std::make_shared<ResolveTargetedEffectMove>(prompt.Id, std::move(targets)));
        }
    };
    if (isMulligan)
        for (int count = 1; count <= 3; ++count) addAll(count);
    else if (prompt.Optional || offered >= prompt.MinTargets)
        addAll(std::min(prompt.MaxTargets, offered));
    return moves;
}

// Each source hits another target. The first one takes every target in turn.
std::vector<std::vector<DamageAssignment>> rainOfFire(const AssignDamageEffectInfo& prompt) {
    const std::size_t targets = prompt.Targets.size();
    std::vector<std::vector<DamageAssignment>> splits(targets);
    // With sources S1, S2 and targets A, B, C the splits are A B, B C and C A. The smaller count
    // bounds the inner loop so that no target is hit twice; sources beyond the number of targets
    // stay unassigned.
    for (std::size_t first = 0; first < targets; ++first)
        for (std::size_t i = 0; i < std::min(prompt.Sources.size(), targets); ++i)
            splits[first].push_back(Assign(prompt.Sources[i], prompt.Targets[(first + i) % targets]));
    return splits;
}

bool costsExpending(const GameMovePtr& move, const GameState& state) {
    const auto* use = dynamic_cast<const PlayPowerMove*>(move.get());
    if (!use) return false;
    const std::vector<CardPower> powers = state.AllPowers();
    const auto power = std::ranges::find(powers, use->PowerId, &CardPower::Id);
    return power != powers.end() && power->Definition->HasCost(PowerCostEnum::Expend);
}

// The strongest champion that beats everyone who could block it.
GameMovePtr findAttack(const GameState& state, const std::vector<ActionCard>& actions) {
    // Either condition is enough to go on: the current player is in the main phase with gold left,
    // or the next player has no gold.
    if (!(state.Phase().Is(GamePhaseEnum::Cur_MainPhase) && state.CurrentPlayer().Gold > 0) &&
        state.NextPlayer().Gold != 0)
        return nullptr;
    const CardList others = state.GetCards(CardLocation::InPlay, [&](const GameCard& card) {
        return card.IsChampion() && VaskAi::CanBlock(card, state);
    });
    const auto beatsAll = [&](const GameCard& champion) {
        CardList blockers = others;
        erase_if(blockers, [&](const GameCard& blocker) {
            return blocker.ControllerId(state) == champion.ControllerId(state) ||
                   !champion.CanBeBlockedBy(state, blocker);
        });
        // Equal numbers are enough: Offense 4 beats Defense 4. The blockers are compared one at a
        // time, not as a sum.
        return zub::Every(blockers, [&](const GameCard& blocker) {
            return champion.Offense(state, true) >= blocker.Defense(state);
        });
    };
    std::optional<GameCard> best;
    for (const ActionCard& action : actions) {
        if (!action.CanAttack) continue;
        const GameCard champion = state.GetCard(action.Id);
        if (VaskAi::CanAttack(champion, state) && beatsAll(champion) &&
            (!best || champion.Offense(state, true) > best->Offense(state, true)))
            best = champion;
    }
    return best ? std::make_shared<DeclareAttackersMove>(std::vector{best->Id}, false) : nullptr;
}

// As many of the cheapest champions as it takes to break all attackers, or all there are.
GameMovePtr findBlock(const GameState& state, const std::vector<ActionCard>& actions) {
    if (!state.Phase().Is(GamePhaseEnum::Block)) return nullptr;
    std::vector<std::pair<float, GameCard>> champions;
    for (const ActionCard& action : actions)
        if (action.CanBlock)
            if (const GameCard card = state.GetCard(action.Id); VaskAi::CanBlock(card, state))
                champions.emplace_back(VaskAi::ChampionValue(card, state), card);
    std::ranges::stable_sort(champions, {}, &std::pair<float, GameCard>::first);
    int defense = 0, offense = 0;
    for (const GameCard& attacker : state.GetCombatants(state.CurrentPlayerId()))
        defense += attacker.Defense(state);
    std::vector<int> blockers;
    for (const auto& [value, champion] : champions) {
        blockers.push_back(champion.Id);
        offense += champion.Offense(state, true);
        // The total must exceed the attackers' combined Defense. Against Defense 3 and 4, blockers
        // with Offense 4, 3 and 2 all go in, because 4 + 3 only equals 7.
        if (offense > defense) break;
    }
    return blockers.empty() ? nullptr : std::make_shared<DeclareBlockersMove>(std::move(blockers));
}

} // namespace

GameMovePtr VaskAi::NextMove(const GameContext& context) {
    return NextMoves(context.State).front();
}

std::vector<GameMovePtr> VaskAi::NextMoves(const GameState& state) {
    Moves moves;
    if (state.ResolvingTriggers()) moves = GetEffectMoves(*state.EffectsQueue().front(), state, patience);
    if (moves.empty()) moves = GetMoves(state);
    Moves expending;
    std::ranges::copy_if(moves, std::back_inserter(expending),
                         [&](const GameMovePtr& move) { return costsExpending(move, state); });
    if (expending.empty()) {
        // While a prompt waits this list is empty, so neither rule can displace the answers
        // gathered above.
        const std::vector<ActionCard> actions = actionsIn(state);
        if (GameMovePtr attack = findAttack(state, actions)) return {std::move(attack)};
        if (GameMovePtr block = findBlock(state, actions)) return {std::move(block)};
    } else {
        moves = std::move(expending);
    }
    // A single candidate skips the search. This is more than a saving: GetBestMove would throw if
    // that candidate were a pass.
    return moves.size() == 1 ? moves : Lookahead(state).GetBestMove(moves, state).ResultMoves;
}

// Only the first listed power of a card is considered. The default move goes last and keeps the
// list from being empty, which NextMove relies on when it calls front().
std::vector<GameMovePtr> VaskAi::GetMoves(const GameState& state) {
    Moves moves;
    for (const ActionCard& card : actionsIn(state)) {
        if (card.CanPlay) moves.push_back(std::make_shared<PlayCardMove>(card.Id, EffectInputs{}, false));
        if (card.CanUsePowers && !card.Powers.empty())
            moves.push_back(std::make_shared<PlayPowerMove>(card.Powers.front().Id, nullptr));
    }
    moves.push_back(GetDefaultMove(state));
    return moves;
}

// `most` limits the target combinations; choices and damage splits are listed in full. A prompt of
// none of these kinds gets the plain resolving move.
std::vector<GameMovePtr> VaskAi::GetEffectMoves(const EffectInfo& prompt, const GameState& state,
                                                std::size_t most) {
    if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&prompt))
        return targetMoves(*targeted, isMulligan(prompt, state), most);
    Moves moves;
    if (const auto* choice = dynamic_cast<const ChoiceEffectInfo*>(&prompt)) {
        // The move carries the place in the full list: if the second of three choices is
        // unavailable, the moves hold 0 and 2. With none available the result is empty.
        for (std::size_t i = 0; i < choice->Choices.size(); ++i)
            if (choice->Choices[i].Available)
                moves.push_back(std::make_shared<ResolveChoiceEffectMove>(prompt.Id, static_cast<int>(i)));
        return moves;
    }
    const auto* damage = dynamic_cast<const AssignDamageEffectInfo*>(&prompt);
    if (!damage) return {std::make_shared<ResolveEffectMove>(prompt.Id)};
    const auto add = [&](std::vector<DamageAssignment> split) {
        moves.push_back(std::make_shared<ResolveAssignDamageEffectMove>(prompt.Id, std::move(split)));
    };
    if (damage->EventEffect && prompt.SourceStringId == "rain_of_fire")
        for (auto& split : rainOfFire(*damage)) add(std::move(split));
    if (damage->EventEffect && prompt.SourceStringId == "lightning_storm")
        add(splitLightningStorm(*damage, state));
    // Added after the special splits too, so a damage prompt has at least one answer.
    add(damage->Assignments);
    return moves;
}

// --- Answers by chance ---

int VaskAi::choose(const ChoiceEffectInfo& prompt) {
    std::vector<int> order(prompt.Choices.size());
    std::iota(order.begin(), order.end(), 0);
    zub::ShuffleList(order, random_);
    for (int index : order)
        if (prompt.Choices[static_cast<std::size_t>(index)].Available) return index;
    throw zub::InvalidOperationError("Sequence contains no matching element");
}

std::vector<EffectTarget> VaskAi::pickTargets(const TargetedEffectInfo& prompt, const GameState& state) {
    if (isMulligan(prompt, state)) return DefaultAnswers::pickTargets(prompt, state);
    std::vector<EffectTarget> targets = prompt.Targets;
    zub::ShuffleList(targets, random_);
    // The cut follows the shuffle, so chance decides which targets remain. The max keeps a
    // negative MaxTargets from turning into a huge size.
    if (std::ssize(targets) > prompt.MaxTargets)
        targets.resize(static_cast<std::size_t>(std::max(prompt.MaxTargets, 0)));
    return targets;
}

std::vector<DamageAssignment> VaskAi::splitDamage(const AssignDamageEffectInfo& prompt,
                                                  const GameState& state) {
    if (!prompt.EventEffect) return prompt.Assignments;
    if (prompt.SourceStringId == "lightning_storm") return splitLightningStorm(prompt, state);
    // Other events, and a rain without targets, get an empty split. The test for targets also
    // protects front() below, as no targets would give no splits.
    if (prompt.SourceStringId != "rain_of_fire" || prompt.Targets.empty()) return {};
    AssignDamageEffectInfo shuffled = prompt;
    zub::ShuffleList(shuffled.Targets, random_);
    return rainOfFire(shuffled).front();
}

} // namespace QueltServerCore
