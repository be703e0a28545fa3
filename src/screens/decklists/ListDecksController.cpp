/*
 * Builds the list of decks that a player can open, choose or reset. Startup prepares the card
 * repository and the validator, shows a loading screen and gathers decks: fixed ones alone if they
 * may be edited, otherwise together with the server's or, after a failure, with local copies.
 * InitDecks drops unreadable decks and gives the view one model whose callbacks lead to the deck
 * builder, the caller's DeckAction or a reset. The slot for a new deck comes from the server's
 * answer and is kept in nextSlot_.
 */
#include "screens/decklists/ListDecksController.h"

#include "cards/DeckValidator.h"
#include "cards/IXmlLoader.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "client/QueltPlayerPrefs.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "net/login/LoginStarter.h"
#include "net/www/FailureMessage.h"
#include "net/www/HttpStatusException.h"
#include "screens/decklists/JsonListDecks_Root.h"
#include "screens/decklists/ListDecksStarter.h"
#include "screens/store/GoldStoreStart.h"
#include "shell/nav/Nav2Manager.h"

#include <algorithm>
#include <fmt/core.h>

namespace quelt {

using namespace QueltServerCore;
using QueltCampaignCore::DeckStruct;

namespace {

using Decks = ListDecksController::Decks;
using Json = nlohmann::ordered_json;

// Sets name and cards but no slot, so fixed and local decks keep the default one.
DeckBuilderData dataOf(const DeckStruct& deck) {
    DeckBuilderData data;
    data.SetWholeName(deck.Name);
    data.DeckCards = deck.GetDeck().Source();
    return data;
}

// Above all that are taken, also by records that cannot be read: nothing may be saved over them.
int slotAfter(const Json& records) {
    // Starts at the number of records, then goes past the highest slot found. Two records in slots
    // 3 and 7 give 8; five records with 2 as their highest slot give 5.
    int next = static_cast<int>(records.size());
    for (const Json& record : records)
        if (const Json* slot = zub::ObjectExtensions::FindMember(record, "slotnumber");
            slot && slot->is_number_integer())
            next = std::max(next, slot->get<int>() + 1);
    return next;
}

// A text that matches no alignment gives none, and the deck's entry then has no background
// picture.
std::optional<CardAlignment> alignmentOf(const std::string& text) {
    for (const zub::EnumName& name : NamesOf(CardAlignment()))
        if (name.Name == text) return static_cast<CardAlignment>(name.Value);
    return {};
}

} // namespace

void ListDecksController::Startup(IListDecksView& view, std::shared_ptr<IListDecksNet> net,
                                  IXmlLoader& loader, ListDecksDetails details) {
    view_ = view;
    net_ = std::move(net);
    details_ = std::move(details);
    // Repository and validator must both stand before InitDecks runs, as it checks each deck and
    // looks up its cards.
    deckCardsRepository_.emplace(std::make_shared<CardDatabaseV2>(loader), "", details_.IncludeCampaignCards);
    validateDeck_ = DeckValidator::ForTable(loader.LoadFile("CardsDB", "txt"));

    title_ = details_.DeckAction ? "Choose a deck" : "Decks";
    view_->Setup({.Title = title_, .IsScreenLoading = true});
    Decks fixed;
    for (const DeckStruct& deck : details_.AvailableDecks) fixed.emplace_back(dataOf(deck));
    // Needs no server. The limit of 0 means no free slot, since `taken < 0` is never true, so a
    // click on the new deck button brings up the offer of more slots.
    if (!fixed.empty() && details_.AllowEdit) return InitDecks(0, fixed);
    net_->FetchAllDecks([this, fixed](const JsonListDecks_Root& reply) { TakeServerDecks(fixed, reply); },
                        [this, fixed](const HttpStatusException&) {
                            // An expired login leads to signing in again rather than to the local
                            // copies.
                            LoginInfo::HasExpired() ? LoginStarter::SignInAndReturn() : TakeFailure(fixed);
                        });
}

void ListDecksController::TakeServerDecks(Decks decks, const JsonListDecks_Root& reply) {
    Decks served;
    for (const Json& record : reply.DeckList) served.push_back(DeckBuilderData::Of(record));
    // Has to happen before the move below, which empties the entries, and before the fixed decks
    // join in, so that just the server's decks are kept on the device.
    SaveDecksLocally(served);
    // Counts the raw records rather than `served`, whose unreadable entries no longer tell their
    // slot.
    nextSlot_ = slotAfter(reply.DeckList);
    std::ranges::move(served, std::back_inserter(decks));
    InitDecks(reply.MaxDeckSlots, decks);
}

void ListDecksController::TakeFailure(Decks decks) {
    // An editable list gets a message in place of the local copies, which have no slot to be saved
    // to.
    if (decks.empty() && details_.AllowEdit) {
        view_->Setup({.Title = title_});
        PopupMessage message = FailureMessage("Unable to get decks. \n Check your internet connection.");
        message.header = "Error";
        return view_->ShowInfoPopup(std::move(message));
    }
    std::ranges::move(LoadLocalDecks(), std::back_inserter(decks));
    InitDecks(0, decks);
}

void ListDecksController::InitDecks(int maxDeckSlots, const Decks& deckList) {
    std::vector<DeckBuilderData> decks;
    for (const auto& deck : deckList)
        if (deck) decks.push_back(*deck);

    ListDecks_ScreenVM screen{.Title = title_};
    screen.IsNewDeckButtonActive = details_.AllowEdit;
    screen.IsEmptySelectionButtonActive = details_.AllowEmptySelection;
    // Unreadable decks count as taken, too: with 10 slots, 9 readable decks and 1 unreadable one,
    // there is no room for another.
    screen.OnNewDeckClick = [this, maxDeckSlots, taken = static_cast<int>(deckList.size())] {
        OnNewDeckClick(taken < maxDeckSlots);
    };
    screen.OnEmptyDeckClick = [choose = details_.DeckAction] { choose({}); };
    screen.Decks = CreateDecksVM(std::move(decks));
    if (screen.Decks.empty()) screen.NotificationText = "Please create a new deck";
    view_->Setup(screen);
    // Asked for once the list is shown. The callback captures nothing of this controller, so it
    // may arrive late; CreatePool reads the stored foils when a deck is opened.
    net_->SyncFoils([](const IListDecksNet::Foils& foils) {
        ItemRepository::SaveAllItems(ItemRepository::FoilCategory, foils);
    });
}

// Those that can be played come first, empty ones last.
std::vector<ListDecks_DeckVM> ListDecksController::CreateDecksVM(std::vector<DeckBuilderData> decks) const {
    enum Place { Playable, Unfinished, Empty };
    std::vector<std::pair<std::pair<Place, int>, const DeckBuilderData*>> places;
    for (const DeckBuilderData& deck : decks) {
        // The validator is asked first, so a deck without cards counts as Empty only if it fails
        // there.
        const Place place = validateDeck_(deck.DeckCards).Ok() ? Playable
                            : deck.DeckCards.Items.empty()     ? Empty
                                                               : Unfinished;
        // The pointers stay good because `decks` is not changed any more in this method.
        places.push_back({{place, deck.SlotNumber}, &deck});
    }
    // Compares the place, then the slot: a playable deck in slot 5 comes before an unfinished one
    // in slot 1. Decks with equal keys keep their order.
    std::ranges::stable_sort(places, {}, &decltype(places)::value_type::first);
    std::vector<ListDecks_DeckVM> entries;
    for (const auto& [place, deck] : places)
        if (auto entry = CreateDeckVM(*deck)) entries.push_back(std::move(*entry));
    return entries;
}

// None for a deck with cards that this game does not know.
std::optional<ListDecks_DeckVM> ListDecksController::CreateDeckVM(const DeckBuilderData& deck) const {
    const auto isKnown = [this](const DeckItem& item) {
        return deckCardsRepository_->GetCardById(item.Name) != nullptr;
    };
    ListDecks_DeckVM entry;
    const int total = deck.DeckCards.CardCount();
    if (total > 0) {
        // A single unknown card drops the whole deck from the list. Decks without cards skip this
        // and keep an entry with no picture.
        if (!std::ranges::all_of(deck.DeckCards.Items, isKnown)) return {};
        entry.BackgroundSprite = alignmentOf(deckCardsRepository_->MainAlignment(deck.DeckCards));
        entry.Alignments = deckCardsRepository_->CountAlignments(deck.DeckCards);
        std::ranges::stable_sort(entry.Alignments, {}, &AlignmentCounts::value_type::second);
    }
    entry.Name = deck.DeckName();
    entry.CardsCount = total == 1 ? "1 card" : fmt::format("{} cards", total);
    entry.IsResetButtonActive = deck.Editable && details_.AllowEdit;
    // Holds its own copy of the deck, since the list it came from is gone once InitDecks returns.
    entry.OnClick = [this, deck] { details_.DeckAction ? details_.DeckAction(deck) : OnEditDeckClick(deck); };
    entry.OnReset = [this, slot = deck.SlotNumber] { OnResetClick(slot); };
    return entry;
}

void ListDecksController::OnNewDeckClick(bool hasFreeSlot) const {
    if (!hasFreeSlot)
        return view_->ShowInfoPopup({.header = "Add slot",
                                     .text = "Not enough deck slots to add a new deck",
                                     .button1Text = "Got it!",
                                     .button2Text = "Get more",
                                     .button2Click = [] { GoldStoreStart::Open(PageType::ItemsMain); }});
    DeckBuilderData deck;
    // Set by TakeServerDecks from the server's records, so a new deck gets a slot above those in
    // use.
    deck.SlotNumber = nextSlot_;
    OnEditDeckClick(deck);
}

void ListDecksController::OnEditDeckClick(const DeckBuilderData& deck) const {
    view_->OpenDeckbuilder(
        CreatePool(*deckCardsRepository_, deck.DeckCards), deck.DeckCards, deck.DeckName(), deck.SlotNumber,
        [net = net_, slot = deck.SlotNumber](const DeckBuilderProduct& product) {
            net->SaveOnlineDeck(product, slot);
        },
        validateDeck_, DeckBuilderMode::Online);
}

void ListDecksController::OnResetClick(int slotNumber) const {
    ListDecksDetails details;
    details.DeckAction = details_.DeckAction;
    details.AllowEdit = details_.AllowEdit;
    // Carries its own copy of the details instead of this controller, as it runs later, when the
    // server has confirmed the reset.
    const auto openAnew = [details = std::move(details)] {
        Nav2Manager::Instance()->SetupPop(2); // the wait screen and this one
        ListDecksStarter::Open(details);
    };
    view_->ShowInfoPopup(
        {.header = "Reset Deck",
         .text = "Are you sure you want to reset deck to empty?",
         .button1Text = "No, Cancel",
         .button2Text = "Yes, Reset",
         .button2Click = [net = net_, slotNumber, openAnew] { net->ResetDeck(slotNumber, openAnew); }});
}

// Everybody owns all cards, and the foils that the server has told of. Foils and other special copies of the
// deck that it has not told of yet stay in the deck.
std::vector<DeckItem> ListDecksController::CreatePool(const DeckCardsRepository& cards, const Deck& deck) {
    constexpr int most = QueltClientConfig::deckMaxOneCardQuatity;
    const ItemRepository::Items foils = ItemRepository::GetItems(ItemRepository::FoilCategory);
    std::vector<DeckItem> pool;
    // Foils of cards missing from the repository are left out, and a count above `most` is cut
    // down to it.
    for (const auto& [id, count] : foils)
        if (cards.GetCardById(id)) pool.push_back({id, DeckItem::VARIANT_FOIL, std::min(count, most)});
    // A card whose id is among the foils is skipped, so its foil is not listed a second time.
    for (const DeckItem& item : deck.Items)
        if (item.Variant != DeckItem::VARIANT_REGULAR && !foils.contains(item.Name)) pool.push_back(item);
    for (const DbCard& card : cards.AllCards())
        pool.push_back({card.stringId, DeckItem::VARIANT_REGULAR, most});
    return pool;
}

// Keeps the name and the share text of each readable deck and replaces what was stored before.
// Slot numbers are not written, so decks read back have none of their own.
void ListDecksController::SaveDecksLocally(const Decks& decks) {
    Json records = Json::array();
    for (const auto& deck : decks)
        if (deck)
            records.push_back(
                {{"Name", deck->DeckName()}, {"Deck", DeckShareText::Write(deck->DeckCards.Items)}});
    QueltPlayerPrefs::LocalDecks.SetValue(zub::ObjectExtensions::PrintJson(records));
}

Decks ListDecksController::LoadLocalDecks() {
    Decks decks;
    // Used at two levels: the inner call skips one bad record and goes on with the next, the outer
    // one catches text that cannot be parsed at all. Either way a warning is logged and the decks
    // read so far are returned.
    const auto read = [](const std::function<void()>& step) {
        try {
            step();
        } catch (const std::exception& error) {
            zub::ZubLogger::LogWarning(std::string("A deck kept on this device cannot be read: ") +
                                       error.what());
        }
    };
    const std::string text = QueltPlayerPrefs::LocalDecks.Value().value_or("");
    // With nothing stored, the result is an empty list, and the parser is not asked.
    if (zub::Trim(text).empty()) return decks;
    read([&] {
        for (const Json& record : zub::ObjectExtensions::ParseJson(text))
            read([&] {
                // The deck is added once both fields have been read, so a record that lacks one
                // leaves nothing half done behind.
                decks.emplace_back(dataOf(DeckStruct::FromBase64(record.at("Deck").get<std::string>())
                                              .Named(record.at("Name").get<std::string>())));
            });
    });
    return decks;
}

} // namespace quelt
