// The phases of a combat.
#include "engine/DamageExtension.h"
#include "engine/effects/AssignDamageEffect.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/Phases.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

using enum TargetSelectorPlayerEnum;

// The phases ask this anew each time, since events may have taken the last attacker out of the
// combat.
bool hasAttackers(const GameState& state) {
    return std::ranges::any_of(state.AllCards(CardLocation::InPlay), [&](const GameCard& card) {
        return state.IsCombatantOf(card, state.CurrentPlayerId());
    });
}

// Whether this phase was entered from the other player's and nothing was done in it: then the other one need
// not be asked again.
bool answeredNothing(const GameState& state, GamePhaseEnum from) {
    return state.LastGamePhase() == from && !state.ActionTaken;
}

// An attacker waiting for its own combat can be gone, out of play or under the other player's
// control by the time its turn comes.
bool isLost(const GameState& state, int attackerId) {
    const GameCard* card = state.FindCard(attackerId);
    return !card || card->Location != CardLocation::InPlay ||
           card->ControllerId(state) != state.CurrentPlayerId();
}

// The offense is fixed when the split is queued. A combatant with no offense is listed, too; an
// assignment of zero is dropped later by DamageExtension.
std::vector<DamageSource> damageOf(const GameState& state, int playerId) {
    std::vector<DamageSource> sources;
    for (const GameCard& card : state.GetCombatants(playerId))
        sources.push_back({card.Id, card.Offense(state, true), card.GetDamageType(state)});
    return sources;
}

std::vector<DamageTarget> targetsOf(const GameState& state, int playerId) {
    std::vector<DamageTarget> targets;
    for (const GameCard& card : state.GetCombatants(playerId))
        targets.push_back({card.Id, TargetType::Card, card.Defense(state), playerId});
    return targets;
}

// The player given is the one whose cards deal the damage.
void queueSplit(GameContext& context, std::shared_ptr<AssignDamageEffect> split, int playerId) {
    EffectsExtension::AddEffect(context, std::move(split), nullptr, playerId, EffectQueueEnum::Normal);
}

// `breakthrough` is the wording of the warning that tells the sum of the attack.
std::vector<std::string> attackWarnings(const GameState& state, fmt::format_string<int&> breakthrough) {
    const CardList attackers = state.GetCombatants(state.CurrentPlayerId());
    // Without this return an empty list would pass both all_of tests below and warn of an
    // unblockable and airborne attack.
    if (attackers.empty()) return {};
    const auto has = [&](PropertyId property) {
        return [&state, property](const GameCard& card) { return card.Is(state, property); };
    };
    std::vector<std::string> warnings;
    if (std::ranges::all_of(attackers, has(PropertyId::Unblockable)))
        warnings.push_back("Unblockable attack");
    if (std::ranges::all_of(attackers, has(PropertyId::Airborne))) warnings.push_back("Airborne attack");
    // One champion with the property is enough, but the sum covers all attackers: offenses of 3
    // with it and 2 without it give "Breakthrough attack (5)".
    if (std::ranges::any_of(attackers, has(PropertyId::Breakthrough))) {
        int offense = 0;
        for (const GameCard& card : attackers) offense += card.Offense(state, true);
        warnings.push_back(fmt::format(breakthrough, offense));
    }
    return warnings;
}

} // namespace

// The attacking player's chance to act before blocks. It alternates with AttackOpp until the
// opponent passes without having acted.
AfterPass AttackCurrent::Process(GameContext& context) const {
    const GameState& state = context.State;
    if (state.ActionTaken) ResetPassType(context, Next, true);
    // Combats that end before blocks pass false to EndCombat; those that end after the block phase
    // pass true.
    if (!hasAttackers(state)) return EndCombat(context, false);
    return Enter(context, GamePhaseEnum::Attack_Opp_Events, true, Next,
                 answeredNothing(state, GamePhaseEnum::Attack_Opp_Events));
}

AfterPass AttackOpp::Process(GameContext& context) const {
    const GameState& state = context.State;
    if (!hasAttackers(state)) return EndCombat(context, false);
    // An action of the opponent hands the word back to the attacking player. Without one the
    // attack stands and blocking begins.
    if (state.ActionTaken) {
        ResetPassType(context, Current, true);
        return Enter(context, GamePhaseEnum::Attack_Cur_Events, false, Current);
    }
    const AfterPass next = Enter(context, GamePhaseEnum::Block, true, Next);
    // Block is entered first and its answer then overridden: a player who must block is waited
    // for, even if the phase could have been passed.
    return state.NextPlayer().Is(state, PropertyId::MustBlock) ? AfterPass::Wait : next;
}

std::vector<std::string> AttackOpp::GetWarnings(const GameState& state) const {
    return attackWarnings(state, "Breakthrough attack ({})");
}

// Attackers are not counted here; BlockOpp does that as soon as it is processed.
AfterPass Block::Process(GameContext& context) const {
    return Enter(context, GamePhaseEnum::Block_Opp_Events, true, Next);
}

