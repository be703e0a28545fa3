/*
 * Plays whole drafts over the network with two clients each and compares what they end up with
 * against the server's own record. Every frame calls Play on each Drafter, which opens the draft,
 * takes at most one move from its DraftNetworkGame and picks cards after a short wait. A client
 * may close or be told to reload at any time; it then throws its model away, loads the moves again
 * and goes on from there. All clients share one LoginInfo, so each signs in again right before it
 * reads headers or a token. One random generator with a fixed seed serves all of them.
 */
#include "foundation/ObjectExtensions.h"
#include "net/www/ZubNetworkExtensions.h"
#include "online/gloamdraft/DraftNetworkGame.h"
#include "online/gloamdraft/DraftRecords.h"
#include "support/StandInFixture.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <random>

// Two players draft online, each for himself, while the server fails in every way it can. To play more
// drafts: QUELT_ONLINE_DRAFTS=50 build/release/bin/test_online --gtest_filter='WholeDrafts*'
namespace {

using namespace quelt;
using platform::Component;
using platform::Handle;
using standin::Failure;
using Ids = std::vector<std::string>;
using Json = nlohmann::json;

// Of the game's time, in which clients wait before they ask again.
constexpr double speed = 300;

// One player. He knows only what the server has told him.
class Drafter {
public:
    // Server and generator are kept by reference and have to outlive the player.
    Drafter(int draft, const StandIn& server, std::function<void()> signIn, std::mt19937& chance)
        : id_(draft), server_(server), signIn_(std::move(signIn)), chance_(chance) {}
    ~Drafter() { Close(); }

    // One frame.
    void Play() {
        if (IsDone()) return;
        // Counts down only while the draft is closed. A pause of 0 opens it in this very frame.
        if (!owner_ && --pause_ < 0) Open();
        if (!model_) return;
        // Checked before picking and receiving, so a client whose time has come does nothing more
        // in this frame.
        if (closesIn_ && --*closesIn_ < 0) {
            ++Closings;
            return Close();
        }
        // The callback is taken out before it is called, so each one is used at most once. While
        // he sleeps it is kept, and he can still use it after waking.
        if (pick_ && !Sleeps && --thinks_ < 0) std::exchange(pick_, nullptr)(Choose());
        if (const std::optional<DraftUiMove> move = model_->ReceiveMove())
            std::visit([this](const auto& what) { Take(what); }, *move);
        // Closing destroys the model, so a reload only raises a flag, and the closing waits until
        // the move has been dealt with.
        if (mustReload_) Close();
    }
    // A draft that ends without a game leaves Game at 0, so it counts as done only once End has
    // its words.
    bool IsDone() const { return Game || !End.empty(); }

    // The game that follows, or in words how the draft ended instead.
    int Game = 0;
    std::string End;
    DraftUiGameState State;
    int MissedTurns = 0;
    // Whether the client is closed now and then, at most some frames after a pick.
    bool ComesAndGoes = false;
    // Counts the closings drawn by chance, not those that follow a reload.
    int Closings = 0;
    // How often it lost touch with the draft, and opened it anew.
    int Reopenings = 0;
    // He decides nothing.
    bool Sleeps = false;

private:
    // The owner is made first because the call is bound to it. Join runs when the reply comes,
    // some frames later.
    void Open() {
        owner_ = platform::Object::Make("Player")->Add<WwwCall>();
        signIn_();
        const auto read = [](const std::string& reply) {
            return zub::ObjectExtensions::DeSerializeJson<DraftLoadMoves>(reply);
        };
        ZubNetworkExtensions::Submit<DraftLoadMoves>(
            ZubNetworkRequest::Get(server_.Url() +
                                       "/GloamDraft/LoadDraftMoves?draftid=" + std::to_string(id_),
                                   LoginInfo::Instance()->GetAuthHeaders()),
            *owner_, read, [this](const DraftLoadMoves& draft) { Join(draft); }, {.timeout = 1});
    }

    void Join(const DraftLoadMoves& draft) {
        // Another player may have signed in since Open, and the token is read from the login
        // below.
        signIn_();
        // The moves are played again from the first one, so nothing of the old state may remain.
        State = {};
        // The draft ended while this client was closed. No model is started, so the moves are
        // carried out here to give State the final cards that Check compares.
        if (draft.gameId) {
            for (const GloamDraftMoveData& move : draft.moves) State = State.Execute(move);
            Game = *draft.gameId;
            return;
        }
        model_.emplace();
        const std::string token = LoginInfo::Instance()->UserToken();
        model_->StartNet(*owner_, {.SendUrl = server_.Url() + "/GloamDraft/AddMove",
                                   .PollUrl = server_.Url() + "/GloamDraft/LoadDraftMoves",
                                   .WebsocketUrl = server_.SocketUrl() + "/?channel=quelt-gloamdraft-" +
                                                   std::to_string(id_) + "&token=" + token,
                                   .AuthToken = token,
                                   .callTimeout = 1,
                                   .draftId = id_,
                                   .oppName = draft.oppName,
                                   .moves = draft.moves,
                                   .onMissedTurn = [this](int missed) { MissedTurns = missed; },
                                   .onEnd =
                                       [this](std::optional<int> game) {
                                           // The end may be told only once, and not after the
                                           // other kind of end.
                                           EXPECT_FALSE(IsDone());
                                           Game = game.value_or(0);
                                       },
                                   .onConcedeTimeout =
                                       [this](const std::string& end) {
                                           EXPECT_FALSE(IsDone());
                                           End = end;
                                       },
                                   .onReload = [this] { mustReload_ = true; }});
    }

