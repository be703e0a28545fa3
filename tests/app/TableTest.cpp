#include "app/table/CardTable.h"
#include "app/table/TableCard.h"
#include "app/table/TableComponents.h"
#include "platform/sound/SoundSource.h"
#include "platform/world/Camera.h"
#include "support/ScreenFixture.h"
#include "uikit/anim/AnimComponents.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/cards/CardComponents.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/input/InputComponents.h"
#include "uikit/markup/MarkupComponents.h"

#include <gmock/gmock.h>

using namespace platform;
using namespace quelt;
using testing::Contains;
using testing::Not;

namespace {

class TableTest : public ScreenFixture {
protected:
    using Card = Handle<Object>;

    TableTest() {
        RegisterSound();
        RegisterAnimComponents();
        RegisterCardComponents();
        RegisterInputComponents();
        RegisterMarkupComponents();
        RegisterTable();
        Open("CardTable");
        Settle();
    }

    // Lets the queue play to its end.
    void Settle() {
        Frames(2, 1 / 60.);
        for (int i = 0; i < 600 && ZubAnimController::Primary().IsAnimating(); ++i) Frame(1 / 60.);
        ASSERT_FALSE(ZubAnimController::Primary().IsAnimating());
        Frames(10, 1 / 60.);
    }
    ZubBaseScroller& Zone(const std::string& name) { return Get<ZubBaseScroller>("Table/" + name); }
    const std::vector<Card>& Cards(const std::string& zone) { return Zone(zone).elements(); }
    static Vector2 PixelOf(const Card& card) {
        return Camera::Main()->ToScreen(card->Place().Position()).Flat();
    }
    Vector2 PixelOf(const std::string& object) { return PixelOf(Card(Find(object))); }
};

TEST_F(TableTest, BothPlayersAreDealtCards) {
    EXPECT_THAT(Errors, testing::IsEmpty());
    EXPECT_EQ(Cards("Hand").size(), 5u);
    EXPECT_EQ(Cards("TheirHand").size(), 5u);
    // Ours lie face up, theirs face down.
    EXPECT_NEAR(Cards("Hand")[0]->Place().Forward().z, 1, 1e-3);
    EXPECT_NEAR(Cards("TheirHand")[0]->Place().Forward().z, -1, 1e-3);

    const std::size_t all =
        Cards("Deck").size() + 5 + Cards("Row").size() + Cards("Fight").size() + Cards("Discard").size();
    Click("Deal");
    Settle();
    EXPECT_EQ(Cards("Hand").size(), 5u);
    EXPECT_EQ(Cards("Row").size(), 0u);
    EXPECT_EQ(Cards("Deck").size(), all - 5);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(TableTest, ClicksLeadCardsIntoPlayAndIntoTheFight) {
    const Card card = Cards("Hand")[1];
    Click(PixelOf(card));
    Settle();
    EXPECT_THAT(Cards("Row"), Contains(card));
    EXPECT_EQ(Cards("Hand").size(), 4u);
    EXPECT_NEAR(card->Place().Position().y, Find("Table/Row").Place().Position().y, 0.01);
    Click(PixelOf(card));
    Settle();
    EXPECT_THAT(Cards("Fight"), Contains(card));
}

TEST_F(TableTest, CardsAreDraggedToZonesAndSlideBackFromElsewhere) {
    const Card card = Cards("Hand")[0];
    const Vector3 home = card->Place().Position();
    Drag(PixelOf(card), PixelOf("Clash") + Vector2{0, 700});
    Settle();
    EXPECT_THAT(Cards("Hand"), Contains(card));
    EXPECT_LT((card->Place().Position() - home).Length(), 0.01);

    // Past other zones onto a pile.
    Drag(PixelOf(card), PixelOf("DiscardSlot"));
    Settle();
    EXPECT_EQ(Cards("Discard").back(), card);
    EXPECT_THAT(Cards("Row"), Not(Contains(card)));
    EXPECT_FALSE(Find("Zones/ToRow").IsActive());
}

TEST_F(TableTest, ALongHandScrolls) {
    for (int i = 0; i < 5; ++i) {
        Click("Draw");
        Settle();
    }
    ASSERT_EQ(Cards("Hand").size(), 10u);
    const Card first = Cards("Hand").front(), last = Cards("Hand").back();
    const float right = last->Place().Position().x;
    PointAt(PixelOf(Cards("Hand")[6]));
    Wheel(1);
    Settle();
    EXPECT_EQ(Zone("Hand").scrollLoc, 3);
    for (int i = 0; i < 5; ++i) {
        Click("HandLeft");
        Settle();
    }
    EXPECT_EQ(Zone("Hand").scrollLoc, 0);
    EXPECT_FALSE(Find("HandLeft").IsActive());
    EXPECT_TRUE(Find("HandRight").IsActive());
    EXPECT_LT(first->Place().Position().x, -2.5);
    EXPECT_GT(last->Place().Position().x, right);
}

TEST_F(TableTest, EverythingWorksByKeys) {
    const CardTable& table = Get<CardTable>("Table");
    PressKey(Key::Right);
    PressKey(Key::Right);
    const Card card = Cards("Hand")[1];
    ASSERT_EQ(table.Chosen(), card);

    PressKey(Key::Space);
    Settle();
    EXPECT_TRUE(Find("CloseUp").IsActive());
    PressKey(Key::Return); // only closes the large card
    Settle();
    EXPECT_FALSE(Find("CloseUp").IsActive());
    EXPECT_THAT(Cards("Hand"), Contains(card));

    PressKey(Key::Return);
    Settle();
    EXPECT_THAT(Cards("Row"), Contains(card));
    PressKey(Key::Up);
    EXPECT_EQ(table.Chosen()->Parent(), Card(Find("Table/Fight")));
    PressKey(Key('d'));
    Settle();
    EXPECT_EQ(Cards("Hand").size(), 5u);
}

TEST_F(TableTest, EqualCardsStackAndSpreadAgain) {
    const std::size_t count = Cards("Row").size();
    Click("Stack");
    Settle();
    EXPECT_EQ(Cards("Row").size(), count - 2);
    Click("Stack");
    Settle();
    EXPECT_EQ(Cards("Row").size(), count);
    for (const Card& card : Cards("Row")) EXPECT_TRUE(card->IsActive());
}

TEST_F(TableTest, NotesTakeThePlaceOfTheBinder) {
    Click("NotesTab");
    Settle();
    EXPECT_FALSE(Find("Table/Binder").IsActive());
    EXPECT_GT(Find("Page").ChildCount(), 0);
    Click("BinderTab");
    EXPECT_TRUE(Find("Table/Binder").IsActive());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace
