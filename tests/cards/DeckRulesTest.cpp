/*
 * Exercises deck checking at three levels: the fixed Constructed validation, single rules called
 * from C++, and rules and pools written as Lua scripts. Small card tables built by hand are turned
 * into decks or pools, and the results are compared as exact messages or as lines of text. The
 * script tests share one fixture, whose fixed cards and midpoint random function make dealt and
 * shuffled pools repeatable. The final test runs scripts that fail or would never end and expects
 * an exception from each.
 */
#include "cards/DeckRules.h"
#include "cards/CardDatabaseV2.h"
#include "cards/Deck.h"
#include "cards/DeckValidator.h"
#include "cards/DeckVerificationScript.h"
#include "platform/core/LuaErrors.h"
#include "platform/core/TextResources.h"
#include "support/TinyCards.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

Deck deckOf(const std::vector<std::pair<std::string, int>>& cards) {
    Deck deck;
    for (const auto& [id, count] : cards) deck.AddItem({id, DeckItem::VARIANT_REGULAR, count});
    return deck;
}

// Flattens items to lines such as "2 foil gorm", so one comparison covers count, variant, name and
// order, and a mismatch prints readably.
std::vector<std::string> texts(const std::vector<DeckItem>& items) {
    std::vector<std::string> lines;
    for (const DeckItem& item : items)
        lines.push_back(std::to_string(item.Count) + " " + item.Variant + " " + item.Name);
    return lines;
}

TEST(DeckValidator, HoldsDecksToTheConstructedRules) {
    TinyCards cards;
    // The gold card's cost is text while others are numbers. Both forms must count, or 16 gold
    // cards could not pay for the 8 free ones. A card without a Cost is taken as costing 0.
    cards.Card("free", {{"Alignment", "Wild"}}).Card("gold", {{"Alignment", "Wild"}, {"Cost", "1"}});
    cards.Card("sage", {{"Alignment", "Sage"}, {"Cost", 1}});
    cards.Card("out", {{"Name", "Out Law"}, {"Cost", 1}, {"Banned", true}});
    cards.Card("gone", {{"Name", "Long Gone"}, {"Cost", 1}, {"Banned", true}});
    const std::string few = "You need (at least) 60 cards in your deck.",
                      free = "You need (at least) two Wild (1) cost cards for each (0) cost card of the Wild "
                             "alignment to play this deck in Constructed games";
    struct Case {
        Deck Cards;
        std::vector<std::string> Errors;
    };
    // Each free Wild card needs two Wild cards of cost 1, so 8 free ones pass with 16 gold and
    // fail with 15. The third deck has 8 + 36 + 15 = 59 cards and breaks two rules, the alignment
    // error coming before the size error. An unknown id counts toward the 60 but breaks no rule,
    // and 60 copies of one card bring no complaint about copies.
    const Case cases[] = {
        {deckOf({{"free", 8}, {"gold", 16}, {"sage", 36}}), {}},
        {deckOf({{"free", 8}, {"gold", 15}, {"sage", 37}}), {free}},
        {deckOf({{"free", 8}, {"sage", 36}, {"gold", 15}}), {free, few}},
        {deckOf({{"sage", 20}, {"unknown", 40}}), {}},
        {deckOf({{"out", 60}}), {"In Constructed, Out Law is banned."}},
        {deckOf({{"out", 30}, {"gone", 1}}), {"In Constructed, Out Law, Long Gone are banned.", few}},
        {Deck(), {few}},
    };
    for (const auto& [deck, errors] : cases)
        EXPECT_EQ(DeckValidator::Validate(deck, cards.Table()).Errors(), errors) << deck.ToJson();
    // The card table is checked even when the deck is empty: an object in place of a list, or a
    // cost that is no number, throws instead of giving a validation error.
    EXPECT_THROW(DeckValidator::Validate(Deck(), "{}"), zub::FormatError);
    EXPECT_THROW(DeckValidator::Validate(Deck(), R"([{"StringId": "x", "Cost": "much"}])"), zub::FormatError);
}

