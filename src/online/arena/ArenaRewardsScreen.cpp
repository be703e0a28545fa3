#include "online/arena/ArenaRewardsScreen.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Logging.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/www/FailureMessage.h"
#include "net/www/FailureText.h"
#include "net/www/RecordRequest.h"
#include "net/www/ServerReply.h"
#include "screens/rewards/RewardsScreen.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"

namespace quelt {

using This = ArenaRewardsScreen;
using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {Required(Field<&This::view>("view")),
                               Required(Field<&This::infoPopup>("infoPopup"))};

// Things of a kind that this version does not know are left out.
Rewards rewardsIn(const ArenaChestModel& chest) {
    Rewards rewards;
    for (const ArenaRewardItem& item : chest.Items) {
        try {
            rewards.push_back(RewardItemModel::Of(item));
            rewards.back().DuplicateCardId = item.DuplicateCardId; // it is seen turning into this
        } catch (const std::exception&) {
            zub::ZubLogger::LogException(std::current_exception());
        }
    }
    return rewards;
}

} // namespace

const zub::MemberTable This::Members{"ArenaRewardsScreen", &Component::Members, members};

void This::ShowReward(const std::string& chestPath) {
    Nav2Manager::Instance()->PushLevel("ArenaRewards", [chestPath](Nav2Screen& screen) {
        screen.Owner().InChildren<This>()->RequestChest(chestPath);
    });
}

void This::RequestChest(const std::string& chestPath) {
    const auto fail = [this, chestPath](const HttpStatusException& failure) {
        infoPopup->Ask(FailureMessage(FailureText(failure),
                                      {"Try again", [this, chestPath] { RequestChest(chestPath); }}));
    };
    FetchRecord<ArenaChestModel>(
        ZubNetworkRequest::Get(QueltClientConfig::GameServerUrl() + chestPath,
                               LoginInfo::Instance()->GetAuthHeaders()),
        *this, [this](const ArenaChestModel& chest) { Show(chest); }, fail);
}

void This::Show(const ArenaChestModel& chest) {
    chest_ = chest;
    view->Setup(rewardsIn(chest_), "Arena Rewards", true, [this] { RedeemChest(); });
}

void This::RedeemChest() {
    zub::ZubLogger::Log("Redeem chest button clicked");
    const auto fail = [this](const std::string& words) {
        QueltNotificationsManager::Tell(words);
        view->OfferWayBack();
    };
    const auto succeed = [this, fail](const std::string& reply) {
        try {
            AcceptedReply(reply);
        } catch (const zub::Error&) {
            return fail(FailureText(std::current_exception()));
        }
        KeepFoils(rewardsIn(chest_));
        Nav2Manager::Instance()->PopScreen();
    };
    ZubNetworkExtensions::SubmitOnce(
        ZubNetworkRequest::Post(QueltClientConfig::GameServerUrl() + "/LootChests/RedeemChest?chestId=" +
                                    platform::EscapeUriData(chest_.ChestId),
                                LoginInfo::Instance()->GetAuthHeaders()),
        *this, succeed, [fail](const HttpStatusException& failure) { fail(FailureText(failure)); });
}

} // namespace quelt
