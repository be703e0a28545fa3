/*
 * Registers the restrictions with the member system and supplies the battleboard's refusal.
 * RadarMan looks for a RadarRestriction and asks it before handling a message, so the overridden
 * answer decides.
 */
#include "net/notifications/RadarRestriction.h"

#include "foundation/Logging.h"

namespace quelt {

namespace {

// Listing realtime here lets scene data set it; left at false, the draft lets messages through.
const zub::Member draftMembers[] = {zub::Field<&DraftRadarRestriction::realtime>("realtime")};

} // namespace

const zub::MemberTable RadarRestriction::Members{"RadarRestriction", &Component::Members};
const zub::MemberTable BattleboardRadarRestriction::Members{"BattleboardRadarRestriction",
                                                            &RadarRestriction::Members};
const zub::MemberTable DraftRadarRestriction::Members{"DraftRadarRestriction", &RadarRestriction::Members,
                                                      draftMembers};

bool BattleboardRadarRestriction::AllowRadarMessage() {
    zub::ZubLogger::Log("[BattleboardRadarRestriction] Radar message was blocked");
    return false;
}

} // namespace quelt
