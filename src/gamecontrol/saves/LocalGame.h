#pragma once

#include "board/StartBattleboardDetails.h"
#include "engine/GameConfig.h"
#include "engine/GamePlayer.h"
#include "foundation/ZubRandom.h"
#include "gamecontrol/saves/AiSaveGame.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QueltServerCore {
class DeckOptions;
class IXmlLoader;
struct CardLibrary;
} // namespace QueltServerCore

namespace quelt {

// Games on this device as a board gets them: new ones, and saved ones that go on at the very move. All is
// ready but the board itself and the opponent's input.
struct LocalGame {
    using Players = std::vector<QueltServerCore::GamePlayer>;
    using Moves = std::vector<QueltServerCore::GameMovePtr>;
    using DeckPtr = std::shared_ptr<const QueltServerCore::DeckOptions>;
    using SaveCallback = decltype(StartBattleboardDetails::SaveGameAction);
    using EndCallback = decltype(StartBattleboardDetails::EndGameAction);

    // What players read of a saved game that can't go on.
    static constexpr const char* CannotGoOn = "The saved game cannot be played through";

    // Who sits at the device, as others see it.
    struct Person {
        std::string Name = "Player", Avatar = "MurderousNecromancer", Playmat = "good1";
    };

    // The person and the computer, with 30 health each.
    static Players AgainstAi(const Person& person, DeckPtr deck, DeckPtr aiDeck);

    // Begins a game against the computer and saves it from now on; or, when there are moves, goes on with the
    // saved one to which they belong, from its latest state that a snapshot holds. A game that can't be
    // played through any more comes back with an error and without moves; its startup throws, and it stays
    // saved.
    static StartBattleboardDetails StartAi(zub::ZubRandom rand, const Players& players, Moves moves,
                                           AiGameType aiGameType,
                                           std::shared_ptr<QueltServerCore::IXmlLoader> loader);
    static StartBattleboardDetails ResumeAi(const AiSaveGame& game, const Person& person,
                                            std::shared_ptr<QueltServerCore::IXmlLoader> loader);

    // A game against the computer that is gone with its board.
    static StartBattleboardDetails StartUnsaved(zub::ZubRandom rand, const Players& players,
                                                std::shared_ptr<QueltServerCore::IXmlLoader> loader);

    // The game against the computer that was left; none, with warnings, when it is damaged.
    static std::optional<AiSaveGame> SavedAiGame();
    static void ForgetAiGame();

    // Any game after these moves, for whoever stores or sends them himself. One that can't be played through
    // comes back as with StartAi.
    static StartBattleboardDetails After(Moves moves, zub::ZubRandom rand, const Players& players,
                                         QueltServerCore::GameType type,
                                         const QueltServerCore::CardLibrary& library,
                                         const QueltServerCore::BoardSetup* boardSetup = nullptr);

    // A battle of a campaign. Who starts it saves it.
    static StartBattleboardDetails StartCampaign(zub::ZubRandom rand, const Players& players, Moves moves,
                                                 SaveCallback save, EndCallback endGame,
                                                 const QueltServerCore::BoardSetup& boardSetup,
                                                 std::shared_ptr<QueltServerCore::IXmlLoader> loader);
};

} // namespace quelt
