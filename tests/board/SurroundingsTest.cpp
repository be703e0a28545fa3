#include "BoardFixture.h"

#include "board/BattleboardUIController.h"
#include "board/cards/BBView.h"
#include "board/presentation/FlyingTextForNextTurn.h"
#include "board/presentation/NextTurnPhaseManager.h"
#include "board/presentation/PhaseChangeText.h"
#include "board/presentation/PhaseHintPanel.h"
#include "board/presentation/PhaseInformerScroller.h"
#include "board/presentation/PhaseInformerView.h"
#include "board/presentation/PhasesInformerPanel.h"
#include "board/ui/RevealWait.h"
#include "board/ui/SettingsPopup.h"
#include "board/ui/StatusText.h"
#include "client/QueltPlayerPrefs.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/Animator.h"

using namespace quelt;
using namespace platform;
using namespace QueltServerCore;

namespace {

// The board in the middle of a game.
class Surroundings : public BoardFixture {
protected:
    Surroundings() {
        const std::string& game = TextResources::Shared().Load("games/Demonstration");
        Begin(Scenario::FromJson(game), 0, 60);
        Game->SetEnabled(false);
        Finish();
    }
    void Finish() {
        IsWatched = false;
        for (int i = 0; i < 2000 && !IsIdle(); ++i) Frame(0.05);
        Look();
    }
    void Wait(double seconds) {
        IsWatched = false;
        Frames(static_cast<int>(seconds / 0.05 + 0.5), 0.05);
        Look();
    }
    // The pointer finds only what has been drawn.
    void Look() {
        IsWatched = true;
        Frame(0);
    }
    BattleboardUIController& Ui() { return *Board->uiController; }
    static PhaseInfo Phase(GamePhaseEnum phase, int current, int initiative) {
        PhaseInfo info;
        info.Phase = phase;
        info.CurrentPlayerId = current;
        info.InitiativePlayerId = initiative;
        return info;
    }
};

TEST_F(Surroundings, WhoConcedesIsAskedTellsItAndLeaves) {
    Board->bbView->PlayTurnSounds(false);
    Click("MenuButton");
    Wait(0.3);
    EXPECT_TRUE(Ui().IsBlockPanelsOpened());
    Click("Concede");
    Wait(0.3);
    Click("ConfirmPopup/Box/Buttons/Cancel");
    Wait(0.3);
    EXPECT_FALSE(Board->State().GameEnded());
    Ui().clickWait->duration = 100;
    Board->Queue().Add(Ui().WaitUiClick()); // as for cards that are revealed
    Click("Concede");
    Wait(0.3);
    Click("ConfirmPopup/Box/Buttons/Ok");
    EXPECT_TRUE(Board->State().GameEnded());
    Finish();
    Wait(1.5);
    EXPECT_EQ(Get<TextMesh>("Defeat/Box/Reason").Text(), "You conceded...");
    EXPECT_FALSE(Board->bbView->oppTurnAmbient->IsPlaying()) << "no turn goes on";

    PressKey(Key::Escape);
    Frames(5);
    EXPECT_EQ(Nav2Manager::Instance()->TopItem().Name, "FirstScreen");
}

TEST_F(Surroundings, TheMenuAnswersOnlyItsOwnWordsAndNotAtOnce) {
    SettingsPopup& menu = *Ui().settingsPopup;
    menu.ShowInstantly(true);
    menu.DoAction("gamelog");
    EXPECT_TRUE(menu.Owner().IsActive());
    Wait(0.2);
    menu.DoAction("dance");
    EXPECT_TRUE(menu.Owner().IsActive());
    menu.DoAction("GameLog");
    EXPECT_FALSE(menu.Owner().IsActive());
    EXPECT_TRUE(Find("GameLog").IsActive());
}

TEST_F(Surroundings, AWaitHoldsTheQueueUntilOkOrItsTime) {
    RevealWait& wait = *Ui().clickWait;
    const std::pair<double, std::function<void()>> ends[] = {
        {100, [this] { Click("Reveal/Shown/Seen"); }},
        {100, [this] { PressKey(Key::Return); }},
        {1, [this] { Wait(0.6); }},
    };
    for (const auto& [duration, end] : ends) {
        wait.duration = duration;
        Board->Queue().Add(Ui().WaitUiClick());
        Wait(0.5);
        EXPECT_FALSE(IsIdle());
        end();
        Wait(0.1);
        EXPECT_TRUE(IsIdle());
        EXPECT_FALSE(wait.okButton->IsActive());
    }
}

TEST_F(Surroundings, MessagesFollowEachOtherAndShowForeignTagsAsTheyAre) {
    StatusText& status = *Board->statusText;
    const int labels = status.Owner().ChildCount();
    status.BracketText("<b>Ann</b> pays {gold}", [] {});
    status.BracketText("second", [] {});
    Wait(0.5);
    const auto texts = status.Owner().AllInChildren<TextMesh>();
    ASSERT_EQ(texts.size(), 2u);
    EXPECT_THAT(texts[0]->PlainText(), testing::StartsWith("<b>Ann</b> pays "));
    EXPECT_GT(texts[0]->Owner().InParents<CanvasGroup>()->Alpha(), 0.2f);
    EXPECT_EQ(texts[1]->Owner().InParents<CanvasGroup>()->Alpha(), 0);
    Wait(2.5);
    EXPECT_EQ(status.Owner().ChildCount(), labels);
}

TEST_F(Surroundings, ABannerComesOnlyWhenTheOtherSideGetsTheTurn) {
    const auto banner = Board->flyingTextForNextTurn;
    const auto isShownFor = [&](bool isMine) {
        Board->Queue().Add(*banner, [&] { return banner->OnPhaseChanged(isMine); });
        Wait(0.2);
        const bool isShown = banner->animator->IsIn("FlyTextFadeIn");
        Finish();
        return isShown;
    };
    isShownFor(true);
    EXPECT_FALSE(isShownFor(true));
    EXPECT_TRUE(isShownFor(false));
    EXPECT_EQ(banner->turnText->Text(), "Enemy Turn");
    EXPECT_FALSE(isShownFor(false));
}

TEST_F(Surroundings, TurnEventsComeOnceForATurnAndNeverAfterTheEnd) {
    NextTurnPhaseManager& turns = *Ui().nextTurnPhaseManager;
    turns.yourTurnEvents.Add([&] { Noted.push_back("mine"); });
    turns.oppTurnEvents.Add([&] { Noted.push_back("theirs"); });
    turns.OnPhaseChange(Phase(GamePhaseEnum::Opp_EndPhase, 0, 1));
    turns.OnPhaseChange(Phase(GamePhaseEnum::Cur_MainPhase, 1, 1));
    turns.OnPhaseChange(Phase(GamePhaseEnum::Block, 1, 0));
    Wait(0.3);
    EXPECT_EQ(Notes(), "theirs");
    turns.OnPhaseChange(Phase(GamePhaseEnum::Opp_EndPhase, 1, 0));
    turns.OnPhaseChange(Phase(GamePhaseEnum::Cur_MainPhase, 0, 0));
    turns.OnGameEnd();
    Wait(0.3);
    EXPECT_EQ(Notes(), "");
}

TEST_F(Surroundings, WarningsOpenThePhaseViewAndTakeTurns) {
    PhaseInformerView& view = *Board->phaseInformerView;
    const auto height = [&] { return view.rootRt->Box().SizeDelta().y; };
    view.SetWarning({});
    Wait(0.6);
    const float closed = height();
    view.SetWarning({"one", "two"});
    Wait(0.6);
    EXPECT_NEAR(height(), closed * 1.66f, 0.1f);
    EXPECT_EQ(view.warningText->Text(), "one");
    Wait(3.4);
    EXPECT_EQ(view.warningText->Text(), "two");
    view.SetWarning({});
    EXPECT_FALSE(view.warningText->Owner().IsActive());
    Wait(0.6);
    EXPECT_NEAR(height(), closed, 0.1f);
}

TEST_F(Surroundings, PhasesAreToldOnceAndOnlyTheNewestIsShown) {
    Object& displays = Put("phasedisplays");
    auto& line = *displays.InChildren<PhaseChangeText>();
    auto& strip = *displays.InChildren<PhaseInformerScroller>();
    line.battleboard = strip.battleboard = Board;
    Wait(0.1);
    const auto tell = [&](GamePhaseEnum phase, int current, int initiative) {
        line.OnPhaseChange(Phase(phase, current, initiative));
        strip.OnPhaseChange(Phase(phase, current, initiative));
    };
    tell(GamePhaseEnum::Cur_MainPhase, 0, 0);
    tell(GamePhaseEnum::Block, 1, 0);
    tell(GamePhaseEnum::Block, 1, 0);
    EXPECT_EQ(line.Owner().ChildCount(), 3);
    Wait(0.7);
    EXPECT_EQ(strip.iconText[0]->Text(), "Marla: Declare Blockers");
    EXPECT_EQ(strip.iconImage[0]->Sprite()->Name, "icons/shield");
    EXPECT_EQ(strip.iconPlayerImage[0]->Sprite()->Name, "icons/daemon-skull");
    Finish();
    EXPECT_EQ(line.staticInfoText->Text(), "Corvane's Turn\n_initiative_: Declare Blockers");
    EXPECT_EQ(line.Owner().ChildCount(), 1);
}

TEST_F(Surroundings, TheLampSwitchesAdviceOffAndOn) {
    PhaseHintPanel& hints = *Board->phaseHintPanel;
    const auto isShown = [&] {
        Wait(0.5);
        return hints.rectTransform->Box().AnchoredPosition().x == 0;
    };
    QueltPlayerPrefs::Tips.SetValue(true);
    hints.UpdatePanel(Phase(GamePhaseEnum::Attack_Cur_Events, 0, 0), true);
    EXPECT_TRUE(isShown());
    Click("Tips");
    EXPECT_FALSE(isShown());
    EXPECT_FALSE(hints.bulbLight->IsActive());
    Click("Tips");
    EXPECT_TRUE(isShown());
    hints.UpdatePanel(Phase(GamePhaseEnum::Attack_Cur_Events, 0, 1), false);
    EXPECT_FALSE(isShown());
}

} // namespace
