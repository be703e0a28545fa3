// From the first start into a game against the computer, by mouse.
#include "app/Components.h"
#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BattleboardListCardsManager.h"
#include "board/cards/BoardTable.h"
#include "board/ViewCard.h"
#include "gamecontrol/saves/LocalGame.h"
#include "gamecontrol/VsAiScreenController.h"
#include "platform/core/Pump.h"
#include "platform/core/scene/Transform.h"
#include "platform/ui/Button.h"
#include "platform/world/Camera.h"
#include "shell/nav/Nav2Manager.h"
#include "support/ScreenFixture.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

#include <chrono>
#include <gmock/gmock.h>
#include <iostream>
#include <thread>

using namespace platform;
using namespace quelt;

namespace {

class PlayTest : public ScreenFixture {
protected:
    PlayTest() {
        RegisterComponents();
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
    std::vector<Handle<Object>> Cards(const std::string& zone) { return Board().table->Zone(zone)->elements(); }
    Vector2 PixelOf(const Handle<Object>& card) {
        return Camera::Main()->ToScreen(card->Place().Position()).Flat();
    }
    void PrintBoard() {
        const auto& state = Board().State();
        std::cerr << "PHASE " << zub::ToText(state.Phase().Name()) << " initiative " << state.InitiativePlayerId()
                  << " prompts " << state.ResolvingTriggers() << "\n";
    }
    void Picture(const std::string& name) { Save("/tmp/lobby/" + name + ".png"); }
};

TEST_F(PlayTest, AGameAgainstTheComputer) {
    Click("Computer");
    Wait("VSAITest");
    platform::Find<VsAiScreenController>()->RandomPlayClick(30);
    Wait("PlayScreen");
    ASSERT_TRUE(WaitForQuestion());
    Frames(60, 0.05);
    Picture("mulligan");
    Click(PixelOf(Cards("Player.Hand")[1]));
    Frames(20, 0.05);
    Picture("mulligan2");
    Click("Targets/Buttons/Done");
    for (int i = 0; i < 12; ++i) {
        ASSERT_TRUE(WaitForQuestion());
        Frames(60, 0.05);
        Picture("step" + std::to_string(i));
        PrintBoard();
        if (Board().Answers.AllowsPass()) {
            if (i % 2 == 0) {
                Frames(30, 0.05);
                const auto hand = Cards("Player.Hand");
                for (const auto& card : hand)
                    if (card->Get<ViewCard>()->ActionCard) {
                        Click(PixelOf(card));
                        Frames(30, 0.05);
                        Picture("open" + std::to_string(i));
                        Click("Use1");
                        break;
                    }
            } else {
                Click("Pass");
            }
        } else {
            Click("Targets/Buttons/Done");
        }
        Frames(3, 0.05);
    }
}

} // namespace
