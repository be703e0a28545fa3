#include "screens/deckbuilder/controller/DeckBuilderController.h"

#include "cards/DeckStruct.h"
#include "client/QueltClientConfig.h"
#include "foundation/Text.h"
#include "foundation/TextOrder.h"

#include <algorithm>
#include <array>

using QueltServerCore::DeckItem;
using QueltServerCore::DeckShareText;

namespace quelt {

namespace {

ViewCardInfo infoOf(const DeckBuilderCard& card, std::optional<int> quantity,
                    std::function<void()> dropAction) {
    ViewCardInfo info;
    info.Texture = card.StringId;
    info.Title = card.Name;
    info.Faction = zub::ToText(card.Alignment);
    info.Type = card.Type;
    info.Quantity = quantity;
    info.IsGold = card.IsGold();
    info.IsFoiled = card.Variant == CardVariant::Foil;
    info.DropAction = std::move(dropAction);
    info.Id = &card;
    return info;
}

ZoomCardInfo zoomInfoOf(const DeckBuilderCard& card) {
    return {card.StringId, VariantText(card.Variant), card.Qty.value_or(0), card.QtyInDeck, card.Rarity};
}

// By alignment, the dearest first.
bool comesBefore(const DeckBuilderCard& a, const DeckBuilderCard& b) {
    if (a.Alignment != b.Alignment) return a.Alignment < b.Alignment;
    if (a.Cost != b.Cost) return a.Cost > b.Cost;
    return zub::CompareNames(a.Name, b.Name) < 0;
}

} // namespace

void DeckBuilderController::StartUp(IDeckBuilderView& view, std::vector<DeckBuilderCard> cardsPool,
                                    const std::string& deckName, OnSaved deckSaved, Validator validator,
                                    DeckBuilderMode mode) {
    view_ = &view;
    deckSaved_ = std::move(deckSaved);
    validator_ = std::move(validator);
    mode_ = mode;

    view.ToggleNameIpt(mode == DeckBuilderMode::Online);
    if (mode == DeckBuilderMode::Online)
        view.SetOnImportAction([this](const std::string& text) { ImportDeck(text); });
    if (mode != DeckBuilderMode::Campaign) view.SetOnExportAction([this] { return ExportDeck(); });
    if (mode != DeckBuilderMode::ReadOnly) {
        view.SetResetAction([this] { ResetDeck(); });
        view.SetSearchAction([this] { ApplyFilter(); });
        view.SetSaveAction([this] { SaveDeck(); });
        view.SetViewValidationResultAction([this] { return ValidateDeck(); });
    }
    view.SetName(deckName);
    view.SetExitAction([this] { return ValidateDeck(); }, [this] { SaveDeck(); }, mode);
    InitFilters();
    InitCards(std::move(cardsPool));
}

// --- The pool ---

void DeckBuilderController::InitFilters() {
    const auto add = [this](const std::string& name, const std::string& opposite = {}) {
        filters_[name] = view_->AddFilter(name, [this, opposite] {
            if (!opposite.empty()) filters_[opposite]->Reset();
            ApplyFilter();
        });
    };
    const auto addGap = [this] { view_->AddFilter("", {}); };

    add("Foils", "Non-Foils");
    add("Non-Foils", "Foils");
    addGap();
    for (const char* name : {"Good", "Evil", "Sage", "Wild"}) add(name);
    addGap();
    for (const char* name : {"Gold", "Free", "Champion", "Event"}) add(name);
    addGap();
    for (const char* name : {"Fast", "Slow"}) add(name);
    addGap();
    if (mode_ != DeckBuilderMode::Campaign)
        for (const char* name : {"Owned", "Unowned"}) add(name);
    for (const char* name : {"Coreset", "Bramble", "Cinder", "Thistle"})
        filters_[name] = view_->AddExpansionsFilter(name, [this] { ApplyFilter(); });
}

void DeckBuilderController::InitCards(std::vector<DeckBuilderCard> cards) {
    std::ranges::stable_sort(cards, comesBefore);
    cardRepo_ = std::move(cards);
    for (const DeckBuilderCard& card : cardRepo_)
        searchTexts_.push_back(
            zub::ToLower(zub::Join({card.RulesText, card.Name, card.DiscardPileText, card.SubType}, "\n")));
    ApplyFilter();
    for (DeckBuilderCard& card : cardRepo_)
        if (card.QtyInDeck > 0) ShowInDeck(card, deckedCards_.size());
    UpdateDeckTotal();
    ValidateDeck();
}

bool DeckBuilderController::IsOn(const std::string& filter) const {
    return filters_.at(filter)->GetIsOn();
}

std::optional<bool> DeckBuilderController::Choice(const std::string& yes, const std::string& no) const {
    if (IsOn(yes) == IsOn(no)) return std::nullopt;
    return IsOn(yes);
}

std::vector<std::string> DeckBuilderController::Chosen(std::initializer_list<const char*> filters) const {
    std::vector<std::string> chosen;
    for (const char* filter : filters)
        if (IsOn(filter)) chosen.push_back(zub::ToLower(filter));
    return chosen;
}

DeckBuilderHelpers::CardFilter DeckBuilderController::GetFilter() const {
    return {Choice("Gold", "Free"),
            Choice("Fast", "Slow"),
            Choice("Foils", "Non-Foils"),
            Chosen({"Good", "Evil", "Wild", "Sage"}),
            Chosen({"Coreset", "Bramble", "Cinder", "Thistle"}),
            Chosen({"Champion", "Event"})};
}

DeckBuilderController::Rows DeckBuilderController::FilterCards() {
    const DeckBuilderHelpers::CardFilter filter = GetFilter();
    const std::string search = zub::ToLower(view_->GetSearchString());
    Rows rows;
    for (std::size_t i = 0; i < cardRepo_.size(); ++i)
        if (DeckBuilderHelpers::FilterCard(filter, cardRepo_[i]) &&
            searchTexts_[i].find(search) != std::string::npos)
            rows.push_back(&cardRepo_[i]);
    return rows;
}

void DeckBuilderController::ApplyFilter() {
    if (mode_ == DeckBuilderMode::ReadOnly) return view_->SetPaginationBtnsState(false, false);
    for (DeckBuilderCard& card : cardRepo_) card.PoolEntry = nullptr;
    const Rows rows = FilterCards();
    view_->SetCardPool(
        static_cast<int>(rows.size()),
        [rows] {
            for (DeckBuilderCard* card : rows) card->PoolEntry = nullptr;
        },
        [this, rows](int index, IDeckBuilderView::Entry cell) {
            ShowInPool(*rows.at(static_cast<std::size_t>(index)), cell);
        });
}

void DeckBuilderController::ShowInPool(DeckBuilderCard& card, IDeckBuilderView::Entry cell) {
    card.PoolEntry = cell;
    view_->SetDeckEntryInfo(cell, infoOf(card, card.Qty, [this, &card] { AddDeckCard(card); }), true);
    view_->SetZoomAction(cell, [this, &card] { ZoomCard(card, false); });
}

DeckBuilderController::Rows DeckBuilderController::PoolCards() {
    Rows rows;
    for (DeckBuilderCard& card : cardRepo_)
        if (card.PoolEntry) rows.push_back(&card);
    return rows;
}

// --- The deck ---

void DeckBuilderController::ShowInDeck(DeckBuilderCard& card, std::size_t place) {
    std::function<void()> drop;
    if (mode_ != DeckBuilderMode::ReadOnly) drop = [this, &card] { RemoveDeckCard(card, false); };
    card.DeckEntry =
        view_->AddDeckCard(infoOf(card, card.QtyInDeck, std::move(drop)), static_cast<int>(place));
    view_->SetZoomAction(card.DeckEntry, [this, &card] { ZoomCard(card, true); });
    deckedCards_.insert(deckedCards_.begin() + static_cast<std::ptrdiff_t>(place), &card);
}

void DeckBuilderController::ShowQuantities(const DeckBuilderCard& card) {
    view_->SetCardQuantity(card.DeckEntry, card.QtyInDeck);
    view_->SetCardQuantity(card.PoolEntry, card.Qty.value_or(0));
}

// Before the last card of its alignment, or on top.
std::size_t DeckBuilderController::GetCardDestinationIdx(const DeckBuilderCard& card) const {
    for (std::size_t i = deckedCards_.size(); i-- > 0;)
        if (deckedCards_[i]->Alignment == card.Alignment) return i;
    return 0;
}

void DeckBuilderController::PutIn(DeckBuilderCard& card) {
    if (mode_ == DeckBuilderMode::Online) {
        // Once there are as many copies as a deck may hold, one of the other variant makes room.
        const auto other = std::ranges::find_if(deckedCards_, [&](const DeckBuilderCard* row) {
            return row->Name == card.Name && row->Variant != card.Variant;
        });
        if (other != deckedCards_.end() &&
            (*other)->QtyInDeck + card.QtyInDeck == QueltClientConfig::deckMaxOneCardQuatity)
            TakeOut(**other, 1);
    }
    if (card.Qty) --*card.Qty;
    ++card.QtyInDeck;
    if (!card.DeckEntry) ShowInDeck(card, GetCardDestinationIdx(card));
    ShowQuantities(card);
}

void DeckBuilderController::TakeOut(DeckBuilderCard& card, int copies) {
    if (card.Qty) *card.Qty += copies;
    card.QtyInDeck -= copies;
    ShowQuantities(card);
    if (card.QtyInDeck == 0) {
        view_->RemoveDeckCard(card.DeckEntry);
        card.DeckEntry = nullptr;
        std::erase(deckedCards_, &card);
    }
    if (mode_ == DeckBuilderMode::Campaign) view_->SetVisible(card.PoolEntry, true);
}

void DeckBuilderController::AddDeckCard(DeckBuilderCard& card) {
    if (mode_ == DeckBuilderMode::ReadOnly) return;
    PutIn(card);
    OnDeckChanged();
}

void DeckBuilderController::RemoveDeckCard(DeckBuilderCard& card, bool wipe) {
    if (mode_ == DeckBuilderMode::ReadOnly || card.QtyInDeck == 0) return;
    TakeOut(card, wipe ? card.QtyInDeck : 1);
    OnDeckChanged();
}

void DeckBuilderController::ResetDeck() {
    if (mode_ == DeckBuilderMode::ReadOnly) return;
    for (DeckBuilderCard* card : Rows(deckedCards_)) {
        TakeOut(*card, card->QtyInDeck);
        if (mode_ == DeckBuilderMode::Campaign) OnDeckChanged();
    }
    // Checking the deck takes long enough to do it only once.
    if (mode_ == DeckBuilderMode::Online) OnDeckChanged();
}

void DeckBuilderController::OnDeckChanged() {
    UpdateDeckTotal();
    ValidateDeck();
    if (mode_ == DeckBuilderMode::Campaign) SaveDeck();
}

void DeckBuilderController::UpdateDeckTotal() {
    int total = 0;
    std::array<int, 4> gold{}, free{}; // by alignment
    for (const DeckBuilderCard* card : deckedCards_) {
        total += card->QtyInDeck;
        (card->IsGold() ? gold : free).at(static_cast<std::size_t>(card->Alignment)) += card->QtyInDeck;
    }
    const auto text = [](int number) { return std::to_string(number); };
    view_->SetDeckTotals(text(total), text(gold[0]), text(free[0]), text(gold[1]), text(free[1]),
                         text(gold[2]), text(free[2]), text(gold[3]), text(free[3]));
}

DeckBuilderController::Deck DeckBuilderController::GetDeckAbstraction() const {
    Deck deck;
    for (const DeckBuilderCard* card : deckedCards_)
        deck.AddItem({card->StringId, VariantText(card->Variant), card->QtyInDeck});
    return deck;
}

DeckBuilderController::ValidationResults DeckBuilderController::ValidateDeck() {
    ValidationResults results = validator_(GetDeckAbstraction());
    view_->SetDeckValidationStatus(results.Ok());
    return results;
}

DeckBuilderProduct DeckBuilderController::GenerateDbProduct() const {
    DeckBuilderProduct product;
    for (const DeckBuilderCard& card : cardRepo_)
        if (card.Qty && *card.Qty >= 0)
            product.Pool.push_back({card.StringId, VariantText(card.Variant), *card.Qty});
    product.Deck = GetDeckAbstraction();
    product.Name = view_->GetDeckName();
    return product;
}

void DeckBuilderController::SaveDeck() {
    deckSaved_(GenerateDbProduct());
}

// --- The close-up ---

void DeckBuilderController::ZoomCard(DeckBuilderCard& card, bool isDecked) {
    const Rows rows = isDecked ? deckedCards_ : PoolCards();
    const auto found = std::ranges::find(rows, &card);
    // A card that has left the list meanwhile is followed by the first one.
    const std::ptrdiff_t place = found == rows.end() ? -1 : found - rows.begin();
    const auto zoomAt = [&](std::ptrdiff_t index) -> std::function<void()> {
        if (index < 0 || index >= std::ssize(rows)) return {};
        return
            [this, other = rows[static_cast<std::size_t>(index)], isDecked] { ZoomCard(*other, isDecked); };
    };

    IDeckBuilderView::GetZoomInfo onAdd, onRemove;
    if (mode_ != DeckBuilderMode::ReadOnly) {
        onAdd = [this, &card] {
            AddDeckCard(card);
            return zoomInfoOf(card);
        };
        onRemove = [this, &card] {
            RemoveDeckCard(card, false);
            return zoomInfoOf(card);
        };
    }
    view_->ShowCardZoom(zoomInfoOf(card), std::move(onAdd), std::move(onRemove), zoomAt(place - 1),
                        zoomAt(place + 1));
}

// --- Decks as texts ---

std::string DeckBuilderController::ExportDeck() const {
    const std::string text = DeckShareText::Write(GetDeckAbstraction().Items);
    writeClipboard_(text);
    return text;
}

void DeckBuilderController::ImportDeck(const std::string& deck) {
    if (zub::Trim(deck).empty()) return;
    const std::vector<DeckItem> items = DeckShareText::Read(deck, QueltClientConfig::deckMaxOneCardQuatity);
    if (mode_ == DeckBuilderMode::ReadOnly) return;
    for (DeckBuilderCard* card : Rows(deckedCards_)) TakeOut(*card, card->QtyInDeck);
    for (const DeckItem& item : items) {
        const auto card = std::ranges::find(cardRepo_, item.Name, &DeckBuilderCard::StringId);
        for (int i = 0; card != cardRepo_.end() && i < item.Count; ++i) PutIn(*card);
    }
    OnDeckChanged();
}

void DeckBuilderController::HandleConsoleCommand(const std::string& command) {
    constexpr std::string_view load = "load ";
    if (command == "save") ExportDeck();
    if (command.starts_with(load)) ImportDeck(std::string(zub::Trim(command.substr(load.size()))));
}

} // namespace quelt
