/*
 * Drives the real deck builder controller through a fake screen and compares what that screen
 * shows with the deck that the controller reports, saves or exports. Most tests go through the
 * fixture: Start hands over a small pool, a deck and callbacks, then a test fires the actions that
 * the controller has left in the view's cells and buttons. The callbacks fill saved_, checks_ and
 * clipboard_, which the tests read back. The last test stands apart: it takes the full card
 * database, performs random actions and checks after each step that no copy was lost or made up.
 */
#include "screens/deckbuilder/controller/DeckBuilderController.h"
#include "cards/DeckStruct.h"
#include "cards/XmlLoaders.h"
#include "deckbuilder/FakeDeckBuilderView.h"
#include "foundation/Base64.h"
#include "foundation/Errors.h"
#include "screens/deckbuilder/controller/DeckbuilderUtils.h"
#include "support/TinyCards.h"

#include <gmock/gmock.h>
#include <random>

using namespace quelt;
using QueltServerCore::Deck;
using QueltServerCore::DeckItem;
using QueltServerCore::ValidationResults;
using testing::ElementsAre;

namespace {

constexpr const char* foil = DeckItem::VARIANT_FOIL;
constexpr const char* regular = DeckItem::VARIANT_REGULAR;

// A deck builder on a few cards, and what it has saved.
class DeckBuilderTest : public testing::Test {
protected:
    using Json = QueltServerCore::TinyCards::Json;

    DeckBuilderTest() {
        // What a card leaves out matters as well: angel has no Alignment and counts as good, imp
        // has no Cost and counts as free, and balm without an Expansion passes the Coreset,
        // Bramble and Thistle filters.
        table_.Card("angel", {{"Cost", 1}, {"RulesText", "Heal 3"}, {"Type", "Champion"}, {"IsFast", true}})
            .Card("balm", {{"Type", "Event"}, {"DiscardPileText", "Healing"}})
            .Card("imp", {{"Alignment", "Evil"}, {"Type", "Champion"}, {"Expansion", "cinder"}})
            .Card("curse", {{"Alignment", "Evil"}, {"Cost", 1}, {"Type", "Event"}, {"Subtype", "Hex"}})
            .Card("wolf", {{"Alignment", "Wild"}, {"Type", "Champion"}, {"Expansion", "campaign"}});
    }

    void Start(DeckBuilderMode mode, Deck deck = {}) {
        // The rows are not in the order of the screen, so a test that reads "angel* angel balm
        // curse imp wolf" also shows that they get sorted. Angel alone has a foil row, with a
        // single copy.
        const std::vector<DeckItem> pool = {{"angel", foil, 1},   {"wolf", regular, 3},
                                            {"imp", regular, 3},  {"curse", regular, 3},
                                            {"balm", regular, 3}, {"angel", regular, 3}};
        // The callbacks hold this, so what they write to must live as long as the controller may
        // call them.
        builder_.StartUp(
            view_, DeckbuilderUtils(table_).CreateDeckBuilderCards(pool, deck), "Mine",
            [this](const DeckBuilderProduct& product) { saved_.push_back(product); },
            [this](const Deck& checked) {
                // Counting the calls lets a test see how often one action has the deck validated.
                ++checks_;
                return checked.CardCount() < 2 ? ValidationResults("Too few") : ValidationResults();
            },
            mode);
    }
    // Looks at the page on screen only. The six rows of the fixture's pool fit on one page, so
    // here that is the whole pool.
    FakeDeckBuilderView::Cell& InPool(const std::string& id, bool isFoiled = false) {
        return Find(view_.Pool, id, isFoiled);
    }
    FakeDeckBuilderView::Cell& InDeck(const std::string& id, bool isFoiled = false) {
        return Find(view_.Deck, id, isFoiled);
    }
    // Such as "2angel 1angel*".
    std::string DeckText() const { return TextOf(builder_.GetDeckAbstraction()); }
    // Keeps the order of the rows and does not add up rows of the same card, so a wrong order or a
    // split row shows in the text.
    static std::string TextOf(const Deck& deck) {
        std::string text;
        for (const DeckItem& item : deck.Items)
            text += (text.empty() ? "" : " ") + std::to_string(item.Count) + item.Name +
                    (item.Variant == foil ? "*" : "");
        return text;
    }

