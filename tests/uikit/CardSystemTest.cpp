/*
 * Checks how a table of card zones gives input to its cards: modes form a stack, changes to it
 * wait their turn in the animation queue, and a mode fills the triggers of cards by the name of
 * their zone. The fixture builds the scene from markup, puts two cards in Hand and one in Row, and
 * hands out modes that leave + and - in the notes. Notes() gives what was noted since it was last
 * called, so the order of calls in a test matters. The last two tests add scenes of their own for
 * activers and copied templates.
 */
#include "CardFixture.h"
#include "foundation/Errors.h"
#include "platform/core/scene/ComponentFactory.h"
#include "uikit/cards/GameObjectActiver.h"
#include "uikit/cards/PrefabManager.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputAssignment.h"
#include "uikit/cards/ZubInputMode.h"
#include "uikit/input/FlexEventTrigger.h"

using namespace platform;
using namespace quelt;

namespace {

// Play has a handler for Hand alone, while Watch has a default for zones it does not name, so the
// card in Row tells the two apart. Hint is on the list of Play's activer and shows whether that
// mode is on top.
const char* const table = R"(
    <Object name="Table">
        <ZubCardSystem/>
        <Object name="Hand"><FixedScroller/><Object name="A"/><Object name="B" position="1,0,0"/></Object>
        <Object name="Row"><FixedScroller/><Object name="A"/></Object>
    </Object>
    <Object name="Play">
        <ZubInputMode/><GameObjectActiver list="#Hint"/>
        <Object name="Hand"><ZubInputAssignment flexEvents="#Click"/></Object>
        <Object name="Click"><ZubSleepAnim/></Object>
    </Object>
    <Object name="Watch"><ZubInputMode defaultAssignment="#Zoom"/>
        <Object name="Zoom"><ZubInputAssignment flexEvents="#Zoom"/></Object>
    </Object>
    <Object name="Hint"/>)";

class CardSystemTest : public CardFixture {
protected:
    CardSystemTest() : CardFixture(table) {
        // Handlers() reads the trigger without asking whether there is one, so a card without it
        // would break the tests that count.
        for (const Card& card : HandCards) card->Add<FlexEventTrigger>();
        RowCard->Add<FlexEventTrigger>();
        Zone("Hand").ResetElements(HandCards);
        Zone("Row").ResetElements({RowCard});
    }
    // A mode that notes what is done to it.
    InputModeFunction Mode(std::string name) {
        // The inner function is the way back and runs when the mode loses the top. Both hold a
        // copy of the name, since they are called after Mode() has returned.
        return [this, name] {
            Noted.push_back("+" + name);
            return [this, name] { Noted.push_back("-" + name); };
        };
    }
    static std::size_t Handlers(Card card) { return card->Get<FlexEventTrigger>()->triggers.size(); }

    ZubCardSystem& System = *At("Table").Get<ZubCardSystem>();
    Cards HandCards = MakeCards(2);
    Card RowCard = Object::Make("r");
};

} // namespace

TEST_F(CardSystemTest, KnowsItsZonesByName) {
    EXPECT_EQ(System.GetScroller("Hand"), &Zone("Hand"));
    System.SetScroller("Hand", Zone("Row"));
    EXPECT_EQ(System.GetScroller("Hand"), &Zone("Row"));
    EXPECT_FALSE(System.GetScroller("Grave"));
    EXPECT_TRUE(HasLogged("[ZubCardSystem][GetScroller] scroller 'Grave' not found"));

    // Hand now answers to no name, yet its remaining card is still visited, and the card of Row
    // comes once although two names lead there.
    Zone("Hand").RemoveElementAt(0);
    std::string names;
    System.EachCard([&](Card card) { names += card->Name(); });
    EXPECT_EQ(names, "1r");
    System.DestroyCards();
    EXPECT_TRUE(System.AllGameObjects().empty());
}

TEST_F(CardSystemTest, OnlyTheTopInputModeIsActive) {
    System.PushInputMode(Mode("a"), "a");
    System.PushInputMode(Mode("b"), "b");
    System.PushInputMode(Mode("c"), "c");
    EXPECT_EQ(Notes(), "+a -a +b -b +c");
    System.PopInputMode();
    EXPECT_EQ(Notes(), "-c +b");
    // A refresh enters the top mode again without leaving it. Given a new function, it puts that
    // in place of b, so +B comes with no -b before it.
    System.RefreshInputMode();
    EXPECT_EQ(Notes(), "+b");
    System.RefreshInputMode(Mode("B"));
    System.PushInputMode(Mode("c"), "c");
    System.PopInputMode();
    EXPECT_EQ(Notes(), "+B -B +c -c +B");
    // Setting a mode takes the others off one by one, so a comes up for a moment before d. Then d
    // stands alone, and the next pop notes -d with no +a.
    System.SetInputMode(Mode("d"), "d");
    EXPECT_EQ(Notes(), "-B +a -a +d");
    EXPECT_EQ(System.InputManager().PeekName(), "d");
    System.PopInputMode();
    EXPECT_EQ(Notes(), "-d");
    EXPECT_FALSE(HasLogged("animation failed to start"));
    System.PopInputMode();
    EXPECT_TRUE(HasLogged("animation failed to start"));
}

