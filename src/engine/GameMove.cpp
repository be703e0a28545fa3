/*
 * Runs the decisions of players against the rules. ProcessMove copies the game, logs the move,
 * calls the virtual Execute on the copy and turns the recorded view actions into further log
 * lines; MoveValid is a separate question to be asked beforehand, as ProcessMove does not ask it.
 * The Execute methods hand the ids stored in the move to the context, and answers to effects first
 * go through resolvePlainEffect. GetDescription only reads the state it is given, so the names and
 * prompts it mentions have to be found there.
 */
#include "engine/GameMove.h"

#include "engine/effects/Ability.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/GameContext.h"
#include "engine/QueltLogger.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"

#include <algorithm>
#include <fmt/core.h>
#include <fmt/ranges.h>

namespace QueltServerCore {

namespace {

// Moves that change the game by hand. Only a developer's own game takes them.
bool isDeveloperMove(const GameMove& move) {
    // MoveValid turns down the kinds listed here before it asks the action cards. A new developer
    // move must be added, or it is judged like an ordinary one.
    return dynamic_cast<const AddCardMove*>(&move) || dynamic_cast<const GainGoldMove*>(&move) ||
           dynamic_cast<const DiscardMove*>(&move) || dynamic_cast<const AiMove*>(&move);
}

bool concedesForSomebodyElse(const GameMove& move) {
    const auto* concede = dynamic_cast<const ConcedeMove*>(&move);
    // SenderIdx is one higher than the player id: player 1 sends with 2, and a LoserId of 1 gives
    // 1 + 1 = 2, which is their own concession.
    return concede && concede->LoserId + 1 != move.SenderIdx;
}

// Kinds of view actions that never write a line into the battle log.
bool isSilent(const ViewAction& action) {
    // ProcessMove skips these before it asks QueltLogger, so a kind added here loses its log
    // lines.
    return dynamic_cast<const StatusTextAction*>(&action) || dynamic_cast<const SetCardsAction*>(&action) ||
           dynamic_cast<const SetPlayerAction*>(&action) ||
           dynamic_cast<const TargetsSelectedAction*>(&action) ||
           dynamic_cast<const ChoiceSelectedAction*>(&action);
}

std::string ownerName(const GameState& state, const GameCard& card) {
    return state.GetPlayer(card.OwnerId).Name();
}

// Resolves a plain effect. The answering kinds begin with this too: it does nothing to the effects they
// answer.
void resolvePlainEffect(GameContext& context, int contextId) {
    const EffectContextPtr& effect = context.State.GetEffectContext(contextId);
    // An id without an effect is passed on as well, which leaves that case to ResolveEffect. An
    // effect that wants targets, a choice or damage is left for the caller's own resolve call.
    if (!effect || effect->Wants() == EffectAnswer::None) context.ResolveEffect(contextId, {}, false);
}

std::string quotedNames(const GameState& state, const std::vector<int>& cardIds) {
    std::vector<std::string> names;
    // The names come in the order of the game's card list, not of the ids. An id that matches no
    // card is left out, and one given twice is named once.
    for (const GameCard& card : state.AllCards())
        if (std::ranges::find(cardIds, card.Id) != cardIds.end()) names.push_back("'" + card.Name() + "'");
    return fmt::format("{}", fmt::join(names, ", "));
}

// What was recycled, when the prompt is about that; empty otherwise.
std::string recycledText(const GameState& state, const EffectInfo& prompt) {
    // The wording of the prompt decides, and the search minds upper and lower case: a description
    // with only \"recycle\" in it does not count.
    if (prompt.Description.find("Recycle") == std::string::npos) return {};
    const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&prompt);
    if (!targeted) throw zub::CastError("The recycled cards are missing");
    std::vector<std::string> names;
    for (const EffectTarget& target : targeted->Targets) names.push_back(state.GetCard(target.Id).Name());
    // No targets still give a text, because the callers take an empty result to mean that the
    // prompt is not about recycling.
    return names.empty() ? " Recycled no cards." : fmt::format("recycled: {}", fmt::join(names, ", "));
}

} // namespace

