/*
 * Drives the stack of screens through a Nav2Manager and checks what is stacked, which scenes are
 * loaded and what the screens went through. A push or pop changes the stack first, and the scenes
 * follow over the next frames, so the tests read Stack() at once but run frames before Loaded().
 * The fixture's scenes write to Noted when they open, and Notes() returns what has gathered since
 * its last call. Later tests add the things around the manager: fading panels, page commands and
 * backdrops that change.
 */
#include "foundation/Errors.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/RawImage.h"
#include "shell/nav/BackdropLoader.h"
#include "shell/nav/BackdropScreenCrossFade.h"
#include "shell/nav/ImageFader.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/nav/UxmlScreenCommandsHandler.h"
#include "shell/ShellComponents.h"
#include "shell/widgets/CanvasGroupFadeIn.h"
#include "support/PumpUntil.h"
#include "support/SceneFixture.h"
#include "TestTexts.h"
#include "uikit/markup/UxmlBrowser.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::Object;

namespace {

// Screens that note what happens to them: "Start" is where the program begins.
class NavigationTest : public SceneFixture {
protected:
    // The manager has to be loaded before "Start", because the function that builds a screen hands
    // Manager to it. After the frame the stack holds "Start" alone, the state from which the tests
    // begin.
    NavigationTest() {
        RegisterShellComponents();
        platform::RegisterSound();
        Manager = platform::SharedAsset::Load<Nav2Manager>("Navigation");
        for (const char* name : {"Start", "LobbyScreen", "Decks", "Store", "PlayScreen"}) DefineScreen(name);
        Loop.Scenes().Define("Backdrop",
                             [](platform::Scene&) { Object::Make("Clouds")->Add<BackdropScreen>(); });
        Loop.Scenes().Load("Start");
        Frame();
    }

    // The name is taken by value and copied into the functions, as they run later and again on
    // every load of the scene.
    void DefineScreen(std::string name) {
        Loop.Scenes().Define(name, [this, name](platform::Scene&) {
            const auto root = Object::Make(name);
            // Kept inactive until the manager and both handlers are in place; otherwise the screen
            // could wake without them and its opening would go unnoted.
            root->SetActive(false);
            const auto nav = root->Add<Nav2Screen>();
            nav->NavManager = Manager;
            nav->Initialize.Add([this, name] { Noted.push_back("open:" + name); });
            nav->DefaultStartEvent.Add([this] { Noted.push_back("default"); });
            root->SetActive(true);
            // The start scene brings no backdrop.
            if (name != "Start" && name != "PlayScreen") root->Add<BackdropLoader>();
        });
    }

    // Makes the action that a push hands to the new screen. It runs in place of DefaultStartEvent:
    // a screen opened with Say("hello") notes "hello@LobbyScreen" and no "default".
    Nav2Manager::StartAction Say(std::string text) {
        return [this, text](Nav2Screen& screen) { Noted.push_back(text + "@" + screen.Owner().Name()); };
    }

    // The scenes that are loaded, in order.
    std::string Loaded() {
        std::string names;
        for (const auto& scene : Loop.Scenes().Scenes()) names += (names.empty() ? "" : " ") + scene->Name();
        return names;
    }
    std::string Stack() {
        std::string names;
        for (const auto& item : Manager->Stack()) names += (names.empty() ? "" : " ") + item.Name;
        return names;
    }

