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
    std::fprintf(stderr, "=== click\n");
    Click(PixelOf(Board->table->Zone("Player.Hand")->elements()[1])); Rest();
    std::fprintf(stderr, "=== end\n");
    Picture("mulligan1");
    EXPECT_THAT(Errors, IsEmpty());
}

TEST_F(DecisionTest, Pictures) {
    Cards cards;
    cards.InPlay = {"hunting_raptors", "muse", "forest_troll"};
    cards.TheirInPlay = {"gorm", "shadow_imp", "standard_bearer"};
    cards.Discard = {"soul_hunter", "plague", "restless_knight", "keeper_of_secrets"};
    cards.TheirDiscard = {"gorm"};
    const auto sit = [&](const char* name) {
        if (Board) { Nav2Manager::Instance()->PopScreen(); Frames(5); }
        cards.Hand = {name, "wolf_companion", "plentiful_dead", "keeper_of_secrets"};
        Sit(cards);
        std::fprintf(stderr, "=== %s\n", name);
    };
    const auto shot = [&](const char* name) { Picture(name); };
    try {
    sit("plague"); Play("plague"); shot("a_choice");
    ClickOn("A2"); shot("a_choice_after"); std::fprintf(stderr, "NOTES %s\n", Notes().c_str());
    sit("soul_hunter"); Play("soul_hunter"); shot("b_order"); std::fprintf(stderr, "NOTES %s\n", Notes().c_str());
    sit("lightning_storm"); Play("lightning_storm"); 
    Drag(PixelOf(Of("lightning_storm")), PixelOf(Of("shadow_imp"))); Rest(); shot("c_storm1");
    ClickCard("gorm"); shot("c_storm2"); ClickOn("Pair/Plus"); ClickOn("Pair/Plus"); shot("c_storm3");
    sit("rain_of_fire"); Play("rain_of_fire"); ClickCard("gorm"); shot("d_rain1"); ClickCard("shadow_imp"); ClickCard("standard_bearer"); shot("d_rain2");
    sit("forced_exile"); Play("forced_exile"); ClickCard("gorm"); shot("e_exile"); ClickOn("Targets/Buttons/Done"); std::fprintf(stderr, "NOTES %s\n", Notes().c_str());
    sit("arm"); ClickCard("hunting_raptors"); shot("f_card"); ClickOn("Use1"); shot("f_attack1"); ClickCard("forest_troll"); shot("f_attack2");
    ClickOn("Go"); std::fprintf(stderr, "NOTES %s\n", Notes().c_str()); UntilAsked(); shot("f_attack3");
    sit("arm"); ClickCard("muse"); shot("g_powers"); ClickOn("Power1"); std::fprintf(stderr, "NOTES %s\n", Notes().c_str()); shot("g_powers2");
    sit("arm"); ClickCard("restless_knight"); shot("h_pile"); ClickCard("restless_knight"); shot("h_pile2");
    sit("arm"); PointAt("Pass"); PressDown(); Frames(20, 0.05); shot("i_pass"); PointAt("EndTurnToo"); LetGo(); Rest(); std::fprintf(stderr, "NOTES %s\n", Notes().c_str());
    sit("angel_of_death"); Play("angel_of_death"); shot("j_death");
    } catch (const std::exception& e) { ADD_FAILURE() << e.what(); }
    EXPECT_THAT(Errors, IsEmpty());
}

} // namespace
