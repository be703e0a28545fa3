#include "support/ScreenFixture.h"

using namespace platform;

using Kit = ScreenFixture;

TEST_F(Kit, Opens) {
    Open("Kit");
    Frames(3);
    Save("/tmp/ui/kit.png");
    EXPECT_TRUE(Errors.empty()) << testing::PrintToString(Errors);
}
