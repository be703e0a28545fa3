#include "Table.h"

#include "ai/LegalMoves.h"
#include "ai/VaskAi2.h"
#include "Calls.h"
#include "cards/Deck.h"
#include "cards/XmlLoaders.h"
#include "gamecontrol/saves/AiDecks.h"

#include <fmt/core.h>

namespace standin {

using namespace QueltServerCore;

namespace {

constexpr int cardsOfDealtDeck = 30;

const DeckCardsRepository& deckCards() {
    static const DeckCardsRepository cards(Library().Database, "", false);
    return cards;
}

Scenario startOf(int seed, bool isByTurns, const std::array<Table::Seat, 2>& seats) {
    Scenario start;
    start.Seed = seed;
    start.GameType = isByTurns ? GameType::Asynchronous : GameType::Realtime;
    for (const auto& [name, deck] : seats)
        start.Players.push_back({.Name = name, .Deck = std::make_shared<const DeckOptions>(deck)});
    start.Players[0].First = true;
    return start;
}

std::string outcomeOf(const GameState& state) {
    return state.GameEnded() ? fmt::format("win{}", state.WinnerId() + 1)
                             : fmt::format("nextplayer{}", state.ActingPlayer().PlayerId() + 1);
}

// What clients never send as a move: the server itself is told of a concession, and knows the time.
bool endsByItself(const GameMove& move) {
    return dynamic_cast<const ConcedeMove*>(&move) || dynamic_cast<const EndGameMove*>(&move);
}

GameContext played(const GameContext& game, const std::string& record, int player) {
    const std::unique_ptr<GameMove> move = GameMove::Deserialize(record);
    move->SenderIdx = player;
    const MoveValidationResult result =
        endsByItself(*move) ? MoveValidationResult::InvalidAction : move->MoveValid(game, false);
    if (result != MoveValidationResult::Valid)
        throw std::runtime_error(
            fmt::format("The rules forbid this {}: {}.", move->Kind(), zub::ToText(result)));
    return move->ProcessMove(game);
}

} // namespace

const CardLibrary& Library() {
    static const CardLibrary cards(std::make_shared<OrvelXmlLoader>());
    return cards;
}

Table::Table(int seed, bool isByTurns, const std::array<Seat, 2>& seats)
    : game_(startOf(seed, isByTurns, seats).Begun(Library())) {
    game_.RecordsActions = false;
    game_.ClearActions();
}

void Table::Play(const std::string& move, int player, const std::string& outcome) {
    try {
        GameContext next = played(game_, move, player);
        if (const std::string truth = outcomeOf(next.State); truth != outcome)
            throw std::runtime_error(fmt::format("This move leads to {}, not to {}.", truth, outcome));
        game_ = std::move(next);
    } catch (const std::exception& error) {
        throw Refused(409, error.what());
    }
}

std::string Table::PlayForComputer() {
    VaskAi2 search(game_.State);
    std::string move = GameMove::Serialize(*LegalMoves::NextMove(search, game_));
    game_ = played(game_, move, game_.State.ActingPlayer().PlayerId() + 1);
    return move;
}

void Table::End(const GameMove& ending) {
    game_ = ending.ProcessMove(game_);
}

std::string Table::Outcome() const {
    return outcomeOf(game_.State);
}

std::array<std::string, 2> DealtDecks(const std::string& gameType) {
    const bool isForBeginners = gameType == "Beginner" || gameType == "Thistle";
    const quelt::AiDecks decks = isForBeginners ? quelt::AiDecks::Beginner(*Library().Database, {})
                                                : quelt::AiDecks::Random(deckCards(), cardsOfDealtDeck, {});
    return {decks.Player->Source().ToJson(), decks.Computer->Source().ToJson()};
}

} // namespace standin