    QueltServerCore::TinyCards table_;
    FakeDeckBuilderView view_;
    std::string clipboard_;
    std::vector<DeckBuilderProduct> saved_;
    int checks_ = 0;
    // Declared last, so it is destroyed first, while the view and the fields that its callbacks
    // write to still exist.
    DeckBuilderController builder_{[this](const std::string& text) { clipboard_ = text; }};

private:
    // Finds a cell by the id in Texture and by its foil flag, as a card can have a row for either.
    // The reference is good until that cell is removed or the page is built anew. A missing card
    // throws, which fails the test at that point.
    static FakeDeckBuilderView::Cell& Find(const std::vector<std::unique_ptr<FakeDeckBuilderView::Cell>>& in,
                                           const std::string& id, bool isFoiled) {
        for (const auto& cell : in)
            if (cell->Info.Texture == id && cell->Info.IsFoiled == isFoiled) return *cell;
        throw zub::ArgumentError(id + " is not there");
    }
};

TEST_F(DeckBuilderTest, DividesTheCardsBetweenPoolAndDeck) {
    // Decks may tell each copy on its own, and cards that the pool lacks.
    Start(DeckBuilderMode::Online,
          Deck({{"imp", regular, 1}, {"angel", foil, 1}, {"imp", regular, 1}, {"balm", foil, 1}}));
    EXPECT_EQ(view_.IdsOf(view_.Pool), "angel* angel balm curse imp wolf");
    // The two single imps become one row, and the foil balm is dropped because the pool has only
    // regular ones.
    EXPECT_EQ(view_.IdsOf(view_.Deck), "angel* imp");
    EXPECT_EQ(InPool("imp").Quantity, 1);
    EXPECT_EQ(InDeck("imp").Quantity, 2);
    EXPECT_EQ(InPool("angel", true).Quantity, 0);
    // The total comes first, then gold and free for good, evil, sage and wild. Angel is the 1
    // under good gold, the two imps are the 2 under evil free, and 1 + 2 gives the 3 in front.
    EXPECT_THAT(view_.Totals, ElementsAre("3", "1", "0", "0", "2", "0", "0", "0", "0"));
    EXPECT_EQ(view_.Name, "Mine");
    EXPECT_TRUE(view_.IsValid);
    // Building cards from an unknown id throws, so a pool that may hold such ids has to go through
    // DropUnknownCards first.
    EXPECT_THROW(DeckbuilderUtils(table_).CreateDeckBuilderCards({{"ghost", regular, 1}}, {}), zub::Error);
    std::vector<DeckItem> pool{{"ghost", regular, 1}, {"angel", regular, 3}};
    // The result tells whether something was dropped: true while ghost is in the list, false on
    // the second call, when only angel is left.
    EXPECT_TRUE(DeckbuilderUtils(table_).DropUnknownCards(pool));
    EXPECT_FALSE(DeckbuilderUtils(table_).DropUnknownCards(pool));
    EXPECT_EQ(pool.size(), 1u);
}

TEST_F(DeckBuilderTest, NarrowsThePool) {
    Start(DeckBuilderMode::Online);
    // Filters of one kind widen the choice and different kinds narrow it: Champion or Event, and
    // of those Evil or Wild, leaves curse, imp and wolf. Foils with Non-Foils is no such union, as
    // the foil angel goes. Wolf's campaign expansion has no filter of its own here and shows once
    // all four expansions are on.
    const std::pair<std::vector<const char*>, const char*> cases[] = {
        {{"Gold"}, "angel* angel curse"},
        {{"Gold", "Free"}, "angel* angel balm curse imp wolf"},
        {{"Fast"}, "angel* angel"},
        {{"Slow", "Event"}, "balm curse"},
        {{"Champion", "Event", "Evil", "Wild"}, "curse imp wolf"},
        {{"Foils"}, "angel*"},
        {{"Foils", "Non-Foils"}, "angel balm curse imp wolf"},
        {{"Coreset", "Bramble", "Thistle"}, "angel* angel balm curse"},
        {{"Coreset", "Bramble", "Cinder", "Thistle"}, "angel* angel balm curse imp wolf"},
        {{"Sage"}, ""},
        {{"Owned"}, "angel* angel balm curse imp wolf"},
    };
    for (const auto& [filters, cards] : cases) {
        for (const char* filter : filters) view_.Toggle(filter);
        EXPECT_EQ(view_.IdsOf(view_.Pool), cards) << filters.front();
        // Switches the filters off without firing OnClick, so the pool stays as it was until the
        // next Toggle or Find makes the controller read them again.
        for (auto& [name, filter] : view_.Filters) filter.IsOn = false;
    }
    // Case does not matter and part of a word is enough. HEAL is found in angel's rules text and
    // in balm's discard pile text, hex in a subtype and wOl in a name, but the type is not
    // searched, so champion finds nothing.
    const std::pair<const char*, const char*> searches[] = {
        {"HEAL", "angel* angel balm"}, {"hex", "curse"}, {"wOl", "wolf"}, {"champion", ""}};
    for (const auto& [text, cards] : searches) {
        view_.Find(text);
        EXPECT_EQ(view_.IdsOf(view_.Pool), cards) << text;
    }
}

TEST_F(DeckBuilderTest, PutsANewCardBeforeTheLastOfItsAlignment) {
    Start(DeckBuilderMode::Online);
    // Angel is added after balm and still lands above it, and curse lands above the imp that was
    // there first. The alignments stand as good, wild, evil, whatever order the cards came in.
    for (const char* id : {"imp", "wolf", "balm", "angel", "curse"}) InPool(id).Info.DropAction();
    EXPECT_EQ(view_.IdsOf(view_.Deck), "angel balm wolf curse imp");
    EXPECT_EQ(DeckText(), "1angel 1balm 1wolf 1curse 1imp");
    // The drop action of a deck row works the other way round: its last copy returns to the pool
    // and the row disappears.
    InDeck("imp").Info.DropAction();
    EXPECT_EQ(DeckText(), "1angel 1balm 1wolf 1curse");
    EXPECT_EQ(InPool("imp").Quantity, 3);
}

TEST_F(DeckBuilderTest, OnlineAFoilTakesThePlaceOfARegularCopy) {
    const std::pair<DeckBuilderMode, const char*> cases[] = {{DeckBuilderMode::Online, "1angel* 2angel"},
                                                             {DeckBuilderMode::Campaign, "1angel* 3angel"}};
    // Three regular copies go in before the foil. Online the deck stays at three copies of the
    // card, so one regular makes way and 1 + 2 remain; in a campaign the foil comes on top, 1 + 3.
    for (const auto& [mode, deck] : cases) {
        FakeDeckBuilderView view;
        DeckBuilderController builder([](const std::string&) {});
        builder.StartUp(
            view,
            DeckbuilderUtils(table_).CreateDeckBuilderCards({{"angel", foil, 1}, {"angel", regular, 3}}, {}),
            "", [](const DeckBuilderProduct&) {}, [](const Deck&) { return ValidationResults(); }, mode);
        // Row 0 is the foil and row 1 the regular angel, as foils sort first.
        for (int i = 0; i < 3; ++i) view.Pool[1]->Info.DropAction();
        view.Pool[0]->Info.DropAction();
        EXPECT_EQ(TextOf(builder.GetDeckAbstraction()), deck);
    }
}

TEST_F(DeckBuilderTest, SavesEveryChangeOfACampaignDeck) {
    Start(DeckBuilderMode::Campaign, Deck({{"imp", regular, 2}, {"wolf", regular, 1}}));
    InPool("imp").Info.DropAction();
    ASSERT_EQ(saved_.size(), 1u);
    EXPECT_EQ(TextOf(saved_.back().Deck), "3imp 1wolf");
    // A reset empties the deck row by row, and each removed row is a change that gets saved. Two
    // rows thus add two saves to the first one: "1wolf", then the empty deck.
    view_.OnReset();
    ASSERT_EQ(saved_.size(), 3u);
    EXPECT_EQ(TextOf(saved_[1].Deck), "1wolf");
    EXPECT_EQ(TextOf(saved_[2].Deck), "");
    EXPECT_FALSE(view_.CanRename);
    EXPECT_FALSE(view_.OnImport);
}

TEST_F(DeckBuilderTest, OnlyShowsADeckThatIsReadOnly) {
    Start(DeckBuilderMode::ReadOnly, Deck({{"imp", regular, 2}, {"wolf", regular, 1}}));
    EXPECT_TRUE(view_.Pool.empty());
    // An action that is not allowed is left empty, so the tests can ask for it as for a bool.
    EXPECT_FALSE(view_.OnReset || view_.OnSave || view_.OnSearch || view_.OnImport ||
                 InDeck("imp").Info.DropAction);
    // The console and the public ResetDeck do not pass through the view's buttons, so they have to
    // respect the mode by themselves.
    builder_.HandleConsoleCommand("load " + view_.OnExport());
    builder_.ResetDeck();
    EXPECT_EQ(DeckText(), "2imp 1wolf");
    InDeck("imp").OnZoom();
    EXPECT_EQ(view_.Zoomed.Info.DeckQuantity, 2);
    // Imp is the first row, so there is nothing before it, while OnNext leads on to wolf.
    EXPECT_FALSE(view_.Zoomed.OnAdd || view_.Zoomed.OnRemove || view_.Zoomed.OnPrev);
    view_.Zoomed.OnNext();
    EXPECT_EQ(view_.Zoomed.Info.Name, "wolf");
}

TEST_F(DeckBuilderTest, TheCloseUpMovesCopiesAndGoesOn) {
    Start(DeckBuilderMode::Online);
    InPool("balm").OnZoom();
    // Both actions return the counts after the move: three balms in the pool become two, the next
    // call makes the deck's count 2, and OnRemove takes it back to 1.
    EXPECT_EQ(view_.Zoomed.OnAdd().PoolQuantity, 2);
    EXPECT_EQ(view_.Zoomed.OnAdd().DeckQuantity, 2);
    EXPECT_EQ(view_.Zoomed.OnRemove().DeckQuantity, 1);
    EXPECT_EQ(DeckText(), "1balm");
    // Two steps back from balm pass the regular angel and reach the foil one, the first row, where
    // OnPrev is empty.
    view_.Zoomed.OnPrev();
    view_.Zoomed.OnPrev();
    EXPECT_EQ(view_.Zoomed.Info.Variant, foil);
    EXPECT_FALSE(view_.Zoomed.OnPrev);

    // The deck's last copy goes while its close-up is open.
    InDeck("balm").OnZoom();
    EXPECT_EQ(view_.Zoomed.OnRemove().DeckQuantity, 0);
    // Removing from a card with no copies left in the deck changes nothing, and the close-up can
    // still add one again.
    EXPECT_EQ(view_.Zoomed.OnRemove().DeckQuantity, 0);
    EXPECT_EQ(view_.Zoomed.OnAdd().PoolQuantity, 2);
    EXPECT_EQ(DeckText(), "1balm");
}

TEST_F(DeckBuilderTest, SharesDecksAsText) {
    Start(DeckBuilderMode::Online, Deck({{"angel", foil, 1}, {"angel", regular, 2}, {"wolf", regular, 1}}));
    const std::string text = view_.OnExport();
    // The text carries counts and names but no variant, which is why the two angel rows cannot be
    // told apart when it is read back.
    EXPECT_EQ(zub::FromBase64(text), R"([{"c":1,"n":"angel"},{"c":2,"n":"angel"},{"c":1,"n":"wolf"}])");
    EXPECT_EQ(clipboard_, text);

    // All copies go to the row that comes first, though it holds only one.
    checks_ = 0;
    view_.OnImport(text + "\n");
    EXPECT_EQ(DeckText(), "1wolf 3angel*");
    // The foil row has one copy and gives three, 1 - 3 = -2, so a pool quantity can be negative
    // after an import.
    EXPECT_EQ(InPool("angel", true).Quantity, -2);
    // The deck is validated once for the whole import and not after each card.
    EXPECT_EQ(checks_, 1);

    // The list starts with a valid entry, so a deck taken over in part would show in the check
    // after the loop.
    std::string tooMany = R"([{"c":3,"n":"imp"})";
    for (int i = 0; i < 11000; ++i) tooMany += R"(,{"c":9,"n":"ghost"})";
    for (const std::string& wrong : {std::string("no deck"), zub::ToBase64("null"), zub::ToBase64("{}"),
                                     zub::ToBase64(R"([{"c":1,"n":"imp"},7])"), zub::ToBase64(tooMany + "]")})
        EXPECT_THROW(view_.OnImport(wrong), zub::Error) << wrong.substr(0, 50);
    // Blank text is ignored without an error, and the deck is still the one from before the
    // rejected imports.
    view_.OnImport(" ");
    EXPECT_EQ(DeckText(), "1wolf 3angel*");

    // Single bad entries do not spoil the rest: 99 imps are cut to the three there are, and the
    // unknown card, the negative count and the entry without a name are skipped.
    view_.OnImport(zub::ToBase64(R"([{"c":99,"n":"imp"},{"c":1,"n":"ghost"},{"c":-4,"n":"wolf"},{"c":1}])"));
    EXPECT_EQ(DeckText(), "3imp");
    builder_.HandleConsoleCommand("load  " + text);
    EXPECT_EQ(DeckText(), "1wolf 3angel*");
    clipboard_.clear();
    builder_.HandleConsoleCommand("save");
    EXPECT_FALSE(clipboard_.empty());
    view_.OnImport(zub::ToBase64("[]"));
    EXPECT_EQ(DeckText(), "");
}

// A thousand things that a player can do, in any order, on all cards that there are.
TEST(DeckBuilderInHaste, KeepsItsBooks) {
    QueltServerCore::OrvelXmlLoader loader;
    const QueltServerCore::CardDatabaseV2 database(loader);
    // The fixed seed gives the same steps on every run, so a failure can be repeated from the step
    // in the trace.
    std::mt19937 random(20);
    // The end must not be 0, as it is a divisor. Callers that could meet an empty list check
    // first.
    const auto below = [&](std::size_t end) { return random() % end; };

    std::vector<DeckItem> pool;
    // About a quarter of the cards get a foil row of one to three copies besides their three
    // regular ones.
    for (const auto& card : database.Cards())
        if (below(4) == 0) pool.push_back({card.stringId, foil, 1 + int(below(3))});
    for (const auto& card : database.Cards()) pool.push_back({card.stringId, regular, 3});
    // The number of copies at the start, by name and variant; the sums after each step are
    // measured against it.
    std::map<std::string, int> held;
    for (const DeckItem& item : pool) held[item.Name + item.Variant] = item.Count;

    FakeDeckBuilderView view;
    DeckBuilderProduct saved;
    std::string clipboard;
    DeckBuilderController builder([&](const std::string& text) { clipboard = text; });
    builder.StartUp(
        view, DeckbuilderUtils(loader).CreateDeckBuilderCards(pool, {}), "Mine",
        [&](const DeckBuilderProduct& product) { saved = product; },
        [](const Deck& deck) {
            return deck.CardCount() < 60 ? ValidationResults("Too few") : ValidationResults();
        },
        DeckBuilderMode::Online);

    const auto act = [&] {
        // The bounds are percentages added up: 60 for adding, 15 for removing, 10 for turning the
        // page, 5 for searching, 4 for the close-up, 2 for exporting, 3 for importing and 1 for a
        // reset. Adding outweighs removing, so the deck can grow past 60 cards.
        const std::size_t action = below(100);
        if (action < 60) {
            const auto& cell = view.Pool.at(below(view.Pool.size()));
            if (cell->Quantity != 0) cell->Info.DropAction();
        } else if (action < 75) {
            if (!view.Deck.empty()) view.Deck.at(below(view.Deck.size()))->Info.DropAction();
        } else if (action < 85) {
            view.ShowPage(int(below(std::size_t(view.PageCount()))));
        } else if (action < 90) {
            // Searches for one letter from a to t. The search stays until the next one, so the
            // pool steps, which divide by the pool's size, rely on each of these letters leaving
            // at least one card.
            view.Find(std::string(1, char('a' + below(20))));
        } else if (action < 94) {
            view.Pool.at(below(view.Pool.size()))->OnZoom();
            // Called even where no copy may be left; the sums below must hold all the same.
            view.Zoomed.OnAdd();
        } else if (action < 96) {
            view.OnExport();
        } else if (action < 99) {
            if (!clipboard.empty()) view.OnImport(clipboard);
        } else {
            view.OnReset();
        }
    };
    for (int step = 0; step < 1000; ++step) {
        SCOPED_TRACE(step);
        act();
        // Saving after each step renews the saved product, which the checks compare with the
        // screen. It also works while the deck is still too small to be valid.
        view.OnSave();

        int total = 0;
        std::map<std::string, int> counted;
        ASSERT_EQ(saved.Deck.Items.size(), view.Deck.size());
        for (std::size_t i = 0; i < view.Deck.size(); ++i) {
            const DeckItem& item = saved.Deck.Items[i];
            const auto& line = *view.Deck[i];
            ASSERT_EQ(item.Name, line.Info.Texture);
            ASSERT_EQ(item.Variant == foil, line.Info.IsFoiled);
            ASSERT_EQ(item.Count, line.Quantity);
            ASSERT_GT(item.Count, 0);
            total += item.Count;
            counted[item.Name + item.Variant] += item.Count;
        }
        ASSERT_EQ(view.Totals[0], std::to_string(total));
        int sum = 0;
        // The eight parts by alignment and cost must add up to the total at index 0.
        for (std::size_t i = 1; i < view.Totals.size(); ++i) sum += std::stoi(view.Totals[i]);
        ASSERT_EQ(sum, total);
        ASSERT_EQ(view.IsValid, total >= 60);

        // An import takes more than there is; such cards are not among those left over.
        for (const DeckItem& item : saved.Pool) counted[item.Name + item.Variant] += item.Count;
        // This covers all cards through the saved pool, while the loop after it can only look at
        // the page on screen.
        for (const auto& [card, count] : held) ASSERT_GE(counted[card], count) << card;
        for (const auto& cell : view.Pool) {
            const std::string key = cell->Info.Texture + (cell->Info.IsFoiled ? foil : regular);
            // Counted holds deck and leftovers, so taking off the leftovers gives the deck's
            // share. With 3 held and 2 in the deck: 3 - 1 = 2, and 1 + 2 = 3. With 1 held and 3
            // imported: 3 - 0 = 3, and -2 + 3 = 1.
            const int inDeck = counted[key] - std::max(cell->Quantity, 0);
            ASSERT_EQ(cell->Quantity + inDeck, held[key]) << key;
        }
    }
}

} // namespace
