#include "client/UserProfile.h"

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

} // namespace quelt
