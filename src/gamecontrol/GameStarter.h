#pragma once

#include "gamecontrol/saves/LocalGame.h"
#include "platform/core/scene/Handle.h"

#include <functional>
#include <string>

namespace quelt {

class InfoPopupV2;

// Starts every game that is played on this device, new or saved, on the board.
struct GameStarter {
    using GameState = QueltServerCore::GameState;

    // As whom the player sits down.
    static LocalGame::Person LocalPlayer();

    // The computer's move, found on a thread of its own.
    static void RunAi(const GameState& state, platform::Component& host,
                      StartBattleboardDetails::MoveCallback onMove,
                      StartBattleboardDetails::ErrorCallback onError);

    // Without moves a new game, which takes the place of the saved one.
    static void StartAi(zub::ZubRandom rand, const LocalGame::Players& players, LocalGame::Moves moves,
                        AiGameType aiGameType);
    static void LoadSavedGame(const AiSaveGame& game);
    // Where a game was left, the player is asked whether to go on with it. `startNew` follows when there is
    // none or the player presses the button of that text: then the old one is forgotten. Escape decides
    // nothing.
    static void ResumeGameIfNeeded(const platform::Handle<InfoPopupV2>& popup,
                                   const std::string& startNewText, const std::function<void()>& startNew);

    static void StartCampaign(zub::ZubRandom rand, const LocalGame::Players& players, LocalGame::Moves moves,
                              LocalGame::SaveCallback save, LocalGame::EndCallback endGame,
                              const QueltServerCore::BoardSetup& boardSetup);
    // The same from a saved battle, which is saved on.
    static void LoadSavedCampaignGame(const AiSaveGame& game, LocalGame::Players players,
                                      LocalGame::SaveCallback save, LocalGame::EndCallback endGame,
                                      const QueltServerCore::BoardSetup& boardSetup);
};

} // namespace quelt
