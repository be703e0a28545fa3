// Texts that say whom an effect may touch, as cards and scripts hold them; what they mean is looked up in
// running games.
#include "engine/effects/TargetSelector.h"
#include "RunningGames.h"

using namespace QueltServerCore;

namespace {

void select(const TargetSelector& selector, const GameState& state) {
    const GameCard card = state.AllCards().back();
    // The cast gives both list elements one type, which the loop needs. Selectors are tried
    // without a source card and with one.
    for (const GameCard* source : {static_cast<const GameCard*>(nullptr), &card})
        selector.GetEffectTargets({source, state}, true, 0);
    selector.ToString();
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    // The length of the text picks the game, not its content.
    const GameState& state = RunningGames()[size % RunningGames().size()].State;
    // For "ab|c" this is 2 and the parts are "ab" and "c". Without a bar it is the size, so the
    // first part is the whole text and the second is empty.
    const std::size_t bar = std::min(text.find('|'), size);
    // Each parser gets its own try block, so a refusal by one doesn't keep the others from
    // running.
    const auto tryOut = [&](auto&& parse) {
        try {
            select(*parse(), state);
        } catch (const std::exception&) {
        }
    };
    tryOut([&] { return CardRepository::ParseCardsTargetSelector(text, true); });
    tryOut([&] { return CardRepository::ParsePlayerTargetSelector(text, false); });
    tryOut([&] {
        return CardRepository::ParseTargetSelector(text.substr(0, bar), text.substr(std::min(bar + 1, size)),
                                                   true);
    });
    return 0;
}
