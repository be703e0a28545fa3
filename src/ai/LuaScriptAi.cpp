/*
 * Lets a Lua script decide one move of a computer player. LuaAi::NextMove builds a LuaScriptAi for
 * the decision, gives it to the script together with views of both players, runs the script once
 * and then reads the move back from that same object, or takes the default move when there is
 * none. The rules that the script calls search the current actions or prompts and hand TryMove a
 * function that returns a move or null. Attack and Block choose their champions by adding up
 * offense or defense until a sum is reached; the other rules match cards by string id.
 */
#include "ai/LuaScriptAi.h"

#include "ai/AiScriptUtil.h"
#include "engine/effects/Condition.h"
#include "engine/GameMove.h"
#include "engine/scripting/ScriptViews.h"
#include "foundation/Logging.h"
#include "platform/core/LuaScript.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

constexpr int tokenFirst = 1000; // what any other card is worth more
// For one decision; a script that never ends must not hold up a thousand games.
constexpr int mostSteps = 2'000'000;

template <class... Arguments>
void log(const char* format, const Arguments&... arguments) {
    // Each combination of argument types is a function of its own with its own static, so the
    // logger is looked up once for each of them.
    static const auto logger = zub::ZubLogger::GetLog("GameController");
    logger->Log(format, arguments...);
}

// Champions in their order until their strength reaches `need`; `total` also counts the one that came too
// late.
std::vector<int> takeUntil(int need, const CardList& champions,
                           const std::function<int(const GameCard&)>& strength, int& total) {
    // With a need of 5 and strengths 3, 3 and 4, the first two are taken and `total` ends at 10,
    // because the third is added before the loop stops. Callers therefore use `total` only to see
    // whether the need was met: it stays below `need` when all champions together are too weak,
    // and then all of them are in the list. A need of 0 takes nobody.
    std::vector<int> taken;
    total = 0;
    for (const GameCard& champion : champions) {
        const bool isNeeded = total < need;
        total += strength(champion);
        if (!isNeeded) break;
        taken.push_back(champion.Id);
    }
    return taken;
}

bool canWinWithAttackers(const GameState& state) {
    const auto condition = Condition::GetInstance("OutnumberDamage");
    zub::SetMember(*condition, "Gte", "Next.Health");
    return condition->IsMet({nullptr, state});
}

} // namespace

void LuaScriptAi::tryRule(const std::function<GameMovePtr()>& rule, const Condition& condition) {
    // An empty condition counts as fulfilled. The condition is a call back into the script, so it
    // is made only for a rule that has found something; a false answer turns the move into null,
    // the same as finding nothing.
    TryMove([&] {
        GameMovePtr move = rule();
        return move && condition && !condition() ? nullptr : move;
    });
}

void LuaScriptAi::Play(const std::string& card, const Condition& condition) {
    const auto rule = [&]() -> GameMovePtr {
        for (const ActionCard& action : actions())
            if (action.CanPlay && action.Card.StringId == card)
                return std::make_shared<PlayCardMove>(action.Id, EffectInputs{}, false);
        return nullptr;
    };
    tryRule(rule, condition);
}

void LuaScriptAi::UsePower(const std::string& card, const std::string& desc, const Condition& condition) {
    const auto rule = [&]() -> GameMovePtr {
        for (const ActionCard& action : actions()) {
            if (!action.CanUsePowers || action.Card.StringId != card) continue;
            const auto index = AiScriptUtil::FindSingleIdx(action.Powers, [&](const PowerData& power) {
                return AiScriptUtil::ContainsLower(power.Description, desc);
            });
            // The first card with this id that can use powers decides. When its powers give no
            // index, the rule ends here and does not go on to another copy of the card.
            if (index.IsNone()) return nullptr;
            const PowerData& power = action.Powers[static_cast<std::size_t>(index.Value())];
            return std::make_shared<PlayPowerMove>(power.Id, nullptr);
        }
        return nullptr;
    };
    tryRule(rule, condition);
}

void LuaScriptAi::Choose(const std::string& card, const std::string& desc, const Condition& condition) {
    const auto rule = [&]() -> GameMovePtr {
        for (const EffectInfoPtr& prompt : prompts()) {
            const auto* choice = dynamic_cast<const ChoiceEffectInfo*>(prompt.get());
            if (!choice || prompt->SourceStringId != card) continue;
            // The index is a position in the full list of choices, with the unavailable ones
            // counted, as the move expects the number that the prompt uses. Unavailable choices
            // are passed over by the test itself and not removed beforehand.
            const auto index = AiScriptUtil::FindSingleIdx(choice->Choices, [&](const ChoiceInfo& one) {
                return one.Available && AiScriptUtil::ContainsLower(one.Description, desc);
            });
            if (index.IsNone()) return nullptr;
            return std::make_shared<ResolveChoiceEffectMove>(prompt->Id, index.Value());
        }
        return nullptr;
    };
    tryRule(rule, condition);
}

void LuaScriptAi::Attack() {
    TryMove([this]() -> GameMovePtr {
        const std::vector<int> attackers = FindAttackers();
        return attackers.empty() ? nullptr : std::make_shared<DeclareAttackersMove>(attackers, false);
    });
}

void LuaScriptAi::Block(const Condition& condition) {
    const auto rule = [this]() -> GameMovePtr {
        const std::vector<int> blockers = FindBlockTargets();
        return blockers.empty() ? nullptr : std::make_shared<DeclareBlockersMove>(blockers);
    };
    tryRule(rule, condition);
}

