/*
 * Holds the rules that turn phases share: which cards may act, which prompts a play raises and
 * where a pass leads. Phases are looked up by name in a table, and a derived phase narrows the
 * card checks through Allowed. Prompts come from trying a play out in a GameContext of its own and
 * reading the effects queue it leaves; each prompt then carries a function that calls
 * GetEffectInfo for the next move, so prompts unfold one step at a time. The passing helpers set
 * the new phase first and only then decide whether it is passed at once.
 */
#include "engine/GamePhase.h"

#include "engine/effects/Ability.h"
#include "engine/effects/ChoiceEffect.h"
#include "engine/effects/PowerCosts.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "engine/Phases.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

using enum GamePhaseEnum;
using enum TargetSelectorPlayerEnum;

// The statics exist once per Phase type and are built on the first call, so the returned reference
// stays valid and one phase has the same two addresses throughout.
template <class Phase>
const GamePhase& phaseObject(bool firstTime) {
    static const Phase again(false), first(true);
    return firstTime ? first : again;
}

// Get holds a function and not an object, which keeps the table constexpr and puts off building a
// phase until it is asked for.
struct PhaseObject {
    GamePhaseEnum Name;
    const GamePhase& (*Get)(bool firstTime);
};
// A phase that has no row here makes GamePhase::Get throw. Block is qualified on both sides
// because it names an enumerator as well as a phase class.
constexpr PhaseObject phaseObjects[] = {{Cur_MainPhase, phaseObject<MainPhase>},
                                        {Opp_EndPhase, phaseObject<EndPhase>},
                                        {EndPhase_ResolveEffects, phaseObject<EndPhaseResolve>},
                                        {Attack_Cur_Events, phaseObject<AttackCurrent>},
                                        {Attack_Opp_Events, phaseObject<AttackOpp>},
                                        {GamePhaseEnum::Block, phaseObject<QueltServerCore::Block>},
                                        {Block_Cur_Events, phaseObject<BlockCurrent>},
                                        {Block_Opp_Events, phaseObject<BlockOpp>},
                                        {Assign_Damage_Cur, phaseObject<AssignDamageCurrent>},
                                        {Assign_Damage_Opp, phaseObject<AssignDamageOpp>},
                                        {Deal_Damage_ResolveEffects, phaseObject<DealDamageResolve>}};

// Where a pass leads after an action, and where otherwise.
struct PassRoute {
    GamePhaseEnum From;
    // Without this flag only ActionTaken decides between Acted and Quiet.
    bool FirstTimeCounts; // entering the phase for the first time counts as an action
    struct Goal {
        TargetSelectorPlayerEnum Player;
        GamePhaseEnum Phase;
        bool Endturn = false;
    } Acted, Quiet;
};
// A main phase entered for the first time and passed without an action leads to Opp_EndPhase,
// since its flag is true; entered again and passed quietly, it ends the turn. Block has the same
// goal twice, so there an action makes no difference.
constexpr PassRoute passRoutes[] = {
    {Cur_MainPhase, true, {Next, Opp_EndPhase}, {Next, Cur_MainPhase, true}},
    {Opp_EndPhase, false, {Current, Cur_MainPhase}, {Next, Cur_MainPhase, true}},
    {Attack_Cur_Events, true, {Next, Attack_Opp_Events}, {Next, GamePhaseEnum::Block}},
    {Attack_Opp_Events, false, {Current, Attack_Cur_Events}, {Next, GamePhaseEnum::Block}},
    {GamePhaseEnum::Block, false, {Next, Block_Opp_Events}, {Next, Block_Opp_Events}},
    {Block_Cur_Events, false, {Next, Block_Opp_Events}, {Current, Assign_Damage_Cur}},
    {Block_Opp_Events, true, {Current, Block_Cur_Events}, {Current, Assign_Damage_Cur}}};

