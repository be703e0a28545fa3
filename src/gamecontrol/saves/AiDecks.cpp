/*
 * Makes the two decks for a game against the computer. Beginner and Random only choose card ids;
 * both end in Of, which turns the lists into decks and grants foils to the player's alone.
 */
#include "gamecontrol/saves/AiDecks.h"

#include "cards/Deck.h"
#include "foundation/ListExtensions.h"

namespace quelt {

using namespace QueltServerCore;

namespace {

// Shuffles anew at each call, so the two sides may share both alignments, one or none.
AiDecks::Ids beginnerCards(const ICardDatabaseV2& cards) {
    std::vector<std::string> alignments{"good", "evil", "sage", "wild"};
    zub::ShuffleList(alignments);
    AiDecks::Ids ids;
    for (const DbCard& card : cards.Cards())
        if (card.expansion == "thistle" &&
            (card.alignment == alignments[0] || card.alignment == alignments[1]))
            ids.push_back(card.stringId);
    return ids;
}

LocalGame::DeckPtr deckOf(const AiDecks::Ids& ids, const AiDecks::FoilTest& hasFoil) {
    Deck deck;
    // An empty test means no foils; calling it would throw.
    for (const std::string& id : ids)
        deck.AddItem({id, hasFoil && hasFoil(id) ? DeckItem::VARIANT_FOIL : DeckItem::VARIANT_REGULAR, 1});
    return std::make_shared<const DeckOptions>(std::move(deck));
}

} // namespace

AiDecks AiDecks::Beginner(const ICardDatabaseV2& cards, const FoilTest& hasFoil) {
    return Of(beginnerCards(cards), beginnerCards(cards), hasFoil);
}

AiDecks AiDecks::Random(const DeckCardsRepository& cards, int size, const FoilTest& hasFoil,
                        const std::vector<Expansions>& sets) {
    // One draw serves both sides: size 30 asks for 60 ids. The split follows what came back, so 41
    // ids would give 20 and 21.
    Ids player = cards.GetRandomCards(2 * size, sets);
    const auto half = player.begin() + static_cast<std::ptrdiff_t>(player.size() / 2);
    // Must be copied before the erase below invalidates this half.
    const Ids computer(half, player.end());
    player.erase(half, player.end());
    return Of(player, computer, hasFoil);
}

AiDecks AiDecks::Of(const Ids& player, const Ids& computer, const FoilTest& hasFoil) {
    return {deckOf(player, hasFoil), deckOf(computer, {})};
}

} // namespace quelt
