/*
 * Lists the profile's fields for access by name and shortens picture paths to bare names.
 */
#include "client/UserProfile.h"

namespace quelt {

namespace {

// A new field needs an entry here, or it cannot be reached through the member table.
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

std::string lastPart(std::string_view path) {
    // Without a slash rfind gives npos, and npos + 1 wraps round to 0, so the whole text stays:
    // "a/b/elf" gives "elf", and "elf" remains "elf". A path that ends in a slash gives an empty
    // name.
    return std::string(path.substr(path.rfind('/') + 1));
}

} // namespace

const zub::MemberTable UserProfile::Members{"UserProfile", nullptr, members};

std::string UserProfile::ParseAvatar(std::string_view path) {
    // The default steps in for an empty path only, not for a path whose last part is empty.
    return path.empty() ? "MurderousNecromancer" : lastPart(path);
}

std::string UserProfile::ParsePlaymat(std::string_view path) {
    return path.empty() ? "good1" : lastPart(path);
}

} // namespace quelt
