// Games against another player on the board. Ann sits there; Bob plays without one.
#include "ai/LegalMoves.h"
#include "ai/VaskAi2.h"
#include "board/BattleboardUIController.h"
#include "cards/XmlLoaders.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "engine/Scenario.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "net/rtnet/NetworkHelpers.h"
#include "net/www/WwwCall.h"
#include "online/board/NetworkBattleBoardController.h"
#include "online/NotifiedGames.h"
#include "online/PlayOnlineScreenStarter.h"
#include "online/queue/RtQueueMan.h"
#include "platform/core/WebRequest.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "ServerFirst.h"

#include <nlohmann/json.hpp>

using namespace platform;
using namespace quelt;
using namespace QueltServerCore;
using standin::Failure;

namespace {

// His side of a game, as the server has it when he joins.
class Bob {
public:
    explicit Bob(const std::string& reply)
        : Seat(OnlineGameItem::OfReply(zub::ObjectExtensions::ParseJson(reply))),
          owner_(Object::Make("Bob")->Add<WwwCall>()) {
        owner_->Owner().SurviveLoads();
        const CardLibrary library(std::make_shared<OrvelXmlLoader>());
        const StartBattleboardDetails details = Seat.Details(OnlineMoves::OfGameReply(reply), false, library);
        game_.emplace(details.ReplayData.State);
        details.startup(*game_);
        for (const GameMovePtr& move : details.ReplayData.Moves) *game_ = move->ProcessMove(*game_);
        Seat.Connect({standin::Games::SendPath, standin::Games::PollPath, 1}, *owner_);
    }
    ~Bob() {
        if (owner_) owner_->Owner().Destroy();
    }

    void Play() {
        Seat.Receive();
        if (game_->State.GameEnded() || !Seat.IsAllSent()) return;
        if (game_->State.ActingPlayer().PlayerId() == Seat.PlayerId()) {
            if (!Decides) return;
            VaskAi2 player(game_->State);
            const GameMovePtr move = LegalMoves::NextMove(player, *game_);
            *game_ = move->ProcessMove(*game_);
            Seat.Send(*move, game_->State);
        } else if (const auto taken = Seat.Take(game_->State)) {
            EXPECT_EQ(taken->Is, OnlineSeat::Verdict::Valid);
            *game_ = taken->Move->ProcessMove(*game_);
        }
    }
    void Send(const GameMove& move) { Seat.Send(move, game_->State); }
    void Concede() {
        Seat.Concede(
            *owner_, [] {}, [](const auto&) {});
    }

    OnlineSeat Seat;
    bool Decides = true;

private:
    Handle<Component> owner_;
    std::optional<GameContext> game_;
};

class OnlineBoardTest : protected ServerFirst, public GameFixture {
protected:
    OnlineBoardTest() {
        Loop.Join(Stage::FrameEnd, [this] {
            if (bob) bob->Play();
        });
    }
    ~OnlineBoardTest() override {
        bob.reset();
        zub::Settings::Close();
    }

