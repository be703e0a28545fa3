/*
 * Lists, for a player's profile and the records nested in it, which fields are bound and under
 * what names. GetMembers of each record hands out its table, so a new field stays unbound until it
 * has an entry here.
 */
#include "net/records/PlayerProfile.h"

#include "foundation/RecordValues.h"

namespace quelt {

namespace {

const zub::Member levelMembers[] = {zub::Field<&LevelPoints::Level>("Level"),
                                    zub::Field<&LevelPoints::LevelPart>("LevelPart"),
                                    zub::Field<&LevelPoints::LevelTotal>("LevelTotal"),
                                    zub::Field<&LevelPoints::CanLosePoints>("CanLosePoints")};

// Level is itself a record, whose fields come from levelMembers. WinsPercent is computed and has
// no entry.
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

} // namespace quelt
