#pragma once

#include "engine/GameContext.h"
#include "engine/GameMove.h"

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class CardRepository;
class ICardDatabaseV2;
class IXmlLoader;

// The card data that games need: made once, then shared by any number of games and threads.
struct CardLibrary {
    explicit CardLibrary(std::shared_ptr<IXmlLoader> loader);

    std::shared_ptr<IXmlLoader> Loader;
    std::shared_ptr<ICardDatabaseV2> Database;
    std::shared_ptr<CardRepository> Repository;
};

// A game written down: how it starts and the moves made in it. Played again it gives the same states. Serves
// bug hunting, tests and the comparison of builds.
struct Scenario {
    struct Player {
        std::string Name;
        bool First = false, IsAi = false;
        int Health = 30;
        std::shared_ptr<const QueltServerCore::DeckOptions> Deck;
        std::string Avatar, Playmat; // for boards
    };
    // How the game begins, by the name of the operation.
    enum class Begin : int { StartGame2, StartGame, StartSnapshotGame };

    int Seed = 0;
    QueltServerCore::GameType GameType = QueltServerCore::GameType::Realtime;
    std::vector<Player> Players;
    std::optional<BoardSetup> Board;
    Begin Start = Begin::StartGame2;
    std::optional<std::string> Snapshot; // JSON, applied after the start
    std::vector<GameMovePtr> Moves;      // with a SenderIdx where the move's validity is to be asked

    // Throws a FormatError that says what is wrong.
    static Scenario FromJson(std::string_view json);
    std::string ToJson() const;

    GameContext Begun(const CardLibrary& library, bool recordsActions = true) const;
    // The same in two steps: who plays, then the deal and the first turn.
    GameContext Prepared(const CardLibrary& library) const;
    void BeginIn(GameContext& context, const CardLibrary& library) const;
};

zub::EnumNames NamesOf(Scenario::Begin);

// Plays a move and tells what came of it, one object a move: "valid" when the move names its sender, "error"
// when it failed and changed nothing, then the game as DescribeGame tells it.
nlohmann::ordered_json PlayAndDescribe(GameContext& game, const GameMove& move);
// The state, the lines of the battle log from the given one on, and the view actions.
nlohmann::ordered_json DescribeGame(const GameContext& game, std::size_t firstLogLine);

// What a game looks like, for people and for comparing: everything that the rules can tell apart.
nlohmann::ordered_json DescribeState(const GameState& state);
// What the game waits for.
nlohmann::ordered_json DescribePrompts(const GameState& state);
// The view actions that the context has recorded, each with its kind and fields.
nlohmann::ordered_json DescribeActions(const GameContext& context);
// The lines of the battle log from the given one on.
nlohmann::ordered_json DescribeLog(const GameState& state, std::size_t first);

} // namespace QueltServerCore
