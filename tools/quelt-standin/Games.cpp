#include "Games.h"

#include "engine/Scenario.h"
#include "foundation/AesUtils.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"

#include <algorithm>
#include <fmt/core.h>
#include <nlohmann/json.hpp>
#include <random>

namespace standin {

namespace {

constexpr double secondsOfMove = 3 * 60;
constexpr double secondsOfMoveByTurns = 48 * 60 * 60;

Json movesFrom(const std::vector<StoredMove>& moves, int order) {
    Json list = Json::array();
    for (const StoredMove& move : moves)
        if (move.Order >= order)
            list.push_back({{"moveorder", move.Order},
                            {"movedata", Json::parse(move.Data)},
                            {"senderidx", move.Sender}});
    return list;
}

std::string rowVersion(const std::vector<StoredMove>& moves) {
    return "row-" + std::to_string(moves.size());
}

// Of an outcome such as "nextplayer2" or "win1".
int playerIn(const std::string& outcome) {
    return outcome.ends_with('1') ? 1 : 2;
}

} // namespace

std::vector<const Account*> Games::Game::People() const {
    std::vector<const Account*> people;
    for (int seat : {0, 1})
        if (!Start.Computers[seat]) people.push_back(Players[seat]);
    return people;
}

int Games::Game::SeatOf(const Account& player) const {
    return Players[0] == &player ? 1 : Players[1] == &player ? 2 : 0;
}

bool Games::Game::WaitsFor(const Account& player) const {
    return EndReason.empty() && Next == SeatOf(player);
}

Games::Clock Games::Game::FullClock() const {
    return Start.IsAsync ? Clock{secondsOfMoveByTurns, secondsOfMoveByTurns}
                         : Clock{SecondsOfPlayer, secondsOfMove};
}

Games::Games(zub::Aes128Key key, Accounts& accounts, Channels& channels, Wire& net,
             std::function<std::string()> socketUrl, Ledger& ledger)
    : key_(key), accounts_(accounts), channels_(channels), net_(net), socketUrl_(std::move(socketUrl)) {
    ledger.Keep("LastMatch", lastNumber_);
    ledger.Keep("Games", std::bind_front(&Games::Write, this), std::bind_front(&Games::Restore, this));
    for (auto game = games_.begin(); game != games_.end();)
        game = Resume(game->second) ? std::next(game) : games_.erase(game);
}

// A game has its number as its key, and its moves have keys that follow in their order.
void Games::Write(Ledger::Page& page) const {
    for (const auto& [id, game] : games_) {
        Json record = game;
        record["Players"] = {game.Players[0]->Id, game.Players[1]->Id};
        record["Moves"] = game.Moves.size();
        page.Write(std::to_string(id), record);
        for (const StoredMove& move : game.Moves)
            page.WriteOnce(fmt::format("{}/{:06}", id, move.Order), [&] { return Json(move); });
    }
}

void Games::Restore(const std::string& key, const Json& value) {
    const std::size_t end = key.find('/');
    const int id = zub::ParseInt(key.substr(0, end));
    TakeNumber(id);
    if (end != key.npos) return games_.at(id).Moves.push_back(value.get<StoredMove>());
    Game game = value.get<Game>();
    for (int seat : {0, 1}) game.Players[seat] = &accounts_.Kept(value.at("Players").at(seat));
    game.KeptMoves = value.value("Moves", game.KeptMoves);
    games_.emplace(id, std::move(game));
}

bool Games::Resume(Game& game) {
    try {
        if (game.Moves.size() < game.KeptMoves) throw std::runtime_error("some of its moves are lost");
        if (!game.IsRunning() || !game.Start.HasRules) return true;
        game.DealTable();
        for (const StoredMove& move : game.Moves) game.Table->Play(move.Data, move.Sender, move.Type);
        return true;
    } catch (const std::exception& error) {
        zub::ZubLogger::LogError(fmt::format("Game {} cannot go on: {}", game.Id, error.what()));
        return false;
    }
}

void Games::Game::DealTable() {
    Table.emplace(*Start.Seed, Start.IsAsync,
                  std::array{Table::Seat{Players[0]->Name, Start.Decks[0]},
                             Table::Seat{Players[1]->Name, Start.Decks[1]}});
}

int Games::Start(const Account& first, const Account& second, GameStart start) {
    if (!start.Seed) start.Seed = static_cast<int>(std::random_device()());
    if (std::ranges::find(start.Decks, "") != start.Decks.end()) start.Decks = DealtDecks(start.Type);

    Game game{NewNumber(), std::move(start), {&first, &second}};
    if (game.Start.HasRules) {
        game.DealTable();
        game.Next = playerIn(game.Table->Outcome());
    }
    game.ClocksAt = Time::now();
    game.Clocks = {game.FullClock(), game.FullClock()};
    const int id = game.Id;
    PlayForComputers(games_.emplace(id, std::move(game)).first->second);
    return id;
}

std::string Games::StateOf(int id) {
    const Game& game = Find(id);
    if (!game.Table) throw Refused(404, "The server has no board for this game.");
    return QueltServerCore::DescribeState(game.Table->State()).dump();
}

void Games::PassTime(int id, double seconds) {
    *Find(id).ClocksAt -= std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(seconds));
}

