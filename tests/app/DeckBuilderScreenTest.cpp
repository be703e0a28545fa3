// A deck is built by mouse and keys.
#include "GameFixture.h"

#include "cards/CardDatabaseV2.h"
#include "cards/XmlLoaders.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "screens/deckbuilder/view/DeckEntry.h"
#include "screens/deckbuilder/view/DeckExportPopup.h"
#include "shell/nav/Nav2Screen.h"

#include <random>

using namespace platform;
using namespace quelt;
using namespace QueltServerCore;
using testing::ElementsAre;

namespace {

// Each test calls OpenBuilder first, then works the screen with the pointer and keys and reads
// back what is shown: Page for the cards to choose from, DeckLines for the deck. Cell and Line
// give the points to drag between. What the builder hands over on saving lands in Saved, so a test
// can also prove that nothing was saved.
class DeckBuilderScreenTest : public GameFixture {
protected:
    // Runs after each test's body, so an error logged anywhere on the way fails that test. The
    // size is put back because one test changes it, and the others count on 18 cells to a page.
    ~DeckBuilderScreenTest() override {
        Window.SetSize(1280, 720);
        EXPECT_THAT(Errors, testing::IsEmpty());
    }

    // With three of each card and a foil of the first ones, and two problems as long as there are no two
    // cards.
    void OpenBuilder(std::vector<DeckItem> deck = {}, DeckBuilderMode mode = DeckBuilderMode::Online) {
        OrvelXmlLoader loader;
        const CardDatabaseV2 cards(loader);
        std::vector<DeckItem> pool;
        for (const DbCard& card :
             ListCardsExtensions::GetCardsBySets(cards.Cards(), {Expansions::coreset, Expansions::bramble,
                                                                 Expansions::cinder, Expansions::thistle})) {
            // A card with a foil adds two entries, so the size goes 0, 2, 4 up to 38 and the first
            // 20 cards get one. From 40 on there are only regular copies.
            if (pool.size() < 40) pool.push_back({card.stringId, DeckItem::VARIANT_FOIL, 1});
            pool.push_back({card.stringId, DeckItem::VARIANT_REGULAR, 3});
        }
        // Copies count, not different cards: three of one card pass. An empty deck gets both
        // sentences, which the button then shows as "2 problems".
        const auto validate = [](const Deck& made) {
            if (made.CardCount() >= 2) return ValidationResults();
            return ValidationResults("Too few cards").Add("Too dull");
        };
        DeckBuilderStart::Open(
            *platform::Find<Nav2Screen>(), pool, Deck(std::move(deck)), "Hollow Pack", 0,
            [this](const DeckBuilderProduct& product) { Saved.push_back(product); }, validate, mode);
        Wait("Deckbuilder2");
        // The screen can be up while its wheel still turns, so both are waited for before a test
        // reads cells or lines.
        EXPECT_TRUE(Until([&] { return !IsShown("Wheel"); }));
        Rest(30);
    }
    // Leaves out cells that are switched off, so an empty result means that no card is shown, not
    // that the cells are gone.
    std::vector<std::string> Page() {
        std::vector<std::string> names;
        for (const auto& cell : Find("Cards").Children())
            if (cell->IsActive()) names.push_back(cell->Name());
        return names;
    }
    // "2 Wolf" for each line.
    std::vector<std::string> DeckLines() {
        // Takes the number from the label on the line, not from the deck behind it, and keeps the
        // order of the list. Tests that use ElementsAre therefore check the order too.
        std::vector<std::string> lines;
        for (const auto& line : Find("List/Viewport/Content").OnChildren<DeckEntry>())
            lines.push_back(line->qtyText->Text() + " " + line->Owner().Name());
        return lines;
    }
    // Counts all cells, also those switched off, while Page skips them. Cell(i) and Page()[i] mean
    // the same card only as long as the cells in use come first.
    Vector2 Cell(int place) { return MiddleOf(*Find("Cards").Child(place)); }
    // Work it out anew for each drag: lines move when the list scrolls or when a card comes in
    // above them.
    Vector2 Line(int place) { return MiddleOf(*Find("List/Viewport/Content").Child(place)); }

