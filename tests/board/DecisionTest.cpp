#include "PlayingFixture.h"

#include <gmock/gmock.h>

using namespace quelt;
using namespace QueltServerCore;
using testing::IsEmpty;

namespace {

class DecisionTest : public PlayingFixture {};

TEST_F(DecisionTest, Mulligan) {
    const Scenario start = TwoPlayers();
    Begin(start.Prepared(*Library()).State, [&](GameContext& game) { start.BeginIn(game, *Library()); });
    Picture("mulligan0");
    Click(platform::Vector2{500, 620}); Rest();
    Picture("mulligan1");
    EXPECT_THAT(Errors, IsEmpty());
}

TEST_F(DecisionTest, Pictures) {
    const std::vector<std::string> mine{"hunting_raptors", "muse", "forest_troll"}, theirs{"gorm", "shadow_imp", "standard_bearer"};
    for (const char* name : {"lightning_storm", "rain_of_fire", "plague", "fairy_trickster", "soul_hunter", "plentiful_dead",
                             "keeper_of_secrets", "mist_guide_herald", "angel_of_death", "forced_exile", "tireless_lancer",
                             "restless_knight", "bellowing_minotaur"}) {
        SCOPED_TRACE(name);
        try {
        Cards cards;
        cards.Hand = {name, "wolf_companion", "plentiful_dead"};
        cards.InPlay = mine;
        cards.TheirInPlay = theirs;
        cards.Discard = {"soul_hunter", "plague", "restless_knight"};
        cards.TheirDiscard = {"gorm"};
        Sit(cards);
        Picture(std::string(name) + "0");
        Play(name);
        Picture(std::string(name) + "1");
        } catch (const std::exception& e) { ADD_FAILURE() << e.what(); }
        EXPECT_THAT(Errors, IsEmpty());
        Errors.clear();
        std::printf("%s %s\n", name, Notes().c_str());
        Nav2Manager::Instance()->PopScreen();
        Frames(5);
    }
}

} // namespace