std::optional<double> Games::SecondsLeft(int id, const Account& player) {
    if (!games_.contains(id)) return std::nullopt;
    const Game& game = Find(id);
    return game.Clocks[game.SeatOf(player) - 1].Game;
}

Games::Game& Games::Find(int id) {
    const auto found = games_.find(id);
    if (found == games_.end()) throw Refused(404, "There is no such game.");
    Game& game = found->second;
    const Time::time_point now = Time::now();
    if (!game.ClocksAt) {
        game.ClocksAt = now;
        PlayForComputers(game);
    }
    const double passed = std::chrono::duration<double>(now - *std::exchange(game.ClocksAt, now)).count();
    if (!game.EndReason.empty()) return game;
    Clock& clock = game.Clocks[game.Next - 1];
    clock = {std::max(0.0, clock.Game - passed), std::max(0.0, clock.Move - passed)};
    if (clock.Left() == 0) End(game, 3 - game.Next, "timeout");
    return game;
}

Games::Game& Games::FindFor(const std::string& id, const Account& player) {
    Game& game = Find(zub::ParseInt(id));
    if (!game.SeatOf(player)) throw Refused(403, "You are not a player in this game.");
    return game;
}

void Games::End(Game& game, int winner, const std::string& reason) {
    using namespace QueltServerCore;
    game.Winner = winner;
    game.EndReason = reason;
    // The rules count players from 0.
    if (game.Table && reason == "concede") game.Table->End(ConcedeMove(2 - winner));
    if (game.Table && reason == "timeout") game.Table->End(EndGameMove(winner - 1));
    for (const auto& listener : listeners_)
        listener({game.Id, game.Start.Type, game.Players[winner - 1], game.Players[2 - winner]});
}

std::string Games::Encrypted(int salt, const Json& json) const {
    return zub::AesUtils::EncodeAesString(key_.Salt(salt), json.dump()).ToString();
}

Json Games::RecordOf(const Game& game) {
    Json record = {{"gameid", game.Id},
                   {"timing", game.Start.IsAsync ? "Async" : "RealTime"},
                   {"gametype", game.Start.Type},
                   {"rowversion", rowVersion(game.Moves)},
                   {"lastmoveorder", game.Moves.size()},
                   {"endreason", game.EndReason.empty() ? "InProgress" : game.EndReason},
                   {"winneridx", game.Winner},
                   {"currentplayeridx", game.Next},
                   {"gameseed", *game.Start.Seed}};
    for (int seat = 1; seat <= 2; ++seat) {
        const std::string player = "player" + std::to_string(seat);
        const Account& account = *game.Players[seat - 1];
        record.update({{player + "id", account.Id},
                       {player + "name", account.Name},
                       {player + "avatar", "avatars/" + account.Avatar},
                       {player + "playmat", "playmats/" + account.Playmat},
                       {player + "startingdeck", Json::parse(game.Start.Decks[seat - 1])},
                       {player + "secondsleft", game.Clocks[seat - 1].Game},
                       {player + "timeoutleft", game.Clocks[seat - 1].Move}});
    }
    return record;
}