TEST(DeckText, IsReadInBothForms) {
    // An "Items" array marks the long form, where a missing count becomes 0, a missing variant
    // becomes regular and "name" is accepted in lower case. Otherwise each key is a card id with
    // its count, so "Items":3 means three copies of a card called Items. Empty text, null and {}
    // all give an empty deck.
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {R"({"Items":[{"Name":"gorm","Variant":"foil","Count":2},{"name":"imp"}]})",
         {"2 foil gorm", "0 regular imp"}},
        {R"({"gorm":2,"imp":1})", {"2 regular gorm", "1 regular imp"}},
        {R"({"Items":3})", {"3 regular Items"}},
        {"", {}},
        {"null", {}},
        {"{}", {}},
    };
    for (const auto& [text, items] : cases)
        EXPECT_EQ(texts(DeckValidator::DeckFromString(text).Items), items) << text;
    for (const char* text : {"[]", "gorm", R"({"gorm":"many"})", R"({"Items":[3]})", R"({"gorm":-1})"})
        EXPECT_THROW(DeckValidator::DeckFromString(text), zub::Error) << text;
    // The brackets are balanced, so depth is what strains the reader: one that recursed without a
    // limit would run out of stack here instead of throwing.
    const std::string deep = std::string(100'000, '[') + std::string(100'000, ']');
    EXPECT_THROW(DeckValidator::DeckFromString(R"({"Items":[{"Name":)" + deep + "}]}"), zub::FormatError);
}

