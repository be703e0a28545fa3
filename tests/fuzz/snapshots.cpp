// Snapshots of games, as a damaged or foreign save could hold them: applied to a new game, which is then
// played on.
#include "engine/StateSnapshot.h"
#include "JsonInput.h"
#include "RunningGames.h"

using namespace QueltServerCore;

namespace {

std::string example(unsigned seed) {
    const GameContext& game = RunningGames()[seed % RunningGames().size()];
    return StateSnapshotExtensions::ToSnapshot(game.State, 1).ToJson();
}

} // namespace

extern "C" std::size_t LLVMFuzzerCustomMutator(std::uint8_t* data, std::size_t size, std::size_t maxSize,
                                               unsigned seed) {
    return JsonInput::Mutate(data, size, maxSize, seed, example);
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static const GameContext start = NewRandomGame(1, GameType::AI);
    try {
        const std::string_view text(reinterpret_cast<const char*>(data), size);
        GameContext game = start;
        StateSnapshotExtensions::FromSnapshot(game.State, StateSnapshot::FromJson(text));
        PlayOn(std::move(game), 12);
    } catch (const std::exception&) {
    }
    return 0;
}
