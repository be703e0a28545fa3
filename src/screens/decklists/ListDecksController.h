#pragma once

#include "client/DeckBuilderData.h"
#include "platform/core/scene/Handle.h"
#include "screens/decklists/IListDecksNet.h"
#include "screens/decklists/IListDecksView.h"

#include <memory>

namespace quelt {

// Decides what the deck lists show. Lives as long as their screen; what it hands to other screens holds copies
// of all that it needs.
class ListDecksController {
public:
    using Decks = std::vector<std::optional<DeckBuilderData>>;
    using Repository = std::shared_ptr<const QueltServerCore::DeckCardsRepository>;

    // Once. `validationData` is the text of the card table.
    void Startup(IListDecksView& view, std::shared_ptr<IListDecksNet> net, Repository deckCardsRepository,
                 std::string validationData, ListDecksDetails details);

    // The copy on this device, for when the server cannot be reached. It knows names and cards, no slots.
    static void SaveDecksLocally(const Decks& decks);
    static Decks LoadLocalDecks();

private:
    using Deck = QueltServerCore::Deck;

    void TakeServerDecks(Decks decks, const JsonListDecks_Root& reply);
    void TakeFailure(Decks decks);
    void InitDecks(int maxDeckSlots, const Decks& deckList);
    std::vector<ListDecks_DeckVM> CreateDecksVM(std::vector<DeckBuilderData> decks) const;
    std::optional<ListDecks_DeckVM> CreateDeckVM(const DeckBuilderData& deck) const;
    void OnNewDeckClick(bool hasFreeSlot) const;
    void OnEditDeckClick(const DeckBuilderData& deck) const;
    void OnResetClick(int slotNumber) const;
    std::vector<QueltServerCore::DeckItem> CreatePool(const Deck& deck) const;

    platform::Handle<IListDecksView> view_;
    std::shared_ptr<IListDecksNet> net_;
    Repository deckCardsRepository_;
    IListDecksView::Validator validateDeck_;
    ListDecksDetails details_;
    int nextSlot_ = 0; // for a new deck
};

} // namespace quelt
