// From the lobby into games against the computer, by mouse.
#include "GameFixture.h"

using namespace platform;
using namespace quelt;

namespace {

class PlayTest : public GameFixture {
protected:
    void Look(const std::string& name) { Frames(60, 0.05); Save("/tmp/lobby/p_" + name + ".png"); }
};

TEST_F(PlayTest, AGameAgainstTheComputerBeginsWithTheMulliganAndGoesOnAfterAPass) {
    PlayTheComputer();
    EXPECT_FALSE(Board().Answers.IsPhase());
    Frames(20, 0.05);
    Click("MulliganDone");
    ASSERT_TRUE(WaitForQuestion());
    EXPECT_TRUE(Board().Answers.IsPhase());
    Frames(30, 0.05);
    Click("Pass");
    Frames(3, 0.05);
    EXPECT_FALSE(Board().Answers.IsOpen());
    EXPECT_TRUE(WaitForQuestion());
}

TEST_F(PlayTest, ConcedingIsADefeatAndLeadsBackToTheGames) {
    PlayTheComputer("Beginner");
    Click("MenuButton");
    Frames(20, 0.05);
    Click("Concede");
    Frames(20, 0.05);
    Click("ConfirmPopup/Box/Buttons/Ok");
    Frames(200, 0.05);
    Look("conceded");
    EXPECT_FALSE(LocalGame::SavedAiGame().has_value());
    Click("Defeat/Box/Exit");
    Wait("VSAITest");
}

TEST_F(PlayTest, Whole) {
    PlayTheComputer("Beginner");
    Look("start");
    int n = 0;
    while (n < 150) {
        if (Board().Answers.IsPhase()) {
            for (const Card& card : std::vector<Card>(Cards("Player.Hand"))) {
                if (!Board().Answers.IsPhase()) break;
                Drag(PixelOf(card), {640, 300});
                Frames(20, 0.05);
                WaitForQuestion(20);
            }
            if (n % 10 == 0) Look(std::to_string(n));
            if (Board().Answers.IsPhase()) { Click({640, 270}); Frames(10, 0.05); Click("Pass"); }
        } else {
            const auto press = [&](const char* button) {
                try { Click(button); Frames(10, 0.05); } catch (const std::exception&) {}
            };
            const auto isAsked = [&] { return Board().Answers.IsOpen() && !Board().Answers.IsPhase(); };
            press("Targets/Buttons/Done"); press("MulliganDone");
            if (isAsked()) Click(platform::Camera::Main()->ToScreen(Board().oppPlayer->Owner().Place().Position()).Flat()), press("Targets/Buttons/Done");
            for (const char* zone : {"Opp.InPlay", "Player.InPlay", "Player.Hand"})
                for (const Card& card : std::vector<Card>(Cards(zone)))
                    if (isAsked()) Click(PixelOf(card)), Frames(5, 0.05), press("Targets/Buttons/Done"), press("Damage/Done");
            if (isAsked()) { Look("ask" + std::to_string(n)); press("Targets/Buttons/Cancel"); press("CancelChoice"); }
        }
        ++n;
        if (!WaitForQuestion()) break;
    }
    std::cerr << "ENDED after " << n << "\n";
    Look("end");
    Frames(200, 0.05);
    Look("end2");
}

} // namespace
