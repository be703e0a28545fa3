// The board of a draft, used like a player, on a draft whose moves are written down.
#include "app/Components.h"
#include "cards/CardDatabaseV2.h"
#include "cards/XmlLoaders.h"
#include "client/LuaTest.h"
#include "foundation/Text.h"
#include "online/gloamdraft/board/DraftCardController.h"
#include "online/gloamdraft/board/DraftCardListView.h"
#include "online/gloamdraft/board/DraftDeckRow.h"
#include "online/gloamdraft/board/DraftScreen.h"
#include "online/gloamdraft/board/DraftStandardInputView.h"
#include "online/gloamdraft/board/DraftTimer.h"
#include "online/gloamdraft/board/DraftViewController.h"
#include "online/gloamdraft/core/DraftAiGame.h"
#include "online/gloamdraft/core/DraftController.h"
#include "online/gloamdraft/core/DraftPool.h"
#include "online/gloamdraft/core/GloamDraftLogic.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/Camera.h"
#include "ServerFirst.h"
#include "shell/nav/Nav2Manager.h"
#include "support/PumpUntil.h"
#include "support/ScreenFixture.h"
#include "uikit/cards/PileScroller.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/input/FlexEventTrigger.h"
#include "uikit/input/InputModeBehaviour.h"

#include <deque>
#include <gmock/gmock.h>
#include <random>

using namespace platform;
using namespace quelt;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

using Ids = std::vector<std::string>;

// The size of a hand decides its rule: one card is kept of five, two of four. Tests count on the
// order of the ids, as they click cards by their place from 0.
const Ids FirstHand{"gold_dragon", "soul_hunter", "lash", "juggernaut", "harbor_djinn"};
const Ids SecondHand{"angel_of_the_gate", "drinker_of_blood", "fire_spirit", "muse"};
const Ids ThirdHand{"plague", "reaper", "medusa", "gorm", "white_knight"};

// An opponent who answers when the test says so.
class WrittenDraft : public IDraftUiModel {
public:
    // Gives out the queued moves one at a time, oldest first, and nothing when the queue is empty.
    // The move is taken out before its place is removed, which would destroy it.
    std::optional<DraftUiMove> ReceiveMove() override {
        if (Moves.empty()) return {};
        DraftUiMove move = std::move(Moves.front());
        Moves.pop_front();
        return move;
    }
    // Notes each pick, so that one sent twice shows in Sent, and then answers like a server by
    // queueing the move that takes the cards out of the hand.
    void SubmitMove(const Ids& cards) override {
        Sent.push_back(cards);
        Add({GloamDraftMoveType::send, cards}, ModeAfterPick);
    }
    // Hands over State as it is at this moment. A draft that is to begin in the middle needs its
    // State filled before this call.
    void Begin() { Moves.emplace_back(DraftUiInitMove{"Corvane", {}, State}); }
    // Five cards ask for one pick, any other number for two.
    void Deal(const Ids& hand) {
        Add({GloamDraftMoveType::receive, hand},
            hand.size() == 5 ? DraftUiInputMode::Send1 : DraftUiInputMode::Send2);
    }
    void SetClock(float seconds) { Moves.emplace_back(DraftUiTimerMove{.TimeLeft = seconds}); }

    std::deque<DraftUiMove> Moves;
    std::vector<Ids> Sent;
    DraftUiGameState State;
    // What the board does after a pick. Wait keeps it at the opponent's turn until the next hand
    // is dealt.
    DraftUiInputMode ModeAfterPick = DraftUiInputMode::Wait;

private:
    // Each move carries the state that it leads to, so moves have to be added in the order in
    // which they happen. The callback points back to this object, which must outlive its moves.
    void Add(const GloamDraftMoveData& move, DraftUiInputMode mode) {
        State = State.Execute(move);
        Moves.emplace_back(
            DraftUiReceiveMove{move, State, {}, mode, [this](const Ids& ids) { SubmitMove(ids); }});
    }
};

