#include "Tournaments.h"

#include "cards/DeckStruct.h"
#include "foundation/Clock.h"
#include "foundation/DateFormat.h"
#include "foundation/Text.h"

#include <algorithm>
#include <bit>
#include <fmt/core.h>
#include <nlohmann/json.hpp>
#include <span>

namespace standin {

namespace {

constexpr const char* tables = "/Tournaments/Tables/";
constexpr const char* constructed = "Constructed";
constexpr const char* random30 = "Random30";
constexpr const char* draft = "GloamDraft";
constexpr int rulesVersion = 69;
constexpr int pointsForWin = 3;
// So long a player with a free round waits for the others, and everybody for the next round.
constexpr double secondsOfBye = 20, secondsBetweenRounds = 2;
// Time to read the standings.
constexpr double secondsBetweenRoundsForPlayers = 15;

std::string addressOf(const std::string& format) {
    return "/Tournaments/Lists/" + format + ".json";
}

// Cards that were played with once.
std::string forgottenDeck() {
    return DeckText({{"lantern_bearer_of_old", "regular", 20}, {"drowned_bell", "regular", 10}});
}

} // namespace

struct Tournaments::Plan {
    const char* Name;
    const char* Format;
    int Fee;
    State Is;
    // From the server's first answer on.
    double HoursToStart;
    // Absent ones.
    std::size_t Players;
    int CoreVersion = rulesVersion;

