/*
 * Binds the fields of the friends records to the names they go by, so that general code can fill
 * them without knowing their types.
 */
#include "screens/social/FriendsListRecords.h"

namespace quelt {

using zub::Field;

namespace {

// The texts are separate from the C++ names, so renaming a field must leave its text as it is.
const zub::Member friendMembers[] = {
    Field<&JsonFriendsList_Friend::Username>("Username"), Field<&JsonFriendsList_Friend::Avatar>("Avatar"),
    Field<&JsonFriendsList_Friend::Id>("Id"), Field<&JsonFriendsList_Friend::Wins>("Wins"),
    Field<&JsonFriendsList_Friend::Losses>("Losses")};
const zub::Member rootMembers[] = {Field<&JsonFriendsList_AllFriends::Friends>("Friends")};

} // namespace

const zub::MemberTable JsonFriendsList_Friend::Members{"JsonFriendsList_Friend", nullptr, friendMembers};
const zub::MemberTable JsonFriendsList_AllFriends::Members{"JsonFriendsList_AllFriends", nullptr,
                                                           rootMembers};

} // namespace quelt
