#pragma once

#include "screens/social/FriendsListRecords.h"

#include <functional>

namespace quelt {

class HttpStatusException;

class IFriendsListNet {
public:
    virtual ~IFriendsListNet() = default;
    virtual void FetchAllFriends(std::function<void(const JsonFriendsList_AllFriends&)> onSuccess,
                                 std::function<void(const HttpStatusException&)> onError) = 0;
    // On a screen of its own, which leads back to the list.
    virtual void RemoveFriend(const std::string& friendId) = 0;
};

} // namespace quelt
