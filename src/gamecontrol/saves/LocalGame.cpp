/*
 * Prepares local games for a board: state, moves still to show, startup and callbacks. A game
 * against the computer is stored twice, as seed, decks and moves, and as a snapshot that merely
 * shortens the way back. Resuming tries the snapshot first and otherwise replays from the deal;
 * either result is played through on a copy before a board gets it. New games are left unbegun,
 * and their startup deals once the board runs it.
 */
#include "gamecontrol/saves/LocalGame.h"

#include "cards/Deck.h"
#include "cards/ItemRepository.h"
#include "engine/effects/EffectContext.h"
#include "engine/Scenario.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "gamecontrol/saves/ReplayExtensions.h"
#include "gamecontrol/saves/SaveGameRepository.h"

#include <algorithm>

namespace quelt {

using namespace QueltServerCore;
using Repository = SaveGameRepository;
using Startup = ReplayExtensions::Startup;

namespace {

constexpr int startHealth = 30;

// Startup for a state that has already been dealt and played; dealing again would spoil it.
void leaveAsItIs(GameContext&) {}

// For boards: they tell the player what comes of it.
void refuse(GameContext&) {
    throw zub::InvalidOperationError(LocalGame::CannotGoOn);
}

// The players at the table, before anything is dealt.
GameContext unstarted(zub::ZubRandom rand, const LocalGame::Players& players, GameType type,
                      const CardLibrary& library) {
    // Asked by the computer player's thread, too: so it has a list of its own.
    const auto owned =
        std::make_shared<const ItemRepository::Items>(ItemRepository::GetItems(ItemRepository::FoilCategory));
    GameState state(rand, GameConfig::GetConfig(type, library.Loader), library.Repository,
                    [owned](const std::string& cardId) { return owned->contains(cardId); });
    return {std::move(state), players};
}

// The setup is copied into the function, which may run long after the caller's pointer has gone.
// Without one, StartGame2 gets null.
Startup startup(const CardLibrary& library, const BoardSetup* setup = nullptr) {
    return [database = library.Database, setup = setup ? std::optional(*setup) : std::nullopt](
               GameContext& game) { game.StartGame2(*database, setup ? &*setup : nullptr); };
}

// Plays all on a copy: what a board cannot show must come to light before it opens.
bool canBePlayed(const ReplayData& replay) {
    // Replay has failed already, so there is nothing to try.
    if (!replay.Error.empty()) return false;
    try {
        GameContext game(replay.State);
        for (const GameMovePtr& move : replay.Moves) {
            game = move->ProcessMove(game);
            // Replay clears the actions after each move as well, so both runs go through the same
            // steps.
            game.ClearActions();
        }
        return true;
    } catch (const std::exception&) {
        zub::ZubLogger::LogException(std::current_exception());
        return false;
    }
}

// Where a saved game goes on, from its snapshot; none when that is missing or of no use.
std::optional<ReplayData> fromSnapshot(GameContext game, const LocalGame::Moves& moves,
                                       const CardLibrary& library) {
    try {
        // MoveOrder is the number of moves the snapshot contains. With 12 saved moves, 10 leaves
        // the last two to replay, 12 leaves none, and 13 is refused because its last move was
        // never stored.
        const std::optional<StateSnapshot> snapshot = Repository::LoadSnapshot(Repository::AISnapshot);
        // A snapshot is written before its move. Where the move is missing, another one may be played now.
        if (!snapshot || snapshot->MoveOrder < 0 || snapshot->MoveOrder > static_cast<int>(moves.size()))
            return std::nullopt;
        // The game is started in its snapshot form first, then the saved values are laid over that
        // state.
        game.StartSnapshotGame(*library.Database, nullptr);
        StateSnapshotExtensions::FromSnapshot(game.State, *snapshot);
        // The state is already under way, so the startup passed here does nothing. Replay may
        // still play some of the remaining moves itself and leave fewer for the board.
        ReplayData replay =
            ReplayExtensions::Replay(GameContext(std::move(game.State)),
                                     {moves.begin() + snapshot->MoveOrder, moves.end()}, leaveAsItIs);
        return canBePlayed(replay) ? std::optional(std::move(replay)) : std::nullopt;
    } catch (const std::exception&) {
        // A snapshot that fails costs only time: the caller falls back to the full list of moves.
        zub::ZubLogger::LogException(std::current_exception());
        return std::nullopt;
    }
}

ReplayData fromTheStart(const GameContext& game, const LocalGame::Moves& moves, const Startup& startup) {
    ReplayData replay = ReplayExtensions::Replay(game, moves, startup);
    // `game` is still undealt, since Replay worked on a copy. After a failure the board gets that
    // state, no moves and the error, which detailsOf turns into a startup that throws.
    return canBePlayed(replay) ? replay : ReplayData{game.State, {}, ReplayExtensions::ReplayError};
}

// Skips a snapshot when the game is over, the state is not complete, or an effect waits in a queue
// other than the two for delayed end-of-turn effects. The older snapshot then stays, and resuming
// replays more moves from it.
bool isWorthASnapshot(const GameState& state) {
    return !state.GameEnded() && StateSnapshotExtensions::IsComplete(state) &&
           std::ranges::all_of(state.Effects(), [](const EffectContextPtr& effect) {
               return effect->Queue == EffectQueueEnum::DelayedEndOfTurnTrigger ||
                      effect->Queue == EffectQueueEnum::DelayedEndOfTurnEffect;
           });
}

void saveSnapshot(const GameState& state, int moveOrder) {
    try {
        Repository::SaveSnapshot(Repository::AISnapshot,
                                 StateSnapshotExtensions::ToSnapshot(state, moveOrder));
    } catch (const std::exception&) {
        zub::ZubLogger::LogException(std::current_exception()); // the moves tell the game, too
    }
}

// Saves each move of a game that has so many already.
LocalGame::SaveCallback saveMoves(std::size_t savedMoves) {
    // Shared, so that copies of the callback go on with one count.
    const auto count = std::make_shared<int>(static_cast<int>(savedMoves));
    return
        [count](GameMovePtr move, bool, const GameState& state, StartBattleboardDetails::Continuation onEnd) {
            // Counted before the snapshot, whose MoveOrder includes this move: a game resumed with
            // 12 moves writes 13 at its first new one.
            ++*count;
            if (isWorthASnapshot(state)) saveSnapshot(state, *count);
            // onEnd is passed on to the repository and not called here.
            Repository::SaveMove(Repository::VsAiAdress, *move, onEnd);
        };
}

// Assumes a game that is already begun, or one that failed. Callers with a new game must replace
// the startup afterwards, or nothing is dealt.
StartBattleboardDetails detailsOf(ReplayData replay, GameType type, const CardLibrary& library) {
    StartBattleboardDetails details(std::move(replay));
    details.gameType = type;
    details.startup = details.ReplayData.Error.empty() ? leaveAsItIs : refuse;
    details.CardDB = library.Database;
    details.AllowHints = true;
    return details;
}

} // namespace

// The order matters: StartAi saves the deck of seat 0 as P1Deck and that of seat 1 as P2Deck, and
// ResumeAi hands them back in the same order.
LocalGame::Players LocalGame::AgainstAi(const Person& person, DeckPtr deck, DeckPtr aiDeck) {
    return {
        GamePlayer({0, person.Name, person.Avatar, person.Playmat, std::move(deck), false, 0}, startHealth),
        GamePlayer({1, "Ai", "Succubus", "good1", std::move(aiDeck), true, 0}, startHealth)};
}

StartBattleboardDetails LocalGame::StartAi(zub::ZubRandom rand, const Players& players, Moves moves,
                                           AiGameType aiGameType, std::shared_ptr<IXmlLoader> loader) {
    const CardLibrary library(std::move(loader));
    const GameContext game = unstarted(rand, players, GameType::AI, library);
    std::optional<ReplayData> replay;
    // Without moves the game is new, and a snapshot still lying there belongs to another one.
    if (!moves.empty()) replay = fromSnapshot(game, moves, library);
    if (!replay) {
        zub::ZubLogger::LogWarning("Failed to load snapshot. Loading moves...");
        // Has to go before new moves are saved. The check in fromSnapshot compares only counts, so
        // a leftover from another game could pass it once this game has enough moves.
        Repository::DeleteGame(Repository::AISnapshot);
        replay = moves.empty() ? ReplayData{game.State, {}, ""} : fromTheStart(game, moves, startup(library));
    }

    StartBattleboardDetails details = detailsOf(std::move(*replay), GameType::AI, library);
    // `moves` is unchanged at this point, so empty still means a new game, and not a replay that
    // failed.
    if (moves.empty()) {
        const auto deckOf = [&](std::size_t seat) { return players[seat].DeckOptions()->Source().ToJson(); };
        // Seed and decks are written before the first move, since ResumeAi needs them to deal the
        // same game again. This takes the place of the older record.
        Repository::SaveGame(Repository::VsAiAdress, {rand.Seed, deckOf(0), deckOf(1), aiGameType, {}});
        details.startup = startup(library);
    }
    // Counting starts at the saved moves, not at those left for the board to show.
    details.SaveGameAction = saveMoves(moves.size());
    details.EndGameAction = [](int, EndGameReason) { ForgetAiGame(); };
    details.AllowDeckView = aiGameType == AiGameType::Constructed || aiGameType == AiGameType::GloamDraft;
    return details;
}

StartBattleboardDetails LocalGame::ResumeAi(const AiSaveGame& game, const Person& person,
                                            std::shared_ptr<IXmlLoader> loader) {
    const Players players = AgainstAi(person, std::make_shared<const DeckOptions>(game.P1Deck),
                                      std::make_shared<const DeckOptions>(game.P2Deck));
    // A record without moves makes StartAi begin anew, with the same seed and decks.
    return StartAi(zub::ZubRandom(game.Seed), players, game.GameMoves.Moves, game.AiGameType,
                   std::move(loader));
}

// Leaves the save and end callbacks to the caller. It uses no snapshot, so a long game is replayed
// from the deal.
StartBattleboardDetails LocalGame::After(Moves moves, zub::ZubRandom rand, const Players& players,
                                         GameType type, const CardLibrary& library,
                                         const BoardSetup* boardSetup) {
    GameContext game = unstarted(rand, players, type, library);
    // Done before the replay, so that a new game and a replayed one start from the same board.
    if (boardSetup) game.SetBoardUp(boardSetup);
    const Startup begin = startup(library, boardSetup);
    if (!moves.empty()) return detailsOf(fromTheStart(game, moves, begin), type, library);
    StartBattleboardDetails details = detailsOf({game.State, {}, ""}, type, library);
    details.startup = begin;
    return details;
}

StartBattleboardDetails LocalGame::StartUnsaved(zub::ZubRandom rand, const Players& players,
                                                std::shared_ptr<IXmlLoader> loader) {
    StartBattleboardDetails details = After({}, rand, players, GameType::AI, CardLibrary(std::move(loader)));
    // Nothing is stored, but onEnd must still be called, as it is what tells the board to
    // continue.
    details.SaveGameAction = [](const GameMovePtr&, bool, const GameState&,
                                const StartBattleboardDetails::Continuation& onEnd) { onEnd(); };
    details.EndGameAction = [](int, EndGameReason) {};
    return details;
}

std::optional<AiSaveGame> LocalGame::SavedAiGame() {
    try {
        return Repository::LoadGame(Repository::VsAiAdress);
    } catch (const std::exception&) {
        zub::ZubLogger::LogWarning(zub::MessageOf(std::current_exception()));
        zub::ZubLogger::LogWarning(zub::StackOf(std::current_exception()));
        // The damaged record is not deleted here; to the caller it looks as if no game had been
        // left.
        return std::nullopt;
    }
}

void LocalGame::ForgetAiGame() {
    // Snapshot first: if the second deletion fails, the moves that remain still tell the whole
    // game.
    Repository::DeleteGame(Repository::AISnapshot);
    Repository::DeleteGame(Repository::VsAiAdress);
}

StartBattleboardDetails LocalGame::StartCampaign(zub::ZubRandom rand, const Players& players, Moves moves,
                                                 SaveCallback save, EndCallback endGame,
                                                 const BoardSetup& boardSetup,
                                                 std::shared_ptr<IXmlLoader> loader) {
    StartBattleboardDetails details = After(std::move(moves), rand, players, GameType::Campaign,
                                            CardLibrary(std::move(loader)), &boardSetup);
    details.SaveGameAction = std::move(save);
    details.EndGameAction = std::move(endGame);
    // Which cards he has been given.
    details.AllowDeckView = true;
    details.EndsWithBoard = true;
    return details;
}

} // namespace quelt
