/*
 * Runs one online game on a board. StartGame makes the seat, gives the board callbacks for own
 * moves, the opponent's input and the end, then connects and starts the board. After that OnFrame
 * polls the seat for clocks, an end or an error, while routines wait for moves to go out or come
 * in. All of them share stage_, which decides what may still be sent, shown or left. A game that
 * has parted from the server's is not repaired here: Reopen loads it again on a new board.
 */
#include "online/board/NetworkBattleBoardController.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/ui/BbTimer.h"
#include "board/ui/SettingsPopup.h"
#include "cards/XmlLoaders.h"
#include "client/LoginInfo.h"
#include "client/ZubVersionNumber.h"
#include "engine/IGameController.h"
#include "engine/Scenario.h"
#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "net/diag/QueltBugReporterLogs.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/www/FailureMessage.h"
#include "net/www/FailureText.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallPopupV2.h"
#include "online/board/DebugTimersController.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/anim/ZubAnimHelper.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>

namespace quelt {

using namespace QueltServerCore;
using platform::Operation;
using platform::Required;
using zub::Field;
using This = NetworkBattleBoardController;

namespace {

const zub::Member members[] = {
    Required(Field<&This::board>("board")),
    Required(Field<&This::uiController>("uiController")),
    Required(Field<&This::LocalTimerView>("LocalTimerView")),
    Required(Field<&This::OppTimerView>("OppTimerView")),
    Required(Field<&This::LocalDebugTurnTimerView>("LocalDebugTurnTimerView")),
    Required(Field<&This::OppDebugTurnTimerView>("OppDebugTurnTimerView")),
    Required(Field<&This::networkActiveObject>("networkActiveObject")),
    Required(Field<&This::_sender>("_sender")),
    Required(Field<&This::_poller>("_poller")),
    Required(Field<&This::cheaterReport>("cheaterReport")),
    Required(Field<&This::nextGameBtn>("nextGameBtn")),
    Required(Field<&This::sentPanel>("sentPanel")),
    Required(Field<&This::errorEmulatorButton>("errorEmulatorButton")),
    Operation<&This::HandleNetworkError>("HandleNetworkError"),
    Operation<&This::EmulateNetworkError>("EmulateNetworkError"),
    Operation<&This::LeaveToLobby>("LeaveToLobby"),
};

// Seconds between two ticks, so twice a second. Times from the server are passed on as they come,
// without waiting for a tick.
constexpr double tickTime = 0.5;
constexpr int moveTimeout = 10;

const std::shared_ptr<zub::ZubLog>& logger() {
    static const std::shared_ptr<zub::ZubLog> log = zub::ZubLogger::GetLog("NetworkBattleBoard");
    return log;
}

// The one time base for startedAt_, UpdateTimers and Tick. Times from another clock can't be mixed
// with these.
double now() {
    return zub::Clock::Current().RealTime();
}

// For both players. Less than a second may just have been told too late.
bool isTimeLeft(const OnlineSeat::Status& clocks) {
    // The lowest of the four decides: 120, 95, 0 and 30 give 0, so no time is left, while a lowest
    // value of exactly 1 still counts.
    return std::min(
               {clocks.P1GameTimeout, clocks.P2GameTimeout, clocks.P1TurnTimeout, clocks.P2TurnTimeout}) >= 1;
}

// What a player is told who has reported an invalid move.
class CheaterException : public zub::Error {
public:
    // Not thrown here: SendReport makes one just to take its text.
    CheaterException()
        : Error(
              "Something went wrong, and a report has been sent to the Quelt team. This game will now end.") {
    }
    const char* TypeName() const override { return "CheaterException"; }
};

} // namespace

const zub::MemberTable This::Members{"NetworkBattleBoardController", &Component::Members, members};

void This::OnWake() {
    errorEmulatorButton->Owner().SetActive(false);
}

// --- The beginning ---

void This::StartGame(const OnlineGameItem& game, const std::vector<GameMovePtr>& moves, bool streamingMode) {
    // The session has ended while the board was loaded.
    if (!LoginInfo::IsSignedIn()) return PlayOnlineScreenStarter::OpenOnlineGame(game.GameId, 1);
    QueltNotificationsManager::Forget(game.GameId);
    // The seat is empty until here, which is why GetGameId, IsAsync and IsAllSent test for it
    // first: they can be asked before a game has started.
    seat_.emplace(game);
    // Taken before the board loads, because SetFirstTimes counts the first clocks from this
    // moment.
    startedAt_ = now();
    _reset = {"Restart", [this] { Reopen(); }};
    session_.Follow(*this, {}, [this] { OnAbnormalSituation(SignedOutText); });
    try {
        Details details = GetOnlineGameDetails(moves, streamingMode);
        // A replay that could not be built comes back as text. Thrown here, it ends in the same
        // handler as the exceptions of the other steps.
        if (!details.ReplayData.Error.empty()) throw zub::InvalidOperationError(details.ReplayData.Error);
        // A game by turns gets no timers: timersController_ stays null, and HasClocks answers
        // false.
        if (!IsAsync()) CreateTimers();
        uiController->gameType = details.gameType;
        // Before the board starts, because SendMove sends nothing while the seat is not connected.
        // The game type is read above for a similar reason: details is moved away in the next
        // step.
        StartNetwork();
        board->StartBoard2(std::move(details));
    } catch (...) {
        logger()->LogException(std::current_exception());
        OnAbnormalSituation("This game can't be opened.");
    }
}

// Takes the start details from the seat and hooks this controller into them. The callbacks capture
// this, so the board must not call them once the controller is gone.
StartBattleboardDetails This::GetOnlineGameDetails(const std::vector<GameMovePtr>& moves,
                                                   bool streamingMode) {
    Details details = seat_->Details(moves, streamingMode, CardLibrary(std::make_shared<OrvelXmlLoader>()));
    // Called for moves of both sides. SendMove tells them apart by isOpp.
    details.SaveGameAction = [this](GameMovePtr move, bool isOpp, const GameState& state,
                                    Details::Continuation onEnd) {
        SendMove(*move, isOpp, state, std::move(onEnd));
    };
    details.EndGameAction = [this](int, EndGameReason) {
        StopTimers();
        ShowWaitingByTurns(false);
    };
    details.oppInput = [this](const GameState&, platform::Component&, Details::MoveCallback callback,
                              Details::ErrorCallback onError) {
        if (stage_ == Stage::TimeIsUp) stage_ = Stage::Running; // the player's last move was in time
        AskOpponent(std::move(callback), std::move(onError));
        ShowWaitingByTurns(IsAsync());
    };
    // Puts a wait into the board's queue that ends when the own moves are sent.
    details.OnCardReveal = [this] { board->Queue().Add(*this, [this] { return WaitForAllSent(); }); };
    if (!IsAsync())
        details.OnPhaseChanged = [this](bool isLocalPlayerMove) {
            // The timers can be gone already: StopTimers drops them when the game ends.
            if (timersController_) timersController_->SetPlayerMove(isLocalPlayerMove);
        };
    return details;
}

void This::StartNetwork() {
    seat_->Connect({_sender->endpoint, _poller->endpoint, moveTimeout}, *this);
    // A game by turns keeps the plain exit button. One with clocks swaps it for another that leads
    // to LeaveToLobby.
    if (IsAsync()) return;
    const SettingsPopup& menu = *uiController->settingsPopup;
    menu.exitButton->Owner().SetActive(false);
    menu.exitRealtimeButton->SetActive(true);
    FlexEvents::SetAction(
        menu.exitRealtimeButton->InChildren<platform::Button>(platform::Search::All)->OnClick,
        [this] { LeaveToLobby(); });
}

std::string This::GetGameId() const {
    return seat_ ? std::to_string(seat_->Game().GameId) : "";
}

void This::OnFrame() {
    if (!seat_ || !seat_->IsConnected()) return;
    // Compares by the order of the enum: the sign can show from Loading to GivenUp, and not from
    // Failed on. AllowsQuit draws the same border, so a new stage has to be put on the right side
    // of it.
    networkActiveObject->SetActive(stage_ < Stage::Failed && !IsAllSent());
    // The board loads its pictures first.
    if (!board->GameDetails()) return;
    if (stage_ == Stage::Loading) {
        stage_ = Stage::Running;
        SetFirstTimes(); // whoever has to act has lost that time
    }
    const OnlineSeat::News news = seat_->Receive();
    // Clocks and an end are dealt with before an error of the same news, because the error aborts
    // the seat.
    if (news.Clocks || news.End) OnGameStatus(news);
    if (news.Error) {
        logger()->LogWarning(zub::MessageOf(news.Error));
        OnAbnormalSituation("Network Error!");
    }
}

// --- Own moves ---

void This::SendMove(const GameMove& move, bool isOpp, const GameState& state, Details::Continuation onEnd) {
    // A concession has its own request and doesn't go through Send. It is tested before isOpp, so
    // that the opponent's concession reaches Concede as well.
    if (dynamic_cast<const ConcedeMove*>(&move)) return Concede(isOpp, std::move(onEnd));
    // The opponent's moves came from the server and don't go back to it. The continuation still
    // has to run, or the board would wait for it in vain.
    if (isOpp || !seat_->IsConnected()) {
        if (onEnd) onEnd();
        return;
    }
    if (seat_->Send(move, state) == SendResult::Ok) {
        // Ok doesn't mean that the move has arrived, so the continuation waits until everything is
        // sent.
        if (onEnd) StartRoutine(RunWhenSent(std::move(onEnd)));
        return;
    }
    logger()->LogWarning("[OnGameEvent] OUT OF SYNC!");
    // The continuation is not called here: this board is given up, and the new one starts from the
    // server's state.
    OnDisconnect();
}

void This::Concede(bool isOpp, Details::Continuation onEnd) {
    // The request makes its caller lose, so it must not reach a game that is still running.
    if (stage_ == Stage::GivenUp) return;
    // Of the other player's concession the server knows already: nobody has to wait for this.
    uiController->BlockPopup->SetActive(!isOpp);
    // Both outcomes lift the block, but the continuation runs only after success. A failed request
    // shows its error instead.
    seat_->Concede(
        *this,
        [this, onEnd = std::move(onEnd)] {
            uiController->BlockPopup->SetActive(false);
            if (onEnd) onEnd();
        },
        [this, isOpp](const HttpStatusException& error) {
            uiController->BlockPopup->SetActive(false);
            // The end of the session has been told already.
            if (isOpp || LoginInfo::HasExpired()) return;
            uiController->infoPopup->Show({.text = FailureText(error), .button1Text = "OK"});
        });
}

// Has no time limit: it ends when IsAllSent turns true, however long that takes.
zub::Routine This::WaitForAllSent() {
    co_await zub::Until([this] { return IsAllSent(); });
}

// The continuation is taken by value, so that it lives in the routine while this waits.
zub::Routine This::RunWhenSent(Details::Continuation onEnd) {
    zub::Routine sent = WaitForAllSent();
    co_await sent;
    onEnd();
}

// --- The other player's moves ---

void This::AskOpponent(Details::MoveCallback callback, Details::ErrorCallback onError) {
    // One wait at a time: two of them would take moves from the same seat, and each could get what
    // the other needs.
    StopRoutine(waiting_);
    waiting_ = StartRoutine(WaitForNextMove(std::move(callback), std::move(onError)));
}

// Waits until the own moves are out, then until the seat has a move to give, and acts on its
// verdict. The own moves go first, since the opponent's next move answers them. Only a Valid move
// gets to the callback.
zub::Routine This::WaitForNextMove(Details::MoveCallback callback, Details::ErrorCallback onError) {
    zub::Routine sent = WaitForAllSent();
    co_await sent;
    std::optional<OnlineSeat::Taken> taken = seat_->Take(board->State());
    // Asks once a frame, each time with the board's state of that moment.
    while (!taken) {
        co_await zub::NextFrame();
        taken = seat_->Take(board->State());
    }
    ShowWaitingByTurns(false);
    switch (taken->Is) {
    // The move is dropped: neither the callback nor onError runs.
    case OnlineSeat::Verdict::TooLate:
        break;
    case OnlineSeat::Verdict::OutOfSync:
        OnDisconnect();
        break;
    case OnlineSeat::Verdict::Invalid:
        ShowInvalidMove(taken->Move->Kind(), zub::ToText(taken->Result));
        break;
    case OnlineSeat::Verdict::Valid:
        UpdateTimers(taken->Clocks, now());
        // Has to come before the callback. Playing the concession on the board leads back through
        // SendMove to Concede, and there GivenUp holds back the request that would make this
        // player the loser.
        if (dynamic_cast<const ConcedeMove*>(taken->Move.get())) stage_ = Stage::GivenUp;
        try {
            // What goes wrong while the move is played is handed to the board's own error callback
            // and doesn't escape from the routine.
            callback(taken->Move);
        } catch (...) {
            onError(std::current_exception());
        }
    }
}

void This::ShowWaitingByTurns(bool isWaiting) {
    nextGameBtn->SetActive(isWaiting);
    sentPanel->SetActive(isWaiting);
}

void This::OnGameStatus(const OnlineSeat::News& news) {
    // An own concession has ended the game before the server tells of it.
    if (news.End && !board->State().GameEnded()) board->GameController()->ExecuteMove(news.End, true);
    if (!news.Clocks) return;
    // Does nothing when the end played above has already stopped the timers.
    UpdateTimers(*news.Clocks, now());
    // A move of the last seconds has reached the server in time. What the opponent has played since then may
    // be lost here.
    if (stage_ == Stage::TimeIsUp && !news.End && IsAllSent() && isTimeLeft(*news.Clocks)) Reopen();
}

// --- Clocks ---

void This::CreateTimers() {
    for (const auto& view : {LocalTimerView, OppTimerView}) view->Init();
    const auto onExpired = [this] { OnTimeExpired(); };
    // Only a developer's seat has the two turn timers. For others their views are not even
    // initialised.
    if (!seat_->IsDev()) {
        timersController_ =
            std::make_unique<TimersController>(*LocalTimerView, *OppTimerView, seat_->PlayerId(), onExpired);
    } else {
        for (const auto& view : {LocalDebugTurnTimerView, OppDebugTurnTimerView}) view->Init();
        timersController_ =
            std::make_unique<DebugTimersController>(*LocalTimerView, *OppTimerView, *LocalDebugTurnTimerView,
                                                    *OppDebugTurnTimerView, seat_->PlayerId(), onExpired);
    }
    SetFirstTimes(); // a game that has ended already has no other
    StartRoutine(TickTimers());
}

void This::SetFirstTimes() {
    const OnlineGameItem& game = seat_->Game();
    // Dated back to startedAt_ and not to now: with 60 seconds left at the start and 8 spent on
    // loading, the count begins at that earlier moment, so about 52 remain.
    UpdateTimers(
        {game.player1secondsleft, game.player2secondsleft, game.player1timeoutleft, game.player2timeoutleft},
        startedAt_);
}

// The time is the moment at which the four values were true. UpdateTimer wants both turn times
// before both game times, and as all four have one type, a mix-up would still compile.
void This::UpdateTimers(const OnlineSeat::Status& clocks, double time) {
    if (timersController_)
        timersController_->UpdateTimer(clocks.P1TurnTimeout, clocks.P2TurnTimeout, clocks.P1GameTimeout,
                                       clocks.P2GameTimeout, time);
}

zub::Routine This::TickTimers() {
    // Runs on after the game has ended, so the pointer is tested anew at each tick. While the
    // board is loading there are no ticks, and no time can run out.
    while (true) {
        co_await zub::Seconds(tickTime);
        if (timersController_ && stage_ != Stage::Loading) timersController_->Tick(now());
    }
}

// The player is late. What becomes of the game is the server's word.
void This::OnTimeExpired() {
    if (stage_ == Stage::Loading) return;
    board->NullInput();
    // When the opponent is waited for, the game goes on with his move.
    if (!waiting_.IsDone()) return;
    // TimeIsUp ends in one of two ways: the board asks for the opponent's move after all, or the
    // server reports at least a second on every clock and OnGameStatus reopens the game.
    if (stage_ == Stage::Running) stage_ = Stage::TimeIsUp;
    // The callbacks are empty, so a move that comes now is not played. The wait still judges it:
    // OutOfSync reopens the game, Invalid shows its popup, and a concession sets GivenUp.
    AskOpponent([](GameMovePtr) {}, [](std::exception_ptr) {});
}

void This::StopTimers() {
    // From here on HasClocks is false, and new times, ticks and changes of phase find no
    // controller and are skipped.
    timersController_.reset();
}

// --- Failures ---

void This::OnAbnormalSituation(const std::string& message) {
    // Failed also lets AllowsQuit pass, since nothing more will be sent after Abort. The board is
    // given _reset, whose action is Reopen. The seat has to exist by now.
    stage_ = Stage::Failed;
    seat_->Abort();
    board->OnAbnormalSituation(message, _reset, {});
}

void This::OnDisconnect() {
    logger()->LogWarning("[OnDisconnect]");
    Reopen();
}

// In place of this board only: the way back stays as it was.
void This::Reopen() {
    // The exchange lets this happen once: a second failure or another click finds Reopening and
    // does nothing.
    if (std::exchange(stage_, Stage::Reopening) != Stage::Reopening)
        PlayOnlineScreenStarter::OpenOnlineGame(seat_->Game().GameId, 1);
}

void This::HandleNetworkError(std::string message) {
    StopTimers();
    uiController->infoPopup->Show({.text = "Fatal network error!\n" + message,
                                   .button1Text = "OK",
                                   .button1Click = [this] { uiController->BackClick(); }});
}

void This::ShowInvalidMove(const std::string& move, const std::string& reason) {
    // Copies both texts, because the popup runs this after the method has returned.
    const auto report = [this, move, reason] {
        logger()->LogWarning("[OnGameEvent] Invalid move! Move: {0} Reason: {1}", move, reason);
        SendReport("Invalid move: " + reason);
    };
    uiController->infoPopup->Ask({.text = "Invalid move: " + reason,
                                  .button1Text = "Restart",
                                  .button1Click = [this] { Reopen(); },
                                  .button2Text = "Send Report",
                                  .button2Click = report,
                                  .harmless = PopupAnswer::First});
}

void This::EmulateNetworkError() {
    ShowInvalidMove("emulated move.", "emulated move");
}

void This::SendReport(const std::string& subject) {
    const std::string message = CheaterException().Message();
    const std::string version = ZubVersionNumber::Instance().ToString();
    // With the subject "Invalid move: X" and version 1.2 the message reads "Invalid move: X :
    // ver1.2:1.2".
    platform::WebPairs form{{"GameId", GetGameId()},
                            {"Message", zub::Format("{0} : ver{1}:{2}", subject, version, version)}};
    // The logs are added only if their collector is found. Each doubled line break in them becomes
    // an HTML break.
    if (const auto logs = platform::Find<QueltBugReporterLogs>())
        form.emplace_back("Logs", zub::ReplaceAll(logs->GetLogs(), "\n\n", "<br />"));
    uiController->WwwPopup->Show(
        *cheaterReport, std::make_shared<WwwRun>(cheaterReport->Generate(platform::EncodeForm(form))),
        [this, message](const auto&) {
            uiController->infoPopup->Show({.text = message, .button1Text = "OK", .button1Click = [this] {
                                               uiController->BackClick();
                                           }});
        });
}

// --- The ways out ---

void This::LeaveToLobby() {
    // The action goes along with the question, so that a guard that refuses for now can run it
    // later, as AllowsQuit does.
    const auto leave = [] { Nav2Manager::Instance()->PopUntil("LobbyScreen"); };
    if (IQuitGuard::AllAllowQuit({"", "Leave", leave})) leave();
}

// Agrees when no move can be lost any more, or when the player asks again during the wait and the
// caller takes that as enough. Otherwise it refuses, but the wait it starts leaves by itself once
// the move is sent.
bool This::AllowsQuit(const Leaving& leaving) {
    if (stage_ >= Stage::Failed || IsAllSent() || (leaving.IsTwiceEnough && !leaving_.IsDone())) return true;
    // Ends an earlier wait, which would otherwise carry out its own way of leaving too.
    StopRoutine(leaving_);
    leaving_ = StartRoutine(GoWhenSent(leaving.Go));
    const auto leave = [this, go = leaving.Go] {
        // The wait goes first, or it could leave a second time when the move gets through.
        StopRoutine(leaving_);
        go();
    };
    uiController->infoPopup->Ask({.text = leaving.Reason + "Sending your move...",
                                  .button1Text = "Stay",
                                  .button1Click = [this] { StopRoutine(leaving_); },
                                  .button2Text = leaving.Button,
                                  .button2Click = leave,
                                  .harmless = PopupAnswer::First});
    return false;
}

zub::Routine This::GoWhenSent(std::function<void()> go) {
    zub::Routine sent = WaitForAllSent();
    co_await sent;
    // The question has settled itself, so it is taken away before leaving.
    uiController->infoPopup->Close();
    go();
}

} // namespace quelt
