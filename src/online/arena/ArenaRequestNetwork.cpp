/*
 * Talks to the game server for the arena screen: it fetches the arena and its deck, starts runs,
 * and sends the chosen or built deck. Loading the arena and sending a deck put up a waiting
 * screen, while StartRun and RequestArenaDeck are tied to owner_ and leave the display to their
 * callbacks. After a deck has been accepted, the arena screen is opened anew, so its state comes
 * from the server and is not patched here.
 */
#include "online/arena/ArenaRequestNetwork.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "net/www/DeckForm.h"
#include "net/www/DoNetwork.h"
#include "net/www/FailureText.h"
#include "net/www/RecordRequest.h"
#include "net/www/ServerReply.h"
#include "net/www/WwwCallPopupV3.h"
#include "net/www/ZubNetwork.h"
#include "online/arena/ArenaRequestScreenStarter.h"
#include "platform/core/scene/Component.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

using This = ArenaRequestNetwork;

namespace {

// The path is joined to the server's address as it is, so it has to bring its own leading slash
// and query.
ZubNetworkRequest get(const std::string& path) {
    return ZubNetworkRequest::Get(QueltClientConfig::GameServerUrl() + path,
                                  LoginInfo::Instance()->GetAuthHeaders());
}

// onSuccess arrives by reference but is captured by value, since the reply comes after this call
// has returned. It runs only once AcceptedReply has returned; if that throws, no screen is opened.
void post(const std::string& path, platform::WebPairs form, const std::function<void()>& onSuccess) {
    DoNetwork::PushSubmitOnce(ZubNetworkRequest::FormPost(QueltClientConfig::GameServerUrl() + path,
                                                          LoginInfo::Instance()->GetAuthHeaders(),
                                                          std::move(form)),
                              "Please wait", [onSuccess](const std::string& reply) {
                                  AcceptedReply(reply);
                                  onSuccess();
                              });
}

} // namespace

void This::RequestArena(std::function<void(const ArenaModel&)> callback, Action onFail) {
    const auto read = [callback = std::move(callback)](const std::string& reply) {
        ArenaModel model;
        // ReadReply returns a failure instead of throwing it. Throwing it here keeps the callback
        // from getting a model that was not properly read.
        if (const auto failure = ReadReply(model, reply)) throw *failure;
        callback(model);
    };
    const std::string title = "Please wait";
    WwwCallPopupV3::SubmitOnce(get("/Arena/Index?ts=" + ZubNetwork::Timestamp()), title, read,
                               std::move(onFail));
    // A silent server does not hold the player. What it says later must not open anything.
    WwwCallPopupV3::Instance().SetupScreen(title, "Back", [] {
        WwwCallPopupV3::Instance().Cancel();
        Nav2Manager::Instance()->PopScreen();
    });
}

// The reply's text is ignored: success is all the caller learns, and he has to request the arena
// again to see the new state.
void This::StartRun(const std::string& startPath, Action callback, OnError onError) {
    SubmitAccepted(
        get(startPath), *owner_, [callback = std::move(callback)](const std::string&) { callback(); },
        [onError = std::move(onError)](const HttpStatusException& failure) {
            onError(ProcessException(failure));
        });
}

// The time is added with & because the path has a query already, unlike the one in RequestArena,
// which starts its query with ?.
void This::RequestArenaDeck(const std::string& deckPath,
                            std::function<void(const ArenaDeckResponse&)> callback, OnError onError) {
    FetchRecord(get(deckPath + "&ts=" + ZubNetwork::Timestamp()), *owner_, std::move(callback),
                [onError = std::move(onError)](const HttpStatusException& failure) {
                    onError(ProcessException(failure));
                });
}

// The 2 here and the 3 in SaveArenaDeck count the waiting screen that post pushes. Whoever changes
// how post waits has to change both numbers.
void This::StartConstructedArena(const std::string& actionPath, const std::string& slotNumber) {
    // In place of the old one and the screen that waited.
    post(actionPath, {{"deckslotid", slotNumber}}, [] { ArenaRequestScreenStarter::Open(2); });
}

void This::SaveArenaDeck(const std::string& savePath, const QueltServerCore::Deck& deck) {
    // The deck builder is still there, too.
    post(savePath, DeckForm(deck), [] { ArenaRequestScreenStarter::Open(3); });
}

// One failure gives two things: Result is the server's short code, such as "CantAfford", for the
// program to act on, and Error is the text for the player.
ArenaStatusResponse This::ProcessException(const HttpStatusException& failure) {
    ArenaStatusResponse response;
    response.Result = ServerReply(failure.Message()).Result;
    response.Error = FailureText(failure);
    return response;
}

} // namespace quelt
