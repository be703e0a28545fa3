#include "campaign/tutorial/TutorialScreen.h"

#include "campaign/tutorial/TutorialStarter.h"
#include "client/QueltPlayerPrefs.h"
#include "shell/nav/BackdropFader.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&TutorialScreen::screen>("screen")),
    Required(Field<&TutorialScreen::fader>("fader")),
    Required(Field<&TutorialScreen::infoPopup>("infoPopup")),
    platform::Operation<&TutorialScreen::StartChapter>("StartChapter"),
};

} // namespace

const zub::MemberTable TutorialScreen::Members{"TutorialScreen", &Component::Members, members};

void TutorialScreen::OnStart() {
    if (!QueltPlayerPrefs::IsFirstTime.Value()) return;
    const auto startFirst = [this] {
        QueltPlayerPrefs::IsFirstTime.SetValue(false);
        StartChapter(1);
    };
    const auto leave = [this] {
        QueltPlayerPrefs::IsFirstTime.SetValue(false);
        screen->NavManager->PopScreen();
    };
    infoPopup->Show(
        {.header = "Are you new?",
         .text = "If you are a new user, we highly recommend you play through the tutorial first, which "
                 "teaches the basics of the game.",
         .button1Text = "I’m a new user",
         .button1Click = startFirst,
         .button2Text = "I know Quelt",
         .button2Click = leave,
         .harmless = PopupAnswer::Second});
}

void TutorialScreen::StartChapter(int tutorialNumber) {
    fader->FadeOut(
        [this, tutorialNumber] { TutorialStarter::StartTutorialBoard(*screen, tutorialNumber, 0); });
}

} // namespace quelt
