/*
 * Reads small encounter definitions and checks the decks, data and moves that come from them. A
 * definition goes through read into a CardScriptController; a QueltAi on top of it looks at the
 * game context and returns its next move, which the tests compare without carrying it out. The
 * move helper builds a new controller and player for each call, so no script progress carries
 * over. Only the last test keeps one player through several moves, because there the completed
 * tests are what matters.
 */
#include "engine/encounters/QueltAi.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "support/HandMadeGame.h"
#include "support/TinyCards.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;
using ::testing::IsEmpty;
using enum GamePhaseEnum;

namespace {

// The text store is filled under the paths that the controller is expected to ask for, built from
// the folder and name given to it. The default seed is fixed, so random picks in a definition
// repeat from run to run.
std::shared_ptr<CardScriptController> read(const std::string& definition, int seed = 1) {
    zub::LogConsole::PrintFrom(zub::LogLevel::Error); // the scripted player tells a lot
    auto texts = std::make_shared<TinyCards>();
    texts->Text("Encounters/test", "<Encounter>" + definition + "</Encounter>");
    texts->Text("refs", "<Refs/>");
    texts->Text("EncountersScripts/wolves_script", "howl()");
    zub::ZubRandom random(seed);
    return std::make_shared<CardScriptController>("test", "Encounters", random, texts);
}

// One scripted side with the deck lines and phases put in as they are, so a test can also pass
// broken ones.
std::string side(const std::string& phases, const std::string& deck = "") {
    return "<AI Name='Wolf' health='12'><Deck>" + deck + "</Deck><TurnPhases>" + phases +
           "</TurnPhases></AI>";
}

// Gives the stacked deck as one comma-separated text, in which cards added later normally stand
// further left.
std::string stack(const std::string& deck) {
    return read(side("", deck))->AI().StackDeck.Cards;
}

// Joins names and counts without separators, so an item x with count 2 becomes "x2".
std::string order(const DeckOptions& options) {
    std::string names;
    for (const DeckItem& item : options.Source().Items) names += item.Name + std::to_string(item.Count);
    return names;
}

// What the player of this script does now.
GameMovePtr move(HandMadeGame& game, const std::string& phases) {
    // The controller is new on each call, but the game is shared: random numbers drawn by the
    // script do advance its seed.
    return QueltAi(read(side(phases))).NextMove(game.Context);
}

// The member pointer lets one helper read attackers and blockers. A move of another kind, such as
// a pass, gives an empty list, so an empty result does not tell a pass from a declaration without
// cards.
template <class Move>
std::vector<int> declared(const GameMovePtr& move, std::vector<int> Move::*ids) {
    const auto* declaration = dynamic_cast<const Move*>(move.get());
    return declaration ? declaration->*ids : std::vector<int>{};
}

std::vector<int> attackers(HandMadeGame& game, const std::string& attributes) {
    // The phase is in lower case here and in mixed case elsewhere; both have to match.
    return declared(move(game, "<Phase Id='cur_mainphase'><DeclareAttackers " + attributes + "/></Phase>"),
                    &DeclareAttackersMove::Attackers);
}

// The id lists two phases, so the entry must apply in any phase of the list and not just in the
// first.
std::vector<int> blockers(HandMadeGame& game, const std::string& attributes) {
    return declared(
        move(game, "<Phase Id='Opp_EndPhase, Block'><DeclareBlockers " + attributes + "/></Phase>"),
        &DeclareBlockersMove::Blockers);
}

// Both assertions look at the same fact but expect opposite results. When the test runs after an
// action, the first passes and the second fails, so a finished test need not be a passed one.
const std::string test = "<Test Description='is it so'><Conditions><IfActionTaken/></Conditions>"
                         "<Assert Name='taken'><ActionTaken/></Assert>"
                         "<Assert Name='not taken' Type='false'><ActionTaken/></Assert></Test>";

} // namespace

// Each line goes on top of what is there: x and then two y give "y,y,x", unless Insert sends the
// card to the bottom. In the nested case one round puts two z on x, "z,z,x", and the outer Repeat
// does this twice. Blanks around names and values are dropped, and an unknown element adds
// nothing.
TEST(Encounter, DecksAreStackedAsTheirLinesSay) {
    const std::string x = "<Card Name=' x '/>", y = "<Card Name='y' Quantity='2'/>";
    EXPECT_EQ(stack(x + y), "y,y,x");
    EXPECT_EQ(stack(x + "<Card Name='y' Insert=' Bottom'/>"), "x,y");
    EXPECT_EQ(stack("<Repeat Count='2'>" + x + "<Repeat Count='2'><Card Name='z'/></Repeat></Repeat>"),
              "z,z,x,z,z,x");
    EXPECT_EQ(stack("<Repeat Count='0'>" + x + "</Repeat><Unknown/>"), "");
    // The choice falls on a whole line, so the two y come together or not at all.
    EXPECT_THAT(stack("<Choice>" + x + y + "</Choice>"), ::testing::AnyOf("x", "y,y"));
    EXPECT_THAT(stack("<Card Name='a,b' Quantity='3'/>"), ::testing::MatchesRegex("[ab],[ab],[ab]"));
}

