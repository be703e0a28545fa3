/*
 * Picks the cards that decks may use out of the card database and answers questions about decks
 * from that selection. The constructor narrows the records by set and by the pool, then passes
 * each one that is left to add, which fills the vector and the id map together. CountAlignments
 * looks deck lines up through GetCardById, and MainAlignment works on those counts. Of wraps the
 * construction for callers that want a logged failure instead of an exception.
 */
#include "cards/DeckCardsRepository.h"

#include "cards/Deck.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"
#include "foundation/Logging.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

zub::ZubLog& logger() {
    static const std::shared_ptr<zub::ZubLog> log = zub::ZubLogger::GetLog("deckrepository");
    return *log;
}

} // namespace

const std::vector<Expansions> DeckCardsRepository::RegularSets = {Expansions::coreset, Expansions::bramble,
                                                                  Expansions::cinder, Expansions::thistle};

DeckCardsRepository::DeckCardsRepository(std::shared_ptr<const ICardDatabaseV2> cardDb, std::string_view pool,
                                         bool includeCampaign)
    : cardDb_(std::move(cardDb)) {
    // An empty text is never parsed. It ends as a deck without items, the same as a parsed deck
    // that is empty, and isWanted then accepts each card.
    const Deck wanted = pool.empty() ? Deck() : Deck::FromJson(pool);
    const auto isWanted = [&](const DbCard& card) {
        return wanted.Items.empty() ||
               std::ranges::find(wanted.Items, card.stringId, &DeckItem::Name) != wanted.Items.end();
    };
    const std::vector<DbCard>& all = cardDb_->Cards();
    for (const DbCard& card : includeCampaign ? all : ListCardsExtensions::GetCardsBySets(all, RegularSets))
        if (card.stringId.empty())
            logger().LogWarning("[InitCardsList] Cannot add card with name '" + card.name + "'");
        else if (isWanted(card))
            add(card);
}

void DeckCardsRepository::add(const DbCard& card) {
    // The place is taken before the vector grows, so it is the index that push_back fills next. A
    // second card with the same id throws while both containers still agree.
    if (!places_.emplace(card.stringId, cards_.size()).second)
        throw zub::ArgumentError("There are two cards with the id " + card.stringId);
    cards_.push_back(card);
}

std::optional<DeckCardsRepository> DeckCardsRepository::Of(std::string_view pool, IXmlLoader& loader) {
    try {
        return DeckCardsRepository(std::make_shared<CardDatabaseV2>(loader), pool, true);
    } catch (const std::exception& error) {
        logger().LogError(std::string("Cannot create DeckCardsRepository. ") + error.what() +
                          " | Stack: " + zub::StackOf(std::current_exception()));
        return std::nullopt;
    }
}

const DbCard* DeckCardsRepository::GetCardById(std::string_view stringId) const {
    // The map holds indexes, not pointers, because growing the vector would move the records. The
    // pointer given out here belongs to the repository and lasts no longer than it.
    if (const auto place = places_.find(stringId); place != places_.end()) return &cards_[place->second];
    logger().LogWarning("[GetCardById] cannot find card by id [" + std::string(stringId) + "]");
    return nullptr;
}

AlignmentCounts DeckCardsRepository::CountAlignments(const Deck& deck) const {
    AlignmentCounts counts;
    for (const DeckItem& item : deck.Items) {
        const DbCard* card = GetCardById(item.Name);
        if (!card) continue;
        auto count = std::ranges::find(counts, card->alignment, &AlignmentCounts::value_type::first);
        // A new alignment goes to the end, which keeps the order of first appearance that
        // MainAlignment needs for ties.
        if (count == counts.end()) count = counts.insert(counts.end(), {card->alignment, 0});
        // A negative count adds nothing, though its alignment is still listed.
        count->second += std::max(item.Count, 0);
    }
    return counts;
}

std::string DeckCardsRepository::MainAlignment(const Deck& deck) const {
    const AlignmentCounts counts = CountAlignments(deck);
    // max_element returns the first of equal maxima: with evil 12 listed before good 12, the
    // answer is evil.
    const auto most = std::ranges::max_element(counts, {}, &AlignmentCounts::value_type::second);
    return most == counts.end() ? "" : most->first;
}

std::vector<DbCard> DeckCardsRepository::FilterCards(const Filter& filter) const {
    // Calling an empty std::function would throw, so no filter means all cards.
    if (!filter) return cards_;
    std::vector<DbCard> found;
    std::ranges::copy_if(cards_, std::back_inserter(found),
                         [&](const DbCard& card) { return filter(card, *cardDb_); });
    return found;
}

std::vector<std::string> DeckCardsRepository::GetRandomCards(int quantity,
                                                             const std::vector<Expansions>& sets) const {
    std::vector<std::string> ids =
        ListCardsExtensions::Ids(ListCardsExtensions::GetCardsBySets(cards_, sets));
    zub::ShuffleList(ids);
    // The shuffle comes first, so cutting the tail leaves a random choice. The size never grows: 3
    // ids and a quantity of 5 give 3, and a negative quantity gives none.
    ids.resize(std::min(ids.size(), static_cast<std::size_t>(std::max(quantity, 0))));
    return ids;
}

} // namespace QueltServerCore
