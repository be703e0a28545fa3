/*
 * Covers what a player does with cards outside a battle: choosing from a pool, filtering, sharing
 * decks as text and owning special versions. DeckCardsRepository is the pool, read from a card
 * table and narrowed by a list of items, and CardFilter supplies the test that its FilterCards
 * applies. Shared text can be read into deck items or into a DeckStruct, whose operations give new
 * decks. ItemRepository differs from the rest in that its objects share what they hold through the
 * settings store.
 */
#include "cards/CardFilter.h"
#include "cards/Deck.h"
#include "cards/DeckCardsRepository.h"
#include "cards/DeckStruct.h"
#include "cards/ExpansionsExtensions.h"
#include "cards/ItemRepository.h"
#include "cards/KeywordsRepository.h"
#include "foundation/Base64.h"
#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Settings.h"
#include "support/TinyCards.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;

namespace {

// A pool that could not be made is shown as the single id none, which keeps it apart from an empty
// one.
std::vector<std::string> idsOf(const std::optional<DeckCardsRepository>& pool) {
    return pool ? ListCardsExtensions::Ids(pool->AllCards()) : std::vector<std::string>{"none"};
}

TEST(DeckCards, AreThoseOfThePool) {
    // One card has an empty id and must not appear in any pool.
    TinyCards table;
    table.Card("gorm")
        .Card("")
        .Card("boss", {{"Expansion", "campaign"}})
        .Card("imp", {{"Expansion", "cinder"}});
    EXPECT_THAT(idsOf(DeckCardsRepository::Of("", table)), ElementsAre("gorm", "boss", "imp"));
    // An empty list of items sets no limit, just like no text at all. A list with cards does, and
    // names that are not in the table are passed over.
    EXPECT_THAT(idsOf(DeckCardsRepository::Of(R"({"Items":[]})", table)), ElementsAre("gorm", "boss", "imp"));
    EXPECT_THAT(idsOf(DeckCardsRepository::Of(R"({"Items":[{"Name":"imp"},{"Name":"x"}]})", table)),
                ElementsAre("imp"));
    // An object without its list of items is an error and not an unlimited pool.
    EXPECT_THAT(idsOf(DeckCardsRepository::Of("{}", table)), ElementsAre("none"));

    // Unlike the pools above, this one leaves out the campaign card boss, so asking for it by id
    // finds nothing.
    const DeckCardsRepository pool(std::make_shared<CardDatabaseV2>(table), "", false);
    EXPECT_THAT(idsOf(pool), ElementsAre("gorm", "imp"));
    EXPECT_EQ(pool.GetCardById("imp")->expansion, "cinder");
    EXPECT_FALSE(pool.GetCardById("boss"));
    EXPECT_EQ(pool.FilterCards({}).size(), 2u);
    EXPECT_EQ(pool.FilterCards([](const DbCard& card, auto&) { return card.stringId == "imp"; }).size(), 1u);
    // Asking for 9 cards gives the 2 there are, without repeats. The order is random and is
    // therefore not compared.
    EXPECT_THAT(pool.GetRandomCards(9), UnorderedElementsAre("gorm", "imp"));
    EXPECT_EQ(pool.GetRandomCards(1).size(), 1u);
    // Naming the campaign expansion does not bring boss back, as it is not in this pool.
    EXPECT_THAT(pool.GetRandomCards(9, {Expansions::cinder, Expansions::campaign}), ElementsAre("imp"));

    table.Card("gorm");
    EXPECT_THAT(idsOf(DeckCardsRepository::Of("", table)), ElementsAre("none")) << "an id is there twice";
}

TEST(DeckCards, TellWhatADeckIsMadeOf) {
    TinyCards table;
    table.Card("imp", {{"Alignment", "Evil"}}).Card("demon", {{"Alignment", "Evil"}});
    table.Card("sphinx", {{"Alignment", "Sage"}});
    const DeckCardsRepository pool(std::make_shared<CardDatabaseV2>(table), "", false);
    // The unknown card has the highest count, so it would decide the result if cards outside the
    // pool were counted.
    Deck deck({{"imp", "regular", 1}, {"sphinx", "regular", 2}, {"unknown", "regular", 9}});
    EXPECT_THAT(pool.CountAlignments(deck), ElementsAre(Pair("evil", 1), Pair("sage", 2)));
    EXPECT_EQ(pool.MainAlignment(deck), "sage");
    // Copies are counted, not entries: one imp and one demon make evil 2, equal to the two
    // sphinxes.
    deck.AddItem({"demon", "foil", 1});
    EXPECT_EQ(pool.MainAlignment(deck), "evil") << "the first one of equals";
    EXPECT_EQ(pool.MainAlignment({}), "");
}

TEST(DeckCards, AreFoundByAFilter) {
    TinyCards table;
    table.Card("wolf", {{"Type", "Champion"}, {"IsFast", true}, {"Cost", 1}, {"Alignment", "Wild"}});
    table.Card("sloth", {{"Type", "Champion"}, {"Subtype", "Beast"}, {"Expansion", "cinder"}});
    table.Card("howl", {{"Type", "Event"}, {"RulesText", "Two Wolves"}, {"Alignment", "Wild"}});
    const DeckCardsRepository pool(std::make_shared<CardDatabaseV2>(table), "", false);
    // Less obvious rows: naming all four alignments is no limit, so even sloth, which has none, is
    // found. Events count as fast without the flag, and fast with slow gives everything. The
    // search ignores case and looks at the subtype, but WOL does not find howl by the Wolves in
    // its rules text.
    struct {
        CardFilter Filter;
        std::vector<std::string> Found;
    } const cases[] = {
        {{}, {"wolf", "sloth", "howl"}},
        {{.cost = 1}, {"wolf"}},
        {{.alignments = {"wild", "evil"}}, {"wolf", "howl"}},
        {{.alignments = {"wild", "evil", "sage", "good"}}, {"wolf", "sloth", "howl"}},
        {{.expansions = {"cinder"}}, {"sloth"}},
        {{.types = {"event"}}, {"howl"}},
        {{.fast = true}, {"wolf", "howl"}},
        {{.slow = true}, {"sloth"}},
        {{.fast = true, .slow = true}, {"wolf", "sloth", "howl"}},
        {{.searchText = "WOL"}, {"wolf"}},
        {{.searchText = "beast"}, {"sloth"}},
    };
    for (const auto& [filter, found] : cases)
        EXPECT_EQ(ListCardsExtensions::Ids(
                      pool.FilterCards([&](const DbCard& card, auto&) { return filter.FilterCard(card); })),
                  found);
}

// Items of the same card are not added up here, so the text shows whether they were merged and in
// which order they stand.
std::string textOf(const std::vector<DeckItem>& items) {
    std::string text;
    for (const DeckItem& item : items) text += std::to_string(item.Count) + item.Name + " ";
    return text;
}

TEST(SharedDecks, AreReadAsTheyWereWritten) {
    // The variant foil is lost in writing, since only the count and the name are stored. The two
    // entries for gorm stay apart.
    const std::string text =
        DeckShareText::Write({{"gorm", "foil", 1}, {"imp", "regular", 2}, {"gorm", "regular", 2}});
    EXPECT_EQ(zub::FromBase64(text), R"([{"c":1,"n":"gorm"},{"c":2,"n":"imp"},{"c":2,"n":"gorm"}])");
    EXPECT_EQ(textOf(DeckShareText::Read(text)), "1gorm 2imp 2gorm ");
    // Joining adds 1 and 2 to 3 gorm and keeps the place of the first entry.
    EXPECT_EQ(textOf(DeckShareText::ReadJoined(text)), "3gorm 2imp ");
    EXPECT_THAT(QueltCampaignCore::DeckStruct::FromBase64(text).Cards,
                ElementsAre("gorm", "imp", "imp", "gorm", "gorm"));
    EXPECT_THAT(DeckShareText::Read(""), IsEmpty());
    // Text that is no JSON, the wrong kind of value and a count that is no number all give the
    // same error.
    for (const char* wrong : {"no deck", "{}", "[1]", R"([{"c":"x"}])"})
        EXPECT_THROW(DeckShareText::Read(zub::ToBase64(wrong)), zub::FormatError) << wrong;
    // These are valid JSON, but a DeckStruct holds one entry per copy. Such a count has to be
    // refused before the list is filled.
    for (const char* wrong : {R"([{"c":-1,"n":"imp"}])", R"([{"c":2000000000,"n":"imp"}])"})
        EXPECT_THROW(QueltCampaignCore::DeckStruct::FromBase64(zub::ToBase64(wrong)), zub::ArgumentError);
}

TEST(CampaignDecks, AreListsThatNeverChange) {
    const auto deck = QueltCampaignCore::DeckStruct({"a", "b", "c"}).Named("Three");
    // This deck has other names in the same places, so equal positions after the shuffle prove
    // that the order depends on the seed and not on the cards.
    const auto other = QueltCampaignCore::DeckStruct({"1", "2", "3"});
    const auto shuffled = deck.Shuffle(5), same = other.Shuffle(5);
    EXPECT_EQ(shuffled.Name, "Three");
    for (std::size_t i = 0; i < 3; ++i) EXPECT_EQ(shuffled.Cards[i][0] - 'a', same.Cards[i][0] - '1');
    // Choosing takes the first cards of the deck shuffled by the same seed. More than there are
    // gives them all, and a negative number gives none.
    EXPECT_EQ(deck.Choose(2, 5).Cards, (std::vector{shuffled.Cards[0], shuffled.Cards[1]}));
    EXPECT_EQ(deck.Choose(9, 5).Cards.size(), 3u);
    EXPECT_THAT(deck.Choose(-1, 5).Cards, IsEmpty());
    EXPECT_EQ(deck.Multiply(3).Cards.size(), 9u);
    // Multiplying by 0 leaves the deck as it is and does not empty it.
    EXPECT_EQ(deck.Multiply(0).Cards, deck.Cards);
    // The argument becomes the hand, and the deck itself becomes the source with a second a at its
    // end. Shuffling is off, so a campaign keeps the order it has set.
    const DeckOptions options = deck.AddRange({"a"}).GetDeck(QueltCampaignCore::DeckStruct({"b"}));
    EXPECT_FALSE(options.Shuffle);
    EXPECT_EQ(textOf(options.Source().Items), "1a 1b 1c 1a ");
    EXPECT_EQ(textOf(options.Hand), "1b ");
}

TEST(Keywords, AreToldInTheCardsOrder) {
    TinyCards texts;
    // The entry odd names a keyword that has no description, and twice names one keyword two
    // times. Both are refused when that card is asked for, not when the texts are loaded.
    texts.Text("CardKeywordsMap", R"({"gorm":["Zeal","Ally"],"odd":["None"],"twice":["Ally","Ally"]})");
    texts.Text("KeywordDescriptions", R"({"Ally":"helps","Zeal":"hurries"})");
    const KeywordsRepository keywords(texts);
    EXPECT_THAT(*keywords.GetKeywordsForCard("gorm"),
                ElementsAre(Pair("Zeal", "hurries"), Pair("Ally", "helps")));
    EXPECT_FALSE(keywords.GetKeywordsForCard("imp"));
    EXPECT_THROW(keywords.GetKeywordsForCard("odd"), zub::KeyNotFoundError);
    EXPECT_THROW(keywords.GetKeywordsForCard("twice"), zub::ArgumentError);
    EXPECT_NO_THROW(KeywordsRepository()) << "the game's own";
}

TEST(OwnedItems, AreSharedThroughTheStore) {
    zub::StepClock clock;
    zub::Settings::Close();
    // Made before anything is saved, this object must still see what the static functions store
    // later.
    ItemRepository foils(ItemRepository::FoilCategory);
    EXPECT_THAT(foils.GetItems(), IsEmpty());
    ItemRepository::SaveAllItems("40", {{"gorm", 2}, {"imp", 0}});
    // SaveAllItems replaces what is stored, while SaveItems adds to it: 2 and 1 make 3 gorm, and
    // elf is new with 4.
    ItemRepository::SaveItems("40", {{"gorm", 1}, {"elf", 4}});
    EXPECT_EQ(zub::Settings::Secure().GetText("item40"), R"({"elf":4,"gorm":3,"imp":0})");
    EXPECT_EQ(foils.ItemQuantity("gorm"), 3);
    EXPECT_EQ(foils.ItemQuantity("dragon"), 0);
    // Having an item means that it is listed, even with a quantity of 0. An unlisted item also has
    // the quantity 0, so the two questions are not the same.
    EXPECT_TRUE(foils.HaveItem("imp"));
    EXPECT_FALSE(foils.HaveItem("dragon"));
    EXPECT_THAT(ItemRepository("41").GetItems(), IsEmpty());

    // Saved in the hour that comes twice in autumn.
    const ItemRepository::Items before = foils.GetItems();
    ItemRepository::SaveAllItems("40", before);
    EXPECT_EQ(foils.ItemQuantity("elf"), 4);
    // The clock goes back by 50 minutes, so the next save is stamped earlier than the last one. It
    // must still be noticed by foils, which rules out looking only for a later time.
    clock.SetUtc(clock.UtcNow().AddSeconds(-3000));
    ItemRepository::SaveItems("40", {{"elf", 1}});
    EXPECT_EQ(foils.ItemQuantity("elf"), 5);

    ItemRepository::ClearAllItems();
    EXPECT_THAT(ItemRepository("40").GetItems(), IsEmpty());
    // Clearing empties the store for objects made from now on, but an older object keeps the items
    // it has.
    EXPECT_EQ(foils.ItemQuantity("gorm"), 3) << "made before the player logged out";

    // The stored text breaks off in the middle of a value. It is read as no items and does not
    // throw.
    zub::Settings::Secure().SetText("item40", "{\"gorm\": tru");
    EXPECT_THAT(ItemRepository::GetItems("40"), IsEmpty());
}

TEST(CardSets, HaveReadableNames) {
    EXPECT_THAT(ExpansionsExtensions::ExpansionsArrayToReadable({"coreset", "Bramble"}),
                ElementsAre("Core Set", "Bramble"));
    // The names are compared by case: Bramble is known, and bramble is an error instead of being
    // passed through.
    EXPECT_THROW(ExpansionsExtensions::ExpansionToReadable("bramble"), zub::ArgumentError);
}

} // namespace
