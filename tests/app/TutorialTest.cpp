// The tutorials as a new player goes through them, by mouse: doing what the screen asks for.
#include "app/Components.h"
#include "campaign/tutorial/board/BattleboardCard.h"
#include "campaign/tutorial/board/CharacterMessageBox.h"
#include "campaign/tutorial/board/ScreenPlace.h"
#include "campaign/tutorial/board/TutorialBbView.h"
#include "campaign/tutorial/board/TutorialUi.h"
#include "client/QueltPlayerPrefs.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/SpriteRenderer.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "support/ScreenFixture.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/input/DragInfo.h"
#include "uikit/input/FlexEventTrigger.h"
#include "UsageServer.h"

#include <chrono>
#include <cstdlib>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <random>
#include <thread>

using namespace platform;
using namespace quelt;

namespace {

class TutorialTest : public ScreenFixture {
protected:
    TutorialTest() {
        RegisterComponents();
        QueltPlayerPrefs::IsFirstTime.SetValue(true);
        IsWatched = false;
        Open("Start");
        Wait("TutorialScreen");
    }
    ~TutorialTest() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        QueltPlayerPrefs::IsFirstTime.SetValue(false);
    }

    static std::string Top() {
        const auto manager = Nav2Manager::Instance();
        return manager && manager->TopItem().Scene ? manager->TopItem().Name : "";
    }
    void Wait(const std::string& scene) {
        for (int i = 0; i < 400 && Top() != scene; ++i) Frame(0.02);
        ASSERT_EQ(Top(), scene);
        Frames(10, 0.05);
    }