// Joins three parts: the view from the real screen, a draft whose moves the test queues, and the
// controller that carries moves from one to the other. Nothing is dealt before Start, so a test
// can prepare the draft first.
class DraftBoardTest : public ScreenFixture {
protected:
    DraftBoardTest() {
        RegisterComponents();
        IsWatched = false;
        Open("DraftBoard2");
        // By itself it would begin a draft against the computer.
        Nav2Manager::Instance()->PopAndPushLevel("DraftBoard2", 1, [](Nav2Screen&) {});
        Frames(2);
        // Looked up only now, because the screen that was opened first has just been replaced by
        // another of the same name.
        View = platform::Find<DraftViewController>();
    }
    // Each test also fails when an error was logged during it, even if its own checks hold.
    ~DraftBoardTest() override { EXPECT_THAT(Errors, IsEmpty()); }

    // The opening and the first hand are queued before the controller starts, so it finds both at
    // once. Afterwards the cards are on the table and can be clicked.
    void Start(const Ids& hand = FirstHand) {
        Draft.Begin();
        Draft.Deal(hand);
        Controller.emplace(*View, Draft);
        Controller->Start();
        // The pictures are read in real time.
        ASSERT_TRUE(
            RepeatUntil([this] { return !View->cards->PlayerCards().empty(); }, [this] { Frame(0.01); }, 20));
        Finish();
    }
    // Runs until the board is at rest. Four frames pass before the first look, so that an
    // animation about to begin is not missed, and 14 more after the last, another 0.7 seconds.
    void Finish() {
        do Frames(4, 0.05);
        while (View->inputModes->AnimController->IsAnimating());
        Frames(14, 0.05);
    }
    // Keeps a picture, when somebody wants one.
    void Look(const std::string& name) {
        if (!std::getenv("QUELT_PICTURES")) return;
        RepeatUntil([] { return false; }, [this] { Frame(0.001); }, 0.3); // until all has been read
        KeepPicture("draft-" + name);
    }
    // In the hand, from the left.
    Vector2 PlaceOf(int card) { return PixelOf(*View->cards->myHand, card); }
    // From the place of a card in the world to the pixel where the camera shows it. A card that is
    // not in the pile throws, so the test fails instead of clicking somewhere else.
    static Vector2 PixelOf(const ZubBaseScroller& pile, int card) {
        return Camera::Main()->ToScreen(pile.elements().at(card)->Place().Position()).Flat();
    }
    // On the list that is open.
    Object& Listed(std::string_view card) { return *View->listView->lines->Child(0)->Child(card); }
    std::string Task() { return Get<TextMesh>("Task").Text(); }

    Handle<DraftViewController> View;
    WrittenDraft Draft;
    // Made only in Start, when view and draft are ready. It is declared last and so destroyed
    // first, before the draft that it uses.
    std::optional<DraftController> Controller;
};

TEST_F(DraftBoardTest, OneCardIsKeptOfFiveAndTwoOfFour) {
    Start();
    EXPECT_EQ(Task(), "Select a card to add to your deck");
    EXPECT_FALSE(IsShown("Take"));
    Click(PlaceOf(1));
    Click(PlaceOf(3));
    // The second click has replaced the card at 1 by the one at 3, as only one may be kept.
    EXPECT_THAT(View->SelectedCards(), ElementsAre("juggernaut")) << "a choice can be changed";
    Look("one-of-five");
    Click("Take");
    EXPECT_THAT(Draft.Sent, ElementsAre(ElementsAre("juggernaut")));
    Finish();
    EXPECT_EQ(Task(), "Waiting for the opponent");
    EXPECT_THAT(View->cards->PlayerCards(), IsEmpty());
    // The four cards that were not kept lie in the pile to be passed until the opponent takes
    // them.
    EXPECT_EQ(View->cards->passScroller->Count(), 4);

    Draft.Deal(SecondHand);
    Finish();
    EXPECT_EQ(Task(), "Select two cards to add to your deck");
    EXPECT_EQ(View->cards->passScroller->Count(), 0) << "the opponent has them";
    Click(PlaceOf(0));
    EXPECT_FALSE(IsShown("Take"));
    Click(PlaceOf(2));
    Click(PlaceOf(3));
    EXPECT_THAT(View->SelectedCards(), ElementsAre("angel_of_the_gate", "fire_spirit")) << "two are enough";
    Look("two-of-four");
    // Now one of two is chosen, and an incomplete choice is reported as empty. Fire Spirit stays
    // marked all the same: the next click adds muse, and both end up in the deck.
    Click(PlaceOf(0));
    EXPECT_THAT(View->SelectedCards(), IsEmpty());
    Click(PlaceOf(3));
    Click("Take");
    Finish();
    EXPECT_THAT(View->cards->DeckIds(), ElementsAre("juggernaut", "fire_spirit", "muse"));
    // Four of five cards were passed on with the first hand, two of four were burned with the
    // second.
    EXPECT_EQ(Get<TextMesh>("Passed/Count").Text(), "4");
    EXPECT_EQ(Get<TextMesh>("Burned/Count").Text(), "2");
    Look("waiting");
}

