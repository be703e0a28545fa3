// Whether the deck builder keeps up with a hasty player: every frame while pages are turned, and while a
// search is typed. There are three copies and a foil of every card.
#include "GameWindow.h"

#include "cards/CardDatabaseV2.h"
#include "cards/XmlLoaders.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "shell/nav/Nav2Screen.h"

#include <thread>

using namespace quelt;
using namespace QueltServerCore;
using platform::InputEvent;

namespace {

class Builder : public GameWindow {
public:
    Builder() : GameWindow("Deckbuilder2") {
        // The call of Open below dereferences the Nav2Screen it finds, so the loaded scene gets a
        // few frames first.
        for (int i = 0; i < 3; ++i) Frame();
        OrvelXmlLoader loader;
        const CardDatabaseV2 cards(loader);
        std::vector<DeckItem> pool, deck;
        for (const DbCard& card :
             ListCardsExtensions::GetCardsBySets(cards.Cards(), {Expansions::coreset, Expansions::bramble,
                                                                 Expansions::cinder, Expansions::thistle})) {
            pool.push_back({card.stringId, DeckItem::VARIANT_FOIL, 1});
            pool.push_back({card.stringId, DeckItem::VARIANT_REGULAR, 3});
            // The first 30 cards, two of each, make a deck of 60.
            if (deck.size() < 30) deck.push_back({card.stringId, DeckItem::VARIANT_REGULAR, 2});
        }
        DeckBuilderStart::Open(
            *platform::Find<Nav2Screen>(), pool, Deck(deck), "Benchmark", 0, [](const auto&) {},
            [](const Deck&) { return ValidationResults(); }, DeckBuilderMode::Online);
        const double start = Seconds();
        // The builder counts as open when its view exists and the button for the next page can be
        // pressed. OpeningSeconds therefore includes the frames and the pauses of a millisecond
        // between them, but not the call of Open itself.
        do {
            Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            View = platform::Find<DeckBuilderView>();
        } while (!View || !View->nextPageBtn->IsInteractable());
        OpeningSeconds = Seconds() - start;
        // Lets the opening settle, outside both OpeningSeconds and the measured frames.
        for (int i = 0; i < 60; ++i) Frame();
    }

    platform::Handle<DeckBuilderView> View;
    double OpeningSeconds = 0;
};

// Five pages a second, to the last one and back.
void TurnPages(benchmark::State& state) {
    Builder builder;
    bool isForward = true;
    int frame = 0, pages = 0;
    for (auto _ : state) {
        if (++frame % 12 == 0) {
            const auto& way = isForward ? builder.View->nextPageBtn : builder.View->prevPageBtn;
            // A button that can't be pressed is taken for the end of the way. That attempt only
            // turns the direction round; the first page back follows 12 frames later. The click
            // handler runs before MeasureFrame, so the times show only what it leaves to the
            // frame.
            if (way->IsInteractable()) {
                way->OnClick.Raise();
                ++pages;
            } else {
                isForward = !isForward;
            }
        }
        builder.MeasureFrame(state);
    }
    state.counters["pages"] = pages;
    state.counters["opening_ms"] = 1000 * builder.OpeningSeconds;
    builder.Report(state);
}
BENCHMARK(TurnPages)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3000);

// Five letters a second.
void TypeSearch(benchmark::State& state) {
    Builder builder;
    builder.View->searchBox->Activate();
    // A \b is not typed but empties the box, which starts the next search. At frame 72, for
    // example, the index is 72 / 12 = 6, the first \b, right after "dragon". After 39 characters
    // the text starts again.
    const std::string words = "dragon\bwolf draw a card\bexpend\bchampion";
    int frame = 0;
    for (auto _ : state) {
        if (++frame % 12 == 0) {
            const char letter = words[static_cast<std::size_t>(frame / 12) % words.size()];
            if (letter == '\b') {
                builder.View->searchBox->SetText("");
            } else {
                InputEvent typed{InputEvent::Kind::TextTyped};
                typed.Text = letter;
                // Queued rather than applied: the Input stage of the next frame takes it, so the
                // cost of handling a letter falls into the measured time. SetText above runs
                // before that time starts.
                builder.Input.push_back(typed);
            }
        }
        builder.MeasureFrame(state);
    }
    builder.Report(state);
}
BENCHMARK(TypeSearch)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3000);

} // namespace

BENCHMARK_MAIN();