GameContext GameMove::ProcessMove(const GameContext& context) const {
    GameContext next = context;
    // Written before Execute, so the line is made from the game as the player saw it when
    // deciding.
    if (LoggerItem line = QueltLogger::GenerateLog(next.State, *this); !line.IsEmpty())
        next.State.AddLogItem(std::move(line));
    Execute(next);
    for (const ViewActionPtr& action : next.Actions()) {
        if (isSilent(*action)) continue;
        // These lines are made from the state after the whole move, not from the moment at which
        // each action was recorded.
        for (LoggerItem& line : QueltLogger::GenerateLog(next.State, *action))
            next.State.AddLogItem(std::move(line));
    }
    return next;
}

// The order of the tests decides which answer comes back. A developer's game accepts before
// anything is looked at, and a computer player in the game is reported ahead of a wrong sender.
MoveValidationResult GameMove::MoveValid(const GameContext& context, bool isDev) const {
    using enum MoveValidationResult;
    if (isDev) return Valid;
    const GameState& state = context.State;
    const std::vector<ActionCard> cards = context.GetActionCards(false);
    if (std::ranges::any_of(state.Players(), &GamePlayer::IsAi)) return AiInPlay;
    // The acting player must be the sender. For player 0 that means a SenderIdx of 1, so a move
    // left at the default of 0 is refused.
    if (SenderIdx != state.ActingPlayer().PlayerId() + 1) return IncorrectSender;
    if (isDeveloperMove(*this) || concedesForSomebodyElse(*this)) return InvalidAction;
    const bool accepted =
        std::ranges::any_of(cards, [&](const ActionCard& card) { return card.MoveValid(*this); });
    // The conditional binds weaker than the || chain, so one true part is enough: an action card
    // accepts the move, there is no action card to ask, or triggers are being resolved.
    return cards.empty() || accepted || state.ResolvingTriggers() ? Valid : InvalidAction;
}

int GameMove::GetPlayer1Health(const GameContext& context) {
    return context.State.Players().front().Health;
}

int GameMove::GetPlayer2Health(const GameContext& context) {
    return context.State.Players().back().Health;
}

// Gives only the name and a space, for the overrides to add what was done. While triggers resolve,
// it is the resolving player who decides, not the one with the initiative.
std::string GameMove::GetDescription(const GameState& state) const {
    return state.GetPlayer(state.ResolvingTriggers() ? state.ResolvingPlayerId() : state.InitiativePlayerId())
               .Name() +
           " ";
}

void PassMove::Execute(GameContext& context) const {
    // Kept in a variable because Pass may move the initiative on, while the action and the pass
    // type belong to whoever passed.
    const int player = context.State.InitiativePlayerId();
    context.Show([&] { return PassAction(player, context.State); });
    // Must be stored before Pass runs, so that the phases it goes through find the type of this
    // pass on the player.
    context.State.EditPlayer(player).PassType = PassType;
    context.Pass();
}

std::string PassMove::GetDescription(const GameState& state) const {
    return state.InitiativePlayer().Name() + " passed";
}

void PlayCardMove::Execute(GameContext& context) const {
    const GameCard card = context.State.GetCard(CardId);
    context.Show([&] {
        return StatusTextAction(
            ownerName(context.State, card) + " plays " + QueltLogger::CreateCardLink(card.Name()), false);
    });
    context.PlayCard(CardId, Inputs, allowEffectsWithNoTargets_);
}

void PlayCardMove::ExecuteForCancel(GameContext& context) const {
    // Passes true whatever the move was built with, so the trial play does not depend on
    // allowEffectsWithNoTargets_.
    context.PlayCard(CardId, Inputs, true);
}

std::string PlayCardMove::GetDescription(const GameState& state) const {
    return GameMove::GetDescription(state) + "played '" + state.GetCard(CardId).Name() + "'";
}

void PlayPowerMove::Execute(GameContext& context) const {
    context.PlayPower(PowerId, Input, false);
}

void PlayPowerMove::ExecuteForCancel(GameContext& context) const {
    context.PlayPower(PowerId, Input, true);
}