TEST_F(DraftBoardTest, EverythingHasItsPlaceInWindowsOfAnyShape) {
    IsWatched = true;
    Start();
    Click(PlaceOf(3));
    const std::pair<int, int> sizes[] = {{1280, 800}, {1920, 1080}, {960, 720}, {1720, 720}};
    for (const auto& [width, height] : sizes) {
        Window.SetSize(width, height);
        Frames(3);
        Look("window-" + std::to_string(width));
        // The layout is made for 1280 by 720 and grows with the side that has less room. A window
        // of 1920 by 1080 gives 1.5 and allows 4.5 pixels of error, one of 960 by 720 gives 0.75
        // and allows 2.25.
        const float unit = std::min(width / 1280.f, height / 720.f);
        // The cards stand in the world, their keys in the interface over it. Both have to meet at
        // the same pixel, or a click would miss its card.
        EXPECT_NEAR(PlaceOf(0).y, MiddleOf(Find("Key1")).y, 3 * unit);
        EXPECT_NEAR(PlaceOf(0).x, MiddleOf(Find("Key1")).x, 3 * unit);
    }
    Window.SetSize(1280, 720);
    Frames(3);
}

TEST_F(DraftBoardTest, EachHandGetsOnePickWhateverComesTogether) {
    Start();
    Draft.SetClock(3);
    Click(PlaceOf(2));
    Click(PlaceOf(2)); // who clicks twice means it, too
    Look("last-seconds");
    // One frame as long as the whole clock, so the time runs out right behind the double click.
    // Both would send the card, but only one pick may go out.
    Frame(3);
    Frame(0);
    EXPECT_FALSE(IsShown("Take"));
    Finish();
    EXPECT_THAT(Draft.Sent, ElementsAre(ElementsAre("lash")))
        << "a complete choice counts when the time is over";

    Draft.Deal(SecondHand);
    Finish();
    Draft.SetClock(2);
    Click(PlaceOf(0));
    Click(PlaceOf(1));
    // The place is kept, because the button may be gone after the first click and could not be
    // looked up for the second.
    const Vector2 take = MiddleOf(Find("Take"));
    Click(take);
    Click(take);
    Frames(30, 0.1);
    EXPECT_THAT(Draft.Sent, SizeIs(2)) << "neither a double click nor the clock sends it again";

    Draft.Deal(ThirdHand);
    Finish();
    Draft.SetClock(1);
    // Three seconds on a clock of one. The input ends without a pick, since there was no choice to
    // send.
    Frames(30, 0.1);
    EXPECT_THAT(Draft.Sent, SizeIs(2)) << "nothing was chosen";
    EXPECT_EQ(Task(), "Waiting for the opponent");
}

TEST_F(DraftBoardTest, TheClockShowsOnlyWhatIsShort) {
    Start();
    EXPECT_FALSE(IsShown("Clock"));
    // The limit lies between 99 and 101 seconds. The order matters too: the clock has to vanish
    // after it was shown and come back after it was hidden, and the last entry is the one whose
    // time is read below.
    const std::pair<float, bool> times[] = {{99, true}, {101, false}, {5000, false}, {30, true}};
    for (const auto& [seconds, isShown] : times) {
        Draft.SetClock(seconds);
        Frame(0.4); // no double click
        Click(PlaceOf(0));
        EXPECT_EQ(IsShown("Clock"), isShown) << seconds;
        EXPECT_EQ(View->Timer().has_value(), isShown) << seconds;
    }
    EXPECT_EQ(Get<TextMesh>("Clock/Time").Text(), "29");
    // An empty value stops the clock that still had seconds left.
    View->SetTimer({});
    EXPECT_FALSE(View->Timer()) << "though it was started before";
}

