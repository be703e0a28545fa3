#include "board/presentation/TipsGenerator.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/Mulligan.h"
#include "support/HandMadeGame.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using quelt::TipsGenerator;
using testing::ElementsAre;
using testing::IsEmpty;
using enum GamePhaseEnum;
using enum PropertyId;

namespace {

// Player 0 attacks player 1.
class PhaseTips : public testing::Test {
protected:
    int Attack(int offense, int defense, std::vector<PropertyId> properties = {}) {
        properties.push_back(Attacker);
        return Game.AddChampion(0, offense, defense, std::move(properties));
    }
    std::vector<std::string> In(GamePhaseEnum phase, const std::vector<int>& blockers = {}) {
        Game.State().SetPhase(GamePhase::Get(phase, true));
        return TipsGenerator::GetPhaseTips(phase, Game.State(), blockers).Tips;
    }

    HandMadeGame Game;
};

TEST_F(PhaseTips, SayInTheMainPhaseWhatTheGoldIsFor) {
    Game.State().EditPlayer(0).Gold = 1;
    EXPECT_THAT(In(Cur_MainPhase),
                ElementsAre("Your main phase is the only time you can play champions without Ambush."));
    Game.State().EditPlayer(0).Gold = 0;
    EXPECT_THAT(In(Cur_MainPhase),
                ElementsAre("When you pass, your opponent will either make a play or start their turn."));
    Game.Context.AddEffect(std::make_shared<EffectContext>(0, std::make_shared<Mulligan>(), nullptr,
                                                           EffectQueueEnum::Normal, Game.State()));
    EXPECT_THAT(In(Cur_MainPhase),
                ElementsAre("Mulligan to ensure you can spend your gold for the next few turns"));
}

TEST_F(PhaseTips, SayAtTheEndOfATurnWhoShouldSpend) {
    const char* const play = "Play any ambush champions or events.";
    const char* const spend = "You should spend your gold now before starting your turn.";
    Game.State().SetInitiativePlayer(1);
    EXPECT_THAT(In(Opp_EndPhase), IsEmpty()) << "there is nothing to play";
    CardDefinition ambusher = Game.Champion(1, 1, {Ambush});
    Game.Add(ambusher, 1, CardLocation::Hand);
    Game.State().EditPlayer(1).Gold = 1;
    EXPECT_THAT(In(Opp_EndPhase), ElementsAre(play)) << "it costs nothing";
    ambusher.GoldCost = 1;
    Game.Add(ambusher, 1, CardLocation::Hand);
    struct {
        int Current, Next;
        const char* Tip;
    } const cases[] = {{0, 0, play}, {0, 1, spend}, {1, 1, play}};
    for (const auto& [current, next, tip] : cases) {
        Game.State().EditPlayer(0).Gold = current;
        Game.State().EditPlayer(1).Gold = next;
        EXPECT_THAT(In(Opp_EndPhase), ElementsAre(tip)) << current << next;
    }
    Game.State().ActionTaken = true;
    EXPECT_THAT(In(Opp_EndPhase),
                ElementsAre("Since you made a play, your opponent may respond or end the turn."));
}

TEST_F(PhaseTips, WarnTheDefenderOfTheKindOfAttack) {
    EXPECT_THAT(In(Attack_Opp_Events), IsEmpty());
    Attack(2, 2, {Unblockable});
    EXPECT_THAT(In(Attack_Opp_Events), ElementsAre("Unblockable attack, consider removing the attacker."));
    Attack(2, 2, {Breakthrough});
    EXPECT_THAT(In(Attack_Opp_Events),
                ElementsAre("Breakthrough champions deal excess damage to you when blocked."));
}

TEST_F(PhaseTips, TellHowAPlannedBlockEnds) {
    Attack(2, 2);
    Attack(-1, 3);
    EXPECT_THAT(In(Block), ElementsAre("You will receive 2 damage."));
    const int strong = Game.AddChampion(1, 9, 9);
    EXPECT_THAT(In(Block, {strong}), ElementsAre("All attackers broken", "No blockers broken"));
    Attack(12, 20, {Breakthrough});
    EXPECT_THAT(In(Block, {strong}), ElementsAre("Some attackers broken", "All blockers broken",
                                                 testing::StartsWith("Breakthrough")));
}

TEST_F(PhaseTips, KnowAfterTheBlocksWhatStillComesThrough) {
    Attack(5, 5, {Blocked});
    EXPECT_THAT(In(Block_Opp_Events), ElementsAre("Attack blocked. You will receive no damage."));
    EXPECT_THAT(In(Block_Cur_Events), ElementsAre("No attackers will be broken"));
    Attack(3, 5, {Blocked, Breakthrough});
    EXPECT_THAT(In(Block_Opp_Events), ElementsAre("You will receive 3 damage."));
}

TEST_F(PhaseTips, EncourageTheAttackerWhomNobodyBlocks) {
    EXPECT_THAT(In(Block_Cur_Events), ElementsAre("No attackers will be broken"));
    Attack(5, 5);
    EXPECT_THAT(In(Block_Cur_Events), ElementsAre("Now is a good time to increase your champion's offense as "
                                                  "there are no blockers."));
}

} // namespace
