/*
 * Opens the mission screen of a campaign and puts its parts together. It builds the script, the
 * storage and the controller for the given id, readies the narrator and lets the view load its
 * pictures; only when these are there does the controller fill the view. The callbacks share
 * ownership of the controller, which therefore outlives StartScreen.
 */
#include "campaign/missions/CampaignPreBattleStartPoint.h"

#include "campaign/missions/CampaignNarrator.h"
#include "campaign/missions/CampaignPrebattleView.h"
#include "campaign/missions/PrebattleConsole.h"
#include "campaign/missions/TutorialCampaignController.h"
#include "cards/XmlLoaders.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2TMP.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

using This = CampaignPreBattleStartPoint;

const zub::Member members[] = {
    Required(Field<&This::view>("view")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Required(Field<&This::campaignNarrator>("campaignNarrator")),
    platform::Operation<&This::StartScreen>("StartScreen"),
};

} // namespace

const zub::MemberTable This::Members{"CampaignPreBattleStartPoint", &Component::Members, members};

void This::Open(std::string campaignId) {
    Nav2Manager::Instance()->PushScreen("CampaignPrebattleNew", [campaignId](Nav2Screen&) {
        platform::Find<This>()->StartScreen(campaignId);
    });
}

void This::StartScreen(std::string campaignId) {
    using namespace QueltCampaignCore;
    QueltServerCore::OrvelXmlLoader loader;
    const auto storage = std::make_shared<CampaignStorage>();
    const auto controller = std::make_shared<TutorialCampaignController>(
        std::make_shared<CampaignScript>(CampaignScript::Of(campaignId, loader)), storage, campaignId);
    if (const auto console = platform::Find<PrebattleConsole>()) {
        // The console gets the same storage object as the controller, so both work on one state.
        console->Storage = storage;
        console->ResetPrebattle = [this, controller] { controller->SetupPreBattleView(*view); };
    }
    // The id must be set before the controller shows a mission, because the names of the
    // recordings are built from it.
    campaignNarrator->Initialize(campaignId);
    view->PrepareAssets(
        *campaignNarrator, [this, controller] { controller->SetupPreBattleView(*view); },
        [this] {
            // Without the pictures no mission is set up; the button of the popup leads back to the
            // screen before.
            infoPopup->Show({.text = "Can't load assets", .button1Text = "OK", .button1Click = [this] {
                                 view->screen->NavManager->PopScreen();
                             }});
        });
}

} // namespace quelt
