#include "screens/decklists/ListDecksNet.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "net/www/DoNetwork.h"
#include "net/www/HttpStatusException.h"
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
using platform::WebPairs;
using zub::ObjectExtensions::FindMember;

namespace {

std::string buildUrl(const char* endpoint) {
    return QueltClientConfig::GameServerUrl() + endpoint;
}

// The server tells some failures in an answer that is otherwise a success.
void throwIfRefused(const Json& reply) {
    const Json* result = FindMember(reply, "result");
    if (!result || !result->is_string() || !zub::EqualsIgnoreCase(result->get<std::string>(), "err")) return;
    const Json* message = FindMember(reply, "message");
    throw zub::Error(message && message->is_string() ? message->get<std::string>() : "The server said no");
}

JsonListDecks_Root readDecks(const std::string& body) {
    const Json reply = zub::ObjectExtensions::ParseJson(body);
    if (!reply.is_object()) throw zub::FormatError("A list of decks must be a JSON object");
    throwIfRefused(reply);
    JsonListDecks_Root root;
    if (const Json* decks = FindMember(reply, "decklist"); decks && decks->is_array()) root.DeckList = *decks;
    if (const Json* slots = FindMember(reply, "maxdeckslots"))
        zub::TypeOf<int>().FromJson(&root.MaxDeckSlots, *slots);
    return root;
}

IListDecksNet::Foils readFoils(const std::string& body) {
    const Json reply = zub::ObjectExtensions::ParseJson(body);
    throwIfRefused(reply);
    const Json* foils = FindMember(reply, "foils");
    if (!foils || !foils->is_object()) throw zub::FormatError("There are no foils in the answer");
    return foils->get<IListDecksNet::Foils>();
}

void fillSlot(const char* endpoint, int slot, const std::string& name, const WebPairs& cards,
              std::function<void()> onSuccess) {
    WebPairs form{{"deckslotid", std::to_string(slot)}, {"deckname", name}};
    form.insert(form.end(), cards.begin(), cards.end());
    const std::string url =
        fmt::format("{}?deckslotid={}&deckname={}&ts={}", buildUrl(endpoint), slot,
                    platform::EscapeUriData(name), ZubNetwork::Timestamp());
    DoNetwork::PushSubmitOnce(
        ZubNetworkRequest::FormPost(url, LoginInfo::Instance()->GetAuthHeaders(), std::move(form)),
        "Saving deck", [onSuccess = std::move(onSuccess)](const std::string& body) {
            // What is no JSON refuses nothing.
            if (const Json reply = Json::parse(body, nullptr, false); reply.is_object()) throwIfRefused(reply);
            onSuccess();
        });
}

} // namespace

void ListDecksNet::FetchAllDecks(std::function<void(const JsonListDecks_Root&)> onSuccess,
                                 std::function<void(const HttpStatusException&)> onError) {
    const auto read = [onSuccess = std::move(onSuccess), onError](const std::string& body) {
        JsonListDecks_Root root;
        try {
            root = readDecks(body);
        } catch (const std::exception& error) {
            return onError(HttpStatusException(200, error.what()));
        }
        onSuccess(root);
    };
    const std::string url =
        buildUrl(FetchAllDecksEndpoint) + "?decktype=constructed&ts=" + ZubNetwork::Timestamp();
    ZubNetworkExtensions::SubmitOnce(
        ZubNetworkRequest::Get(url, LoginInfo::Instance()->GetAuthHeaders()), *owner_, read, onError);
}

void ListDecksNet::ResetDeck(int slotNumber, std::function<void()> onSuccess) {
    fillSlot(ResetDeckEndpoint, slotNumber, fmt::format("Deck #{}", slotNumber + 1), {{"isempty", "True"}},
             std::move(onSuccess));
}

void ListDecksNet::SaveOnlineDeck(const DeckBuilderProduct& product, int slotNr) {
    WebPairs cards;
    for (const QueltServerCore::DeckItem& item : product.Deck.Items) {
        cards.emplace_back("deckQty", std::to_string(item.Count));
        cards.emplace_back("deckCards", item.Name);
        cards.emplace_back("deckVariants", item.Variant);
    }
    if (cards.empty()) cards.emplace_back("isEmpty", "true");
    // Back over the wait screen and the deck builder.
    fillSlot(SaveOnlineDeckEndpoint, slotNr, product.Name, cards,
             [] { Nav2Manager::Instance()->PopScreens(2); });
}

void ListDecksNet::SyncFoils(std::function<void(const Foils&)> onSuccess) {
    FetchFoils(*owner_, std::move(onSuccess), {});
}

void ListDecksNet::FetchFoils(platform::Component& owner, std::function<void(const Foils&)> onSuccess,
                              std::function<void(std::exception_ptr)> onFail) {
    const auto fail = [onFail = std::move(onFail)](std::exception_ptr error) {
        if (onFail) onFail(std::move(error));
    };
    const auto read = [onSuccess = std::move(onSuccess), fail](const std::string& body) {
        zub::Exceptional<Foils>::From([&] { return readFoils(body); }).MatchAction(onSuccess, fail);
    };
    ZubNetworkExtensions::SubmitOnce(
        ZubNetworkRequest::Get(buildUrl(SyncFoilsEndpoint), LoginInfo::Instance()->GetAuthHeaders()), owner,
        read, [fail](const HttpStatusException& error) { fail(std::make_exception_ptr(error)); });
}

} // namespace quelt
