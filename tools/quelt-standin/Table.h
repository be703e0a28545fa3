#pragma once

#include "engine/Scenario.h"

#include <array>
#include <string>

namespace standin {

// One game as the rules see it. Players are 1 and 2 here, as they are for clients.
class Table {
public:
    struct Seat {
        std::string Name;
        std::string Deck; // JSON
    };

    // Deals. Games by turns pass by themselves.
    Table(int seed, bool isByTurns, const std::array<Seat, 2>& seats);

    // Throws a refusal, and leaves the game as it was, when the rules forbid the move or something else comes
    // of it than `outcome` says.
    void Play(const std::string& move, int player, const std::string& outcome);
    // Does what the computer player thinks best for whoever is next, and gives the move.
    std::string PlayForComputer();
    // When somebody gives up, or is out of time.
    void End(const QueltServerCore::GameMove& ending);

    // "nextplayer2" or "win1", as clients tell it with their moves.
    std::string Outcome() const;
    const QueltServerCore::GameState& State() const { return game_.State; }

private:
    QueltServerCore::GameContext game_;
};

const QueltServerCore::CardLibrary& Library();

// Both decks of a game to which nobody brings his own, as JSON.
std::array<std::string, 2> DealtDecks(const std::string& gameType);

} // namespace standin