Json Games::WholeGame(const Game& game) const {
    return {{"game", RecordOf(game)},
            {"turntimeout", game.FullClock().Move},
            {"websocketgameurl", socketUrl_() + "/game"},
            {"moves", movesFrom(game.Moves, 1)}};
}

Json Games::EntryFor(const Account& player, const Game& game) {
    const int seat = game.SeatOf(player);
    return {{"type", "game"},
            {"timing", game.Start.IsAsync ? "Async" : "RealTime"},
            {"actionneeded", game.WaitsFor(player)},
            {"gameid", game.Id},
            {"isarena", game.Start.IsOfArena},
            {"gamestatus", game.EndReason.empty() ? "InProgress" : "Ended"},
            {"gametype", game.Start.Type},
            {"won", game.Winner == seat},
            {"opponentname", game.Players[2 - seat]->Name},
            {"timeoutLeft", game.SecondsLeft()}};
}

std::vector<Json> Games::EntriesFor(const Account& player) {
    ForgetOld(games_);
    std::vector<Json> entries;
    for (auto game = games_.rbegin(); game != games_.rend(); ++game)
        if (game->second.SeatOf(player)) entries.push_back(EntryFor(player, Find(game->first)));
    return entries;
}

Reply Games::List(const Request& request, const Account& caller) {
    const Game& game = FindFor(request.QueryValue("gameid"), caller);
    return OkReply({{"data", Encrypted(game.Id, WholeGame(game))}});
}

std::optional<NextMatch> Games::NextFor(const Account& player) {
    const Game* next = nullptr;
    for (const auto& [id, one] : games_) {
        const Game& game = Find(id);
        if (game.WaitsFor(player) && (!next || game.SecondsLeft() < next->SecondsLeft())) next = &game;
    }
    if (!next) return std::nullopt;
    return NextMatch{next->SecondsLeft(), OkReply({{"gameItem", EntryFor(player, *next)},
                                                   {"gameData", Encrypted(0, WholeGame(*next))},
                                                   {"draftData", ""}})};
}

void Games::TellOpponent(const Game& game, int seat) {
    const std::string& name = game.Players[seat - 1]->Name;
    const std::string news = game.EndReason.empty() ? "It is your turn in the game against " + name + "."
                                                    : "Your game against " + name + " has ended.";
    channels_.NotifyOfMatch(*game.Players[2 - seat], news, game.Id);
}

// Gives what the sender is told.
std::string Games::Take(Game& game, const Account& player, const Json& sent) {
    StoredMove move{zub::ParseInt(std::string(sent.at("RowVersion"))), game.SeatOf(player),
                    sent.at("MoveType"), sent.at("MoveData").dump(), ""};
    const int last = static_cast<int>(game.Moves.size());
    if (move.Order >= 1 && move.Order <= last) {
        // After a lost answer clients send again.
        const StoredMove& stored = game.Moves[move.Order - 1];
        if (stored.Sender == move.Sender && stored.Type == move.Type && stored.Data == move.Data)
            return stored.Answer;
    }
    if (move.Order != last + 1 || !game.EndReason.empty())
        throw Refused(409, "This move came too late: the game has moved on.");
    if (game.Table) game.Table->Play(move.Data, move.Sender, move.Type);
    Keep(game, std::move(move));
    const std::string answer = game.Moves.back().Answer;
    PlayForComputers(game);
    return answer;
}

