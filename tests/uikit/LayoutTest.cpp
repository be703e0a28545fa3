/*
 * Checks where each kind of scroller puts its cards. Most cases are tables: a layout in markup, a
 * number of cards, a scroll position, and the expected slots as text. Slots can be asked for in
 * two ways, from a zone that holds cards or by a mere count, and the two may differ in which slots
 * count as in view. The other tests cover the limits of scrolling, turned zones, refused numbers,
 * and zones that hand the work to other scrollers.
 */
#include "CardFixture.h"
#include "foundation/Errors.h"
#include "uikit/cards/ModeScrollerV2.h"
#include "uikit/cards/ScrollerExtensions.h"
#include "uikit/cards/StackScrollerV2.h"

using namespace platform;
using namespace quelt;

namespace {

// One row of a table. MaxScroll is the furthest useful scroll position, and Slots lists x,y for
// each card in order.
struct SlotCase {
    std::string Layout;
    int Cards;
    int ScrollPos;
    int MaxScroll;
    std::string Slots;
};

class LayoutTest : public CardFixture {
protected:
    // A zone with two marked places, ten apart.
    ZubBaseScroller& Make(const std::string& layout) {
        // A test may make many zones, and Zone() finds them by name, so each gets a number of its
        // own.
        std::string name = "Zone" + std::to_string(++zones_);
        AddScene("<Object name='" + name + "'>" + layout +
                 "<Object name='Start'/><Object name='Middle' position='4,1,0'/>"
                 "<Object name='End' position='10,0,0'/></Object>");
        return Zone(name);
    }
    void CheckByIndex(const SlotCase& test) {
        SCOPED_TRACE(test.Layout);
        ZubBaseScroller& zone = Make(test.Layout);
        zone.SetElements(MakeCards(test.Cards));
        // Set directly, so nothing keeps it within MaxScrollLoc(): one grid case stands at 2 where
        // the maximum is 0.
        zone.scrollLoc = test.ScrollPos;
        EXPECT_EQ(zone.MaxScrollLoc(), test.MaxScroll);
        EXPECT_EQ(Slots(zone), test.Slots);
    }
    void CheckByCount(const SlotCase& test) {
        SCOPED_TRACE(test.Layout);
        ZubBaseScroller& zone = Make(test.Layout);
        // The zone holds no cards here; the layout works from the numbers alone.
        EXPECT_EQ(zone.GetMaxScrollPos(test.Cards), test.MaxScroll);
        EXPECT_EQ(Slots(zone, test.Cards, test.ScrollPos), test.Slots);
    }

private:
    int zones_ = 0;
};

const std::string grid = "<GridScroller startLoc0='#Start' gridWidth='3' gridHeight='2'/>";
const std::string moreLines =
    "<GridScroller startLoc0='#Start' gridWidth='3' gridHeight='2' MaxScrollAdditionalLines='1'/>";
const std::string pile = "<PileScroller startLoc='#Start' offset='0,1,0' TopIsInView='true'/>";
const std::string stack = "<StackScroller startLoc='#Start' endLoc='#End' numLocs='5' offset1='-1,0,0' "
                          "offset2='1,0,0' ";
const std::string stackV2 = "<StackScrollerV2 startLoc='#Start' endLoc='#End' maxLocs='3' "
                            "startOffset='-1,0,0' endOffset='1,0,0' ";

} // namespace

// A star marks what is out of view.
TEST_F(LayoutTest, SlotsByIndex) {
    // The grid shows two rows of three. Eight cards fill three rows, so it can scroll by one. A
    // row below the view is stacked on the last visible row, 0.1 aside; a row above it goes to
    // -0.2, and to -0.3 when two lines up. In the stack with five places, scroll 2 puts cards 0
    // and 1 at -2 and -1, cards 2 to 6 between 0 and 10, and card 7 at 11. LerpMiddle puts two
    // cards at thirds, 3.33 and 6.67; a factor of 0.5 halves their distance from the centre at 5.
    for (const SlotCase& test : {
             SlotCase{grid, 8, 0, 1, "0,0 5,0 10,0 0,-2 5,-2 10,-2 0.1,-1.9* 5.1,-1.9*"},
             {grid, 8, 1, 1, "-0.2,-0.2* 4.8,-0.2* 9.8,-0.2* 0,0 5,0 10,0 0,-2 5,-2"},
             {grid, 1, 2, 0, "-0.3,-0.3*"},
             {moreLines, 4, 0, 1, "0,0 5,0 10,0 0,-2"},
             {pile, 3, 0, 0, "0,0* 0,1* 0,2"},
             {stack + "/>", 8, 2, 3, "-2,0* -1,0* 0,0 2.5,0 5,0 7.5,0 10,0 11,0*"},
             {stack + "locIsTop='false'/>", 8, 2, 3, "0,0* 1,0* 2,0 2.5,0 5,0 7.5,0 9,0 10,0*"},
             {stack + "LerpMiddle='true'/>", 2, 0, 0, "3.33,0 6.67,0"},
             {stack + "LerpMiddle='true' centerLocLerpMulty='0.5'/>", 2, 0, 0, "4.17,0 5.83,0"},
             {"<SqueezeScroller><locinfo startLoc='#Start' midLoc='#Middle' endLoc='#End' numLocs='9'/>"
              "</SqueezeScroller>",
              3, 0, 0, "0,0 4,1 10,0"},
             {"<FixedScroller/>", 3, 0, 0, "0,0 4,1 10,0"},
             {stackV2 + "/>", 6, 1, 3, "-1,0 0,0 5,0 10,0 11,0 12,0"},
         })
        CheckByIndex(test);
}

