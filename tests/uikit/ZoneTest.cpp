/*
 * Checks how card zones place, scroll, add, remove and exchange cards, with two zones in a scene
 * built from a text table. The tests fill a zone, call it or ScrollerExtensions, and compare
 * strings that name the cards, their positions and the events noted so far. Some effects come at
 * once and others wait in the animation queue, so checks before and after FramesToIdle() tell the
 * two apart. Notes() hands out what was noted since its last call, so a bare Notes() drops what
 * earlier steps left.
 */
#include "CardFixture.h"
#include "foundation/Errors.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/TransformAnim.h"
#include "uikit/cards/ScrollerBehaviour.h"
#include "uikit/cards/ScrollerExtensions.h"
#include "uikit/cards/ScrollerItem.h"
#include "uikit/input/FlexEventTrigger.h"

using namespace platform;
using namespace quelt;

namespace {

// Three slots between x 0 and 2 stand 1 apart, and cards past the window go on by the offsets, so
// the fifth card stands at 4. Grid lies at y 5, which tells its places from Row's. Both zones name
// the same two buttons.
const char* const table = R"(
            <Object name="Row">
                <StackScroller startLoc="#Start" endLoc="#End" numLocs="3" offset1="-1,0,0" offset2="1,0,0"
                    upScrollButon="#Up" downScrollButton="#Down" scrollTime="0.4"/>
                <Object name="Start"/><Object name="End" position="2,0,0"/>
            </Object>
            <Object name="Grid">
                <StackScrollerV2 startLoc="#Start" endLoc="#End" maxLocs="3" startOffset="-1,0,0" endOffset="1,0,0"
                    upScrollButon="#Up" downScrollButton="#Down"/>
                <Object name="Start" position="0,5,0"/><Object name="End" position="2,5,0"/>
            </Object>
            <Object name="Up"/><Object name="Down"/>)";

class ZoneTest : public CardFixture {
protected:
    ZoneTest() : CardFixture(table) {
        // Both zones note the same word, so the notes alone do not say which one was refreshed.
        Row.PostRefreshEvent.Add(Note("refreshed"));
        Grid.PostRefreshEvent.Add(Note("refreshed"));
    }
    // Touchable() reads the trigger of each card without a check, so the cards it looks at get one
    // here.
    Cards MakeTouchable(int count) {
        Cards cards = MakeCards(count);
        for (const Card& card : cards) {
            card->Add<FlexEventTrigger>();
            card->Add<ScrollerItem>();
        }
        return cards;
    }
    // One digit per card in list order: 11100 means that the first three of five react to input.
    static std::string Touchable(ZubBaseScroller& zone) {
        std::string all;
        for (const Card& card : zone.elements())
            all += card->Get<FlexEventTrigger>()->eventsEnabled ? "1" : "0";
        return all;
    }
    // A button counts as shown when the scene finds it by name. The space after "up" belongs to
    // the result even when Down is hidden.
    std::string Buttons() { return std::string(At2("Up") ? "up " : "") + (At2("Down") ? "down" : ""); }

    // Bound once the base class has built the table and before the constructor's body adds the
    // listeners.
    ZubBaseScroller& Row = Zone("Row");
    ZubBaseScroller& Grid = Zone("Grid");

private:
    bool At2(std::string_view name) { return bool(Loop.Scenes().FindObject(name)); }
};

} // namespace

TEST_F(ZoneTest, ResetPlacesCardsAtOnce) {
    Cards cards = MakeTouchable(5);
    Row.ResetElements(cards);
    EXPECT_EQ(Notes(), "refreshed");
    EXPECT_EQ(Places(Row), "0:0,0 1:1,0 2:2,0 3:3,0 4:4,0");
    EXPECT_EQ(Touchable(Row), "11100");
    // Cards 3 and 4 lie past the window. Row shows Up for that, Grid shows Down in the same
    // position.
    EXPECT_EQ(Buttons(), "up ");
    EXPECT_EQ(cards[4]->Parent(), &Row.Owner());
    EXPECT_EQ(cards[4]->Get<ScrollerItem>()->GetIndexForScroller("Row"), 4);
    EXPECT_EQ(cards[4]->Get<ScrollerItem>()->GetIndexForScroller("Grid"), -1);
    EXPECT_TRUE(cards[0]->Get<ScrollerItem>()->IsVisible());
    EXPECT_FALSE(cards[4]->Get<ScrollerItem>()->IsVisible());
}