int idOf(const GameState& state, TargetSelectorPlayerEnum player) {
    return GameState_TargetSelectorPlayer::GetPlayer(state, player).PlayerId();
}

// Tests neither the phase nor the location; ActionsOf does that before it calls this.
bool takesDamage(const GameCard& card, const GameState& state) {
    return card.IsCombatant(state) && card.OwnerId != state.InitiativePlayerId();
}

// One cost of another kind is enough: a power that costs expending plus something else counts, one
// that costs only expending does not, and neither does a power without costs.
bool costsMoreThanExpending(const Power& power) {
    return std::ranges::any_of(power.Costs, [](const PowerCostPtr& cost) {
        return !dynamic_cast<const ExpendPowerCost*>(cost.get());
    });
}

} // namespace

const GamePhase& GamePhase::Get(GamePhaseEnum name, bool firstTime) {
    const auto phase = std::ranges::find(phaseObjects, name, &PhaseObject::Name);
    if (phase == std::end(phaseObjects))
        throw zub::OutOfRangeError(fmt::format("There is no phase {}", static_cast<int>(name)));
    return phase->Get(firstTime);
}

bool GamePhase::Is(std::initializer_list<GamePhaseEnum> names) const {
    return std::ranges::find(names, Name()) != names.end();
}

std::vector<std::string> GamePhase::GetWarnings(const GameState&) const {
    return {};
}

NextPhaseInfo GamePhase::NextPhase(const GameState& state) const {
    const auto route = std::ranges::find(passRoutes, Name(), &PassRoute::From);
    // A phase without a route, such as Assign_Damage_Cur, reports itself with player 0 and no end
    // of turn.
    if (route == std::end(passRoutes)) return {0, Name(), false};
    const bool acted = state.ActionTaken || (route->FirstTimeCounts && FirstTime);
    const PassRoute::Goal& goal = acted ? route->Acted : route->Quiet;
    return {idOf(state, goal.Player), goal.Phase, goal.Endturn};
}

// --- What cards may do ---

ActionCard GamePhase::GetActionCard(const GameCard& card, CardActions can, const GameState& state,
                                    bool fast) const {
    ActionCard actions = GetBareActionCard(card, can, state);
    // Replaces the entries with bare ids that GetBareActionCard has just filled in by full ones
    // with description, costs and prompts.
    if (actions.CanUsePowers) actions.Powers = GetCardPowers(card, state);
    if (actions.CanPlay && !fast) actions.Effects = GetEffects(card, state);
    return actions;
}

ActionCard GamePhase::GetBareActionCard(const GameCard& card, CardActions can, const GameState& state) {
    // The id is how a chosen action finds its card again, so a card still at -1 is refused here.
    if (card.Id == -1) throw zub::InvalidOperationError("All cards should have id.");
    ActionCard actions;
    actions.Id = card.Id;
    actions.CanPlay = can.Play;
    actions.CanUsePowers = can.UsePowers;
    actions.CanAttack = can.Attack;
    actions.CanBlock = can.Block;
    actions.AssignDamageTarget = can.TakeDamage;
    if (can.UsePowers)
        for (const CardPower& power : card.GetAvailablePowers(state))
            actions.Powers.emplace_back().Id = power.Id;
    // The least damage to assign is the card's current defense: with a defense of 5, MinDamage is
    // 5.
    if (can.TakeDamage) actions.MinDamage = card.Defense(state);
    return actions;
}

// Combines three tests per action: the phase allows it, the card lies in the right place, and the
// card's own rule agrees. The base Allowed grants nothing, so a phase that does not override it
// yields no actions.
CardActions GamePhase::ActionsOf(const GameCard& card, const GameState& state) const {
    const CardActions allowed = Allowed();
    const bool isInPlay = card.Location == CardLocation::InPlay;
    return {.Play = allowed.Play && card.Location == CardLocation::Hand &&
                    CanPlay(card, state, false, false, false, false),
            .UsePowers = allowed.UsePowers && !card.Definition->Powers.empty() && CanUsePowers(card, state),
            .Attack = allowed.Attack && isInPlay && CanAttack(card, state),
            .Block = allowed.Block && isInPlay && CanBlock(card, state, false, false),
            .TakeDamage = allowed.TakeDamage && isInPlay && takesDamage(card, state)};
}

