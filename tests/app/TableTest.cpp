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
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/input/InputComponents.h"
#include "uikit/markup/MarkupComponents.h"

#include <gmock/gmock.h>

#include <random>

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

// The second hand clicks while the first one drags.
TEST_F(TableTest, ACardThatIsHiddenInThePlayersHandIsPutDown) {
    const Card token = Cards("Row")[2];
    Click(PixelOf("Prompt/Stack"));
    PointAt(PixelOf(token));
    PressDown();
    PointAt(PixelOf(token) + Vector2{20, 30});
    ASSERT_TRUE(IsShown("ToRow"));
    Frames(30, 1 / 60.0);
    ASSERT_FALSE(token->IsActive());
    EXPECT_FALSE(IsShown("ToRow"));
    LetGo();
    Settle();
    // Keys work again, and the token does, too.
    Click(PixelOf("Prompt/Stack"));
    Settle();
    PressKey(Key('d'));
    Settle();
    EXPECT_EQ(Cards("Hand").size(), 6u);
    Click(PixelOf(token));
    Settle();
    EXPECT_THAT(Cards("Fight"), Contains(token));
}

TEST_F(TableTest, LockingThePlayerOutPlaysAndDropsNothing) {
    const Card card = Cards("Hand")[1];
    const Vector3 home = card->Place().Position();
    for (const bool isDragged : {false, true}) {
        PointAt(PixelOf(card));
        PressDown();
        if (isDragged) PointAt(PixelOf("Table/Row"));
        Frames(6, 0.05);
        Object& events = Find("EventSystem");
        events.SetActive(false);
        Settle();
        EXPECT_THAT(Cards("Hand"), Contains(card));
        EXPECT_LT((card->Place().Position() - home).Length(), 0.01);
        EXPECT_FALSE(IsShown("ToRow"));
        events.SetActive(true);
        LetGo();
        Settle();
        EXPECT_THAT(Cards("Hand"), Contains(card));
    }
}

TEST_F(TableTest, ACardInThePlayersHandStaysThereWhileItsZoneMoves) {
    Click(PixelOf("Draw"));
    Frame(0.05);
    const Card card = Cards("Hand")[1];
    PointAt(PixelOf(card));
    PressDown();
    const Vector2 aim = PixelOf("Table/TheirRow");
    PointAt(aim);
    PointAt(aim);
    for (int i = 0; i < 20; ++i) {
        Frame(0.05);
        ASSERT_LT((PixelOf(card) - aim).Length(), 70) << i;
    }
    LetGo();
    Settle();
    // Back in line with the others.
    EXPECT_EQ(Cards("Hand").size(), 6u);
    EXPECT_NEAR(card->Place().Position().y, Cards("Hand")[0]->Place().Position().y, 0.01);
    EXPECT_GT(card->Place().Position().x, Cards("Hand")[0]->Place().Position().x);
    EXPECT_LT(card->Place().Position().x, Cards("Hand")[2]->Place().Position().x);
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

// Plays like a child with two hands: points, presses, lets go, drags, types and turns the wheel at random,
// whatever moves meanwhile. `--gtest_shuffle --gtest_random_seed=N` plays other games.
class HastyTableTest : public TableTest {
protected:
    int Below(int end) { return std::uniform_int_distribution(0, end - 1)(chance_); }
    Vector2 SomePlace() {
        if (Below(4) == 0) return {float(Below(int(Window.Size().x))), float(Below(int(Window.Size().y)))};
        if (Below(6) == 0) {
            const char* const buttons[] = {"Prompt/Draw", "Prompt/Stack", "Prompt/Strikes", "Deal",
                                           "NotesTab"};
            return PixelOf(buttons[Below(5)]);
        }
        const std::vector<Card> cards = Get<ZubCardSystem>("Table").AllGameObjects();
        return PixelOf(cards[Below(int(cards.size()))]);
    }
    void DoSomething() {
        constexpr Key keys[] = {Key::Left,   Key::Right, Key::Up,  Key::Down, Key::Return, Key::Space,
                                Key::Escape, Key('d'),   Key('s'), Key('f'),  Key('n')};
        constexpr PointerButton buttons[] = {PointerButton::Left, PointerButton::Left, PointerButton::Left,
                                             PointerButton::Right, PointerButton::Middle};
        InputEvent event{InputEvent::Kind::PointerMoved, place_, buttons[Below(5)]};
        const int what = Below(20);
        if (what < 8) {
            event.Position = place_ = SomePlace();
        } else if (what < 12) {
            event.What = InputEvent::Kind::PointerPressed;
        } else if (what < 16) {
            event.What = InputEvent::Kind::PointerReleased;
        } else if (what < 18) {
            event.What = Below(2) ? InputEvent::Kind::KeyPressed : InputEvent::Kind::KeyReleased;
            event.Key = keys[Below(11)];
        } else if (what < 19) {
            event.What = InputEvent::Kind::Wheel;
            event.Wheel = {0, float(Below(7) - 3)};
        } else {
            events_->SetActive(!events_->IsActive());
        }
        Prepare(event);
    }
    // Every card lies in its slot, or is hidden beneath another one of its zone.
    void ExpectOrder() {
        for (const Handle<ZubBaseScroller>& zone : Get<ZubCardSystem>("Table").scrollers) {
            const std::string name = zone->Owner().Name();
            const std::vector<TransformStruct> slots = zone->GetLocs();
            for (int i = 0; i < zone->Count(); ++i) {
                const Card& card = zone->elements()[i];
                EXPECT_EQ(card->Parent(), &zone->Owner()) << name << i;
                EXPECT_LT((card->Place().Position() - slots[i].position).Length(), 0.03) << name << i;
                EXPECT_TRUE(card->IsActiveSelf()) << name << i;
            }
            for (const Card& card : zone->Owner().Children())
                EXPECT_TRUE(!card->Get<TableCard>() || !card->IsActive() ||
                            std::ranges::count(zone->elements(), card) == 1)
                    << name;
        }
    }

    std::mt19937 chance_;
    Vector2 place_;
    Handle<Object> events_ = Find("EventSystem");
};

TEST_F(HastyTableTest, TheTableStaysInOrder) {
    const int first = testing::UnitTest::GetInstance()->random_seed();
    for (int game = first; game < first + 2 && !HasFailure(); ++game) {
        SCOPED_TRACE(game);
        chance_.seed(game);
        for (int i = 0; i < 300; ++i) {
            DoSomething();
            if (Below(3)) Frame(Below(5) ? 1 / 60.0 : 0.15);
        }
        events_->SetActive(true);
        for (PointerButton button : {PointerButton::Left, PointerButton::Right, PointerButton::Middle})
            LetGo(button);
        PointAt({1, 1});
        for (int i = 0; i < 500 && ZubAnimController::Primary().IsAnimating(); ++i) Frame(0.15);
        Settle();
        for (int i = 0; i < 20 && IsShown("CloseUp"); ++i) {
            PressKey(Key::Escape);
            Settle();
        }
        EXPECT_THAT(Errors, testing::IsEmpty());
        for (const char* zone : {"ToFight", "ToRow", "ToHand", "ToDiscard", "AtTheirRow"})
            EXPECT_FALSE(IsShown(zone)) << zone;
        ExpectOrder();
        // The table still answers to keys and clicks.
        PressKey(Key('n'));
        Settle();
        ASSERT_EQ(Cards("Hand").size(), 5u);
        const Card card = Cards("Hand")[2];
        Click(PixelOf(card));
        Settle();
        EXPECT_THAT(Cards("Row"), Contains(card));
    }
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
