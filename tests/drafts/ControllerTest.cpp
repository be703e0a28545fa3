#include "online/gloamdraft/core/DraftController.h"

#include <deque>
#include <gmock/gmock.h>

using namespace quelt;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Ids = std::vector<std::string>;
using Mode = DraftUiInputMode;

namespace {

// A board without cards: the test does what the player would.
struct Board : IDraftView {
    // Only the first card names the hand, so a deal of a to e is written as "hand a"; front()
    // needs a list that is not empty.
    void Animate(bool isSend, const Ids& cards) override {
        Seen.push_back((isSend ? "pick " : "hand ") + cards.front());
    }
    // The last call wins: an empty input replaces the one before it, which is how the tests see
    // that choosing is closed.
    void StandardInput(std::optional<DraftInputData> input, Action background, Action nextGame) override {
        Input = std::move(input);
        Background = std::move(background);
        NextGame = std::move(nextGame);
    }
    void ShowCardList(const Ids& cards, const std::string& title) override {
        Seen.push_back(title + " " + std::to_string(cards.size()));
    }
    void Init(const std::string& oppName) override { Seen.push_back(oppName); }
    void SetRound(const std::string& round) override { Round = round; }
    void SetMissedTurns(int) override {}
    void SetNetActivityIndicator(std::function<bool()>) override {}
    void EnableConcede(int) override {}
    void SetTimer(std::optional<float> timeLeft) override { Clock = timeLeft; }
    std::optional<float> Timer() const override { return Clock; }
    Ids SelectedCards() const override { return Chosen; }
    void ShowDraftEndMessage(const std::string&, Action) override {}

    // The action is copied before it runs, because it may call StandardInput, which overwrites
    // Background; called in place, the function would be replaced while it still runs.
    void NextFrame() {
        if (const Action background = Background) background();
    }
    // 0 stands for no input at all. It differs from the -1 that the tests expect while the player
    // waits with an input open.
    int NumSelect() const { return Input ? Input->NumSelect : 0; }

    std::vector<std::string> Seen;
    std::optional<DraftInputData> Input;
    Action Background, NextGame;
    std::optional<float> Clock;
    std::string Round;
    Ids Chosen;
};

struct Model : IDraftUiModel {
    std::optional<DraftUiMove> ReceiveMove() override {
        if (Moves.empty()) return {};
        const DraftUiMove next = Moves.front();
        Moves.pop_front();
        return next;
    }
    void SubmitMove(const Ids& cards) override { Picks.push_back(cards); }

    // The state advances first, so the queued move carries the state that holds after it. State
    // lives on between calls, hence moves must be told in the order of play.
    void Tell(GloamDraftMoveData move, Mode mode) {
        State = State.Execute(move);
        Moves.push_back(
            DraftUiReceiveMove{move, State, {}, mode, [this](const Ids& cards) { SubmitMove(cards); }});
    }
    void Deal(const Ids& hand) {
        Tell({GloamDraftMoveType::receive, hand}, hand.size() == 5 ? Mode::Send1 : Mode::Send2);
    }

    std::deque<DraftUiMove> Moves;
    DraftUiGameState State;
    std::vector<Ids> Picks;
};

struct DraftControllerTest : testing::Test {
    DraftControllerTest() {
        Draft.Moves.push_back(DraftUiInitMove{"Ann", 20, {}});
        Draft.Deal({"a", "b", "c", "d", "e"});
    }
    void Tick(float secondsLeft) {
        Draft.Moves.push_back(DraftUiTimerMove{secondsLeft});
        Table.NextFrame();
    }

    Board Table;
    Model Draft;
    int Ends = 0;
    // Declared last: members are built in this order and destroyed in reverse, so the board, the
    // model and the counter outlive the controller that uses them.
    DraftController Controller{Table, Draft, [this] { ++Ends; }};
};

} // namespace

TEST_F(DraftControllerTest, OpensAnInputForEachHand) {
    Controller.Start();
    EXPECT_THAT(Table.Seen, ElementsAre("Ann", "hand a"));
    EXPECT_EQ(Table.Round, "1");
    ASSERT_EQ(Table.NumSelect(), 1);

    Table.Input->OnSelect({"c"});
    EXPECT_THAT(Draft.Picks, ElementsAre(Ids{"c"}));
    // The model merely stores a submitted pick and answers nothing, so the test itself has to tell
    // the send move before the controller can go on to wait.
    Draft.Tell({GloamDraftMoveType::send, {"c"}}, Mode::Wait);
    Table.NextFrame();
    EXPECT_EQ(Table.NumSelect(), -1);
    EXPECT_EQ(Table.Input->NumDrafted, 1);
    Table.Input->OnPassClick();
    Table.Input->OnDraftedClick();
    Table.Input->OnBurnClick();
    // Five cards were dealt and c was kept, so four are passed. No second pick was made yet, hence
    // nothing is burned.
    EXPECT_THAT(Table.Seen, ElementsAre("Ann", "hand a", "pick c", "Passed Cards 4", "Drafted Cards 1",
                                        "Burned Cards 0"));

    Draft.Deal({"f", "g", "h", "i"});
    Table.NextFrame();
    EXPECT_EQ(Table.NumSelect(), 2);
    Draft.Moves.push_back(DraftUiEndGameMove());
    Table.NextFrame();
    EXPECT_EQ(Ends, 1);
}

