#pragma once

#include "client/DeckBuilderData.h"
#include "platform/core/scene/Handle.h"
#include "screens/decklists/IListDecksNet.h"
#include "screens/decklists/IListDecksView.h"

#include <memory>

namespace QueltServerCore {
class IXmlLoader;
}

namespace quelt {

// Decides what the deck lists show. Lives as long as their screen; what it hands to other screens holds
// copies of all that it needs.
class ListDecksController {
public:
    using Decks = std::vector<std::optional<DeckBuilderData>>;

    // Once. The cards and their rules come from the loader's table.
    void Startup(IListDecksView& view, std::shared_ptr<IListDecksNet> net,
                 QueltServerCore::IXmlLoader& loader, ListDecksDetails details);

    // The copy on this device, for when the server cannot be reached. It knows names and cards, no slots.
    static void SaveDecksLocally(const Decks& decks);
    static Decks LoadLocalDecks();

    // What a constructed deck may be built from.
    static std::vector<QueltServerCore::DeckItem>
    CreatePool(const QueltServerCore::DeckCardsRepository& cards, const QueltServerCore::Deck& deck);

private:
    void TakeServerDecks(Decks decks, const JsonListDecks_Root& reply);
    void TakeFailure(Decks decks);
    void InitDecks(int maxDeckSlots, const Decks& deckList);
    std::vector<ListDecks_DeckVM> CreateDecksVM(std::vector<DeckBuilderData> decks) const;
    std::optional<ListDecks_DeckVM> CreateDeckVM(const DeckBuilderData& deck) const;
    void OnNewDeckClick(bool hasFreeSlot) const;
    void OnEditDeckClick(const DeckBuilderData& deck) const;
    void OnResetClick(int slotNumber) const;

    platform::Handle<IListDecksView> view_;
    std::shared_ptr<IListDecksNet> net_;
    std::optional<QueltServerCore::DeckCardsRepository> deckCardsRepository_;
    IListDecksView::Validator validateDeck_;
    ListDecksDetails details_;
    std::string title_;
    int nextSlot_ = 0; // for a new deck
};

} // namespace quelt
