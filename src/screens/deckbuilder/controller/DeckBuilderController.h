#pragma once

#include "screens/deckbuilder/controller/DeckBuilderHelpers.h"
#include "screens/deckbuilder/IDeckBuilderView.h"

#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <vector>

namespace quelt {

// Decides everything about the deck builder's screen: the pool that the filters leave, the deck, and what
// both tell of their cards. Lives as long as the screen.
class DeckBuilderController {
public:
    using Deck = QueltServerCore::Deck;
    using ValidationResults = QueltServerCore::ValidationResults;
    using Validator = std::function<ValidationResults(const Deck&)>;
    using OnSaved = std::function<void(const DeckBuilderProduct&)>;
    using WriteClipboard = std::function<void(const std::string&)>;

    explicit DeckBuilderController(WriteClipboard writeClipboard)
        : writeClipboard_(std::move(writeClipboard)) {}
    DeckBuilderController(const DeckBuilderController&) = delete;
    DeckBuilderController& operator=(const DeckBuilderController&) = delete;

    // Once.
    void StartUp(IDeckBuilderView& view, std::vector<DeckBuilderCard> cardsPool, const std::string& deckName,
                 OnSaved deckSaved, Validator validator, DeckBuilderMode mode);

    // Shows the pool anew, from its first page.
    void ApplyFilter();

    // One copy from the pool to the deck, even if the pool has none left: only free cards are offered.
    void AddDeckCard(DeckBuilderCard& card);
    // One copy back to the pool, or all of them.
    void RemoveDeckCard(DeckBuilderCard& card, bool wipe);
    void ResetDeck();

    ValidationResults ValidateDeck();
    void SaveDeck();
    DeckBuilderProduct GenerateDbProduct() const;
    Deck GetDeckAbstraction() const;

    // Opens the close-up, from which the player goes on to the card's neighbours in the deck or on the page.
    void ZoomCard(DeckBuilderCard& card, bool isDecked);

    // Puts the deck on the clipboard, as a line of text that players can hand on.
    std::string ExportDeck() const;
    // Throws for a text that is no deck, and leaves the deck as it was.
    void ImportDeck(const std::string& deck);
    // "save" exports, "load <text>" imports.
    void HandleConsoleCommand(const std::string& command);

private:
    using Rows = std::vector<DeckBuilderCard*>;

    void InitFilters();
    void InitCards(std::vector<DeckBuilderCard> cards);
    bool IsOn(const std::string& filter) const;
    std::optional<bool> Choice(const std::string& yes, const std::string& no) const;
    std::vector<std::string> Chosen(std::initializer_list<const char*> filters) const;
    DeckBuilderHelpers::CardFilter GetFilter() const;
    Rows FilterCards();
    void ShowInPool(DeckBuilderCard& card, IDeckBuilderView::Entry cell);
    void ShowInDeck(DeckBuilderCard& card, std::size_t place);
    void ShowQuantities(const DeckBuilderCard& card);

    // These leave it to the caller to tell of the change.
    void PutIn(DeckBuilderCard& card);
    void TakeOut(DeckBuilderCard& card, int copies);
    void OnDeckChanged();
    void UpdateDeckTotal();

    std::size_t GetCardDestinationIdx(const DeckBuilderCard& card) const;
    Rows PoolCards();

    WriteClipboard writeClipboard_;
    IDeckBuilderView* view_ = nullptr;
    OnSaved deckSaved_;
    Validator validator_;
    DeckBuilderMode mode_ = DeckBuilderMode::Online;

    std::vector<DeckBuilderCard> cardRepo_; // never changes its order
    std::vector<std::string> searchTexts_;  // of each of them, in lower case
    Rows deckedCards_;                      // in the order of the deck's lines
    std::map<std::string, IDeckBuilderView::Checkbox> filters_;
};

} // namespace quelt
