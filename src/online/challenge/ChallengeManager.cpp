#include "online/challenge/ChallengeManager.h"

#include "client/DeckBuilderData.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "client/QueltPlayerPrefs.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "net/login/LoginStarter.h"
#include "net/rtnet/OnlineGameItem.h"
#include "net/www/DoNetwork.h"
#include "net/www/ServerReply.h"
#include "net/www/WwwCall.h"
#include "net/www/ZubNetworkRequest.h"
#include "online/GameTypeNames.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/InputField.h"
#include "screens/decklists/ListDecksStarter.h"
#include "screens/social/FriendsListStart.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/popups/InfoPopupV2.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

using This = ChallengeManager;

namespace {

constexpr int anyDeck = 0;

const zub::Member members[] = {
    Required(Field<&This::oppNameInput>("oppNameInput")),
    Required(Field<&This::inputHighlight>("inputHighlight")),
    Required(Field<&This::startChallengeCall>("startChallengeCall")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Operation<&This::StartBeginner>("StartBeginner"),
    Operation<&This::StartConstructed>("StartConstructed"),
    Operation<&This::StartRandom30>("StartRandom30"),
    Operation<&This::StartDraft>("StartDraft"),
    Operation<&This::AddFriend>("AddFriend"),
    Operation<&This::OpenFriendList>("OpenFriendList"),
    Operation<&This::ChallengeRequestSent>("ChallengeRequestSent"),
};

void post(const std::string& path, const platform::WebPairs& form, const char* title,
          std::function<void()> onSuccess) {
    DoNetwork::PushSubmitOnce(ZubNetworkRequest::FormPost(QueltClientConfig::GameServerUrl() + path,
                                                          LoginInfo::Instance()->GetAuthHeaders(), form),
                              title, [onSuccess = std::move(onSuccess)](const std::string& reply) {
                                  AcceptedReply(reply);
                                  onSuccess();
                              });
}

void sendChallengeRequest(const std::string& path, const std::string& oppName, int deckId,
                          OnlineGameType gameType) {
    zub::ZubLogger::Log(
        "[SendChallengeRequest] oppName = {0} | deckId = {1} | gameTiming = {2} | gameType = {3}", oppName,
        deckId, zub::ToText(GameTiming::Async), zub::ToText(gameType));
    post(path,
         {{"opponent", oppName},
          {"playerdata", " "},
          {"mmdata", MatchData(gameType)},
          {"deckslotid", std::to_string(deckId)}},
         "Sending request...", [oppName] {
             QueltPlayerPrefs::ChallengeOppName.SetValue(oppName);
             Nav2Manager::Instance()->PopScreens(2);
         });
}

} // namespace

const zub::MemberTable This::Members{"ChallengeManager", &Component::Members, members};

void This::Open() {
    LoginStarter::WhenSignedIn([] { Nav2Manager::Instance()->PushScreen("ChallengeScreen"); });
}

void This::OnStart() {
    const auto highlight = [this](const std::string& text) { inputHighlight->SetActive(text.empty()); };
    oppNameInput->OnValueChanged.Add(*this, highlight);
    oppNameInput->SetText(QueltPlayerPrefs::ChallengeOppName.Value().value_or(""));
    highlight(oppNameInput->Text());
    // Another name takes the place of the last one.
    oppNameInput->Activate();
}

std::string This::OppName() const {
    return std::string(zub::Trim(oppNameInput->Text()));
}

bool This::IsOppNameValid() {
    if (!OppName().empty()) return true;
    infoPopup->Show({.text = "Please, type in a player's name to challenge.",
                     .button1Text = "OK",
                     .button1Click = [field = oppNameInput] { field->Activate(); }});
    return false;
}

void This::Start(OnlineGameType gameType) {
    if (!IsOppNameValid()) return;
    const std::string& path = startChallengeCall->endpoint;
    if (gameType != OnlineGameType::Constructed)
        return sendChallengeRequest(path, OppName(), anyDeck, gameType);
    ListDecksDetails details;
    details.AllowEdit = true;
    details.DeckAction = [path, name = OppName(), gameType](const std::optional<DeckBuilderData>& deck) {
        Nav2Manager::Instance()->SetupPop(1);
        sendChallengeRequest(path, name, deck.value().SlotNumber, gameType);
    };
    ListDecksStarter::Open(details);
}

void This::OpenFriendList() {
    FriendsListStart::Open();
}

void This::ChallengeRequestSent() {
    const auto leave = [this] {
        QueltPlayerPrefs::ChallengeOppName.SetValue(OppName());
        Nav2Manager::Instance()->PopScreen();
    };
    infoPopup->Show({.text = "Your request is sent!\nPlease, wait for opponent response.",
                     .button1Text = "OK",
                     .button1Click = leave});
}

void This::AddFriend() {
    if (!IsOppNameValid()) return;
    const auto send = [name = OppName()] {
        QueltPlayerPrefs::ChallengeOppName.SetValue(name);
        post("/Friends/AddFriend?friendName=" + platform::EscapeUriData(name), {}, "Please wait",
             [] { Nav2Manager::Instance()->PopScreens(1); });
    };
    infoPopup->Ask({.text = "Are you sure you want to add " + platform::RichText::Escape(OppName()) +
                            " to your list of friends?",
                    .button1Text = "No",
                    .button2Text = "Yes",
                    .button2Click = send,
                    .wanted = PopupAnswer::Second});
}

} // namespace quelt
