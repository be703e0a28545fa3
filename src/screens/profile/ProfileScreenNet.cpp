#include "screens/profile/ProfileScreenNet.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "net/www/RecordRequest.h"

namespace quelt {

const zub::MemberTable ProfileScreenNet::Members{"ProfileScreenNet", &Component::Members};

void ProfileScreenNet::FetchProfileData(std::function<void(const JsonProfile_Root&)> onSuccess,
                                        std::function<void(const HttpStatusException&)> onError) {
    const auto check = [onSuccess = std::move(onSuccess), onError](const JsonProfile_Root& root) {
        if (!root.Profile) return onError(HttpStatusException(200, "There is no profile in the answer"));
        onSuccess(root);
    };
    FetchRecord<JsonProfile_Root>(
        ZubNetworkRequest::Get(QueltClientConfig::GameServerUrl() + FetchProfileDataEndpoint,
                               LoginInfo::Instance()->GetAuthHeaders()),
        *this, check, onError);
}

} // namespace quelt
