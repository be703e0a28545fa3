/*
 * Finds moves from a search of coming combats and from the advice on cards, and answers prompts by
 * rating what they offer. For attack and block, the champions in play become lists of values,
 * ABLogic searches them, and the champions it picks are turned back into card ids. For powers and
 * cards, FindCard settles on one card by the weight of its advice, and usePower and play build the
 * move from that advice. Prompts go another way: pickTargets ranks what RateTargets has rated, and
 * splitDamage deals out damage source by source. A rule that finds nothing returns null, while
 * advice that does not fit its card throws.
 */
#include "ai/OldQueltAi.h"

#include "ai/ABLogic.h"
#include "ai/TargetEvaluators.h"
#include "engine/effects/Ability.h"
#include "engine/effects/AssignDamageEffect.h"
#include "engine/effects/DamageEffects.h"
#include "engine/GameMove.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

using namespace ABLogic2;

// What a search of combats looks at.
constexpr std::size_t championsOnASide = 4;
constexpr int attacksAhead = 4;

using Side = std::vector<ChampionDef>;

Side sideOf(const CardList& champions, const GameState& state) {
    static const auto board = BaseTargetEvaluator::GetInstance("Board");
    Side side;
    for (const GameCard& champion : champions) {
        const CardData data = champion.BareCardData(state);
        const EffectTarget target(data.Id, TargetType::Card);
        side.push_back({static_cast<float>(board->Evaluate(target, state)),
                        static_cast<float>(board->Evaluate(target, state, true)), data.Offense, data.Defense,
                        data});
    }
    return side;
}

// The cheapest ones, for whom a fight is no great loss.
Side cheapest(Side side) {
    // Equal values keep their order, so the same board gives the same list. The cut keeps the
    // search small: four champions have 16 possible groups, eight would have 256.
    std::ranges::stable_sort(side, {}, &ChampionDef::ChampionValue);
    if (side.size() > championsOnASide) side.resize(championsOnASide);
    return side;
}

std::vector<ChampionState> onBoard(const Side& side) {
    // The states hold pointers to the elements of `side`. It must stay alive and unchanged while
    // they are in use, and also while the moves of a search are read, as these point to the same
    // elements. That is why the callers keep their sides in named variables and do not pass
    // temporaries.
    std::vector<ChampionState> champions;
    for (const ChampionDef& champion : side) champions.push_back({&champion, champion.Data.Position});
    return champions;
}

std::vector<int> idsOf(const ChampionDefs& champions) {
    std::vector<int> ids;
    for (const ChampionDef* champion : champions) ids.push_back(champion->Data.Id);
    return ids;
}

CardList preparedChampions(const GameState& state, int playerId) {
    return state.GetCards(CardLocation::InPlay, [&](const GameCard& card) {
        return card.IsChampion() && card.Position == CardPosition::Prepared &&
               card.ControllerId(state) == playerId;
    });
}

// Champions that do something while they stay are too good to fight, unless nothing can happen to them.
bool isFighter(const GameCard& champion, const GameState& state) {
    // An available power rules a champion out at once, even an unbreakable one. After that, each
    // triggered ability must react to at least one of the listed times; a champion without such
    // abilities passes, as there is nothing to check. One ability for EntersPlay is fine, but a
    // second one that reacts to none of these times keeps the champion at home unless it is
    // Unblockable or Unbreakable.
    if (!champion.GetAvailablePowers(state).empty()) return false;
    using enum TriggerTime;
    static constexpr TriggerTime comingAndGoing[] = {CardLeavesDiscardPile, CardRecalled, EntersPlay, Loyalty,
                                                     Tribute};
    const auto isOver = [](const TriggeredAbility* ability) {
        return std::ranges::any_of(comingAndGoing, [&](TriggerTime time) { return ability->Reacts(time); });
    };
    return std::ranges::all_of(champion.Definition->TriggeredAbilities, isOver) ||
           champion.Is(state, PropertyId::Unblockable) || champion.Is(state, PropertyId::Unbreakable);
}

std::unique_ptr<BaseTargetEvaluator> evaluatorFor(const TargetedEffect& effect, const GameState& state) {
    auto evaluator = BaseTargetEvaluator::GetInstance(effect.TargetEffectType);
    // Some evaluators need more than the target: the damage one must know the amount, and the
    // discard one the advice on playing each card in the hand of the resolving player. They have
    // to be filled in here, before the first call of Evaluate.
    if (auto* damage = dynamic_cast<DamageTargetEvaluator*>(evaluator.get())) {
        if (const auto* dealing = dynamic_cast<const DealDamageToTargetEffect*>(&effect))
            damage->Damage = dealing->Damage;
        if (effect.GetMembers().ClassName == "Wither") damage->Damage = 3;
    }
    if (auto* discard = dynamic_cast<DiscardTargetEvaluator*>(evaluator.get()))
        for (const GameCard& card : state.GetCards(CardLocation::Hand, state.ResolvingPlayerId()))
            AiGameExtensions::GetCardEvalResult(GameContext(state), card.Id, AiActionType::Play)
                .MatchAction([&](const CardEvalResult& eval) { discard->Evals.push_back(eval); });
    return evaluator;
}