TEST_F(DraftBoardTest, TheClockRunsAnActionUnlessTheInputIsLeft) {
    Start();
    int ends = 0;
    // The round that leaves the input comes first. The counter runs through both, so 1 at the end
    // also shows that the action dropped in the first round did not come late.
    for (const bool isLeft : {true, false}) {
        View->SetTimer(2);
        View->timer->SetOnZero([&] { ++ends; });
        if (isLeft) Click(PlaceOf(0)); // opens another one
        // Three seconds, one more than the clock has.
        Frames(60, 0.05);
        EXPECT_EQ(ends, isLeft ? 0 : 1);
        // A new hand opens a new input, so the second round begins with nothing chosen.
        Draft.Deal(SecondHand);
        Finish();
    }
}

TEST_F(DraftBoardTest, CardsCanBeReadWhileTheOpponentThinks) {
    Start();
    Click(PlaceOf(0));
    PointAt(PlaceOf(1));
    PressDown(PointerButton::Right);
    LetGo(PointerButton::Right);
    Frames(6, 0.05);
    EXPECT_EQ(Get<RawImage>("Zoom/Face").Texture->Name, "soul_hunter");
    // Steps through the hand in its order, from the second card to the third, without touching the
    // choice.
    Click("After");
    EXPECT_EQ(Get<RawImage>("Zoom/Face").Texture->Name, "lash");
    Look("zoom");
    PressKey(Key::Escape);
    EXPECT_THAT(View->SelectedCards(), ElementsAre("gold_dragon")) << "looking changes no choice";
    Click("Take");
    Finish();

    PointAt(PixelOf(*View->cards->myDeck, 0));
    Frames(6, 0.05);
    EXPECT_TRUE(IsShown("Sheet")) << "the large picture of a strip";
    Look("strip");
    // A point away from all piles, where the large picture has to go.
    PointAt({640, 300});
    Frames(6, 0.05);
    EXPECT_FALSE(IsShown("Sheet"));

    Click("Passed");
    Frames(6, 0.05);
    Look("list");
    Click(MiddleOf(Listed("harbor_djinn")));
    Frames(6, 0.05);
    EXPECT_EQ(Get<RawImage>("Zoom/Face").Texture->Name, "harbor_djinn");
    // Closes only the picture, which lies over the list.
    PressKey(Key::Escape);
    EXPECT_TRUE(IsShown("List")) << "back to the list";
    Draft.Moves.emplace_back(DraftUiTimerMove{.TimeLeft = 5000, .NextGameAction = [] {}});
    Draft.SetClock(1);
    // The clock of one second runs out meanwhile. The hand has already been answered, so this must
    // not change what is open.
    Frames(30, 0.1);
    EXPECT_TRUE(IsShown("NextGame"));
    EXPECT_TRUE(IsShown("List")) << "neither the answer to the pick nor a late opponent closes it";
    Draft.Deal(SecondHand);
    Finish();
    EXPECT_FALSE(IsShown("List")) << "the new hand is more important";
    EXPECT_EQ(Task(), "Select two cards to add to your deck");
}

TEST_F(DraftBoardTest, AListThatIsAskedForWhileCardsFlyOpensAfterwards) {
    Start();
    Draft.ModeAfterPick = DraftUiInputMode::Null; // nobody has to be waited for
    Click(PlaceOf(0));
    Click("Take");
    // Dealt at once, without waiting for the cards to land. The pick, the new hand and the wish
    // for the list all fall into the same flight.
    Draft.Deal(SecondHand);
    Click("Passed");
    EXPECT_FALSE(IsShown("List"));
    Finish();
    EXPECT_EQ(Listed("harbor_djinn").Name(), "harbor_djinn");
    PressKey(Key::Escape);
    // The hand has to take clicks again once the list is closed, as if it had not been in between.
    Click(PlaceOf(0));
    Click(PlaceOf(1));
    EXPECT_THAT(View->SelectedCards(), SizeIs(2));
}