// Each ignore flag drops one test, so callers can ask about a card outside the hand, the phase or
// the cost. The phase tested is that of the state, not this object.
bool GamePhase::CanPlay(const GameCard& card, const GameState& state, bool ignoreLocation, bool ignorePhase,
                        bool ignoreCost, bool useActingPlayer) const {
    if (card.Location != CardLocation::Hand && !ignoreLocation) return false;
    if (!ignoreCost && !state.ActingPlayer().CanPay(card, state, false)) return false;
    // A champion needs the main phase or Ambush; the choices below matter only for other cards.
    if (card.IsChampion())
        return ignorePhase || state.Phase().Is(Cur_MainPhase) || card.Is(state, PropertyId::Ambush);
    const ChoiceEffect* choice = card.Definition->MainChoice;
    // A card without a main choice can be played as it is; one with a choice needs at least one
    // alternative that is available now.
    return !choice || std::ranges::any_of(choice->Choices, [&](const EffectPtr& effect) {
        return effect->Available({&card, state, useActingPlayer});
    });
}

// Cards other than champions use powers only from the discard pile, champions from play or from
// the discard pile.
bool GamePhase::CanUsePowers(const GameCard& card, const GameState& state) const {
    const std::vector<const Power*>& powers = card.Definition->Powers;
    if (powers.empty()) return false;
    if (!card.IsChampion()) return card.Location == CardLocation::Discard && card.HasAvailablePower(state);
    if (card.Location != CardLocation::InPlay && card.Location != CardLocation::Discard) return false;
    // Blitz lifts the restriction on a champion that is still deploying.
    const bool deploying = card.Is(state, PropertyId::Deploying) && !card.Is(state, PropertyId::Blitz);
    // Such a champion cannot pay by expending, so it goes on only if some power has another kind
    // of cost. This is a first sieve over all its powers; HasAvailablePower has the last word.
    if (deploying || card.Position == CardPosition::Expended) {
        if (std::ranges::none_of(powers, [](const Power* power) { return costsMoreThanExpending(*power); }))
            return false;
    } else if (card.Position == CardPosition::None) {
        return false;
    }
    return card.HasAvailablePower(state);
}

// Leaves the phase to the caller: ActionsOf asks only where Allowed grants attacks. The ban on
// attacking is looked up for the controller, who may differ from the owner.
bool GamePhase::CanAttack(const GameCard& card, const GameState& state) const {
    return card.IsChampion() && card.Position == CardPosition::Prepared &&
           card.Location == CardLocation::InPlay &&
           (!card.Is(state, PropertyId::Deploying) || card.Is(state, PropertyId::Blitz)) &&
           !state.GetPlayer(card.ControllerId(state)).Is(state, PropertyId::CannotAttack);
}

bool GamePhase::CanBlock(const GameCard& card, const GameState& state, bool ignorePhase,
                         bool ignoreLocation) const {
    if (!card.IsChampion() || card.Position != CardPosition::Prepared) return false;
    if (!ignorePhase && !Is(GamePhaseEnum::Block)) return false;
    if (!ignoreLocation && card.Location != CardLocation::InPlay) return false;
    const int opponentId = state.OtherPlayer(card.ControllerId(state)).PlayerId();
    // Being prepared is not enough: some combatant of the controller's opponent must be blockable
    // by this very card. With no attackers the answer is false.
    return std::ranges::any_of(state.AllCards(CardLocation::InPlay), [&](const GameCard& attacker) {
        return state.IsCombatantOf(attacker, opponentId) && attacker.CanBeBlockedBy(state, card);
    });
}

