/*
 * Fills and opens the lists of cards a player can look through: discard piles, banished cards and
 * the own deck. Discard piles are shown directly or as copies, banished cards as copies in the
 * same copyScroller, so filling it for one list replaces what another left there. The deck list
 * has its own scroller, whose entries are made once through the board's queue and then only
 * recounted each time it opens. What is ready goes to the listCardsManager of the board's UI
 * controller.
 */
#include "board/cards/CardLists.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BattleboardListCardsManager.h"
#include "board/cards/BoardTable.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "cards/CardDatabaseV2.h"
#include "cards/Deck.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/input/ClickHandler.h"
#include "uikit/input/FlexEventTrigger.h"

#include <algorithm>
#include <map>

namespace quelt {

using namespace platform;
using QueltServerCore::CardData;
using QueltServerCore::CardLocation;
using QueltServerCore::CardType;
using QueltServerCore::DbCard;
using QueltServerCore::DeckItem;
using QueltServerCore::GamePlayer;
using zub::Field;

namespace {

constexpr const char* BanishedTitle = "Banished";
constexpr std::size_t EntriesInFrame = 3;

const zub::Member members[] = {Required(Field<&CardLists::battleboard>("battleboard")),
                               Required(Field<&CardLists::copyScroller>("copyScroller")),
                               Required(Field<&CardLists::deckScroller>("deckScroller"))};

// Builds a card from its database record alone, for deck entries that stand for no particular card
// in the game. Whatever is not a champion is marked as an event.
CardData printedCard(const DbCard& record, const DeckItem& item) {
    CardData card;
    card.StringId = record.stringId;
    card.Name = record.name;
    card.Variant = item.Variant;
    card.Type = record.IsChampion() ? CardType::Champion : CardType::Event;
    card.Location = CardLocation::Deck;
    return card;
}

} // namespace

const zub::MemberTable CardLists::Members{"CardLists", &Component::Members, members};

// Opens the discard pile in which the given card lies. Returns false and changes nothing if the
// object has no card, the card is not in a discard pile, a list is already open or the pile is
// empty.
bool CardLists::ZoomCardsList(const CardObject& object, bool copyCards) {
    const Handle<ViewCard> view = battleboard->GetViewCardByGameObject(object);
    const CardData* card = view ? view->Card() : nullptr;
    const BattleboardUIController& ui = *battleboard->uiController;
    if (!card || card->Location != CardLocation::Discard || ui.listCardsManager->IsOpened()) return false;
    const bool isMine = battleboard->table->IsMine(*card);
    const Zone pile = battleboard->table->Zone(isMine ? "Player.Discard" : "Opp.Discard");
    if (!pile || pile->elements().empty()) return false;
    CardList list{pile, isMine ? "Your Discard Pile" : "Opponent's Discard Pile"};
    if (copyCards && !ui.AIDebugMode) {
        list.Cards = copyScroller;
        // Copies are made when Fill is called, from what the pile holds at that moment.
        list.Fill = [this, pile] { CopyPile(*pile); };
    }
    ui.listCardsManager->ShowCards(list);
    battleboard->uiController->HideSmallPanels();
    return true;
}

void CardLists::CopyPile(const ZubBaseScroller& pile) {
    CardDatas cards;
    for (const CardObject& element : pile.elements()) cards.push_back(*element->Need<ViewCard>().Card());
    FillCopyScroller(cards);
}

void CardLists::CloseCardsList() {
    battleboard->uiController->listCardsManager->Close();
}

Handle<ViewCard> CardLists::MakeCopy(const CardData& card, const Zone& zone) const {
    const Handle<ViewCard> copy = battleboard->table->MakeCard(zone->Owner());
    copy->SetCard(card);
    battleboard->SetCardFace(copy, CardTextureSize::Normal);
    copy->CleanFromAllPrefabs();
    // A click shows it large, as on the board.
    if (const Handle<Object> zoom = SceneManager::Current().FindObject("CardZoomView"))
        copy->Owner().Need<FlexEventTrigger>().triggers = {zoom->Get<ClickHandler>()};
    return copy;
}

CardLists::Zone CardLists::FillCopyScroller(const CardDatas& cards) {
    for (const CardObject& old : copyScroller->elements())
        if (old) old->Destroy();
    ZubBaseScroller::ElementList copies;
    for (const CardData& card : cards) copies.push_back(MakeCopy(card, copyScroller)->Owner());
    copyScroller->ResetElements(copies);
    return copyScroller;
}

void CardLists::ShowOppBanishedCards() {
    const Zone banished = FillCopyScroller(battleboard->oppPlayer->Player()->Banished);
    battleboard->uiController->listCardsManager->ShowCards({banished, BanishedTitle});
}

void CardLists::ShowDeckCards() {
    const StartBattleboardDetails* game = battleboard->GameDetails();
    if (game && game->AllowDeckView) {
        // The queue first makes the entries, over several frames, and then opens the list, which
        // relies on them being there. Without game details or leave to view the deck, only the
        // banished cards are shown.
        battleboard->Queue().Add(*this, [this] { return MakeDeckEntries(); });
        battleboard->Queue().Add([self = Handle<CardLists>(this)] { self->OpenDeckList(); });
        return;
    }
    const Zone banished = FillCopyScroller(battleboard->myPlayer->Player()->Banished);
    battleboard->uiController->listCardsManager->ShowCards({banished, BanishedTitle});
}

void CardLists::OpenDeckList() {
    const Zone banished = FillCopyScroller(battleboard->myPlayer->Player()->Banished);
    const Zone deck = FillDeckScroller();
    if (deck->Count() < 2) return;
    battleboard->uiController->listCardsManager->ShowCards({deck, "Your Deck"}, {banished, BanishedTitle});
}

// From the deck as the game began with it; a few in each frame, so that none takes long.
zub::Routine CardLists::MakeDeckEntries() {
    // Entries from an earlier call are kept, so the deck is read only once.
    if (!deckScrollerCards_.empty()) co_return;
    const StartBattleboardDetails& game = *battleboard->GameDetails();
    const GamePlayer& player = game.ReplayData.State.GetPlayer(game.localPlayerId);
    if (!player.DeckOptions()) co_return;
    struct Group {
        CardData Card;
        int Count = 0;
    };
    // Keyed by the record's name, which merges variants and sorts the entries: two copies of one
    // variant and one of another become a single entry of 3 that shows the variant listed first.
    std::map<std::string, Group> groups;
    for (const DeckItem& item : player.DeckOptions()->GetDeck(nullptr).Items) {
        // The deck item's Name serves as the id for this lookup; the name used for grouping comes
        // from the record found.
        const DbCard& record = QueltServerCore::ListCardsExtensions::ById(game.CardDB->Cards(), item.Name);
        Group& group = groups[record.name];
        if (group.Count == 0) group.Card = printedCard(record, item);
        group.Count += item.Count;
    }
    for (const auto& [name, group] : groups) {
        deckScrollerCards_.push_back({MakeCopy(group.Card, deckScroller), group.Count});
        // Waits for the next frame after entries 3, 6, 9 and so on.
        if (deckScrollerCards_.size() % EntriesInFrame == 0) co_await zub::NextFrame();
    }
}

// Works out how many of each entry are left: of 3 copies, with one in hand and one in the discard
// pile, 1 remains.
CardLists::Zone CardLists::FillDeckScroller() {
    const CardDatas gone = battleboard->GetCardDataByLocations(
        battleboard->GameDetails()->localPlayerId,
        {CardLocation::Discard, CardLocation::Hand, CardLocation::InPlay, CardLocation::SpellCast});
    ZubBaseScroller::ElementList left;
    for (const DeckEntry& entry : deckScrollerCards_) {
        const auto& id = entry.Card->Card()->StringId;
        entry.Card->quantity =
            entry.Count - static_cast<int>(std::ranges::count(gone, id, &CardData::StringId));
        entry.Card->UpdateView();
        // The count can reach zero or fall below it if more such cards are about than the deck
        // began with. The entry is then hidden but not destroyed, as it may be needed again when
        // the list is next opened.
        entry.Card->Owner().SetActive(entry.Card->quantity > 0);
        if (entry.Card->quantity > 0) left.push_back(entry.Card->Owner());
    }
    deckScroller->ResetElements(left);
    return deckScroller;
}

} // namespace quelt
