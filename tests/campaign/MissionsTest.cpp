// The way through a campaign, with a screen and battles that only take notes.
#include "campaign/missions/TutorialCampaignController.h"

#include "ai/SimulatedGame.h"
#include "campaign/missions/CampaignSynchronizator.h"
#include "cards/XmlLoaders.h"
#include "foundation/Prefs.h"
#include "support/SceneFixture.h"

#include <fmt/core.h>
#include <gmock/gmock.h>

using namespace quelt;
using namespace QueltCampaignCore;
using testing::ElementsAre;

namespace {

constexpr const char* id = "HardCampaign";
constexpr const char* twoMissions = R"(
local own = multiply(30, deck("imp"))
function initCampaign() return own end
function stepsCount() return 2 end
function nextStep(level)
    if level > 2 then return won() end
    return encounter{
        name = level .. ":Mission", image = "i", writeup = "", narration = "", complete_note = "Note " .. level,
        cardUpgrade = level == 1 and "drake" or "", tip = "", ai_name = "Foe", ai_avatar = "", ai_playmat = "",
        ai_health = 20, player_deck = {own}, ai_deck = shuffle(deck("a", "b", "c", "d", "e", "f", "g", "h")),
    }
end
)";

class Screen : public ITutorialCampaignPrebattleView, public platform::HandleTarget {
public:
    std::vector<std::string> Shown;
    Action Begin, Prev, Next, Then;
    Infos Missions;

    void ShowLoss() override { Shown.push_back("loss"); }
    void ShowWin(Action onOpen, std::string story) override {
        Shown.push_back("won: " + story);
        Then = onOpen;
    }
    void ShowMission(const Infos& infos, Action startBattle, Action prev, Action next) override {
        Shown.push_back(fmt::format("mission {}", infos[1]->Level));
        Missions = infos;
        Begin = startBattle, Prev = prev, Next = next;
    }
    void ShowPopup(std::string text) override { Shown.push_back(text); }
    void UpgradeCard(std::string cardId, Action callback) override {
        Shown.push_back("card " + cardId);
        Then = callback;
    }
    void ShowNextMission(Action onClick, std::string, std::string headerText, std::string popupText,
                         std::string, int missionNumber) override {
        Shown.push_back(fmt::format("{} {}: {}", headerText, missionNumber, popupText));
        Then = onClick;
    }
    void PushBattleBoard(Action start) override { start(); }
    void SyncCampaign() override { Shown.push_back("sync"); }
};

class MissionsTest : public SceneFixture {
protected:
    MissionsTest() { CampaignStorage().DeleteSave(id); }

    // What the player sees from when he comes to the screen to its next message.
    std::vector<std::string> Visit() {
        return Visit(id, std::make_shared<CampaignScript>(twoMissions),
                     [this](const CampaignBattle& battle, LocalGame::EndCallback onEnd) {
                         Battles.push_back(battle.Game.P2Deck + std::to_string(battle.Game.Seed));
                         EndBattle = std::move(onEnd);
                     });
    }
    std::vector<std::string> Visit(const std::string& campaign, std::shared_ptr<CampaignScript> script,
                                   TutorialCampaignController::StartBattle startBattle) {
        View = std::make_unique<Screen>();
        std::make_shared<TutorialCampaignController>(std::move(script), std::make_shared<CampaignStorage>(),
                                                     campaign, std::move(startBattle))
            ->SetupPreBattleView(*View);
        return View->Shown;
    }
    void Fight(int winner) {
        View->Begin();
        View.reset(); // the board has taken its place
        EndBattle(winner, QueltServerCore::EndGameReason::ZeroHealth);
    }

    std::unique_ptr<Screen> View;
    std::vector<std::string> Battles;
    LocalGame::EndCallback EndBattle;
};

} // namespace

TEST_F(MissionsTest, FromTheFirstDefeatToTheLastVictory) {
    EXPECT_THAT(Visit(), ElementsAre("mission 1"));
    EXPECT_FALSE(View->Prev);
    EXPECT_FALSE(View->Missions[0]);
    EXPECT_TRUE(View->Missions[2]->IsLocked);
    Fight(1);
    EXPECT_THAT(Visit(), ElementsAre("loss"));
    EXPECT_THAT(Visit(), ElementsAre("mission 1"));
    Fight(0);
    EXPECT_THAT(Visit(), ElementsAre("sync", "card drake"));
    View->Then();
    EXPECT_THAT(Visit(), ElementsAre("Mission completed 1: Note 1"));
    View->Then();
    EXPECT_EQ(View->Shown.back(), "mission 2");
    EXPECT_FALSE(View->Next);
    Fight(0);
    EXPECT_THAT(Visit(), ElementsAre("won: Note 2"));
    const auto onOpen = View->Then;
    View.reset(); // the last page has taken its place
    onOpen();
    EXPECT_THAT(Visit(), ElementsAre("mission 2"));

    EXPECT_TRUE(CampaignStorage::WonToTheEnd(id).Value());
    View->Prev();
    EXPECT_EQ(View->Shown.back(), "mission 1");
    EXPECT_TRUE(CampaignStorage::WonToTheEnd(id).Value());
}

TEST_F(MissionsTest, ABattleThatWasCutOffDealsTheSameCards) {
    Visit();
    View->Begin();
    CampaignScript::RandomSeed = 5; // somebody has opened another campaign meanwhile
    EXPECT_THAT(Visit(), ElementsAre("mission 1"));
    View->Begin();
    EXPECT_EQ(Battles[0], Battles[1]);
    EndBattle(1, QueltServerCore::EndGameReason::ZeroHealth);
    Visit();
    Visit();
    View->Begin();
    EXPECT_NE(Battles[1], Battles[2]);
}

TEST_F(MissionsTest, ACampaignThatCannotBeReadIsKept) {
    zub::PrefString saved(id, true), kept(std::string(id) + "Unreadable", true);
    saved.SetStringValue("{\"Phase\":");
    EXPECT_THAT(Visit(), ElementsAre("mission 1"));
    EXPECT_EQ(kept.StringValue(), "{\"Phase\":");
    EXPECT_FALSE(CampaignStorage().Load(id).IsException());
}

TEST_F(MissionsTest, TheComputerGetsToTheEndOfBothCampaigns) {
    using namespace QueltServerCore;
    const CardLibrary library(std::make_shared<OrvelXmlLoader>());
    for (const char* campaign : CampaignSynchronizator::Campaigns) {
        CampaignStorage().DeleteSave(campaign);
        const auto script = std::make_shared<CampaignScript>(CampaignScript::Of(campaign, *library.Loader));
        const auto fight = [&](const CampaignBattle& battle, const LocalGame::EndCallback& onEnd) {
            SimulatedGame game(battle.AsScenario(), library);
            game.Play();
            EXPECT_FALSE(game.Failure());
            onEnd(game.State().WinnerId(), game.State().EndGameReason());
        };
        int visits = 0;
        while (!Visit(campaign, script, fight).back().starts_with("won: ") && ++visits < 1000)
            (View->Begin ? View->Begin : View->Then ? View->Then : [] {})();
        EXPECT_LT(visits, 1000) << campaign;
        EXPECT_EQ(CampaignStorage().Load(campaign).Value().MaxLevel, script->StepsCount());
        EXPECT_TRUE(CampaignStorage::WonToTheEnd(campaign).Value());
    }
}
