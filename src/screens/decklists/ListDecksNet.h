#pragma once

#include "platform/core/scene/Handle.h"
#include "screens/decklists/IListDecksNet.h"

#include <exception>
#include <nlohmann/json_fwd.hpp>

namespace platform {
class Component;
}

namespace quelt {

class ZubNetworkRequest;

class ListDecksNet : public IListDecksNet {
public:
    static constexpr const char* FetchAllDecksEndpoint = "/Deck/ListDecks";
    static constexpr const char* SyncFoilsEndpoint = "/Profiles/UserFoils2";
    static constexpr const char* SaveOnlineDeckEndpoint = "/Deck/Save2";

    // What is fetched is fetched for this component: answers come as long as it lives.
    explicit ListDecksNet(platform::Component& owner) : owner_(owner) {}

    void FetchAllDecks(std::function<void(const JsonListDecks_Root&)> onSuccess,
                       std::function<void(const HttpStatusException&)> onError) override;
    void ResetDeck(int slotNumber, std::function<void()> onSuccess) override;
    void SyncFoils(std::function<void(const Foils&)> onSuccess) override;
    void SaveOnlineDeck(const DeckBuilderProduct& product, int slotNr) override;

    // The foils that the player owns, for any screen that shows them.
    static void FetchFoils(platform::Component& owner, std::function<void(const Foils&)> onSuccess,
                           std::function<void(std::exception_ptr)> onFail);

protected:
    static ZubNetworkRequest DecksRequest();
    // Throws when that is no list of decks.
    static JsonListDecks_Root ReadDecks(const nlohmann::ordered_json& reply);

private:
    platform::Handle<platform::Component> owner_;
};

} // namespace quelt
