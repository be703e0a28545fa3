#pragma once

#include "screens/deckbuilder/IDeckBuilderView.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace quelt {

// Decides everything about the deck builder's screen: the pool that the filters leave, the deck, and what
// both tell of their cards. Lives as long as the screen.
class DeckBuilderController {
public:
    using ValidationResults = QueltServerCore::ValidationResults;
    using Rows = std::vector<DeckBuilderCard*>;
    using Validator = std::function<ValidationResults(const QueltServerCore::Deck&)>;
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

    // One copy from the pool to the deck. Takes more than the pool holds: the view offers only free cards.
    void AddDeckCard(DeckBuilderCard& card);
    // One copy back to the pool, or all of them.
    void RemoveDeckCard(DeckBuilderCard& card, bool wipe);
    void ResetDeck();

    ValidationResults ValidateDeck();
    void SaveDeck();
    DeckBuilderProduct GenerateDbProduct() const;
    QueltServerCore::Deck GetDeckAbstraction() const;

    void ZoomCard(DeckBuilderCard& card, bool isDecked);

    // Puts the deck on the clipboard, as a line of text that players can hand on.
    std::string ExportDeck() const;
    // Throws for a text that is no deck, and leaves the deck as it was.
    void ImportDeck(const std::string& deck);
    // "save" and "load <text>" do the same.
    void HandleConsoleCommand(const std::string& command);

    // In the order of the pool.
    const std::vector<DeckBuilderCard>& CardRepo() const { return cardRepo_; }

private:
    WriteClipboard writeClipboard_;
    std::vector<DeckBuilderCard> cardRepo_;
};

} // namespace quelt
