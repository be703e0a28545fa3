/*
 * Moves cards between the zones of an XML scene and checks lists, parents and positions on the
 * way. A move takes the card out of its old zone's list, plays the transitions if there are some,
 * then enters it into the new list and slides it to its slot. The tests fill a zone with
 * ResetElements before they queue the animation. At 0.1 seconds a frame, a scrollTime of 0.4 is a
 * slide of four frames.
 */
#include "CardFixture.h"
#include "foundation/Errors.h"
#include "uikit/anim/WaitAnims.h"
#include "uikit/cards/CardSystemHelper.h"
#include "uikit/cards/MoveCardAnim.h"
#include "uikit/cards/StackCardAnim.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubScrollerTransition.h"

using namespace platform;
using namespace quelt;

namespace {

// Deck stacks its cards along z, Hand lays them out along x from 10, and Slots has three fixed
// places at y 5. Draw fits only the way from Deck to Hand and lifts the card by 2 in two frames.
// Any names no zones and comes later, so it is not reached once Draw has ended the search.
const char* const table = R"(<Object name="Table">
            <ZubCardSystem/>
            <Object name="Deck"><PileScroller startLoc="#P" offset="0,0,1" scrollTime="0.4"/><Object name="P"/></Object>
            <Object name="Hand" position="10,0,0">
                <PileScroller startLoc="#P" offset="1,0,0" scrollTime="0.4"/><Object name="P"/></Object>
            <Object name="Slots"><FixedScroller scrollTime="0.4"/>
                <Object position="0,5,0"/><Object position="1,5,0"/><Object position="2,5,0"/></Object>
            <Object name="Draw">
                <ZubScrollerTransition fromScroller="#Deck" toScroller="#Hand" anim="#Up" endTransition="true"/>
                <Object name="Up"><ZubTranslateAnim duration="0.2" translateBy="0,2,0"/></Object>
            </Object>
            <Object name="Any">
                <ZubScrollerTransition anim="#Noise"/>
                <Object name="Noise"><ZubEventAnim/></Object>
            </Object>
        </Object>)";

class CardMoveTest : public CardFixture {
protected:
    // The base constructor has to load the scene, because the references below look up their zones
    // while the members are initialised.
    CardMoveTest() : CardFixture(table) {}
    ZubCardSystem& System() { return *At("Table").Get<ZubCardSystem>(); }

    ZubBaseScroller& Deck = Zone("Deck");
    ZubBaseScroller& Hand = Zone("Hand");
    ZubBaseScroller& Slots = Zone("Slots");
};

} // namespace

TEST_F(CardMoveTest, ACardPlaysItsTransitionThenSlidesToItsSlot) {
    Cards cards = MakeCards(2);
    Deck.ResetElements(cards);
    auto move = std::make_shared<MoveCardAnim>();
    move->AddMove(cards[0], Hand, -1, System());
    Queue->Add(move);
    // It is under way: in no list, but still a child of its old zone.
    EXPECT_EQ(Names(Deck) + Names(Hand), "1");
    EXPECT_EQ(cards[0]->Parent(), &Deck.Owner());
    Frame();
    EXPECT_EQ(TextOf(cards[0]->Place().Position()), "0,1");
    // The gap in the old zone is still open.
    EXPECT_EQ(cards[1]->Place().Position().z, 1);
    Frame();
    EXPECT_EQ(Names(Hand), "0");
    EXPECT_EQ(cards[0]->Parent(), &Hand.Owner());
    EXPECT_EQ(TextOf(cards[0]->Place().Position()), "0,2");
    Frames(2);
    // Halfway from 0,2 to 10,0 after two of four frames. The gap in Deck closes in step with the
    // slide, from 1 to 0.5.
    EXPECT_EQ(TextOf(cards[0]->Place().Position()), "5,1");
    EXPECT_NEAR(cards[1]->Place().Position().z, 0.5f, 1e-4);
    EXPECT_EQ(FramesToIdle(), 2);
    EXPECT_EQ(Places(Hand), "0:10,0");
    EXPECT_EQ(cards[1]->Place().Position().z, 0);
    // The transition that ends the search hides the later one.
    EXPECT_FALSE(HasLogged("Executing EventAnim Noise"));
}

TEST_F(CardMoveTest, CardsLeaveOneByOneAndEachArrivalSteersTheOthersAnew) {
    Cards cards = MakeCards(3);
    Deck.ResetElements(cards);
    auto move = std::make_shared<MoveCardAnim>();
    move->delay = 0.2f;
    // Halves the slide to 0.2 seconds, which is why two frames remain after the last arrival.
    move->timeMultiplier = 0.5f;
    // Without a transition a card enters Hand as soon as it leaves Deck. Index 0 puts each one in
    // front, so the list grows from 0 to 10 to 210.
    for (const Card& card : cards) move->AddMove(card, Hand, 0, AnimPtr());
    Queue->Add(move);
    std::string arrivals = Names(Hand);
    for (int i = 0; i < 4; ++i) {
        Frame();
        arrivals += " " + Names(Hand);
    }
    EXPECT_EQ(arrivals, "0 0 10 10 210");
    EXPECT_EQ(FramesToIdle(), 2);
    EXPECT_EQ(Places(Hand), "2:10,0 1:11,0 0:12,0");
}

TEST_F(CardMoveTest, TransitionsSetTheTimeOfTheLastSlide) {
    Handle<ZubScrollerTransition> draw = At("Draw").Get<ZubScrollerTransition>();
    draw->finalScrollTime = 0.1f;
    Cards cards = MakeCards(1);
    Deck.ResetElements(cards);
    auto move = std::make_shared<MoveCardAnim>();
    // Explicit ones play first, fitting or not; then those of the card system.
    move->AddMove(cards[0], Hand, -1, {At("Any").Get<ZubScrollerTransition>()}, System());
    Queue->Add(move);
    EXPECT_TRUE(HasLogged("Executing EventAnim Noise against 0"));
    // The lift takes two frames, the slide of 0.1 seconds one, and one more passes. With the
    // zone's own 0.4 the slide alone would take four.
    EXPECT_EQ(FramesToIdle(), 4);
}