    std::vector<DeckBuilderProduct> Saved;
};

TEST_F(DeckBuilderScreenTest, ABoxShowsOrTakesTheTextOfADeck) {
    OpenBuilder();
    const Handle<Object> box = platform::Find<DeckBuilderStart>()->Owner().Parent()->Child("DeckText");
    DeckExportPopup& popup = box->Need<DeckExportPopup>();
    // Without a function to call, the box only shows its text: typing changes nothing and there is
    // no button for pasting.
    popup.ShowDialogue("Your deck", "abc", {});
    Frames(30, 0.05);
    KeepPicture("decktext");
    Type("x");
    EXPECT_EQ(popup.ipt->Text(), "abc");
    EXPECT_FALSE(IsShown("PasteDeck"));
    EXPECT_EQ(popup.resultMessage->Alpha(), 1);
    Click("DeckTextOk");

    std::string entered;
    // With a function, the same box takes a text. The pasted "def" reaches it through the OK
    // button, which also closes the box.
    popup.ShowDialogue("Which deck?", "", [&](const std::string& deck) { entered = deck; });
    Frames(30, 0.05);
    Window.WriteClipboard("def");
    Click("PasteDeck");
    Click("DeckTextOk");
    EXPECT_EQ(entered, "def");
    EXPECT_FALSE(box->IsActive());
}

TEST_F(DeckBuilderScreenTest, TypingFindsACardAmongAll) {
    OpenBuilder();
    EXPECT_EQ(Page().size(), 18u);
    KeepPicture("empty");
    Click("Search");
    Type("wolf");
    EXPECT_THAT(Page(), testing::Contains("Wolf Companion"));
    // No next page to turn to: what was found fits on this one.
    EXPECT_FALSE(Get<Selectable>("Next").IsInteractable());
    KeepPicture("search");
    // Goes on where the last typing ended, so the search is now "wolfxyz". The three Backspaces
    // further down bring back "wolf".
    Type("xyz");
    EXPECT_THAT(Page(), testing::IsEmpty());
    Find("NoCards");
    KeepPicture("nothing");
    for (int i = 0; i < 3; ++i) PressKey(Key::Backspace);
    // The filter is a switch: the first click leaves the wolf out, the second lets it in again
    // while the search stays.
    Click("Filters/Evil");
    EXPECT_THAT(Page(), testing::Not(testing::Contains("Wolf Companion")));
    Click("Filters/Evil");
    EXPECT_THAT(Page(), testing::Contains("Wolf Companion"));
    Click("Sets/Thistle");
    KeepPicture("filters");
}

TEST_F(DeckBuilderScreenTest, OneDragPutsACardInOrTakesItOut) {
    OpenBuilder({{"wolf_companion", "regular", 3}});
    EXPECT_THAT(DeckLines(), ElementsAre("3 Wolf Companion"));
    const std::string card = Page()[2];
    // One copy goes in for each drag. The new line comes to stand above the wolf, so from here on
    // Line(0) is the new card and Line(1) the wolf.
    Drag(Cell(2), Line(0));
    EXPECT_THAT(DeckLines(), ElementsAre("1 " + card, "3 Wolf Companion"));
    Rest(4);
    KeepPicture("flying");
    Rest(30);
    KeepPicture("added");
    // From pool to pool and from list to list: neither may change a number.
    Drag(Cell(2), Cell(3));
    Drag(Line(1), Line(0));
    EXPECT_THAT(DeckLines(), ElementsAre("1 " + card, "3 Wolf Companion")) << "dropped on its own side";
    Drag(Line(1), Cell(9));
    EXPECT_THAT(DeckLines(), ElementsAre("1 " + card, "2 Wolf Companion"));
    // This was the only copy, so the whole line goes instead of staying with a zero.
    Drag(Line(0), Cell(9));
    EXPECT_THAT(DeckLines(), ElementsAre("2 Wolf Companion"));
}

TEST_F(DeckBuilderScreenTest, ALongListScrollsWhenPulledUpAndShowsWhatWasAdded) {
    OrvelXmlLoader loader;
    std::vector<DeckItem> deck;
    // Makes 36 lines of two copies each. The gold dragon is kept out so that adding it later makes
    // a new line instead of raising a number.
    for (const DbCard& card :
         ListCardsExtensions::GetCardsBySets(CardDatabaseV2(loader).Cards(), {Expansions::coreset}))
        if (deck.size() < 36 && card.stringId != "gold_dragon") deck.push_back({card.stringId, "regular", 2});
    OpenBuilder(deck);
    KeepPicture("long");
    // The stretch of the window in which a line of the list can be seen; y grows upwards here, as
    // the pull below shows.
    const auto seen = [&](const Vector2& line) { return line.y > 115 && line.y < 530; };
    const Vector2 first = Line(0);
    EXPECT_TRUE(seen(first));
    // Far up and hardly sideways: this has to scroll the list, not take out the card under the
    // pointer. The 36 lines counted afterwards prove it.
    Drag(Line(6), Line(6) + Vector2{10, 200});
    Rest(60);
    EXPECT_GT(Line(0).y, first.y + 150);
    EXPECT_EQ(DeckLines().size(), 36u);

    Click("Search");
    Type("gold dragon");
    Drag(Cell(0), MiddleOf(Find("List")));
    Rest(40);
    KeepPicture("shown");
    const std::vector<std::string> lines = DeckLines();
    const auto added = std::ranges::find(lines, "1 Gold Dragon") - lines.begin();
    ASSERT_LT(added, 37);
    // Whatever its place among the lines, the new one must be in view without anyone scrolling.
    EXPECT_TRUE(seen(Line(int(added))));
}

TEST_F(DeckBuilderScreenTest, WithoutFreeCopiesACardCanOnlyBeLookedAt) {
    // The pool has at most one foil of a card, and here the deck already holds it. So the drag
    // adds nothing, and the close-up opens but its Add button is off.
    OpenBuilder({{"gold_dragon", "foil", 1}});
    const std::vector<std::string> page = Page();
    const int cell = int(std::ranges::find(page, "Gold Dragon") - page.begin());
    Drag(Cell(cell), Line(0));
    EXPECT_THAT(DeckLines(), ElementsAre("1 Gold Dragon"));
    Click(Cell(cell));
    Find("Zoom");
    EXPECT_FALSE(Get<Selectable>("Zoom/Sheet/Copies/Add").IsInteractable());
}

TEST_F(DeckBuilderScreenTest, OneClickInTheCloseUpAddsACopy) {
    OpenBuilder();
    const std::string card = Page()[1], next = Page()[2];
    Click(Cell(1));
    Rest(40);
    KeepPicture("closeup");
    // Two in and one out leave one copy. "After" then turns to the next card without closing, and
    // that one gets a single copy.
    Click("Add");
    Click("Add");
    Click("Remove");
    Click("After");
    Rest(40);
    KeepPicture("foil");
    Click("Add");
    PressKey(Key::Escape);
    Rest(20);
    EXPECT_THAT(DeckLines(), testing::UnorderedElementsAre("1 " + card, "1 " + next));
}

TEST_F(DeckBuilderScreenTest, TheCardThatWasPickedUpIsDroppedWhateverThePageShows) {
    OpenBuilder();
    const std::string card = Page()[1];
    PointAt(Cell(1));
    PressDown();
    // The pointer moves in two steps with the button held, so that this is a drag and not a click
    // on the cell.
    PointAt(Cell(2));
    PointAt(Cell(3));
    KeepPicture("carried");
    // Raised directly, because the mouse is busy carrying the card.
    Get<Button>("Next").OnClick.Raise();
    Rest(2);
    // If the page had not turned, the rest would prove nothing: the cell would still hold the card
    // that was picked up.
    ASSERT_NE(Page()[1], card);
    PointAt("Deck");
    KeepPicture("over");
    LetGo();
    EXPECT_THAT(DeckLines(), ElementsAre("1 " + card));
}

TEST_F(DeckBuilderScreenTest, EscapePutsACarriedCardBack) {
    OpenBuilder();
    PointAt(Cell(1));
    PressDown();
    PointAt(Cell(2));
    PointAt(Cell(3));
    Find("Carried");
    // Escape has to end the carrying and nothing more. Letting go over the deck afterwards must
    // not add the card, and the question about leaving must not come up.
    PressKey(Key::Escape);
    PointAt("Deck");
    LetGo();
    EXPECT_THAT(DeckLines(), testing::IsEmpty());
    EXPECT_FALSE(IsShown("Carried"));
    EXPECT_FALSE(IsShown("Question")) << "nobody wanted to leave";
}

TEST_F(DeckBuilderScreenTest, ProblemsAreToldInWordsAndNobodyLosesADeckOnTheWayOut) {
    OpenBuilder();
    EXPECT_EQ(Get<Button>("Problems").Text(), "2 problems");
    Click("Problems");
    Rest(20);
    KeepPicture("problems");
    PressKey(Key::Escape);
    Rest(20);
    // The list of problems is closed by now. The first Escape asks whether to leave, the second
    // takes the question away, so the builder stays open.
    for (int i = 0; i < 2; ++i) {
        PressKey(Key::Escape);
        Rest(20);
        if (i == 0) KeepPicture("leaving");
    }
    EXPECT_EQ(Nav2Manager::Instance()->TopItem().Name, "Deckbuilder2")
        << "the second one has closed the question";
    EXPECT_THAT(Saved, testing::IsEmpty());
    Click("Exit");
    Rest(20);
    // Saves on the way out, although the empty deck still has both problems: they are told but do
    // not stop anyone.
    Click("Question/Box/Buttons/Button1");
    EXPECT_EQ(Saved.size(), 1u);
}

TEST_F(DeckBuilderScreenTest, ADoubleClickSavesOnce) {
    OpenBuilder({{"wolf_companion", "regular", 3}});
    // Three copies satisfy the check, so there is nothing to tell.
    EXPECT_FALSE(IsShown("Problems"));
    Click("Rename");
    Rest(20);
    // The blanks around the name must be gone in what is saved.
    Type("  Howl ");
    KeepPicture("rename");
    PressKey(Key::Return);
    Rest(20);
    // Three clicks without a pause: the second Save and the Exit must not hand over the deck
    // again.
    Click("Save");
    Click("Save");
    Click("Exit");
    ASSERT_EQ(Saved.size(), 1u);
    EXPECT_EQ(Saved[0].Name, "Howl");
    EXPECT_EQ(Saved[0].Deck.CardCount(), 3);
}

TEST_F(DeckBuilderScreenTest, ADeckIsHandedOnAsText) {
    OpenBuilder({{"wolf_companion", "regular", 3}, {"gold_dragon", "foil", 1}});
    Click("Export");
    Rest(20);
    KeepPicture("exported");
    Click("Reset");
    Rest(20);
    KeepPicture("reset");
    Click("Question/Box/Buttons/Button1");
    Rest(20);
    EXPECT_THAT(DeckLines(), testing::IsEmpty());
    // Export has left the deck on the clipboard, so Import can undo the reset, foil included.
    Click("Import");
    EXPECT_THAT(DeckLines(), testing::UnorderedElementsAre("1 Gold Dragon", "3 Wolf Companion"));
    const std::string code = Window.ReadClipboard();
    // A text that is no deck must leave the present one as it was.
    Window.WriteClipboard("no deck");
    Click("Import");
    EXPECT_EQ(DeckLines().size(), 2u);

    // Whoever meant "Export" gets the deck back that was there.
    OpenBuilder({{"wolf_companion", "regular", 3}});
    // Here a deck of one line is replaced by the one of two. That counts as a change, so Exit has
    // to ask first and nothing is saved yet.
    Window.WriteClipboard(code);
    Click("Import");
    EXPECT_EQ(DeckLines().size(), 2u);
    Click("Exit");
    Rest(20);
    EXPECT_TRUE(IsShown("Question"));
    EXPECT_THAT(Saved, testing::IsEmpty());
}

// Clicks, drags, keys and wheel, wherever and as quickly as it goes.
TEST_F(DeckBuilderScreenTest, HasteBreaksNothing) {
    OpenBuilder({{"wolf_companion", "regular", 3}, {"gold_dragon", "regular", 2}});
    // The seed is fixed so that each run draws the same numbers, and the step printed on failure
    // can be found again.
    std::mt19937 random(7);
    const auto any = [&](int count) { return int(random() % unsigned(count)); };
    const auto place = [&] { return Vector2{float(any(1280)), float(any(720))}; };
    constexpr Key keys[] = {Key::Tab, Key::Return, Key::Escape, Key::Space, Key::Backspace, Key::Down};
    for (int i = 0; i < 600; ++i) {
        // Only 30 of the 600 steps are watched; it is switched on again before the last picture.
        IsWatched = i % 20 == 0;
        switch (any(7)) {
        case 0:
            Drag(Cell(any(18)), place());
            break;
        case 1:
            Click(Cell(any(18)));
            break;
        case 2:
            Click(place());
            break;
        case 3:
            PressKey(keys[any(6)]);
            break;
        case 4:
            Wheel(float(any(5) - 2));
            break;
        case 5:
            // Presses and releases need not come in pairs, so the other steps also happen with the
            // button held down.
            any(2) ? PressDown() : LetGo();
            break;
        case 6:
            PointAt(place());
            break;
        }
        if (!IsShown("Deckbuilder")) break; // left by one of the ways out
        // The rule that has to hold after each step: the total shown is the sum of the copies on
        // the lines.
        int cards = 0;
        for (const auto& line : Find("List/Viewport/Content").OnChildren<DeckEntry>())
            cards += line->Quantity().value();
        ASSERT_EQ(Get<Label>("Total").Text(), std::to_string(cards)) << i;
    }
    IsWatched = true;
    KeepPicture("haste");
}

TEST_F(DeckBuilderScreenTest, WiderWindowsShowMoreCards) {
    OpenBuilder({{"wolf_companion", "regular", 3}});
    // Only the width changes. At 1280 there are 18 cells; both the wider and the narrower window
    // must find room for more.
    Window.SetSize(1720, 720);
    Rest(30);
    EXPECT_EQ(Page().size(), 30u);
    KeepPicture("wide");
    Window.SetSize(960, 720);
    Rest(30);
    EXPECT_GT(Page().size(), 18u);
    KeepPicture("narrow");
}

TEST_F(DeckBuilderScreenTest, ADeckThatCanOnlyBeLookedAtStandsAlone) {
    OpenBuilder({{"wolf_companion", "regular", 3}, {"gold_dragon", "regular", 2}}, DeckBuilderMode::ReadOnly);
    KeepPicture("readonly");
    for (const char* hidden : {"Pool", "Save", "Reset", "Rename", "Problems"})
        EXPECT_FALSE(IsShown(hidden)) << hidden;
    // Drags a line off the list, which would take out a copy in a deck that can be changed.
    Drag(Line(0), {20, 20});
    EXPECT_EQ(DeckLines().size(), 2u);
    // Leads straight to the lobby, with no question to answer.
    Click("Exit");
    Wait("LobbyScreen");
}

} // namespace