TEST_F(LayoutTest, SlotsByCount) {
    // The scrolled stackV2 has the same places as by index, but here those beyond the three slots
    // are starred. Squeeze spreads all five cards over the row, 10 / 4 = 2.5 apart, and still
    // reports a maximum of 5 - 3 = 2.
    for (const SlotCase& test : {
             SlotCase{grid, 8, 1, 1, "-0.2,-0.2* 4.8,-0.2* 9.8,-0.2* 0,0 5,0 10,0 0,-2 5,-2"},
             {pile, 2, 0, 0, "0,0* 0,1"},
             {"<SqueezeScrollerV2 startLoc='#Start' endLoc='#End'/>", 1, 0, 0, "5,0"},
             {"<SqueezeScrollerV2 startLoc='#Start' endLoc='#End'/>", 3, 0, 0, "0,0 5,0 10,0"},
             {stackV2 + "/>", 3, 0, 0, "0,0 5,0 10,0"},
             {stackV2 + "/>", 2, 0, 0, "3.33,0 6.67,0"},
             {stackV2 + "CenterLerp='Fixed'/>", 2, 0, 0, "0,0 5,0"},
             {stackV2 + "CenterLerp='Center43'/>", 2, 0, 0, "0,0 10,0"},
             {stackV2 + "/>", 6, 1, 3, "-1,0* 0,0 5,0 10,0 11,0* 12,0*"},
             {stackV2 + "ScrollLerp='StackReverse'/>", 6, 1, 3, "0,0* -1,0* 5,0 12,0 11,0 10,0"},
             {stackV2 + "ScrollLerp='Squeeze'/>", 5, 0, 2, "0,0 2.5,0 5,0 7.5,0 10,0"},
         })
        CheckByCount(test);
}

TEST_F(LayoutTest, EdgeSlotsOfAStackAreInViewOnlyInclusively) {
    ZubBaseScroller& zone = Make(stack + "/>");
    zone.SetElements(MakeCards(8));
    std::string strict;
    for (int i = 0; i < 8; ++i) strict += zone.IsInView(i, false) ? "1" : "0";
    // Asked strictly, the fifth slot does not count, as more cards lie beyond it. The first one
    // does, since at scroll 0 nothing lies before it.
    EXPECT_EQ(strict, "11110000");
    // Scrolls no further than needed: five slots from 2 on end with card 6. Going back to card 1
    // makes it the first slot.
    zone.ScrollToVisible(6);
    EXPECT_EQ(zone.scrollLoc, 2);
    zone.ScrollToVisible(1);
    EXPECT_EQ(zone.scrollLoc, 1);
}

TEST_F(LayoutTest, AScrolledStackMayBecomeShorterOrItsRowLonger) {
    ZubBaseScroller& zone = Make(stackV2 + "/>");
    zone.SetElements(MakeCards(6));
    zone.scrollLoc = 3;
    // With five slots the maximum falls from 3 to 6 - 5 = 1, and the slots are laid out for scroll
    // 1 although scrollLoc was set to 3. With two cards it falls to 0, and they are centred.
    dynamic_cast<StackScrollerV2&>(zone).SetMaxLocs(5);
    EXPECT_EQ(Slots(zone), "-1,0 0,0 2.5,0 5,0 7.5,0 10,0");
    zone.SetElements(MakeCards(2));
    EXPECT_EQ(Slots(zone), "3.33,0 6.67,0");
}

