/*
 * Sends the friends requests to the game server with the signed-in player's headers. Fetching
 * hands the parsed record or the failure to the caller's callbacks, while removing goes through
 * DoNetwork and reports nothing back to its caller.
 */
#include "screens/social/FriendsListNet.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "net/www/DoNetwork.h"
#include "net/www/RecordRequest.h"
#include "net/www/ServerReply.h"
#include "platform/core/WebForm.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

const zub::MemberTable FriendsListNet::Members{"FriendsListNet", &Component::Members};

void FriendsListNet::FetchAllFriends(std::function<void(const JsonFriendsList_AllFriends&)> onSuccess,
                                     std::function<void(const HttpStatusException&)> onError) {
    FetchRecord<JsonFriendsList_AllFriends>(
        ZubNetworkRequest::Get(QueltClientConfig::GameServerUrl() + FetchAllFriendsEndpoint,
                               LoginInfo::Instance()->GetAuthHeaders()),
        *this, std::move(onSuccess), std::move(onError));
}

void FriendsListNet::RemoveFriend(const std::string& friendId) {
    // Escaped, as an id with "&" or "#" would otherwise end the parameter early: "a&b" is sent as
    // "a%26b".
    const std::string url = QueltClientConfig::GameServerUrl() + RemoveFriendEndpoint +
                            "?friendId=" + platform::EscapeUriData(friendId);
    DoNetwork::PushSubmitOnce(ZubNetworkRequest::Post(url, LoginInfo::Instance()->GetAuthHeaders()),
                              "Please wait", [](const std::string& reply) {
                                  // Comes before PopScreen, so if it throws on the reply, the
                                  // screen is not popped.
                                  AcceptedReply(reply);
                                  Nav2Manager::Instance()->PopScreen();
                              });
}

} // namespace quelt
