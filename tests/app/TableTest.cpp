#include "app/table/CardTable.h"
#include "app/table/TableCard.h"
#include "app/table/TableComponents.h"
#include "platform/core/scene/SceneManager.h"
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
        Frames(2, 0.05);
        for (int i = 0; i < 100 && ZubAnimController::Primary().IsAnimating(); ++i) Frame(0.05);
        ASSERT_FALSE(ZubAnimController::Primary().IsAnimating());
        Frames(4, 0.05);
    }
    bool IsShown(const std::string& name) { return Loop.Scenes().FindObject(name) != nullptr; }
    ZubBaseScroller& Zone(const std::string& name) { return Get<ZubBaseScroller>("Table/" + name); }
    const std::vector<Card>& Cards(const std::string& zone) { return Zone(zone).elements(); }
    static Vector2 PixelOf(const Card& card) {
        return Camera::Main()->ToScreen(card->Place().Position()).Flat();
    }
    Vector2 PixelOf(const std::string& object) {
        Object& found = Find(object);
        const Vector2 middle = found.HasBox() ? found.Box().LocalRect().Center() : Vector2{};
        return Camera::Main()->ToScreen(found.Place().ToWorld(middle)).Flat();
    }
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
    Click(PixelOf("Deal"));
    Settle();
    EXPECT_EQ(Cards("Hand").size(), 5u);
    EXPECT_EQ(Cards("Row").size(), 0u);
    EXPECT_EQ(Cards("Deck").size(), all - 5);
    for (const Card& card : Cards("Hand")) EXPECT_TRUE(card->Need<TableCard>().Body->IsActive());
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
    // From there it aims instead of moving.
    const Vector3 place = card->Place().Position();
    PointAt(PixelOf(card));
    PressDown();
    PointAt(PixelOf(Cards("TheirFight")[0]));
    PointAt(PixelOf(Cards("TheirFight")[0]));
    EXPECT_GT(Find("Line").ChildCount(), 1);
    EXPECT_EQ(card->Place().Position(), place);
    LetGo();
    EXPECT_TRUE(ZubAnimController::Primary().IsAnimating());
    Settle();
    EXPECT_LT((card->Place().Position() - place).Length(), 0.01);
}

TEST_F(TableTest, CardsAreDraggedToZonesAndSlideBackFromElsewhere) {
    const Card card = Cards("Hand")[0];
    const Vector3 home = card->Place().Position();
    for (const char* place : {"Table/TheirDeck", "Table/Hand"}) {
        Drag(PixelOf(card), PixelOf(place));
        Settle();
        EXPECT_THAT(Cards("Hand"), Contains(card));
        EXPECT_LT((card->Place().Position() - home).Length(), 0.01) << place;
    }

    // Past other zones onto a pile.
    Drag(PixelOf(card), PixelOf("DiscardSlot"));
    Settle();
    EXPECT_EQ(Cards("Discard").back(), card);
    EXPECT_THAT(Cards("Row"), Not(Contains(card)));
    EXPECT_FALSE(Find("Zones/ToRow").IsActive());
}

TEST_F(TableTest, ALongHandScrolls) {
    for (int i = 0; i < 5; ++i) {
        Click(PixelOf("Draw"));
        Settle();
    }
    ASSERT_EQ(Cards("Hand").size(), 10u);
    const Card first = Cards("Hand").front(), last = Cards("Hand").back();
    const float right = last->Place().Position().x;
    PointAt(PixelOf(Cards("Hand")[6]));
    Wheel(1);
    Settle();
    EXPECT_EQ(Zone("Hand").scrollLoc, 3);
    while (IsShown("HandLeft")) {
        Click(PixelOf("HandLeft"));
        Settle();
    }
    EXPECT_EQ(Zone("Hand").scrollLoc, 0);
    EXPECT_TRUE(IsShown("HandRight"));
    EXPECT_LT(first->Place().Position().x, -2.5);
    EXPECT_GT(last->Place().Position().x, right);
}

TEST_F(TableTest, EverythingWorksByKeys) {
    const CardTable& table = Get<CardTable>("Table");
    Click(PixelOf("Draw"));
    PressKey(Key::Space); // does not press the button again
    Settle();
    EXPECT_EQ(Cards("Hand").size(), 6u);
    PressKey(Key::Right);
    PressKey(Key::Right);
    const Card card = Cards("Hand")[1];
    ASSERT_EQ(table.Chosen(), card);

    PressKey(Key::Space);
    Settle();
    EXPECT_TRUE(IsShown("CloseUp"));
    PressKey(Key::Return); // only closes the large card
    Settle();
    EXPECT_FALSE(IsShown("CloseUp"));
    EXPECT_THAT(Cards("Hand"), Contains(card));

    PressKey(Key::Return);
    Settle();
    EXPECT_THAT(Cards("Row"), Contains(card));
    PressKey(Key::Up);
    EXPECT_GT(table.Chosen()->Place().Position().y, card->Place().Position().y);
    PressKey(Key('d'));
    Settle();
    EXPECT_EQ(Cards("Hand").size(), 6u);
}

TEST_F(TableTest, EscapeClosesTheLargeCard) {
    PressKey(Key::Right);
    PressKey(Key::Space);
    Settle();
    ASSERT_TRUE(IsShown("CloseUp"));
    PressKey(Key::Escape);
    Settle();
    EXPECT_FALSE(IsShown("CloseUp"));
}

TEST_F(TableTest, EqualCardsStackAndSpreadAgain) {
    const std::size_t count = Cards("Row").size();
    Click(PixelOf("Prompt/Stack"));
    Settle();
    ASSERT_EQ(Cards("Row").size(), count - 2);
    // Only one of a stack is played.
    const Card wolves = Cards("Row")[1];
    Click(PixelOf(wolves));
    Settle();
    EXPECT_EQ(Cards("Fight").back()->Need<TableCard>().CardId(), "wolf_token");
    EXPECT_THAT(Cards("Row"), Contains(wolves));
    Click(PixelOf("Prompt/Stack"));
    Settle();
    EXPECT_EQ(Cards("Row").size(), count - 1);
    for (const Card& card : Cards("Row")) EXPECT_TRUE(card->IsActive());
}

TEST_F(TableTest, NotesTakeThePlaceOfTheBinder) {
    Click(PixelOf("NotesTab"));
    Settle();
    EXPECT_FALSE(Find("Table/Binder").IsActive());
    EXPECT_GT(Find("Page").ChildCount(), 0);
    Click(PixelOf("BinderTab"));
    EXPECT_TRUE(Find("Table/Binder").IsActive());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace
