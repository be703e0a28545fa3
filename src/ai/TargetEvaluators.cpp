/*
 * Gives a number to each card or player that an effect could pick: the higher, the more it is
 * wanted for that purpose. GetInstance finds the evaluator by the name of the purpose; Evaluate
 * looks up the target in the state and hands it to EvaluateCard or EvaluatePlayer. Many kinds
 * share scoreChampion and differ in the weights they pass, while others add terms of their own or
 * count in another way. Damage and discards also depend on values held by the evaluator, Damage
 * and Evals, which must be there before the first question.
 */
#include "ai/TargetEvaluators.h"

#include "ai/BreakCombatTargetValue.h"
#include "engine/effects/MovementEffects.h"
#include "engine/effects/PowerCosts.h"
#include "engine/GamePhase.h"
#include "engine/GameState.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <climits>
#include <cstdlib>

namespace QueltServerCore {

namespace {

// Asks the state by card id, so the answer is the same for a changed copy of the card, such as
// Evaluate makes.
bool holds(const GameState& state, const GameCard& card, PropertyId property) {
    return state.CardProperties.Has(card.Id, property);
}

bool isOneOf(const GameCard& card, std::initializer_list<std::string_view> stringIds) {
    return std::ranges::find(stringIds, std::string_view(card.StringId())) != stringIds.end();
}

bool isExpendPower(const Power* power) {
    return std::ranges::any_of(power->Costs, [](const PowerCostPtr& cost) {
        return dynamic_cast<const ExpendPowerCost*>(cost.get()) != nullptr;
    });
}

// Looks through the abilities of the card's definition; those that are not triggered fail the cast
// and are passed over.
template <class Test>
bool anyTriggered(const GameCard& card, Test test) {
    return std::ranges::any_of(card.Definition->Abilities, [&](const AbilityPtr& ability) {
        const auto* triggered = dynamic_cast<const TriggeredAbility*>(ability.get());
        return triggered && test(*triggered);
    });
}

template <class Test>
bool anyPower(const GameCard& card, Test test) {
    return std::ranges::any_of(card.Definition->Powers, [&](const Power* power) { return test(*power); });
}

bool worksInDiscard(const Ability& ability) {
    return ability.ActiveInDiscardOnly;
}

// One matching time is enough.
bool reactsTo(const TriggeredAbility& ability, std::initializer_list<TriggerTime> times) {
    return std::ranges::any_of(times, [&](TriggerTime time) { return ability.Reacts(time); });
}

// What the kinds make of the same facts about a champion.
struct ChampionWeights {
    // The defaults are for effects that harm. The sets below name just what differs, in the order
    // of declaration, as designated initializers require.
    int Untargetable = -200;
    int OwnChampion = -200;
    int ExpendPower = 20;
    int Triggered = 15;
    int Unbanishable = 0;
    int Unbreakable = 0;
    int OffenseBelowDefense = 0;
    int Muse = 20;        // champions that draw or take cards
    int WantsToBreak = 0; // champions that one would rather see in the discard pile
    int DarkLeader = 0;
};

// A gold champion with 3/4 and a triggered ability gets 2 * 7 + 30 + 15 = 59 with the default
// weights. If the resolving player controls it, the result is 59 - 200 = -141, which puts own
// champions behind nearly all others.
int scoreChampion(const GameCard& card, const GameState& state, const ChampionWeights& weights) {
    // Offense, defense and controller come from the buffed copy, properties from the state, and
    // powers and abilities from the definition.
    const GameCard buffed = card.GetBuffedCard(state);
    const int offense = buffed.OriginalOffense, defense = buffed.OriginalDefense;
    const auto has = [&](PropertyId property) { return holds(state, card, property); };
    int score = 2 * (offense + defense);
    if (card.GoldCost() >= 1) score += 30;
    if (has(PropertyId::Untargetable)) score += weights.Untargetable;
    if (buffed.BaseControllerId == state.ResolvingPlayerId()) score += weights.OwnChampion;
    if (std::ranges::any_of(card.Definition->Powers, isExpendPower)) score += weights.ExpendPower;
    if (anyTriggered(card, [](const TriggeredAbility&) { return true; })) score += weights.Triggered;
    // One bonus for both: a champion that is Unblockable and Airborne gets 10, not 20.
    if (has(PropertyId::Unblockable) || has(PropertyId::Airborne)) score += 10;
    if (has(PropertyId::Breakthrough)) score += 5;
    if (has(PropertyId::Unbanishable)) score += weights.Unbanishable;
    if (has(PropertyId::Unbreakable)) score += weights.Unbreakable;
    // Zero except in transformWeights, where a free 2/6 without other traits falls from 16 to -84.
    if (offense < defense) score += weights.OffenseBelowDefense;
    if (isOneOf(card, {"thought_plucker", "muse"})) score += weights.Muse;
    if (isOneOf(card, {"soul_hunter", "trihorror", "winter_fairy"})) score += weights.WantsToBreak;
    if (isOneOf(card, {"dark_leader"})) score += weights.DarkLeader;
    return score;
}

// The same 30 that a champion gets for costing gold, so that events and champions can be compared.
int scoreEvent(const GameCard& card) {
    return card.GoldCost() > 0 ? 30 : 0;
}

// A penalty of 100 pushes down champions on which the effect would be wasted: here the
// unbanishable ones, in the next set the unbreakable ones. WantsToBreak changes its sign between
// the two, since banishing keeps such a champion out of the discard pile and breaking puts it
// there.
constexpr ChampionWeights banishWeights{
    .Unbanishable = -100, .Unbreakable = 10, .WantsToBreak = 15, .DarkLeader = -20};
constexpr ChampionWeights breakCombatWeights{
    .Unbanishable = 5, .Unbreakable = -100, .WantsToBreak = -50, .DarkLeader = -20};
constexpr ChampionWeights transformWeights{
    .OffenseBelowDefense = -100, .WantsToBreak = -50, .DarkLeader = -20};
constexpr ChampionWeights damageWeights{.Unbreakable = -100, .WantsToBreak = -50, .DarkLeader = -20};
constexpr ChampionWeights eraseWeights{.Muse = 0};
// The side does not matter here, so OwnChampion is 0. ExpendPower and Triggered are 0 because
// BoardTargetEvaluator counts both itself; other values would count them twice.
constexpr ChampionWeights boardWeights{.Untargetable = 20,
                                       .OwnChampion = 0,
                                       .ExpendPower = 0,
                                       .Triggered = 0,
                                       .Unbanishable = 5,
                                       .Unbreakable = 10};

// The weights are a template argument by reference, so they must be constants with static storage,
// like those above. Each set makes a class of its own.
template <const ChampionWeights& Weights>
class ChampionEvaluator : public BaseTargetEvaluator {
public:
    int EvaluateCard(const GameCard& card, const GameState& state) const override {
        return card.IsChampion() ? scoreChampion(card, state, Weights) : scoreEvent(card);
    }
};

class EraseTargetEvaluator : public BaseTargetEvaluator {
public:
    int EvaluateCard(const GameCard& card, const GameState& state) const override {
        if (!card.IsChampion()) return scoreEvent(card);
        int score = scoreChampion(card, state, eraseWeights);
        // For a card of the resolving player that somebody else controls. OwnChampion goes by the
        // controller, so its penalty does not apply to such a card.
        if (card.OwnerId == state.ResolvingPlayerId() && card.ControllerId(state) != card.OwnerId)
            score += 20;
        const auto entersAgain = [](const TriggeredAbility& ability) {
            return reactsTo(ability, {TriggerTime::Loyalty, TriggerTime::Tribute});
        };
        // An ability that reacts to Loyalty or Tribute takes 50 off, once, however many there are.
        return anyTriggered(card, entersAgain) ? score - 50 : score;
    }
};

class BoardTargetEvaluator : public BaseTargetEvaluator {
public:
    int EvaluateCard(const GameCard& card, const GameState& state) const override {
        if (!card.IsChampion()) return scoreEvent(card);
        const auto expendPowers = std::ranges::count_if(card.Definition->Powers, isExpendPower);
        // Here the number of expend powers counts: two give 10.
        int score = scoreChampion(card, state, boardWeights) + 5 * static_cast<int>(expendPowers);
        // An ability counts if it reacts to none of these times. One that reacts to EntersPlay and
        // to something else as well is left out.
        const auto goesOnActing = [](const TriggeredAbility& ability) {
            return !reactsTo(ability, {TriggerTime::CardLeavesDiscardPile, TriggerTime::CardRecalled,
                                       TriggerTime::EntersPlay, TriggerTime::Loyalty, TriggerTime::Tribute});
        };
        if (anyTriggered(card, goesOnActing)) score += 15;
        // An expended champion loses 3 points if the current player controls it, otherwise 2. The
        // position may be one that Evaluate has put into its copy.
        if (card.Position == CardPosition::Expended)
            score -= card.ControllerId(state) == state.CurrentPlayerId() ? 3 : 2;
        return card.Position == CardPosition::Flipped ? score - 2 : score;
    }
};

class BanishDiscardTargetEvaluator : public BaseTargetEvaluator {
public:
    int EvaluateCard(const GameCard& card, const GameState& state) const override {
        const bool triggersThere = anyTriggered(card, worksInDiscard),
                   powersThere = anyPower(card, worksInDiscard);
        const bool isLeftover = !triggersThere || !powersThere;
        int score = triggersThere || powersThere ? 51 : 1;
        if (anyPower(card, [](const Power& power) {
                return worksInDiscard(power) && power.HasCost(PowerCostEnum::Coin);
            }))
            score -= 10;
        // Turns the order round for own cards: a gold event with a trigger in the discard pile has
        // 51 for an opponent's card and -4 for an own one.
        if (card.OwnerId == state.ResolvingPlayerId()) score -= 55;
        if (card.IsChampion()) {
            if (isLeftover && card.GoldCost() == 1) score += 20;
            if (isLeftover && card.GoldCost() == 0) score += 10;
        } else {
            if (isOneOf(card, {"ancient_chant", "wolf_companion"})) score += 10;
            if (isLeftover && card.GoldCost() == 0) score += 5;
        }
        return score;
    }
};

// Also for putting into play.
class RecoverTargetEvaluator : public BaseTargetEvaluator {
public:
    int EvaluateCard(const GameCard& card, const GameState& state) const override {
        // Empty until a Play evaluation is found, so that a card whose only weight is -5 keeps -5
        // and does not rise to 0.
        std::optional<int> best;
        for (const auto& eval : card.Definition->Evals)
            if (eval->Type == AiActionType::Play)
                best = std::max(best.value_or(INT_MIN),
                                eval->GetResult(EffectTarget(card, state), state).Weight);
        // A card without such an evaluation counts as 0. Free cards stand 50 lower: a best weight
        // of 30 becomes -20.
        return best.value_or(0) - (card.GoldCost() == 0 ? 50 : 0);
    }
};

class RecycleTargetEvaluator : public BaseTargetEvaluator {
public:
    int EvaluateCard(const GameCard& card, const GameState&) const override {
        int score = 0;
        // Cards that can still do something in the discard pile start at 0. Of the others a gold
        // event gets 50, a free card 40 and a gold champion 30.
        if (!anyTriggered(card, worksInDiscard) && !anyPower(card, worksInDiscard)) {
            score = 50;
            if (card.GoldCost() == 0) score -= 10;
            if (card.IsChampion() && card.GoldCost() == 1) score -= 20;
        }
        return isOneOf(card, {"ancient_chant", "wolf_companion"}) ? score + 10 : score;
    }
};

class BuffTargetEvaluator : public BaseTargetEvaluator {
public:
    int EvaluateCard(const GameCard& card, const GameState& state) const override {
        if (!card.IsChampion()) return 0;
        const bool fights = card.IsCombatant(state);
        const int opponent = state.OtherPlayer(state.ResolvingPlayerId()).PlayerId();
        // From best to worst: own champion in combat 50, opposing one in combat 25, own idle one
        // 0, opposing idle one -25.
        if (card.ControllerId(state) == opponent) return fights ? 25 : -25;
        return fights ? 50 : 0;
    }
};

// Scores players only; asked about a card it throws, by way of the base class.
class PlayerTargetEvaluator : public BaseTargetEvaluator {
public:
    int EvaluatePlayer(const GamePlayer& player, const GameState& state) const override {
        return player.PlayerId() == state.ResolvingPlayerId() ? 0 : 10;
    }
};

// Whether an opponent's effect, and not the end of the turn, makes the player discard.
bool isForcedDiscard(const GameState& state) {
    if (state.EffectsQueue().empty()) return false;
    // Only the effect at the head of the queue is looked at. The queue holds descriptions, so the
    // effect itself is fetched by id, and a missing one counts as not forced.
    const EffectContextPtr effect = state.GetEffectContext(state.EffectsQueue().front()->Id);
    const auto* discard = effect ? dynamic_cast<const DiscardCardEffect*>(effect->Effect.get()) : nullptr;
    return discard && !discard->EndOfTurn;
}

// Make is a plain function pointer, which lets the table below be a constant.
struct Kind {
    std::string_view Name;
    std::unique_ptr<BaseTargetEvaluator> (*Make)();
};

template <class Type>
std::unique_ptr<BaseTargetEvaluator> make() {
    return std::make_unique<Type>();
}

// A new kind needs a row here to be found by name. PutToPlay and Recover share one evaluator.
constexpr Kind kinds[] = {{"Banish", make<ChampionEvaluator<banishWeights>>},
                          {"BanishDiscard", make<BanishDiscardTargetEvaluator>},
                          {"Board", make<BoardTargetEvaluator>},
                          {"BreakCombat", make<ChampionEvaluator<breakCombatWeights>>},
                          {"Buff", make<BuffTargetEvaluator>},
                          {"Damage", make<DamageTargetEvaluator>},
                          {"Discard", make<DiscardTargetEvaluator>},
                          {"Erase", make<EraseTargetEvaluator>},
                          {"Player", make<PlayerTargetEvaluator>},
                          {"PutToPlay", make<RecoverTargetEvaluator>},
                          {"Recover", make<RecoverTargetEvaluator>},
                          {"Recycle", make<RecycleTargetEvaluator>},
                          {"Transform", make<ChampionEvaluator<transformWeights>>}};

} // namespace

// The name must match exactly, and an unknown one throws instead of giving null. The caller owns a
// new object each time, so values set on it reach no other evaluator.
std::unique_ptr<BaseTargetEvaluator> BaseTargetEvaluator::GetInstance(std::string_view type) {
    const auto kind = std::ranges::find(kinds, type, &Kind::Name);
    if (kind != std::end(kinds)) return kind->Make();
    throw zub::ArgumentError("Can't find type " + std::string(type) + " of BaseTargetEvaluator");
}

int BaseTargetEvaluator::Evaluate(const EffectTarget& target, const GameState& state,
                                  bool valueExpended) const {
    if (target.TargetType == TargetType::Player) return EvaluatePlayer(state.GetPlayer(target.Id), state);
    const GameCard* found = state.FindCard(target.Id);
    // A card that the state does not know is worth 0 and is no error.
    if (!found) return 0;
    // A copy, so that the position can be changed without touching the state.
    GameCard card = *found;
    if (valueExpended) card.Position = CardPosition::Expended;
    return EvaluateCard(card, state);
}

// Not abstract, because a kind may score just cards or just players. The question it does not
// answer ends in this error or in the one below.
int BaseTargetEvaluator::EvaluateCard(const GameCard&, const GameState&) const {
    throw zub::NotImplementedError("This evaluator does not score cards");
}

int BaseTargetEvaluator::EvaluatePlayer(const GamePlayer&, const GameState&) const {
    throw zub::NotImplementedError("This evaluator does not score players");
}

int DamageTargetEvaluator::EvaluateCard(const GameCard& card, const GameState& state) const {
    if (!card.IsChampion()) return scoreEvent(card);
    // Best is damage that just suffices. Damage 5 takes nothing off at defense 5, 4 points at
    // defense 3, and 100 + 2 at defense 6, where the champion would survive.
    const int defense = card.Defense(state);
    return scoreChampion(card, state, damageWeights) - (Damage < defense ? 100 : 0) -
           2 * std::abs(Damage - defense);
}

int DamageTargetEvaluator::EvaluatePlayer(const GamePlayer& player, const GameState& state) const {
    // Checked first, so that lethal damage to oneself never gets the 210.
    if (player.PlayerId() == state.ResolvingPlayerId()) return -1000;
    return Damage >= player.Health ? 210 : 10;
}

int DiscardTargetEvaluator::EvaluateCard(const GameCard& card, const GameState& state) const {
    // Must come before the searches below, whose results are dereferenced and would point past the
    // end of an empty list.
    if (Evals.empty()) throw zub::InvalidOperationError("Sequence contains no elements");
    int score = 0;
    // Counts only when the discard is forced; at the end of the turn the card gets nothing for it.
    if (isOneOf(card, {"tobren__watch_captain"}) && isForcedDiscard(state)) score += 100;
    if (isOneOf(card, {"soul_hunter"})) score += 50;
    if (isOneOf(card, {"thought_plucker", "muse"})) score -= 20;

    const bool triggersThere = anyTriggered(card, worksInDiscard);
    const auto powerThere = [&](bool forCoin) {
        return anyPower(card, [&](const Power& p) {
            return worksInDiscard(p) && p.HasCost(PowerCostEnum::Coin) == forCoin;
        });
    };
    // A trigger in the discard pile earns both bonuses, 50 together. A power there earns 30
    // without a coin cost and 20 with one.
    if (triggersThere || powerThere(false)) score += 30;
    if (triggersThere || powerThere(true)) score += 20;

    // Of equals the first one counts.
    if (std::ranges::min_element(Evals, {}, &CardEvalResult::Weight)->Target.Id == card.Id) score += 10;
    // The card with the highest weight is the one to keep. With weights 3, 8 and 8 the first card
    // gains 10, the second loses 50 and the third is left alone; a single card is both lowest and
    // highest and ends at -40.
    if (std::ranges::max_element(Evals, {}, &CardEvalResult::Weight)->Target.Id == card.Id) score -= 50;

    const auto& effects = card.Definition->Effects;
    // Found by the effect's text, which must be exactly this word. The deduction for drawing below
    // may come on top, 15 together.
    if (std::ranges::any_of(effects, [](const Effect* effect) { return effect->Text == "Recycle"; }))
        score -= 5;
    if (std::ranges::any_of(
            effects, [](const Effect* e) { return dynamic_cast<const DrawCardsEffect*>(e) != nullptr; }))
        score -= 10;
    // A card that could be played now is held back a little.
    if (state.Phase().CanPlay(card, state, true, true, false, false)) score -= 15;
    return score;
}

float BreakCombatTargetValue(const GameCard& card, const GameState& state) {
    // Made once and shared by later calls, which is possible because its score depends on nothing
    // but the arguments. A card gets the same score as from the "BreakCombat" kind.
    static const ChampionEvaluator<breakCombatWeights> evaluator;
    return static_cast<float>(evaluator.EvaluateCard(card, state));
}

} // namespace QueltServerCore
