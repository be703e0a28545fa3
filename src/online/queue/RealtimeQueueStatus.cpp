/*
 * Binds the server's word on the queue to its record by member names, and gives the status values
 * their names.
 */
#include "online/queue/RealtimeQueueStatus.h"

#include "foundation/RecordValues.h"

namespace quelt {

namespace {

// The numbers follow the order of the enum, from InQueue at 0 to JoiningQueue at 3, so both must
// change together.
const zub::EnumName statusNames[] = {{"InQueue", 0}, {"InGame", 1}, {"LeftQueue", 2}, {"JoiningQueue", 3}};
const zub::Member members[] = {zub::Field<&RealtimeQueueStatus::Status>("Status"),
                               zub::Field<&RealtimeQueueStatus::GameId>("GameId"),
                               zub::Field<&RealtimeQueueStatus::DraftId>("DraftId"),
                               zub::Field<&RealtimeQueueStatus::Message>("Message")};

} // namespace

zub::EnumNames NamesOf(RtQueueStatusEnum) {
    return statusNames;
}

const zub::MemberTable RealtimeQueueStatus::Members{"RealtimeQueueStatus", nullptr, members};

} // namespace quelt