// The effect behind a prompt; null when it is of another kind.
template <class Kind>
std::shared_ptr<const Kind> effectOf(const EffectInfo& prompt, const GameState& state) {
    // Null also when no effect waits under the id of the prompt. RateTargets treats this as an
    // error, splitDamage falls back to a general evaluator.
    const EffectContextPtr waiting = state.GetEffectContext(prompt.Id);
    return waiting ? std::dynamic_pointer_cast<const Kind>(waiting->Effect) : nullptr;
}

} // namespace

// --- Combat ---

GameMovePtr OldQueltAi::attack() const {
    if (std::ranges::none_of(actions(), &ActionCard::CanAttack)) return nullptr;
    const GamePlayer &player = state().InitiativePlayer(), &other = state().OtherPlayer(player.PlayerId());
    CardList fighters = preparedChampions(state(), player.PlayerId());
    // Only the own side is sorted out in this way. The champions of the opponent all count as
    // possible blockers, whatever abilities they have, until `cheapest` shortens the list.
    erase_if(fighters, [&](const GameCard& champion) { return !isFighter(champion, state()); });
    const Side attackers = cheapest(sideOf(fighters, state())),
               blockers = cheapest(sideOf(preparedChampions(state(), other.PlayerId()), state()));
    const ABMove best = ABLogic::EvalAttack(
        {}, attacksAhead, {player.Health, other.Health, onBoard(attackers), onBoard(blockers)});
    if (best.Moves.empty()) return nullptr;
    auto move = std::make_shared<DeclareAttackersMove>(idsOf(best.Moves), false);
    move->StateValue = best.EvalValue;
    return move;
}

GameMovePtr OldQueltAi::block() const {
    if (std::ranges::none_of(actions(), &ActionCard::CanBlock)) return nullptr;
    const GamePlayer &player = state().InitiativePlayer(), &other = state().OtherPlayer(player.PlayerId());
    // All declared attackers are kept, because the block has to answer each of them; only the
    // reserve and the blockers are cut down for the search.
    const Side attackers = sideOf(state().GetCombatants(state().CurrentPlayerId()), state()),
               reserve = cheapest(sideOf(preparedChampions(state(), other.PlayerId()), state())),
               blockers = cheapest(sideOf(preparedChampions(state(), player.PlayerId()), state()));
    ChampionDefs attacking;
    for (const ChampionDef& attacker : attackers) attacking.push_back(&attacker);
    // The position is given from the side of the attacker, as in `attack`: first the health and
    // champions of the one who attacks. Here that is the opponent, so the two players change
    // places.
    const ABMove best = ABLogic::EvalBlock(
        {}, attacksAhead, {other.Health, player.Health, onBoard(reserve), onBoard(blockers)}, attacking);
    if (!best.Moves.empty()) return std::make_shared<DeclareBlockersMove>(idsOf(best.Moves), best.EvalValue);
    // The search may prefer no block. A player with MustBlock still has to name someone, and since
    // the list is sorted by value, its front is the champion that is missed least.
    if (blockers.empty() || !state().PlayerProperties.Has(player.PlayerId(), PropertyId::MustBlock))
        return nullptr;
    return std::make_shared<DeclareBlockersMove>(std::vector{blockers.front().Data.Id});
}

// --- Powers and cards ---

const ActionCard* OldQueltAi::FindCard() const {
    // Advice with a weight of 0 is followed only while the opponent has no gold. With gold on the
    // other side a card needs a weight above 0, and a negative weight is turned down in both
    // cases.
    const bool opponentCanAnswer = state().OtherPlayer(state().InitiativePlayerId()).Gold != 0;
    const ActionCard* best = nullptr;
    for (const ActionCard& card : actions()) {
        if (!card.CanPlay && !card.CanUsePowers) continue;
        const CardEvalResult* eval = card.HighestEval();
        if (!eval) throw zub::InvalidOperationError("There is no advice on " + card.ToString());
        if (eval->Weight < 0 || (eval->Weight == 0 && opponentCanAnswer)) continue;
        // Only a higher weight replaces the best so far, so of the weights 1, 3 and 3 the second
        // card wins.
        if (!best || eval->Weight > best->HighestEval()->Weight) best = &card;
    }
    return best;
}

GameMovePtr OldQueltAi::usePower() const {
    const ActionCard* card = FindCard();
    // Only the favoured card is looked at. When its advice is to play it, there is no power to
    // use, even if another card has one with a lower weight.
    if (!card || card->HighestEval()->Type != AiActionType::UsePower) return nullptr;
    const auto index = static_cast<std::size_t>(card->HighestEval()->ChoiceIndex);
    // An index of -1 becomes a huge number when it is made unsigned, so this one comparison turns
    // down both a missing index and one past the end.
    return index < card->Powers.size() ? std::make_shared<PlayPowerMove>(card->Powers[index].Id, nullptr)
                                       : nullptr;
}

