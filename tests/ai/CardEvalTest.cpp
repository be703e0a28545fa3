/*
 * Checks that the weight of a target is the sum of the modifiers it meets, where a script may test
 * the card or the board and set its modifier's value.
 */
#include "ai/CardEval.h"
#include "engine/GameState.h"
#include "support/HandMadeGame.h"

#include <gtest/gtest.h>

using namespace QueltServerCore;

namespace {

PriorityModifier modifier(int value, std::string script = "") {
    PriorityModifier modifier;
    modifier.Value = value;
    modifier.Script = std::move(script);
    return modifier;
}

} // namespace

TEST(CardEvaluation, AddsUpWhatIsMetAndStaysAsItWas) {
    HandMadeGame game;
    const int small = game.AddChampion(0, 1, 2), big = game.AddChampion(0, 1, 9);
    CardEval eval;
    EXPECT_EQ(eval.ChoiceIndex, -1);
    eval.Modifiers = {modifier(5), modifier(0, "if card.Defense > 5 then modifier.Value = -20 end"),
                      modifier(0,
                               "if check.Ls_N_Or_More_Combined_Defense_M_Or_Less(ai.InPlay.AllCards, 1, 2) "
                               "then modifier.Value = 1 end")};
    const auto weight = [&](int id, TargetType type) {
        return eval.GetResult(EffectTarget(id, type), game.State()).Weight;
    };
    // The small champion has defense 2 and meets the last rule whichever target is weighed, so the
    // big one gets 5 - 20 + 1 = -14.
    EXPECT_EQ(weight(big, TargetType::Card), 5 - 20 + 1);
    // Weighed after the big one on purpose: a -20 left behind in the modifier would show here.
    EXPECT_EQ(weight(small, TargetType::Card), 5 + 1) << "a rule keeps nothing of its last target";
    eval.Modifiers.resize(1);
    EXPECT_EQ(weight(0, TargetType::Player), 0) << "without a script only cards can meet it";
}
