#pragma once

#include "engine/CardData.h"
#include "engine/Damage.h"
#include "engine/effects/EffectTarget.h"

#include <functional>
#include <string>
#include <variant>
#include <vector>

namespace quelt {

// Lets the player decide with some cards only, as lessons and tests want it.
struct InputFilter {
    using Answer =
        std::variant<std::vector<QueltServerCore::CardData>, std::vector<QueltServerCore::EffectTarget>,
                     std::vector<QueltServerCore::DamageAssignment>>;

    // String ids, "string_id (id)" for one of several, or "Player" and the name of an avatar's object. An
    // empty list allows everything.
    std::vector<std::string> AllowedCards;
    // The input state of those; they keep their own when it is empty.
    std::string AllowedAssigment;
    // Says no to an answer that the mode must not send. It stays open then.
    std::function<bool(const Answer&)> InputFilterValidator;
};

} // namespace quelt
