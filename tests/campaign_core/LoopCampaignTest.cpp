/*
 * Loads Lua campaigns that drive themselves by a main loop, and plays them the way a game would.
 * Load runs the script's top level, Init calls the function given to SetInit, and each RunMainLoop
 * asks for the next encounter until the loop returns nothing. An encounter's script is then
 * started and given a result, and that result changes Lua variables which the next run of the loop
 * reads. Deck expressions and faulty scripts are tried with the same Load against a table of four
 * cards.
 */
#include "campaign/core/LoopCampaign.h"

#include "cards/CardDatabaseV2.h"
#include "foundation/Errors.h"
#include "platform/core/LuaErrors.h"
#include "support/TinyCards.h"

#include <gmock/gmock.h>

using namespace quelt::campaign2;
using QueltServerCore::DeckItem;

namespace {

// Only the imp has a name of its own, so scripts can look it up by name as well as by id. The ogre
// is the one card with a cost of 1, for the filter on cost.
std::shared_ptr<const QueltServerCore::ICardDatabaseV2> cards() {
    QueltServerCore::TinyCards table;
    table.Card("imp", {{"Name", "Grinning Imp"}}).Card("ogre", {{"Cost", 1}}).Card("owl").Card("fox");
    return std::make_shared<QueltServerCore::CardDatabaseV2>(table);
}

// Every item is written as its count and name with a space behind it, so the expected texts end in
// a space, and items that were not merged show up separately.
std::string listed(const QueltServerCore::Deck& deck) {
    std::string text;
    for (const DeckItem& item : deck.Items) text += std::to_string(item.Count) + item.Name + " ";
    return text;
}

// The assignment stands at the top level of the script, so the deck is there right after Load
// without a call of Init.
std::string deck(const std::string& expression) {
    return listed(CampaignScript::Load("campaign.Deck = " + expression, cards())->Deck);
}

} // namespace

TEST(LoopCampaign, LeadsFromOneEncounterToTheNext) {
    // The local variable wins lives as long as the campaign and is the only thing that moves it
    // on: 0 gives Den 0, 1 gives Den 1, and 2 ends the loop.
    const auto campaign = CampaignScript::Load(R"(
        local wins = 0
        campaign:SetInit(function() campaign.Deck = EmptyDeck():Add(3, "Grinning Imp"):ToDeck() end)
        campaign:SetMainLoop(function(loop)
            if wins == 2 then return end
            return loop:Encounter{
                name = "Den " .. wins,
                init = function(start) if wins == 1 then start.AiHealth = 12 start.AiDeck = campaign.Deck end end,
                result = function(result)
                    if not result.IsWin then return result:Empty() end
                    wins = wins + 1
                    return result:CardReward(wins, "owl")
                end}
        end))",
                                               cards());
    campaign->Init();
    EXPECT_EQ(listed(campaign->Deck), "3imp ");
    // Every call runs the main loop again, so it must not be called more often than the test means
    // to. The cast gives null once the loop has ended.
    const auto next = [&] { return std::dynamic_pointer_cast<const LoopEncounter>(campaign->RunMainLoop()); };
    const EncounterScript first = next()->Script;
    EXPECT_EQ(first.Name, "Den 0");
    // With wins at 0 the init function changes nothing, which leaves the default health of 30 and
    // no deck for the AI.
    EXPECT_EQ(first.Start().AiHealth, 30);
    EXPECT_FALSE(first.Start().AiDeck);
    // A loss returns before wins is raised, so the same encounter can still be won in the next
    // line.
    EXPECT_TRUE(std::dynamic_pointer_cast<const EncounterEmptyResult>(first.GetResult(false)));
    // This call is needed for its effect: it raises wins from 0 to 1, and the next encounter is
    // the one with 12 health and the campaign's deck.
    EXPECT_TRUE(first.GetResult(true));
    EXPECT_EQ(next()->Script.Start().AiHealth, 12);
    EXPECT_EQ(listed(*next()->Script.Start().AiDeck), "3imp ");
    // Winning the second encounter raises wins to 2 before the reward is made, so the count of the
    // reward is 2.
    const auto reward = std::dynamic_pointer_cast<const EncounterCardReward>(next()->Script.GetResult(true));
    ASSERT_TRUE(reward);
    EXPECT_EQ(reward->Count, 2);
    EXPECT_EQ(reward->Card, "owl");
    EXPECT_FALSE(campaign->RunMainLoop());
}

TEST(LoopCampaign, GeneratesDecksFromTheCardTable) {
    // Imp, owl and fox cost nothing; the first two in table order are taken.
    EXPECT_EQ(deck("EmptyDeck():Choose(2, function(card) return card.cost == 0 end):ToDeck()"), "1imp 1owl ");
    // Shuffling splits four imps into four items of one. Equal cards keep the expected text free
    // of the random order.
    EXPECT_EQ(deck("EmptyDeck():Add(4, 'imp'):Shuffle():ToDeck()"), "1imp 1imp 1imp 1imp ");
    EXPECT_EQ(deck("EmptyDeck():Add(1, 'owl'):AddRange(EmptyDeck():Add(2, 'fox'):ToDeck().Items):ToDeck()"),
              "1owl 2fox ");
    EXPECT_THROW(deck("EmptyDeck():Add(1, 'cat')"), zub::ArgumentError);
}

TEST(LoopCampaign, TellsWhatIsWrongInTheScript) {
    const auto run = [](const std::string& loop) {
        return CampaignScript::Load("campaign:SetMainLoop(function(loop) " + loop + " end)", cards())
            ->RunMainLoop();
    };
    // This encounter has a name and an init function but no result function.
    EXPECT_THROW(run("return loop:Encounter{name = 'a', init = print}"), zub::KeyNotFoundError);
    EXPECT_THROW(run("return 3"), platform::LuaConversionError);
    // An empty script never calls SetInit, so there is no function for Init to run.
    EXPECT_THROW(CampaignScript::Load("", cards())->Init(), zub::InvalidOperationError);
}
