/*
 * Starts a debug game against the computer and keeps it under a key of its own while it runs.
 * StartNew makes a fresh AiSaveGame, Resume loads the kept one and shortens its move list, and
 * both hand it to open, which saves it, hooks up the saving of later moves and brings up the
 * board. The save is deleted when the game ends.
 */
#include "devtools/console/DebugGames.h"

#include "board/BattleboardUIController.h"
#include "cards/CardDatabaseV2.h"
#include "cards/Deck.h"
#include "cards/XmlLoaders.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ZubRandom.h"
#include "gamecontrol/debug/StartAiApi.h"
#include "gamecontrol/GameStarter.h"
#include "gamecontrol/saves/AiDecks.h"
#include "gamecontrol/saves/SaveGameRepository.h"

#include <algorithm>

namespace quelt {

using namespace QueltServerCore;
using Repository = SaveGameRepository;

namespace {

void open(Nav2Screen& screen, const AiSaveGame& game) {
    // From now on this is the saved game: moves that were taken back are gone.
    Repository::DeleteGame(DebugGames::Key);
    Repository::SaveGame(DebugGames::Key, game);
    const auto forget = [] { Repository::DeleteGame(DebugGames::Key); };

    const LocalGame::Person me = GameStarter::LocalPlayer();
    const auto start = std::make_shared<StartAiApi>(
        game,
        AiGamePlayer{"Player", me.Avatar, me.Playmat, 30, std::make_shared<const DeckOptions>(game.P1Deck)},
        AiGamePlayer{"Ai", "Succubus", "good1", 30, std::make_shared<const DeckOptions>(game.P2Deck), true},
        [](const GameMovePtr& move) { Repository::SaveMove(DebugGames::Key, *move); },
        [forget](int, EndGameReason) { forget(); }, forget, true);
    start->Debug = true;
    BattleboardUIController::StartBoard(screen, start);
}

std::optional<AiSaveGame> saved() {
    try {
        return Repository::LoadGame(DebugGames::Key);
    } catch (const std::exception&) {
        // A save that cannot be read counts as none, so Resume starts a new game and leaves the
        // cause in the log.
        zub::ZubLogger::LogWarning(zub::MessageOf(std::current_exception()));
        zub::ZubLogger::LogWarning(zub::StackOf(std::current_exception()));
        return std::nullopt;
    }
}

} // namespace

void DebugGames::StartNew(Nav2Screen& screen) {
    OrvelXmlLoader loader;
    const DeckCardsRepository cards(std::make_shared<CardDatabaseV2>(loader), "", false);
    const AiDecks decks = AiDecks::Random(cards, 30, {});
    // Seed and decks are saved together, with no moves yet, so Resume can set up the same game
    // again.
    open(screen, {zub::ZubRandom().Seed,
                  decks.Player->Source().ToJson(),
                  decks.Computer->Source().ToJson(),
                  AiGameType::Random30,
                  {}});
}

void DebugGames::Resume(Nav2Screen& screen, int movesToTakeBack) {
    std::optional<AiSaveGame> game = saved();
    if (!game) return StartNew(screen);
    auto& moves = game->GameMoves.Moves;
    const auto count = static_cast<int>(moves.size());
    // Of 10 moves, taking back 3 leaves 7 and taking back 20 leaves 0; a negative number leaves
    // all 10.
    moves.resize(static_cast<std::size_t>(std::clamp(count - movesToTakeBack, 0, count)));
    open(screen, *game);
}

} // namespace quelt
