/*
 * Holds the binding tables for the two leaderboard replies, the list of boards and a page of rows,
 * along with the records nested in them. Each table joins a record's name to an array of its
 * fields, with nullptr in the place where components name Component::Members. The arrays must stay
 * above the tables that use them, as statics of one file are initialised from top to bottom.
 */
#include "screens/social/LeaderboardRecords.h"

namespace quelt {

using zub::Field;

namespace {

using Player = JsonLeaderboardPlayerInformation;
using Stats = JsonLeaderboardStatsInformation;
using Row = JsonLeaderboardPlayer;
using Page = JsonLeaderboardsAtUrlRoot;

const zub::Member boardMembers[] = {Field<&JsonLeaderboard::Title>("Title"),
                                    Field<&JsonLeaderboard::Url>("Url")};
const zub::Member rootMembers[] = {Field<&JsonLeaderboardRoot::Leaderboards>("Leaderboards")};
const zub::Member playerMembers[] = {Field<&Player::Id>("Id"), Field<&Player::Name>("Name")};
const zub::Member statsMembers[] = {Field<&Stats::Level>("Level"), Field<&Stats::LevelPart>("LevelPart"),
                                    Field<&Stats::BestStreak>("BestStreak"), Field<&Stats::Won>("Won")};
// &Row::Player is the field of the row, not the alias Player above, which names the type of that
// field.
const zub::Member rowMembers[] = {Field<&Row::Player>("Player"), Field<&Row::Rank>("Rank"),
                                  Field<&Row::Stats>("Stats")};
const zub::Member pageMembers[] = {Field<&Page::HasNext>("HasNext"), Field<&Page::HasPrev>("HasPrev"),
                                   Field<&Page::UpdateAgo>("UpdateAgo"), Field<&Page::Rows>("Rows")};

} // namespace

const zub::MemberTable JsonLeaderboard::Members{"JsonLeaderboard", nullptr, boardMembers};
const zub::MemberTable JsonLeaderboardRoot::Members{"JsonLeaderboardRoot", nullptr, rootMembers};
// The aliases from the unnamed namespace still hold here; the texts give the full class names.
const zub::MemberTable Player::Members{"JsonLeaderboardPlayerInformation", nullptr, playerMembers};
const zub::MemberTable Stats::Members{"JsonLeaderboardStatsInformation", nullptr, statsMembers};
const zub::MemberTable Row::Members{"JsonLeaderboardPlayer", nullptr, rowMembers};
const zub::MemberTable Page::Members{"JsonLeaderboardsAtUrlRoot", nullptr, pageMembers};

} // namespace quelt
