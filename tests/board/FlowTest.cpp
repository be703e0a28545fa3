#include "BoardFixture.h"
#include "InputStandIn.h"

#include "board/BattleboardUIController.h"
#include "board/flow/GameLog.h"
#include "cards/Deck.h"
#include "engine/IGameController.h"
#include "foundation/Errors.h"
#include "platform/core/scene/ComponentFactory.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/cards/ZubCardSystem.h"

using namespace quelt;
using namespace QueltServerCore;

namespace {

// A game in which Ann, at this screen, has the turn and nobody has exchanged cards.
class FlowTest : public BoardFixture {
protected:
    FlowTest() : BoardFixture({QUELT_SOURCE_DIR "/tests/board/standins"}) {
        platform::ComponentFactory::Add({platform::ClassOf<InputStandIn>()});
    }
    void Begin(const std::function<void(StartBattleboardDetails&)>& change = {}) {
        OpenBoard([&] {
            Input = platform::Find<InputStandIn>();
            Board->choiceEffectsPopup = Input;
            Board->eventCardPanel = Input;
            Scenario scenario;
            scenario.GameType = GameType::AI;
            for (const char* name : {"Ann", "Bob"})
                scenario.Players.push_back({.Name = name, .Deck = std::make_shared<const DeckOptions>()});
            scenario.Players[0].First = true;
            GameContext game = scenario.Begun(*Library());
            while (game.State.ResolvingTriggers())
                game = ResolveTargetedEffectMove(game.State.EffectsQueue()[0]->Id, {})
                           .ProcessMove(GameContext(game.State));
            StartBattleboardDetails details({game.State, {}, {}});
            details.startup = [](GameContext&) {};
            details.SaveGameAction = [this](GameMovePtr move, bool isOpp, const GameState&, auto onEnd) {
                Noted.push_back(std::string(isOpp ? "Bob " : "") + move->Kind());
                Saved = onEnd;
                if (!IsSlow) onEnd();
            };
            details.EndGameAction = [this](int winner, EndGameReason reason) {
                Noted.push_back("winner " + std::to_string(winner) + " " + zub::ToText(reason));
            };
            details.oppInput = [this](const GameState&, platform::Component&, auto onMove, auto onError) {
                Noted.push_back("asked");
                Answer = onMove;
                Fail = onError;
            };
            details.CardDB = Library()->Database;
            if (change) change(details);
            Board->StartBoard2(details);
        });
        Finish();
        Input->TakeNotes();
    }
    void Finish() {
        for (int i = 0; i < 5000 && !IsIdle(); ++i) Frame(0.05);
    }
    void Pass() { Board->ExecuteMove(std::make_shared<PassMove>()); }
    std::string Mode() { return Board->cardSystem->InputManager().PeekName(); }