std::vector<int> LuaScriptAi::FindAttackers() const {
    CardList attackers;
    for (const ActionCard& action : actions())
        if (action.CanAttack) attackers.push_back(state().GetCard(action.Id));
    if (attackers.empty()) return {};
    const CardList others = state().GetCards(CardLocation::InPlay, state().NextPlayerId());
    // Stays at -1 while the next player has no champion in play, so that a champion with a defense
    // of 0 can still be told from none. Champions that are not prepared count here too, though
    // they do not count as blockers below.
    int strongest = -1;
    for (const GameCard& card : others)
        if (card.IsChampion()) strongest = std::max(strongest, card.Defense(state()));
    const bool nobodyBlocks = std::ranges::none_of(others, [](const GameCard& card) {
        return card.IsChampion() && card.Position == CardPosition::Prepared;
    });
    if (nobodyBlocks || strongest < 0 || canWinWithAttackers(state())) return {attackers.front().Id};

    const auto offense = [&](const GameCard& card) { return card.Offense(state(), true); };
    int selected = 0;
    log("blockerDefense = {0}", strongest);
    // Attackers join in the order of the actions, not by strength. Against a defense of 5,
    // offenses of 3, 2 and 4 send the first two; offenses of 2 and 2 fall short, and the empty
    // list means no attack.
    std::vector<int> taken = takeUntil(strongest, attackers, offense, selected);
    log("selectedOffense = {0}", selected);
    return selected < strongest ? std::vector<int>() : taken;
}

std::vector<int> LuaScriptAi::FindBlockTargets() const {
    CardList blockers;
    for (const ActionCard& action : actions())
        if (action.CanBlock) blockers.push_back(state().GetCard(action.Id));
    // Two sums over the attackers: the defense it takes to break all that can be broken, and the
    // offense of those with Breakthrough. An attacker that is also Unbreakable must add to the
    // second before it is skipped for the first.
    int defense = 0, through = 0;
    bool isBreakable = false;
    for (const GameCard& attacker : state().GetCombatants(state().CurrentPlayerId())) {
        if (attacker.Is(state(), PropertyId::Breakthrough)) through += attacker.Offense(state(), true);
        if (attacker.Is(state(), PropertyId::Unbreakable)) continue;
        isBreakable = true;
        defense += attacker.Defense(state());
    }
    if (blockers.empty() || !isBreakable) return {};

    int selected = 0;
    log("totalAttackersDefense = {0}", defense);
    std::vector<int> taken = takeUntil(
        defense, blockers, [&](const GameCard& card) { return card.Offense(state(), true); }, selected);
    log("selectedOffense = {0}", selected);
    // The goals are tried in order: break the attackers, then hold back the breakthrough damage,
    // then lose as little as possible. When there is breakthrough damage that the blockers cannot
    // hold, the answer is no block; the last goal is reached only without such damage.
    if (selected >= defense) return taken;
    if (through > 0) {
        log("totalBreakthroughAttakersOffense = {0}", through);
        taken = takeUntil(
            through, blockers, [&](const GameCard& card) { return card.Defense(state()); }, selected);
        return selected >= through ? taken : std::vector<int>();
    }
    // One blocker is given up, the one with the lowest sum. The surcharge puts tokens first: a
    // token with 5 offense and 5 defense counts 10, while another card with 1 and 1 counts 1002.
    return {std::ranges::min_element(blockers, {}, [&](const GameCard& card) {
                const CardData data = card.BareCardData(state());
                return data.Offense + data.Defense + (data.IsToken() ? 0 : tokenFirst);
            })->Id};
}

const platform::LuaClass<LuaScriptAi>& LuaTypeOf(const LuaScriptAi*) {
    using platform::LuaMethod;
    using Ai = LuaScriptAi;
    using Text = const std::string&;
    // A pointer to a method does not carry its default arguments, so the forms without a condition
    // are registered as separate lambdas under the same name.
    static const platform::LuaClass<Ai> type{
        "LuaScriptAi",
        {LuaMethod("Play", [](Ai& ai, Text card) { ai.Play(card); }), LuaMethod("Play", &Ai::Play),
         LuaMethod("UsePower", [](Ai& ai, Text card, Text desc) { ai.UsePower(card, desc); }),
         LuaMethod("UsePower", &Ai::UsePower), LuaMethod("Attack", &Ai::Attack),
         LuaMethod("Block", [](Ai& ai) { ai.Block(); }), LuaMethod("Block", &Ai::Block),
         LuaMethod("Choose", [](Ai& ai, Text card, Text desc) { ai.Choose(card, desc); }),
         LuaMethod("Choose", &Ai::Choose)}};
    return type;
}

GameMovePtr LuaAi::NextMove(const GameContext& context) {
    // The script gets a reference to this object, since its calls must leave their move where it
    // is read after the run. `lua` is declared later and so is destroyed first, before the object
    // it refers to.
    LuaScriptAi rules(context);
    const auto moment = std::make_shared<const GameContext>(context);
    const int playerId = context.State.ActingPlayer().PlayerId();
    platform::LuaScript lua;
    lua.Limit({.Steps = mostSteps});
    lua.SetEnum<GamePhaseEnum>("GamePhaseEnum");
    lua.SetGlobal("rules", std::ref(rules));
    lua.SetGlobal("ai", ScriptGamePlayer(moment, playerId));
    lua.SetGlobal("human", ScriptGamePlayer(moment, context.State.OtherPlayer(playerId).PlayerId()));
    lua.OnPrint([](std::string_view line) { zub::ZubLogger::Log(line); });
    try {
        lua.Run(script_);
    } catch (const platform::LuaError& error) {
        // The message is replaced by the decorated one, and the first error travels along as the
        // inner exception. A failed script therefore yields no move here, not even one that a rule
        // had found before the failure.
        throw platform::LuaRuntimeError(error.DecoratedMessage(), std::current_exception());
    }
    return rules.Move() ? rules.Move() : rules.GetDefaultMove();
}

} // namespace QueltServerCore
