#include "online/gloamdraft/DraftStartPoint.h"

#include "cards/XmlLoaders.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "net/login/LoginStarter.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/notifications/RadarRestriction.h"
#include "net/www/DoNetwork.h"
#include "net/www/FailureMessage.h"
#include "net/www/ZubNetwork.h"
#include "net/www/ZubNetworkRequest.h"
#include "online/board/INextGameLoader.h"
#include "online/gloamdraft/board/DraftViewController.h"
#include "online/gloamdraft/core/DraftAiGame.h"
#include "online/gloamdraft/core/DraftController.h"
#include "online/gloamdraft/core/GloamDraftLogic.h"
#include "online/gloamdraft/DraftNetworkGame.h"
#include "online/gloamdraft/DraftRecords.h"
#include "online/MatchOnItsWay.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Screen.h"

#include <algorithm>

namespace quelt {

using This = DraftStartPoint;
using Moves = std::vector<GloamDraftMoveData>;

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&This::view>("view")),
    zub::Field<&This::nextGameLoader>("nextGameLoader"),
    platform::Operation<&This::DefaultEditorStart>("DefaultEditorStart"),
};

// Seconds without news after which the server is asked.
constexpr float pollInRealTime = 5, pollByTurns = 20;

DraftNetworkConfig configOf(int draftId, const std::string& oppName, bool isRealtime, const Moves& moves) {
    DraftNetworkConfig config;
    config.SendUrl = QueltClientConfig::GameServerUrl() + "/GloamDraft/AddMove";
    config.PollUrl = QueltClientConfig::GameServerUrl() + "/GloamDraft/LoadDraftMoves";
    config.WebsocketUrl =
        DraftNetworkGame::ChannelAddress(QueltClientConfig::NotificationServerUrl(), draftId);
    config.AuthToken = LoginInfo::Instance()->UserToken();
    config.pollTimeout = isRealtime ? pollInRealTime : pollByTurns;
    config.draftId = draftId;
    config.oppName = oppName;
    config.moves = moves;
    return config;
}

void openGame(std::optional<int> gameId) {
    if (gameId) PlayOnlineScreenStarter::OpenOnlineGame(*gameId, 1);
}

void openLoaded(int draftId, const DraftLoadMoves& draft) {
    if (std::ranges::any_of(draft.moves, &GloamDraftLogic::IsEndMove)) {
        zub::ZubLogger::Log("Draft Status is " + zub::ToText(draft.status));
        if (!draft.gameId) throw zub::Error("Draft has ended");
        return openGame(draft.gameId);
    }
    // The board has to know whose draft it shows.
    if (!LoginInfo::IsSignedIn()) throw zub::Error("You are no longer signed in.");
    DraftNetworkGame::CheckMoves(draft.moves);
    Nav2Manager::Instance()->SetupPop(1);
    This::PushOnline(draftId, draft.oppName, draft.timing == GameTiming::RealTime, &openGame, draft.moves);
}

void load(int draftId) {
    LoginStarter::WhenSignedIn([draftId] {
        const std::string url =
            zub::Format("{0}/GloamDraft/LoadDraftMoves?draftid={1}&ts={2}",
                        QueltClientConfig::GameServerUrl(), draftId, ZubNetwork::Timestamp());
        const auto open = [draftId](const std::string& reply) {
            openLoaded(draftId, zub::ObjectExtensions::DeSerializeJson<DraftLoadMoves>(reply));
        };
        MatchOnItsWay::Lead(OnlineMatch::Draft(draftId), [&] {
            DoNetwork::PushSubmitOnce(ZubNetworkRequest::Get(url, LoginInfo::Instance()->GetAuthHeaders()),
                                      "Loading Draft", open);
        });
    });
}

} // namespace

const zub::MemberTable This::Members{"DraftStartPoint", &Component::Members, members};

This::DraftStartPoint() = default;
This::~DraftStartPoint() = default;

void This::PushStartDraftScreen(int draftId) {
    if (!MatchOnItsWay::Is(OnlineMatch::Draft(draftId))) load(draftId);
}