    platform::Handle<InputStandIn> Input;
    StartBattleboardDetails::Continuation Saved;
    StartBattleboardDetails::MoveCallback Answer;
    StartBattleboardDetails::ErrorCallback Fail;
    bool IsSlow = false; // saves are left waiting
};

EffectInfoPtr prompt(std::shared_ptr<EffectInfo> effect, std::string source = {}, bool isStackable = false) {
    effect->SourceStringId = std::move(source);
    effect->Stackable = isStackable;
    return effect;
}

TEST_F(FlowTest, EachPromptOpensItsInput) {
    Begin();
    const auto plain = [](const char* source, bool stackable) {
        return prompt(std::make_shared<EffectInfo>(), source, stackable);
    };
    const EffectInfoPtr choice = prompt(std::make_shared<ChoiceEffectInfo>());
    const EffectInfoPtr targets = prompt(std::make_shared<TargetedEffectInfo>());
    const EffectInfoPtr damage = prompt(std::make_shared<AssignDamageEffectInfo>());
    using enum EffectQueueEnum;
    const std::tuple<std::vector<EffectInfoPtr>, EffectQueueEnum, std::string> cases[] = {
        {{choice}, Normal, "cards, shown"},
        {{choice}, Trigger1, "list, choice, shown"},
        {{targets}, High, "targets"},
        {{targets}, Trigger2, "targets"},
        {{damage}, Low, "damage"},
        {{targets, choice}, Trigger1, "list, one, choice"},
        {{plain("wolf", true), plain("owl", true), plain("wolf", true)}, Trigger1, "list, stack of 2, one"},
        {{plain("wolf", false), plain("wolf", false)}, DelayedEndOfTurnTrigger, "list, one, one"},
    };
    for (const auto& [prompts, queue, notes] : cases) {
        Board->View().ResolveEffects(prompts, queue);
        Finish();
        EXPECT_EQ(Input->TakeNotes(), notes);
    }
}

TEST_F(FlowTest, ARefusedMoveLeavesThePlayerHisInput) {
    Begin();
    const std::size_t logged = Board->State().LogSize();
    EXPECT_THROW(Board->ExecuteMove(std::make_shared<ResolveEffectMove>(77)), zub::Error);
    Finish();
    EXPECT_EQ(Input->TakeNotes(), "phase");
    EXPECT_EQ(Board->State().LogSize(), logged);
    EXPECT_EQ(Notes(), "");
}

TEST_F(FlowTest, TheOtherPlayerIsAskedAtOnceAndOnlyOnce) {
    Begin();
    Pass();
    EXPECT_EQ(Notes(), "PassMove asked");
    Finish();
    EXPECT_EQ(Mode(), "TheirTurn");
    // Whatever happens meanwhile on this side, he is still thinking.
    Board->GameController()->SetGold(3);
    EXPECT_EQ(Notes(), "");
    std::exchange(Answer, nullptr)(std::make_shared<PassMove>());
    EXPECT_EQ(Notes().substr(0, 12), "Bob PassMove");
}

TEST_F(FlowTest, DrawnCardsAreShownOnceTheMoveIsSaved) {
    Begin();
    IsSlow = true;
    const int turn = Board->State().CurrentPlayerId();
    for (int i = 0; i < 4 && Board->State().CurrentPlayerId() == turn; ++i) {
        if (Answer) {
            std::exchange(Answer, nullptr)(std::make_shared<PassMove>());
        } else {
            Pass();
        }
    }
    // Bob's turn would begin with a card.
    EXPECT_EQ(Board->State().CurrentPlayerId(), turn);
    Finish();
    EXPECT_EQ(Mode(), "Nothing");
    Saved();
    EXPECT_NE(Board->State().CurrentPlayerId(), turn);
}

TEST_F(FlowTest, GivingUpTakesTheInputOnlyWhenItHasArrived) {
    Begin();
    Input->TakeNotes();
    IsSlow = true;
    Board->ExecuteMove(std::make_shared<ConcedeMove>(0));
    Finish();
    EXPECT_EQ(Mode(), "StandardInput");
    EXPECT_FALSE(Board->State().GameEnded());
    Saved();
    Saved();
    EXPECT_EQ(Notes(), "ConcedeMove winner 1 Concede");
    Finish();
    EXPECT_EQ(Mode(), "Over");
}

TEST_F(FlowTest, WatchersGetNoInput) {
    Begin([](StartBattleboardDetails& details) { details.StreamingMode = true; });
    EXPECT_EQ(Mode(), "TheirTurn");
    Board->View().ResolveEffects({prompt(std::make_shared<TargetedEffectInfo>())}, EffectQueueEnum::High);
    Finish();
    EXPECT_EQ(Input->TakeNotes(), "");
}

TEST_F(FlowTest, AFailureOfTheOtherPlayerIsTold) {
    Begin();
    Pass();
    Fail(std::make_exception_ptr(zub::InvalidOperationError("No line to Bob")));
    Finish();
    EXPECT_TRUE(Board->uiController->infoPopup->Owner().IsActive());
    EXPECT_TRUE(Board->uiController->IsBlockPanelsOpened());
}

TEST_F(FlowTest, ARefusedMoveOfTheOtherPlayerIsToldAndNotSaved) {
    Begin();
    Pass();
    Notes();
    Answer(std::make_shared<ResolveEffectMove>(77));
    Finish();
    EXPECT_TRUE(Board->uiController->infoPopup->Owner().IsActive());
    EXPECT_EQ(Notes(), "");
}

TEST_F(FlowTest, TheLogIsToldFromThisSeat) {
    Begin();
    Pass();
    const std::string log = Board->GetGameLog();
    EXPECT_NE(log.find("--<color=#D7D8F9FF><align=\"left\">Ann"), std::string::npos) << log;
    EXPECT_NE(log.find("--<color=#F9D7D7FF><align=\"right\">"), std::string::npos) << log;
}

TEST(GameLog, HasALineForEachEntry) {
    GameLog log;
    log.LogItem({.Text = "Bob plays Gorm", .Owner = 1}, 0);
    log.LogItem("", true);
    log.LogItems({"one", "two"}, true);
    log.LogItem("its end", false);
    EXPECT_EQ(log.GetLog(), "--<color=#F9D7D7FF><align=\"right\">Bob plays Gorm\n--one\n--two\nits end\n");
    log.ResetLog({"--new"});
    EXPECT_EQ(log.GetLog(), "--new\n");
}

} // namespace
