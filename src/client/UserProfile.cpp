#include "client/UserProfile.h"

#include "foundation/Errors.h"

#include <nlohmann/json.hpp>

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&UserProfile::UserId>("UserId"),
                               zub::Field<&UserProfile::UserName>("UserName"),
                               zub::Field<&UserProfile::UserAvatar>("UserAvatar"),
                               zub::Field<&UserProfile::UserPlaymat>("UserPlaymat"),
                               zub::Field<&UserProfile::DraftLevel>("DraftLevel"),
                               zub::Field<&UserProfile::DraftStreak>("DraftStreak"),
                               zub::Field<&UserProfile::ConstructedLevel>("ConstructedLevel"),
                               zub::Field<&UserProfile::ConstructedStreak>("ConstructedStreak"),
                               zub::Field<&UserProfile::RandomLevel>("RandomLevel"),
                               zub::Field<&UserProfile::RandomStreak>("RandomStreak"),
                               zub::Field<&UserProfile::GemsCount>("GemsCount"),
                               zub::Field<&UserProfile::GoldCount>("GoldCount"),
                               zub::Field<&UserProfile::GoldenTicketsCount>("GoldenTicketsCount"),
                               zub::Field<&UserProfile::DeckSlotCount>("DeckSlotCount")};

} // namespace

const zub::MemberTable UserProfile::Members{"UserProfile", nullptr, members};

UserProfile UserProfile::FromJson(const std::string& text) {
    const auto json = nlohmann::ordered_json::parse(text, nullptr, false);
    if (!json.is_object()) throw zub::FormatError("The profile is no JSON object");
    UserProfile profile;
    ReadMembers(profile, json);
    return profile;
}

std::string UserProfile::ToJson() const {
    nlohmann::ordered_json json;
    WriteMembers(*this, json);
    return json.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

} // namespace quelt