TEST_F(DraftBoardTest, KeysAreEnough) {
    Start();
    PressKey(Key::Tab);
    // The test does not rely on the order in which Tab goes through the screen. Twelve steps are
    // the limit, so a key that cannot be reached fails the test and does not hang it.
    for (int i = 0; i < 12 && View->SelectedCards().empty(); ++i) {
        PressKey(Key::Tab);
        if (UserInterface::Current().Focus().Selected()->Name() == "Key2") PressKey(Key::Space);
    }
    EXPECT_THAT(View->SelectedCards(), ElementsAre("soul_hunter"));
    PressKey(Key::Right);
    PressKey(Key::Space);
    EXPECT_THAT(View->SelectedCards(), ElementsAre("lash"));
    // From the third card two steps lead to the last one, and down from there to the Take button.
    // If the focus were still on a card, Space would change the choice and send nothing.
    PressKey(Key::Right);
    PressKey(Key::Right);
    PressKey(Key::Down);
    PressKey(Key::Space);
    EXPECT_THAT(Draft.Sent, ElementsAre(ElementsAre("lash")));
    Draft.Deal(SecondHand);
    Finish();
    // No Tab is needed after a new hand, because the focus is already on its first card.
    PressKey(Key::Space);
    PressKey(Key::Right);
    PressKey(Key::Space);
    EXPECT_THAT(View->SelectedCards(), ElementsAre("angel_of_the_gate", "drinker_of_blood"));
}

TEST_F(DraftBoardTest, TheQuestionBeforeLeavingOutlastsWhatTheOpponentDoes) {
    Start();
    View->AskBeforeLeaving("Leave?", "Leave", "Stay", Note("left"));
    Click(PlaceOf(0));
    Click("Take");
    Finish();
    PressKey(Key::Escape);
    Frames(6, 0.05);
    EXPECT_TRUE(IsShown("Question"));
    Look("question");
    // The new hand arrives while the question is open. It must neither close the question nor
    // answer it.
    Draft.Deal(SecondHand);
    Finish();
    ASSERT_TRUE(IsShown("Question"));
    Click(PlaceOf(0));
    EXPECT_TRUE(IsShown("Question")) << "the cards do not answer";
    PressKey(Key::Escape);
    Frames(6, 0.05);
    EXPECT_FALSE(IsShown("Question"));
    // Staying does not run the action.
    EXPECT_EQ(Notes(), "");
    Click(PlaceOf(0));
    Click(PlaceOf(1));
    EXPECT_THAT(View->SelectedCards(), SizeIs(2));
    Click("Back");
    Frames(6, 0.05);
    // Kept for both clicks, as the first one closes the question. The note would read differently
    // if the action ran twice.
    const Vector2 leave = MiddleOf(Find("Button1"));
    Click(leave);
    Click(leave);
    EXPECT_EQ(Notes(), "left");
}

// One that was interrupted, or was left for a while.
TEST_F(DraftBoardTest, ADraftGoesOnWithAllThatWasDrafted) {
    // Filled before Start, whose opening move hands this state to the view. The deck and the
    // counts must show it without the moves that led there.
    Draft.State.DraftedCards = {"plague", "reaper", "medusa", "gorm"};
    Draft.State.PassedCards = Ids(8, "white_knight");
    Draft.State.LastReceive = FirstHand;
    Start(SecondHand);
    EXPECT_THAT(View->cards->DeckIds(), ElementsAre("plague", "reaper", "medusa", "gorm"));
    EXPECT_EQ(Get<TextMesh>("Passed/Count").Text(), "8");
    Click(PlaceOf(3));
    Click(PlaceOf(1));
    Click("Take");
    Draft.Deal(ThirdHand);
    Finish();
    // The four cards from before and the two picked now.
    EXPECT_THAT(View->cards->DeckIds(), SizeIs(6));
    EXPECT_EQ(View->cards->oppHand->Count(), 5);
}

TEST_F(DraftBoardTest, EveryCardOfALongDeckCanBePointedAt) {
    QueltServerCore::OrvelXmlLoader loader;
    Ids deck = DraftCards(QueltServerCore::CardDatabaseV2(loader));
    // 28 is the longest deck that still has a pick before it, since the last two cards make it
    // thirty. The pool has to hold at least that many, or the rest would be empty ids.
    deck.resize(28);
    Draft.State.DraftedCards = deck;
    Start(SecondHand);
    Look("long-deck");
    for (std::size_t i = 0; i < deck.size(); ++i) {
        PointAt(PixelOf(*View->cards->myDeck, static_cast<int>(i)));
        Frames(6, 0.05);
        // The name tells the cards apart. If a strip were wholly covered by its neighbour, the
        // picture of that one would show and the test fail at this card.
        EXPECT_EQ(Get<RawImage>("Sheet/Face").Texture->Name, deck[i]);
    }
}

