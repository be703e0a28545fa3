/*
 * Sends requests and game moves to a simulated server that drops, delays, refuses and garbles
 * them, and checks that nothing is lost, told twice or told to somebody who has left. One test
 * counts the ends of ten thousand requests sent in three ways; the others play through OnlineMoves
 * channels on games started at the server. A player has to be signed in before LoadGame, which
 * sends that player's headers, and the loaded game is what a channel is connected with. PlayUntil
 * keeps everything moving until its condition holds.
 */
#include "foundation/AesUtils.h"
#include "foundation/ObjectExtensions.h"
#include "net/rtnet/OnlineGameItem.h"
#include "net/rtnet/OnlineMoves.h"
#include "net/www/ZubNetworkExtensions.h"
#include "support/StandInFixture.h"

#include <nlohmann/json.hpp>
#include <random>

// Everything at once against a server that fails in every way it can.
namespace {

using namespace quelt;
using platform::Component;
using platform::Handle;
using QueltServerCore::GameMove;
using QueltServerCore::ResolveEffectMove;
using standin::Failure;

class FailingServerTest : public StandInFixture {
protected:
    // As the signed-in player gets it.
    OnlineGameItem LoadGame(int id, Component& owner) {
        using namespace zub::ObjectExtensions;
        std::string reply;
        // An error puts its message into the same string, so the wait ends either way and a failed
        // load shows up in the parsing below.
        ZubNetworkExtensions::SubmitOnce(
            ZubNetworkRequest::Get(server.Url() + "/Game/ListMoves?GameId=" + std::to_string(id),
                                   LoginInfo::Instance()->GetAuthHeaders()),
            owner, [&](const std::string& text) { reply = text; },
            [&](const HttpStatusException& error) { reply = error.Message(); });
        PlayUntil(1, [&] { return !reply.empty(); });
        // The game is encrypted with a key salted by its id, so it can be read only with the id it
        // was asked for.
        const std::string data = ParseJson(reply).at("data");
        return OnlineGameItem::OfReply(
            ParseJson(zub::AesUtils::DecodeAes128String(data, QueltClientConfig::networkKey().Salt(id))));
    }
};

// One request, and how often somebody was told of its end.
struct Asked {
    Handle<Component> Owner;
    int Good = 0;
    int Bad = 0;
    // Counts ends that were told although the owner was gone by then. It has to stay 0.
    int AfterOwner = 0;