TEST_F(DraftControllerTest, HidesClocksWithoutALimit) {
    Controller.Start();
    for (const auto& [told, shown] : std::vector<std::pair<float, std::optional<float>>>{
             {12.5f, 12.5f}, {999.f, 999.f}, {1000.f, {}}, {900000.f, {}}}) {
        // The limit lies between 999, which is still shown, and 1000, which empties the clock.
        Tick(told);
        EXPECT_EQ(Table.Clock, shown);
    }
    EXPECT_EQ(Table.NumSelect(), 1);
}

TEST_F(DraftControllerTest, SendsACompleteChoiceWhenTheTimeIsUp) {
    for (const bool isToldByServer : {false, true}) {
        SCOPED_TRACE(isToldByServer);
        Draft.Deal({"a", "b", "c", "d", "e"});
        Controller.Start();
        Tick(5);
        // Cleared so that the check below counts just what the end of the time sends, in the
        // second pass too, where the first pick would still be listed.
        Draft.Picks.clear();
        Table.Chosen = {"d"};
        if (isToldByServer) {
            Tick(0);
        } else {
            // Here no move tells of the end: the board's own clock has run down, and the
            // controller has to notice it in its next frame.
            Table.Clock = 0;
            Table.NextFrame();
        }
        EXPECT_THAT(Draft.Picks, ElementsAre(Ids{"d"}));
        EXPECT_FALSE(Table.Input);
        // The draft is heard on.
        EXPECT_TRUE(Table.Background);
    }
}

TEST_F(DraftControllerTest, DropsAnIncompleteChoiceWhenTheTimeIsUp) {
    Controller.Start();
    // A copy, since the frame below takes the input away from the board. Nothing is chosen, so no
    // pick goes out, and the callback of the expired input must stay without effect when it comes
    // late.
    const DraftInputData input = *Table.Input;
    Tick(0);
    EXPECT_FALSE(Table.Input);
    input.OnSelect({"a"});
    EXPECT_THAT(Draft.Picks, IsEmpty());
}

TEST_F(DraftControllerTest, GivesOnePickForEachHand) {
    Controller.Start();
    // A double click, and a clock that ends in the same frame while the board still knows the choice.
    Table.Chosen = {"a"};
    const DraftInputData input = *Table.Input;
    input.OnSelect({"a"});
    input.OnSelect({"a"});
    Table.Clock = 0;
    Table.NextFrame();
    EXPECT_THAT(Draft.Picks, ElementsAre(Ids{"a"}));
    // Nor when the time of the opponent is up.
    Draft.Tell({GloamDraftMoveType::send, {"a"}}, Mode::Wait);
    Table.NextFrame();
    // By now the pick has been told and the opponent is to move; "a" is still chosen on the board,
    // yet this clock must not send it again.
    Table.Clock = 0;
    Table.NextFrame();
    EXPECT_THAT(Draft.Picks, ElementsAre(Ids{"a"}));
}

TEST_F(DraftControllerTest, OffersTheNextGameWhileWaiting) {
    Controller.Start();
    int missed = 0, next = 0;
    Draft.Moves.push_back(DraftUiTimerMove{30, [&] { ++next; }, [&](int turns) { missed = turns; }, 2});
    Table.NextFrame();
    Table.NextGame();
    // The open pick for the first hand has given way to the waiting input.
    EXPECT_EQ(Table.NumSelect(), -1);
    EXPECT_EQ(next, 1);
    EXPECT_EQ(missed, 2);
}

TEST_F(DraftControllerTest, StopsBeforeItIsLoadedAnew) {
    Controller.Start();
    bool isReloading = false;
    Draft.Moves.push_back(DraftReloadGameMove{[&] { isReloading = true; }, "refused"});
    Table.NextFrame();
    EXPECT_TRUE(isReloading);
    EXPECT_FALSE(Table.Input);
    // Without a background action later frames would no longer ask the model for moves.
    EXPECT_FALSE(Table.Background);
}
