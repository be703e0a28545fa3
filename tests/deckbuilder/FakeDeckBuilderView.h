/*
 * Stores what a controller sets on the deck builder screen and keeps the callbacks it hands over,
 * so a test can read the one and fire the other. The pool is built page by page: SetCardPool
 * stores the number of cards with two callbacks and shows page 0, and ShowPage then makes empty
 * cells that the controller fills through their handles. Deck rows come from AddDeckCard, one at a
 * time. Both kinds are cells owned by the view, and the handles given out point into them.
 */
#pragma once

#include "screens/deckbuilder/IDeckBuilderView.h"

#include <algorithm>
#include <array>
#include <map>
#include <memory>

namespace quelt {

// A deck builder's screen that only keeps what it is told, and can be used like the real one.
class FakeDeckBuilderView : public IDeckBuilderView {
public:
    // Serves for pool cells and deck rows alike. Quantity stands apart from Info because
    // SetCardQuantity changes it alone, so Info.Quantity may lag behind.
    struct Cell : IDeckEntry, platform::HandleTarget {
        ViewCardInfo Info;
        int Quantity = 0;
        Action OnZoom;
    };
    struct Filter : IFilterCheckbox, platform::HandleTarget {
        bool IsOn = false;
        Action OnClick;

        bool GetIsOn() const override { return IsOn; }
        void Reset() override { IsOn = false; }
    };
    struct CloseUp {
        ZoomCardInfo Info;
        // These return the card's state after the move. An empty function means that the button is
        // not there.
        GetZoomInfo OnAdd, OnRemove;
        Action OnPrev, OnNext;
    };
    // A pool of up to twelve cards is on screen as a whole, so IdsOf(Pool) then lists all of it.
    static constexpr int PageSize = 12;

    // What the player sees.
    std::map<std::string, Filter> Filters;
    std::vector<std::string> FilterRow;
    std::string Name, Search;
    bool IsValid = false, CanRename = false, CanGoBack = false, CanGoOn = false;
    std::array<std::string, 9> Totals;
    // Held by pointer, so a cell keeps its address, and its handle stays right, when the vector
    // grows or rows shift.
    std::vector<std::unique_ptr<Cell>> Pool, Deck;
    CloseUp Zoomed;

    // What he can do.
    Action OnSearch, OnReset, OnSave, OnExitSave;
    std::function<std::string()> OnExport;
    std::function<void(const std::string&)> OnImport;
    Validate OnProblems, OnExit;

    void Toggle(const std::string& filter) {
        // The state flips before the callback runs, so the controller reads the new one. An
        // unknown name throws instead of adding a filter.
        Filters.at(filter).IsOn ^= true;
        Filters.at(filter).OnClick();
    }
    void Find(std::string text) {
        Search = std::move(text);
        OnSearch();
    }
    void ShowPage(int page) {
        page_ = page;
        // Runs while the cells of the old page still exist; they are destroyed right after, and
        // references to them end there.
        onPreBuild_();
        Pool.clear();
        // With 30 cards, page 2 runs from 24 to min(30, 36) and gets six cells. A page past the
        // end stays empty.
        for (int i = page * PageSize; i < std::min(poolItems_, (page + 1) * PageSize); ++i)
            onCardAdded_(i, Pool.emplace_back(std::make_unique<Cell>()).get());
    }
    // Rounds up: 12 cards give 23 / 12 = 1 page, 13 give 24 / 12 = 2, and none give 0.
    int PageCount() const { return (poolItems_ + PageSize - 1) / PageSize; }
    static std::string IdsOf(const std::vector<std::unique_ptr<Cell>>& cells) {
        std::string ids;
        for (const auto& cell : cells)
            ids += (ids.empty() ? "" : " ") + cell->Info.Texture + (cell->Info.IsFoiled ? "*" : "");
        return ids;
    }

    Checkbox AddFilter(const std::string& name, Action onClick) override {
        // Keeps the order in which the filters were added, which the map loses by sorting.
        // Expansion filters are not entered here.
        FilterRow.push_back(name);
        Filters[name].OnClick = std::move(onClick);
        // A map does not move its elements when others are added, so this pointer stays good for
        // the life of the view.
        return &Filters[name];
    }
    Checkbox AddExpansionsFilter(const std::string& name, Action onClick) override {
        Filters[name].OnClick = std::move(onClick);
        return &Filters[name];
    }