TEST_F(ZoneTest, ScrollingQueuesTheMovesAndTellsAtOnce) {
    Row.ResetElements(MakeTouchable(5));
    Notes();
    Row.ScrollBy(1);
    EXPECT_EQ(Notes(), "refreshed");
    // The event and the touchable cards change within the call; the movement takes the 0.4 s of
    // scrollTime, here four frames.
    EXPECT_EQ(Touchable(Row), "01110");
    EXPECT_EQ(Buttons(), "up down");
    EXPECT_EQ(FramesToIdle(), 4);
    EXPECT_EQ(Places(Row), "0:-1,0 1:0,0 2:1,0 3:2,0 4:3,0");
    // Five cards in three slots let scrollLoc run from 0 to 2. From 1, a step of 2 would reach 3
    // and one of -2 would reach -1: both are refused whole, not cut short.
    for (int refused : {0, 2, -2}) Row.ScrollBy(refused);
    EXPECT_FALSE(Queue->IsAnimating());
    EXPECT_EQ(Notes(), "");
    Row.ScrollBy(1);
    FramesToIdle();
    // Four cards leave 4 - 3 = 1 as the last scrollLoc, so it falls from 2 at once. The cards
    // still stand as for 2, since no frame has run.
    Row.RemoveElementAt(4);
    EXPECT_EQ(Row.scrollLoc, 1);
    EXPECT_EQ(Places(Row), "0:-2,0 1:-1,0 2:0,0 3:1,0");
}

TEST_F(ZoneTest, ASafeScrollTakesWhatIsThereWhenItsTurnComes) {
    Row.ResetElements(MakeTouchable(5));
    // Keeps the queue busy, so that the safe scroll has to wait.
    Queue->Add(Lasting("first", 2));
    Row.SafeScrollBy(9);
    EXPECT_EQ(Row.scrollLoc, 0);
    Notes();
    FramesToIdle();
    // Where ScrollBy() would refuse 9, the safe scroll cuts it to the room there is: 5 - 3 = 2.
    EXPECT_EQ(Row.scrollLoc, 2);
    EXPECT_EQ(Places(Row), "0:-2,0 1:-1,0 2:0,0 3:1,0 4:2,0");
    EXPECT_EQ(Notes(), "first.tick first.end refreshed");
}

TEST_F(ZoneTest, ElementsEnterWhereAsked) {
    Cards cards = MakeCards(4);
    Row.AddElement(cards[0]);
    // The index is the place in the list after entering: 0 becomes 10, then 102, then 1302.
    Row.AddElement(cards[1], 0);
    Row.AddElement(cards[2], 2);
    Row.AddElement(cards[3], 1);
    EXPECT_EQ(Names(Row), "1302");
    EXPECT_EQ(Notes(), "refreshed refreshed refreshed refreshed");
    EXPECT_THROW(Row.AddElement(nullptr), zub::ArgumentError);
    Row.RemoveElement(cards[3]);
    // Removing a card that has already left changes nothing.
    Row.RemoveElement(cards[3]);
    EXPECT_EQ(Names(Row), "102");
}

TEST_F(ZoneTest, ACardThatGoesAwayDoesNotHoldUpARefresh) {
    Cards cards = MakeCards(3);
    Queue->Add(Lasting("first", 2));
    Row.RefreshElements(cards);
    // The refresh still waits behind the first animation. The lost card keeps its entry, shown as
    // "-", so the others do not close the gap.
    cards[0]->Destroy();
    FramesToIdle();
    EXPECT_EQ(Places(Row), "- 1:1,0 2:2,0");
    EXPECT_EQ(cards[1]->Parent(), &Row.Owner());
    EXPECT_EQ(Errors, std::vector<std::string>());
}

TEST_F(ZoneTest, CardsPlayWhatTheZoneHasForThoseInView) {
    AddScene(R"(<Object name="In"><ZubTranslateAnim duration="0.1" translateBy="0,0,7"/></Object>)");
    Row.ScrollInAnim = At("In").Get<ZubAnim>();
    Cards cards = MakeCards(5);
    Row.RefreshElements(cards);
    // The target left at the end is card 2, the last of the three in view, not card 4.
    EXPECT_EQ(Row.ScrollInAnim->GetTargetParameter(), cards[2]);
    FramesToIdle();
    EXPECT_EQ(Places(Row), "0:0,0 1:1,0 2:2,0 3:3,0 4:4,0");
}

