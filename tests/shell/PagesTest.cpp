/*
 * Checks widgets that spread things over pages, tabs and rows: the RectPaginator, the
 * GridPagerController, the TabSelectionAnimation and the small helpers of a card scroller. The
 * fixtures build boxes of known size on the ground of a screen, so that places and counts can be
 * worked out by hand. Much of the state changes at the click while the picture follows over the
 * next frames, and the tests look at both moments. Names of boxes serve as results: an item's
 * place is the name of its parent.
 */
#include "foundation/Errors.h"
#include "foundation/KeyValueStore.h"
#include "foundation/Settings.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "shell/widgets/DisableButtonsOnScrollerFill.h"
#include "shell/widgets/GridPagerController.h"
#include "shell/widgets/RectPaginator.h"
#include "shell/widgets/ScrollerElementPositionManager.h"
#include "shell/widgets/ScrollerTextManager.h"
#include "shell/widgets/TabSelectionAnimation.h"
#include "support/ScreenFixture.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::Handle;
using platform::Object;
using platform::Vector2;
using testing::ElementsAre;

namespace {

class PagesTest : public ScreenFixture {
protected:
    // With both anchors in the middle of the parent the size is the one given, whatever the parent
    // measures. Without a parent the box goes on the ground.
    Handle<Object> Box(std::string name, Vector2 size = {100, 100}, Handle<Object> parent = {}) {
        const Handle<Object> box = Object::Make(std::move(name), parent ? parent : Ground());
        box->Box().SetAnchorMin({0.5f, 0.5f});
        box->Box().SetAnchorMax({0.5f, 0.5f});
        box->Box().SetSize(size);
        return box;
    }
    Handle<platform::Button> MakeButton(std::string name) {
        const Handle<Object> box = Box(std::move(name));
        box->Add<platform::Image>();
        return box->Add<platform::Button>();
    }
};

class PaginatorTest : public PagesTest {
protected:
    PaginatorTest() {
        Pages = Ground().Add<RectPaginator>();
        Pages->prevElementsStorage = Box("Before");
        Pages->nextElementsStorage = Box("After");
        Pages->nextPage = MakeButton("Next");
        Pages->prevPage = MakeButton("Back");
        Pages->animTime = 1;
        // The page number counts from 1, so an empty paginator shows page 1 of 1.
        Pages->PageChanged.Add([this](int page, int count) { Shown = {page, count}; });
    }
    void AddLayout(const std::string& name, int slots) {
        PageLayout& layout = Pages->layouts.emplace_back();
        for (int i = 0; i < slots; ++i) layout.rects.push_back(Box(name + std::to_string(i), {40, 60}));
    }
    // Makes new boxes each time. A test that wants to fill again with the same tiles has to call
    // FillPaginator itself.
    void Fill(int count) {
        Items.clear();
        for (int i = 0; i < count; ++i) {
            Items.push_back(Box("Item"));
            Items.back()->Add<platform::Button>();
        }
        Pages->FillPaginator(Items);
    }
    std::string PlaceOf(int item) { return Items[std::size_t(item)]->Parent()->Name(); }

