/*
 * Checks how the computer players learn what the game is waiting for, and the small helpers they
 * search with. The first tests put a game into a state, ask for the awaited input and compare the
 * messages of the errors when another kind was expected. The later ones need no game: they pick
 * elements from lists, handle optional values and go through subsets.
 */
#include "ai/ABLogic.h"
#include "ai/AiGameExtensions.h"
#include "ai/AiScriptUtil.h"
#include "ai/VaskAi2Extensions.h"
#include "engine/effects/EffectsExtension.h"
#include "foundation/Errors.h"
#include "support/HandMadeGame.h"

#include <gtest/gtest.h>

using namespace QueltServerCore;
using enum GameContextInputType;

namespace {

struct AwaitedInputTest : testing::Test {
    HandMadeGame Game;

    // A prompt that player 1 must answer although player 0 has the initiative.
    void Ask(int least, bool canCancel) {
        auto prompt = std::make_shared<TargetedEffectInfo>();
        prompt->Description = "Pick a card";
        prompt->MinTargets = least;
        prompt->CanCancel = canCancel;
        Game.State().SetResolvingTriggers(EffectQueueEnum::Normal, 1, {prompt});
    }
    // Only this kind of error is turned into text; another one leaves the function and fails the
    // test. A step that runs through gives a sentence of its own, so a missing error shows up as a
    // difference.
    std::string Message(std::function<void()> step) {
        try {
            step();
        } catch (const zub::InvalidOperationError& error) {
            return error.Message();
        }
        return "nothing was thrown";
    }
};

} // namespace

TEST_F(AwaitedInputTest, TellsWhoMustDecideWhat) {
    EXPECT_EQ(AiGameExtensions::GetInput(Game.Context, true)->InputType, CardInput);
    // Player 1 has nothing to decide yet, which is told by a null pointer and not by an error.
    EXPECT_EQ(VaskAi2Extensions::GetInput(Game.Context, 1), nullptr);
    EXPECT_EQ(Message([&] { AiGameExtensions::GetEffectInput(Game.Context).Value(); }),
              "Expected effect input, got CardInput");

    // The prompt hands the decision from player 0 to player 1.
    Ask(1, false);
    EXPECT_EQ(VaskAi2Extensions::GetInput(Game.Context, 0), nullptr);
    const auto input = AiGameExtensions::GetEffectInput(Game.Context).Value();
    EXPECT_EQ(input->ActivePlayer.PlayerId(), 1);
    EXPECT_EQ(input->EffectQueue.size(), 1u);
    EXPECT_EQ(Message([&] { AiGameExtensions::GetCardInput(Game.Context).Value(); }),
              "Expected card input, got ResolveTrigger");
    // The prompt wants one target and cannot be cancelled, so there is no way to pass it.
    EXPECT_EQ(Message([&] { AiGameExtensions::PassPhase(Game.Context); }),
              "Unable to pass effect Pick a card");
    const ChoiceEffectInfo choice;
    // The empty message still means that an error was thrown, as Message returns other words when
    // nothing is.
    EXPECT_EQ(Message([&] { AiGameExtensions::PassEffect(Game.Context, &choice); }), "");

    // The prompt is still queued, but the end of the game comes before it.
    Game.State().EndGame(0, EndGameReason::Concede);
    EXPECT_EQ(AiGameExtensions::GetInput(Game.Context, true)->InputType, GameEnded)
        << "prompts no longer count";
    EXPECT_EQ(Message([&] { AiGameExtensions::PassTillPhase(Game.Context, 0, GamePhaseEnum::Block); }),
              "Unable to pass as game has ended");
}

TEST_F(AwaitedInputTest, PassesUntilThePlayerIsInThePhase) {
    Game.FillDeck(0, 5);
    Game.FillDeck(1, 5);
    AiGameExtensions::PassTillPhase(Game.Context, 0, GamePhaseEnum::Cur_MainPhase);
    EXPECT_EQ(Game.State().CurrentPlayerId(), 0) << "it was there already";
    // The rest of player 0's turn has to be passed to get here.
    AiGameExtensions::PassTillPhase(Game.Context, 1, GamePhaseEnum::Cur_MainPhase);
    EXPECT_EQ(Game.State().CurrentPlayerId(), 1);
}

TEST(ScriptUtil, FindsTheOneThatIsDescribed) {
    const std::vector<std::string> words{"x", "y", "x"};
    // The inner function outlives this call, so it holds a copy of the wanted word.
    const auto is = [](std::string wanted) {
        return [wanted](const std::string& word) { return word == wanted; };
    };
    using namespace AiScriptUtil;
    // "x" is there twice: SelectSingle refuses that, while SelectFirst takes the first and
    // complains only when there is none.
    EXPECT_EQ(zub::MessageOf(SelectSingle(words, is("x")).Exception()), "Expected one result, got 2");
    EXPECT_EQ(SelectFirst(words, is("x")).Value(), "x");
    EXPECT_EQ(zub::MessageOf(SelectFirst(words, is("z")).Exception()), "Expected one result, got 0");
    // The Find functions answer with None where the Select functions give an error, and two
    // matches count as no single one.
    EXPECT_TRUE(FindSingleIdx(words, is("x")).IsNone());
    EXPECT_EQ(FindSingleIdx(words, is("y")).Value(), 1);
    EXPECT_TRUE(ContainsLower("Deals Damage", "damage"));
    EXPECT_EQ(FindFirst(words, is("y")).ToString(), "Some y");
    const auto none = FindFirst(words, is("z"));
    EXPECT_TRUE(none.IsNone());

    bool wasAsked = false;
    // The assignment yields true and records that the condition was run.
    const auto agree = [&] { return wasAsked = true; };
    // Without a value the condition must not be evaluated at all.
    EXPECT_TRUE(SomeIfTrue(none, agree).IsNone());
    EXPECT_FALSE(wasAsked);
    EXPECT_EQ(SomeIfTrue(zub::Some(5), agree).Value(), 5);
    EXPECT_TRUE(SomeIfTrue(zub::Some(5), [] { return false; }).IsNone());

    testing::internal::CaptureStdout();
    // DebugPrint hands back what it was given, so it can be put around part of an expression.
    EXPECT_EQ(DebugPrint(zub::Some(5), "Power:").Value(), 5);
    DebugPrint(none, "Power:");
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "Power: Some 5\nPower: None\n");
}

TEST(SubsetSearch, ListsSubsetsByTheirFirstElement) {
    using namespace ABLogic2;
    std::string all;
    for (const auto& subset : ABLogic::AllCombinations(std::vector<std::string>{"a", "b", "c"}))
        all += "[" + ABLogic::tos(subset) + "]";
    // The second half lists the subsets of b and c, and the first half is the same list with a
    // added to each: 2 * 4 = 8, the empty one last.
    EXPECT_EQ(all, "[c,b,a][b,a][c,a][a][c,b][b][c][]");

    const auto identity = [](int value) { return static_cast<float>(value); };
    const auto pair = [](float score, const int* element) { return std::pair(score, element); };
    const std::vector<int> values{2, 1, 1};
    // Two elements share the least score and the first of them wins. The result points into the
    // vector, so the vector must outlive it.
    EXPECT_EQ(ABLogic::MinOf(values, identity, pair), std::pair(1.0f, &values[1]));
    // An empty list has no best element, hence the null pointer.
    EXPECT_EQ(ABLogic::MaxOf(std::vector<int>(), identity, pair).second, nullptr);
}
