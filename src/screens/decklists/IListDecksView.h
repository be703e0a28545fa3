#pragma once

#include "cards/DeckCardsRepository.h"
#include "cards/ValidationResults.h"
#include "screens/deckbuilder/controller/DeckBuilderCard.h"
#include "shell/popups/PopupMessage.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace quelt {

// One deck of the list.
struct ListDecks_DeckVM {
    bool IsResetButtonActive = false;
    std::string Name;
    std::string CardsCount;
    // Whose picture it shows.
    std::optional<CardAlignment> BackgroundSprite;
    // The fewest cards first.
    QueltServerCore::AlignmentCounts Alignments;
    std::function<void()> OnClick, OnReset;
};

// All that the screen shows at one time.
struct ListDecks_ScreenVM {
    std::string Title;
    bool IsScreenLoading = false;
    bool IsNewDeckButtonActive = false;
    bool IsEmptySelectionButtonActive = false;
    std::function<void()> OnNewDeckClick, OnEmptyDeckClick;
    std::string NotificationText;
    std::vector<ListDecks_DeckVM> Decks;
};

class IListDecksView {
public:
    using DeckSaved = std::function<void(const DeckBuilderProduct&)>;
    using Validator = std::function<QueltServerCore::ValidationResults(const QueltServerCore::Deck&)>;

    virtual ~IListDecksView() = default;
    virtual void Setup(const ListDecks_ScreenVM& viewModel) = 0;
    // On top of this screen, which is gone by the time that a deck is saved or checked.
    virtual void OpenDeckbuilder(std::vector<QueltServerCore::DeckItem> pool, QueltServerCore::Deck deck,
                                 std::string deckName, std::optional<int> slotNr, DeckSaved deckSaved,
                                 Validator validator, DeckBuilderMode mode) = 0;
    // Each button closes the message, then acts. The second is only there when it has a text.
    virtual void ShowInfoPopup(PopupMessage message) = 0;
};

} // namespace quelt