    static const Plan All[], ForPlayers[];
};

// With one player there are eight.
const Tournaments::Plan Tournaments::Plan::ForPlayers[] = {
    {"Lantern Cup", constructed, 50, Open, 0.1, 7},
    {"Night Market", random30, 0, Open, 0.05, 7},
    {"Gloaming Cup", draft, 0, Open, 0.07, 7},
};

const Tournaments::Plan Tournaments::Plan::All[] = {
    {"Lantern Cup", constructed, 50, Open, 0.25, 4},
    {"Night Market", random30, 0, Open, 0.2, 4},
    {"Nine Bells", constructed, 100, Scheduled, 51, 0},
    {"Thorn and Crown", constructed, 0, Open, 19.5, 11},
    {"Tide Table", constructed, 50, NotificationsSent, 0.1, 9},
    {"Moonrise Cup", constructed, 50, RoundPrepared, -0.1, 8},
    {"Ember Night", constructed, 20, RoundNotificationsSent, -0.2, 6},
    {"Lamplighters' Open", constructed, 50, Playing, -1.5, 31},
    {"Ferry Race", constructed, 0, CreatingGames, -0.7, 12},
    {"Old Bridge Cup", constructed, 50, RoundEnded, -1, 7},
    {"Harvest Cup", constructed, 50, Finished, -26, 16},
    {"First Frost", constructed, 50, Archived, -2300, 8},
    {"The Day After Tomorrow", constructed, 0, Playing, -1, 8, rulesVersion + 1},
    {"Dice and Dregs", random30, 0, Playing, -0.5, 9},
    {"Blind Man's Bet", random30, 25, Finished, -50, 10},
    {"Gloaming Cup", draft, 0, Open, 0.3, 3},
};

Tournaments::Tournaments(Accounts& accounts, Games& games, Drafts& drafts, Wishes& wishes, Channels& channels,
                         Wire& net, std::function<std::string()> url, bool isForPlayers, Ledger& ledger)
    : accounts_(accounts), games_(games), drafts_(drafts), wishes_(wishes), channels_(channels), net_(net),
      url_(std::move(url)), isForPlayers_(isForPlayers) {
    if (isForPlayers_) chance_.seed(std::random_device()());
    games_.OnEnd([this](const GameEnd& end) { TakeResult(end); });
    ledger.Keep(
        "TournamentFees",
        [this](Ledger::Page& page) {
            for (const auto& [player, fees] : FeesAtStake()) page.Write(std::to_string(player), fees);
        },
        [this](const std::string& player, const Json& fees) {
            accounts_.Kept(zub::ParseInt(player)).Gold += fees.get<int>();
        });
}

std::map<int, int> Tournaments::FeesAtStake() const {
    std::map<int, int> fees;
    for (const Tournament& one : all_)
        if (one.Fee && one.Is < Finished)
            for (const Entrant& entrant : one.Players)
                if (!entrant.Player->IsAbsent) fees[entrant.Player->Id] += one.Fee;
    return fees;
}

void Tournaments::Add(const Plan& plan) {
    Tournament& one = all_.emplace_back(Tournament{plan,
                                                   static_cast<int>(all_.size()) + 1,
                                                   plan.Name,
                                                   plan.Format,
                                                   plan.Fee,
                                                   Open,
                                                   {},
                                                   plan.CoreVersion});
    SetStart(one);
    std::vector<const Account*> crowd;
    for (const Account& account : accounts_.All())
        if (account.IsAbsent) crowd.push_back(&account);
    std::ranges::shuffle(crowd, chance_);
    crowd.resize(std::min(crowd.size(), plan.Players));
    for (const Account* player : crowd)
        one.Players.push_back(
            {player, plan.Format == constructed
                         ? DeckText(ReadyDecks()[one.Players.size() % ReadyDecks().size()].Cards)
                         : ""});
    if (plan.Is >= RoundPrepared) BeginRound(one);
    if (plan.Is > RoundPrepared && plan.Is < Finished) EndRound(one);
    if (plan.Is == RoundEnded) Decide(one);
    while (plan.Is >= Finished && one.Is < Finished) EndRound(one);
    one.Is = plan.Is;
    if (plan.Is == Archived)
        for (Entrant& entrant : one.Players) entrant.Deck = forgottenDeck();
}

void Tournaments::SetStart(Tournament& one) {
    const double seconds = one.From.HoursToStart * 3600;
    one.Start = zub::Clock::Current().UtcNow().AddSeconds(seconds);
    // Also when nobody asks.
    if (seconds > 0) net_.After(seconds + 1, [this] { KeepTime(); });
}

bool Tournaments::Tournament::HasPlayers() const {
    return !std::ranges::all_of(Players, [](const Entrant& entrant) { return entrant.Player->IsAbsent; });
}

Tournaments::Entrant* Tournaments::Tournament::Of(const Account* player) {
    const auto entrant = std::ranges::find(Players, player, &Entrant::Player);
    return entrant == Players.end() ? nullptr : &*entrant;
}

Tournaments::Tournament& Tournaments::Find(const std::string& id) {
    KeepTime();
    const int number = zub::ParseInt(id);
    if (number < 1 || number > static_cast<int>(all_.size()))
        throw Refused(404, "There is no such tournament.");
    return all_[number - 1];
}

void Tournaments::KeepTime() {
    if (all_.empty())
        for (const Plan& plan : isForPlayers_ ? std::span<const Plan>(Plan::ForPlayers) : Plan::All)
            Add(plan);
    for (std::size_t i = 0; i < all_.size(); ++i) {
        Tournament& one = all_[i];
        if (one.Is == Open && one.Start <= zub::Clock::Current().UtcNow())
            isForPlayers_ ? BeginForPlayers(one) : BeginRound(one);
        // Asking shows whose time is up.
        if (one.Is != Playing) continue;
        for (Pairing& pairing : one.Rounds.back()) Follow(one, pairing);
        for (const Pairing& pairing : std::vector(one.Rounds.back()))
            if (pairing.Winner == -1 && pairing.Game != -1) games_.IsRunning(pairing.Game);
    }
}

void Tournaments::BeginForPlayers(Tournament& one) {
    if (!one.HasPlayers()) return SetStart(one);
    Add(one.From);
    BeginRound(one);
}

void Tournaments::MoveOn(int id) {
    Tournament& one = Find(std::to_string(id));
    if (one.Is >= Finished) throw Refused(409, "This tournament is over.");
    if (one.Is >= RoundPrepared)
        EndRound(one);
    else
        isForPlayers_ ? BeginForPlayers(one) : BeginRound(one);
}

void Tournaments::BeginRound(Tournament& one) {
    one.Is = Playing;
    Pair(one);
    bool isPlayed = false, isAwaited = false;
    for (Pairing& pairing : one.Rounds.back()) {
        const bool isBye = !pairing.Second;
        if (isBye) Win(one, pairing, 1);
        if (pairing.First->IsAbsent && (isBye || pairing.Second->IsAbsent)) continue;
        isAwaited = true;
        if (isBye) {
            channels_.Notify(*pairing.First, one.Name + ": you have a bye this round.", "");
            continue;
        }
        isPlayed = true;
        StartGame(one, pairing);
    }
    if (isAwaited && !isPlayed) EndRoundIn(one, secondsOfBye);
}

// Neighbours in the standings who have not met yet. The last one who has had none has the round free.
void Tournaments::Pair(Tournament& one) {
    std::vector<Pairing>& round = one.Rounds.emplace_back();
    std::vector<Entrant*> waiting;
    for (Entrant& entrant : one.Players) waiting.push_back(&entrant);
    std::optional<Pairing> bye;
    if (waiting.size() % 2) {
        auto free = std::ranges::find(waiting.rbegin(), waiting.rend(), 0, &Entrant::Byes);
        if (free == waiting.rend()) free = waiting.rbegin();
        bye = {(*free)->Player, nullptr};
        waiting.erase(free.base() - 1);
    }
    while (!waiting.empty()) {
        Entrant* first = waiting.front();
        const auto isNew = [&](const Entrant* other) {
            return std::ranges::find(first->Met, other->Player) == first->Met.end();
        };
        auto second = std::find_if(waiting.begin() + 1, waiting.end(), isNew);
        if (second == waiting.end()) second = waiting.begin() + 1;
        first->Met.push_back((*second)->Player);
        (*second)->Met.push_back(first->Player);
        round.push_back({first->Player, (*second)->Player});
        waiting.erase(second);
        waiting.erase(waiting.begin());
    }
    if (bye) round.push_back(*bye);
}

void Tournaments::StartGame(Tournament& one, Pairing& pairing) {
    GameStart start{.Type = one.Format, .Computers = {pairing.First->IsAbsent, pairing.Second->IsAbsent}};
    if (one.Format == constructed)
        for (int seat : {0, 1}) start.Decks[seat] = one.Of(seat ? pairing.Second : pairing.First)->Deck;
    if (one.Format == draft)
        pairing.Draft = drafts_.Start(*pairing.First, *pairing.Second, false, start.Computers);
    else
        pairing.Game = games_.Start(*pairing.First, *pairing.Second, std::move(start));
    for (const auto& [player, other] :
         {std::pair(pairing.First, pairing.Second), {pairing.Second, pairing.First}})
        channels_.NotifyOfMatch(*player,
                                fmt::format("{}: your match against {} has begun.", one.Name, other->Name),
                                std::max(pairing.Game, pairing.Draft));
}

void Tournaments::EndRoundIn(const Tournament& one, double seconds) {
    net_.After(seconds, [this, id = one.Id, round = one.Rounds.size()] {
        Tournament& same = all_[id - 1];
        if (same.Rounds.size() == round && same.Is < Finished) EndRound(same);
    });
}

void Tournaments::Decide(Tournament& one) {
    for (Pairing& pairing : one.Rounds.back())
        if (pairing.Winner == -1) Win(one, pairing, 1 + static_cast<int>(chance_() % 2));
    std::ranges::stable_sort(one.Players, std::ranges::greater(), [](const Entrant& entrant) {
        return std::pair(entrant.Points, entrant.WinsAsFirst);
    });
}

void Tournaments::EndRound(Tournament& one) {
    Decide(one);
    // As many as it takes to leave one without a defeat.
    if (one.Rounds.size() < static_cast<std::size_t>(std::bit_width(one.Players.size() - 1)))
        return BeginRound(one);
    one.Is = Finished;
    accounts_.Own(*one.Players[0].Player).Gold += one.Fee * static_cast<int>(one.Players.size());
    for (const Entrant& entrant : one.Players)
        channels_.Notify(*entrant.Player, one.Players[0].Player->Name + " has won the " + one.Name + '.', "");
}

void Tournaments::Win(Tournament& one, Pairing& pairing, int winner) {
    pairing.Winner = winner;
    Entrant& entrant = *one.Of(winner == 1 ? pairing.First : pairing.Second);
    entrant.Points += pointsForWin;
    if (!pairing.Second)
        ++entrant.Byes;
    else if (winner == 1)
        ++entrant.WinsAsFirst;
}

void Tournaments::Follow(Tournament& one, Pairing& pairing) {
    if (!pairing.IsPlayed() || pairing.Game != -1 || drafts_.IsRunning(pairing.Draft)) return;
    if (const int game = drafts_.GameOf(pairing.Draft)) {
        pairing.Game = game;
        return;
    }
    Win(one, pairing, drafts_.WinnerOf(pairing.Draft) == pairing.Second ? 2 : 1);
    EndRoundWhenPlayed(one);
}

void Tournaments::EndRoundWhenPlayed(const Tournament& one) {
    if (std::ranges::none_of(one.Rounds.back(), &Pairing::IsPlayed))
        EndRoundIn(one, isForPlayers_ ? secondsBetweenRoundsForPlayers : secondsBetweenRounds);
}

void Tournaments::TakeResult(const GameEnd& end) {
    for (Tournament& one : all_) {
        if (one.Is != Playing) continue;
        std::vector<Pairing>& round = one.Rounds.back();
        for (Pairing& pairing : round) Follow(one, pairing);
        const auto pairing = std::ranges::find(round, end.Game, &Pairing::Game);
        if (pairing == round.end() || pairing->Winner != -1) continue;
        Win(one, *pairing, end.Winner == pairing->First ? 1 : 2);
        EndRoundWhenPlayed(one);
    }
}

int Tournaments::SecondsLeft(const Tournament& one, const Account& player) {
    constexpr int all = Games::SecondsOfPlayer;
    if (one.Rounds.empty()) return all;
    for (const Pairing& pairing : one.Rounds.back())
        if (pairing.First == &player || pairing.Second == &player)
            if (const auto left = games_.SecondsLeft(pairing.Game, player)) return static_cast<int>(*left);
    return player.IsAbsent ? all - player.Id % 700 : all;
}

Json Tournaments::RecordOf(const Tournament& one) const {
    return {{"id", one.Id},
            {"name", one.Name},
            {"format", one.Format},
            {"state", static_cast<int>(one.Is)},
            {"startDate", zub::FormatDate(one.Start, "yyyy-MM-ddTHH:mm:ss")},
            {"CoreVersion", one.CoreVersion}};
}

Reply Tournaments::List(const std::string& format, const Account& caller) {
    KeepTime();
    Json list = Json::array();
    for (Tournament& one : all_)
        if (one.Format == format && (!isForPlayers_ || one.Is == Open || one.Of(&caller)))
            list.push_back(RecordOf(one));
    return JsonReply(list);
}

Reply Tournaments::Table(Tournament& one, const Account& caller) {
    Json players = Json::array(), rounds = Json::array();
    std::string message = one.Is == Open && one.Of(&caller) ? "You are in. Be here when it starts." : "";
    for (const Entrant& entrant : one.Players) {
        int opponentPoints = 0;
        for (const Account* other : entrant.Met) opponentPoints += one.Of(other)->Points;
        players.push_back({{"id", entrant.Player->Id},
                           {"name", entrant.Player->Name},
                           {"points", entrant.Points},
                           {"gamesWonAsFirstPlayer", entrant.WinsAsFirst},
                           {"secondsLeftForGame", SecondsLeft(one, *entrant.Player)},
                           {"byesNumber", entrant.Byes},
                           {"initialRank", players.size() + 1},
                           {"opponentPoints", opponentPoints}});
    }
    for (const std::vector<Pairing>& round : one.Rounds) {
        const bool hasEnded = &round != &one.Rounds.back() || one.Is >= RoundEnded;
        Json games = Json::array();
        for (const Pairing& pairing : round) {
            const char* status = !pairing.Second ? "Bye" : pairing.Winner == -1 ? "In progress" : "Ended";
            games.push_back({{"player1", pairing.First->Name},
                             {"player2", pairing.Second ? Json(pairing.Second->Name) : Json()},
                             {"status", status},
                             {"winner", pairing.Winner},
                             {"gameId", pairing.Game},
                             {"draftId", pairing.Draft}});
            if (hasEnded || (pairing.First != &caller && pairing.Second != &caller)) continue;
            const Account* other = pairing.First == &caller ? pairing.Second : pairing.First;
            message = !other                 ? "You have a bye this round."
                      : pairing.Winner == -1 ? "Your match against " + other->Name + " has begun. Good luck!"
                                             : "The next round is about to begin.";
        }
        rounds.push_back({{"roundType", "Swiss"}, {"ended", hasEnded}, {"games", games}});
    }
    Json table = RecordOf(one);
    const Account* winner = one.Is >= Finished ? one.Players[0].Player : nullptr;
    table.update(
        {{"fee", one.Fee ? fmt::format("{} gold", one.Fee) : ""},
         {"rankings", players},
         {"rounds", rounds},
         {"winner", winner ? Json(winner->Name) : Json()},
         {"winnerAvatar", winner ? Json(winner->Avatar) : Json()},
         {"userMessage", message},
         {"info", one.Format == constructed
                      ? "Bring a deck of your own. Everyone plays every round, and each win is worth 3 "
                        "points. The winner takes all the fees."
                      : Json()}});
    return JsonReply(table);
}

Reply Tournaments::Enter(const Request& request, Account& caller) {
    Tournament& one = Find(request.QueryValue("tid"));
    if (one.Is != Open) throw Failed("Registration for this tournament is closed.");
    if (one.Of(&caller)) throw Failed("You are already registered.");
    const bool bringsDeck = one.Format == constructed;
    const std::string slot = request.QueryValue("deckId");
    if (bringsDeck && slot.empty()) throw Failed("You need a deck of your own for this tournament.");
    const std::string deck = bringsDeck ? wishes_.DeckIn(slot, constructed, caller) : "";
    if (caller.Gold < one.Fee)
        throw Failed(fmt::format("The fee is {} gold. You have {}.", one.Fee, caller.Gold));
    caller.Gold -= one.Fee;
    one.Players.push_back({&caller, deck});
    return OkReply();
}

Reply Tournaments::Leave(const Request& request, Account& caller) {
    Tournament& one = Find(request.QueryValue("tid"));
    if (one.Is != Open) throw Failed("This tournament has begun. You can no longer leave it.");
    if (std::erase_if(one.Players, [&](const Entrant& entrant) { return entrant.Player == &caller; }))
        caller.Gold += one.Fee;
    return OkReply();
}

void Tournaments::Register(Calls& calls) {
    calls.AddForPlayers("GET /TournamentLobby", [this](const Request&, const Account&) {
        Json pages = Json::object();
        for (const auto& [type, format] :
             {std::pair("Drafts", draft), {"Random decks", random30}, {"Constructed", constructed}})
            pages[type] = url_() + addressOf(format);
        return JsonReply({{"baseUrl", url_() + tables}, {"pages", pages.dump()}});
    });
    for (const char* format : {constructed, random30, draft})
        calls.AddForPlayers(
            "GET " + addressOf(format),
            [this, format](const Request&, const Account& caller) { return List(format, caller); });
    // Such as "t12.json".
    calls.AddForPlayers(std::string("GET ") + tables, [this](const Request& request, const Account& caller) {
        const std::string file = request.Path().substr(std::string_view(tables).size());
        return Table(Find(file.substr(1, file.find('.') - 1)), caller);
    });
    calls.AddForPlayers("POST /Tournaments/Refresh", [this](const Request& request, const Account& caller) {
        return Table(Find(request.QueryValue("tid")), caller);
    });
    calls.Add("POST /standin/tournament", [this](const Request& request) {
        MoveOn(zub::ParseInt(request.FormValue("tid")));
        return OkReply();
    });
    calls.AddForPlayers("POST /Tournaments/Register", std::bind_front(&Tournaments::Enter, this));
    calls.AddForPlayers("POST /Tournaments/UnRegister", std::bind_front(&Tournaments::Leave, this));
    calls.AddForPlayers("POST /Tournaments/GetPlayerDeck", [this](const Request& request, const Account&) {
        Tournament& one = Find(request.QueryValue("tid"));
        const Entrant* entrant = one.Of(accounts_.WithId(request.QueryValue("pid")));
        if (!entrant || entrant->Deck.empty() || one.Is < Finished)
            throw Refused(404, "This deck cannot be shown.");
        const auto deck = QueltServerCore::Deck::FromJson(entrant->Deck);
        return Reply{200, QueltServerCore::DeckShareText::Write(deck.Items), "text/plain"};
    });
}

} // namespace standin
