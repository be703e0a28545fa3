/*
 * Turns moves into short texts, so that tests can compare the decisions of computer players as
 * strings. TextOf finds the kind of a move by trying casts one after another, and TextsOf does the
 * same for a list and keeps its order.
 */
#pragma once

#include "engine/GameMove.h"
#include "foundation/Format.h"

#include <span>
#include <string>
#include <vector>

namespace QueltServerCore {

// The space stands before each id, so the result can follow a verb directly; an empty list adds
// nothing, and an attack by nobody reads "attack".
inline std::string Ids(const std::vector<int>& ids) {
    std::string text;
    for (int id : ids) text += " " + std::to_string(id);
    return text;
}

// "play 4", "block 5 6", "answer 7 p1" (a card and a player), "split 7:3 p1:2".
inline std::string TextOf(const GameMove& move) {
    const auto target = [](int id, TargetType type) {
        return (type == TargetType::Player ? " p" : " ") + std::to_string(id);
    };
    if (dynamic_cast<const PassMove*>(&move)) return "pass";
    if (const auto* play = dynamic_cast<const PlayCardMove*>(&move)) return "play" + Ids({play->CardId});
    if (const auto* power = dynamic_cast<const PlayPowerMove*>(&move)) return "power" + Ids({power->PowerId});
    if (const auto* attack = dynamic_cast<const DeclareAttackersMove*>(&move))
        return "attack" + Ids(attack->Attackers);
    if (const auto* block = dynamic_cast<const DeclareBlockersMove*>(&move))
        return "block" + Ids(block->Blockers);
    if (const auto* choice = dynamic_cast<const ResolveChoiceEffectMove*>(&move))
        return "choose" + Ids({choice->ChoiceIdx});
    // Also the text for a kind of move that none of the casts recognizes, and for an answer
    // without targets.
    std::string text = "answer";
    if (const auto* answer = dynamic_cast<const ResolveTargetedEffectMove*>(&move))
        for (const EffectTarget& chosen : answer->Targets) text += target(chosen.Id, chosen.TargetType);
    if (const auto* split = dynamic_cast<const ResolveAssignDamageEffectMove*>(&move)) {
        // Replaces "answer" before the parts are added.
        text = "split";
        for (const DamageAssignment& part : split->Assignments)
            text += target(part.TargetId, part.TargetType) + ":" + std::to_string(part.Damage);
    }
    return text;
}

inline std::vector<std::string> TextsOf(std::span<const std::shared_ptr<const GameMove>> moves) {
    std::vector<std::string> texts;
    // The pointers are followed unchecked, so none of them may be null.
    for (const auto& move : moves) texts.push_back(TextOf(*move));
    return texts;
}

} // namespace QueltServerCore