// An ordinary deck merges equal cards into one item, giving "y1x2" for x, y, x. A stacked deck
// must keep every card in its place: it stays unmerged and is not shuffled.
TEST(Encounter, BothSidesGetTheirDecks) {
    const std::string deck = "<Card Name='x'/><Card Name='y'/><Card Name='x'/>";
    const auto encounter = read("<Player Name='Ann' GoesFirst='TRUE'><Deck>" + deck + "</Deck></Player>" +
                                "<AI><Deck>" + deck + "</Deck><StackDeck Cards='a, b' Repeat='2'/>" +
                                "<StartHand><Card Name='b' Quantity='2'/></StartHand><TurnPhases/></AI>");
    EXPECT_TRUE(encounter->Player()->GoesFirst);
    EXPECT_EQ(order(encounter->Player()->Deck()), "y1x2");
    // Asked twice on purpose: building the options must not add to the counts.
    EXPECT_EQ(order(encounter->Player()->Deck()), "y1x2");
    const DeckOptions options = encounter->AI().Deck();
    EXPECT_EQ(order(options), "b1a1b1a1");
    EXPECT_EQ(options.Hand.size(), 2u);
    EXPECT_FALSE(options.Shuffle);
}

TEST(Encounter, ADefinitionIsReadWholeOrNotAtAll) {
    const auto encounter = read("<Name> The Den </Name><Rules><A>one</A><B>two</B></Rules>"
                                "<Script>wolves</Script>" +
                                side(""));
    const CardScriptData& data = encounter->CardScriptData();
    EXPECT_EQ(data.Name, "The Den");
    EXPECT_THAT(data.Rules, ElementsAre("one", "two"));
    EXPECT_EQ(data.Script, "howl()");
    EXPECT_EQ(encounter->AI().Health, 12);
    EXPECT_FALSE(encounter->Player());

    // In turn: no phases, no deck for either side, a script without a text, an element that is not
    // closed, and health that is not a number.
    for (const std::string broken :
         {"<AI><Deck/></AI>", "<AI><TurnPhases/></AI>", "<Player/>", "<Script>missing</Script>", "<Name>",
          "<AI Health='many'><Deck/><TurnPhases/></AI>"})
        EXPECT_THROW(read(broken), zub::Error) << broken;
    // A phase needs a known id and known contents. This is stricter than a deck, where an unknown
    // element is passed over.
    for (const std::string broken : {"<Phase/>", "<Phase Id='Noon'/>", "<Phase Id='Block'><Dance/></Phase>"})
        EXPECT_THROW(read(side(broken)), zub::Error) << broken;
    // A choice with nothing to choose, a Repeat without its count, and an Insert value that is not
    // known.
    for (const std::string broken :
         {"<Choice/>", "<Repeat><Card Name='x'/></Repeat>", "<Card Name='x' Insert='random'/>"})
        EXPECT_THROW(stack(broken), zub::Error) << broken;
}

// The script names a card that cannot be paid first, costing 1 with no gold, and must go on to the
// next instruction. Two cards bear that name, so the game's random numbers decide between them.
TEST(Encounter, TheScriptSaysWhichCardIsPlayed) {
    HandMadeGame game;
    const CardDefinition wolf = game.Champion(1, 1);
    const int first = game.Add(wolf, 0, CardLocation::Hand), second = game.Add(wolf, 0, CardLocation::Hand);
    CardDefinition dear = game.Champion(9, 9);
    dear.GoldCost = 1;
    game.State().EditPlayer(0).Gold = 0;
    game.Add(dear, 0, CardLocation::Hand);
    // Drops the first nine characters of the name; the script below puts "champion_" in front of
    // the rest to form the card's id.
    const std::string name = game.Card(first).StringId(), unpaid = dear.Name.substr(9);

    // A copy of the generator repeats the draws without touching the game: one for each of the two
    // cards, of which the higher wins. Equal seeds afterwards show that the script drew just as
    // often.
    zub::ZubRandom twin = game.State().Random;
    const GameMovePtr played = move(game, "<P Id='Cur_MainPhase'><PlayCard CardName='champion_" + unpaid +
                                              "'/><PlayCard CardName='" + name + "'/></P>");
    const auto* card = dynamic_cast<const PlayCardMove*>(played.get());
    ASSERT_TRUE(card);
    EXPECT_EQ(card->CardId, twin.NextInt() > twin.NextInt() ? first : second);
    EXPECT_EQ(game.State().Random.Seed, twin.Seed);
    EXPECT_STREQ(move(game, "<P Id='Block'><PlayCard CardName='" + name + "'/></P>")->Kind(), "PassMove");
}