TEST_F(CardSystemTest, WhoClicksTwiceEntersAModeOnceAndLeavesOnlyThatOne) {
    const Handle<ZubInputMode> play = At("Play").Get<ZubInputMode>(), watch = At("Watch").Get<ZubInputMode>();
    play->PushInputMode();
    // The move keeps the queue busy, so both clicks come before the first push has run. The second
    // push and the second pop must count for nothing, or Play would be popped too.
    Queue->Add(Lasting("move", 2));
    for (int i = 0; i < 2; ++i) watch->PushInputMode();
    for (int i = 0; i < 2; ++i) watch->PopInputMode();
    FramesToIdle();
    EXPECT_EQ(System.InputManager().PeekName(), "Play");
    EXPECT_FALSE(HasLogged("animation failed to start"));
}

TEST_F(CardSystemTest, InputOpensWhenAllBeforeHasBeenSeen) {
    Queue->Add(Lasting("move", 2));
    System.PushInputMode(Mode("a"), "a");
    EXPECT_EQ(Notes(), "move.start move.tick");
    Frame();
    EXPECT_EQ(Notes(), "move.tick move.end +a");
}

TEST_F(CardSystemTest, ModesGiveCardsTheHandlersOfTheirZone) {
    Frame();
    EXPECT_FALSE(Loop.Scenes().FindObject("Hint"));
    // Three stale triggers show that entering a mode clears a zone it has no handler for: Play
    // leaves the card in Row with none.
    RowCard->Get<FlexEventTrigger>()->triggers.resize(3);
    At("Play").Get<ZubInputMode>()->PushInputMode();
    EXPECT_EQ(Handlers(HandCards[0]), 1u);
    EXPECT_EQ(Handlers(RowCard), 0u);
    EXPECT_TRUE(Loop.Scenes().FindObject("Hint"));

    System.PushInputMode(At("Watch").Get<ZubInputMode>());
    EXPECT_EQ(Handlers(RowCard), 1u);
    EXPECT_FALSE(Loop.Scenes().FindObject("Hint"));
    System.PopInputMode();
    EXPECT_EQ(Handlers(RowCard), 0u);

    // The function stands in for the zone names. No assignment is called Nowhere, so the default
    // of Watch applies.
    At("Watch").Get<ZubInputMode>()->ActivateFor(System, [](Card) { return "Nowhere"; });
    EXPECT_EQ(Handlers(RowCard), 1u);
    EXPECT_THROW(At("Watch").Get<ZubInputMode>()->Apply(nullptr), zub::ArgumentError);
}

TEST_F(CardSystemTest, ActiversFollowTheirCondition) {
    AddScene(R"(<Object name="Activer">
        <GameObjectActiver DeactivateOnWake="false">
            <conditionalItems condition="win" stopOnActivate="true" objects="#Win"/>
            <conditionalItems condition="lose" isTrue="false" objects="#Smile"/>
        </GameObjectActiver>
        <Object name="Win"/><Object name="Smile"/></Object>)");
    Object& object = At("Activer");
    GameObjectActiver& activer = *object.Get<GameObjectActiver>();
    auto shown = [&] {
        return std::string(object.Child("Win")->IsActive() ? "win " : "") +
               (object.Child("Smile")->IsActive() ? "smile" : "");
    };
    // Both objects start visible, as DeactivateOnWake is false. The first toggle hides them
    // whatever the conditions say.
    activer.Toggle();
    EXPECT_EQ(shown(), "");
    EXPECT_FALSE(activer.IsListActive());
    // Now the conditions count, and neither has been set: Win waits for true and stays hidden,
    // Smile waits for false and is shown.
    activer.Toggle();
    EXPECT_EQ(shown(), "smile");
    activer.ActivateCondition("lose", true);
    EXPECT_EQ(shown(), "");
    activer.ActivateCondition("win", true);
    EXPECT_EQ(shown(), "win ");
}

TEST_F(CardSystemTest, TemplatesAreCopiedAtTheirTarget) {
    AddScene(R"(<Object name="Spark" position="1,1,0"/>
        <Object name="Target" position="5,0,0" scale="2,2,2"/>
        <Object name="Manager"><PrefabManager prefab="#Spark" target="#Target" Offset="0,1,0" Scale="1,3,1"/></Object>)");
    PrefabManager& manager = *At("Manager").Get<PrefabManager>();
    Handle<Object> copy = manager.Instantiate();
    EXPECT_EQ(manager.Instantiate(), copy);
    EXPECT_EQ(copy->Parent(), &At("Target"));
    // The offset is added to the target's place unscaled, 0 + 1 = 1, and the template's own
    // position is dropped. The scales are multiplied: 2,2,2 by 1,3,1 gives 2,6,2.
    EXPECT_EQ(copy->Place().Position(), Vector3(5, 1, 0));
    EXPECT_EQ(copy->Place().LocalScale(), Vector3(2, 6, 2));
    manager.CreateNewPrefab();
    manager.CreateNewPrefab();
    EXPECT_EQ(At("Target").ChildCount(), 3);
    manager.Destroy();
    EXPECT_EQ(At("Target").ChildCount(), 2);
}