    void Take(const DraftUiInitMove& move) { State = move.InitialGameState; }
    // Only the two sending modes ask for cards. Any other mode drops a callback that was not used,
    // so he never picks for a state that has passed.
    void Take(const DraftUiReceiveMove& move) {
        State = move.GameState;
        const bool isToPick =
            move.InputMode == DraftUiInputMode::Send1 || move.InputMode == DraftUiInputMode::Send2;
        pick_ = isToPick ? move.InputModeCallback : nullptr;
        thinks_ = static_cast<int>(chance_() % 10);
    }
    // Calling the action with the count leads back to onMissedTurn, which keeps it in MissedTurns.
    void Take(const DraftUiTimerMove& move) {
        if (move.MissedTurnsAction) move.MissedTurnsAction(move.MissedTurns);
    }
    // Nothing to do: how the draft ended comes through the callbacks given to StartNet.
    void Take(const DraftUiEndGameMove&) {}
    void Take(const DraftReloadGameMove& move) {
        ++Reopenings;
        move.onReload();
    }

    // Picks by chance among the cards last received: one of five, and two from a hand of any other
    // size.
    Ids Choose() {
        Ids cards = State.LastReceive;
        std::ranges::shuffle(cards, chance_);
        cards.resize(cards.size() == 5 ? 1 : 2);
        // About one pick in six is followed by a closing within some frames, perhaps before the
        // server has answered it.
        if (ComesAndGoes && chance_() % 6 == 0) closesIn_ = static_cast<int>(chance_() % 10);
        return cards;
    }
    // Whatever is on its way is lost or not, as it is when the program ends.
    void Close() {
        if (owner_) owner_->Owner().Destroy();
        owner_ = {};
        model_.reset();
        pick_ = nullptr;
        closesIn_.reset();
        mustReload_ = false;
        pause_ = static_cast<int>(chance_() % 50);
    }

    int id_;
    const StandIn& server_;
    std::function<void()> signIn_;
    std::mt19937& chance_;
    int pause_ = 0; // frames until he opens the draft again
    Handle<Component> owner_;
    std::optional<DraftNetworkGame> model_;
    std::function<void(const Ids&)> pick_;
    int thinks_ = 0; // frames until he picks
    std::optional<int> closesIn_;
    bool mustReload_ = false;
};

class WholeDraftsTest : public StandInFixture {
protected:
    struct Draft {
        int Id;
        std::array<std::unique_ptr<Drafter>, 2> Players;

        bool IsDone() const { return Players[0]->IsDone() && Players[1]->IsDone(); }
    };

    // Each player gets his own way to sign in, with name and account copied into it, because the
    // login changes hands all the time.
    Draft Start(bool isAsync = false) {
        Draft draft{server.StartDraft("Ann", "Bob", isAsync), {}};
        for (const auto& [seat, name] : {std::pair(0, "Ann"), {1, "Bob"}}) {
            const std::string id = std::to_string(server.AccountOf(name).Id);
            draft.Players[seat] = std::make_unique<Drafter>(
                draft.Id, server, [this, name = name, id] { SignIn(name, id); }, chance);
        }
        return draft;
    }
    template <class Condition>
    void PlayUntil(Draft& draft, Condition isDone) {
        // Both players move one frame before the condition is looked at, so it sees what they have
        // just done.
        ASSERT_TRUE(StandInFixture::PlayUntil(speed, [&] {
            for (const auto& player : draft.Players) player->Play();
            return isDone();
        }));
    }
    // Until the server has got so many picks.
    void PlayUntilPicked(Draft& draft, std::size_t picks) {
        // Counts the requests of the whole server, not of this draft. It is used while one player
        // sleeps, so the picks come one at a time and the exact number is not passed over.
        PlayUntil(draft, [&] { return server.Requests("AddMove").size() == picks; });
    }
    // Both have picked for a game, and the server knows the same decks.
    void Check(const Draft& draft) {
        // The decks must agree card by card and in order. Each player ends with 30 cards drafted,
        // 40 passed and 20 burned, 90 in all, however often his client was closed.
        SCOPED_TRACE("draft " + std::to_string(draft.Id));
        const Json state = Json::parse(server.StateOf(draft.Id));
        for (int seat : {0, 1}) {
            const Drafter& player = *draft.Players[seat];
            EXPECT_EQ(player.Game, state.at("gameId"));
            EXPECT_EQ(player.State.DraftedCards, Ids(state.at("decks")[seat]));
            EXPECT_EQ(player.State.DraftedCards.size(), 30u);
            EXPECT_EQ(player.State.PassedCards.size(), 40u);
            EXPECT_EQ(player.State.BurnedCards.size(), 20u);
        }
    }