// Both cards have "howl" at index 0 and 2. The expected power is the last one on the last card,
// and as ids run on from FirstPowerId in the order of the abilities, that is the first id plus 2.
TEST(Encounter, OfSeveralPowersThatFitTheLastIsUsed) {
    HandMadeGame game;
    CardDefinition howler = game.Champion(1, 1);
    for (const char* id : {"howl", "sleep", "howl"}) {
        const auto power = std::make_shared<Power>();
        power->StringId = id;
        power->Effect = std::make_shared<TestEffect>([](GameContext&, const EffectContext&) {});
        howler.Abilities.push_back(power);
    }
    game.Add(howler, 0, CardLocation::InPlay);
    const int last = game.Add(howler, 0, CardLocation::InPlay);
    const GameMovePtr used = move(game, "<P Id='Cur_MainPhase'><PlayPower Id='howl'><TargetSelector "
                                        "SelectCards='Current.InPlay'/></PlayPower></P>");
    const auto* power = dynamic_cast<const PlayPowerMove*>(used.get());
    ASSERT_TRUE(power);
    EXPECT_EQ(power->PowerId, game.Card(last).FirstPowerId + 2);
}

// Without a mode one champion attacks. "Largest" adds attackers until their attack reaches the
// highest defense on the other side: against 5, 2 + 2 = 4 falls short and the third makes 7.
// Against 11 all four reach only 10, so none attacks. With no defender one is enough.
TEST(Encounter, AttackersAreAsManyAsTheModeWants) {
    HandMadeGame game;
    const int a = game.AddChampion(0, 2, 1), b = game.AddChampion(0, 2, 1), c = game.AddChampion(0, 3, 1);
    const int d = game.AddChampion(0, 3, 1);
    EXPECT_THAT(attackers(game, ""), ElementsAre(a));
    EXPECT_THAT(attackers(game, "MaxQuatity='3'"), ElementsAre(a, b, c));
    EXPECT_THAT(attackers(game, "CardName='" + game.Card(c).StringId() + "'"), ElementsAre(c));
    EXPECT_THAT(attackers(game, "Mode='Largest'"), ElementsAre(a));
    game.AddChampion(1, 1, 4);
    game.AddChampion(1, 1, 5);
    EXPECT_THAT(attackers(game, "Mode='Largest'"), ElementsAre(a, b, c));
    game.AddChampion(1, 1, 11);
    EXPECT_THAT(attackers(game, "Mode='Largest'"), IsEmpty());
    // The limit is above the number of champions, so all four go.
    EXPECT_THAT(attackers(game, "MaxAttackers='9'"), ElementsAre(a, b, c, d));
}

// The attacker has 4 attack and 3 defense, each blocker 2 and 3. "Largest" needs two blockers, as
// 2 is less than 3 but 2 + 2 is enough. To prevent death one suffices normally, but with
// Breakthrough the blockers' defense must cover the attack: 3 is less than 4, 6 is not.
TEST(Encounter, BlockersAreAsManyAsTheModeWants) {
    for (const bool breaksThrough : {false, true}) {
        HandMadeGame game;
        std::vector<PropertyId> properties;
        if (breaksThrough) properties = {PropertyId::Breakthrough};
        const int attacker = game.AddChampion(0, 4, 3, properties);
        const int a = game.AddChampion(1, 2, 3), b = game.AddChampion(1, 2, 3);
        game.AddChampion(1, 2, 3);
        game.Context.DeclareAttackers({attacker}, false);
        // Passes until blockers can be declared. The limit of five keeps a game that never gets
        // there from looping forever.
        for (int i = 0; i < 5 && game.Phase() != Block; ++i) game.Context.Pass();
        EXPECT_THAT(blockers(game, ""), ElementsAre(a));
        EXPECT_THAT(blockers(game, "Mode='largest'"), ElementsAre(a, b));
        EXPECT_EQ(blockers(game, "Mode='preventDeath'").size(), breaksThrough ? 2u : 1u);
    }
}

