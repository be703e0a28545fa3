/*
 * Turns moves, and the view actions that follow from them, into lines of text paired with a player
 * id. Each GenerateLog tests the dynamic type of its argument case by case and hands the longer
 * cases to helpers, which look up names in the given state. An empty item or an empty list means
 * that there is nothing to write. Nothing is kept between calls, so the result depends on the
 * state passed in: it must still hold the cards, prompts and effects that the move or action
 * refers to.
 */
#include "engine/QueltLogger.h"

#include "engine/effects/Ability.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "engine/PhaseInfo.h"
#include "foundation/Errors.h"
#include "foundation/StringUtils.h"

#include <algorithm>
#include <fmt/core.h>
#include <fmt/ranges.h>

namespace QueltServerCore {

namespace {

std::string nameOfPlayer(const GameState& state, int playerId) {
    return state.GetPlayer(playerId).Name();
}

// Who made the move.
const GamePlayer& movePlayer(const GameState& state) {
    // A finished game has nobody to name, so a move can only be logged while the game runs. While
    // triggers resolve, the mover is the resolving player and not the one with the initiative.
    if (state.GameEnded()) throw zub::InvalidOperationError("Game has ended!");
    return state.ResolvingTriggers() ? state.GetPlayer(state.ResolvingPlayerId()) : state.InitiativePlayer();
}

// Keeps the order of the ids. Without ids the result is empty, and the caller's line ends after
// its verb.
std::string cardLinks(const GameState& state, const std::vector<int>& cardIds) {
    std::vector<std::string> links;
    for (int id : cardIds) links.push_back(QueltLogger::CreateCardLink(state.GetCard(id).Name()));
    return QueltLogger::JoinString(links);
}

// The cast and both bounds are checked together, so a prompt of another kind raises the same error
// as a bad index. With three alternatives, 0 to 2 pass while -1 and 3 throw.
std::string alternative(const EffectInfo& prompt, int index) {
    const auto* choice = dynamic_cast<const ChoiceEffectInfo*>(&prompt);
    if (!choice || index < 0 || static_cast<std::size_t>(index) >= choice->Choices.size())
        throw zub::OutOfRangeError(fmt::format("There is no alternative {}", index));
    return choice->Choices[static_cast<std::size_t>(index)].Description;
}

std::string describePlay(const GameState& state, const PlayCardMove& move) {
    std::vector<std::string> answers;
    // Answers without text are dropped here, otherwise the joined list would show commas with
    // nothing between them.
    for (const EffectInputPtr& input : move.Inputs)
        if (std::string text = QueltLogger::FormatInput(state, move, input.get()); !text.empty())
            answers.push_back(std::move(text));
    return "Plays " + QueltLogger::CreateCardLink(state.GetCard(move.CardId).Name()) + " " +
           QueltLogger::JoinString(answers);
}

// Searches the powers of the whole state for the id. The card link comes from the card that holds
// the power, the rest from the description of the power's effect.
std::string describePower(const GameState& state, const PlayPowerMove& move) {
    for (const CardPower& power : state.AllPowers())
        if (power.Id == move.PowerId)
            return "Activates " + QueltLogger::CreateCardLink(state.GetCard(power.Card).Name()) + " " +
                   power.Definition->Effect->Description();
    throw zub::InvalidOperationError("Can't find power by id");
}

LoggerItem logTargets(const GameState& state, const ResolveTargetedEffectMove& move,
                      const std::string& prefix, int owner) {
    const EffectInfo& prompt = WaitingPrompt(state, move.EffectContextId);
    const auto effect =
        std::dynamic_pointer_cast<const TargetedEffectContext>(state.GetEffectContext(move.EffectContextId));
    // The pointer is null when the context is of another kind, so the public check below is
    // reached only with a real targeted effect.
    if (!effect) throw zub::InvalidOperationError("The effect takes no targets");
    const std::string text = fmt::format("{}Resolves \"{}\"", prefix, prompt.Description);
    // For an effect that is not public the line stops before the targets and carries -1 in place
    // of a player id, so the choice is not given away.
    if (!effect->IsPublic()) return {text, -1};
    // The context can be a targeted one while the prompt is of another kind; such a move leaves an
    // empty item.
    if (!dynamic_cast<const TargetedEffectInfo*>(&prompt)) return {};
    return {text + " " + QueltLogger::GetTargetNames(state, move.Targets, "with no targets", "choosing {0}"),
            owner};
}

std::string phaseLine(const GameState& state, const PhaseInfo& phase) {
    const std::string current = nameOfPlayer(state, phase.CurrentPlayerId);
    // Player ids are 0 and 1, so this picks the opposite seat: 0 gives 1, and 1 gives 0.
    const std::string other = nameOfPlayer(state, phase.CurrentPlayerId != 1 ? 1 : 0);
    switch (phase.Phase) {
    case GamePhaseEnum::Cur_MainPhase:
        return "It is now " + current + " Main Phase";
    case GamePhaseEnum::Opp_EndPhase:
        return other + " can play events (end turn)";
    case GamePhaseEnum::Attack_Cur_Events:
    case GamePhaseEnum::Block_Cur_Events:
        return current + " can play events";
    case GamePhaseEnum::Attack_Opp_Events:
    case GamePhaseEnum::Block_Opp_Events:
        return other + " can play events";
    case GamePhaseEnum::Block:
        return other + " is declaring blockers";
    // Phases in which effects resolve or damage is assigned have no line of their own. GenerateLog
    // drops the empty string.
    default:
        return {};
    }
}

std::vector<LoggerItem> logMovedCards(const GameState& state, const MoveCardsAction& action, int acting) {
    // Builds one line per card from two callables: the first makes the text from the card and its
    // link, the second picks the player id for the line.
    const auto perCard = [&](auto text, auto owner) {
        std::vector<LoggerItem> lines;
        for (const CardData& card : action.Cards)
            lines.push_back({text(card, QueltLogger::CreateCardLink(card.Name.Text())), owner(card)});
        return lines;
    };
    // For lines that are just the card link and a fixed ending, credited to the acting player
    // whoever owns the card.
    const auto byActing = [&](std::string_view what) {
        return perCard([&](const CardData&, const std::string& link) { return link + std::string(what); },
                       [&](const CardData&) { return acting; });
    };
    const auto owner = [](const CardData& card) { return card.OwnerId; };

    switch (action.Reason) {
    case MoveCardReason::Draw:
        // The line below reads the first card, so an empty draw has to leave here.
        if (action.Cards.empty()) return {};
        // One line for the whole draw, with the number of cards but not their names. All of them
        // are credited to the owner of the first: three cards give "draws 3".
        return {
            {fmt::format("{} draws {}", nameOfPlayer(state, action.Cards[0].OwnerId), action.Cards.size()),
             action.Cards[0].OwnerId}};
    // These reasons write no line from the card movement.
    case MoveCardReason::Discard:
    case MoveCardReason::Cast:
    case MoveCardReason::Move:
    case MoveCardReason::RevealDeck:
        return {};
    case MoveCardReason::Play:
        return perCard(
            [&](const CardData& card, const std::string& link) {
                return link + " is played for " + nameOfPlayer(state, card.OwnerId);
            },
            owner);
    case MoveCardReason::Reveal:
        return perCard(
            [&](const CardData& card, const std::string& link) {
                return nameOfPlayer(state, card.OwnerId) + " reveals " + link;
            },
            owner);
    case MoveCardReason::Break:
        return byActing(" is broken");
    case MoveCardReason::AddToken:
        return byActing(" is created");
    case MoveCardReason::RemoveToken:
        return byActing(" is removed");
    case MoveCardReason::Banish:
        return byActing(" is banished");
    case MoveCardReason::Recall:
        return byActing(" is recalled");
    default:
        // A reason without a case of its own still shows up, under its name, so a new one is
        // noticed in the log.
        return {{"MoveCards " + zub::ToText(action.Reason), acting}};
    }
}

// The alternative that a prepared answer picks: known only after the play has raised the choice.
std::string describeChoice(const GameState& state, const PlayCardMove& move, const ChoiceEffectInput& input) {
    // The choice exists only once the card has been played, so the play is run in a separate
    // context and the effect is looked up there by the id in the answer.
    GameContext replay(state);
    PlayCardMove(move.CardId, {}, true).ExecuteForCancel(replay);
    const EffectContextPtr effect = replay.State.GetEffectContext(input.EffectId);
    // If the play did not raise that effect, the empty text makes describePlay leave the answer
    // out.
    if (!effect) return {};
    return fmt::format("choosing \"{}\"",
                       alternative(*effect->GetEffectInfo(replay.State), input.ChoiceIndex));
}

// Lists the targets only, without the amounts. A target that appears in two assignments is named
// twice.
std::string describeAssignments(const GameState& state, const std::vector<DamageAssignment>& assignments) {
    std::vector<std::string> names;
    for (const DamageAssignment& assignment : assignments)
        names.push_back(QueltLogger::GetTargetName(state, {assignment.TargetId, assignment.TargetType}));
    return fmt::format("targetting \"{}\"", fmt::join(names, ", "));
}

} // namespace

// The link carries the id derived from the name, while the reader sees the name unchanged.
std::string QueltLogger::CreateCardLink(std::string_view cardName) {
    return fmt::format("<u><link=\"card:{}\">{}</link></u>", zub::StringUtils::NameToStringId(cardName),
                       cardName);
}

// Any target type other than Card is taken for a player, so the id must then be a player id.
std::string QueltLogger::GetTargetName(const GameState& state, const EffectTarget& target) {
    return target.TargetType == TargetType::Card ? CreateCardLink(state.GetCard(target.Id).Name())
                                                 : nameOfPlayer(state, target.Id);
}

// The text for no targets is returned as it stands, not formatted. Otherwise the names are joined
// first and put in as one argument: targets A and B with "choosing {0}" give "choosing A, B".
std::string QueltLogger::GetTargetNames(const GameState& state, const std::vector<EffectTarget>& targets,
                                        std::string_view noTargetFormat, std::string_view format) {
    if (targets.empty()) return std::string(noTargetFormat);
    std::vector<std::string> names;
    for (const EffectTarget& target : targets) names.push_back(GetTargetName(state, target));
    // The format is known only at run time, so a malformed one throws here instead of failing to
    // compile.
    return fmt::format(fmt::runtime(format), fmt::format("{}", fmt::join(names, ", ")));
}

// A null input matches none of the casts and ends in the same exception as an unknown kind. A new
// kind of input needs a branch here, or logging a play that contains it will throw.
std::string QueltLogger::FormatInput(const GameState& state, const PlayCardMove& move,
                                     const EffectInput* input) {
    if (auto* targeted = dynamic_cast<const TargetedEffectInput*>(input))
        return GetTargetNames(state, targeted->Targets, "", "choosing {0}");
    if (auto* choice = dynamic_cast<const ChoiceEffectInput*>(input))
        return describeChoice(state, move, *choice);
    if (auto* damage = dynamic_cast<const AssignDamageEffectInput*>(input))
        return describeAssignments(state, damage->Assignments);
    if (auto* resolve = dynamic_cast<const ResolveEffectInput*>(input))
        return fmt::format("resolving \"{}\"", resolve->Description);
    // The number of stacked effects follows the closing quote directly: three ids give "3X".
    if (auto* stacked = dynamic_cast<const ResolveStackedEffectInput*>(input))
        return fmt::format("resolving stacked \"{}\"{}X", stacked->Description, stacked->EffectIds.size());
    throw zub::ArgumentError("Unknown EffectInput");
}

std::string QueltLogger::JoinString(const std::vector<std::string>& texts) {
    return fmt::format("{}", fmt::join(texts, ","));
}

LoggerItem QueltLogger::GenerateLog(const GameState& state, const GameMove& move) {
    // Both the player id and the name are read from the state before the move; afterwards another
    // player may be the one to act.
    const int owner = state.ActingPlayer().PlayerId();
    const std::string prefix = movePlayer(state).Name() + ": ";

    if (auto* play = dynamic_cast<const PlayCardMove*>(&move))
        return {prefix + describePlay(state, *play), owner};
    if (auto* targeted = dynamic_cast<const ResolveTargetedEffectMove*>(&move))
        return logTargets(state, *targeted, prefix, owner);
    // Names the phase in which the pass is made. Its name is the key for the text, and if no text
    // is found the key itself appears in the line.
    if (dynamic_cast<const PassMove*>(&move))
        return {prefix + "Passes " +
                    PhaseDescription::GetPhaseDescription(zub::ToText(state.Phase().Name()),
                                                          *state.Config().XmlLoader),
                owner};
    if (auto* power = dynamic_cast<const PlayPowerMove*>(&move))
        return {prefix + describePower(state, *power), owner};
    if (auto* attack = dynamic_cast<const DeclareAttackersMove*>(&move)) {
        // Attackers declared with this flag set leave an empty item.
        if (attack->Separate) return {};
        return {prefix + "Declares attackers " + cardLinks(state, attack->Attackers), owner};
    }
    if (auto* block = dynamic_cast<const DeclareBlockersMove*>(&move))
        return {prefix + "Declares blockers " + cardLinks(state, block->Blockers), owner};
    if (auto* choice = dynamic_cast<const ResolveChoiceEffectMove*>(&move)) {
        const EffectInfo& prompt = WaitingPrompt(state, choice->EffectContextId);
        return {fmt::format("{}Resolves {} choosing \"{}\"", prefix, prompt.SourceName,
                            alternative(prompt, choice->ChoiceIdx)),
                owner};
    }
    if (auto* resolve = dynamic_cast<const ResolveEffectMove*>(&move))
        return {fmt::format("{}Resolves effect \"{}\"", prefix,
                            WaitingPrompt(state, resolve->EffectContextId).Description),
                owner};
    // A kind of move without a branch above is logged by its bare kind, without the player's name.
    return {move.Kind(), owner};
}

std::vector<LoggerItem> QueltLogger::GenerateLog(const GameState& state, const ViewAction& action) {
    const int acting = state.ActingPlayer().PlayerId();
    // These actions only set up or refresh what is shown, so they leave no line.
    if (dynamic_cast<const SetCardsAction*>(&action) || dynamic_cast<const InitUiAction*>(&action) ||
        dynamic_cast<const SetPlayerAction*>(&action))
        return {};
    if (auto* phase = dynamic_cast<const PhaseChangeAction*>(&action)) {
        std::string line = phaseLine(state, *phase->PhaseInfo);
        if (line.empty()) return {};
        // Credited to the player with the initiative in the announced phase, who need not be the
        // acting player of the state.
        return {{std::move(line), phase->PhaseInfo->InitiativePlayerId}};
    }
    if (auto* log = dynamic_cast<const LogViewAction*>(&action)) return {{log->Message, acting}};
    if (auto* move = dynamic_cast<const MoveCardsAction*>(&action))
        return logMovedCards(state, *move, acting);
    std::vector<LoggerItem> lines;
    if (auto* damage = dynamic_cast<const DealDamageAction*>(&action)) {
        // One line per hit, so an action with several targets or sources gives several lines, and
        // one without hits gives none.
        for (const DamageLogData& hit : damage->DamageLogData)
            lines.push_back({fmt::format("{} takes {} damage from {}", hit.TargetName, hit.Damage,
                                         CreateCardLink(hit.SourceName)),
                             acting});
        return lines;
    }
    if (auto* health = dynamic_cast<const GainHealthAction*>(&action)) {
        for (const HealLogData& heal : health->HealLogData)
            lines.push_back({fmt::format("{} gains {} health from {}", heal.TargetName, heal.Heal,
                                         CreateCardLink(heal.SourceName)),
                             acting});
        return lines;
    }
    // Other actions are logged by their kind, so a new type appears in the log until it gets a
    // branch here.
    return {{action.Kind(), acting}};
}

} // namespace QueltServerCore
