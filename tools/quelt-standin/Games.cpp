#include "Games.h"

#include "foundation/AesUtils.h"
#include "foundation/Text.h"
#include "NetworkKey.h"
#include "ReadyDecks.h"

#include <nlohmann/json.hpp>
#include <set>

namespace standin {

namespace {

constexpr double secondsOfPlayer = 20 * 60;
constexpr double secondsOfMove = 3 * 60;

std::string encrypted(int game, const Json& json) {
    return zub::AesUtils::EncodeAesString(NetworkKey().Salt(game), json.dump()).ToString();
}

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

} // namespace

int Games::Game::SeatOf(const Account& player) const {
    return Players[0] == &player ? 1 : Players[1] == &player ? 2 : 0;
}

int Games::Start(const Account& first, const Account& second, const std::string& type) {
    constexpr Clock full{secondsOfPlayer, secondsOfMove};
    games_.push_back(
        {static_cast<int>(games_.size()) + 1, type, {&first, &second}, {full, full}, Time::now()});
    return games_.back().Id;
}

Games::Game& Games::Find(int id) {
    if (id < 1 || id > static_cast<int>(games_.size())) throw Refused(404, "There is no such game.");
    Game& game = games_[id - 1];
    const Time::time_point now = Time::now();
    const double passed = std::chrono::duration<double>(now - std::exchange(game.ClocksAt, now)).count();
    if (!game.EndReason.empty()) return game;
    Clock& clock = game.Clocks[game.Next - 1];
    clock = {std::max(0.0, clock.Game - passed), std::max(0.0, clock.Move - passed)};
    if (clock.Game == 0 || clock.Move == 0) End(game, 3 - game.Next, "timeout");
    return game;
}

Games::Game& Games::FindFor(const std::string& id, const Account& player) {
    Game& game = Find(zub::ParseInt(id));
    if (!game.SeatOf(player)) throw Refused(403, "You do not play in this game.");
    return game;
}

void Games::End(Game& game, int winner, const std::string& reason) {
    game.Winner = winner;
    game.EndReason = reason;
}

Json Games::RecordOf(const Game& game) {
    Json record = {{"gameid", game.Id},
                   {"timing", "RealTime"},
                   {"gametype", game.Type},
                   {"rowversion", rowVersion(game.Moves)},
                   {"lastmoveorder", game.Moves.size()},
                   {"endreason", game.EndReason.empty() ? "InProgress" : game.EndReason},
                   {"winneridx", game.Winner},
                   {"currentplayeridx", game.Next},
                   {"gameseed", 7000 + game.Id}};
    for (int seat = 1; seat <= 2; ++seat) {
        const std::string player = "player" + std::to_string(seat);
        const Account& account = *game.Players[seat - 1];
        const ReadyDeck& deck = ReadyDecks()[(game.Id + seat) % ReadyDecks().size()];
        record.update({{player + "id", account.Id},
                       {player + "name", account.Name},
                       {player + "avatar", "avatars/" + account.Avatar},
                       {player + "playmat", "playmats/" + account.Playmat},
                       {player + "startingdeck", Json::parse(DeckText(deck.Cards))},
                       {player + "secondsleft", game.Clocks[seat - 1].Game},
                       {player + "timeoutleft", game.Clocks[seat - 1].Move}});
    }
    return record;
}

Reply Games::List(const Request& request, const Account& caller) {
    const Game& game = FindFor(request.QueryValue("gameid"), caller);
    const Json data = {{"game", RecordOf(game)},
                       {"turntimeout", secondsOfMove},
                       {"websocketgameurl", socketUrl_() + "/game"},
                       {"moves", movesFrom(game.Moves, 1)}};
    return OkReply({{"data", encrypted(game.Id, data)}});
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
        throw Refused(409, "The game has gone on without this move.");

    const bool isWin = move.Type.starts_with("win");
    const int named = move.Type.ends_with('1') ? 1 : 2;
    if (isWin)
        End(game, named, "win");
    else {
        game.Next = named;
        for (Clock& clock : game.Clocks) clock.Move = secondsOfMove;
    }
    game.Moves.push_back(move);
    const Json answer = {{"P1GameTimeoutSeconds", game.Clocks[0].Game},
                         {"P2GameTimeoutSeconds", game.Clocks[1].Game},
                         {"P1TurnTimeoutSeconds", game.Clocks[0].Move},
                         {"P2TurnTimeoutSeconds", game.Clocks[1].Move},
                         {"rowversion", rowVersion(game.Moves)},
                         {"moveorder", move.Order},
                         {"movedata", sent.at("MoveData")},
                         {"senderidx", move.Sender}};
    for (const Account* listener : game.Players)
        channels_.SendMove(game.Id, *listener, encrypted(game.Id, answer));
    return game.Moves.back().Answer = answer.dump();
}

Reply Games::Send(const Request& request, const Account& caller) {
    const Json body = Json::parse(request.Body);
    Game& game = FindFor(body.at("gameid").dump(), caller);
    const std::string data = body.at("data");
    const std::string answer =
        Take(game, caller, Json::parse(zub::AesUtils::DecodeAes128String(data, NetworkKey().Salt(game.Id))));
    return OkReply({{"data", encrypted(game.Id, Json::parse(answer))}});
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
    return OkReply({{"data", encrypted(game.Id, data)}});
}

void Games::Register(Calls& calls) {
    const auto add = [&](const std::string& call, Reply (Games::*serve)(const Request&, const Account&)) {
        calls.AddForPlayers(call, [this, serve](const Request& request, const Account& caller) {
            return (this->*serve)(request, caller);
        });
    };
    add("GET /Game/ListMoves", &Games::List);
    add("POST /Game/SendMove", &Games::Send);
    add("GET /Game/PollMoves", &Games::Poll);
    calls.AddForPlayers("POST /Game/Concede", [this](const Request& request, const Account& caller) {
        Game& game = FindFor(request.QueryValue("gameid"), caller);
        if (game.EndReason.empty()) End(game, 3 - game.SeatOf(caller), "concede");
        return OkReply();
    });
    calls.AddForPlayers("POST /GloamDraft/Concede",
                        [ended = std::set<std::string>()](const Request& request, const Account&) mutable {
                            if (!ended.insert(request.FormValue("draftid")).second)
                                throw Failed("This draft has ended already.");
                            return OkReply();
                        });
}

} // namespace standin