void Games::Keep(Game& game, StoredMove move) {
    if (move.Type.starts_with("win"))
        End(game, playerIn(move.Type), "win");
    else {
        game.Next = playerIn(move.Type);
        const Clock full = game.FullClock();
        for (Clock& clock : game.Clocks) clock = {game.Start.IsAsync ? full.Game : clock.Game, full.Move};
    }
    game.Moves.push_back(std::move(move));
    StoredMove& kept = game.Moves.back();
    const Json answer = {
        {"P1GameTimeoutSeconds", game.Clocks[0].Game}, {"P2GameTimeoutSeconds", game.Clocks[1].Game},
        {"P1TurnTimeoutSeconds", game.Clocks[0].Move}, {"P2TurnTimeoutSeconds", game.Clocks[1].Move},
        {"rowversion", rowVersion(game.Moves)},        {"moveorder", kept.Order},
        {"movedata", Json::parse(kept.Data)},          {"senderidx", kept.Sender}};
    kept.Answer = answer.dump();
    for (const Account* listener : game.Players)
        channels_.SendMove(game.Id, *listener, Encrypted(game.Id, answer));
    if (game.Start.IsAsync && (game.Next != kept.Sender || game.Winner)) TellOpponent(game, kept.Sender);
}

void Games::PlayForComputers(const Game& game) {
    if (!game.Table || !game.EndReason.empty() || !game.Start.Computers[game.Next - 1]) return;
    net_.Apart([this, id = game.Id, table = *game.Table]() mutable -> std::function<void()> {
        std::string move;
        try {
            move = table.PlayForComputer();
        } catch (const std::exception& error) {
            zub::ZubLogger::LogError(std::string("The computer has given up: ") + error.what());
        }
        return [this, id, move, table = std::move(table)] {
            if (games_.contains(id)) PlayFound(Find(id), move, table);
        };
    });
}

void Games::PlayFound(Game& game, const std::string& move, const standin::Table& table) {
    // The other player may have given up meanwhile.
    if (!game.EndReason.empty()) return;
    if (move.empty()) return End(game, 3 - game.Next, "concede");
    game.Table = table;
    Keep(game, {static_cast<int>(game.Moves.size()) + 1, game.Next, table.Outcome(), move, ""});
    PlayForComputers(game);
}

Reply Games::Send(const Request& request, const Account& caller) {
    const Json body = ParseJson(request.Body);
    Game& game = FindFor(body.at("gameid").dump(), caller);
    const std::string data = body.at("data");
    const std::string answer =
        Take(game, caller, ParseJson(zub::AesUtils::DecodeAes128String(data, key_.Salt(game.Id))));
    return OkReply({{"data", Encrypted(game.Id, Json::parse(answer))}});
}

Reply Games::Poll(const Request& request, const Account& caller) {
    const Game& game = FindFor(request.QueryValue("gameid"), caller);
    const Json data = {{"player1secondsleft", game.Clocks[0].Game},
                       {"player2secondsleft", game.Clocks[1].Game},
                       {"player1timeoutleft", game.Clocks[0].Move},
                       {"player2timeoutleft", game.Clocks[1].Move},
                       {"rowversion", rowVersion(game.Moves)},
                       {"winner", game.Winner ? "P" + std::to_string(game.Winner) + "Win" : ""},
                       {"winReason", game.EndReason.empty() ? "inProgress" : game.EndReason},
                       {"moves", movesFrom(game.Moves, zub::ParseInt(request.QueryValue("moveorder")))}};
    return OkReply({{"data", Encrypted(game.Id, data)}});
}

Reply Games::Concede(const Request& request, const Account& caller) {
    Game& game = FindFor(request.QueryValue("gameid"), caller);
    // The first end counts.
    if (!game.EndReason.empty()) return OkReply();
    const int seat = game.SeatOf(caller);
    End(game, 3 - seat, "concede");
    if (game.Start.IsAsync) TellOpponent(game, seat);
    return OkReply();
}

void Games::Register(Calls& calls) {
    const std::pair<const char*, Reply (Games::*)(const Request&, const Account&)> known[] = {
        {"GET /Game/ListMoves", &Games::List},
        {"POST /Game/SendMove", &Games::Send},
        {"GET /Game/PollMoves", &Games::Poll},
        {"POST /Game/Concede", &Games::Concede},
    };
    for (const auto& [call, serve] : known) calls.AddForPlayers(call, std::bind_front(serve, this));
    // What players report when a move of their opponent breaks the rules.
    calls.AddForPlayers("POST /Game/ReportInvalidMove",
                        [](const Request&, const Account&) { return OkReply(); });
}

} // namespace standin
