/*
 * Follows cards from their table records and XML definitions to cards in a game. CardDatabaseV2
 * reads the records, CardRepository finds and parses the definitions and makes cards with ids from
 * the GameState, and DeckRepository with DeckOptions turns deck lists into dealt cards. The tests
 * put their cards into a TinyCards table first, and the fixture then builds the database, the
 * repository and the state on a copy of it. Error texts are compared in full, as they must tell
 * the writer of a card which card is wrong and why.
 */
#include "ai/CardEval.h"
#include "cards/CardDatabaseV2.h"
#include "cards/CardRepository.h"
#include "cards/Deck.h"
#include "cards/DeckRepository.h"
#include "engine/CardData.h"
#include "engine/effects/Condition.h"
#include "engine/effects/TargetSelector.h"
#include "engine/GameState.h"
#include "support/TinyCards.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using testing::ElementsAre;

namespace {

// The name is Plain whatever id the definition is filed under, so a test can tell that a card was
// made from this text.
constexpr const char* plain = R"(<Champion Name="Plain"><Properties/></Champion>)";

// Returns a fixed text when nothing is thrown, so success and failure can both be compared as
// strings.
std::string messageOf(const std::function<void()>& act) {
    try {
        act();
    } catch (const std::exception& error) {
        return error.what();
    }
    return "nothing failed";
}

TEST(CardRecords, AreReadFromTheirTable) {
    TinyCards table;
    // The stray spaces are the point here: they are cut from the name, type, number and flag,
    // while the id keeps its own. An empty cost is read as 0.
    table.Card(" odd ", {{"Name", " Odd One "},
                         {"Cost", ""},
                         {"Offense", " 3"},
                         {"IsFast", " TRUE "},
                         {"Type", "Champion "}});
    table.Card("x", {{"Image", " pic "}, {"Rulings", nullptr}});
    const CardDatabaseV2 database(table);
    const DbCard& odd = database.Cards()[0];
    EXPECT_EQ(odd.ToString(), "Odd One ( odd ), cost: 0, good, champion (), of. 3, def. , common");
    EXPECT_TRUE(odd.isFast && odd.IsChampion());
    // Without an image the id is used as it stands, spaces included. An image that is given is
    // trimmed, as the next line shows.
    EXPECT_EQ(odd.image, " odd ");
    EXPECT_EQ(database.Cards()[1].image, "pic");
    // Ids are compared by case, so X does not find x.
    EXPECT_EQ(messageOf([&] { ListCardsExtensions::ById(database.Cards(), "X"); }), "card X not found");
    // An expansion may be given by its number, and 0 is the core set. Its name has to match by
    // case, so a capital letter is refused.
    EXPECT_EQ(ListCardsExtensions::ToExpansions("0"), Expansions::coreset);
    EXPECT_EQ(messageOf([] { ListCardsExtensions::ToExpansions("Coreset"); }),
              "Cannot convert \"Coreset\" to 'Expansions' enum");

    // Empty text was accepted for the cost above, but text that is neither empty nor a number is
    // an error, and so is a flag that is no truth value.
    for (const TinyCards::Json& mistake :
         {TinyCards::Json{{"Cost", "two"}}, {{"Defense", "-"}}, {{"IsFast", "yes"}}})
        EXPECT_THROW(CardDatabaseV2(TinyCards().Card("x", mistake)), zub::FormatError) << mistake;
}

// Tests fill cards_ and then call NewState. Until that call the three pointers are null.
class CardLibraryTest : public testing::Test {
protected:
    GameState NewState() {
        // The loader is a copy, so cards added to cards_ later are not seen until NewState is
        // called again.
        loader_ = std::make_shared<TinyCards>(cards_);
        database_ = std::make_shared<CardDatabaseV2>(*loader_);
        repository_ = std::make_shared<CardRepository>(loader_, database_);
        // The seed is fixed, which makes every random draw in these tests repeatable. Tests that
        // need only the repository may drop the returned state, because repository_ is kept by the
        // fixture.
        return GameState(zub::ZubRandom(5), GameConfig(loader_), repository_, [](auto&) { return false; });
    }

