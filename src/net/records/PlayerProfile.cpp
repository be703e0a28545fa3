#include "net/records/PlayerProfile.h"

#include <nlohmann/json.hpp>

namespace quelt {

namespace {

const zub::Member levelMembers[] = {zub::Field<&LevelPoints::Level>("Level"),
                                    zub::Field<&LevelPoints::LevelPart>("LevelPart"),
                                    zub::Field<&LevelPoints::LevelTotal>("LevelTotal"),
                                    zub::Field<&LevelPoints::CanLosePoints>("CanLosePoints")};

const zub::Member statsMembers[] = {zub::Field<&PlayerStats::totalGames>("totalGames"),
                                    zub::Field<&PlayerStats::wins>("wins"),
                                    zub::Field<&PlayerStats::Level>("Level")};

const zub::Member profileMembers[] = {zub::Field<&PlayerProfile::Avatar>("Avatar"),
                                      zub::Field<&PlayerProfile::AsyncStats>("AsyncStats"),
                                      zub::Field<&PlayerProfile::RealtimeStats>("RealtimeStats")};

} // namespace

const zub::MemberTable LevelPoints::Members{"LevelPoints", nullptr, levelMembers};
const zub::MemberTable PlayerStats::Members{"PlayerStats", nullptr, statsMembers};
const zub::MemberTable PlayerProfile::Members{"PlayerProfile", nullptr, profileMembers};

const zub::ValueType& ValueTypeOf(std::optional<LevelPoints>*) {
    using Level = std::optional<LevelPoints>;
    static const zub::ValueType type{
        "level",
        [](void* level, std::string_view text) {
            zub::TypeOf<LevelPoints>().Parse(&static_cast<Level*>(level)->emplace(), text);
        },
        [](const void* value) {
            const Level& level = *static_cast<const Level*>(value);
            return level ? zub::TypeOf<LevelPoints>().Print(&*level) : std::string();
        },
        [](void* value, const nlohmann::ordered_json& json) {
            Level& level = *static_cast<Level*>(value);
            level.reset();
            if (!json.is_null()) ReadMembers(level.emplace(), json);
        },
        [](const void* value, nlohmann::ordered_json& json) {
            const Level& level = *static_cast<const Level*>(value);
            json = nullptr;
            if (level) WriteMembers(*level, json);
        }};
    return type;
}

} // namespace quelt
