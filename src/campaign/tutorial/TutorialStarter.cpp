#include "campaign/tutorial/TutorialStarter.h"

#include "campaign/missions/CampaignSelectScreen.h"
#include "campaign/tutorial/board/TutorialBbView.h"
#include "campaign/tutorial/scripts/TutorialScripts.h"
#include "campaign/tutorial/TutorialController.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "net/diag/ZubTelemetry.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/Textures.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2TMP.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

using This = TutorialStarter;

constexpr const char* BoardLevel = "TutorialBoard";

const zub::Member members[] = {
    Required(Field<&This::screen>("screen")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Required(Field<&This::view>("view")),
    platform::Operation<&This::BeginTutorial>("BeginTutorial"),
};

} // namespace

const zub::MemberTable This::Members{"TutorialStarter", &Component::Members, members};

void This::StartTutorialBoard(Nav2Screen& screen, int tutorialNumber, int screensToPop) {
    screen.NavManager->PopAndPushLevel(BoardLevel, screensToPop, [tutorialNumber](Nav2Screen&) {
        platform::Find<This>()->BeginTutorial(tutorialNumber);
    });
}

void This::BeginTutorial(int tutorialNumber) {
    TrackUsage("TutorialStarted", {}, {{"TutorialName", tutorialNumber}});
    StartRoutine(LoadAssets(tutorialNumber));
}

// A tutorial can be played without pictures, too.
zub::Routine This::LoadAssets(int tutorialNumber) {
    view->StartLoading();
    zub::Routine faces = ImageCache::LoadAsync(
        *this, [this](ImageCachePtr images) { view->SetCardImages(std::move(images)); },
        [] { zub::ZubLogger::LogError("Cant load images cache"); });
    co_await faces;
    view->SetLoadAvatarImageAction([](const std::string& avatar) {
        return platform::Textures::Load(std::string(BundleHelper::AVATARS_BUNDLE) + "/" + avatar);
    });
    view->FinishLoading();
    StartTutorial(tutorialNumber);
}

void This::StartTutorial(int tutorialNumber) {
    const auto script = TutorialUtils::GetTutorialScriptByNumber(tutorialNumber);
    std::make_shared<TutorialController>()->Start(
        *view, *script, [this, tutorialNumber] { OnTutorialFinish(tutorialNumber); });
}

void This::OnTutorialFinish(int tutorialNumber) {
    view->SetScreen({});
    if (tutorialNumber == TutorialUtils::TUTORIALS_COUNT)
        ShowLastTutorialPopup();
    else
        ShowNextTutorialPopup(tutorialNumber);
    TrackUsage("TutorialEnded", {}, {{"TutorialName", tutorialNumber}});
}

void This::ShowNextTutorialPopup(int tutorialNumber) {
    const int next = tutorialNumber + 1;
    infoPopup->Show({.text = zub::Format("You have completed tutorial {0}. \nProceed to tutorial {1}?",
                                         tutorialNumber, next),
                     .button1Text = "Proceed",
                     .button1Click = [this, next] { StartTutorialBoard(*screen, next, 1); },
                     .button2Text = "Leave",
                     .button2Click = [this] { GoToTutorialSelection(); },
                     .harmless = PopupAnswer::Second},
                    false);
}

void This::ShowLastTutorialPopup() {
    infoPopup->Show(
        {.text = "Congratulations, you have completed the last tutorial. We recommend you try out the "
                 "campaign as the next step.",
         .button1Text = "Campaign",
         .button1Click = [] { CampaignSelectScreen::Open(2); },
         .button2Text = "Main Menu",
         .button2Click = [this] { GoToMainMenu(); },
         .harmless = PopupAnswer::Second},
        false);
}

void This::GoToTutorialSelection() {
    screen->NavManager->PopScreen();
}

void This::GoToMainMenu() {
    screen->NavManager->PopScreens(2);
}

} // namespace quelt