    void SignIn(const char* name, const char* id) {
        LoginInfo::Instance()->RecordLogin(name, Server.TokenOf(name), id);
    }
    std::string Load(int game) {
        WebRequest request("get", Server.Url() + "/Game/ListMoves?GameId=" + std::to_string(game));
        request.SetHeader("Auth", Server.TokenOf("Bob"));
        std::string reply;
        const auto exchange = request.Send([&](const WebReply& answer) { reply = answer.Body; });
        EXPECT_TRUE(PumpUntil([&] { return !reply.empty(); }));
        return NetworkHelpers::DecryptAes(NetworkHelpers::GetResultMessage(reply).Value(),
                                          QueltClientConfig::networkKey().Salt(game))
            .Value();
    }
    // Both sit down; Ann has come from the hub.
    void Begin(standin::GameStart start = {}) {
        if (!start.Seed) start.Seed = 7;
        game = Server.StartGame("Ann", "Bob", start);
        SignIn("Bob", "2");
        bob = std::make_unique<Bob>(Load(game));
        SignIn("Ann", "1");
        if (start.IsAsync) {
            PlayOnlineScreenStarter::Open(0);
            Wait("PlayOnline2");
            PlayOnlineScreenStarter::OpenOnlineGame(game, 0);
        } else {
            PlayOnlineScreenStarter::Open(0); // which opens it
        }
        Wait("PlayScreen");
        ASSERT_TRUE(WaitForQuestion());
    }
    void Decide() {
        VaskAi2 player(Board().State());
        Board().ExecuteMove(LegalMoves::NextMove(player, GameContext(Board().State())));
    }
    // The server has the line cut, so far as Ann's moves are concerned.
    void CutLine() { Server.AddFailure({.Address = "/Game/", .What = Failure::Dropped}); }
    static std::string Stack() {
        std::string names;
        for (const auto& item : Nav2Manager::Instance()->Stack()) names += item.Name + " ";
        return names;
    }
    NetworkBattleBoardController& Online() { return *platform::Find<NetworkBattleBoardController>(); }
    bool HasBoardOf(int id) {
        return Until([&] {
            const auto board = platform::Find<NetworkBattleBoardController>();
            return board && board->GetGameId() == std::to_string(id) && Board().GameDetails();
        });
    }
    std::string Told() {
        EXPECT_TRUE(Until([&] { return IsShown("Message"); }));
        Frames(10, 0.05);
        return Get<TextMesh>("Message/Box/Text/Words").PlainText();
    }
    void IsReopened(const Handle<Component>& before) {
        ASSERT_TRUE(Until([&] { return !before; }));
        Wait("PlayScreen");
        ASSERT_TRUE(Until([&] { return IsShown("Message") || Board().Answers.IsOpen(); }));
        Frames(8, 0.05);
        EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
    }
    // Answers the popup.
    void Restart() {
        const Handle<Component> before = Online();
        Click("Message/Box/Buttons/Button1");
        IsReopened(before);
    }
    // Where the player stays, though the game may still run.
    void IsBackInHub() {
        Wait("PlayOnline2");
        ASSERT_TRUE(Until([&] { return IsShown("Bob"); }));
        Frames(20, 0.05);
        EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 ");
    }
    // Until the end of the game is told.
    bool HasEnded() {
        return Until([&] { return Board().State().GameEnded(); }) && WaitForEndPanel();
    }
    bool WaitForEndPanel() {
        return Until([&] { return IsShown("End"); }, 30);
    }