    TinyCards cards_;
    std::shared_ptr<TinyCards> loader_;
    std::shared_ptr<CardDatabaseV2> database_;
    std::shared_ptr<CardRepository> repository_;
};

TEST_F(CardLibraryTest, CardsAreFoundByNamesThatComeClose) {
    // The order matters: wolf_rider comes before wolf, so the exact name has to win over an
    // earlier one that merely begins the same.
    for (const char* id : {"zara__the_wise", "wolf_rider", "wolf"})
        cards_.Defined(id, "<Champion Name=\"" + std::string(id) + "\"><Properties/></Champion>");
    // These two are opposites. The card paper has a record but no definition, and wolf_token has a
    // definition but no record.
    cards_.Card("paper").Text("CardsMain/wolf_token", plain);
    NewState();
    // Case, quotes, dashes and spaces are forgiven, and the beginning of an id is enough. With
    // several matches the first in the table counts: wol gives wolf_rider, and the empty name
    // gives the very first card.
    const std::pair<const char*, const char*> cases[] = {{"zara-'the  wise", "zara__the_wise"},
                                                         {"Zara", "zara__the_wise"},
                                                         {"wolf", "wolf"},
                                                         {"wol", "wolf_rider"},
                                                         {"wolf token", "Plain"},
                                                         {"", "zara__the_wise"}};
    for (const auto& [name, found] : cases) EXPECT_EQ(repository_->GetDefinition(name).Name, found) << name;
    for (const char* name : {"paper", "Not There"})
        EXPECT_EQ(messageOf([&] { repository_->GetDefinition(name); }),
                  "Error loading " + std::string(name) + ": Card name " + name + " not found");
}

TEST_F(CardLibraryTest, ALoadedCardEntersTheStateButNoZone) {
    // Two powers are defined because each of them takes an id of its own besides the card's.
    cards_.Defined(
        "sage",
        R"(<Champion Name="Sage" OriginalOffense="3"><Properties><Property Name="Elf"/></Properties>
        <Abilities><Power><Effect><GainGoldEffect/></Effect></Power><Power><Effect><GainGoldEffect/></Effect></Power>
        </Abilities></Champion>)");
    cards_.Defined(
        "bad",
        R"(<Champion Name="Bad"><Properties><Property Name="Elf"/></Properties><Abilities><Spell/></Abilities></Champion>)");
    GameState state = NewState();
    const GameCard card = CardRepository::Enter(repository_->MakeCard(DeckItem{"sage", "foil", 1}), 1,
                                                CardLocation::Deck, state);
    // The card takes id 0 and its powers 1 and 2, so 3 is the next free one.
    EXPECT_EQ(card.Id, 0);
    EXPECT_EQ(card.FirstPowerId, 1);
    EXPECT_EQ(card.Variant, "foil");
    EXPECT_EQ(state.PeekNextCardId(), 3);
    EXPECT_TRUE(card.Is(state, CardProperties::Find("Elf")));
    // Entering gives a card its ids but does not list it; placing it in a zone is left to the
    // caller.
    EXPECT_TRUE(state.AllCards().empty());
    // A card with a given id of 40 takes none from the counter, but its two powers still take 3
    // and 4, which moves the counter to 5.
    EXPECT_EQ(repository_->LoadCard("sage", 1, CardLocation::Deck, state, 40).Id, 40);
    EXPECT_EQ(state.PeekNextCardId(), 5);
    EXPECT_EQ(messageOf([&] { repository_->LoadCard("bad", 0, CardLocation::Deck, state); }),
              "Error loading bad: Can't find type Spell of Ability");
    // The card that failed to load has used up no id.
    EXPECT_EQ(state.PeekNextCardId(), 5);
}

TEST_F(CardLibraryTest, ACardCanBeSeenWithoutAGame) {
    cards_.Defined("sage", R"(<Champion Name="Sage" OriginalOffense="3"><Properties><Property Name="Elf"/>
        </Properties></Champion>)");
    cards_.Defined("rite",
                   "<EventCard Name='Rite'><Properties/><MainEffect><EmptyEffect/></MainEffect></EventCard>");
    // The state is dropped at once; the call is needed because it builds the repository.
    NewState();
    const CardData sage = repository_->LoadCardData("sage");
    EXPECT_EQ(sage.Offense, 3);
    EXPECT_TRUE(sage.Is(CardProperties::Find("Elf")));
    // No location was asked for, and the deck is what such a card reports.
    EXPECT_EQ(sage.Location, CardLocation::Deck);
    EXPECT_EQ(repository_->LoadCardData("rite").Name, "Rite");
}

TEST_F(CardLibraryTest, OnlyEffectsThatCanWaitAreDelayed) {
    const auto load = [this](const std::string& steps) {
        // Every call starts from an empty table, so x has just the definition under test.
        cards_ = {};
        cards_.Defined("x", "<EventCard><Properties/><MainEffect>" + steps + "</MainEffect></EventCard>");
        NewState();
        return messageOf([&] { repository_->GetDefinition("x"); });
    };
    // Wraps one effect as the only step of a sequence. The function below puts it at the end of an
    // effect driven by the player instead, so both kinds of parent are tried with the same
    // effects.
    const auto sequence = [](const std::string& step) {
        return "<TargetedSeqEffect><Powers><Step><Effect>" + step +
               "</Effect></Step></Powers></TargetedSeqEffect>";
    };
    const auto driven = [](const std::string& last) {
        return "<PlayerDrivenEffect><TargetSelector SelectCards='Current.Hand'/><FinalEffect>" + last +
               "</FinalEffect></PlayerDrivenEffect>";
    };
    // The two effects differ only in their type: both ask to wait until the end of the turn, yet
    // gaining health is refused in these places and banishing is not.
    const std::string heal = "<GainHealthEffect Time='EndOfTurnEffect'/>",
                      banish = "<BanishTargetEffect Time='EndOfTurnEffect'/>",
                      refusal =
                          "Error loading x: GainHealthEffect can't be delayed here, only in a SelectorEffect";
    EXPECT_EQ(load(sequence(heal)), refusal);
    EXPECT_EQ(load(driven(heal)), refusal);
    // Gaining health passes when it does not wait, or when the SelectorEffect around it does the
    // waiting.
    for (const std::string& effect :
         {sequence(banish), driven(banish), sequence("<GainHealthEffect/>"),
          sequence("<SelectorEffect Time='EndOfTurnEffect'><TargetSelector SelectPlayers='Current'/>"
                   "<FinalEffect><GainHealthEffect/></FinalEffect></SelectorEffect>")})
        EXPECT_EQ(load(effect), "nothing failed") << effect;
}

TEST_F(CardLibraryTest, AbsurdDefinitionsAreRefused) {
    // The 50,000 opening tags are matched by as many closing ones, so the text is well formed and
    // its depth is the only thing to refuse. It has to end in an error message and not in an
    // exhausted stack.
    const auto repeat = [](std::string_view text) {
        std::string result;
        for (int i = 0; i < 50'000; ++i) result += text;
        return result;
    };
    cards_.Defined("deep", "<EventCard><Properties/><MainEffect>" + repeat("<DrawCardsEffect><NextEffect>") +
                               repeat("</NextEffect></DrawCardsEffect>") + "</MainEffect></EventCard>");
    NewState();
    EXPECT_EQ(messageOf([&] { repository_->GetDefinition("deep"); }),
              "Error loading deep: deep is nested too deeply");
}

TEST_F(CardLibraryTest, SharedPartsAreCopiedToWhoeverNamesThem) {
    // The selector others is built on foes and adds ExcludeSelf. The modifier calm has a value, a
    // text and one condition, each of which can be followed into the card below.
    cards_.Text("refs", R"(<Refs>
        <TargetSelector id="foes" SelectCards="Opponent.InPlay"/> <TargetSelector id="others" ref="foes" ExcludeSelf="true"/>
        <Mod id="calm" Value="-5" Text="calm"><IfCombat/></Mod></Refs>)");
    // The list has a Windows line end and an empty line, which must not become part of an id or an
    // id of their own.
    cards_.Text("Evals", "imp\r\n\n").Text("CardsMain/AiEvals/imp_ai_normal", R"(<Card><Play Type="Play">
        <M ref="calm" Value="7"/> <M Value="1">script</M> <M Value="2">ignored<IfCombat/></M></Play></Card>)");
    // Triggers for four factions are offered, but the imp is only Good and Evil, so two of them
    // apply to it.
    cards_.Text("AllyEvals",
                R"(<A><Eval AllyTrigger="AllyPlayedEvil" ChoiceIndex="1"/><Eval AllyTrigger="AllyPlayedGood"
        ChoiceIndex="2"/><Eval AllyTrigger="AllyPlayedSage"/><Eval AllyTrigger="AllyPlayedWild"/></A>)");
    cards_.Defined(
        "imp",
        R"(<Champion Name="Imp"><Properties><Property Name="Good"/><Property Name="Evil"/></Properties></Champion>)");
    NewState();
    // The selector that is returned is a copy. Changing it must leave the shared one alone, so
    // asking again gives 0.
    repository_->GetTargetSelector("foes")->Take = 3;
    EXPECT_EQ(repository_->GetTargetSelector("foes")->Take, 0);
    EXPECT_TRUE(repository_->GetTargetSelector("others")->ExcludeSelf);
    EXPECT_EQ(messageOf([&] { repository_->GetTargetSelector("x"); }), "Unable to find ref x");
    EXPECT_EQ(messageOf([&] { repository_->GetMod("x"); }), "Unable to find mod ref x");

    const auto& evals = repository_->GetDefinition("imp").Evals;
    ASSERT_EQ(evals.size(), 3u);
    // The card's own evaluation comes first and has no choice, which is -1. The faction ones
    // follow in the order of AllyEvals: Evil with 1 before Good with 2, although the card names
    // Good first.
    EXPECT_THAT((std::vector{evals[0]->ChoiceIndex, evals[1]->ChoiceIndex, evals[2]->ChoiceIndex}),
                ElementsAre(-1, 1, 2));
    const std::vector<PriorityModifier>& modifiers = evals[0]->Modifiers;
    ASSERT_EQ(modifiers.size(), 3u);
    // The value 7 beside the reference replaces the -5 of calm, while its text and condition are
    // taken over.
    EXPECT_EQ(modifiers[0].Value, 7);
    EXPECT_EQ(modifiers[0].Text, "calm");
    EXPECT_EQ(modifiers[0].Conditions.size(), 1u);
    EXPECT_EQ(modifiers[1].Script, "script");
    // Text in a modifier counts as a script only when there is no element beside it, so the word
    // before the condition is dropped.
    EXPECT_EQ(modifiers[2].Script, "");
    // Replacing the value for one card has not changed the shared modifier.
    EXPECT_EQ(repository_->GetMod("calm").Value, -5);
    EXPECT_EQ(repository_->GetEval("imp").size(), 1u) << "an effect gets none of the faction";
}

TEST(GameDeck, IsDealtInAFixedOrder) {
    // The item b has a count of 0 and must yield no card.
    const Deck deck({{"a", "foil", 2}, {"b", "regular", 0}, {"c", "regular", 2}});
    const auto names = [](const Deck& deck) {
        std::string text;
        for (const DeckItem& item : deck.Items) text += item.Name + (item.Variant == "foil" ? "*" : "");
        return text;
    };
    // Without a random source nothing can be shuffled, even though the option is still on.
    EXPECT_EQ(names(DeckOptions(deck).GetDeck(nullptr)), "a*a*cc");
    // The hand of c and a is taken out of the deck, which leaves a and c. The cards are dealt from
    // the end: first c and a for the hand, then a and c from the deck.
    EXPECT_EQ(names(DeckOptions(deck, {{"c"}, {"a"}}).GetDeck(nullptr)), "ca*a*c");
    // The deck holds two c, so a third one in the hand cannot be found.
    EXPECT_EQ(messageOf([&] {
                  DeckOptions(deck, {{"c"}, {"c"}, {"c"}}).GetDeck(nullptr);
              }),
              "[DeckOptions] [GetCardById] Error! Cannot get card by id 'c'");
    zub::ZubRandom random(3), same(3);
    DeckOptions options(deck);
    EXPECT_EQ(names(options.GetDeck(&random)).size(), 6u);
    // Shuffling four cards draws three numbers, from ranges of 4, 3 and 2. Drawing the same from a
    // twin generator must leave both with equal seeds; another number of draws would change
    // everything random that follows in a game.
    for (int n : {4, 3, 2}) same.Range(n);
    EXPECT_EQ(random.Seed, same.Seed);
    options.Shuffle = false;
    EXPECT_EQ(names(options.GetDeck(&random)), "a*a*cc");
    // With shuffling off no number is drawn, though a generator was passed.
    EXPECT_EQ(random.Seed, same.Seed);
}

TEST_F(CardLibraryTest, APlayerWithoutADeckGetsRandomCards) {
    cards_.Defined("imp", plain).Defined("elf", plain, {{"Expansion", "thistle"}});
    cards_.Defined("boss", plain, {{"Expansion", "campaign"}});
    cards_.Defined("token",
                   R"(<Champion Name="T"><Properties><Property Name="Token"/></Properties></Champion>)");
    GameState state = NewState();
    DeckRepository decks(*database_, state);
    // Random decks are drawn from this list. Campaign cards are kept out of it, but tokens are in
    // it and can be told only once their definition is loaded.
    EXPECT_THAT(decks.CardsList(), ElementsAre("imp", "elf", "token"));
    const DeckOptions empty{Deck()};
    const CardList cards = decks.LoadDeck(0, state, &empty);
    EXPECT_EQ(cards.size(), 30u);
    // Thirty cards without powers need the ids 0 to 29, so a counter above 30 shows that more were
    // loaded than kept.
    EXPECT_GT(state.PeekNextCardId(), 30) << "tokens are drawn too, and dropped";
    for (const GameCard& card : cards) EXPECT_EQ(card.Name(), "Plain");

    // A starting hand alone is enough to count as a deck: no random cards are dealt, and the imp
    // is missing from the empty list.
    const DeckOptions handOnly{Deck(), {{"imp"}}};
    EXPECT_EQ(messageOf([&] { decks.LoadDeck(0, state, &handOnly); }),
              "[DeckOptions] [GetCardById] Error! Cannot get card by id 'imp'");

    const DeckOptions options{Deck({{"imp", "foil", 2}})};
    // No options at all are treated like an empty deck.
    EXPECT_EQ(DeckRepository::LoadDeck(1, nullptr, loader_).size(), 30u);
    const std::vector<CardData> shown = DeckRepository::LoadDeck(1, &options, loader_);
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(shown[0].OwnerId, 1);
    EXPECT_EQ(shown[0].Variant, "foil");
}

TEST_F(CardLibraryTest, ScriptedEncountersStackTheirDeck) {
    for (const std::string id : {"a", "b", "c"})
        cards_.Defined(id, "<Champion Name='" + id + "'><Properties/></Champion>");
    GameState state = NewState();
    DeckOptions all{Deck({{"a", "regular", 1}, {"b", "regular", 1}, {"c", "regular", 1}})};
    // Shuffling is turned off here so that the cards are loaded in a known order.
    all.Shuffle = false;
    const CardList loaded = DeckRepository(*database_, state).LoadDeck(0, state, &all);
    const std::vector<GameCard> deck(loaded.begin(), loaded.end());
    const auto names = [](const std::vector<GameCard>& cards) {
        std::string text;
        for (const GameCard& card : cards) text += card.StringId();
        return text;
    };
    DeckOptionsLegacy options{.DeckStack = {"c", "a"}, .StartHand = {"b"}};
    // Shuffling is on by default in these options, and the stack is then ignored.
    EXPECT_EQ(names(options.StackDeck(deck)), names(deck));
    options.Shuffle = false;
    // The stack of c and a comes out as a, c because the end is dealt first. The card b is not in
    // the stack and is left out.
    EXPECT_EQ(names(options.StackDeck(deck)), "ac");
    // The hand card b goes to the end, where it is dealt first, and the other cards stay in the
    // deck before it.
    EXPECT_EQ(names(options.PrepareHand(deck)), "cab");
    // No card d was loaded, so the hand cannot be filled.
    options.StartHand = {"d"};
    EXPECT_THROW(options.PrepareHand(deck), zub::InvalidOperationError);
}

} // namespace
