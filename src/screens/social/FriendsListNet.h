/*
 * Declares the component that does the friends requests behind IFriendsListNet, so that the
 * controller needs to know only the interface.
 */
#pragma once

#include "platform/core/scene/Component.h"
#include "screens/social/IFriendsListNet.h"

namespace quelt {

// Stands where no view hides it: hidden components get no answers.
class FriendsListNet : public platform::Component, public IFriendsListNet {
public:
    // Both endpoints begin with a slash because they are put straight behind the game server's
    // address.
    static constexpr const char* FetchAllFriendsEndpoint = "/Friends";
    static constexpr const char* RemoveFriendEndpoint = "/Friends/RemoveFriend";

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void FetchAllFriends(std::function<void(const JsonFriendsList_AllFriends&)> onSuccess,
                         std::function<void(const HttpStatusException&)> onError) override;
    void RemoveFriend(const std::string& friendId) override;
};

} // namespace quelt