std::string PlayPowerMove::GetDescription(const GameState& state) const {
    // Execute can hand the id on, but the text needs the power's effect, so the power is searched
    // for here. An id that no power has ends in an exception.
    for (const CardPower& power : state.AllPowers())
        if (power.Id == PowerId)
            return GameMove::GetDescription(state) + "play power:" + power.Definition->Effect->Description();
    throw zub::InvalidOperationError("Can't find power by id");
}

void DeclareAttackersMove::Execute(GameContext& context) const {
    context.DeclareAttackers(Attackers, Separate);
}

std::string DeclareAttackersMove::GetDescription(const GameState& state) const {
    return GameMove::GetDescription(state) + "declared attackers: " + quotedNames(state, Attackers);
}

void DeclareBlockersMove::Execute(GameContext& context) const {
    context.DeclareBlockers(Blockers);
}

std::string DeclareBlockersMove::GetDescription(const GameState& state) const {
    return GameMove::GetDescription(state) + "declared blockers: " + quotedNames(state, Blockers);
}

// Does nothing to an effect that wants targets, a choice or damage; those need one of the derived
// moves.
void ResolveEffectMove::Execute(GameContext& context) const {
    resolvePlainEffect(context, EffectContextId);
}

std::string ResolveEffectMove::GetDescription(const GameState& state) const {
    zub::ZubLogger::Log(fmt::format("Description for effect id {}", EffectContextId));
    // The prompt is looked up by id, so the state must be one in which the effect is still
    // waiting.
    const EffectInfo& prompt = WaitingPrompt(state, EffectContextId);
    const std::string recycled = recycledText(state, prompt);
    return GameMove::GetDescription(state) +
           (recycled.empty() ? "resolved effect: " + prompt.Description : recycled);
}

void ResolveTargetedEffectMove::Execute(GameContext& context) const {
    resolvePlainEffect(context, EffectContextId);
    // Recorded before the effect is resolved, so the board shows the picked targets ahead of what
    // happens to them.
    context.Show([&] { return TargetsSelectedAction(Targets); });
    context.ResolveTargetedEffect(EffectContextId, Targets, {}, false);
}

void ResolveTargetedEffectMove::ExecuteForCancel(GameContext& context) const {
    resolvePlainEffect(context, EffectContextId);
    context.ResolveTargetedEffect(EffectContextId, Targets, {}, true);
}

void ResolveChoiceEffectMove::Execute(GameContext& context) const {
    resolvePlainEffect(context, EffectContextId);
    // The cast gives null both for an unknown id and for an effect of another kind. The shared
    // pointer also keeps the choice alive should resolving remove it from the state.
    const auto choice =
        std::dynamic_pointer_cast<const ChoiceEffectContext>(context.State.GetEffectContext(EffectContextId));
    if (!choice)
        throw zub::InvalidOperationError(fmt::format("No choice waits under the id {}", EffectContextId));
    // With two choices only 0 and 1 pass. The test must come before the index is used for the
    // status text below.
    if (ChoiceIdx < 0 || static_cast<std::size_t>(ChoiceIdx) >= choice->Choices().size())
        throw zub::OutOfRangeError(fmt::format("There is no alternative {}", ChoiceIdx));
    // A choice without a source card has no owner to name and no card to mark, so it is resolved
    // without either view action.
    if (choice->Source) {
        context.Show([&] {
            return StatusTextAction(ownerName(context.State, *choice->Source) + " chooses " +
                                        choice->Choices()[static_cast<std::size_t>(ChoiceIdx)]->Description(),
                                    false);
        });
        context.Show([&] { return ChoiceSelectedAction(choice->Source->Id, ChoiceIdx); });
    }
    context.ResolveChoiceEffect(EffectContextId, ChoiceIdx, false, {});
}

void ResolveChoiceEffectMove::ExecuteForCancel(GameContext& context) const {
    resolvePlainEffect(context, EffectContextId);
    context.ResolveChoiceEffect(EffectContextId, ChoiceIdx, true, {});
}