    void End(bool isGood) {
        ++(isGood ? Good : Bad);
        // The handle turns false once its component is destroyed, so this adds one just in that
        // case.
        AfterOwner += !Owner;
    }
    // A request whose owner has gone is no longer open even though no end was told; otherwise it
    // would keep its place among the waiting ones for good.
    bool IsOpen() const { return Owner && Good + Bad == 0; }
};

// The handle and the run are taken by value, because a coroutine lives on after the expression
// that started it. What asked points to has to stay in place until the end; here it is an element
// of a vector that does not grow.
zub::Routine run(Handle<WwwCall> call, std::shared_ptr<WwwRun> run, Asked* asked) {
    zub::Routine sending = call->RunWww(run);
    co_await sending;
    asked->End(run->IsGood());
}

TEST_F(FailingServerTest, EveryRequestEndsOnce) {
    SignIn("Ann", "1");
    const std::pair<Failure::Kind, double> kinds[] = {{Failure::Silent, 0.02}, {Failure::Dropped, 0.1},
                                                      {Failure::Lost, 0.1},    {Failure::Late, 0.1},
                                                      {Failure::Refused, 0.1}, {Failure::Rubbish, 0.1}};
    for (const auto& [kind, chance] : kinds)
        server.AddFailure({.What = kind, .Chance = chance, .Seconds = 0.2});

    const std::string path = "/newmatch/LeaveRealTimeQueue3";
    const auto request =
        ZubNetworkRequest::Post(server.Url() + path, LoginInfo::Instance()->GetAuthHeaders());
    const auto parse = [](const std::string& reply) {
        return zub::ObjectExtensions::ParseJson(reply).size();
    };
    // Way 0 tells of success or failure after one request. Way 1 repeats until the reply can be
    // parsed and has no callback for failure, so it ends well or not at all. Way 2 runs the
    // routine of a WwwCall and reads the outcome from its run.
    const auto ask = [&](Asked& asked, int way) {
        if (way == 0)
            ZubNetworkExtensions::SubmitOnce(
                request, *asked.Owner, [&asked](const std::string&) { asked.End(true); },
                [&asked](const HttpStatusException&) { asked.End(false); }, 1);
        else if (way == 1)
            ZubNetworkExtensions::Submit<std::size_t>(request, *asked.Owner, parse,
                                                      [&asked](std::size_t) { asked.End(true); },
                                                      {.timeout = 1, .retryTime = 0.1f});
        else {
            // Throws unless the owner is a WwwCall, so MakeOwner has to supply one. Several
            // requests may be running on the same call at once, each with its own run.
            auto& call = dynamic_cast<WwwCall&>(*asked.Owner);
            call.settings = std::make_shared<WwwQueltSettings>();
            call.endpoint = path;
            call.timeout = 1;
            call.StartRoutine(run(call, std::make_shared<WwwRun>(call.Generate("")), &asked));
        }
    };

    constexpr std::size_t total = 10000, atOnce = 300;
    std::mt19937 chance(1);
    std::vector<Handle<Component>> owners(20);
    // Made at full size and never resized, since the callbacks and the list of open requests point
    // into it.
    std::vector<Asked> all(total);
    std::vector<Asked*> open;
    std::size_t next = 0;
    // Serves as the condition of PlayUntil and does the work as well: it drops what has ended,
    // fills up to 300 again and is true when nothing is left, which can happen only after all
    // 10000 were sent.
    const auto goOn = [&] {
        std::erase_if(open, [](const Asked* asked) { return !asked->IsOpen(); });
        while (next < total && open.size() < atOnce) {
            // About 100 of the 10000 picks destroy an owner. With 300 requests open among 20
            // owners, each of them takes some 15 along, far more than the 100 abandoned ones
            // demanded at the end.
            Handle<Component>& owner = owners[chance() % owners.size()];
            // Players leave screens while these wait for answers.
            if (owner && chance() % 100 == 0) owner->Owner().Destroy();
            if (!owner) owner = MakeOwner();
            all[next].Owner = owner;
            ask(all[next], static_cast<int>(next % 3));
            open.push_back(&all[next++]);
        }
        return open.empty();
    };
    ASSERT_TRUE(PlayUntil(1, goOn)) << open.size() << " wait for ever";
    // What is late for those who have left.
    const double end = Clock.RealTime() + 0.3;
    // Late answers are held back by 0.2 seconds, so after 0.3 they have arrived and any callback
    // wrongly made for a departed owner has been counted.
    PlayUntil(1, [&] { return Clock.RealTime() > end; });

    int good = 0, bad = 0, abandoned = 0;
    for (const Asked& asked : all) {
        good += asked.Good;
        bad += asked.Bad;
        abandoned += asked.Good + asked.Bad == 0;
        EXPECT_LE(asked.Good + asked.Bad, 1);
        EXPECT_EQ(asked.AfterOwner, 0);
    }
    // These bounds make sure that the run really had successes, failures and departures; without
    // them the checks above could pass with nothing put to the test.
    EXPECT_GT(good, 6000);
    EXPECT_GT(bad, 1000);
    EXPECT_GT(abandoned, 100);
}

const OnlineMoves::Calls calls{"/Game/SendMove", "/Game/PollMoves?v=1", 1};

TEST_F(FailingServerTest, ARefusedMoveEndsTheChannel) {
    SignIn("Ann", "1");
    const Handle<Component> owner = MakeOwner();
    OnlineGameItem game = LoadGame(server.StartGame("Ann", "Bob", {.HasRules = false}), *owner);
    // Claims three moves in a game that has just begun, so the order of the next move does not fit
    // what the server has, and it answers 409.
    game.LastMoveOrder = 3;
    const auto channel = OnlineMoves::Connect(game, calls, *owner);
    channel->Send({"nextplayer2", {}, {GameMove::Serialize(ResolveEffectMove(1))}});
    ASSERT_TRUE(PlayUntil(1, [&] { return channel->IsError(); }));
    try {
        // The exception is there to rethrow only because the channel has reported an error. One of
        // another type would leave the test and fail it.
        std::rethrow_exception(channel->LastError());
    } catch (const HttpStatusException& error) {
        EXPECT_EQ(error.StatusCode, 409);
    }
}

TEST_F(FailingServerTest, AMoveAfterTheEndBringsTheEnd) {
    SignIn("Ann", "1");
    const Handle<Component> owner = MakeOwner();
    const int id = server.StartGame("Ann", "Bob", {.HasRules = false});
    const auto channel = OnlineMoves::Connect(LoadGame(id, *owner), calls, *owner);
    ASSERT_TRUE(PlayUntil(1, [&] { return !channel->IsPolling(); }));
    channel->Receive();
    // The channel has stopped polling, so it cannot hear that the time has run out. Only the move
    // sent next can bring the news.
    server.PassTime(id, 1000);
    channel->Send({"nextplayer2", {}, {GameMove::Serialize(ResolveEffectMove(1))}});
    std::string reason;
    ASSERT_TRUE(PlayUntil(1, [&] {
        channel->Receive().MatchStatus([&](const auto& status) { reason = status.WinReason; });
        // An error ends the wait too, and the check below then tells it apart from the expected
        // end.
        return reason == "timeout" || channel->IsError();
    }));
    EXPECT_FALSE(channel->IsError());
}

// Plays by heart: each move has a number, and everybody knows who makes it.
class Player {
public:
    // The script is kept by reference and has to outlive the player.
    Player(int seat, const OnlineGameItem& game, Component& owner, const std::vector<int>& script)
        : seat_(seat), script_(script), channel_(OnlineMoves::Connect(game, calls, owner)) {}