// The server may be newer.
TEST_F(DraftBoardTest, AnUnknownCardCanBeTakenLikeOthers) {
    Start({"gold_dragon", "card_of_tomorrow", "lash", "juggernaut", "harbor_djinn"});
    Click(PlaceOf(1));
    Click("Take");
    Draft.Deal(SecondHand);
    Finish();
    Look("unknown");
    // The id is kept as the server sent it, though no card is known for it.
    EXPECT_THAT(View->cards->DeckIds(), ElementsAre("card_of_tomorrow"));
    EXPECT_THAT(View->cards->PlayerCards(), SizeIs(4));
}

TEST_F(DraftBoardTest, AWholeDraftLeavesNothingLyingAbout) {
    Start();
    // Each round adds one card of five and two of four, so ten rounds make thirty.
    for (int round = 0; round < 10; ++round) {
        Click(PlaceOf(round % 5));
        Click("Take");
        Draft.Deal(SecondHand);
        Finish();
        Click(PlaceOf(round % 4));
        // The next place, counted round, is a different one each time. The same card again would
        // take the choice back.
        Click(PlaceOf((round + 1) % 4));
        Click("Take");
        // After the last round no hand follows. Before that the two hands of five take turns.
        if (round < 9) Draft.Deal(round % 2 ? FirstHand : ThirdHand);
        Finish();
    }
    EXPECT_THAT(View->cards->DeckIds(), SizeIs(30));
    Click("Passed");
    Look("long-list");
    // Ten hands have passed on four cards each, and these forty are laid out on five lines.
    EXPECT_EQ(View->listView->lines->ChildCount(), 5);
    Frames(6, 0.05);
    PressKey(Key::Escape);
    // The deck, what the opponent has taken last, and what was burned last.
    EXPECT_LE(View->cards->Owner().AllInChildren<DraftViewCard>(Search::All).size(), 30u + 4 + 2 + 2);
    View->ShowDraftEndMessage("You have won!\n<size=20> Your opponent timed out", Note("over"));
    Finish();
    Look("end");
    Click("EndGame");
    EXPECT_EQ(Notes(), "over");
}

// Whoever clicks before he looks gets a deck, too; and nothing that he clicks is lost or counts twice.
TEST_F(DraftBoardTest, ADraftInHasteEndsWithThirtyCards) {
    QueltServerCore::OrvelXmlLoader loader;
    DraftAiGame game(loader);
    bool isOver = false;
    // Made here and not by Start, since this draft has a real computer opponent and the end has to
    // be noticed. It is declared after the game and the flag and so goes before them.
    DraftController controller(*View, game, [&isOver] { isOver = true; });
    controller.Start();
    // A fixed seed repeats the same clicks in each run. The plain remainder below keeps that so
    // with any standard library, whose distributions may differ in their results.
    std::mt19937 chance(7);
    const auto oneOf = [&chance](int count) {
        return static_cast<int>(chance() % static_cast<unsigned>(count));
    };
    // Leaving does nothing here, so a chance click on it does not end the draft.
    View->AskBeforeLeaving("Leave?", "Leave", "Stay", [] {});
    // One step of the impatient player: a frame of 0 to 0.18 seconds, then something by chance. Of
    // 20 cases twelve click in the row of the hand and four at one fixed place. One each goes to
    // two other parts of the board, to Escape and to a right click anywhere.
    const auto act = [&] {
        Frame(oneOf(10) / 50.);
        const int what = oneOf(20);
        if (what < 12) return Click(Vector2{60.f + oneOf(1160), 410});
        if (what < 16) return Click(Vector2{1150, 45});
        if (what == 16) return Click(Vector2{130, 40.f + 52 * oneOf(3)});
        if (what == 17) return Click(Vector2{280.f + oneOf(700), 90});
        if (what == 18) return PressKey(Key::Escape);
        PointAt({static_cast<float>(oneOf(1280)), static_cast<float>(oneOf(720))});
        PressDown(PointerButton::Right);
        LetGo(PointerButton::Right);
    };
    ASSERT_TRUE(RepeatUntil([this] { return !View->cards->PlayerCards().empty(); }, [this] { Frame(0.01); }));
    // The limit ends the test if the draft gets stuck, and the next check then reports it.
    for (int i = 0; i < 20000 && !isOver; ++i) act();
    EXPECT_TRUE(isOver);
    EXPECT_THAT(game.FinalState().Player1.Deck, SizeIs(30));
}