TEST(DeckRules, TellWhatIsWrong) {
    TinyCards table;
    table.Card("gorm", {{"Name", "Gorm the Old"}, {"Expansion", "Bramble"}});
    table.Card("imp", {{"Name", "Imp"}, {"Expansion", "Cinder"}, {"Alignment", "Evil"}});
    table.Card("elf", {{"Name", "Elf"}, {"Cost", 1}});
    const std::vector<DbCard> cards = CardDatabaseV2(table).Cards();
    // The deck holds 2 + 1 + 4 = 7 cards, so a limit of 7 passes each size rule, while a maximum
    // of 6 or a minimum of 8 fails. The highest number of copies is 4, from elf.
    const ScriptDeck deck(deckOf({{"gorm", 2}, {"imp", 1}, {"elf", 4}}), cards), empty;
    const DeckRules rules;
    // Exp takes the allowed expansions and reports the others in lower case; elf names none and
    // passes as coreset. Ban matches ids, not display names, so "Imp" bans nothing, and dragon is
    // ignored because the deck lacks it. DeckRules reports display names, whereas PoolGenerator
    // reports ids joined without a space. An empty deck passes even a copy limit of -1, having no
    // card to exceed it.
    const std::pair<ValidationResults, const char*> cases[] = {
        {rules.MaxCards(deck, 7), ""},
        {rules.MaxCards(deck, 6), "Deck can't have more than 6 cards"},
        {rules.MinCards(deck, 7), ""},
        {rules.MinCards(deck, 8), "Deck can't have less than 8 cards"},
        {rules.Exact(deck, 7), ""},
        {rules.Exact(deck, 8), "Deck must have exactly 8 cards"},
        {rules.MaxNum(deck, 4), ""},
        {rules.MaxNum(deck, 1), "Deck can't have more than 1 card copies"},
        {rules.MaxNum(empty, -1), ""},
        {rules.Exp(deck, {"coreset", "thistle"}), "bramble,cinder are banned"},
        {rules.Exp(deck, {"coreset", "bramble"}), "cinder is banned"},
        {rules.Ban(deck, {"gorm", "imp", "dragon"}), "Gorm the Old, Imp are banned"},
        {rules.Ban(deck, {"Imp"}), ""},
        {PoolGenerator().Ban(deck, {"gorm", "imp", "dragon"}), "gorm,imp are banned"},
        {rules.Gold2Free1(empty), ""},
    };
    // Both branches of the conditional need a common type, which the explicit Matcher supplies; an
    // empty message stands for no errors at all.
    for (const auto& [results, message] : cases)
        EXPECT_THAT(results.Errors(),
                    *message ? ElementsAre(message) : testing::Matcher<std::vector<std::string>>(IsEmpty()));
    EXPECT_THAT(rules.Gold2Free1(deck).Errors(), ElementsAre(testing::HasSubstr("evil alignment")));
    // A ScriptDeck refuses ids that the card list lacks, and also absurd counts, so neither
    // reaches the rules.
    EXPECT_THROW(ScriptDeck(deckOf({{"dragon", 1}}), cards), zub::ArgumentError);
    EXPECT_THROW(ScriptDeck(deckOf({{"elf", 2'000'000'000}}), cards), zub::ArgumentError);
}

class DeckScriptTest : public testing::Test {
protected:
    // Makes 16 cards for each of four alignments, Good0 to Wild15, plus two cards without an
    // alignment: 66 in all. Only bush is given an expansion.
    DeckScriptTest() {
        for (const char* alignment : {"Good", "Evil", "Sage", "Wild"})
            for (int i = 0; i < 16; ++i)
                table_.Card(alignment + std::to_string(i), {{"Alignment", alignment}});
        table_.Card("ceasefire").Card("bush", {{"Expansion", "Bramble"}});
        cards_ = CardDatabaseV2(table_).Cards();
    }

    // Returns the midpoint, for example 2 for the range 0 to 4, so that shuffles and deals come
    // out the same on each run.
    static int random(int from, int to) { return from + (to - from) / 2; }
    static int foilsOf(const std::string& id) { return id == "Good1" ? 2 : id == "Good2" ? 1 : 0; }
    // What is left of a pool after the script's expression.
    std::vector<std::string> pool(const std::string& expression) {
        // The expression becomes the body of getPool, and the foil callback returns 0 for each
        // card, so the lines depend on the expression alone.
        const auto script = DeckVerificationScript::Init("function getPool() return " + expression + " end");
        return texts(DeckVerificationScript::GetPool(script, random)(cards_, [](auto&) { return 0; }));
    }

    TinyCards table_;
    std::vector<DbCard> cards_;
    DeckVerificationScript::Interpreter default_ = DeckVerificationScript::Init(
        platform::TextResources::Shared().Load(DeckVerificationScript::DefaultScript));
};

TEST_F(DeckScriptTest, TheBuiltInRulesCheckDecks) {
    const auto validate = DeckVerificationScript::GetValidator(default_);
    // The first 30 cards, one copy each, just meet the minimum. Removing one leaves 29; doubling
    // another brings the total back to 30, so that the copy rule alone fails.
    Deck deck = Deck::FromSet({cards_.begin(), cards_.begin() + 30});
    EXPECT_TRUE(validate(deck, cards_).Ok());
    deck.RemoveItem("Good3");
    EXPECT_THAT(validate(deck, cards_).Errors(), ElementsAre("Deck can't have less than 30 cards"));
    deck.Items.front().Count = 2;
    EXPECT_THAT(validate(deck, cards_).Errors(), ElementsAre("Deck can't have more than 1 card copies"));
    deck.AddItem({"dragon", DeckItem::VARIANT_REGULAR, 1});
    EXPECT_THROW(validate(deck, cards_), zub::ArgumentError);
}

TEST_F(DeckScriptTest, TheBuiltInRulesOfferAndDealPools) {
    const auto offered = texts(DeckVerificationScript::GetPool(default_, random)(cards_, foilsOf));
    // There are 64 regular lines and two foil ones, so two of the 66 cards are not offered. Owning
    // two foils of Good1 still yields a single foil, placed right after its regular card.
    EXPECT_EQ(offered.size(), 64u + 2u);
    EXPECT_THAT(std::vector(offered.begin(), offered.begin() + 6),
                ElementsAre("1 regular Good0", "1 regular Good1", "1 foil Good1", "1 regular Good2",
                            "1 foil Good2", "1 regular Good3"));
    for (bool mulligan : {false, true}) {
        const auto dealt = DeckVerificationScript::GetSealedPool(default_, mulligan, random)(cards_, foilsOf);
        EXPECT_EQ(dealt.size(), mulligan ? 56u : 60u);
        std::set<std::string> names;
        // A set drops repeated names, so equal sizes prove that no card was dealt twice, not even
        // once as regular and once as foil.
        for (const DeckItem& item : dealt) names.insert(item.Name);
        EXPECT_EQ(names.size(), dealt.size()) << "each card once";
        EXPECT_THAT(dealt[8].Name, testing::StartsWith("Good"));
        EXPECT_THAT(dealt.back().Name, testing::StartsWith("Wild"));
    }
}

TEST_F(DeckScriptTest, ScriptsPickFromPools) {
    // Expansion names must be in lower case, though the table says "Bramble", while alignments
    // match in any case. Add keeps duplicates as separate entries and accepts no arguments.
    // Exclude takes a list of ids, another pool or a function. A negative Take gives an empty
    // pool.
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"deck.Expansions('bramble', 'cinder').X(3)", {"3 regular bush"}},
        {"deck.Expansions('Bramble')", {}},
        {"deck.OfAli('EVIL').Take(2)", {"1 regular Evil0", "1 regular Evil1"}},
        {"deck.Take(-1)", {}},
        {"deck.Take(1).Add(deck.Expansions('bramble'), deck.Take(1))",
         {"1 regular Good0", "1 regular bush", "1 regular Good0"}},
        {"deck.Take(3).Exclude({'Good0', 'Good2'})", {"1 regular Good1"}},
        {"deck.Take(3).Exclude(deck.Take(2))", {"1 regular Good2"}},
        {"deck.Where(function(card) return card.Expansion ~= 'coreset' end)", {"1 regular bush"}},
        {"deck.Take(2).Exclude(function(card) return card.Name == 'Good0' end)", {"1 regular Good1"}},
        {"deck.Gold()", {}},
        {"deck.Free().Take(4).Add().Shuffle()",
         {"1 regular Good2", "1 regular Good0", "1 regular Good3", "1 regular Good1"}},
    };
    for (const auto& [expression, items] : cases) EXPECT_EQ(pool(expression), items) << expression;
}

TEST_F(DeckScriptTest, FailuresNameTheirPlace) {
    // Catches Lua errors only, so an exception of another kind still fails the test. The fixed
    // text for success lets a caller check that something failed without knowing the message.
    const auto message = [](auto&& act) -> std::string {
        try {
            act();
        } catch (const platform::LuaError& error) {
            return error.Message();
        }
        return "nothing failed";
    };
    EXPECT_THAT(message([] { DeckVerificationScript::Init("function f() error('no') end\nf()"); }),
                testing::MatchesRegex("script:1: no\n\nCall Stack:\n.*script:1: f.*script:2: .*"));
    EXPECT_THAT(message([&] { pool("deck.Where(function(card) return nil + 1 end)"); }),
                testing::StartsWith("Error filtering pool cards script:1: attempt to perform arithmetic"));
    const auto script = DeckVerificationScript::Init("function checkDeck() return 3 end");
    // A wrong return type and a missing function surface when the script's function is used, since
    // Init accepts this script; a syntax error already stops Init.
    EXPECT_THROW(DeckVerificationScript::GetValidator(script)(Deck(), {}), platform::LuaConversionError);
    EXPECT_THROW(DeckVerificationScript::GetPool(script, random)({}, foilsOf), platform::LuaRuntimeError);
    EXPECT_THROW(DeckVerificationScript::Init("function"), platform::LuaSyntaxError);
    // Each coroutine starts another inside itself, so the nesting has to be cut off with a Lua
    // error before the native stack runs out.
    EXPECT_NE(message([&] {
                  pool("(function() local function again() return coroutine.wrap(again)() end return again() "
                       "end)()");
              }),
              "nothing failed")
        << "it would end the program";
    // Formats come from the server, too: none may fill the memory.
    for (const char* growing : {"Add(all)", "AddRange(all.Items)", "Add(all.X(9))"})
        EXPECT_THAT(message([&] {
                        // Adding a pool to itself doubles it, so thirty rounds would make it over
                        // a billion times as large. The loop has no exit, so only a limit outside
                        // the script can end it.
                        pool("(function() local all = deck while true do all = all." + std::string(growing) +
                             " end end)()");
                    }),
                    testing::HasSubstr("The script takes too"))
            << growing;
}

} // namespace
