/*
 * Captures the current phase of a running game as plain values and turns phases into words for the
 * players. The button text and the phase description both search one constant table, so a phase
 * without a row there ends in an exception. The longer texts, looked up by key, come from a JSON
 * resource that is parsed on first use or on request. They are then shared by the whole process
 * behind one mutex.
 */
#include "engine/PhaseInfo.h"

#include "cards/IXmlLoader.h"
#include "engine/GameContext.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"

#include <algorithm>
#include <fmt/core.h>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <optional>

namespace QueltServerCore {

namespace {

using enum GamePhaseEnum;

// Doubles as a marker: the functions below compare with it and pass it on without a player's
// naming in front.
constexpr std::string_view neverShown = "This value shouldn't be used anywhere";

struct PhaseTexts {
    GamePhaseEnum Phase;
    std::string_view Description;
    std::string_view OnButton; // after the player's naming; empty where the text is another
};
constexpr PhaseTexts phaseTexts[] = {{Cur_MainPhase, "Main Phase", ""},
                                     {Opp_EndPhase, "Response Phase", ""},
                                     {EndPhase_ResolveEffects, neverShown, neverShown},
                                     {Attack_Cur_Events, "Pre-Block Events", "Pre-Block Events"},
                                     {Attack_Opp_Events, "Pre-Block Events", "Pre-Block Events"},
                                     {Block, "Declare Blockers", "Declare Blockers"},
                                     {Block_Cur_Events, "Post-Block Events", "Post-Block Events"},
                                     {Block_Opp_Events, "Post-Block Events", "Post-Block Events"},
                                     {Assign_Damage_Cur, "Assign Damage", "Assign Damage"},
                                     {Assign_Damage_Opp, "Assign Damage", "Assign Damage"},
                                     {Deal_Damage_ResolveEffects, neverShown, neverShown}};

// Returns a reference into the constant table, so it stays valid for good. The argument name
// serves only the error message.
const PhaseTexts& textsOf(GamePhaseEnum phase, std::string_view argument) {
    const auto texts = std::ranges::find(phaseTexts, phase, &PhaseTexts::Phase);
    if (texts != std::end(phaseTexts)) return *texts;
    throw zub::OutOfRangeError(fmt::format("{}: {}", argument, static_cast<int>(phase)));
}

} // namespace

// Members are initialized in the order of their declaration, so ResolvingTriggers must stay
// declared before ResolvingTriggersPlayerId, which reads it. The initiative id is taken from the
// acting player.
PhaseInfo::PhaseInfo(const GameContext& context, bool fast)
    : Phase(context.State.Phase().Name()), ActionCards(context.GetActionCards(fast)),
      InitiativePlayerId(context.State.ActingPlayer().PlayerId()),
      CurrentPlayerId(context.State.CurrentPlayerId()), ResolvingTriggers(context.State.ResolvingTriggers()),
      ResolvingTriggersPlayerId(ResolvingTriggers ? context.State.ResolvingPlayerId() : -1),
      Warnings(context.State.Phase().GetWarnings(context.State)),
      NextPhase(context.State.Phase().NextPhase(context.State)) {}

bool PhaseInfo::CanSpendGold() const {
    const auto costsGold = [](const PowerData& power) {
        return std::ranges::count(power.Costs, PowerCostEnum::Coin) > 0;
    };
    return std::ranges::any_of(ActionCards, [&](const ActionCard& card) {
        // A cost counts only if it can be paid now: a playable card that costs 0 and whose powers
        // are locked adds nothing.
        return (card.CanPlay && card.Card.GoldCost > 0) ||
               (card.CanUsePowers && std::ranges::any_of(card.Powers, costsGold));
    });
}

std::string PhaseInfo::GetNextPhaseButtonText(int localPlayerId) const {
    return NextPhase.Endturn && localPlayerId != CurrentPlayerId ? "Start your turn" : "Pass to";
}

std::string PhaseInfo::GetNextPhaseText(int localPlayerId) const {
    // The end of the turn is settled before the table is searched. The other player gets no text,
    // because the button already reads "Start your turn".
    if (NextPhase.Endturn) return localPlayerId == CurrentPlayerId ? "next turn" : "";
    const PhaseTexts& texts = textsOf(NextPhase.Phase, "Phase");
    if (texts.OnButton.empty()) return "opponent";
    if (texts.OnButton == neverShown) return std::string(neverShown);
    // With local player 0, phase player 1 and Block as the next phase this gives "Opp Declare
    // Blockers".
    return fmt::format("{} {}", PlayerNaming(localPlayerId), texts.OnButton);
}

std::string PhaseInfo::PlayerNaming(int localPlayerId) const {
    return GamePhaseExtensions::PlayerNaming(localPlayerId, NextPhase.PhasePlayerId);
}

// Cards, warnings and the next phase are not compared.
bool PhaseInfo::Equals(const PhaseInfo& other) const {
    return InitiativePlayerId == other.InitiativePlayerId && CurrentPlayerId == other.CurrentPlayerId &&
           Phase == other.Phase;
}

std::string PhaseInfo::ToString() const {
    return fmt::format("QueltServerCore.PhaseInfo{}{}{}{}", zub::ToText(Phase), InitiativePlayerId,
                       CurrentPlayerId, ResolvingTriggers ? "True" : "False");
}

namespace {

using Descriptions = std::map<std::string, std::string, std::less<>>;

std::mutex descriptionsGuard;
// An empty optional means that nothing has been loaded yet. Callers must hold descriptionsGuard
// while they use the reference.
std::optional<Descriptions>& descriptions() {
    static std::optional<Descriptions> texts;
    return texts;
}

Descriptions readDescriptions(IXmlLoader& loader) {
    Descriptions texts;
    const auto json = nlohmann::ordered_json::parse(loader.LoadFile("PhasesDescriptions", "txt"));
    // A value that is no string is kept as its JSON text, so the number 5 becomes "5".
    for (const auto& [key, value] : json.items())
        texts[key] = value.is_string() ? value.get<std::string>() : value.dump();
    return texts;
}

void fill(IXmlLoader& loader) {
    // If reading throws, the exception reaches the caller, but later lookups find the empty map
    // and do not read again.
    descriptions().emplace(); // stays empty when the texts cannot be read: then keys are shown
    *descriptions() = readDescriptions(loader);
}

} // namespace

void PhaseDescription::InitPhasesDescriptions(IXmlLoader& loader) {
    const std::lock_guard lock(descriptionsGuard);
    fill(loader);
}

std::string PhaseDescription::GetPhaseDescription(std::string_view key, IXmlLoader& loader) {
    {
        const std::lock_guard lock(descriptionsGuard);
        if (!descriptions()) fill(loader);
        const auto text = descriptions()->find(key);
        if (text != descriptions()->end()) return text->second;
    }
    // The lock has been released by now, so logging does not hold up other lookups.
    zub::ZubLogger::LogWarning(
        fmt::format("[GetPhaseDescription] key '{}' is not found in _pasesDescriptions", key));
    return std::string(key);
}

std::string GamePhaseExtensions::PlayerNaming(int localPlayerId, int phasePlayerId) {
    return localPlayerId == phasePlayerId ? "Your" : "Opp";
}

std::string GamePhaseExtensions::GetDescription(GamePhaseEnum phase, int viewPlayerId, int phasePlayerId) {
    const std::string_view text = textsOf(phase, "phase").Description;
    // A viewer of -1 belongs to neither side and gets the bare text.
    if (text == neverShown || viewPlayerId == -1) return std::string(text);
    return fmt::format("{} {}", PlayerNaming(viewPlayerId, phasePlayerId), text);
}

} // namespace QueltServerCore
