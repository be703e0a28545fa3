/*
 * Starts the deck list controller with fixed details: editing is allowed, and choosing a deck only
 * logs its name. In place of the plain ListDecksNet it passes a variant whose fetch runs behind a
 * popup and closes the screen on failure. Resetting and saving decks work as in the base class.
 */
#include "screens/decklists/ListDecksV2.h"

#include "cards/XmlLoaders.h"
#include "foundation/Logging.h"
#include "net/www/WwwCallPopupV3.h"
#include "net/www/ZubNetworkRequest.h"
#include "screens/decklists/JsonListDecks_Root.h"
#include "screens/decklists/ListDecksNet.h"
#include "screens/decklists/ListDecksView.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&ListDecksV2::view>("view")),
    platform::Operation<&ListDecksV2::DefaultStart>("DefaultStart"),
};

// Tells by itself when the decks cannot be had, and leaves.
class TellingNet : public ListDecksNet {
public:
    using ListDecksNet::ListDecksNet;

    // The error callback is left unnamed and is never called, so the controller does not hear of a
    // failed fetch and cannot turn to other decks.
    void FetchAllDecks(std::function<void(const JsonListDecks_Root&)> onSuccess,
                       std::function<void(const HttpStatusException&)>) override {
        WwwCallPopupV3::SubmitOnceJ(
            DecksRequest(), "Fetching decks",
            [onSuccess = std::move(onSuccess)](const nlohmann::ordered_json& reply) {
                // The popup hands over parsed JSON, so only ReadDecks is needed here, without
                // AcceptedReply.
                onSuccess(ReadDecks(reply));
            },
            [] { Nav2Manager::Instance()->PopScreen(); });
    }
};

} // namespace

const zub::MemberTable ListDecksV2::Members{"ListDecksV2", &Component::Members, members};

void ListDecksV2::DefaultStart() {
    ListDecksDetails details;
    details.AllowEdit = true;
    details.DeckAction = [](const std::optional<DeckBuilderData>& deck) {
        zub::ZubLogger::Log("Selected " + deck->DeckName());
    };
    QueltServerCore::OrvelXmlLoader loader;
    controller_.Startup(*view, std::make_shared<TellingNet>(*this), loader, std::move(details));
}

} // namespace quelt