    std::mt19937 chance{1};
};

TEST_F(WholeDraftsTest, BothSidesAndTheServerSeeTheSame) {
    const char* wanted = std::getenv("QUELT_ONLINE_DRAFTS");
    const int total = wanted ? std::atoi(wanted) : 8;
    // Calls that get no answer at all are limited to one for each draft on average. The kinds
    // below each strike with a chance of one in ten.
    server.AddFailure({.Address = "/GloamDraft/", .What = Failure::Silent, .Chance = 0.2, .Times = total});
    for (const Failure::Kind kind :
         {Failure::Dropped, Failure::Lost, Failure::Late, Failure::Refused, Failure::Rubbish,
          Failure::MessageDropped, Failure::MessageLate, Failure::MessageTwice, Failure::MessageSwapped,
          Failure::MessageRubbish, Failure::MessageCut})
        server.AddFailure({.What = kind, .Chance = 0.1, .Seconds = 0.05});

    std::vector<Draft> drafts;
    for (int i = 0; i < total; ++i) {
        // Every other one is by turns, and the clients come and go.
        drafts.push_back(Start(i % 2 != 0));
        for (const auto& player : drafts.back().Players) player->ComesAndGoes = i % 2 != 0;
    }
    // All drafts run side by side, one frame of each in turn. The limit grows with their number by
    // whole division: 8 drafts give 2, and 50 give 7.
    EXPECT_TRUE(StandInFixture::PlayUntil(
        speed,
        [&] {
            for (Draft& draft : drafts)
                for (const auto& player : draft.Players) player->Play();
            return std::ranges::all_of(drafts, &Draft::IsDone);
        },
        2 + total / 10))
        << std::ranges::count_if(drafts, &Draft::IsDone) << " of " << total << " have ended";

    int closings = 0, reopenings = 0;
    for (const Draft& draft : drafts) {
        Check(draft);
        for (const auto& player : draft.Players) {
            closings += player->Closings;
            reopenings += player->Reopenings;
        }
    }
    std::printf("%d drafts; clients were closed %d times and lost touch %d times\n", total, closings,
                reopenings);
}

// Ann picks, Bob does not, and after the time has passed the server picks for him. Check at the
// end shows that he has the cards chosen in his place.
TEST_F(WholeDraftsTest, TheServerPicksForASleeper) {
    Draft draft = Start();
    Drafter& bob = *draft.Players[1];
    bob.Sleeps = true;
    PlayUntilPicked(draft, 1);
    server.PassTime(draft.Id, 40);
    PlayUntil(draft,
              [&] { return bob.MissedTurns == 1 && bob.State.CurrentState == DraftUiStateEnum::Received4; });

    // What he picks before he hears that he was late comes too late.
    server.AddFailure({.Address = "gloamdraft", .What = Failure::MessageDropped});
    PlayUntilPicked(draft, 2);
    server.PassTime(draft.Id, 50);
    bob.Sleeps = false;
    PlayUntil(draft, [&] { return draft.IsDone(); });
    EXPECT_EQ(bob.Reopenings, 1);
    Check(draft);
}

TEST_F(WholeDraftsTest, BothHearHowADraftEndsEarly) {
    const std::string won = "You have won!\n<size=20> Your opponent ", lost = "You have lost! You ";
    Draft late = Start();
    late.Players[0]->Sleeps = true;
    // In each round Bob picks and Ann lets the time run out. The third missed turn ends the draft.
    for (std::size_t picks : {1, 2, 3}) {
        PlayUntilPicked(late, picks);
        server.PassTime(late.Id, 50);
    }
    PlayUntil(late, [&] { return late.IsDone(); });
    EXPECT_EQ(late.Players[0]->End, lost + "timed out");
    EXPECT_EQ(late.Players[1]->End, won + "timed out");

    Draft given = Start();
    PlayUntil(given, [&] { return given.Players[0]->State.DraftedCards.size() == 4; });
    // The request takes its headers from the login, which may be Ann's at this moment. Bob gives
    // up from outside his client, so both clients have to hear of it from the server.
    SignIn("Bob", "2");
    const Handle<Component> owner = MakeOwner();
    // A refused request fails the test here, instead of leaving it to wait for an end that does
    // not come.
    ZubNetworkExtensions::SubmitOnce(
        ZubNetworkRequest::FormPost(server.Url() + "/GloamDraft/Concede",
                                    LoginInfo::Instance()->GetAuthHeaders(),
                                    {{"draftid", std::to_string(given.Id)}}),
        *owner, [](const std::string&) {},
        [](const HttpStatusException& error) { FAIL() << error.Message(); });
    PlayUntil(given, [&] { return given.IsDone(); });
    EXPECT_EQ(given.Players[0]->End, won + "conceded");
    EXPECT_EQ(given.Players[1]->End, lost + "conceded");
}

} // namespace