// This kind has no ExecuteForCancel of its own: the empty one from GameMove applies, so a trial
// run changes nothing.
void ResolveAssignDamageEffectMove::Execute(GameContext& context) const {
    resolvePlainEffect(context, EffectContextId);
    context.Show([&] { return DamageAssignedAction(Assignments); });
    context.ResolveAssignDamageEffect(EffectContextId, Assignments, {});
}

void ResolveStackedEffectMove::Execute(GameContext& context) const {
    // The whole list goes over in one call, which keeps the chosen order, and resolvePlainEffect
    // is not involved.
    EffectsExtension::ResolveStackedEffects(context, EffectContextIds);
}

std::string ResolveStackedEffectMove::GetDescription(const GameState& state) const {
    // Tested first because front() on an empty vector is undefined.
    if (EffectContextIds.empty()) throw zub::InvalidOperationError("Sequence contains no elements");
    // The first effect speaks for the whole stack: ids 4, 5 and 6 give the description of effect 4
    // followed by X3.
    const EffectInfo& prompt = WaitingPrompt(state, EffectContextIds.front());
    const std::string recycled = recycledText(state, prompt);
    if (!recycled.empty()) return GameMove::GetDescription(state) + recycled;
    return fmt::format("{}resolved stacked effect: {}X{}", GameMove::GetDescription(state),
                       prompt.Description, EffectContextIds.size());
}

void EndGameMove::Execute(GameContext& context) const {
    context.State.EndGame(WinnerId, Reason);
}

std::string EndGameMove::GetDescription(const GameState& state) const {
    return state.InitiativePlayer().Name() + " ended game";
}

void ConcedeMove::Execute(GameContext& context) const {
    // The move names the loser while EndGame wants the winner, hence the other player.
    context.State.EndGame(context.State.OtherPlayer(LoserId).PlayerId(), EndGameReason::Concede);
}

std::string ConcedeMove::GetDescription(const GameState& state) const {
    return state.InitiativePlayer().Name() + " conceded";
}

void DiscardMove::Execute(GameContext& context) const {
    const int player = GameState_TargetSelectorPlayer::GetPlayer(context.State, Player).PlayerId();
    CardList cards = context.State.GetCards(CardLocation::Hand, player);
    // Keeps the first Count cards as those to discard. With five in hand, a Count of 2 erases the
    // last three; 5 or more discards the whole hand, and a negative Count is raised to 0 and
    // discards nothing. The cast to int matters, since a negative Count compared unsigned would
    // become huge.
    if (static_cast<int>(cards.size()) > Count) cards.erase(cards.begin() + std::max(Count, 0), cards.end());
    context.MoveCards(cards, CardLocation::Discard, MoveCardReason::Discard, false);
}

std::string DiscardMove::GetDescription(const GameState& state) const {
    return GameMove::GetDescription(state) +
           fmt::format("discarded [{}] cards from {}'s hand", Count, zub::ToText(Player));
}

void AddCardMove::Execute(GameContext& context) const {
    const int player = GameState_TargetSelectorPlayer::GetPlayer(context.State, Player).PlayerId();
    // AddCard may fail halfway, so the whole game is copied first. After a failure the exception
    // is logged and the copy put back, and to the caller the move simply had no effect.
    const GameContext before = context;
    try {
        TestContextHelper::AddCard(context, Location, CardName, player);
    } catch (...) {
        zub::ZubLogger::LogException(std::current_exception());
        context = before;
    }
}

std::string AddCardMove::GetDescription(const GameState& state) const {
    return GameMove::GetDescription(state) +
           fmt::format(" | Added [{}] card to [{}] hand", CardName, zub::ToText(Player));
}

void GainGoldMove::Execute(GameContext& context) const {
    // The move carries no data: the gold goes to whoever has the initiative when it is executed.
    TestContextHelper::GainGold(context, TargetSelectorPlayerEnum::Initiative);
}

std::string GainGoldMove::GetDescription(const GameState& state) const {
    return GameMove::GetDescription(state) + " | Gain gold";
}

std::string AiMove::GetDescription(const GameState& state) const {
    return state.InitiativePlayer().Name() + " used AI";
}

} // namespace QueltServerCore
