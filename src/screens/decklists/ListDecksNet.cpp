/*
 * Talks to the game server about decks and foils: it builds the requests, checks the answers and
 * turns them into objects for the callbacks. Both fetches are submitted for an owner component and
 * report failures through a callback. Resetting and saving a deck share fillSlot, which goes
 * through DoNetwork without an owner and takes only a success callback. Each answer read here
 * passes AcceptedReply before its content is used.
 */
#include "screens/decklists/ListDecksNet.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Exceptional.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "net/www/DeckForm.h"
#include "net/www/DoNetwork.h"
#include "net/www/HttpStatusException.h"
#include "net/www/ServerReply.h"
#include "net/www/ZubNetwork.h"
#include "net/www/ZubNetworkExtensions.h"
#include "net/www/ZubNetworkRequest.h"
#include "platform/core/scene/Component.h"
#include "screens/deckbuilder/controller/DeckBuilderCard.h"
#include "screens/decklists/JsonListDecks_Root.h"
#include "shell/nav/Nav2Manager.h"

#include <fmt/core.h>

namespace quelt {

using Json = nlohmann::ordered_json;
using zub::ObjectExtensions::FindMember;

namespace {

std::string buildUrl(const char* endpoint) {
    return QueltClientConfig::GameServerUrl() + endpoint;
}

// Throws unless the answer has an object under "foils", so a missing list is not mistaken for a
// player who owns none.
IListDecksNet::Foils readFoils(const std::string& body) {
    const Json reply = AcceptedReply(body);
    const Json* foils = FindMember(reply, "foils");
    if (!foils || !foils->is_object()) throw zub::FormatError("There are no foils in the answer");
    return foils->get<IListDecksNet::Foils>();
}

void fillSlot(int slot, const std::string& name, platform::WebPairs form, std::function<void()> onSuccess) {
    // The name is free text and has to be escaped in the query. The form carries its own copy,
    // given by the caller.
    const std::string url =
        fmt::format("{}?deckslotid={}&deckname={}&ts={}", buildUrl(ListDecksNet::SaveOnlineDeckEndpoint),
                    slot, platform::EscapeUriData(name), ZubNetwork::Timestamp());
    DoNetwork::PushSubmitOnce(
        ZubNetworkRequest::FormPost(url, LoginInfo::Instance()->GetAuthHeaders(), std::move(form)),
        "Saving deck", [onSuccess = std::move(onSuccess)](const std::string& body) {
            // Called for its check alone: if it throws, onSuccess does not run.
            AcceptedReply(body);
            onSuccess();
        });
}

} // namespace

ZubNetworkRequest ListDecksNet::DecksRequest() {
    const std::string url =
        buildUrl(FetchAllDecksEndpoint) + "?decktype=constructed&ts=" + ZubNetwork::Timestamp();
    return ZubNetworkRequest::Get(url, LoginInfo::Instance()->GetAuthHeaders());
}

JsonListDecks_Root ListDecksNet::ReadDecks(const Json& reply) {
    if (!reply.is_object()) throw zub::FormatError("A list of decks must be a JSON object");
    JsonListDecks_Root root;
    // A missing or mistyped list leaves DeckList as it was constructed, and likewise a missing
    // "maxdeckslots" keeps the default of MaxDeckSlots. Only a reply that is no object at all is
    // an error.
    if (const Json* decks = FindMember(reply, "decklist"); decks && decks->is_array()) root.DeckList = *decks;
    if (const Json* slots = FindMember(reply, "maxdeckslots"))
        zub::TypeOf<int>().FromJson(&root.MaxDeckSlots, *slots);
    return root;
}

void ListDecksNet::FetchAllDecks(std::function<void(const JsonListDecks_Root&)> onSuccess,
                                 std::function<void(const HttpStatusException&)> onError) {
    // onError is copied, not moved, because SubmitOnce below needs it too.
    const auto read = [onSuccess = std::move(onSuccess), onError](const std::string& body) {
        JsonListDecks_Root root;
        try {
            root = ReadDecks(AcceptedReply(body));
        } catch (const std::exception& error) {
            // The request itself went through, so an unreadable answer is reported with status 200
            // and the text of the exception. Callers thus have one error path for both cases.
            return onError(HttpStatusException(200, error.what()));
        }
        // Stays outside the try block, so that an exception from the caller's own code is not
        // reported as a bad answer.
        onSuccess(root);
    };
    ZubNetworkExtensions::SubmitOnce(DecksRequest(), *owner_, read, onError);
}

void ListDecksNet::ResetDeck(int slotNumber, std::function<void()> onSuccess) {
    // Slots count from zero but names from one: slot 0 becomes "Deck #1", while the server is
    // still sent 0.
    const std::string name = fmt::format("Deck #{}", slotNumber + 1);
    fillSlot(slotNumber, name,
             {{"deckslotid", std::to_string(slotNumber)}, {"deckname", name}, {"isempty", "True"}},
             std::move(onSuccess));
}

void ListDecksNet::SaveOnlineDeck(const DeckBuilderProduct& product, int slotNr) {
    // Back over the wait screen and the deck builder.
    fillSlot(slotNr, product.Name, DeckForm(slotNr, product.Name, product.Deck),
             [] { Nav2Manager::Instance()->PopScreens(2); });
}

void ListDecksNet::SyncFoils(std::function<void(const Foils&)> onSuccess) {
    FetchFoils(*owner_, std::move(onSuccess), {});
}

void ListDecksNet::FetchFoils(platform::Component& owner, std::function<void(const Foils&)> onSuccess,
                              std::function<void(std::exception_ptr)> onFail) {
    // onFail may be empty, as it is when SyncFoils calls; the failure is then dropped silently.
    const auto fail = [onFail = std::move(onFail)](std::exception_ptr error) {
        if (onFail) onFail(std::move(error));
    };
    const auto read = [onSuccess = std::move(onSuccess), fail](const std::string& body) {
        // Exceptional catches what readFoils throws and hands it to fail, where failed requests
        // end up as well.
        zub::Exceptional<Foils>::From([&] { return readFoils(body); }).MatchAction(onSuccess, fail);
    };
    ZubNetworkExtensions::SubmitOnce(
        ZubNetworkRequest::Get(buildUrl(SyncFoilsEndpoint), LoginInfo::Instance()->GetAuthHeaders()), owner,
        read, [fail](const HttpStatusException& error) { fail(std::make_exception_ptr(error)); });
}

} // namespace quelt
