#pragma once

#include "client/OnlineGameType.h"

#include <nlohmann/json_fwd.hpp>
#include <string>

namespace quelt {

enum class GameTiming : int { RealTime, Async };
zub::EnumNames NamesOf(GameTiming);

// One online game as the game server describes it: everything that a client needs to rebuild it and to join
// its move channel. Players count from 1.
class OnlineGameItem {
public:
    // Reads the "game" of a game reply. Throws when the timing, the game's type or a starting deck is
    // missing; everything else may be.
    explicit OnlineGameItem(const nlohmann::ordered_json& game);
    // Reads a whole game reply, once decrypted: the game, its time-out and the address of its channel. Its
    // moves are the caller's to read.
    static OnlineGameItem OfReply(const nlohmann::ordered_json& reply);

    // The signed-in player's number. Whoever is not player 1 counts as player 2.
    int myIndex() const;

    int GameId = 0;
    GameTiming Timing = GameTiming::RealTime;
    OnlineGameType GameType = OnlineGameType::none;
    std::string P1;
    std::string P2;
    std::string P1Avatar;
    std::string P2Avatar;
    std::string P1Playmat;
    std::string P2Playmat;
    // Decks as JSON texts.
    std::string P1Deck;
    std::string P2Deck;
    // User ids in decimal.
    std::string P1Id;
    std::string P2Id;
    std::string ClientData;
    std::string EndReason;
    int WinnerIdx = 0;
    int CurrentPlayerIdx = 0;
    std::string Source;
    int Ago = 0;
    std::string MoveToken;
    std::string RowVersion;
    // The order of the last move that the server knows.
    int LastMoveOrder = 0;
    // Seconds for a turn.
    int TurnTimout = 0;
    // Seconds left for this turn, and for the whole game.
    float player1timeoutleft = 0;
    float player2timeoutleft = 0;
    float player1secondsleft = 0;
    float player2secondsleft = 0;
    // Of the game's random numbers.
    int Seed = 0;
    // Holds the player's token: never log it.
    std::string WebsocketGameUrl;
};

} // namespace quelt
