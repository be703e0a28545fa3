// From the lobby into games against the computer, by mouse.
#include "GameFixture.h"

using namespace platform;
using namespace quelt;

namespace {

class PlayTest : public GameFixture {};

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

} // namespace
