/*
 * Writes damage targets and assignments as single lines of text.
 */
#include "engine/Damage.h"

#include <fmt/core.h>

namespace QueltServerCore {

std::string DamageTarget::ToString() const {
    return fmt::format("DamageTarget | Id = {}, Type = {}, MaxDamage = {}", Id, zub::ToText(Type), MaxDamage);
}

std::string DamageAssignment::ToString() const {
    std::string types;
    // The full name is needed because the member DamageType hides the enum. Two types give
    // "Normal,Breakthrough", none an empty text.
    for (QueltServerCore::DamageType type : DamageType)
        types += (types.empty() ? "" : ",") + zub::ToText(type);
    return fmt::format("SourceId {}, TargetId {}, TargetType {}, Damage {}, DamageType {}", SourceId,
                       TargetId, zub::ToText(TargetType), Damage, types);
}

} // namespace QueltServerCore