TEST_F(CardMoveTest, FixedSlotsAreFilledAndLeftEmpty) {
    Cards cards = MakeCards(3);
    Slots.ResetElements(cards);
    auto move = std::make_shared<MoveCardAnim>([&](MoveCardAnim&) {
        // One card leaves the first slot and another of the same zone takes it within one
        // animation. The third slot then stays empty, and the card in the second keeps its place.
        return std::vector{MoveCardAnimItem(cards[0], Hand, -1), MoveCardAnimItem(cards[2], Slots, 0)};
    });
    Queue->Add(move);
    FramesToIdle();
    EXPECT_EQ(Places(Slots), "2:0,5 1:1,5 -");
    EXPECT_EQ(Places(Hand), "0:10,0");
    EXPECT_EQ(System().AllGameObjects().size(), 3u);
}

TEST_F(CardMoveTest, CardsThatGoAwayDoNotHoldUpTheOthers) {
    Cards cards = MakeCards(4);
    Deck.ResetElements(cards);
    Queue->Add(Lasting("first", 2));
    auto move = std::make_shared<MoveCardAnim>();
    move->delay = 0.1f;
    for (const Card& card : cards) move->AddMove(card, Hand, -1, System());
    Queue->Add(move);
    // This one goes while the move still waits behind "first", the next two after it has started.
    cards[0]->Destroy();
    Frames(2);
    cards[1]->Destroy();
    cards[3]->Destroy();
    FramesToIdle();
    EXPECT_EQ(Places(Hand), "2:10,0");
    EXPECT_EQ(Errors, std::vector<std::string>());

    // Those that stay close the gap.
    cards = MakeCards(3);
    Hand.ResetElements(cards);
    move = std::make_shared<MoveCardAnim>();
    move->AddMove(cards[1], Deck, -1, Lasting("far", 5));
    Queue->Add(move);
    Frame();
    // Card 1 is under way and in no list, so it can no longer arrive. Card 2 still has to slide
    // from 12 to 11.
    cards[1]->Destroy();
    FramesToIdle();
    EXPECT_EQ(Places(Hand), "0:10,0 2:11,0");
}

TEST_F(CardMoveTest, WrongMovesAreToldAndDropped) {
    auto move = std::make_shared<MoveCardAnim>();
    EXPECT_THROW(move->AddMove(nullptr, Hand, -1, System()), zub::ArgumentError);
    Queue->Add(move);
    // The refused card was not added, so the animation is empty and over within Add. The same
    // object can be filled and queued again.
    EXPECT_FALSE(Queue->IsAnimating());
    move->AddMove(Object::Make("Lost"), Hand, -1, System());
    Queue->Add(move);
    EXPECT_TRUE(HasLogged("No parent for Lost"));
    EXPECT_FALSE(Queue->IsAnimating());
}

TEST_F(CardMoveTest, AHelperMovesAWholeZone) {
    Deck.ResetElements(MakeCards(3));
    Handle<CardSystemHelper> helper = Root->Add<CardSystemHelper>();
    helper->cardSystem = System();
    // The helper sits on Root because the call is aimed there; its text holds both zone names.
    WiredCall{Root, "MoveCards", "Deck,Slots"}.Run();
    FramesToIdle();
    EXPECT_EQ(Names(Deck) + " " + Places(Slots), " 0:0,5 1:1,5 2:2,5");
    helper->MoveCards("Nowhere", "Deck");
    EXPECT_TRUE(HasLogged("[ZubCardSystem][GetScroller] scroller 'Nowhere' not found"));
    EXPECT_FALSE(Queue->IsAnimating());
}

TEST_F(CardMoveTest, CardsAreStackedUnderOthersAndSpreadAgain) {
    Cards cards = MakeCards(4);
    Hand.ResetElements(cards);
    Queue->Add(std::make_shared<StackCardAnim>(Hand, [&](StackCardAnim& stack) {
        // Null as the second argument keeps a card in the layout, while another card there puts it
        // beneath that one.
        stack.SetCard(cards[3], nullptr);
        stack.SetCard(cards[1], cards[3]);
        stack.SetCard(cards[0], nullptr);
    }));
    // The card that nobody told about has left the layout.
    EXPECT_EQ(Names(Hand), "03");
    EXPECT_TRUE(cards[1]->IsActive());
    FramesToIdle();
    EXPECT_EQ(Places(Hand), "0:10,-0.01 3:11,-0.01");
    EXPECT_EQ(TextOf(cards[1]->Place().Position()), "11,-0.01");
    // It stayed visible while it slid to the place of card 3 and is hidden once the animation is
    // over.
    EXPECT_FALSE(cards[1]->IsActive());

    Queue->Add(std::make_shared<StackCardAnim>(Hand, [&](StackCardAnim& stack) {
        for (const Card& card : cards) stack.SetCard(card, nullptr);
    }));
    FramesToIdle();
    // Cards still in the layout keep their order, and the returning ones follow behind.
    EXPECT_EQ(Names(Hand), "0312");
    EXPECT_TRUE(cards[1]->IsActive());

    Queue->Add(std::make_shared<StackCardAnim>(
        Deck, [&](StackCardAnim& stack) { stack.SetCard(cards[0], nullptr); }));
    EXPECT_TRUE(HasLogged("0 does not belong to Deck instead Hand"));
}
