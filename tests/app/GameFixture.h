#pragma once

#include "app/Components.h"
#include "board/Battleboard.h"
#include "board/cards/BoardTable.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "client/QueltPlayerPrefs.h"
#include "engine/IGameController.h"
#include "gamecontrol/saves/LocalGame.h"
#include "platform/core/scene/Transform.h"
#include "platform/world/Camera.h"
#include "shell/nav/Nav2Manager.h"
#include "support/PumpUntil.h"
#include "support/ScreenFixture.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <chrono>
#include <gmock/gmock.h>
#include <iostream>
#include <thread>

// The whole game, from its first scene, used like a player.
class GameFixture : public ScreenFixture {
protected:
    using Card = platform::Handle<platform::Object>;

    GameFixture() {
        quelt::RegisterComponents();
        quelt::QueltPlayerPrefs::IsFirstTime.SetValue(false);
        quelt::LocalGame::ForgetAiGame();
        Open("Start");
        Wait("LobbyScreen");
    }

    void Wait(const std::string& scene) {
        const auto isThere = [&scene] {
            const auto manager = quelt::Nav2Manager::Instance();
            return manager && manager->TopItem().Name == scene && manager->TopItem().Scene;
        };
        ASSERT_TRUE(Until(isThere)) << scene;
        Frames(scene == "PlayScreen" ? 1 : 10, 0.05);
    }
    // Plays on until something has happened that others have a part in; the server answers in real time.
    template <class Condition>
    bool Until(Condition condition, double seconds = 30) {
        return RepeatUntil(
            condition, [this] { Frames(1, 0.02); }, seconds);
    }
    // Frames with a moment of real time in each, in which pictures are read and servers answer.
    void Rest(int frames) {
        for (int i = 0; i < frames; ++i) {
            Frames(1, 0.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    void PlayTheComputer(const char* kind = "Random") {
        Click("Computer");
        Wait("VSAITest");
        Click(kind);
        Wait("PlayScreen");
        ASSERT_TRUE(WaitForQuestion());
    }

    quelt::Battleboard& Board() { return *platform::Find<quelt::Battleboard>(); }
    // Until the player is asked something. False when the game has ended, or nothing comes.
    bool WaitForQuestion(double seconds = 120) {
        for (double t = 0; t < seconds; t += 0.05) {
            Frames(1, 0.05);
            if (Board().Answers.IsOpen()) {
                Frames(8, 0.05);
                return true;
            }
            if (Board().GameDetails() && Board().State().GameEnded()) return false;
            // The computer player thinks in real time.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }

    const std::vector<Card>& Cards(const std::string& zone) { return Board().table->Zone(zone)->elements(); }
    Card FindCard(const std::string& zone, const std::string& stringId) {
        for (const Card& card : Cards(zone))
            if (const auto* data = card->Need<quelt::ViewCard>().Card(); data && data->StringId == stringId)
                return card;
        return {};
    }
    static platform::Vector2 PixelOf(const Card& thing) {
        return platform::Camera::Main()->ToScreen(thing->Place().Position()).Flat();
    }
};
