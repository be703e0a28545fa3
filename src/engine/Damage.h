#pragma once

#include "engine/Enums.h"

#include <string>
#include <vector>

namespace QueltServerCore {

// A card that deals damage, and how much.
struct DamageSource {
    int CardId = 0;
    int Damage = 0;
    std::vector<QueltServerCore::DamageType> DamageType;
};

// A champion or player that may receive damage. MaxDamage is the champion's defense or the player's health.
struct DamageTarget {
    int Id = 0;
    TargetType Type = TargetType::Player;
    int MaxDamage = 0;
    int ControllerId = 0;

    std::string ToString() const;
};

// One amount of damage from one source to one target.
struct DamageAssignment {
    int SourceId = 0;
    int TargetId = 0;
    QueltServerCore::TargetType TargetType = QueltServerCore::TargetType::Player;
    int Damage = 0;
    std::vector<QueltServerCore::DamageType> DamageType;

    std::string ToString() const;
};

} // namespace QueltServerCore
