// All cards, as a player leafs through them.
#include "GameFixture.h"

#include "cards/CardDatabaseV2.h"
#include "cards/ItemRepository.h"
#include "cards/XmlLoaders.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"

using namespace platform;
using namespace quelt;
using namespace QueltServerCore;

namespace {

// The gallery is opened with a small, known collection of foils. The repository is emptied again
// in the destructor, so that the next test does not find these entries.
class GalleryTest : public GameFixture {
protected:
    GalleryTest() {
        // Saved before the gallery is opened. An entry with a count of 0 is still shown among the
        // foils: the stepping test finds both names there.
        ItemRepository::SaveAllItems(ItemRepository::FoilCategory, {{"amnesia", 1}, {"time_walker", 0}});
        Click("Gallery");
        Wait("CardsGalleryScreen");
        // The faces are read in the background, in real time.
        for (int i = 0; i < 5000 && !IsShown("amnesia"); ++i) {
            // Frames moves the game's own clock, while the sleep gives the background reading real
            // time. After 5000 turns the loop ends without a failure of its own, and the checks of
            // the test have to notice.
            Frames(1, 0.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        Frames(20, 0.05);
    }
    ~GalleryTest() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        ItemRepository::ClearAllItems();
    }

    // Set, alignment and page in one line, such as "Core Set, All, 1 / 9".
    std::string Told() {
        return Get<Label>("Set/Text").Text() + ", " + Get<Label>("Alignment/Text").Text() + ", " +
               Get<Label>("Count").Text();
    }
    // Cards from the first to the last place of the page.
    std::vector<std::string> Page() {
        std::vector<std::string> names;
        // A place without a card adds nothing, so an empty page gives an empty list.
        for (const auto& place : Find("Slots").Children())
            for (const auto& card : place->Children()) names.push_back(card->Name());
        return names;
    }
    void ClickOn(const char* button) {
        Click(button);
        Frames(20, 0.05);
    }
};

TEST_F(GalleryTest, PagesLeadThroughASetAndBack) {
    EXPECT_EQ(Told(), "Core Set, All, 1 / 9");
    const auto first = Page();
    EXPECT_EQ(first.size(), 8u);
    EXPECT_EQ(first.front(), "amnesia");
    ClickOn("Next");
    EXPECT_EQ(Told(), "Core Set, All, 2 / 9");
    const auto second = Page();
    EXPECT_EQ(second.size(), 8u);
    // Names are compared as text: the second page begins after the last name of the first.
    EXPECT_GT(second.front(), first.back());
    EXPECT_TRUE(Find(second.front()).InChildren<RawImage>()->Texture);
    // Clicked without the pause of ClickOn. From page 2, seven steps lead to 9, the last page, and
    // seven back lead to 2 again.
    for (int i = 0; i < 7; ++i) Click("Next");
    for (int i = 0; i < 7; ++i) Click("Last");
    Frames(60, 0.05);
    EXPECT_EQ(Told(), "Core Set, All, 2 / 9");
    EXPECT_EQ(Page(), second);
    ClickOn("Last");
    EXPECT_EQ(Page(), first);
}

TEST_F(GalleryTest, ACardIsSeenAtCloseRange) {
    const auto cards = Page();
    ClickOn(cards[1].c_str());
    KeepPicture("closeup");
    ASSERT_TRUE(IsShown("Zoom"));
    ClickOn("Zoom/Sheet/After");
    ClickOn("Zoom/Sheet/After");
    EXPECT_TRUE(IsShown("Zoom"));
    PressKey(Key::Escape);
    Frames(5);
    EXPECT_FALSE(IsShown("Zoom"));
    // Stepping two cards on in the closeup must not turn the page beneath it.
    EXPECT_EQ(Page(), cards);
}

TEST_F(GalleryTest, SetsAlignmentsAndFoilsAreSteppedThrough) {
    // The round ends with "All", so the foils below are counted without a filter.
    for (const char* alignment : {"Evil", "Good", "Sage", "Wild", "All"}) {
        ClickOn("Alignment");
        EXPECT_THAT(Told(), testing::HasSubstr(std::string("Core Set, ") + alignment));
    }
    ClickOn("Foils");
    EXPECT_EQ(Told(), "Core Set, All, 1 / 1");
    EXPECT_THAT(Page(), testing::ElementsAre("amnesia", "time_walker"));
    ClickOn("Alignment");
    EXPECT_EQ(Told(), "Core Set, Evil, 0 / 0");
    EXPECT_THAT(Page(), testing::IsEmpty());
    // A new set also puts the alignment back from Evil to All.
    ClickOn("Set");
    EXPECT_EQ(Told(), "Bramble, All, 0 / 0");
    KeepPicture("gallery-no-foils");
    EXPECT_EQ(Get<Label>("NoFoils").Text(), "You have no foils here.\nYou have some in: Core Set");
    ClickOn("Foils");
    EXPECT_FALSE(IsShown("NoFoils"));
    EXPECT_THAT(Told(), testing::StartsWith("Bramble, All, 1 / "));
    // Bramble was the first step; three more lead round to the Core Set again.
    for (const char* set : {"Cinder", "Thistle", "Core Set"}) {
        ClickOn("Set");
        EXPECT_THAT(Told(), testing::StartsWith(std::string(set) + ", All, 1 / "));
    }
    Click("Next");
    Click("Set"); // while cards fly
    Click("Next");
    Click("Back");
    Wait("LobbyScreen");
}

TEST_F(GalleryTest, FoilsOfACollectorAreThereForThePagesNearby) {
    OrvelXmlLoader loader;
    const CardDatabaseV2 cards(loader);
    ItemRepository::Items all;
    for (const DbCard& card : cards.Cards()) all[card.stringId] = 1;
    ItemRepository::SaveAllItems(ItemRepository::FoilCategory, all);
    // There are four sets, so four steps pass through all of them and end at the Core Set.
    for (int i = 0; i < 4; ++i) ClickOn("Set");
    const auto countFoils = [&] {
        return std::ranges::count_if(Find("Pages").AllInChildren<RawImage>(Search::All),
                                     [](const auto& picture) { return picture->Material != nullptr; });
    };
    // A page has eight places, so two pages make 16 pictures with a material.
    EXPECT_TRUE(Until([&] { return countFoils() == 16; })) << countFoils();
    // Three more seconds of game time, to see that the number does not grow once it has been
    // reached.
    Frames(60, 0.05);
    EXPECT_EQ(countFoils(), 16) << "this page and the next";
    for (const std::string& card : Page()) EXPECT_TRUE(Find(card).InChildren<RawImage>()->Material) << card;
}

} // namespace