    // Takes in what has come and sends one move at most. The number of moves seen is also the
    // number of the next: if the script begins 1, 2, seat 1 sends move 0 with "nextplayer2" and
    // notes it, and seat 2 makes move 1 once it has received 0.
    void Play() {
        channel_->Receive().MatchPayload([this](const QueltNetworkReceiveMessage& message) {
            // With seats 1 and 2, 3 minus one's own is the other. A player's own moves must not
            // come back to it, as they are noted on sending.
            EXPECT_EQ(message.Move->SenderIdx, 3 - seat_);
            Moves.push_back(dynamic_cast<const ResolveEffectMove&>(*message.Move).EffectContextId);
        });
        const int next = static_cast<int>(Moves.size());
        // The size is compared first, so the script is not read past its end.
        if (Moves.size() == script_.size() || script_[next] != seat_) return;
        const bool isLast = next + 1 == static_cast<int>(script_.size());
        const std::string type = isLast ? "win1" : "nextplayer" + std::to_string(script_[next + 1]);
        EXPECT_EQ(channel_->Send({type, {}, {GameMove::Serialize(ResolveEffectMove(next))}}), SendResult::Ok);
        Moves.push_back(next);
    }
    // A move is noted before the server has confirmed it, so a full list is not enough: the last
    // one might still be on its way.
    bool IsDone() const { return Moves.size() == script_.size() && !channel_->IsSending(); }

    std::vector<int> Moves;

private:
    int seat_;
    const std::vector<int>& script_;
    std::shared_ptr<OnlineMoveChannel> channel_;
};

TEST_F(FailingServerTest, BothPlayersSeeTheServersMoves) {
    const int id = server.StartGame("Ann", "Bob", {.HasRules = false});
    std::vector<int> script(40);
    std::mt19937 chance(2);
    for (int& seat : script) seat = 1 + static_cast<int>(chance() % 2);

    const Handle<Component> owner = MakeOwner();
    std::vector<std::unique_ptr<Player>> players;
    // Only one player is signed in at a time, so each game is loaded and its channel connected
    // before the next one signs in.
    for (const auto& [name, userId] : {std::pair("Ann", "1"), std::pair("Bob", "2")}) {
        SignIn(name, userId);
        const OnlineGameItem game = LoadGame(id, *owner);
        players.push_back(std::make_unique<Player>(game.myIndex(), game, *owner, script));
    }

    // Failures start only after both games are loaded, because LoadGame asks once and does not try
    // again.
    server.AddFailure({.Address = "/Game/", .What = Failure::Silent, .Chance = 0.2, .Times = 2});
    for (const Failure::Kind kind :
         {Failure::Dropped, Failure::Lost, Failure::Late, Failure::Refused, Failure::Rubbish,
          Failure::MessageDropped, Failure::MessageLate, Failure::MessageTwice, Failure::MessageSwapped,
          Failure::MessageRubbish, Failure::MessageCut})
        server.AddFailure({.What = kind, .Chance = 0.1, .Seconds = 0.05});

    ASSERT_TRUE(PlayUntil(100,
                          [&] {
                              for (const auto& player : players) player->Play();
                              return players[0]->IsDone() && players[1]->IsDone();
                          }))
        << players[0]->Moves.size() << " and " << players[1]->Moves.size() << " moves were seen";

    std::vector<int> stored;
    for (const standin::StoredMove& move : server.MovesOf(id)) {
        // The server numbers moves from 1 without gaps, so a move stored twice or skipped would
        // show here.
        EXPECT_EQ(move.Order, static_cast<int>(stored.size()) + 1);
        stored.push_back(dynamic_cast<ResolveEffectMove&>(*GameMove::Deserialize(move.Data)).EffectContextId);
    }
    EXPECT_EQ(stored.size(), script.size());
    // Each player has to end up with the server's list in the same order, although messages were
    // dropped, doubled, swapped and cut on the way.
    EXPECT_EQ(players[0]->Moves, stored);
    EXPECT_EQ(players[1]->Moves, stored);
}

} // namespace