std::vector<std::string> Block::GetWarnings(const GameState& state) const {
    std::vector<std::string> warnings = attackWarnings(state, "Breakthrough attack ({})");
    AddPropertyWarning(warnings, state, state.NextPlayerId(), PropertyId::MustBlock, "You must block");
    return warnings;
}

// The mirror of AttackCurrent after blocks: here the defender has the first word, and BlockCurrent
// answers.
AfterPass BlockOpp::Process(GameContext& context) const {
    const GameState& state = context.State;
    if (state.ActionTaken) ResetPassType(context, Current, true);
    if (!hasAttackers(state)) return EndCombat(context, true);
    return Enter(context, GamePhaseEnum::Block_Cur_Events, true, Current,
                 answeredNothing(state, GamePhaseEnum::Block_Cur_Events));
}

std::vector<std::string> BlockOpp::GetWarnings(const GameState& state) const {
    return attackWarnings(state, "Breakthrough attack of {}");
}

AfterPass BlockCurrent::Process(GameContext& context) const {
    const GameState& state = context.State;
    if (!hasAttackers(state)) return EndCombat(context, true);
    // As long as the attacking player acts, the defender gets another chance. The damage is split
    // only after a pass without an action.
    if (state.ActionTaken) {
        ResetPassType(context, Next, true);
        return Enter(context, GamePhaseEnum::Block_Opp_Events, false, Next);
    }
    // This is the id of a player, unlike the attackerId in DealDamageResolve, which is that of a
    // card.
    const int attackerId = state.CurrentPlayerId();
    const GamePlayer& defender = state.NextPlayer();
    const auto split = std::make_shared<AssignDamageEffect>();
    split->DamageSources = damageOf(state, attackerId);
    split->DamageTargets = targetsOf(state, defender.PlayerId());
    // The defending player comes last in the list, after the blockers, with the current health as
    // the maximum.
    split->DamageTargets.push_back(
        {defender.PlayerId(), TargetType::Player, defender.Health, defender.PlayerId()});
    queueSplit(context, split, attackerId);
    // The phase moves on before the split is resolved, so that play goes on with
    // AssignDamageCurrent afterwards.
    context.SetPhase(Get(GamePhaseEnum::Assign_Damage_Cur, true), attackerId);
    return AfterPass::ResolveEffects;
}

// The defender's split. Its targets are the attacking champions alone: blockers deal no combat
// damage to the attacking player.
AfterPass AssignDamageCurrent::Process(GameContext& context) const {
    const GameState& state = context.State;
    const int defenderId = state.NextPlayerId();
    const auto split = std::make_shared<AssignDamageEffect>();
    split->DamageSources = damageOf(state, defenderId);
    split->DamageTargets = targetsOf(state, state.CurrentPlayerId());
    queueSplit(context, split, defenderId);
    context.SetPhase(Get(GamePhaseEnum::Assign_Damage_Opp, true), defenderId);
    return AfterPass::ResolveEffects;
}

AfterPass AssignDamageOpp::Process(GameContext& context) const {
    const GameState& state = context.State;
    // Nothing has been dealt until now. Both splits are dealt in this one call, so a champion that
    // will break still deals its own damage.
    DamageExtension::ApplyDamage(context, "");
    // The list is made after the damage, from the champions still in play and in combat. The
    // end-of-combat triggers wait until the results are settled.
    context.ResolveDamageResults(
        state.GetCards(CardLocation::InPlay,
                       [&](const GameCard& card) { return card.IsChampion() && card.IsCombatant(state); }),
        true);
    context.DoTriggers(TriggerTime::EndOfCombat);
    context.SetPhase(Get(GamePhaseEnum::Deal_Damage_ResolveEffects, true), state.CurrentPlayerId());
    return AfterPass::ResolveEffects;
}

AfterPass DealDamageResolve::Process(GameContext& context) const {
    GameState& state = context.State;
    // While triggers are being resolved the phase stays as it is, so this method runs again before
    // the combat is closed.
    if (state.ResolvingTriggers()) return AfterPass::ResolveEffects;
    // Combat properties last through the triggers above and must be gone before the next attack
    // starts.
    context.ExpireProperties(BuffTiming::TillEndOfCombat);
    context.SetPhase(Get(GamePhaseEnum::Cur_MainPhase, true), state.CurrentPlayerId());
    state.IsAttacking = false;
    ResetPassType(context, Next, false);
    // Further attackers each get a combat of their own. With 4 and 9 waiting and 4 already broken,
    // 4 is skipped and 9 attacks if SkipsLostAttackers is set; without the setting, 4 is passed to
    // Attack all the same.
    while (state.HasAttackers()) {
        const int attackerId = state.NextAttacker();
        if (state.Config().SkipsLostAttackers && isLost(state, attackerId)) continue;
        context.Attack({attackerId});
        return AfterPass::Pass;
    }
    // Reached when no attacker is left: the current player is back in the main phase and is asked,
    // unless PassesUnasked says otherwise.
    ResetPassType(context, Current, true);
    return PassesUnasked(context, Current) ? AfterPass::Pass : AfterPass::Wait;
}

} // namespace QueltServerCore