    TutorialBbView& Board() { return *platform::Find<TutorialBbView>(); }
    CharacterMessageBox& Speech() { return *Board().ui->messageBox; }
    void WaitForBoard() {
        Wait("TutorialBoard");
        // Its pictures are read in the background, in real time.
        for (int i = 0; i < 20000 && Board().AllCards().empty(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame(1 / 60.);
        }
    }
    // Until the tutorial waits for the player, all has been said and nothing moves any more.
    void WaitForStep() {
        int quiet = 0;
        for (int i = 0; i < 2000 && quiet < 14; ++i) {
            Frame(0.05);
            quiet = Board().animController->IsAnimating() || Speech().IsSpeaking() ? 0 : quiet + 1;
            if (i % 20 == 19) TakePicture("-between");
        }
    }
    void LookAt(Vector2 place) {
        Frame(0);
        Click(place);
    }
    static Vector2 MiddleOfThing(Object& thing) { return ScreenPlace::Of(thing).Center(); }

    Handle<BattleboardCard> CardToUse(bool isSelected) {
        for (const BbCardRef& ref : Board().AllCards()) {
            BattleboardCard& card = TutorialBbView::GetBattleboardCard(ref);
            const Color selected = (*card.highlightColors)[BbCardHighlight::Selected];
            const bool isChosen = card.highlight->Owner().IsActive() && card.highlight->Color() == selected;
            if (!card.Owner().Need<FlexEventTrigger>().triggersV2.empty() && isChosen == isSelected)
                return card;
        }
        return {};
    }

    // Does what the screen asks for; false when there is nothing to do.
    bool GoOn() {
        TutorialUi& ui = *Board().ui;
        if (Speech().button->Owner().IsActive()) return LookAt(MiddleOfThing(*Speech().sheet)), true;
        if (ui.zoomCardView->Owner().IsActive()) return LookAt({1200, 100}), true;
        if (ui.zoomScrollerView->Owner().IsActive()) return LookAt({100, 400}), true;
        if (ui.choiceView->Owner().IsActive()) {
            for (const auto& row : ui.choiceView->RowSpawnTransform->Children())
                if (row->Need<Button>().IsInteractable()) return LookAt(MiddleOfThing(*row)), true;
        }
        if (ui.inputView->Owner().IsActive() && ui.inputView->positiveButton->Owner().IsActive())
            return LookAt(MiddleOfThing(ui.inputView->positiveButton->Owner())), true;
        if (const Handle<BattleboardCard> card = CardToUse(false)) {
            for (const FlexHandlerPtr& handler : card->Owner().Need<FlexEventTrigger>().triggersV2) {
                const auto drag = std::dynamic_pointer_cast<FlexDrag>(handler);
                if (!drag) continue;
                Frame(0);
                Drag(MiddleOfThing(card->Owner()),
                     MiddleOfThing(*drag->dragInfo->DropZones.at(0)->Owner().Child("Sheet")));
                return true;
            }
            return LookAt(MiddleOfThing(card->Owner())), true;
        }
        for (const Handle<Object>& button : Board().sidePanelButtonHolder->Children())
            if (button->Need<Button>().IsInteractable()) return LookAt(MiddleOfThing(*button)), true;
        if (IsShown("Victory")) return Click("Victory/Box/Exit"), true;
        return false;
    }

    // What the player sees at each step, and now and then between them.
    void TakePicture(const char* kind = "") {
        KeepPicture(fmt::format("{}-{:03}{}", Tutorial, ++Picture, kind));
    }

    void Play(int tutorial) {
        Tutorial = tutorial;
        Picture = 0;
        WaitForBoard();
        // Some steps go on by themselves after a while.
        for (int idle = 0; idle < 5; ++idle) {
            WaitForStep();
            TakePicture();
            if (IsShown("Ending")) return;
            if (GoOn()) idle = 0;
        }
        FAIL() << "Tutorial " << tutorial << " asks for nothing after: " << Speech().label->Text();
    }
    std::string Question() { return Get<TextMesh>("Ending/Box/Text/Words").Text(); }

    int Tutorial = 1, Picture = 0;
};

TEST_F(TutorialTest, ANewPlayerGoesFromTheFirstQuestionToTheLastCongratulation) {
    const UsageServer usage;
    std::vector<std::string> events;
    ASSERT_TRUE(IsShown("Message"));
    Frames(20, 0.05);
    Click("Message/Box/Buttons/Button1");
    for (int tutorial = 1; tutorial <= 5; ++tutorial) {
        Play(tutorial);
        if (HasFailure()) return;
        Frames(20, 0.05);
        for (const char* event : {"Started", "Ended"})
            events.push_back(zub::Format("name=Tutorial{0}&metric_TutorialName={1}", event, tutorial));
        if (tutorial < 5) {
            EXPECT_THAT(Question(),
                        testing::HasSubstr("Proceed to tutorial " + std::to_string(tutorial + 1)));
            Click("Ending/Box/Buttons/Button1");
            Frames(3);
        }
    }
    EXPECT_THAT(Question(), testing::HasSubstr("Congratulations"));
    EXPECT_THAT(usage.Events(10), testing::UnorderedElementsAreArray(events));
    Click("Ending/Box/Buttons/Button2");
    Wait("LobbyScreen");
    EXPECT_FALSE(QueltPlayerPrefs::IsFirstTime.Value());
}

TEST_F(TutorialTest, WhoKnowsTheGameIsAskedOnce) {
    Frames(20, 0.05);
    Click("Message/Box/Buttons/Button2");
    Wait("LobbyScreen");
    Click("Tutorials");
    Wait("TutorialScreen");
    EXPECT_FALSE(IsShown("Message"));
    Click("Back");
    Wait("LobbyScreen");
}

TEST_F(TutorialTest, TheWayOutOfATutorialLeadsToTheChoice) {
    Frames(20, 0.05);
    Click("Message/Box/Buttons/Button1");
    WaitForBoard();
    for (int step = 0; step < 10; ++step) {
        WaitForStep();
        GoOn();
    }
    // In the middle of a move.
    Frame(0.02);
    PressKey(Key::Escape);
    Frames(10, 0.05);
    Click("Menu/Box/Buttons/Exit");
    Wait("TutorialScreen");
    Click("Chapter5");
    Play(5);
    Frames(10, 0.05);
    Click("Ending/Box/Buttons/Button1");
    Frames(10, 0.05);
    Wait("CampaignSelection");
    Click("Back");
    Wait("LobbyScreen");
}

// Somebody who clicks and drags everything, everywhere and all the time gets to the end, too.
TEST_F(TutorialTest, HasteDoesNoHarm) {
    Frames(20, 0.05);
    Click("Message/Box/Buttons/Button1");
    std::mt19937 random(7);
    const auto anyPlace = [&random] {
        // Not the menu.
        return Vector2{float(random() % 1180), float(random() % 720)};
    };
    WaitForBoard();
    for (int i = 0; i < 3000 && !IsShown("Ending"); ++i) {
        if (random() % 3 == 0) Drag(anyPlace(), anyPlace());
        for (int clicks = random() % 3; clicks > 0; --clicks) Click(anyPlace());
        if (random() % 4 == 0 && !IsShown("Ending")) GoOn();
        Frames(random() % 4, 0.05);
    }
    EXPECT_TRUE(IsShown("Ending")) << Speech().label->Text();
}

} // namespace
