#include "screens/store/GoldStoreNetController.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "net/www/RecordRequest.h"
#include "net/www/ZubNetwork.h"
#include "platform/core/WebForm.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/nav/Nav2ManagerHelper.h"

#include <fmt/core.h>

namespace quelt {

const zub::MemberTable GoldStoreNetController::Members{"GoldStoreNetController", &Component::Members};

namespace {

// The lobby shows the player's gold, too.
void remember(const JsonGoldStoreMoney& money) {
    LoginInfo& session = *LoginInfo::Instance();
    UserProfile profile = session.Profile();
    profile.GoldCount = money.GoldLeft.value_or(profile.GoldCount);
    profile.GemsCount = money.GemsLeft.value_or(profile.GemsCount);
    session.SetProfile(std::move(profile));
}

} // namespace

void GoldStoreNetController::FetchAllItems(std::function<void(const JsonGoldStoreRoot&)> onSuccess,
                                           Failure onError) {
    const std::string url =
        QueltClientConfig::GameServerUrl() + FetchAllItemsEndpoint + "?ts=" + ZubNetwork::Timestamp();
    FetchRecord<JsonGoldStoreRoot>(
        ZubNetworkRequest::Get(url, LoginInfo::Instance()->GetAuthHeaders()), *this,
        [onSuccess = std::move(onSuccess)](const JsonGoldStoreRoot& root) {
            remember(root);
            onSuccess(root);
        },
        std::move(onError));
}

void GoldStoreNetController::BuyItem(const JsonGoldStoreItem& item,
                                     std::function<void(const JsonGoldStoreBuyResult&)> onSuccess,
                                     Failure onError) {
    const std::string url =
        fmt::format("{}{}?item={}&itemType={}&amount={}", QueltClientConfig::GameServerUrl(), BuyItemEndpoint,
                    platform::EscapeUriData(item.StringId), zub::ToText(item.Type), item.Quantity);
    const auto headers = LoginInfo::Instance()->GetAuthHeaders();
    FetchRecord<JsonGoldStoreBuyResult>(
        ZubNetworkRequest::Post(url, headers), *Nav2Manager::Helper(),
        [=, isHere = WhileAlive()](const JsonGoldStoreBuyResult& result) {
            // Somebody else may have signed in meanwhile.
            if (LoginInfo::Instance()->GetAuthHeaders() == headers) remember(result);
            if (isHere()) onSuccess(result);
        },
        [=, isHere = WhileAlive()](const HttpStatusException& failure) {
            if (isHere()) onError(failure);
        });
}

} // namespace quelt
