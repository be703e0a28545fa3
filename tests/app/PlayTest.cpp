// From the first start into a game against the computer, by mouse.
#include "app/Components.h"
#include "board/Battleboard.h"
#include "client/QueltPlayerPrefs.h"
#include "gamecontrol/saves/LocalGame.h"
#include "shell/nav/Nav2Manager.h"
#include "support/ScreenFixture.h"

#include <chrono>
#include <gmock/gmock.h>
#include <thread>

using namespace platform;
using namespace quelt;

namespace {

class PlayTest : public ScreenFixture {
protected:
    PlayTest() {
        RegisterComponents();
        QueltPlayerPrefs::IsFirstTime.SetValue(false);
        LocalGame::ForgetAiGame();
        Open("Start");
        Wait("LobbyScreen");
    }

    void Wait(const std::string& scene) {
        const auto isThere = [&scene] {
            return Nav2Manager::Instance() && Nav2Manager::Instance()->TopItem().Name == scene &&
                   Nav2Manager::Instance()->TopItem().Scene;
        };
        for (int i = 0; i < 400 && !isThere(); ++i) Frames(1, 0.02);
        ASSERT_TRUE(isThere()) << scene;
        Frames(scene == "PlayScreen" ? 1 : 10, 0.05);
    }
    Battleboard& Board() { return *platform::Find<Battleboard>(); }
    // Until the player is asked something.
    bool WaitForQuestion(double seconds = 60) {
        for (double t = 0; t < seconds; t += 0.05) {
            Frames(1, 0.05);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            if (Board().Answers.IsOpen()) return true;
        }
        return false;
    }
};

TEST_F(PlayTest, AGameAgainstTheComputerBeginsWithTheMulliganAndGoesOnAfterAPass) {
    Click("Computer");
    Wait("VSAITest");
    Click("Random");
    Wait("PlayScreen");
    ASSERT_TRUE(WaitForQuestion());
    EXPECT_FALSE(Board().Answers.AllowsPass());
    Frames(20, 0.05);
    Click("Targets/Buttons/Done");
    ASSERT_TRUE(WaitForQuestion());
    EXPECT_TRUE(Board().Answers.AllowsPass());
    Frames(30, 0.05);
    Click("Pass");
    Frames(3, 0.05);
    EXPECT_FALSE(Board().Answers.IsOpen());
    EXPECT_TRUE(WaitForQuestion());
}

} // namespace