    Handle<RectPaginator> Pages;
    std::vector<Handle<Object>> Items;
    std::pair<int, int> Shown;
};

TEST_F(PaginatorTest, EachPageTakesTheSmallestLayoutThatHasRoom) {
    // No layout has been added yet, so there is no slot for the item.
    EXPECT_THROW(Fill(1), zub::Error);
    for (const auto& [name, slots] : {std::pair("nine", 9), {"four", 4}, {"six", 6}, {"second", 6}})
        AddLayout(name, slots);
    // The layouts are not in order of size, and two of them have six slots, of which the one added
    // first is taken. Twenty items fill pages of 9, 9 and 2; the first page therefore uses "nine"
    // and the last one "four".
    for (const auto& [count, place, pages] :
         {std::tuple(1, "four0", 1), {5, "six0", 1}, {9, "nine0", 1}, {20, "nine0", 3}}) {
        Fill(count);
        EXPECT_EQ(PlaceOf(0), place);
        EXPECT_EQ(Shown, std::pair(1, pages)) << count;
    }
    EXPECT_EQ(PlaceOf(9), "After");
    Pages->NextPageClick();
    Pages->NextPageClick();
    // The number follows the clicks at once, before any tile has moved. On the last page the
    // button stays visible but can no longer be pressed, and a further click changes nothing.
    EXPECT_EQ(Shown, std::pair(3, 3));
    EXPECT_FALSE(Pages->nextPage->IsInteractable());
    EXPECT_TRUE(Pages->nextPage->Owner().IsActive() && Pages->prevPage->IsInteractable());
    Pages->NextPageClick();
    Frames(30);
    // Items of earlier pages are parked in the storage before the page. Item 18 opens the third
    // page, which holds two items.
    EXPECT_EQ(PlaceOf(0) + PlaceOf(9) + PlaceOf(18), "BeforeBeforefour0");
    EXPECT_EQ(Items[18]->Box().Size(), (Vector2{40, 60})) << "it fills its slot";
    Pages->ClearPaginator();
    EXPECT_FALSE(Items[0]);
    EXPECT_FALSE(Pages->prevPage->Owner().IsActive());
    Fill(0);
    EXPECT_EQ(Shown, std::pair(1, 1));
}

TEST_F(PaginatorTest, QueuedPagesMoveFaster) {
    AddLayout("one", 1);
    Fill(4);
    // Counts the time in frames of 0.01 seconds until the item has the given parent, and gives up
    // after five seconds so that a stuck queue fails the test instead of hanging it.
    const auto secondsUntil = [this](int item, const char* place) {
        double seconds = 0;
        for (; PlaceOf(item) != place && seconds < 5; seconds += 0.01) Frame(0.01);
        return seconds;
    };
    for (int i = 0; i < 3; ++i) Pages->NextPageClick();
    secondsUntil(1, "one0");
    EXPECT_FALSE(Items[0]->Need<platform::Button>().IsInteractable());
    EXPECT_NEAR(secondsUntil(2, "one0"), 1, 0.05);
    // With animTime 1 the second item comes a second after the first, but the third after 1 / 1.4,
    // about 0.71 seconds, because the queue has sped up.
    EXPECT_NEAR(secondsUntil(3, "one0"), 1 / 1.4, 0.05);
    Frames(12);
    EXPECT_TRUE(Items[0]->Need<platform::Button>().IsInteractable());
}

TEST_F(PaginatorTest, DestroyedItemsDoNotStopTheQueue) {
    AddLayout("one", 1);
    Fill(4);
    Pages->NextPageClick();
    Frames(3);
    // Destroyed while its page turns. The turn has to pass over the dead handle, and the two
    // clicks that follow must still lead to the fourth page.
    Items[0]->Destroy();
    Pages->NextPageClick();
    Pages->NextPageClick();
    Frames(40);
    EXPECT_EQ(PlaceOf(3), "one0");
}

// As when an answer of the server comes while the player leafs.
TEST_F(PaginatorTest, TilesCanBeUsedAgainAfterFillingAnewWhileAPageTurns) {
    AddLayout("two", 2);
    Fill(4);
    Pages->NextPageClick();
    Frame(0.2);
    EXPECT_FALSE(Items[0]->Need<platform::Button>().IsInteractable());
    // The same tiles are handed in while the turn still holds them locked. The aborted turn has to
    // give them back, or they would stay unusable.
    Pages->FillPaginator(Items);
    Frames(2);
    for (const Handle<Object>& item : Items) EXPECT_TRUE(item->Need<platform::Button>().IsInteractable());
}

TEST_F(PaginatorTest, TilesThatMoveDoNotLookDisabled) {
    AddLayout("two", 2);
    Fill(4);
    Items[3]->Need<platform::Button>().SetInteractable(false);
    Pages->NextPageClick();
    Frames(2);
    // The button is locked during the turn, yet its state stays Normal, so the tile does not take
    // on its disabled look.
    EXPECT_EQ(Items[2]->Need<platform::Button>().State(), platform::ControlState::Normal);
    Frames(12);
    EXPECT_TRUE(Items[2]->Need<platform::Button>().IsInteractable());
    // After a turn the tiles get back what they had before; they are not simply switched on.
    EXPECT_FALSE(Items[3]->Need<platform::Button>().IsInteractable()) << "nobody has allowed it";
}

TEST_F(PagesTest, AGridShowsAPageOfItemsThatItUsesAgain) {
    const Handle<Object> panel = Box("Panel", {550, 300}), item = Box("Tile");
    std::vector<int> shown;
    GridPagerController grid(17, item, panel, [&](int i, Object&) { shown.push_back(i); });
    // Tiles that are not needed are hidden, not destroyed, so the number of active children is the
    // number of items on show.
    const auto active = [&] {
        int count = 0;
        for (const auto& tile : panel->Children()) count += tile->IsActive();
        return count;
    };
    grid.Layout();
    // Tiles of 100 by 100 in a panel of 550 by 300 make five columns and three rows. The 17 items
    // thus need two pages, of 15 and 2.
    EXPECT_EQ(active(), 15);
    // Tile 6 is the second in the second row. A column is 550 / 5 = 110 wide, which leaves 5 on
    // either side of the tile; a row is exactly 100 high.
    EXPECT_EQ(panel->Child(6)->Box().AnchoredPosition(), (Vector2{5 + 110, -100}));
    EXPECT_FALSE(grid.CanScrollDown());
    shown.clear();
    grid.ScrollUp();
    EXPECT_THAT(shown, ElementsAre(15, 16));
    EXPECT_EQ(active(), 2);
    EXPECT_EQ(panel->ChildCount(), 15);
    EXPECT_FALSE(grid.CanScrollUp());
    // Runs past the end. One step down must show items 0 to 14 again, so the grid has to have
    // stayed on its last page.
    grid.Scroll(3);
    grid.ScrollDown();
    EXPECT_EQ(shown.back(), 14);
    panel->Box().SetSize({550, 100});
    grid.ShowItems(7);
    // The room is measured anew: at a height of 100 one row of five is left. The other ten tiles
    // are kept for later.
    EXPECT_EQ(active(), 5) << "as many as there is room for by now";
    EXPECT_TRUE(grid.CanScrollUp());
    EXPECT_EQ(panel->ChildCount(), 15);
}

class TabTest : public PagesTest {
protected:
    TabTest() {
        const Handle<Object> marker = Box("Marker");
        Strip = Ground().Add<TabSelectionAnimation>();
        Strip->selectionRt = marker;
        Strip->selectionImage = marker->Add<platform::Image>();
        // The marker lies over the chosen tab and would otherwise catch the clicks meant for the
        // button below it.
        Strip->selectionImage->BlocksPointer = false;
        // Red without green, so the green part of a button's image tells a chosen tab, 0, from a
        // white one, 1.
        Strip->selectedButtonColor = {1, 0, 0, 1};
        for (int i = 0; i < 3; ++i) {
            TabStruct& tab = Strip->tabs.emplace_back();
            tab.selectButton = MakeButton("Tab" + std::to_string(i));
            // The button must not tint its image by itself, because the tests read the colour that
            // the strip gives it.
            tab.selectButton->Transition = platform::Transition::None;
            tab.selectButton->Box().SetAnchoredPosition({float(200 * i), 0});
            const Handle<Object> page = Box("Page" + std::to_string(i));
            // Well below the tabs, so that an open page, which blocks the pointer, does not cover
            // them.
            page->Box().SetAnchoredPosition({0, -300});
            tab.root = page->Add<platform::CanvasGroup>();
        }
    }
    // The settings outlast the fixture, and a stored page would decide on which tab a later strip
    // opens.
    ~TabTest() override { zub::Settings::Plain().DeleteKey("Lobby.Tab"); }

