// A deck is built by mouse and keys.
#include "GameFixture.h"

#include "cards/CardDatabaseV2.h"
#include "cards/XmlLoaders.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/Selectable.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "screens/deckbuilder/view/DeckEntry.h"
#include "shell/nav/Nav2Screen.h"

using namespace platform;
using namespace quelt;
using namespace QueltServerCore;
using testing::ElementsAre;

namespace {

class DeckBuilderScreenTest : public GameFixture {
protected:
    ~DeckBuilderScreenTest() override {
        Window.SetSize(1280, 720);
        EXPECT_THAT(Errors, testing::IsEmpty());
    }

    // With three of each card and a foil of the first ones, and two problems as long as there are no two cards.
    void OpenBuilder(std::vector<DeckItem> deck = {}, DeckBuilderMode mode = DeckBuilderMode::Online) {
        OrvelXmlLoader loader;
        const CardDatabaseV2 cards(loader);
        std::vector<DeckItem> pool;
        for (const DbCard& card : ListCardsExtensions::GetCardsBySets(
                 cards.Cards(),
                 {Expansions::coreset, Expansions::bramble, Expansions::cinder, Expansions::thistle})) {
            if (pool.size() < 40) pool.push_back({card.stringId, DeckItem::VARIANT_FOIL, 1});
            pool.push_back({card.stringId, DeckItem::VARIANT_REGULAR, 3});
        }
        const auto validate = [](const Deck& made) {
            if (made.CardCount() >= 2) return ValidationResults();
            return ValidationResults("Too few cards").Add("Too dull");
        };
        DeckBuilderStart::Open(*Find<Nav2Screen>(), pool, Deck(std::move(deck)), "Hollow Pack", 0,
                               [this](const DeckBuilderProduct& product) { Saved.push_back(product); }, validate,
                               mode);
        Wait("Deckbuilder2");
        // Pictures are read in the background, in real time.
        for (int i = 0; i < 5000 && ScreenFixture::Find("Wheel").IsActive(); ++i) Rest(1);
        Rest(30);
    }
    void Rest(int frames) {
        for (int i = 0; i < frames; ++i) {
            Frames(1, 0.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    template <class T>
    static Handle<T> Find() {
        return platform::Find<T>();
    }

    std::vector<std::string> Page() {
        std::vector<std::string> names;
        for (const auto& cell : ScreenFixture::Find("Cards").Children())
            if (cell->IsActive()) names.push_back(cell->Name());
        return names;
    }
    // "2 Wolf" for each line.
    std::vector<std::string> DeckLines() {
        std::vector<std::string> lines;
        for (const auto& line : ScreenFixture::Find("List/Viewport/Content").OnChildren<DeckEntry>())
            lines.push_back(line->qtyText->Text() + " " + line->Owner().Name());
        return lines;
    }
    Vector2 Cell(int place) { return MiddleOf(*ScreenFixture::Find("Cards").Child(place)); }
    Vector2 Line(int place) { return MiddleOf(*ScreenFixture::Find("List/Viewport/Content").Child(place)); }

    void Picture(const std::string& name) {
        if (const char* folder = std::getenv("QUELT_PICTURES")) Save(std::string(folder) + "/" + name + ".png");
    }

    std::vector<DeckBuilderProduct> Saved;
};

TEST_F(DeckBuilderScreenTest, Looks) {
    OpenBuilder({{"gold_dragon", "regular", 2}, {"wolf_companion", "regular", 3}});
    Picture("start");
    Click("Next");
    Rest(20);
    Picture("next");
    Drag(Cell(0), Line(0));
    Picture("dropped");
    Click("Search");
    Type("wolf");
    Rest(20);
    Picture("search");
}

} // namespace
