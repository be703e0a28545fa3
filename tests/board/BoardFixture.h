#pragma once

#include "board/Battleboard.h"
#include "board/BoardComponents.h"
#include "board/cards/BoardTable.h"
#include "board/RecordedGame.h"
#include "board/ViewCard.h"
#include "cards/XmlLoaders.h"
#include "client/ClientComponents.h"
#include "devtools/DevtoolsComponents.h"
#include "net/NetComponents.h"
#include "online/OnlineComponents.h"
#include "platform/core/Folders.h"
#include "platform/core/TextResources.h"
#include "platform/sound/SoundSource.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/ShellComponents.h"
#include "support/ScreenFixture.h"
#include "uikit/anim/AnimComponents.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/cards/CardComponents.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/input/InputComponents.h"

#include <chrono>
#include <thread>

// The card data of all games in one test program.
inline std::shared_ptr<QueltServerCore::CardLibrary> Library() {
    static const auto library =
        std::make_shared<QueltServerCore::CardLibrary>(std::make_shared<QueltServerCore::OrvelXmlLoader>());
    return library;
}

// The board as players open it, with written games on it.
class BoardFixture : public ScreenFixture {
protected:
    // What folders hold instead of the game's own texts goes before these.
    explicit BoardFixture(const std::vector<std::string>& ownFolders = {}) {
        platform::RegisterSound();
        quelt::RegisterClientComponents();
        quelt::RegisterAnimComponents();
        quelt::RegisterCardComponents();
        quelt::RegisterInputComponents();
        quelt::RegisterShellComponents();
        quelt::RegisterNetComponents();
        quelt::RegisterBoard();
        quelt::RegisterOnlineComponents();
        quelt::RegisterDevtools();
        std::vector<std::filesystem::path> folders = platform::Folders::Resources();
        for (const std::string& own : ownFolders) folders.emplace(folders.begin(), own);
        folders.emplace_back(QUELT_SOURCE_DIR "/tests/board/resources");
        texts_ = std::make_unique<platform::TextResources>(folders);
        Loop.Scenes().SetTexts(*texts_);
        IsWatched = false;
        Open("FirstScreen");
    }

    // Opens the board and waits until it shows the game that is begun on it.
    void OpenBoard(const std::function<void()>& begin) {
        quelt::Nav2Manager::Instance()->PushLevel("PlayScreen", [&](quelt::Nav2Screen&) {
            Board = platform::Find<quelt::Battleboard>();
            begin();
        });
        // Its pictures are read in the background, in real time.
        for (int i = 0; i < 20000 && !(Board && Board->GameDetails()); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame(1 / 60.);
        }
    }
    // A written game, seen from one of the two seats. So many moves are over when the board opens.
    void Begin(const QueltServerCore::Scenario& scenario, int seat = 0, int firstMove = 0) {
        OpenBoard([&] {
            Game = platform::Find<quelt::RecordedGame>();
            Game->pauseSeconds = 0;
            Game->localPlayerId = seat;
            Game->firstMove = firstMove;
            Game->Play(scenario, Library());
        });
    }
    bool IsIdle() const { return !Board->Queue().AnimController().IsAnimating(); }

    platform::Handle<quelt::RecordedGame> Game;
    platform::Handle<quelt::Battleboard> Board;

private:
    std::unique_ptr<platform::TextResources> texts_;
};