std::vector<PowerData> GamePhase::GetCardPowers(const GameCard& card, const GameState& state) const {
    std::vector<PowerData> result;
    for (const CardPower& power : card.GetAvailablePowers(state)) {
        PowerData& data = result.emplace_back();
        data.Id = power.Id;
        data.Description = power.Definition->Effect->Description();
        data.StringId = power.Definition->StringId;
        for (const PowerCostPtr& cost : power.Definition->Costs) data.Costs.push_back(cost->CostType());
        // For other cards the entry is complete without prompts, and Effects stays empty.
        if (!card.IsChampion()) continue;
        // A fresh context for each power, so that trying one does not influence the prompts of the
        // next.
        GameContext play(state);
        play.PlayPower(power.Id, nullptr, true);
        data.Effects = promptsOf(state, play);
    }
    return result;
}

std::vector<EffectInfoPtr> GamePhase::GetEffects(const GameCard& card, const GameState& state) const {
    if (card.Location != CardLocation::Hand) return {};
    GameContext play(state);
    play.PlayCard(card.Id, {}, true);
    return promptsOf(state, play);
}

// --- The prompts of a play in progress ---

std::vector<EffectInfoPtr> GamePhase::GetEffectInfo(const GameState& state, const GameMove* move) const {
    // With a null move the prompts are those of the state as it stands.
    GameContext play(state);
    if (move) move->ExecuteForCancel(play);
    return promptsOf(state, play);
}

namespace {

// Joins both sides of the play: the reset action is built from the state before it, while State
// and Actions hold what the play led to. The state is copied, so the data outlives the trial
// context.
std::shared_ptr<const CancelData> makeCancelData(const GameState& before, const GameContext& play) {
    auto data = std::make_shared<CancelData>();
    data->ResetAction =
        std::make_shared<InitUiAction>(before.GetPlayerData(0, true), before.GetPlayerData(1, true));
    data->State = std::make_shared<const GameState>(play.State);
    data->Actions = play.Actions();
    return data;
}

// Kinds of prompt other than these two count as not cancellable; choices are handled in promptsOf
// before this is asked.
bool canCancel(const EffectInfo& prompt) {
    if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&prompt)) return targeted->CanCancel;
    const auto* split = dynamic_cast<const AssignDamageEffectInfo*>(&prompt);
    return split && split->CanCancel;
}

} // namespace

std::vector<EffectInfoPtr> GamePhase::promptsOf(const GameState& before, const GameContext& play) const {
    const GameState& state = play.State;
    const EffectQueueEnum queue = state.ResolvingQueue();
    const bool ofThePlay = queue == EffectQueueEnum::High || queue == EffectQueueEnum::Normal ||
                           queue == EffectQueueEnum::Trigger1;
    // Prompts are reported only while the initiative player resolves effects of one of the three
    // queues above. A play that ended the game or left the decision to the other player yields
    // none.
    if (state.GameEnded() || !state.ResolvingTriggers() || !ofThePlay ||
        state.ResolvingPlayerId() != state.InitiativePlayerId())
        return {};

    // The function keeps a pointer to this phase, which works because phase objects last as long
    // as the program.
    const NextEffectInfoFunction next = [this](const GameState& now, const GameMove& move) {
        return GetEffectInfo(now, &move);
    };
    const std::vector<EffectInfoPtr>& prompts = state.EffectsQueue();
    std::vector<EffectInfoPtr> result;
    // Several triggers wait together, so all are offered, each with the same cancel data. An empty
    // trigger queue also lands here and gives an empty result, which keeps front() below from
    // being reached with it.
    if (queue == EffectQueueEnum::Trigger1 && prompts.size() != 1) {
        const auto cancelData = makeCancelData(before, play);
        for (const EffectInfoPtr& prompt : prompts)
            result.push_back(prompt->SetNextEffectInfo(next)->SetCancelData(cancelData));
    } else if (const auto* choice = dynamic_cast<const ChoiceEffectInfo*>(prompts.front().get())) {
        const auto cancelData = makeCancelData(before, play);
        // The queued prompt is const and belongs to the state, so the continuations are set on a
        // copy. Each alternative gets its own, as the answer picks an alternative and not the
        // prompt.
        auto prepared = std::make_shared<ChoiceEffectInfo>(*choice);
        for (ChoiceInfo& alternative : prepared->Choices) {
            alternative.NextEffectInfo = next;
            alternative.CancelData = cancelData;
        }
        // A single prompt that is neither a choice nor cancellable falls through all branches and
        // leaves the result empty.
        result.push_back(std::move(prepared));
    } else if (canCancel(*prompts.front())) {
        result.push_back(
            prompts.front()->SetCancelData(makeCancelData(before, play))->SetNextEffectInfo(next));
    }
    return result;
}

