/*
 * Opens the board for local and online games, and starts a default game on a board that is already
 * open. The two push functions hand the navigation manager a callback that finds the board
 * components in the level and starts the game. DefaultStartBoard skips the navigation and builds
 * its own decks, game details and computer opponent.
 */
#include "gamecontrol/BattleboardStartPoint.h"

#include "ai/LegalMoves.h"
#include "ai/VaskAi.h"
#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "cards/CardDatabaseV2.h"
#include "cards/DeckCardsRepository.h"
#include "cards/XmlLoaders.h"
#include "engine/GameContext.h"
#include "foundation/BackgroundInvoke.h"
#include "gamecontrol/GameStarter.h"
#include "gamecontrol/IOnlineBoard.h"
#include "gamecontrol/saves/AiDecks.h"
#include "net/rtnet/OnlineGameItem.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

using namespace QueltServerCore;

namespace {

constexpr int deckSize = 30;

const zub::Member members[] = {
    platform::Operation<&BattleboardStartPoint::DefaultStartBoard>("DefaultStartBoard"),
};

} // namespace

// The link to the base table lets code that walks the tables, such as SetAttributesFromXml, reach
// the inherited members too.
const zub::MemberTable BattleboardStartPoint::Members{"BattleboardStartPoint", &Component::Members, members};

void BattleboardStartPoint::PushBoard(StartBattleboardDetails details) {
    // The flag lives behind a shared pointer so that it outlasts this call and copies of the
    // callback share it. The first run finds false and starts the game; a later one finds true and
    // pops the screen.
    const auto isPlayed = std::make_shared<bool>(false);
    Nav2Manager::Instance()->PushLevel(
        BoardLevel, [details = std::move(details), isPlayed](Nav2Screen& screen) {
            // The game has gone on since then. Who comes back to the board finds it among the saved ones.
            if (std::exchange(*isPlayed, true)) return screen.NavManager->PopScreen();
            platform::Find<BattleboardUIController>()->gameType = details.gameType;
            platform::Find<Battleboard>()->StartBoard2(details);
        });
}

void BattleboardStartPoint::PushOnlineBoard(const OnlineGameItem& game, std::vector<GameMovePtr> moves,
                                            bool streamingMode) {
    const auto isPlayed = std::make_shared<bool>(false);
    Nav2Manager::Instance()->PushLevel(
        BoardLevel, [game, moves = std::move(moves), streamingMode, isPlayed](Nav2Screen& screen) {
            // Only the server knows how the game stands by now.
            if (std::exchange(*isPlayed, true)) return screen.NavManager->PopScreen();
            platform::Find<IOnlineBoard>()->StartGame(game, moves, streamingMode);
        });
}

void BattleboardStartPoint::DefaultStartBoard() {
    // One loader serves both the card database for the decks and the game itself.
    const auto loader = std::make_shared<OrvelXmlLoader>();
    const DeckCardsRepository cards(std::make_shared<CardDatabaseV2>(*loader), "", false);
    const AiDecks decks = AiDecks::Random(cards, deckSize, {}, {Expansions::coreset});
    StartBattleboardDetails details = LocalGame::StartUnsaved(
        zub::ZubRandom(), LocalGame::AgainstAi(GameStarter::LocalPlayer(), decks.Player, decks.Computer),
        loader);
    // GameStarter is not involved here, so the opponent's input has to be set by hand.
    details.oppInput = [](const GameState& state, platform::Component& host, auto onMove, auto onError) {
        zub::BackgroundInvoke(
            host,
            [state] {
                VaskAi player;
                return LegalMoves::NextMove(player, GameContext(state));
            },
            std::move(onMove), std::move(onError));
    };
    platform::Find<Battleboard>()->StartBoard2(std::move(details));
}

} // namespace quelt