    std::shared_ptr<Nav2Manager> Manager;

private:
    // As a member it is built before the constructor's body runs, so the texts are there when the
    // first screen loads.
    const TestTexts texts_;
};

TEST_F(NavigationTest, ScreensReplaceEachOtherOverTheBackdrop) {
    EXPECT_EQ(Notes(), "open:Start default");
    Manager->PushScreen("LobbyScreen", Say("hello"));
    Frames(3);
    EXPECT_EQ(Notes(), "open:LobbyScreen hello@LobbyScreen");
    // The screen comes first because its own BackdropLoader fetches the backdrop. From then on the
    // backdrop stays and newer screens line up behind it, which turns the order round in the
    // checks below.
    EXPECT_EQ(Loaded(), "LobbyScreen Backdrop");

    Manager->PushScreen("Decks");
    EXPECT_EQ(Stack(), "Start LobbyScreen Decks");
    while (Loaded() == "LobbyScreen Backdrop") Frame();
    // The loop above stops at the first change of any kind, so this is the very next state: the
    // old screen leaves in the same frame in which the new one appears.
    EXPECT_EQ(Loaded(), "Backdrop Decks") << "nobody sees the bare backdrop between two screens";
    EXPECT_EQ(Notes(), "open:Decks default");

    // Going back loads the screen anew, as it was opened.
    Manager->PopScreen();
    Frames(4);
    EXPECT_EQ(Stack(), "Start LobbyScreen");
    EXPECT_EQ(Loaded(), "Backdrop LobbyScreen");
    // The stack keeps the action along with the name, so "hello" is said a second time, although
    // the pop passed none.
    EXPECT_EQ(Notes(), "open:LobbyScreen hello@LobbyScreen");
    EXPECT_TRUE(Errors.empty());
}

TEST_F(NavigationTest, ThePlayerIsLockedOutOnlyWhileScreensChange) {
    Manager->PushScreen("LobbyScreen");
    Frames(3);
    const auto input = Object::Make("EventSystem");
    input->Add<platform::EventSystem>();
    // Without this the object would go with the scenes that the next push unloads, and there would
    // be no input to ask about.
    input->SurviveLoads();
    Manager->PushScreen("Decks");
    // Asked before any frame has run: the lock begins with the push itself, not with the loading.
    EXPECT_FALSE(platform::EventSystem::IsInputOn());
    Frames(4);
    EXPECT_TRUE(platform::EventSystem::IsInputOn());
}

TEST_F(NavigationTest, LevelsStandAlone) {
    Manager->PushScreen("LobbyScreen");
    Frames(3);
    // Unlike a screen, a level also drops the backdrop. On the way back the backdrop has to be
    // fetched again, and the first state after the level must hold it together with the screen.
    Manager->PushLevel("PlayScreen", Say("fight"));
    Frames(3);
    EXPECT_EQ(Loaded(), "PlayScreen");
    Manager->PopScreen();
    while (Loaded() == "PlayScreen") Frame();
    EXPECT_EQ(Loaded(), "LobbyScreen Backdrop") << "nor a screen without it";
}

// Impatient players click twice.
TEST_F(NavigationTest, OnlyTheLastOfSeveralScreensAtOnceIsShown) {
    // The second round pushes "Store" twice, so it also covers two requests for the same scene.
    // Even then only the later action may run.
    for (const char* first : {"Decks", "Store"}) {
        Manager->PopUntil("Start");
        Frames(4);
        Manager->PushScreen("LobbyScreen");
        Frames(4);
        // Empties the notes of the way here, so that the check below sees just the two hasty
        // pushes.
        Notes();
        Manager->PushScreen(first, Say("first"));
        Manager->PushScreen("Store", Say("second"));
        Frames(6);
        EXPECT_EQ(Loaded(), "Backdrop Store") << first;
        EXPECT_EQ(Notes(), "open:Store second@Store") << first;
        // Leaves the round in a level, so the next one starts its PopUntil from a place without a
        // backdrop.
        Manager->PushLevel("PlayScreen");
        Frames(3);
    }
}

// Both screens carry a BackdropLoader, and the second one asks while the first request may still
// be under way. One backdrop has to come of it, and LobbyScreen must be gone.
TEST_F(NavigationTest, AScreenThatOpensTheNextOneAtOnceBringsOnlyOneBackdrop) {
    Manager->PushScreen("LobbyScreen", [this](Nav2Screen&) { Manager->PushScreen("Decks"); });
    Frames(6);
    EXPECT_EQ(Loaded(), "Decks Backdrop");
}

// Takes the plain fixture because NavigationTest loads a manager in its constructor, and then
// Instance() would have one to return.
class NothingOpenedTest : public SceneFixture {};

// Errors end a click; a missing manager once ended the program.
TEST_F(NothingOpenedTest, TheManagerIsMissing) {
    EXPECT_THROW(Nav2Manager::Instance(), zub::InvalidOperationError);
}

TEST_F(NavigationTest, PopsLandWhereTheyShould) {
    using Step = std::function<void(Nav2Manager&)>;
    struct Case {
        const char* Name;
        Step Do;
        const char* Stack;
    };
    // Each case starts from "Start LobbyScreen Decks". The Setup calls pop nothing by themselves
    // but add to the next move: SetupPop(1) followed by PopScreen() takes two screens off. A pop
    // of 0 keeps the stack and loads the top again.
    const Case cases[] = {
        {"replace the top", [](auto& m) { m.PopAndPushScreen("Store", 1); }, "Start LobbyScreen Store"},
        {"pops add up", [](auto& m) { m.SetupPop(1), m.PopScreen(); }, "Start"},
        {"reload the top", [](auto& m) { m.PopScreens(0); }, "Start LobbyScreen Decks"},
        {"back to a name", [](auto& m) { m.PopUntil("LobbyScreen"); }, "Start LobbyScreen"},
        {"over a name", [](auto& m) { m.SetupPopUntil("LobbyScreen"), m.PushScreen("Store"); },
         "Start LobbyScreen Store"},
        {"back to nowhere", [](auto& m) { m.PopUntil("Nowhere"); }, "Start"},
    };
    for (const Case& one : cases) {
        Manager->PopUntil("Start");
        Frames(4);
        Manager->PushScreen("LobbyScreen");
        Frames(4);
        Manager->PushScreen("Decks");
        Frames(4);
        one.Do(*Manager);
        Frames(4);
        EXPECT_EQ(Stack(), one.Stack) << one.Name;
    }
    // One error for all the cases, from "Nowhere". A name that is not found counts as one pop more
    // than the stack holds, 4 against 3; the error is logged, and the bottom screen stays.
    EXPECT_THAT(Errors, testing::ElementsAre("Unable to pop 4 screens as stack is 3"));
}

TEST_F(NavigationTest, ThePanelFadesOutBeforeTheNextScreenComes) {
    const auto panel = Object::Make("Panel");
    panel->SetActive(false);
    const auto fade = panel->Add<CanvasGroupFadeIn>();
    fade->canvasGroup = panel->Add<platform::CanvasGroup>();
    fade->screen = platform::Find<Nav2Screen>();
    panel->SetActive(true);
    // Before it has come in.
    Frames(2);
    fade->PushScreenWithFadeOut("Store");
    // The panel stops taking input as soon as the fade out begins, so a second click cannot start
    // another push.
    EXPECT_FALSE(platform::CanvasGroup::Allows(*panel));
    Frames(2);
    // The push waits for the end of the fade: after two frames the stack is unchanged, after four
    // it holds "Store".
    EXPECT_EQ(Stack(), "Start");
    Frames(2);
    EXPECT_EQ(Stack(), "Start Store");
}

TEST_F(NavigationTest, APanelThatFadesOutLeadsNowhereOnceThePlayerIsLedElsewhere) {
    const auto panel = Object::Make("Panel");
    panel->SurviveLoads(); // as while the other screen takes long to load
    panel->SetActive(false);
    const auto fade = panel->Add<CanvasGroupFadeIn>();
    fade->canvasGroup = panel->Add<platform::CanvasGroup>();
    panel->SetActive(true);
    bool hasOpened = false;
    // The callback stands for the push at the end of a fade. The manager moves on before the fade
    // is over, and since the panel outlives the load, it is still there to call back wrongly.
    fade->FadeOut([&] { hasOpened = true; });
    Manager->PushScreen("Store");
    Frames(10);
    EXPECT_FALSE(hasOpened);
}

TEST_F(NavigationTest, PagesOpenAndLeaveScreens) {
    const auto page = Object::Make("Page");
    // The page is never switched on; the commands are handed to the browser directly.
    page->SetActive(false);
    const auto browser = page->Add<UxmlBrowser>();
    page->Add<UxmlScreenCommandsHandler>();
    // The way back is open when the screen has been seen.
    Frames(4);
    browser->HandleClicks("pushscreen:Store");
    EXPECT_EQ(Stack(), "Start Store");
    // Commands are matched exactly: a trailing blank, other capitals or the bare name of a screen
    // leave the stack as it is.
    for (const char* other : {"popscreen2 ", "PopScreen2", "Decks"}) browser->HandleClicks(other);
    EXPECT_EQ(Stack(), "Start Store");
    browser->HandleClicks("popscreen2");
    EXPECT_EQ(Stack(), "Start");
}

TEST_F(NavigationTest, BackdropsCrossFadeOneAfterTheOther) {
    // Keeps the colour it is given, so the test can see whether a backdrop was painted. Being a
    // type of its own, it is found without meeting other backdrops.
    struct Painted : BackdropScreen {
        void ApplySettings(platform::Color color) override { Shown = color; }
        platform::Color Shown;
    };
    for (const char* name : {"Smoke", "Snow"})
        Loop.Scenes().Define(name, [](platform::Scene&) { Object::Make("Root")->Add<Painted>(); });
    const auto fader = Object::Make("Fader")->Add<BackdropScreenCrossFade>();
    fader->LoadBackdrop("Smoke", platform::White);
    // Asked for while "Smoke" is still on its way. The requests are worked off in turn, and in the
    // end just the last backdrop is left.
    fader->LoadBackdrop("Snow", platform::Black);
    Frames(12);
    EXPECT_EQ(Loaded(), "Start Snow");
    EXPECT_EQ(platform::Find<Painted>()->Shown, platform::Black);
    // The same one again only takes the colour.
    fader->LoadBackdrop("Snow", platform::White);
    // No frame in between: the backdrop that is already there is painted during the call, and no
    // second "Snow" is loaded.
    EXPECT_EQ(platform::Find<Painted>()->Shown, platform::White);
    Frames(3);
    EXPECT_EQ(Loaded(), "Start Snow");
}

// Its pictures are large: reading one takes as long as ten frames.
TEST_F(NavigationTest, BackdropsChangeTheirPictureWithoutHoldingUpTheGame) {
    const auto root = Object::Make("Backdrop");
    // Inactive until the images, the sources and the interval are set, as the fader starts its
    // first picture once it is awake.
    root->SetActive(false);
    const auto fader = root->Add<ImageFader>();
    const auto addImage = [&] { return Object::Make("Image", root)->Add<platform::RawImage>(); };
    fader->image1 = addImage();
    fader->image2 = addImage();
    fader->sources = {"environments/good1_bottom", "environments/evil1_bottom"};
    fader->cycleEvery = 1;
    root->SetActive(true);
    Frame(0.1);
    // White until there is a picture, so it is not shown yet.
    EXPECT_FALSE(fader->image1->IsEnabled());
    ASSERT_TRUE(PumpUntil([&] { return fader->image1->IsEnabled(); }));
    const platform::TexturePtr first = fader->image1->Texture;
    EXPECT_EQ(first->Name, fader->sources[static_cast<std::size_t>(fader->ShownIndex())]);
    // 1.2 seconds in two frames, past the cycleEvery of 1, so the next picture is due.
    Frames(2, 0.6);
    ASSERT_TRUE(PumpUntil([&] { return fader->image2->IsEnabled(); }));
    // The two images take turns: the new picture goes into image2 while image1 keeps the old one
    // to fade from. With two sources, the next picture must differ from the first.
    EXPECT_EQ(fader->image1->Texture, first);
    EXPECT_NE(fader->image2->Texture, first);
    EXPECT_EQ(fader->image2->Texture->Name, fader->sources[static_cast<std::size_t>(fader->ShownIndex())]);
}

} // namespace
