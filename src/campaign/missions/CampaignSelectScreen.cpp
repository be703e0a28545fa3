/*
 * Offers the two campaigns with their progress and fetches that progress from the server. On
 * opening, the buttons first show what is known already; then the loading wheel turns until the
 * answer comes, and the buttons are drawn again. A click on a button opens the mission screen for
 * its campaign.
 */
#include "campaign/missions/CampaignSelectScreen.h"

#include "campaign/missions/CampaignButton.h"
#include "campaign/missions/CampaignPreBattleStartPoint.h"
#include "campaign/missions/CampaignSynchronizator.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

using This = CampaignSelectScreen;
using Synchronizator = CampaignSynchronizator;

const zub::Member members[] = {
    Required(Field<&This::normalModeButton>("normalModeButton")),
    Required(Field<&This::hardModeButton>("hardModeButton")),
    Required(Field<&This::loadingWheel>("loadingWheel")),
    platform::Operation<&This::OnScreenLoaded>("ShowAll"),
    platform::Operation<&This::OpenNormalCampaign>("OpenNormalCampaign"),
    platform::Operation<&This::OpenHardCampaign>("OpenHardCampaign"),
};

} // namespace

const zub::MemberTable This::Members{"CampaignSelectScreen", &Component::Members, members};

void This::Open(int screensToPop) {
    // The action is copied for each start of the screen. Who leaves before the server has answered has his
    // progress fetched when he comes back.
    const auto isFetched = std::make_shared<bool>(false);
    // The flag is shared, so that the copies of this action see the same value: once an answer has
    // come, a later return to the screen only redraws the buttons.
    Nav2Manager::Instance()->PopAndPushScreen("CampaignSelection", screensToPop, [isFetched](Nav2Screen&) {
        const platform::Handle<This> selection = platform::Find<This>();
        selection->OnScreenLoaded();
        // Set by the answer and not by the request, so a fetch that was cut short is begun again.
        if (!*isFetched) selection->Synchronize([isFetched] { *isFetched = true; });
    });
}

void This::Synchronize(const std::function<void()>& onEnd) {
    loadingWheel->SetActive(true);
    Synchronizator::Synchronize(*this, Synchronizator::CurrentMission::Follows,
                                [this, onEnd](bool isSuccess, const std::string& message) {
                                    // Runs for a failure as well as for a success, so a failed
                                    // fetch is not repeated on the next return either.
                                    onEnd();
                                    // Without a manager the message is left out, but the buttons
                                    // and the wheel are still brought up to date below.
                                    if (const auto manager = platform::Find<QueltNotificationsManager>())
                                        Synchronizator::TellIn (*manager)(isSuccess, message);
                                    OnScreenLoaded();
                                });
}

void This::OnScreenLoaded() {
    normalModeButton->ShowProgress(Synchronizator::IntermediateCampaign);
    hardModeButton->ShowProgress(Synchronizator::HardCampaign);
    loadingWheel->SetActive(false);
}

void This::OpenNormalCampaign() {
    CampaignPreBattleStartPoint::Open(Synchronizator::IntermediateCampaign);
}

void This::OpenHardCampaign() {
    CampaignPreBattleStartPoint::Open(Synchronizator::HardCampaign);
}

} // namespace quelt
