#include "screens/profile/ProfileRecords.h"

namespace quelt {

using zub::Field;

namespace {

using Profile = JsonProfile_Profile;

const zub::Member profileMembers[] = {Field<&Profile::UserID>("UserID"),
                                      Field<&Profile::UserName>("UserName"),
                                      Field<&Profile::ConstructedLevel>("ConstructedLevel"),
                                      Field<&Profile::ConstructedStreak>("ConstructedStreak"),
                                      Field<&Profile::ConstructedProgress>("ConstructedProgress"),
                                      Field<&Profile::DraftLevel>("DraftLevel"),
                                      Field<&Profile::DraftStreak>("DraftStreak"),
                                      Field<&Profile::DraftProgress>("DraftProgress"),
                                      Field<&Profile::RandomLevel>("RandomLevel"),
                                      Field<&Profile::RandomStreak>("RandomStreak"),
                                      Field<&Profile::RandomProgress>("RandomProgress"),
                                      Field<&Profile::GemsCount>("GemsCount"),
                                      Field<&Profile::GoldCount>("GoldCount"),
                                      Field<&Profile::GoldenTicketsCount>("GoldenTicketsCount"),
                                      Field<&Profile::DeckSlotCount>("DeckSlotCount")};

const zub::Member rootMembers[] = {Field<&JsonProfile_Root::Profile>("Profile"),
                                   Field<&JsonProfile_Root::Avatar>("Avatar"),
                                   Field<&JsonProfile_Root::Battleboard>("Battleboard")};

} // namespace

const zub::MemberTable JsonProfile_Profile::Members{"JsonProfile_Profile", nullptr, profileMembers};
const zub::MemberTable JsonProfile_Root::Members{"JsonProfile_Root", nullptr, rootMembers};

} // namespace quelt