    int game = 0;
    std::unique_ptr<Bob> bob;
};

TEST_F(OnlineBoardTest, ShowsWhatTheServerHas) {
    Begin();
    KeepPicture("online_begin");
    EXPECT_TRUE(Find("Me/Clock").IsActive());
    EXPECT_FALSE(Find("Me/MoveClock").IsActive()) << "only for developers";
    for (int i = 0; i < 12; ++i) {
        ASSERT_TRUE(Until([&] { return Online().IsAllSent(); }));
        EXPECT_EQ(DescribeState(Board().State()).dump(), Server.StateOf(game)) << "at decision " << i;
        Decide();
        if (!WaitForQuestion()) break;
    }
    KeepPicture("online_later");
    EXPECT_EQ(Errors, std::vector<std::string>());

    bob->Concede();
    EXPECT_TRUE(HasEnded());
    EXPECT_EQ(Board().State().WinnerId(), 0);
    Frames(80, 0.05);
    KeepPicture("online_won");
}

TEST_F(OnlineBoardTest, AConcessionEndsItOnlyWhenTheServerKnows) {
    Begin();
    const auto concede = [&] {
        Click("MenuButton");
        Frames(20, 0.05);
        KeepPicture("online_menu");
        Click("Concede");
        Frames(20, 0.05);
        Click("ConfirmPopup/Box/Buttons/Ok");
    };
    Server.AddFailure({.Address = "/Game/Concede", .What = Failure::Refused, .Times = 1, .Status = 503});
    concede();
    EXPECT_NE(Told(), "");
    EXPECT_FALSE(Board().State().GameEnded());
    PressKey(Key::Return);
    Frames(20, 0.05);
    concede();
    EXPECT_TRUE(HasEnded());
    EXPECT_EQ(Board().State().WinnerId(), 1);
}

TEST_F(OnlineBoardTest, AClockThatRunsOutEndsIt) {
    Begin();
    bob->Decides = false;
    Server.PassTime(game, 3000);
    EXPECT_TRUE(HasEnded());
    EXPECT_EQ(Board().State().WinnerId(), 1) << "Ann had to decide";
    EXPECT_EQ(Board().State().EndGameReason(), EndGameReason::Timer);
}

TEST_F(OnlineBoardTest, AMoveOfTheLastSecondsIsNotTheEnd) {
    Begin();
    // Until there is a move after which Ann goes on.
    GameMovePtr move;
    while (!move) {
        VaskAi2 player(Board().State());
        const GameContext now(Board().State());
        const GameMovePtr next = LegalMoves::NextMove(player, now);
        if (next->ProcessMove(now).State.ActingPlayer().PlayerId() == 0) {
            move = next;
        } else {
            Board().ExecuteMove(next);
            ASSERT_TRUE(WaitForQuestion());
        }
    }
    Server.PassTime(game, 170);
    Frames(120, 0.05); // a poll tells
    Server.AddFailure({.Address = "-game-", .What = Failure::MessageDropped});
    Server.AddFailure({.Address = "/Game/SendMove", .What = Failure::Lost, .Times = 1});
    CutLine();
    Board().ExecuteMove(move);
    Frames(60, 0.25);
    EXPECT_FALSE(Board().Answers.IsOpen()) << "her time is up";
    const Handle<Component> before = Online();
    Server.ClearFailures();
    IsReopened(before);
    EXPECT_EQ(DescribeState(Board().State()).dump(), Server.StateOf(game));
    Decide();
    EXPECT_TRUE(Until([&] { return Online().IsAllSent(); }));
}

TEST_F(OnlineBoardTest, NobodyLeavesAMoveBehind) {
    Begin({.IsAsync = true});
    CutLine();
    Decide();
    Frames(30, 0.05);
    KeepPicture("online_sending");
    EXPECT_TRUE(IsShown("Sending"));
    Frames(220, 0.05);
    KeepPicture("online_waiting");
    EXPECT_EQ(Get<Label>("Sending/Words").Text(), "Waiting for the connection");

    Online().uiController->BackClick();
    EXPECT_EQ(Told(), "Sending your move...");
    KeepPicture("online_leaving");
    PressKey(Key::Escape);
    Frames(20, 0.05);
    EXPECT_FALSE(IsShown("Message"));
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ") << "he stays";
    Online().uiController->BackClick();
    Told();
    Server.ClearFailures();
    Wait("PlayOnline2");
    EXPECT_EQ(Server.MovesOf(game).back().Sender, 1) << "the move has gone first";
}

TEST_F(OnlineBoardTest, WhatTheServerRefusesLeadsToItsGame) {
    Begin();
    const auto refuse = [&] {
        Server.AddFailure({.Address = "/Game/SendMove", .What = Failure::Refused, .Times = 1, .Status = 409});
        Decide();
        EXPECT_EQ(Told(), "Network Error!");
    };
    for (int i = 0; i < 3; ++i) {
        refuse();
        KeepPicture("online_refused");
        Restart();
    }
    refuse();
    Click("Message/Box/Buttons/Button2");
    IsBackInHub();
    // The game still runs, and is one click away.
    Click("Bob");
    Wait("PlayScreen");
    ASSERT_TRUE(WaitForQuestion());
    Click("MenuButton");
    Frames(20, 0.05);
    Click("ToLobby");
    Wait("LobbyScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen ");
}

TEST_F(OnlineBoardTest, EveryRestartKeepsTheWayBack) {
    for (const bool isAsync : {true, false}) {
        SCOPED_TRACE(isAsync);
        Begin({.IsAsync = isAsync});
        Online().EmulateNetworkError();
        EXPECT_EQ(Told(), "Invalid move: emulated move");
        Restart();
        const Handle<Component> before = Online();
        Online().OnDisconnect(); // asks nothing
        IsReopened(before);
        Online().HandleNetworkError("It's late.");
        EXPECT_EQ(Told(), "Fatal network error!\nIt's late.");
        PressKey(Key::Return);
        IsBackInHub();
        Nav2Manager::Instance()->PopScreen();
        Wait("LobbyScreen");
    }
}

TEST_F(OnlineBoardTest, ARestartWithoutALineLeadsBack) {
    Begin();
    CutLine();
    Online().EmulateNetworkError();
    Told();
    Click("Message/Box/Buttons/Button1");
    Wait("DoNetworkScreen2");
    EXPECT_EQ(Told(), "Server returned nothing. Please check your connection and try again.");
    PressKey(Key::Return);
    Server.ClearFailures();
    IsBackInHub();
}

TEST_F(OnlineBoardTest, WhoIsForgottenSignsInToGoOn) {
    Begin();
    Decide();
    ASSERT_TRUE(Until([&] { return Online().IsAllSent(); }));
    const auto restart = [&] {
        Server.AddFailure({.Address = "/Game/", .What = Failure::Refused, .Status = 401});
        EXPECT_EQ(Told(), "Your session has ended.\nPlease sign in again.");
        Server.ClearFailures();
        Click("Message/Box/Buttons/Button1");
        Wait("LoginTest3");
    };
    restart();
    Click("User");
    Type("Ann");
    Click("Password");
    Type("lamplight");
    PressKey(Key::Return);
    Wait("PlayScreen");
    ASSERT_TRUE(WaitForQuestion());
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
    EXPECT_EQ(DescribeState(Board().State()).dump(), Server.StateOf(game));

    restart();
    PressKey(Key::Escape);
    Wait("PlayOnline2");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 ");
}

TEST_F(OnlineBoardTest, NoOtherFailureHidesThatThePlayerIsForgotten) {
    Begin({.IsAsync = true});
    bob->Decides = false;
    while (Board().State().ActingPlayer().PlayerId() == 0) {
        Decide();
        Frames(40, 0.05);
    }
    ASSERT_TRUE(Until([&] { return IsShown("NextGame"); }));
    const std::pair<const char*, std::function<void()>> calls[] = {
        {"/Game/NextGame", [&] { Click("NextGame"); }},
        {"/Game/Concede", [&] { Board().ExecuteMove(std::make_shared<ConcedeMove>(0)); }},
    };
    for (const auto& [address, call] : calls) {
        SignIn("Ann", "1");
        Server.AddFailure({.Address = address, .What = Failure::Refused, .Status = 401, .Sentence = "Who?"});
        call();
        ASSERT_TRUE(Until([] { return LoginInfo::HasExpired(); })) << address;
        Rest(40);
        EXPECT_EQ(Told(), "Your session has ended.\nPlease sign in again.") << address;
        Find("Message").SetActive(false);
    }
}

TEST_F(OnlineBoardTest, AnotherGameWaitsForTheMoveOfThisOne) {
    Begin({.IsAsync = true});
    auto moves = Server.MovesOf(game).size();
    const auto moveWithoutLine = [&] {
        CutLine();
        Decide();
        Frames(10, 0.05);
    };
    const auto hasGoneFirst = [&](int next, const std::string& stack) {
        Server.ClearFailures();
        ASSERT_TRUE(HasBoardOf(next));
        EXPECT_EQ(Stack(), stack);
        EXPECT_EQ(Server.MovesOf(game).size(), ++moves);
    };
    moveWithoutLine();
    const int other = Server.StartGame("Bob", "Ann", {.IsAsync = true});
    platform::Find<BattleboardNotificationHandler>()->ClickNotification(
        ZubNotification::From("", R"({"gameid": ")" + std::to_string(other) + R"("})"));
    EXPECT_EQ(Told(), "Sending your move...");
    hasGoneFirst(other, "Start LobbyScreen PlayScreen ");

    PlayOnlineScreenStarter::OpenOnlineGame(game, 1);
    ASSERT_TRUE(HasBoardOf(game));
    ASSERT_TRUE(WaitForQuestion());
    moveWithoutLine();
    RtQueueMan::Instance()->JoinQueue(OnlineGameType::Random30, {}, 0);
    WebRequest opponent("post", Server.Url() + "/newmatch/JoinRealTimeQueue3");
    opponent.SetHeader("Auth", Server.TokenOf("Cora"));
    opponent.Body = "mmdata=Random30";
    opponent.Send([](const WebReply&) {});
    EXPECT_EQ(Told(), "An opponent has been found. Sending your move...");
    KeepPicture("match_over_move");
    hasGoneFirst(other + 1, "Start LobbyScreen PlayOnline2 PlayScreen ");
}

TEST_F(OnlineBoardTest, AnInvalidMoveIsNotPlayed) {
    Begin({.HasRules = false});
    bob->Decides = false;
    // The server takes whatever it is told.
    while (Board().State().ActingPlayer().PlayerId() == 0) {
        Decide();
        Frames(40, 0.05);
    }
    bob->Send(EndGameMove(1));
    EXPECT_EQ(Told(), "Invalid move: InvalidAction");
    KeepPicture("online_invalid");
    EXPECT_FALSE(Board().State().GameEnded());
    Click("Message/Box/Buttons/Button2");
    ASSERT_TRUE(Until([&] { return !Server.Requests("ReportInvalidMove").empty(); }));
    ASSERT_TRUE(Until([&] { return Told().starts_with("Something went wrong"); }));
    EXPECT_EQ(Server.Requests("ReportInvalidMove").back().FormValue("GameId"), std::to_string(game));
    PressKey(Key::Return);
    IsBackInHub();
}

TEST_F(OnlineBoardTest, AGameThatCannotBePlayedThroughIsTold) {
    Begin({.HasRules = false});
    bob->Send(ResolveEffectMove(1000)); // the server takes whatever it is told
    ASSERT_TRUE(Until([&] { return bob->Seat.IsAllSent(); }));
    bob.reset();
    const Handle<Component> before = Online();
    Online().OnDisconnect();
    ASSERT_TRUE(Until([&] { return !before; }));
    Wait("PlayScreen");
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(Told(), "This game can't be opened.");
        Restart();
    }
    EXPECT_EQ(Told(), "This game can't be opened.");
    Click("Message/Box/Buttons/Button2");
    IsBackInHub();
}

TEST_F(OnlineBoardTest, OneGameByTurnsLeadsToTheNext) {
    const int other = Server.StartGame("Bob", "Ann", {.IsAsync = true, .Seed = 5});
    Begin({.IsAsync = true});
    bob->Decides = false;
    EXPECT_FALSE(IsShown("NextGame"));
    while (Board().State().ActingPlayer().PlayerId() == 0) {
        Decide();
        Frames(40, 0.05);
    }
    ASSERT_TRUE(Until([&] { return Find("Sent/Panel/Words").IsActive(); }));
    Frames(60, 0.05);
    KeepPicture("online_next");
    Click("NextGame");
    EXPECT_TRUE(HasBoardOf(other));
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
}

} // namespace
