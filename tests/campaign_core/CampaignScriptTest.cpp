/*
 * Runs small Lua campaign scripts through CampaignScript and follows what comes out: steps,
 * rewards, a starting state and the battles built from them. The starting state and an encounter
 * together make a CampaignBattle, whose random choices must depend on the seed in the state alone.
 * The second half leaves Lua behind and checks how CampaignState changes level and phase, and that
 * CampaignStorage gives back what it was given. State methods return a changed copy, so their
 * calls can be chained and the original can be used again.
 */
#include "campaign/core/CampaignScript.h"

#include "campaign/core/CampaignBattle.h"
#include "foundation/Errors.h"
#include "platform/core/LuaErrors.h"

#include <gmock/gmock.h>

using namespace QueltCampaignCore;
using QueltServerCore::DeckItem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;

namespace {

// A campaign of two missions: nextStep answers levels 1 and 2 with an encounter and level 3 with
// the end. The fields differ from each other on purpose of the checks below, such as the level in
// the name and the health of 14.5.
constexpr const char* small = R"(
local own = named("Ferry", multiply(3, deck("imp", "ogre")))
function initCampaign() return own end
function stepsCount() return 2 end
function isSimple() return true end
function getReward(level) return noreward(own) end
function nextStep(level)
    if level > 2 then return won() end
    return encounter{
        name = level .. ":Low Water", image = "low_water", writeup = "w", narration = "n", complete_note = "c",
        cardUpgrade = "drake", tip = "", ai_name = "Bollard", ai_avatar = "Golem", ai_playmat = "sage2",
        ai_health = 14.5, player_deck = {own}, ai_hand = deck("b"), ai_inPlay = deck("token"),
        ai_deck = add(deck("a", "b"), deck("c")),
    }
end
)";

// Gives one id per deck item and leaves the count out, so it suits decks whose items stand for
// single cards.
std::vector<std::string> idsOf(const QueltServerCore::Deck& deck) {
    std::vector<std::string> ids;
    for (const DeckItem& item : deck.Items) ids.push_back(item.Name);
    return ids;
}

} // namespace

TEST(CampaignScriptTest, TellsItsMissionsAndItsEnd) {
    CampaignScript script(small);
    EXPECT_EQ(script.StepsCount(), 2);
    EXPECT_TRUE(script.CanEdit());
    EXPECT_THAT(script.GetRewards(1).Cards, IsEmpty());
    // The kind of step is told by its type, so the cast gives null for any other kind. Level 3 is
    // the first one past stepsCount.
    EXPECT_TRUE(std::dynamic_pointer_cast<const CampaignStepWon>(script.NextStep(3)));
    const auto mission = std::dynamic_pointer_cast<const CampaignStepEncounter>(script.NextStep(2));
    ASSERT_TRUE(mission);
    EXPECT_EQ(mission->Name, "2:Low Water");
    EXPECT_EQ(mission->AiHealth, 14); // halves to the even number
    // The script names no health for the player, and 0 is what an encounter then holds.
    EXPECT_EQ(mission->PlayerHealth, 0);
    EXPECT_THAT(mission->AiInPlay, ElementsAre(Pair("token", QueltServerCore::CardLocation::InPlay)));
}

TEST(CampaignScriptTest, AMissionWithoutATipIsAnError) {
    // The script gives a deck and a name but no image, and the message has to name a field that is
    // absent.
    CampaignScript script(R"(function nextStep() return encounter{ai_deck = deck("a"), name = "1:A"} end)");
    try {
        script.NextStep(1);
        // FAIL leaves the test at once, so the catch block is reached only by an error from the
        // script.
        FAIL();
    } catch (const platform::LuaError& error) {
        EXPECT_THAT(error.what(), HasSubstr("An encounter needs image"));
    }
    // The same script has no stepsCount function. That is noticed when the function is called, not
    // when the script is loaded.
    EXPECT_THROW(script.StepsCount(), platform::LuaRuntimeError);
}

