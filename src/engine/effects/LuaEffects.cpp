/*
 * Runs Lua scripts for three jobs: carrying out a targeted effect, building an effect object, and
 * adjusting a modifier of an evaluation rule. Each job creates its own interpreter, so globals
 * from one run don't reach the next. It sets the globals the script will read and then runs the
 * text through reportingErrors, which logs a failure and passes it on. Cards and players handed to
 * scripts are mostly views on a shared snapshot, while the proxy and the modifier go in by
 * reference so that the script's changes can be picked up afterwards.
 */
#include "engine/effects/LuaEffects.h"

#include "ai/CardEval.h"
#include "ai/CustomChecks.h"
#include "cards/CardRepository.h"
#include "engine/effects/CompositeEffects.h"
#include "engine/scripting/EffectGenerator.h"
#include "engine/scripting/GameContextProxy.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/LuaScript.h"

namespace QueltServerCore {

namespace {

void warnOf(std::string_view script, std::string_view message) {
    zub::ZubLogger::LogWarning("Script error " + std::string(script) + ":" + std::string(message));
}

// Does something with a script. Failures are logged with its text and go on to the caller.
template <class Step>
auto reportingErrors(std::string_view script, Step step) {
    // Handlers are tried in order, so the Lua case stays first to get its decorated message into
    // the log. An exception of a type not derived from std::exception passes through unlogged.
    try {
        return step();
    } catch (const platform::LuaError& error) {
        warnOf(script, error.DecoratedMessage());
        throw;
    } catch (const std::exception& error) {
        warnOf(script, error.what());
        zub::ZubLogger::LogException(std::current_exception());
        throw;
    }
}

void printToLog(platform::LuaScript& lua) {
    lua.OnPrint([](std::string_view line) { zub::ZubLogger::Log(zub::ToUpper(line)); });
}

} // namespace

// Throws std::bad_cast if the instance is not a TargetedEffectContext, before any script has
// started.
void TargetedLuaEffect::Execute(GameContext& context, const EffectContext& instance) const {
    const GameCard& source = SourceOf(instance);
    const auto& chosen = dynamic_cast<const TargetedEffectContext&>(instance).Targets;
    // The script's source card reads from this copy, so it keeps showing the state from before the
    // effect.
    const auto before = std::make_shared<const GameContext>(context);
    GameContextProxy proxy(context, source);
    std::vector<ScriptEffectTarget> targets;
    for (const EffectTarget& target : chosen) targets.emplace_back(target, context.State);

    platform::LuaScript lua;
    lua.SetEnum<TargetType>("TargetType");
    lua.SetEnum<GamePhaseEnum>("GamePhaseEnum");
    lua.SetEnum<CardLocation>("CardLocation");
    lua.SetEnum<MoveCardReason>("MoveCardReason");
    lua.SetEnum<EffectQueueEnum>("EffectQueueEnum");
    lua.SetEnum<BuffTiming>("BuffTiming");
    lua.SetGlobal("context", std::ref(proxy));
    lua.SetGlobal("source", ScriptCard{before, source.Id});
    lua.SetGlobal("targets", targets);
    lua.SetGlobal("HasTargets", !targets.empty());
    printToLog(lua);
    reportingErrors(LuaScript, [&] { lua.Run(LuaScript); });
    // Reached only when the script succeeded; if it throws, this assignment is skipped.
    context = std::move(proxy.gameContext);
}

const zub::MemberTable& TargetedLuaEffect::GetMembers() const {
    static const zub::MemberTable table{"TargetedLuaEffect", &TargetedEffect::GetMembers()};
    return table;
}

std::shared_ptr<Effect> GenerateEffect(std::string_view script) {
    platform::LuaScript lua;
    lua.SetStatics("e", EffectGenerator::Functions());
    lua.SetGlobal("targetCards", CardRepository::ParseCardsTargetSelector);
    lua.SetGlobal("targetPlayers", CardRepository::ParsePlayerTargetSelector);
    return reportingErrors(script, [&] {
        const auto effect = lua.Run(script).As<std::shared_ptr<Effect>>();
        // Thrown inside the step so that a script without a result is logged like any other script
        // error.
        if (!effect) throw platform::LuaConversionError("The script returned no effect");
        return effect;
    });
}

void RunModifierScript(PriorityModifier& modifier, const EffectTarget& target, const GameState& state) {
    const auto moment = std::make_shared<const GameContext>(state);
    const int acting = state.ActingPlayer().PlayerId();
    platform::LuaScript lua;
    lua.SetEnum<GamePhaseEnum>("GamePhaseEnum");
    lua.SetGlobal("ai", ScriptGamePlayer(moment, acting));
    // Player ids are 0 and 1, so the opponent of acting player 0 is 1, and of 1 is 0.
    lua.SetGlobal("human", ScriptGamePlayer(moment, acting == 0 ? 1 : 0));
    lua.SetGlobal("modifier", std::ref(modifier));
    lua.SetGlobal("check", CustomChecks());
    if (target.TargetType == TargetType::Card)
        lua.SetGlobal("card", ScriptCard{moment, target.Id});
    else
        lua.SetGlobal("player", ScriptGamePlayer(moment, target.Id));
    printToLog(lua);
    try {
        reportingErrors(modifier.Script, [&] { lua.Run(modifier.Script); });
    } catch (...) {
        // The script error itself is already logged here; this adds which card or player was being
        // evaluated. The id is looked up only in the collection matching the target type, and a
        // failed lookup logs an empty name.
        const bool isCard = target.TargetType == TargetType::Card;
        const GameCard* card = isCard ? state.FindCard(target.Id) : nullptr;
        const GamePlayer* player = isCard ? nullptr : state.FindPlayer(target.Id);
        zub::ZubLogger::Log("Script error in {0}:{1}", card ? card->Name() : "",
                            player ? player->Name() : "");
        throw;
    }
}

} // namespace QueltServerCore