TEST_F(ZoneTest, ExtensionsChangeTheListAtOnceAndMoveLater) {
    ScrollerExtensions::InitializeElements(Grid, MakeTouchable(5));
    EXPECT_EQ(Places(Grid), "0:0,5 1:1,5 2:2,5 3:3,5 4:4,5");
    EXPECT_EQ(Touchable(Grid), "11100");
    EXPECT_EQ(Buttons(), "down");

    AnimPtr scroll = ScrollerExtensions::Scroll(Grid, 2, 0.5f);
    // Scroll() has already changed scrollLoc, but the cards stay until the caller queues the
    // animation it returned.
    EXPECT_EQ(Grid.scrollLoc, 2);
    EXPECT_EQ(Places(Grid), "0:0,5 1:1,5 2:2,5 3:3,5 4:4,5");
    EXPECT_EQ(Notes(), "");
    Queue->Add(scroll);
    EXPECT_EQ(FramesToIdle(), 5);
    EXPECT_EQ(Places(Grid), "0:-2,5 1:-1,5 2:0,5 3:1,5 4:2,5");
    EXPECT_EQ(Touchable(Grid), "00111");
    EXPECT_EQ(Buttons(), "up ");
    EXPECT_EQ(Notes(), "refreshed");

    // From 2 there is no room for one more, and queuing the result leaves the queue idle.
    Queue->Add(ScrollerExtensions::Scroll(Grid, 1, 0.5f));
    EXPECT_FALSE(Queue->IsAnimating());
    // Without a position it is kept as far as possible, and nobody is told.
    Queue->Add(
        ScrollerExtensions::Refresh(Grid, 0.1f, Cards(Grid.elements().begin(), Grid.elements().begin() + 4)));
    FramesToIdle();
    // Four cards allow 1 at most, so scrollLoc goes from 2 to 1 and card 0 stands at -1.
    EXPECT_EQ(Places(Grid), "0:-1,5 1:0,5 2:1,5 3:2,5");
    EXPECT_EQ(Notes(), "");
}

TEST_F(ZoneTest, NewCardsComeWithTheCallersAnimation) {
    ScrollerExtensions::InitializeElements(Grid, MakeCards(2));
    Card card = Object::Make("new");
    auto enter = [](Card entering, const TransformStruct& slot) -> AnimPtr {
        return std::make_shared<TransformAnim>(entering, slot, 0.2f);
    };
    Queue->Add(ScrollerExtensions::AddWithAnimation(Grid, 0.5f, {card}, enter));
    // The card is not in the list yet; it joins while the queued animation plays.
    EXPECT_EQ(Names(Grid), "01");
    FramesToIdle();
    EXPECT_EQ(Places(Grid), "0:0,5 1:1,5 new:2,5");
}

TEST_F(ZoneTest, CardsChangeZonesTogetherOrOneByOne) {
    AddScene(R"(<Object name="Other"><SqueezeScrollerV2 startLoc="#Start" endLoc="#End"/>
        <Object name="Start"/><Object name="End" position="1,0,0"/></Object>)");
    ZubBaseScroller& other = Zone("Other");
    Cards cards = MakeCards(4);
    ScrollerExtensions::InitializeElements(Grid, cards);
    Queue->Add(ScrollerExtensions::Move(Grid, other, {cards[1], cards[0]}, 0.3f));
    // Both lists have changed before a frame runs, and the cards arrive in the order asked for, 1
    // before 0.
    EXPECT_EQ(Names(Grid) + " " + Names(other), "23 10");
    FramesToIdle();
    EXPECT_EQ(Places(other), "1:0,0 0:1,0");

    auto generate = [this](Card card) { return Lasting(card->Name(), 2); };
    Queue->Add(
        ScrollerExtensions::MoveWithAnimation(other, Grid, {cards[0], cards[1]}, generate, 0.3f, 0.1f));
    // The cards go one at a time: 0 has left, while 1 starts only after 0 has ended and Grid was
    // refreshed.
    EXPECT_EQ(Names(other), "1");
    Notes();
    Frame();
    EXPECT_EQ(Notes(), "0.tick 0.end");
    EXPECT_EQ(Names(Grid), "230");
    Frames(2);
    EXPECT_EQ(Notes(), "refreshed 1.start 1.tick");
    FramesToIdle();
    // Four cards in three slots: Grid stands at scrollLoc 1, with the newest card in the last
    // slot.
    EXPECT_EQ(Places(Grid), "2:-1,5 3:0,5 0:1,5 1:2,5");
    EXPECT_THROW(ScrollerExtensions::MoveWithAnimation(other, Grid, {}, generate, 0.3f, 0.1f), zub::Error);
}

TEST_F(ZoneTest, ABehaviourScrollsBetweenItsOwnAnimations) {
    ScrollerExtensions::InitializeElements(Grid, MakeCards(5));
    Handle<ScrollerBehaviour> behaviour = Root->Add<ScrollerBehaviour>();
    behaviour->animController = Queue;
    behaviour->animTime = 0.2f;
    behaviour->PreScrollAnimation = Animations::Action(Note("before"));
    behaviour->PostScrollAnimation = Animations::Action(Note("after"));
    // Three calls without a frame between them play one after the other: 0 + 1 + 1 - 1 = 1, each
    // with its own "before" and "after".
    behaviour->ScrollPlusOne(Grid);
    behaviour->ScrollPlusOne(Grid);
    behaviour->ScrollMinusOne(Grid);
    FramesToIdle();
    EXPECT_EQ(Grid.scrollLoc, 1);
    EXPECT_EQ(Notes(), "before refreshed after before refreshed after before refreshed after");
}
