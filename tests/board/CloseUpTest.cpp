// What opens over the table: cards at close range, notes, lists.
#include "PlayingFixture.h"

#include "board/BoardSides.h"
#include "board/cards/BattleboardListCardsManager.h"
#include "board/cards/CardCountersManager.h"
#include "board/cards/PlayerStatusManager.h"
#include "board/input/zoom/CardActionsPanel.h"
#include "board/ui/CardViewPanel.h"
#include "board/ViewPlayer.h"
#include "engine/IGameController.h"
#include "engine/PhaseInfo.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/TextMesh.h"
#include "uikit/cards/GridScroller.h"

#include <gmock/gmock.h>

using namespace platform;
using namespace quelt;
using namespace QueltServerCore;

namespace {

class CloseUpTest : public PlayingFixture {
protected:
    CloseUpTest() {
        Sit({.Hand = {"forest_troll", "forced_exile", "gorm", "muse"},
             .InPlay = {"hunting_raptors", "bellowing_minotaur"},
             .Discard = {"restless_knight", "keeper_of_secrets"},
             .TheirInPlay = {"gorm", "shadow_imp", "standard_bearer", "muse", "gorm"}});
    }
    ~CloseUpTest() override { EXPECT_THAT(Errors, testing::IsEmpty()); }

    // How much of a paper note is seen, from 0 to 1.
    float SeenOf(Object& note) {
        const auto picture = Screen();
        const auto corners = note.Box().WorldCorners();
        const Vector2 low = Camera::Main()->ToScreen(corners[0]).Flat();
        const Vector2 high = Camera::Main()->ToScreen(corners[2]).Flat();
        int paper = 0, all = 0;
        for (int y = int(low.y) + 4; y < int(high.y) - 4; ++y) {
            for (int x = int(low.x) + 4; x < int(high.x) - 4; ++x, ++all) {
                const std::uint32_t pixel =
                    picture->Pixels()[std::size_t((picture->Height() - 1 - y) * picture->Width() + x)];
                paper += (pixel >> 16 & 0xFF) > 0xE8 && (pixel & 0xFF) > 0xC0;
            }
        }
        return float(paper) / float(all);
    }
};

TEST_F(CloseUpTest, NotesLieOverTheCards) {
    for (const char* button : {"MenuButton", "LogButton"}) {
        PointAt(button);
        Frames(16, 0.05);
        EXPECT_GT(SeenOf(Find("Tooltip(Clone)")), 0.5f) << button;
        Picture(std::string("note_") + button);
    }
    Object& warnings = Find("Opponent/Warned");
    warnings.SetActive(true);
    ViewPlayer& opponent = *Board->oppPlayer;
    opponent.playerStatus->warningsText->SetText("Corvane discards two cards at the end of his turn.");
    opponent.playerStatus->WarningClick();
    Frames(5, 0.05);
    Picture("warnings");
    EXPECT_GT(SeenOf(*opponent.playerStatus->warningPopup), 0.5f);
}

TEST_F(CloseUpTest, AClickOnACounterExplainsItAndPlaysNothing) {
    const Card troll = Of("forest_troll");
    CardCountersManager& counters = *troll->InChildren<CardCountersManager>();
    counters.UpdateCounters({"rune", "rune", "poison"});
    Frames(5, 0.05);
    Object& badge = *counters.Owner().Child(0);
    const Vector3 place = badge.Place().LocalPosition();
    Click(Camera::Main()->ToScreen(badge.Place().ToWorld(badge.Box().LocalRect().Center())).Flat());
    Frames(5, 0.05);
    Picture("counter");
    ASSERT_TRUE(counters.Owner().InChildren<CounterTooltipManager>());
    EXPECT_EQ(counters.Owner().InChildren<CounterTooltipManager>()->textValue->Text(), "rune");
    EXPECT_TRUE(badge.Place().LocalPosition() == place) << "the explanation moves the badges";
    EXPECT_FALSE(IsShown("Words/Card"));
}

TEST_F(CloseUpTest, ACardAtCloseRangeTellsWhatItsKeywordsMean) {
    ClickCard("hunting_raptors");
    ASSERT_TRUE(IsShown("Words/Card"));
    Picture("closeup");
    const Handle<Object> list = Find("Words/Card").InChildren<CardActionsPanel>()->propertiesListHolder;
    std::string lines;
    for (const Handle<Object>& line : list->Children()) {
        for (const auto& text : line->AllInChildren<TextMesh>()) lines += text->Text().substr(0, 16) + "|";
        lines += "\n";
    }
    EXPECT_EQ(lines, "Blitz|Blitz champions |\n");
}

TEST_F(CloseUpTest, ACardAtCloseRangeFollowsTheGame) {
    const auto pass = [this] {
        Board->ExecuteMove(std::make_shared<PassMove>(PassEnum::Turn));
        UntilAsked();
    };
    pass();
    ASSERT_NE(Board->State().CurrentPlayerId(), 0);
    ClickCard("hunting_raptors");
    EXPECT_FALSE(IsShown("Use1"));
    pass();
    ASSERT_EQ(Board->State().CurrentPlayerId(), 0);
    EXPECT_TRUE(IsShown("Use1")) << "now it can attack";
    Picture("closeup_later");
}

TEST_F(CloseUpTest, ADragGoesThroughTheClosingPanel) {
    ClickCard("hunting_raptors");
    ASSERT_TRUE(Find("Words/Card").IsActive());
    Drag(PixelOf(Of("forest_troll")), {640, 430});
    Rest();
    EXPECT_FALSE(Find("Words").Child("Card")->IsActive());
    EXPECT_EQ(Notes(), "PlayCardMove");
}

TEST_F(CloseUpTest, TheQuestionMakesRoomForACard) {
    Play("forced_exile");
    ASSERT_TRUE(IsShown("Targets"));
    PointAt(PixelOf(Of("gorm")));
    PressDown(PointerButton::Right);
    LetGo(PointerButton::Right);
    Rest();
    Picture("question_closeup");
    const auto right = [this](std::string_view name) { return MiddleOf(Find(name)).x; };
    EXPECT_LT(right("Targets/Buttons/Cancel") + 54, right("Words/Card/Sheet") - 165);
}

TEST_F(CloseUpTest, NothingLiesOverTheResult) {
    PointAt(PixelOf(Of("shadow_imp")));
    PressDown(PointerButton::Right);
    LetGo(PointerButton::Right);
    Rest();
    ClickOn("ButtonUnblockable");
    ASSERT_TRUE(IsShown("Meaning"));
    Picture("meaning");
    Board->GameController()->ExecuteMove(std::make_shared<ConcedeMove>(1), true);
    // Until the loser's portrait has burst there is time for more.
    for (int i = 0; i < 200 && !IsShown("Victory"); ++i) {
        Frame(0.05);
        if (i % 4 == 0) Click("LogButton");
        if (i % 4 == 2) Click("MenuButton");
    }
    Frames(60, 0.05);
    Picture("result");
    for (const char* opened : {"Meaning", "Words/Card", "GameLog", "Menu"})
        EXPECT_FALSE(IsShown(opened)) << opened;
}

class DeckListTest : public PlayingFixture {};

TEST_F(DeckListTest, TellsWhatIsLeftOfTheDeck) {
    Scenario start = TwoPlayers();
    start.Players[0].Deck = std::make_shared<const DeckOptions>(
        R"({"gorm": 12, "muse": 12, "forest_troll": 12, "plague": 12, "shadow_imp": 12})");
    Begin(start.Prepared(*Library()).State, [&](GameContext& game) { start.BeginIn(game, *Library()); });
    Board->uiController->ShowDeckCards();
    Rest();
    EXPECT_EQ(Get<TextMesh>("List/Frame/Name").Text(), "Your Deck");
    EXPECT_EQ(Board->uiController->listCardsManager->gridScroller->Count(), 5);
    Picture("list_deck");
}

TEST_F(CloseUpTest, AnEmptyListSaysSo) {
    ClickOn("TheirDeck");
    EXPECT_EQ(Get<TextMesh>("List/Frame/Name").Text(), "Banished");
    EXPECT_TRUE(IsShown("Empty"));
    Picture("list_empty");
}

TEST_F(CloseUpTest, AClickOnTheEmptyTableOrEscapeClosesThePassesPanel) {
    for (const bool byKey : {false, true}) {
        PointAt("Pass");
        PressDown(PointerButton::Right);
        LetGo(PointerButton::Right);
        Rest();
        ASSERT_EQ(Get<CanvasGroup>("MorePasses").Alpha(), 1);
        byKey ? PressKey(Key::Escape) : Click(Vector2{640, 450});
        Rest();
        EXPECT_EQ(Get<CanvasGroup>("MorePasses").Alpha(), 0);
        EXPECT_FALSE(IsShown("Menu"));
    }
}

TEST_F(CloseUpTest, ADoubleClickOnTheCrossOpensNoMenu) {
    ClickOn("LogButton");
    const Vector2 cross = MiddleOf(Find("GameLog/Sheet/Close"));
    Click(cross);
    Click(cross);
    Rest();
    EXPECT_FALSE(IsShown("GameLog"));
    EXPECT_FALSE(IsShown("Menu"));
}

TEST_F(CloseUpTest, ACardFromTheLogKeepsTheKeysUntilItIsPutAway) {
    ClickOn("LogButton");
    Board->cardViewPanel->SetCard("gorm");
    Board->cardViewPanel->ShowInstantly();
    Rest();
    Picture("log_card");
    PressKey(Key('e'));
    PressKey(Key::Escape);
    Rest();
    EXPECT_FALSE(IsShown("CardView"));
    EXPECT_TRUE(IsShown("GameLog"));
    EXPECT_EQ(Notes(), "");
}

TEST_F(CloseUpTest, NamesOfPlayersAreNoMarkup) {
    PlayerData player = *Board->myPlayer->Player();
    player.Name = "<size=60>Marla";
    Board->myPlayer->UpdatePlayerData(player);
    PhaseInfo phase = *Board->LastPhaseInfo();
    const std::string sentence = PhaseSentence(*Board, phase, player.Id);
    EXPECT_EQ(RichText::WithoutTags(sentence), "<size=60>Marla: Main Phase");
}

} // namespace
