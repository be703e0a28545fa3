/*
 * Checks how a saved deck is built from a server record and how its name is kept presentable.
 */
#include "client/DeckBuilderData.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace quelt;

TEST(DeckBuilderData, IsReadFromTheServersRecord) {
    // The cards arrive as JSON text inside a string, the name is trimmed and the deck type matches
    // in any case.
    const nlohmann::ordered_json record{{"slotnumber", 2},          {"name", "  Hollow Pack  "},
                                        {"decktype", "GLOAMDRAFT"}, {"cards", R"({"gorm":3})"},
                                        {"editable", true},         {"deckid", "d7"}};
    const auto deck = DeckBuilderData::Of(record);
    ASSERT_TRUE(deck);
    EXPECT_EQ(deck->DeckName(), "Hollow Pack");
    EXPECT_EQ(deck->DeckType, OnlineGameType::GloamDraft);
    EXPECT_EQ(deck->DeckCards.CardCount(), 3);
    EXPECT_EQ(deck->DeckId, "d7");
    // Each round drops one key from a fresh copy, proving that all six are required.
    for (const auto& [key, value] : record.items()) {
        auto incomplete = record;
        incomplete.erase(key);
        EXPECT_FALSE(DeckBuilderData::Of(incomplete)) << key;
    }
}

TEST(DeckBuilderData, HasANameInAnyCase) {
    DeckBuilderData deck;
    // Slots count from 0, so slot 2 shows as deck 3.
    deck.SlotNumber = 2;
    EXPECT_EQ(deck.DeckName(), "Deck #3");
    // The 25 characters are cut to 20, leaving a trailing space; a blank name then changes
    // nothing.
    deck.SetDeckName("Twenty-five letters long.");
    EXPECT_EQ(deck.DeckName(), "Twenty-five letters ");
    deck.SetDeckName("   ");
    EXPECT_EQ(deck.DeckName(), "Twenty-five letters ");
}
