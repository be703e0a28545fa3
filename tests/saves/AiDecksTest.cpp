/*
 * Checks the pairs of decks dealt for a game against the computer, built from a made-up table of
 * sixteen cards. Beginner decks are examined for their alignments and variants, random decks for
 * cards they have in common. As the choice is random, the checks are on what has to hold for any
 * deal, not on particular cards.
 */
#include "gamecontrol/saves/AiDecks.h"

#include "cards/CardDatabaseV2.h"
#include "cards/Deck.h"
#include "cards/DeckCardsRepository.h"
#include "support/TinyCards.h"

#include <gmock/gmock.h>
#include <set>

using namespace quelt;
using namespace QueltServerCore;

namespace {

// Three cards for beginners in each alignment, named after it, and one of another set.
std::shared_ptr<CardDatabaseV2> cards() {
    TinyCards table;
    for (const char* alignment : {"Good", "Evil", "Sage", "Wild"}) {
        for (int i = 1; i <= 3; ++i)
            table.Card(alignment + std::to_string(i), {{"Alignment", alignment}, {"Expansion", "thistle"}});
        table.Card(std::string(alignment) + "4", {{"Alignment", alignment}, {"Expansion", "cinder"}});
    }
    return std::make_shared<CardDatabaseV2>(table);
}

std::vector<std::string> variantsOf(const LocalGame::DeckPtr& deck) {
    std::vector<std::string> variants;
    for (const DeckItem& item : deck->Source().Items) variants.push_back(item.Variant);
    return variants;
}

} // namespace

TEST(AiDecks, ForBeginnersHoldTwoAlignments) {
    for (int i = 0; i < 20; ++i) {
        const AiDecks decks = AiDecks::Beginner(*cards(), [](const std::string&) { return true; });
        for (const auto& deck : {decks.Player, decks.Computer}) {
            std::set<std::string> alignments, ids;
            for (const DeckItem& item : deck->Source().Items) {
                // The four alignments have names of four letters, so "Good1" gives "Good".
                alignments.insert(item.Name.substr(0, 4));
                ids.insert(item.Name);
                EXPECT_EQ(item.Count, 1);
            }
            EXPECT_EQ(alignments.size(), 2u);
            // Two alignments with three beginner cards each make six different names.
            EXPECT_EQ(ids.size(), 6u);
        }
        EXPECT_THAT(variantsOf(decks.Player), testing::Each("foil"));
        EXPECT_THAT(variantsOf(decks.Computer), testing::Each("regular"));
    }
}

TEST(AiDecks, OfRandomCardsShareNone) {
    const DeckCardsRepository pool(cards(), "", false);
    const AiDecks decks = AiDecks::Random(pool, 8, {});
    std::set<std::string> ids;
    for (const auto& deck : {decks.Player, decks.Computer}) {
        EXPECT_EQ(deck->Source().Items.size(), 8u);
        for (const DeckItem& item : deck->Source().Items) ids.insert(item.Name);
    }
    // The pool has 4 x 4 = 16 cards and the decks take 8 + 8, so one shared card would leave fewer
    // than 16 names.
    EXPECT_EQ(ids.size(), 16u);
}
