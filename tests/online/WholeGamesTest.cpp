#include "ai/LegalMoves.h"
#include "ai/RandomAi.h"
#include "ai/VaskAi2.h"
#include "cards/XmlLoaders.h"
#include "engine/Scenario.h"
#include "foundation/ObjectExtensions.h"
#include "net/rtnet/NetworkHelpers.h"
#include "net/www/ZubNetworkExtensions.h"
#include "online/board/OnlineSeat.h"
#include "support/StandInFixture.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <random>

// Computers play each other online, each for itself, while the server fails in every way it can. To play more
// games: QUELT_ONLINE_GAMES=200 build/release/bin/test_online --gtest_filter='WholeGames*'
namespace {

using namespace quelt;
using namespace QueltServerCore;
using platform::Component;
using platform::Handle;
using standin::Failure;

constexpr int gamesAtOnce = 20;
// Moves after which somebody gives up, or is out of time.
constexpr std::size_t endsEarly = 30;
constexpr double daysOfMove = 2 * 24 * 60 * 60;
// Of the game's time, in which clients wait before they ask again.
constexpr double speed = 300;

const CardLibrary& library() {
    static const CardLibrary cards(std::make_shared<OrvelXmlLoader>());
    return cards;
}

// "2 {move}" for a move of the second player.
std::string told(int sender, const GameMove& move) {
    return std::to_string(sender) + ' ' + GameMove::Serialize(move);
}

// Who has won, and why.
std::string endOf(const std::string& state) {
    const auto json = zub::ObjectExtensions::ParseJson(state);
    return json.at("winner").dump() + ' ' + std::string(json.at("reason"));
}

// A computer at one side of a game. It knows only what the server has told it.
class Client {
public:
    Client(int game, std::function<void()> signIn, std::mt19937& chance)
        : gameId_(game), signIn_(std::move(signIn)), chance_(chance) {}
    ~Client() { Close(); }

    // One frame.
    void Play() {
        if (!owner_ && --pause_ < 0) Open();
        if (!seat_) return;
        if (closesIn_ && --*closesIn_ < 0) {
            ++Closings;
            return Close();
        }
        const OnlineSeat::News news = seat_->Receive();
        if (news.Error) return Reopen();
        // The own last move has crossed another end, which is the one that counts.
        if (news.End && IsOver()) return Close();
        if (news.End) *game_ = news.End->ProcessMove(*game_);
        if (IsOver() || !seat_->IsAllSent()) return;
        if (GivesUpAfter && Moves.size() >= GivesUpAfter) GiveUp();
        if (game_->State.ActingPlayer().PlayerId() == seat_->PlayerId())
            Move();
        else if (const std::optional<OnlineSeat::Taken> taken = seat_->Take(game_->State))
            taken->Is == OnlineSeat::Verdict::Valid ? Carry(taken->Move) : Reopen();
    }
    bool IsOver() const { return game_ && game_->State.GameEnded(); }
    bool IsDone() const { return IsOver() && seat_->IsAllSent(); }

    std::string State() const { return DescribeState(game_->State).dump(); }
    std::vector<std::string> Moves;
    // So many moves; 0 for never.
    std::size_t GivesUpAfter = 0;
    // Whether the client is closed now and then, right after a move or some frames later.
    bool ComesAndGoes = false;
    int Closings = 0;
    // How often it lost touch with the game, and opened it anew.
    int Reopenings = 0;

private:
    void Open() {
        owner_ = platform::Object::Make("Player")->Add<WwwCall>();
        signIn_();
        const auto read = [id = gameId_](const std::string& reply) {
            return NetworkHelpers::DecryptAes(NetworkHelpers::GetResultMessage(reply).Value(),
                                              QueltClientConfig::networkKey().Salt(id))
                .Value();
        };
        ZubNetworkExtensions::Submit<std::string>(
            ZubNetworkRequest::Get(QueltClientConfig::GameServerUrl() +
                                       "/Game/ListMoves?GameId=" + std::to_string(gameId_),
                                   LoginInfo::Instance()->GetAuthHeaders()),
            *owner_, read, [this](const std::string& reply) { Join(reply); }, {.timeout = 1});
    }

    void Join(const std::string& reply) {
        signIn_();
        seat_.emplace(OnlineGameItem::OfReply(zub::ObjectExtensions::ParseJson(reply)));
        const std::vector<GameMovePtr> moves = OnlineMoves::OfGameReply(reply);
        const StartBattleboardDetails details = seat_->Details(moves, false, library());
        EXPECT_EQ(details.ReplayData.Error, "");
        game_.emplace(details.ReplayData.State);
        details.startup(*game_);
        Moves.clear();
        for (const GameMovePtr& move : moves) Moves.push_back(told(move->SenderIdx, *move));
        for (const GameMovePtr& move : details.ReplayData.Moves) *game_ = move->ProcessMove(*game_);
        seat_->Connect({standin::Games::SendPath, standin::Games::PollPath, 1}, *owner_);
    }

    void Move() {
        // Nobody decides twice alike: what was on its way when the client was closed may meet another move.
        VaskAi2 search(game_->State);
        RandomAi mood(static_cast<int>(chance_()));
        IQueltAi& player = std::exchange(isNew_, false) ? static_cast<IQueltAi&>(mood) : search;
        const GameMovePtr move = LegalMoves::NextMove(player, *game_, [](const std::exception&) {});
        const int sender = seat_->PlayerId() + 1;
        *game_ = move->ProcessMove(*game_);
        Moves.push_back(told(sender, *move));
        if (seat_->Send(*move, game_->State) != SendResult::Ok) return Reopen();
        if (ComesAndGoes && ++ownMoves_ % 20 == 2) closesIn_ = static_cast<int>(chance_() % 10);
    }

