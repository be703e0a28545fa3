#pragma once

#include "cards/ValidationResults.h"
#include "screens/deckbuilder/controller/DeckBuilderCard.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace quelt {

// A cell of the pool or a line of the deck. The view makes and destroys them; everybody else only names them.
class IDeckEntry {
public:
    virtual ~IDeckEntry() = default;
};

// One of the buttons that narrow the pool.
class IFilterCheckbox {
public:
    virtual ~IFilterCheckbox() = default;
    virtual bool GetIsOn() const = 0;
    // Turns it off without running its action.
    virtual void Reset() = 0;
};

// What a cell or line shows of a card.
struct ViewCardInfo {
    std::string Texture; // the card's id, by which its pictures are found
    std::string Title;
    std::string Faction; // the alignment, such as "good"
    std::string Type;    // "champion" or "event"
    std::optional<int> Quantity;
    bool IsGold = false;
    bool IsFoiled = false;
    std::function<void()> DropAction; // when it was dragged to the other list; missing: it cannot be dragged
    const DeckBuilderCard* Id = nullptr;
};

// What the close-up tells of a card.
struct ZoomCardInfo {
    std::string Name;    // the card's id
    std::string Variant; // "regular" or "foil"
    int PoolQuantity = 0;
    int DeckQuantity = 0;
    ItemRarity Rarity = ItemRarity::common;
};

// All that the deck builder's controller knows of its screen. Whatever takes an entry ignores a missing one.
class IDeckBuilderView {
public:
    using Entry = platform::Handle<IDeckEntry>;
    using Checkbox = platform::Handle<IFilterCheckbox>;
    using Action = std::function<void()>;
    using Validate = std::function<QueltServerCore::ValidationResults()>;
    using GetZoomInfo = std::function<ZoomCardInfo()>;

    virtual ~IDeckBuilderView() = default;

    // --- Filters; an empty name makes a gap between two groups ---
    virtual Checkbox AddFilter(const std::string& name, Action onClick) = 0;
    virtual Checkbox AddExpansionsFilter(const std::string& name, Action onClick) = 0;

    // --- The deck as a whole ---
    virtual void SetDeckValidationStatus(bool isValid) = 0;
    virtual void SetName(const std::string& name) = 0;
    virtual std::string GetDeckName() const = 0;
    virtual void SetDeckTotals(const std::string& totalCards, const std::string& goodGold,
                               const std::string& goodFree, const std::string& evilGold,
                               const std::string& evilFree, const std::string& sageGold,
                               const std::string& sageFree, const std::string& wildGold,
                               const std::string& wildFree) = 0;

    // --- What buttons do. One without an action has no use in this mode ---
    virtual void SetSearchAction(Action onChange) = 0;
    virtual void SetResetAction(Action onReset) = 0;
    // The text is on the clipboard already.
    virtual void SetOnExportAction(std::function<std::string()> onExport) = 0;
    // Gets the clipboard's text, and throws when that is no deck.
    virtual void SetOnImportAction(std::function<void(const std::string&)> onImport) = 0;
    virtual void SetSaveAction(Action onSave) = 0;
    virtual void SetViewValidationResultAction(Validate validate) = 0;
    virtual void SetExitAction(Validate validate, Action onSave, DeckBuilderMode mode) = 0;
    // The last save failed: from now on the exit asks whether to save, also when the deck has no problems.
    virtual void AskBeforeExit() = 0;
    virtual void ToggleNameIpt(bool enable) = 0;

    // --- The pool, page by page ---
    // Shows the first page of so many cards. Before each page `onPreBuild` runs, then `onCardAdded` for every
    // card on it.
    virtual void SetCardPool(int poolItems, Action onPreBuild,
                             std::function<void(int index, Entry cell)> onCardAdded) = 0;
    virtual void SetPaginationActions(Action onNextPage, Action onPrevPage) = 0;
    virtual void SetPaginationBtnsState(bool isPrevActive, bool isNextActive) = 0;
    virtual std::string GetSearchString() const = 0;

    // --- Cells and lines ---
    virtual Entry AddDeckCard(const ViewCardInfo& info, int siblingIdx) = 0;
    virtual void RemoveDeckCard(Entry line) = 0;
    // The cards of all lines, from top to bottom.
    virtual std::vector<const DeckBuilderCard*> GetAllDeckIds() const = 0;
    virtual void SetDeckEntryInfo(Entry entry, const ViewCardInfo& info, bool isPoolCard) = 0;
    virtual void SetCardQuantity(Entry entry, int quantity) = 0;
    virtual void SetVisible(Entry entry, bool isVisible) = 0;
    virtual void SetZoomAction(Entry entry, Action onZoom) = 0;
    // Without `onAdd` or `onRemove` their buttons are disabled, without a neighbour the way there is hidden.
    virtual void ShowCardZoom(const ZoomCardInfo& info, GetZoomInfo onAdd, GetZoomInfo onRemove,
                              Action onPrev, Action onNext) = 0;
};

} // namespace quelt