TEST_F(LayoutTest, SlotsKeepTheirRotationAndFollowTheZone) {
    AddScene("<Object name='Grid' position='100,0,0' rotation='0,0,90'>" + grid +
             "<Object name='Start' rotation='0,90,0' scale='2,2,2'/></Object>");
    ZubBaseScroller& zone = Zone("Grid");
    zone.SetElements(MakeCards(2));
    // The second slot is 5 to the right, which the zone's quarter turn makes 5 up. The rotation
    // and scale of Start go to the card and do not change the step between slots.
    EXPECT_EQ(Slots(zone), "100,0 100,5");
    EXPECT_EQ(zone.GetLoc(1).localScale, Vector3(2, 2, 2));
    // Its place was read; the object that showed it is gone.
    EXPECT_EQ(At("Grid").ChildCount(), 0);
}

TEST_F(LayoutTest, WrongNumbersAreRefused) {
    ZubBaseScroller& zone = Make(grid);
    // No cards means no slots, even with a scroll position that is too high; the limit is checked
    // only when there are some.
    EXPECT_TRUE(zone.GetScrollerInfo(0, 5).empty());
    EXPECT_THROW(zone.GetScrollerInfo(-1, 0), zub::ArgumentError);
    try {
        zone.GetScrollerInfo(8, 2);
        // Reached only if nothing was thrown, and then it fails the test.
        FAIL();
    } catch (const zub::ArgumentError& error) {
        EXPECT_STREQ(error.what(), "2 > maxScrollPos");
    }
    EXPECT_THROW(ScrollerExtensions::LerpMiddle(0), zub::ArgumentError);
    EXPECT_THROW(Make("<SqueezeScrollerV2 startLoc='#Start' endLoc='#End'/>").GetLoc(0), zub::Error);
    // This layout places the cards a zone holds, as in SlotsByIndex, but cannot be asked by count.
    EXPECT_THROW(Make("<FixedScroller/>").GetScrollerInfo(1, 0), zub::Error);
}

TEST_F(LayoutTest, OneLayoutForEachNumberOfCards) {
    // The list is read by the number of cards: one card takes entry 1, and three, having no entry,
    // take the last. The name P comes three times, and each pile finds the one beneath it.
    AddScene(R"(<Object name="Zone"><NScroller scrollers="#Any,#One,#More"/>
        <Object name="Any"><PileScroller startLoc="#P" offset="9,0,0"/><Object name="P"/></Object>
        <Object name="One"><PileScroller startLoc="#P" offset="1,0,0"/><Object name="P" position="5,0,0"/></Object>
        <Object name="More"><PileScroller startLoc="#P" offset="0,1,0" TopIsInView="true"/><Object name="P"/></Object>
    </Object>)");
    ZubBaseScroller& zone = Zone("Zone");
    zone.SetElements(MakeCards(1));
    EXPECT_EQ(Slots(zone), "5,0");
    zone.SetElements(MakeCards(3));
    EXPECT_EQ(Slots(zone), "0,0* 0,1* 0,2");
}

TEST_F(LayoutTest, ModesChangeTheLayoutOfAllCards) {
    AddScene(R"(<Object name="Zone"><ModeScrollerV2 modes="#Row,#Pile"/>
        <Object name="Row"><SqueezeScrollerV2 startLoc="#A" endLoc="#B"/>
            <Object name="A"/><Object name="B" position="10,0,0"/></Object>
        <Object name="Pile"><PileScroller startLoc="#P" offset="0,1,0"/><Object name="P"/></Object>
    </Object>)");
    auto& zone = dynamic_cast<ModeScrollerV2&>(Zone("Zone"));
    // Puts the cards in place at once; the first places are read with no frame in between.
    ScrollerExtensions::InitializeElements(zone, MakeCards(2));
    EXPECT_EQ(Places(zone), "0:0,0 1:10,0");
    // Mode 0 is already in force, so this adds nothing that takes time.
    Queue->Add(zone.SetMode(0, 0.5f));
    EXPECT_FALSE(Queue->IsAnimating());
    Queue->Add(zone.SetMode(1, 0.5f));
    FramesToIdle();
    EXPECT_EQ(Places(zone), "0:0,0 1:0,1");
    // Who let go of a card need not know the layout.
    const Card card = zone.elements()[1];
    card->SetParent(zone.Owner());
    card->Place().SetPosition({7, 7, 0});
    // Only the card is given: the zone is found through the parent set above, so the card must
    // have that parent first.
    ZubBaseScroller::Settle(*card);
    FramesToIdle();
    EXPECT_EQ(Places(zone), "0:0,0 1:0,1");
}