    // Until the server says so itself.
    void GiveUp() {
        if (std::exchange(isGivingUp_, true)) return;
        seat_->Concede(
            *owner_, [] {}, [this](const HttpStatusException&) { isGivingUp_ = false; });
    }

    void Carry(const GameMovePtr& move) {
        Moves.push_back(told(move->SenderIdx, *move));
        *game_ = move->ProcessMove(*game_);
        game_->ClearActions();
    }

    void Reopen() {
        ++Reopenings;
        Close();
    }
    // Whatever is on its way is lost or not, as it is when the program ends.
    void Close() {
        if (owner_) owner_->Owner().Destroy();
        owner_ = {};
        seat_.reset();
        game_.reset();
        closesIn_.reset();
        isGivingUp_ = false;
        isNew_ = true;
        pause_ = static_cast<int>(chance_() % 100);
    }

    int gameId_;
    std::function<void()> signIn_;
    std::mt19937& chance_;
    int pause_ = 0; // frames until it opens the game again
    std::optional<int> closesIn_;
    int ownMoves_ = 0;
    bool isNew_ = false;
    bool isGivingUp_ = false;
    Handle<Component> owner_;
    std::optional<OnlineSeat> seat_;
    std::optional<GameContext> game_;
};

class WholeGamesTest : public StandInFixture {
protected:
    struct Match {
        int Id;
        bool IsAsync;
        std::array<std::unique_ptr<Client>, 2> Clients;
        std::size_t TimeOutAfter = 0; // so many moves; 0 for never

        bool IsDone() const { return Clients[0]->IsDone() && Clients[1]->IsDone(); }
    };

    // Every other game is by turns, and clients come and go. Some end early.
    Match Start(int number) {
        const bool isAsync = number % 2 != 0;
        Match match{server.StartGame("Ann", "Bob",
                                     {.Type = number % 4 < 2 ? "Random30" : "Thistle", .IsAsync = isAsync}),
                    isAsync};
        for (const auto& [seat, name] : {std::pair(0, "Ann"), {1, "Bob"}}) {
            const auto signIn = [this, seat, name] { SignIn(name, std::to_string(seat + 1)); };
            match.Clients[seat] = std::make_unique<Client>(match.Id, signIn, chance);
            match.Clients[seat]->ComesAndGoes = isAsync;
        }
        if (number % 5 == 2) match.Clients[0]->GivesUpAfter = endsEarly;
        if (number % 5 == 3) match.TimeOutAfter = endsEarly;
        return match;
    }

    void Play(Match& match) {
        for (const auto& client : match.Clients) client->Play();
        if (match.TimeOutAfter && match.Clients[0]->Moves.size() >= match.TimeOutAfter) {
            server.PassTime(match.Id, daysOfMove);
            match.TimeOutAfter = 0;
        }
    }

    void Check(const Match& match) {
        SCOPED_TRACE("game " + std::to_string(match.Id));
        std::vector<std::string> stored;
        for (const standin::StoredMove& move : server.MovesOf(match.Id))
            stored.push_back(told(move.Sender, *GameMove::Deserialize(move.Data)));
        const std::string state = server.StateOf(match.Id), end = endOf(state);
        const bool isEarly = end.ends_with("Concede") || end.ends_with("Timer");
        for (const auto& client : match.Clients) {
            closings += client->Closings;
            reopenings += client->Reopenings;
            EXPECT_TRUE(match.IsAsync ? client->Closings > 0 : client->Reopenings == 0);
            EXPECT_EQ(endOf(client->State()), end);
            if (isEarly) {
                // The last moves may have crossed the news of the end.
                const auto [own, theirs] = std::ranges::mismatch(client->Moves, stored);
                EXPECT_TRUE(own == client->Moves.end() || theirs == stored.end());
                continue;
            }
            EXPECT_EQ(client->Moves, stored);
            EXPECT_EQ(client->State(), state);
        }
        ++ends[end];
        moves += stored.size();
    }

    std::map<std::string, int> ends;
    std::mt19937 chance{1};
    int closings = 0, reopenings = 0;
    std::size_t moves = 0;
};

TEST_F(WholeGamesTest, BothSidesAndTheServerSeeTheSame) {
    const char* wanted = std::getenv("QUELT_ONLINE_GAMES");
    const int total = wanted ? std::atoi(wanted) : 6;
    server.AddFailure({.Address = "/Game/", .What = Failure::Silent, .Chance = 0.2, .Times = total});
    for (const Failure::Kind kind :
         {Failure::Dropped, Failure::Lost, Failure::Late, Failure::Refused, Failure::Rubbish,
          Failure::MessageDropped, Failure::MessageLate, Failure::MessageTwice, Failure::MessageSwapped,
          Failure::MessageRubbish, Failure::MessageCut})
        server.AddFailure({.What = kind, .Chance = 0.1, .Seconds = 0.05});

    std::vector<Match> running;
    int started = 0;
    const auto goOn = [&] {
        std::erase_if(running, [this](const Match& match) {
            if (match.IsDone()) Check(match);
            return match.IsDone();
        });
        while (started < total && running.size() < gamesAtOnce) running.push_back(Start(started++));
        for (Match& match : running) Play(match);
        return running.empty();
    };
    EXPECT_TRUE(PlayUntil(speed, goOn, 2 + total / 5)) << running.size() << " games stand still";
    for (const auto& [end, count] : ends) std::printf("%d times %s\n", count, end.c_str());
    std::printf("%d games of %zu moves; clients were closed %d times and lost touch %d times\n", total, moves,
                closings, reopenings);
}

} // namespace
