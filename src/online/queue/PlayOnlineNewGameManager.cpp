/*
 * Sends the player into a queue for a new game. Games that begin at once go to RtQueueMan, the
 * others are posted to the game server as a form, after which the screen is popped. Constructed
 * games take a detour through the deck list, and the join happens only when a deck has been chosen
 * there. The remaining modes join straight from the button.
 */
#include "online/queue/PlayOnlineNewGameManager.h"

#include "client/DeckBuilderData.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "net/login/LoginStarter.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/www/ServerReply.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallPopupV3.h"
#include "net/www/ZubNetworkRequest.h"
#include "online/GameTypeNames.h"
#include "online/queue/RtQueueMan.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "screens/decklists/ListDecksStarter.h"
#include "shell/nav/Nav2Manager.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

using This = PlayOnlineNewGameManager;

namespace {

const zub::Member members[] = {
    Required(Field<&This::joinAsyncCall>("joinAsyncCall")),
    Required(Field<&This::joinRealtimeCall>("joinRealtimeCall")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Operation<&This::BeginnerGameStart>("BeginnerGameStart"),
    Operation<&This::ThistleGameStart>("ThistleGameStart"),
    Operation<&This::ConstructedClick>("ConstructedClick"),
    Operation<&This::Random30Click>("Random30Click"),
    Operation<&This::GloamDraftClick>("GloamDraftClick"),
    Operation<&This::ToggleInfoPopup>("ToggleInfoPopup"),
};

// A free function that touches nothing of the component, so the deck action in ConstructedClick
// can call it when the component no longer exists.
void joinToQueue(const std::string& endpoint, std::optional<int> deck, OnlineGameType gameType) {
    platform::WebPairs form{
        {"clientid", " "}, {"playerdata", " "}, {"mmdata", MatchData(gameType)}, {"playerdata", " "}};
    // The field is left out altogether when there is no deck, instead of being sent empty.
    if (deck) form.emplace_back("deckslotnumber", std::to_string(*deck));
    // Used twice: after an accepted reply, and as the last callback of the request. It captures
    // nothing, so it does not depend on this screen.
    const auto leave = [] { Nav2Manager::Instance()->PopScreen(); };
    WwwCallPopupV3::SubmitOnce(
        ZubNetworkRequest::FormPost(QueltClientConfig::GameServerUrl() + endpoint,
                                    LoginInfo::Instance()->GetAuthHeaders(), form),
        "Joining queue...",
        [leave](const std::string& reply) {
            AcceptedReply(reply);
            ZubNotification note;
            note.message = "The game will be in your list as soon as somebody joins.";
            platform::Find<QueltNotificationsManager>()->OnNotification(note);
            leave();
        },
        leave);
}

} // namespace

const zub::MemberTable This::Members{"PlayOnlineNewGameManager", &Component::Members, members};

void This::Open() {
    // The push sits inside the callback, so the screen does not appear before the player is signed
    // in.
    LoginStarter::WhenSignedIn([] { Nav2Manager::Instance()->PushScreen(Screen); });
}

void This::BeginnerGameStart(int deck) {
    RtQueueMan::Instance()->JoinQueue(OnlineGameType::Beginner, deck, 1);
}

void This::ThistleGameStart() {
    Join(OnlineGameType::Thistle, true);
}

void This::ConstructedClick(bool isRealtime) {
    ListDecksDetails details;
    details.AllowEdit = true;
    // This screen is gone by then.
    details.DeckAction = [isRealtime,
                          endpoint = joinAsyncCall->endpoint](const std::optional<DeckBuilderData>& deck) {
        // The action needs a chosen deck: value() throws std::bad_optional_access when it is
        // handed none.
        const int slot = deck.value().SlotNumber;
        if (isRealtime)
            RtQueueMan::Instance()->JoinQueue(OnlineGameType::Constructed, slot, 2);
        else
            joinToQueue(endpoint, slot, OnlineGameType::Constructed);
    };
    ListDecksStarter::Open(details);
}

void This::Random30Click(bool isRealtime) {
    Join(OnlineGameType::Random30, isRealtime);
}

void This::GloamDraftClick(bool isRealtime) {
    Join(OnlineGameType::GloamDraft, isRealtime);
}

void This::ToggleInfoPopup() {
    // The object's own state is the only record of whether the popup is open, so no separate flag
    // can drift away from it.
    infoPopup->SetActive(!infoPopup->IsActiveSelf());
}

// For the modes in which the player brings no deck. The realtime branch bypasses JoinToQueue, so
// that is reached from here only with isRealtime false and then takes the path of joinAsyncCall.
void This::Join(OnlineGameType gameType, bool isRealtime) const {
    if (isRealtime)
        RtQueueMan::Instance()->JoinQueue(gameType, std::nullopt, 1);
    else
        JoinToQueue(std::nullopt, gameType, isRealtime);
}

void This::JoinToQueue(std::optional<int> deck, OnlineGameType gameType, bool isRealtime) const {
    joinToQueue((isRealtime ? joinRealtimeCall : joinAsyncCall)->endpoint, deck, gameType);
}

void This::JoinedToQueue(const nlohmann::ordered_json& reply) const {
    zub::ZubLogger::Log("[JoinedToQueue] result = " + zub::ObjectExtensions::PrintJson(reply));
    Nav2Manager::Instance()->PopScreen();
}

} // namespace quelt