void This::PushOnline(int draftId, const std::string& oppName, bool isRealtime,
                      const std::function<void(std::optional<int>)>& draftEnded, const Moves& moves) {
    const auto isShown = std::make_shared<bool>(false);
    const auto start = [=](Nav2Screen&) {
        // The draft has gone on since then, or the session has ended while the board was loaded.
        if (std::exchange(*isShown, true) || !LoginInfo::IsSignedIn()) return RestartDraftScreen(draftId);
        DraftNetworkConfig config = configOf(draftId, oppName, isRealtime, moves);
        config.onEnd = draftEnded;
        platform::Find<This>()->ShowOnline(std::move(config), isRealtime);
    };
    MatchOnItsWay::Lead(OnlineMatch::Draft(draftId),
                        [&] { Nav2Manager::Instance()->PushLevel(BoardLevel, start); });
}

void This::ShowOnline(DraftNetworkConfig config, bool isRealtime) {
    const int draftId = draftId_ = config.draftId;
    QueltNotificationsManager::Forget(draftId);
    config.onConcedeTimeout = [view = view](const std::string& message) {
        view->ShowDraftEndMessage(message, [] { Nav2Manager::Instance()->PopScreen(); });
    };
    config.onReload = [draftId] { RestartDraftScreen(draftId); };
    session_.Follow(*this, {}, [this, draftId] {
        view->ShowDraftEndMessage(SignedOutText, [draftId] { RestartDraftScreen(draftId); });
    });
    isRealtime_ = platform::Find<DraftRadarRestriction>()->realtime = isRealtime;
    if (isRealtime) {
        config.onMissedTurn = [view = view](int turns) { view->SetMissedTurns(turns); };
        view->EnableConcede(draftId);
    } else if (nextGameLoader) {
        config.nextGameAction = [loader = nextGameLoader] { loader->NextGameClick(); };
    }
    const auto draft = std::make_shared<DraftNetworkGame>();
    draft->StartNet(*view, std::move(config));
    view->SetNetActivityIndicator([draft] { return draft->IsNetworkActive(); });
    view->SetNotificationHandler(
        [draftId](const ZubNotification& notification) { return notification.GameId() == draftId; });
    Show(draft, {});
}

void This::StartAi(Nav2Screen& screen, const EndAction& endAction) {
    QueltServerCore::OrvelXmlLoader loader;
    screen.NavManager->PushLevel(BoardLevel,
                                 [draft = std::make_shared<DraftAiGame>(loader), endAction](Nav2Screen&) {
                                     // It may have begun on an earlier board.
                                     draft->ShowAgain();
                                     platform::Find<This>()->ShowAi(draft, endAction);
                                 });
}

void This::ShowAi(const std::shared_ptr<DraftAiGame>& draft, const EndAction& endAction) {
    isUnsaved_ = true;
    const auto leave = [] { Nav2Manager::Instance()->PopScreen(); };
    view->AskBeforeLeaving(Question, "Leave", "Stay", leave);
    Show(draft, [draft = draft.get(), endAction] {
        if (endAction) endAction(draft->FinalState().Player1.Deck, draft->FinalState().Player2.Deck);
    });
}

void This::Show(std::shared_ptr<IDraftUiModel> draft, std::function<void()> endAction) {
    draft_ = std::move(draft);
    controller_ = std::make_unique<DraftController>(*view, *draft_, std::move(endAction));
    controller_->Start();
}

void This::RestartDraftScreen(int draftId) {
    Nav2Manager::Instance()->SetupPop(1);
    load(draftId);
}

void This::DefaultEditorStart() {
    QueltServerCore::OrvelXmlLoader loader;
    ShowAi(std::make_shared<DraftAiGame>(loader), {});
}

bool This::AllowsQuit(const Leaving& leaving) {
    if (!isUnsaved_ || leaving.ComesBack) return true;
    const bool isAsked = view->Ask(leaving.Reason + Question, leaving.Button, "Stay", leaving.Go);
    // Else the question is there already.
    return !isAsked && leaving.IsTwiceEnough;
}

} // namespace quelt