    void SetDeckValidationStatus(bool isValid) override { IsValid = isValid; }
    void SetName(const std::string& name) override { Name = name; }
    std::string GetDeckName() const override { return Name; }
    void SetDeckTotals(const std::string& totalCards, const std::string& goodGold,
                       const std::string& goodFree, const std::string& evilGold, const std::string& evilFree,
                       const std::string& sageGold, const std::string& sageFree, const std::string& wildGold,
                       const std::string& wildFree) override {
        // Index 0 is the total; after it come gold and free for each alignment, so index 4 is evil
        // free.
        Totals = {totalCards, goodGold, goodFree, evilGold, evilFree, sageGold, sageFree, wildGold, wildFree};
    }

    void SetSearchAction(Action onChange) override { OnSearch = std::move(onChange); }
    void SetResetAction(Action onReset) override { OnReset = std::move(onReset); }
    void SetOnExportAction(std::function<std::string()> onExport) override { OnExport = std::move(onExport); }
    void SetOnImportAction(std::function<void(const std::string&)> onImport) override {
        OnImport = std::move(onImport);
    }
    void SetSaveAction(Action onSave) override { OnSave = std::move(onSave); }
    void SetViewValidationResultAction(Validate validate) override { OnProblems = std::move(validate); }
    void SetExitAction(Validate validate, Action onSave, DeckBuilderMode) override {
        OnExit = std::move(validate);
        OnExitSave = std::move(onSave);
    }
    void AskBeforeExit() override {}
    void ToggleNameIpt(bool enable) override { CanRename = enable; }

    void SetCardPool(int poolItems, Action onPreBuild,
                     std::function<void(int index, Entry cell)> onCardAdded) override {
        poolItems_ = poolItems;
        onPreBuild_ = std::move(onPreBuild);
        onCardAdded_ = std::move(onCardAdded);
        // Calls back into the controller before this method returns, so the callbacks must be
        // stored first, and what they use must be ready by then.
        ShowPage(0);
    }
    void SetPaginationActions(Action, Action) override {}
    void SetPaginationBtnsState(bool isPrevActive, bool isNextActive) override {
        CanGoBack = isPrevActive;
        CanGoOn = isNextActive;
    }
    std::string GetSearchString() const override { return Search; }

    Entry AddDeckCard(const ViewCardInfo& info, int siblingIdx) override {
        auto line = std::make_unique<Cell>();
        // Taken before the line is moved into the vector, as the pointer would be null afterwards.
        const Entry entry = line.get();
        SetDeckEntryInfo(entry, info, false);
        // An index past the end means the end: 7 in a deck of three rows becomes 3. It must not be
        // negative.
        Deck.insert(Deck.begin() + std::min<std::ptrdiff_t>(siblingIdx, std::ssize(Deck)), std::move(line));
        return entry;
    }
    void RemoveDeckCard(Entry line) override {
        // Destroys the row together with its actions. If no row matches, nothing happens.
        std::erase_if(Deck, [&](const auto& cell) { return line == Entry(cell.get()); });
    }
    std::vector<const DeckBuilderCard*> GetAllDeckIds() const override {
        std::vector<const DeckBuilderCard*> cards;
        // Lists the rows from top to bottom; the view does not own these cards.
        for (const auto& line : Deck) cards.push_back(line->Info.Id);
        return cards;
    }
    void SetDeckEntryInfo(Entry entry, const ViewCardInfo& info, bool) override {
        // An empty handle is ignored, here and in the other setters that take one.
        if (!entry) return;
        // Replaces the whole Info with its drop action, while OnZoom lies outside it and stays. An
        // Info without a quantity sets the count to 0.
        CellOf(entry).Info = info;
        SetCardQuantity(entry, info.Quantity.value_or(0));
    }
    void SetCardQuantity(Entry entry, int quantity) override {
        if (entry) CellOf(entry).Quantity = quantity;
    }
    void SetVisible(Entry, bool) override {}
    void SetZoomAction(Entry entry, Action onZoom) override {
        if (entry) CellOf(entry).OnZoom = std::move(onZoom);
    }
    void ShowCardZoom(const ZoomCardInfo& info, GetZoomInfo onAdd, GetZoomInfo onRemove, Action onPrev,
                      Action onNext) override {
        Zoomed = {info, std::move(onAdd), std::move(onRemove), std::move(onPrev), std::move(onNext)};
    }

private:
    // The cast holds because the handles this view gives out all point to cells.
    static Cell& CellOf(const Entry& entry) { return static_cast<Cell&>(*entry); }

    int poolItems_ = 0, page_ = 0;
    Action onPreBuild_;
    std::function<void(int, Entry)> onCardAdded_;
};

} // namespace quelt