TEST(Encounter, PromptsAreAnsweredByTheFirstMatchingPhaseElseSimply) {
    HandMadeGame game;
    const int a = game.AddChampion(1, 1, 1), b = game.AddChampion(1, 1, 5), c = game.AddChampion(1, 1, 3);
    // Puts a prompt straight into the state, with no effect behind it, since only the answer of
    // the script is looked at.
    const auto ask = [&](std::shared_ptr<EffectInfo> prompt) {
        prompt->Id = 7;
        prompt->StringId = "bite";
        game.State().SetResolvingTriggers(EffectQueueEnum::High, 0, {std::move(prompt)});
    };
    auto targeted = std::make_shared<TargetedEffectInfo>();
    targeted->Targets = CardTargets({a, b, c});
    targeted->MinTargets = targeted->MaxTargets = 1;
    ask(targeted);
    const auto target = [&](const std::string& phases) {
        const GameMovePtr answer = move(game, phases);
        // The cast to a reference throws if the move is of another kind, so a wrong move fails the
        // test at this point.
        return dynamic_cast<const ResolveTargetedEffectMove&>(*answer).Targets.at(0).Id;
    };
    const std::string strong =
        "<P Id='Cur_MainPhase'><ResolveEffect Id='bite'><TargetSelector "
        "SelectCards='Opponent.InPlay.OrderBy(Defense:desc).Take(1)'/></ResolveEffect></P>";
    EXPECT_EQ(target(strong), b);
    // The empty phase comes first and matches, so the instruction in the later one is not reached
    // and the first target is taken.
    EXPECT_EQ(target("<P Id='Cur_MainPhase'/>" + strong), a);
    // The phase and the effect match, but the selector finds nothing in the hand, so the answer
    // again falls back to the first target.
    EXPECT_EQ(target("<P Id='Cur_MainPhase'><ResolveEffect Id='bite'><TargetSelector "
                     "SelectCards='Opponent.Hand'/></ResolveEffect></P>"),
              a);

    auto choice = std::make_shared<ChoiceEffectInfo>();
    choice->Choices.resize(3);
    // The prompt itself is called "bite"; "run" is the id of one alternative, so the script can
    // name what it wants to pick.
    choice->Choices[2].StringId = "run";
    ask(choice);
    const auto chosen = [&](const std::string& phases) {
        return dynamic_cast<const ResolveChoiceEffectMove&>(*move(game, phases)).ChoiceIdx;
    };
    EXPECT_EQ(chosen("<P Id='Cur_MainPhase'><ResolveEffect Id='run'/></P>"), 2);
    // The condition does not hold, so the instruction is passed over and the first alternative is
    // picked.
    EXPECT_EQ(chosen("<P Id='Cur_MainPhase'><ResolveEffect Id='run'><IfActionTaken/></ResolveEffect></P>"),
              0);
}

// A test waits until its condition holds, and the game goes on until the tests of both sides are
// complete. The end is reported once, whatever the results were.
TEST(Encounter, EndsWhenAllTestsOfBothSidesHaveRun) {
    HandMadeGame game;
    const auto encounter =
        read(side("<P Id='Cur_MainPhase'>" + test + "</P>") + side("<P Id='Cur_MainPhase'>" + test + "</P>"));
    QueltAi players(encounter);
    int done = 0;
    players.onTestDone = [&] { ++done; };
    // Sets whose turn it is to act and whether an action was taken, then returns the kind of move
    // chosen by the one shared player.
    const auto next = [&](int player, bool actionTaken) {
        game.State().SetInitiativePlayer(player);
        game.State().ActionTaken = actionTaken;
        return std::string(players.NextMove(game.Context)->Kind());
    };
    EXPECT_EQ(next(0, false), "PassMove");
    EXPECT_FALSE(encounter->AI().TurnPhases[0].Tests[0].Completed);
    EXPECT_EQ(next(0, true), "PassMove");
    // Taken between the two sides' tests. The copy must keep the finished result of the first side
    // and stay untouched when the second side's test runs on the original.
    const CardScriptController before = encounter->Clone();
    EXPECT_EQ(next(1, true), "EndGameMove");
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(encounter->IsTestsPassed());
    EXPECT_THAT(players.TestResults(), ElementsAre(std::pair("taken", true), std::pair("not taken", false),
                                                   std::pair("taken", true), std::pair("not taken", false)));
    EXPECT_TRUE(QueltAi(std::make_shared<CardScriptController>(before)).TestResults()[0].second);
    EXPECT_FALSE(QueltAi(std::make_shared<CardScriptController>(before)).TestResults()[2].second);
    // With no tests at all, the encounter counts as passed.
    EXPECT_TRUE(read(side(""))->IsTestsPassed());
}
