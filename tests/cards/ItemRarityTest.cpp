/*
 * Checks that rarity words are read in any case, that a card id leads to its rarity, and that
 * unknown words and ids raise errors naming them.
 */
#include "cards/ItemRarity.h"
#include "foundation/Errors.h"

#include <gtest/gtest.h>

using namespace quelt;

namespace {

// Other exception types pass through and fail the test; "no error" makes a call that wrongly
// succeeds show up in the comparison.
std::string messageOf(const std::function<void()>& action) {
    try {
        action();
    } catch (const zub::Error& error) {
        return error.Message();
    }
    return "no error";
}

TEST(ItemRarityTest, RarityComesFromTheWordsOfCardRecords) {
    for (const char* word : {"legendary", "Legendary", "LEGENDARY"})
        EXPECT_EQ(ItemRarityExtensions::ToItemRarity(word), ItemRarity::legendary) << word;
    EXPECT_EQ(messageOf([] { ItemRarityExtensions::ToItemRarity("mythic"); }), "Unknown card rarity: mythic");
    EXPECT_EQ(ItemRarityExtensions::GetCardRarityByCardId("time_walker"), ItemRarity::uncommon);
    EXPECT_EQ(messageOf([] { ItemRarityExtensions::GetCardRarityByCardId("nobody"); }),
              "card nobody not found");
}

} // namespace