GameMovePtr OldQueltAi::play() const {
    const ActionCard* card = FindCard();
    if (!card) return nullptr;
    const int index = card->HighestEval()->ChoiceIndex;
    switch (card->HighestEval()->Type) {
    case AiActionType::Attack:
    case AiActionType::Block:
        return nullptr;
    case AiActionType::UsePower:
        return card->Powers.empty() ? nullptr
                                    : std::make_shared<PlayPowerMove>(card->Powers.front().Id, nullptr);
    case AiActionType::Play:
        break;
    default:
        throw zub::OutOfRangeError("The advice on a card is about its targets: " + card->ToString());
    }
    // -1 says that the advice names no choice, and the card is played without inputs. Any other
    // index must fit the first effect of the card, which has to be a choice; otherwise advice and
    // card contradict each other, and that is an error. A choice that exists but is unavailable
    // just gives no move.
    if (index == -1) return std::make_shared<PlayCardMove>(card->Id, EffectInputs{}, false);
    const auto* prompt =
        card->Effects.empty() ? nullptr : dynamic_cast<const ChoiceEffectInfo*>(card->Effects.front().get());
    if (!prompt || index < 0 || index >= std::ssize(prompt->Choices))
        throw zub::OutOfRangeError("The advice names a choice that there is not: " + card->ToString());
    if (!prompt->Choices[static_cast<std::size_t>(index)].Available) return nullptr;
    return std::make_shared<PlayCardMove>(
        card->Id, EffectInputs{std::make_shared<ChoiceEffectInput>(index, prompt->Id)}, false);
}

// --- Prompts ---

std::vector<CardEvalResult> OldQueltAi::RateTargets(const TargetedEffectInfo& prompt,
                                                    const GameState& state) {
    const auto effect = effectOf<TargetedEffect>(prompt, state);
    if (!effect) throw zub::InvalidOperationError("The prompt has no effect that wants targets");
    std::unique_ptr<BaseTargetEvaluator> evaluator;
    // Advice that the effect brings along goes before the general evaluator, which is made only
    // when there is none. An effect with neither gets ratings without reasons, so the result still
    // has one entry for each target.
    if (effect->Evals.empty() && !effect->TargetEffectType.empty()) evaluator = evaluatorFor(*effect, state);
    std::vector<CardEvalResult> ratings;
    for (const EffectTarget& target : prompt.Targets) {
        std::vector<ModifierResult> reasons;
        if (evaluator)
            reasons.push_back({true, effect->TargetEffectType, evaluator->Evaluate(target, state)});
        for (const auto& eval : effect->Evals)
            if (eval->Type == AiActionType::Target)
                std::ranges::copy(eval->GetResult(target, state).Modifiers, std::back_inserter(reasons));
        ratings.emplace_back(AiActionType::Target, -1, std::move(reasons), target);
    }
    return ratings;
}

std::vector<EffectTarget> OldQueltAi::pickTargets(const TargetedEffectInfo& prompt, const GameState& state) {
    if (isMulligan(prompt, state)) return DefaultAnswers::pickTargets(prompt, state);
    std::vector<CardEvalResult> ratings = RateTargets(prompt, state);
    // Highest weight first, and equal ones as offered. With weights 1, 5, -3 and 5 and room for
    // two, the second and the fourth target are picked. The weight decides only the order: with
    // room for four, the one with -3 is taken too.
    std::ranges::stable_sort(ratings, std::greater(), &CardEvalResult::Weight);
    std::vector<EffectTarget> targets;
    for (const CardEvalResult& rating : ratings)
        if (std::ssize(targets) < prompt.MaxTargets) targets.push_back(rating.Target);
    return targets;
}

std::vector<DamageAssignment> OldQueltAi::splitDamage(const AssignDamageEffectInfo& prompt,
                                                      const GameState& state) {
    // Without an event effect the assignments in the prompt stand as they are. Of the others, two
    // cards have a split of their own, and the rest get an empty answer.
    if (!prompt.EventEffect) return prompt.Assignments;
    if (prompt.SourceStringId == "lightning_storm") return splitLightningStorm(prompt, state);
    if (prompt.SourceStringId != "rain_of_fire") return {};
    const auto effect = effectOf<AssignDamageEffect>(prompt, state);
    const auto evaluator = BaseTargetEvaluator::GetInstance(effect ? effect->TargetEffectType : "Damage");
    std::vector<DamageTarget> targets = prompt.Targets;
    std::vector<DamageAssignment> split;
    for (const DamageSource& source : prompt.Sources) {
        if (targets.empty()) break;
        // The worth of a target depends on the amount, so the evaluator is set to each source
        // before the targets are compared.
        if (auto* damage = dynamic_cast<DamageTargetEvaluator*>(evaluator.get()))
            damage->Damage = source.Damage;
        const auto best = std::ranges::max_element(targets, {}, [&](const DamageTarget& target) {
            return evaluator->Evaluate(EffectTarget(target.Id, target.Type), state);
        });
        // The assignment must be made before the erase, which ends the validity of `best`. Taking
        // the target out gives each at most one source: with three sources and two targets, the
        // third source is left unassigned.
        split.push_back(Assign(source, *best));
        targets.erase(best);
    }
    return split;
}

} // namespace QueltServerCore
