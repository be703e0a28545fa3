/*
 * Splits damage between sources and targets, either among the champions of a combat or as the
 * fixed amounts of an event. The context gathers both sides when it is made, and for a combat it
 * proposes a split that breaks as many worthwhile targets as it can. The player's answer is
 * checked against those sides, stored in a copy of the context and executed from there. A combat
 * only records the assignments, while an event also applies the damage and resolves its results at
 * once.
 */
#include "engine/effects/AssignDamageEffect.h"

#include "ai/BreakCombatTargetValue.h"
#include "engine/DamageExtension.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/TargetSelector.h"
#include "engine/GameContext.h"
#include "foundation/Errors.h"

#include <algorithm>

namespace QueltServerCore {

void AssignDamageEffect::Execute(GameContext& context, const EffectContext& instance) const {
    const auto* split = dynamic_cast<const AssignDamageEffectContext*>(&instance);
    // The assignments live only in the special context, so one of another kind has nothing to
    // apply.
    if (!split) throw zub::CastError("A split of damage needs its answer");
    context.AssignDamage(split->Assignments);
    // No amounts means a combat: the split is recorded and the damage is not applied here.
    if (Sources.empty()) return;
    DamageExtension::ApplyDamage(context, UiEffectId);
    // Fetched after the damage was applied, so that the results are worked out from the champions
    // as they now stand.
    CardList champions = context.State.GetCards(CardLocation::InPlay);
    erase_if(champions, [](const GameCard& card) { return !card.IsChampion(); });
    context.ResolveDamageResults(champions, false);
}

std::string AssignDamageEffect::Description() const {
    return Text.empty() ? "Assign damage effect" : Text;
}

std::shared_ptr<EffectContext> AssignDamageEffect::MakeContext(const EffectPtr& self, int playerId,
                                                               const GameCard* source, EffectQueueEnum queue,
                                                               const GameState& state) const {
    // The cast is not checked at run time: `self` must be the pointer that owns this very effect.
    return std::make_shared<AssignDamageEffectContext>(
        playerId, std::static_pointer_cast<const AssignDamageEffect>(self), source, queue, state);
}

const zub::MemberTable& AssignDamageEffect::GetMembers() const {
    using zub::Field;
    using Self = AssignDamageEffect;
    static const zub::Member members[] = {
        Field<&Self::CanCancel>("CanCancel"), Field<&Self::TargetEffectType>("TargetEffectType"),
        Field<&Self::Sources>("Sources"), Field<&Self::UiEffectId>("UiEffectId")};
    static const zub::MemberTable table{"AssignDamageEffect", &Effect::GetMembers(), members};
    return table;
}

namespace {

// The most a target can usefully take: a card's defense or a player's health. Whatever is not a
// card is looked up as a player.
int maxDamageOf(const EffectTarget& target, const GameState& state) {
    return target.TargetType == TargetType::Card ? state.GetCard(target.Id).Defense(state)
                                                 : state.GetPlayer(target.Id).Health;
}

// A champion in a combat whose damage is being split, with what it has left to give or to take.
struct Fighter {
    GameCard Card;
    int Strength; // its whole offense or defense
    // Falls with each hit. A source stops at 0, but the last target may go below it when it takes
    // surplus damage.
    int Left;
    std::vector<DamageType> Types = {};
};

// Adds up the full strengths, not what is left, so the sum is the same before and after a split.
int sumOf(const std::vector<Fighter>& fighters) {
    int sum = 0;
    for (const Fighter& fighter : fighters) sum += fighter.Strength;
    return sum;
}

std::vector<Fighter> sourcesOf(const std::vector<DamageSource>& sources, const GameState& state) {
    std::vector<Fighter> fighters;
    for (const DamageSource& source : sources) {
        const GameCard* card = state.FindCard(source.CardId);
        if (!card) continue; // a token that has left the game since
        const int offense = card->Offense(state, true);
        fighters.push_back({*card, offense, offense, source.DamageType});
    }
    return fighters;
}

// Those first that the whole offense can break, and among them the most valuable.
std::vector<Fighter> targetsOf(const std::vector<DamageTarget>& targets, int totalOffense,
                               const GameState& state) {
    std::vector<std::pair<float, Fighter>> rated;
    for (const DamageTarget& target : targets) {
        // Player targets are left out here; GetAssignments deals with them itself. Cards that are
        // gone are dropped too.
        const GameCard* card = target.Type == TargetType::Card ? state.FindCard(target.Id) : nullptr;
        if (!card) continue;
        const int defense = card->Defense(state);
        rated.push_back({BreakCombatTargetValue(*card, state), {*card, defense, defense}});
    }
    // Each target is measured alone against the whole offense, not against what the earlier ones
    // leave. With an offense of 5 and defenses 6, 4 and 3 valued at 9, 2 and 5, the order becomes
    // 3, 4, 6. The stable sort keeps the given order among equals.
    std::ranges::stable_sort(rated, [&](const auto& a, const auto& b) {
        const bool canBreakA = totalOffense >= a.second.Strength,
                   canBreakB = totalOffense >= b.second.Strength;
        return canBreakA != canBreakB ? canBreakA : a.first > b.first;
    });
    std::vector<Fighter> fighters;
    for (auto& [value, fighter] : rated) fighters.push_back(std::move(fighter));
    return fighters;
}

DamageAssignment hit(Fighter& source, Fighter& target, int damage) {
    source.Left -= damage;
    target.Left -= damage;
    return {source.Card.Id, target.Card.Id, TargetType::Card, damage, source.Types};
}

// Gives every target what breaks it, in order; what a source has left then goes to the last one, unless it
// breaks through to the player.
void splitAmongCards(std::vector<Fighter>& sources, std::vector<Fighter>& targets, const GameState& state,
                     std::vector<DamageAssignment>& result) {
    // Shared by all sources, so the next one goes on with a target that is only partly broken.
    // Sources of 3 and 4 against defenses of 2 and 4 give 2 and 1, then 3, and the last 1 goes to
    // the second target as surplus.
    auto target = targets.begin();
    for (Fighter& source : sources) {
        while (true) {
            while (target != targets.end() && target->Left <= 0) ++target;
            if (target == targets.end() || source.Left < 1) break;
            result.push_back(hit(source, *target, std::min(target->Left, source.Left)));
        }
        const bool breaksThrough =
            source.Card.Is(state, PropertyId::Breakthrough) && source.Card.Is(state, PropertyId::Attacker);
        // Needs at least one target, which the caller makes sure of. Surplus that breaks through
        // is left out here, as GetAssignments works out the player's share.
        if (source.Left > 0 && !breaksThrough) result.push_back(hit(source, targets.back(), source.Left));
    }
}

bool has(const std::vector<DamageType>& types, DamageType type) {
    return std::ranges::find(types, type) != types.end();
}

} // namespace

AssignDamageEffectContext::AssignDamageEffectContext(int playerId,
                                                     std::shared_ptr<const AssignDamageEffect> effect,
                                                     const GameCard* source, EffectQueueEnum queue,
                                                     const GameState& state)
    : EffectContext(playerId, effect, source, queue, state), EventEffect(!effect->Sources.empty()),
      CanCancel(effect->CanCancel), Sources(effect->DamageSources), Targets(effect->DamageTargets) {
    // A combat keeps the sources and targets copied from the effect; an event replaces both with
    // what its selector finds now.
    if (!EventEffect) return;
    Targets.clear();
    if (effect->TargetSelector)
        for (const EffectTarget& target : effect->TargetSelector->GetEffectTargets({source, state}, true))
            Targets.push_back(
                {target.Id, target.TargetType, maxDamageOf(target, state), target.ControllerId});
    const std::vector<DamageType> types =
        source && source->IsChampion() ? source->GetDamageType(state) : std::vector{DamageType::Normal};
    // Amounts for which no target is left are lost.
    Sources.clear();
    // One source entry per amount, all with the same card id. Amounts of 3, 2 and 1 with two
    // targets leave the entries 3 and 2; without targets there are none.
    for (std::size_t i = 0; i < std::min(effect->Sources.size(), Targets.size()); ++i)
        Sources.push_back({source ? source->Id : -1, effect->Sources[i], types});
}

// Only works out a suggestion and changes nothing in the state. Auto is set where the split leaves
// nothing to decide.
AssignDamageEffectContext::Proposal AssignDamageEffectContext::GetAssignments(const GameState& state) const {
    std::vector<Fighter> sources = sourcesOf(Sources, state);
    if (sources.empty()) return {{}, true};
    std::vector<Fighter> targets = targetsOf(Targets, sumOf(sources), state);
    const auto player = std::ranges::find(Targets, TargetType::Player, &DamageTarget::Type);
    const bool blocked = std::ranges::any_of(
        sources, [&](const Fighter& source) { return source.Card.Is(state, PropertyId::Blocked); });

    Proposal proposal;
    // Nobody stands in the way, so every source deals its full strength to the player. If a source
    // is Blocked but its blockers are gone, the code below runs instead, and only breakthrough
    // damage can reach the player.
    if (targets.empty() && !blocked) {
        if (player != Targets.end())
            for (const Fighter& source : sources)
                proposal.Assignments.push_back(
                    {source.Card.Id, player->Id, TargetType::Player, source.Strength, source.Types});
        proposal.Auto = true;
        return proposal;
    }

    const int totalDefense = sumOf(targets);
    // There is no real choice when the offense covers all defenses together or when just one
    // target remains.
    proposal.Auto = sumOf(sources) >= totalDefense || targets.size() == 1;
    if (!targets.empty()) splitAmongCards(sources, targets, state, proposal.Assignments);
    // Only sources with the breakthrough type count against the total defense. With a breakthrough
    // source of 5, a normal one of 2 and a total defense of 4, the player takes 5 - 4 = 1.
    int breakthrough = -totalDefense;
    for (const Fighter& source : sources)
        if (has(source.Types, DamageType::Breakthrough)) breakthrough += source.Strength;
    if (player != Targets.end() && breakthrough > 0) {
        const auto first = std::ranges::find_if(
            sources, [](const Fighter& source) { return has(source.Types, DamageType::Breakthrough); });
        if (first != sources.end()) {
            // The whole excess is booked on the first breakthrough source, even if several
            // contributed to it.
            proposal.Assignments.push_back(
                {first->Card.Id, player->Id, TargetType::Player, breakthrough, {DamageType::Breakthrough}});
            proposal.Auto = true;
        }
    }
    return proposal;
}

std::shared_ptr<const AssignDamageEffectContext>
AssignDamageEffectContext::SetAssignments(std::vector<DamageAssignment> assignments) const {
    // Works on a copy, so the waiting context stays as it was and can be answered again.
    auto copy = std::make_shared<AssignDamageEffectContext>(*this);
    copy->Assignments = std::move(assignments);
    return copy;
}

void AssignDamageEffectContext::Execute(GameContext& context,
                                        std::vector<DamageAssignment> assignments) const {
    // All entries are checked before any is used, so one bad entry stops the whole answer. Id and
    // type must both match, as cards and players are looked up separately by id.
    for (const DamageAssignment& assignment : assignments) {
        const bool fromSource = std::ranges::any_of(
            Sources, [&](const DamageSource& source) { return source.CardId == assignment.SourceId; });
        const bool toTarget = std::ranges::any_of(Targets, [&](const DamageTarget& target) {
            return target.Id == assignment.TargetId && target.Type == assignment.TargetType;
        });
        if (!fromSource || !toTarget) throw zub::InvalidOperationError("Invalid damage assignment");
    }
    SetAssignments(std::move(assignments))->Execute(context);
}

EffectInfoPtr AssignDamageEffectContext::GetEffectInfo(const GameState& state) const {
    // An event gets an empty proposal; its split is left to the player.
    Proposal proposal = EventEffect ? Proposal{} : GetAssignments(state);
    return std::make_shared<AssignDamageEffectInfo>(*this, std::move(proposal.Assignments), proposal.Auto);
}

} // namespace QueltServerCore