    // Counts a page as open when it is fully opaque, can be used and takes the pointer. Two pages
    // open at once would show up as two names.
    std::string Pages() {
        std::string seen;
        for (const TabStruct& tab : Strip->tabs)
            if (tab.root->Alpha() == 1 && tab.root->IsInteractable && tab.root->BlocksPointer)
                seen += tab.root->Owner().Name();
        return seen;
    }

    Handle<TabSelectionAnimation> Strip;
};

TEST_F(TabTest, TheStripOpensOnTheTabThatWasChosenLast) {
    Strip->prefsAdress = "Lobby.Tab";
    // What is stored is the name of the page, not the number of the tab. It has to be there before
    // the first frame, in which the strip starts.
    zub::Settings::Plain().SetText("Lobby.Tab", "Page2");
    Frames(5, 0.02);
    EXPECT_EQ(Pages(), "Page2");
    // The marker stands on Tab2, at 2 * 200.
    EXPECT_EQ(Strip->selectionRt->Place().LocalPosition().x, 400);
    Click("Tab1");
    EXPECT_EQ(Strip->CurrentTabIndx, 1);
    EXPECT_EQ(zub::Settings::Plain().GetText("Lobby.Tab"), "Page2") << "not before the page is there";
    Frames(6);
    EXPECT_EQ(Pages(), "Page1");
    EXPECT_EQ(zub::Settings::Plain().GetText("Lobby.Tab"), "Page1");
    EXPECT_EQ(Strip->tabs[1].selectButton->Owner().Need<platform::Image>().Color().g, 0);
    EXPECT_EQ(Strip->tabs[2].selectButton->Owner().Need<platform::Image>().Color().g, 1);
}

TEST_F(TabTest, ByHandOnlyCodeChoosesTheTab) {
    Strip->manualTabSelection = true;
    Frames(3);
    Click("Tab1");
    // -1 means that no tab has been chosen yet; a click does not change that while the strip is
    // set to manual.
    EXPECT_EQ(Strip->CurrentTabIndx, -1);
    Strip->SelectTabManually(2);
    Frames(8);
    EXPECT_EQ(Pages(), "Page2");
}

TEST_F(PagesTest, HelpersFollowTheCardsOfAZone) {
    // A scroller with a fixed end, so the numbers below do not depend on any layout.
    struct Row : ZubBaseScroller {
        int MaxScrollLoc() override { return 5; }
    };
    const Handle<Row> row = Object::Make("Row")->Add<Row>();
    row->scrollLoc = 2;
    const Handle<Object> count = Object::Make("Count", row->Owner());
    const auto label = count->Add<platform::Label>();
    const auto counter = count->Add<ScrollerTextManager>();
    // The expected texts fit the two sides of the row. From 0 upwards it is what lies ahead, 5 - 2
    // = 3, and below 0 it is what lies behind, the scrollLoc of 2.
    for (const auto& [dest, text] : {std::pair(1, "3"), {0, "3"}, {-1, "2"}}) {
        counter->UpdateText(dest);
        EXPECT_EQ(label->Text(), text);
    }

    const Handle<Object> marker = Object::Make("Marker", row->Owner());
    const auto follower = marker->Add<ScrollerElementPositionManager>();
    follower->animController.controller = Object::Make("Queue")->Add<ZubAnimController>();
    follower->scroller = row;
    follower->offset = {1, 0, 0};
    follower->elementToUse = ScrollerElementSelection::last;
    const auto buttons = row->Owner().Add<DisableButtonsOnScrollerFill>();
    buttons->scroller = row;
    buttons->targets = {count->Add<platform::CanvasGroup>()};

    // The handlers are called by hand, and the frames afterwards let the queued animation take
    // place. In an empty row there is nothing to mark and the buttons stay usable.
    follower->OnScrollerRefresh();
    buttons->ScrollerRefreshHandler();
    Frames(2);
    EXPECT_FALSE(marker->IsActive());
    EXPECT_TRUE(buttons->targets[0]->IsInteractable);
    const Handle<Object> card = Object::Make("Card", row->Owner());
    card->Place().SetLocalPosition({7, 0, 0});
    row->SetElements({card});
    follower->OnScrollerRefresh();
    buttons->ScrollerRefreshHandler();
    Frames(2);
    EXPECT_TRUE(marker->IsActive());
    // The place of the last card plus the offset: 7 + 1.
    EXPECT_EQ(marker->Place().LocalPosition().x, 8);
    EXPECT_FALSE(buttons->targets[0]->IsInteractable);
}

} // namespace