TEST_F(DraftBoardTest, ScriptsCanPick) {
    using zub::luatest::LuaTest;
    Ids given;
    const auto note = [&given](const std::string&, const std::vector<zub::luatest::LuaTag>& tags) {
        given.clear();
        for (const auto& tag : tags) given.push_back(tag.Tag);
    };
    // Set before Start, because the trigger already goes off when the first hand is shown.
    LuaTest::WaitForTrigger("YourTurnDraftStateChange", note);
    Start();
    EXPECT_EQ(given, FirstHand);
    // Set again for the next trigger, which comes with the choice.
    LuaTest::WaitForTrigger("YourTurnDraftStateChange", note);
    View->cards->PlayerCards()[0]->Owner().Need<FlexEventTrigger>().InvokeLeftClick();
    // The five cards of the hand and, now that the choice is complete, the button.
    EXPECT_THAT(given, SizeIs(6));
    EXPECT_EQ(given.back(), "Take");
}

// As above, ServerFirst is the first base, so the server is there before the board opens and until
// after it has gone.
class ConcededDraftTest : protected ServerFirst, public DraftBoardTest {};

TEST_F(ConcededDraftTest, TheServerIsTold) {
    // The answer comes half a second late. Without that the message could be gone before the test
    // looks for it.
    Server.AddFailure({.Address = "/GloamDraft/Concede", .What = standin::Failure::Late, .Seconds = 0.5});
    Start();
    View->Concede(12);
    Frames(2, 0.05);
    EXPECT_EQ(Get<TextMesh>("Sending/Box/Text/Words").Text(), "Sending concede request...");
    EXPECT_TRUE(RepeatUntil([this] { return !IsShown("Sending"); }, [this] { Frame(0.5); }));
    // A request that was not made throws here and fails the test.
    EXPECT_EQ(Server.Requests("/GloamDraft/Concede").at(0).FormValue("draftid"), "12");
}

TEST_F(DraftBoardTest, DecksCanBeFilledAtOnce) {
    Start();
    // First more, then fewer. The second call shows that a deck is replaced and not added to.
    for (const int count : {3, 1}) {
        View->cards->CreateDecks(count);
        Frames(2);
        EXPECT_EQ(View->cards->myDeck->Count(), count);
        EXPECT_EQ(View->cards->oppDeck->Count(), count);
    }
}

// The cards move on by events of a scene, without a draft.
TEST_F(DraftBoardTest, ABareTableMovesItsCardsFromZoneToZone) {
    Start();
    const Handle<Object> table = Object::Make("Table");
    // The zones are found by these names, so they have to match the ones used for the counts
    // below.
    for (const char* name : {"Space", "Hand", "Deck", "OppWait", "OppHand", "OppDeck", "Burn"}) {
        const Handle<Object> zone = Object::Make(name, table);
        zone->Add<PileScroller>()->startLoc = Object::Make("At", zone);
    }
    const Handle<DraftScreen> bare = table->Add<DraftScreen>();
    bare->cardSystem = table->Add<ZubCardSystem>();
    bare->cardPrefab = Template::Load("draft/Card");
    // The first frame comes after the fields are set, so the parts start with all that they need.
    Frame();
    // Lets two seconds pass, so that cards in flight have landed, and then lists the sizes of the
    // zones in the order of the names below.
    const auto counts = [&] {
        Frames(40, 0.05);
        Ids all;
        for (const char* name : {"Hand", "Deck", "OppWait", "OppHand", "OppDeck", "Burn"})
            all.push_back(std::to_string(bare->cardSystem->GetScroller(name)->Count()));
        return zub::Join(all, " ");
    };
    bare->Draw();
    EXPECT_EQ(counts(), "5 0 0 0 0 0");
    bare->PickCard(bare->cardSystem->GetScroller("Hand")->elements()[2]);
    // One card goes to the deck, and the other four wait for the opponent.
    EXPECT_EQ(counts(), "0 1 4 0 0 0");
    bare->OppDraw();
    EXPECT_EQ(counts(), "0 1 0 4 0 0");
    bare->OppPick();
    // Of the four cards the opponent keeps two, and two are burned. The sum stays at five through
    // all steps.
    EXPECT_EQ(counts(), "0 1 0 0 2 2");
}

} // namespace