// --- Passing ---

bool GamePhase::AutoPass(const GameContext& context) {
    // While triggers resolve, a player without action cards may still have to answer a prompt, so
    // that case does not pass by itself.
    return context.State.Config().AutoPass && !context.State.ResolvingTriggers() && !context.HasActionCards();
}

void GamePhase::ResetPassType(GameContext& context, TargetSelectorPlayerEnum player, bool clearAttackers) {
    GameState& state = context.State;
    const int playerId = idOf(state, player);
    // The early return also skips ClearAttackers, so clearAttackers takes effect only for a player
    // whose pass type is reset.
    if (state.GetPlayer(playerId).PassType == PassEnum::Turn) return;
    state.EditPlayer(playerId).PassType = PassEnum::Normal;
    if (clearAttackers) state.ClearAttackers();
}

bool GamePhase::PassesUnasked(const GameContext& context, TargetSelectorPlayerEnum player) {
    return GameState_TargetSelectorPlayer::GetPlayer(context.State, player).PassType != PassEnum::Normal ||
           AutoPass(context);
}

AfterPass GamePhase::Enter(GameContext& context, GamePhaseEnum phase, bool firstTime,
                           TargetSelectorPlayerEnum player, bool passOn) {
    // Must come before PassesUnasked, so that AutoPass judges the phase being entered and not the
    // one being left.
    context.SetPhase(Get(phase, firstTime), idOf(context.State, player));
    return passOn || PassesUnasked(context, player) ? AfterPass::Pass : AfterPass::Wait;
}

AfterPass GamePhase::ReturnToMainPhase(GameContext& context, bool firstTime) {
    context.SetPhase(Get(Cur_MainPhase, firstTime), context.State.CurrentPlayerId());
    context.State.IsAttacking = false;
    if (PassesUnasked(context, Current)) return AfterPass::Pass;
    // Shown only when the game waits here; a main phase that is passed at once gives no message.
    context.Show([] { return StatusTextAction("Return to Main phase", false); });
    return AfterPass::Wait;
}

// The pass types are reset before the return to the main phase, because PassesUnasked reads them
// there: a leftover type other than Normal would pass that phase as well.
AfterPass GamePhase::EndCombat(GameContext& context, bool firstTime) {
    context.ExpireProperties(BuffTiming::TillEndOfCombat);
    ResetPassType(context, Current, true);
    ResetPassType(context, Next, true);
    return ReturnToMainPhase(context, firstTime);
}

void GamePhase::AddPropertyWarning(std::vector<std::string>& warnings, const GameState& state, int playerId,
                                   PropertyId property, std::string_view text) {
    const std::vector<CardProperty> held = state.PlayerProperties.AllProperties(playerId, property);
    // Names only the first source: held from cards A and B, the property gives one warning that
    // ends in "(A)".
    if (!held.empty()) warnings.push_back(fmt::format("{} ({})", text, held.front().SourceName.Text()));
}

} // namespace QueltServerCore
