#pragma once

#include "engine/effects/Condition.h"
#include "engine/effects/TargetSelector.h"
#include "engine/GameMove.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_node;
}

namespace QueltServerCore {

class CardRepository;
class GameContext;
class GameState;
struct ActionCard;

// One thing that the script of an encounter says, and when it counts.
struct CardScriptStep : zub::Bindable {
    std::string Id;
    TargetSelectorPtr TargetSelector; // may be missing
    std::vector<ConditionPtr> Conditions;

    void Init(const pugi::xml_node& element, CardRepository& repository);
    bool ConditionsMet(const GameState& state) const;
    const zub::MemberTable& GetMembers() const override;
};

// How to answer a prompt: `Id` is that of the effect that asks, or of the alternative to take.
struct CardScriptEffect : CardScriptStep {};

// A move to make if it is possible. The cards are those of that name, else those that the selector finds.
struct CardScriptAction : CardScriptStep {
    // Throws "Can't find type {0} of CardScriptAction".
    static std::shared_ptr<CardScriptAction> GetInstance(std::string_view name);

    std::string CardName, CardCategory;
    int MaxQuatity = 1; // so spelled in definitions

    // Null when there is nothing to do. Draws from the game's own generator.
    virtual GameMovePtr Execute(GameContext& context) = 0;
    virtual const char* Kind() const = 0;
    const zub::MemberTable& GetMembers() const override;

protected:
    std::vector<ActionCard> GetActionCardsByName(const std::string& name, const GameContext& context) const;
    // Those of the same names as these cards: copies of a card each bring all of them.
    std::vector<ActionCard> GetActionCardsByGameCards(const CardList& cards,
                                                      const GameContext& context) const;
    std::vector<ActionCard> candidates(const GameContext& context) const;
};

// A check that is part of a test.
struct Assert : zub::Bindable {
    std::string Name;
    bool Type = true; // whether the conditions should hold
    bool Passed = false;
    std::vector<ConditionPtr> Conditions;

    void Execute(const GameState& state);
    const zub::MemberTable& GetMembers() const override;
};

// Checks that are made once, as soon as the conditions hold.
struct CardTestData : zub::Bindable {
    std::string Description;
    bool Completed = false;
    std::vector<Assert> Asserts;
    std::vector<ConditionPtr> Conditions;

    void Init(const pugi::xml_node& element, CardRepository& repository);
    void Execute(const GameState& state);
    bool Passed() const;
    // How it went, without conditions.
    CardTestData Clone() const;
    const zub::MemberTable& GetMembers() const override;
};

} // namespace QueltServerCore
