/*
 * The reply to the friends request as plain data: a root with a list of friends, where each record
 * describes its fields through GetMembers.
 */
#pragma once

#include "foundation/Members.h"

#include <string>
#include <vector>

namespace quelt {

class JsonFriendsList_Friend : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Username;
    // The name of its picture.
    std::string Avatar;
    std::string Id;
    // Shown together with Losses: 3 and 1 become "3/1".
    int Wins = 0;
    int Losses = 0;
};

class JsonFriendsList_AllFriends : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<JsonFriendsList_Friend> Friends;
};

} // namespace quelt
