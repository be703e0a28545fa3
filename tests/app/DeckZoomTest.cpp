// Cards of the deck builder at close range.
#include "GameFixture.h"

#include "engine/CardData.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "screens/deckbuilder/ZoomCardView.h"
#include "shell/nav/Nav2Screen.h"

using namespace platform;
using namespace quelt;
using testing::StartsWith;

namespace {

// The two cards are chosen for their differences. Gold Dragon has a foil, a rarity and the Blitz
// button, amnesia has none of them, so stepping from one to the other shows whether the view
// clears what the card before has left.
TEST_F(GameFixture, TheCloseUpShowsAllThatACardHas) {
    DeckBuilderStart::Open(
        *platform::Find<Nav2Screen>(), {{"gold_dragon", "foil", 1}, {"amnesia", "regular", 3}}, {}, "Mine", 0,
        [](const DeckBuilderProduct&) {},
        [](const QueltServerCore::Deck&) { return QueltServerCore::ValidationResults(); },
        DeckBuilderMode::Online);
    Wait("Deckbuilder2");
    ASSERT_TRUE(Until([&] { return IsShown("Gold Dragon"); }));
    Frames(10, 0.05);
    Click("Cards/Gold Dragon");
    EXPECT_TRUE(Until([&] { return Get<RawImage>("Zoom/Sheet/Face").Material != nullptr; }));
    Frames(10, 0.05);
    EXPECT_TRUE(IsShown("Rarity"));
    // Gold Dragon is the first card, so there is nothing to step back to.
    EXPECT_FALSE(IsShown("Before"));
    Click("ButtonBlitz");
    Frames(10, 0.05);
    EXPECT_THAT(Get<TextMesh>("Meaning/Box/Text/Words").PlainText(),
                StartsWith("Blitz champions may attack"));
    // Closes only the explanation of Blitz. The close-up has to stay open, since the rest of the
    // test works in it.
    PressKey(Key::Escape);
    Frames(10, 0.05);
    QueltServerCore::PropertyData buff;
    buff.Name = "Strong";
    buff.Type = QueltServerCore::CardDataType::Buff;
    buff.SourceName = "Standard Bearer";
    // The button is named after the property: "Strong" gives "ButtonStrong".
    platform::Find<ZoomCardView>()->AddProperty({}, buff);
    EXPECT_TRUE(Loop.Scenes().FindObject("ButtonStrong"));

    Click("Add");
    EXPECT_EQ(platform::Find<ZoomCardView>()->cardCount->Text(), "1");
    EXPECT_FALSE(Get<Button>("Add").IsInteractable()) << "there is only one";
    Click("After");
    // The number belongs to the card in view and not to the deck. Gold Dragon has 1, the next card
    // 0, and so there is nothing to remove.
    EXPECT_EQ(platform::Find<ZoomCardView>()->cardCount->Text(), "0");
    EXPECT_FALSE(Get<Button>("Remove").IsInteractable());
    EXPECT_FALSE(Get<RawImage>("Zoom/Sheet/Face").Material) << "the foil of the card before";
    EXPECT_FALSE(IsShown("Rarity") || IsShown("ButtonBlitz"));
    PressKey(Key::Escape);
    EXPECT_FALSE(IsShown("Zoom"));
}

} // namespace