TEST(CampaignScriptTest, TheSameStateDealsTheSameBattle) {
    CampaignScript script(small);
    const CampaignState state = script.InitCampaign();
    EXPECT_EQ(state.RandomSeed, CampaignScript::RandomSeed);
    // The deck was multiplied by 3, but the inventory counts each of its cards once.
    EXPECT_THAT(state.Inventory, UnorderedElementsAre(Pair("imp", 1), Pair("ogre", 1)));
    const auto mission = std::dynamic_pointer_cast<const CampaignStepEncounter>(script.NextStep(1));
    // Two battles are built apart from the same state and mission, so an equal player deck can
    // only come from the seed in the state.
    const CampaignBattle battle(state, *mission, {}), again(state, *mission, {});
    EXPECT_EQ(battle.Game.P1Deck, again.Game.P1Deck);
    EXPECT_EQ(battle.Game.Seed, state.RandomSeed);
    EXPECT_EQ(battle.Players[1].Health, 14);

    // Cards are dealt from the end: the hand comes first, then the deck from its top.
    zub::ZubRandom random(1);
    // The AI's deck is a, b, c and its hand is b. Taking b out leaves a and c, which lie as c, a
    // with b put behind them. Dealing from the end gives b, then a, then c.
    EXPECT_THAT(idsOf(battle.Players[1].DeckOptions()->GetDeck(&random)), ElementsAre("c", "a", "b"));
}

TEST(CampaignStateTest, LevelsAndRestarts) {
    CampaignState state;
    state.CurrentLevel = 2;
    state.MaxLevel = 5;
    // NextLevel leaves state itself at level 2, which is why the next lines can start from it
    // again. Going from 2 to 3 stays below the highest level 5 and does not touch it.
    EXPECT_EQ(state.NextLevel().CurrentLevel, 3);
    EXPECT_EQ(state.NextLevel().MaxLevel, 5);
    // From 5 the next level is 6, which passes the old maximum and raises it.
    EXPECT_EQ(state.SetCurrentLevel(5).NextLevel().MaxLevel, 6);
    EXPECT_EQ(state.SetCurrentLevel(9).MaxLevel, 9);
    // Each reset adds a restart and marks the battle as lost, but the player stays at level 2
    // instead of going back to the first mission.
    const CampaignState lost = state.ResetCampaign().ResetCampaign();
    EXPECT_EQ(lost.NumberOfRestarts, 2);
    EXPECT_EQ(lost.CurrentLevel, 2);
    EXPECT_EQ(lost.Phase, CampaignPhase::AfterBattleLoss);
}

TEST(CampaignStateTest, IsStoredAndFoundAgain) {
    const DeckStruct deck({"imp", "imp", "ogre"});
    CampaignState state = CampaignLogic::AddUnclaimedRewards(CampaignState(&deck), {{"drake", "regular", 2}});
    // A negative seed has to survive the way through the text too.
    state.RandomSeed = -7;
    CampaignStorage storage;
    EXPECT_TRUE(storage.Load("HardCampaign").IsException());
    storage.Save("HardCampaign", state);
    const CampaignState found = storage.Load("HardCampaign").Value();
    // Comparing texts covers whatever Serialize writes, but would miss a field that it leaves out.
    // The rewards and the deck are therefore looked at directly as well.
    EXPECT_EQ(CampaignLogic::Serialize(found), CampaignLogic::Serialize(state));
    EXPECT_THAT(found.UnclaimedRewards, ElementsAre(Pair("drake", 2)));
    EXPECT_THAT(idsOf(found.Deck->Source()), ElementsAre("imp", "imp", "ogre"));
    storage.DeleteSave("HardCampaign");
    EXPECT_TRUE(storage.Load("HardCampaign").IsException());

    // Empty text, an object without its fields, a list and a count that is no number all end in
    // the same error type, so one handler is enough for a damaged save.
    for (const char* text : {"", "{}", "[1]", R"({"Inventory":{"a":"b"}})"})
        EXPECT_THROW(CampaignLogic::DeserializeCampaign(text), zub::FormatError) << text;
}
