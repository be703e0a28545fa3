#pragma once

#include "ai/RuleBasedAi.h"
#include "platform/core/LuaBinding.h"

#include <string>
#include <vector>

namespace QueltServerCore {

// The rules that a Lua script has to choose from, for one decision. Cards are named by their string ids,
// powers and choices by a part of their text in any letter case. With a condition a rule counts only if that
// holds; it is asked once there is a move.
class LuaScriptAi : public RuleBasedAi {
public:
    using RuleBasedAi::RuleBasedAi;
    using Condition = std::function<bool()>;

    void Play(const std::string& card, const Condition& condition = {});
    void UsePower(const std::string& card, const std::string& desc, const Condition& condition = {});
    // With whoever wins the game, gets through, or breaks the strongest champion.
    void Attack();
    // With whoever breaks the attackers, stops the damage, or is the smallest loss.
    void Block(const Condition& condition = {});
    void Choose(const std::string& card, const std::string& desc, const Condition& condition = {});

private:
    void tryRule(const std::function<GameMovePtr()>& rule, const Condition& condition);
    std::vector<int> FindAttackers() const;
    std::vector<int> FindBlockTargets() const;
};

const platform::LuaClass<LuaScriptAi>& LuaTypeOf(const LuaScriptAi*);

// The player whose decisions a script makes. The script sees LuaScriptAi as `rules`; where it finds no move,
// the player passes, or answers in the simplest way.
class LuaAi : public IQueltAi {
public:
    explicit LuaAi(std::string script) : script_(std::move(script)) {}
    GameMovePtr NextMove(const GameContext& context) override;

private:
    std::string script_;
};

} // namespace QueltServerCore
