/*
 * Maps a name to a computer player, and holds the adapter that lets the search play for either
 * side.
 */
#include "ai/ComputerPlayers.h"

#include "ai/LuaScriptAi.h"
#include "ai/NewQueltAi.h"
#include "ai/RandomAi.h"
#include "ai/VaskAi.h"
#include "ai/VaskAi2.h"
#include "platform/core/DataFiles.h"

namespace QueltServerCore {

namespace {

// Searches for whoever must act.
class SearchPlayer : public IQueltAi {
public:
    GameMovePtr NextMove(const GameContext& context) override {
        const int playerId = context.State.ActingPlayer().PlayerId();
        // A search serves the player it was built for, so it is built anew when somebody else must
        // act and used again otherwise.
        if (!search_ || search_->PlayerId() != playerId) search_.emplace(context.State);
        return search_->NextMove(context);
    }

private:
    std::optional<VaskAi2> search_; // kept, because it keeps the memory that it works in
};

} // namespace

std::unique_ptr<IQueltAi> MakeComputerPlayer(const std::string& name, int seed) {
    if (name == "search") return std::make_unique<SearchPlayer>();
    if (name == "random") return std::make_unique<RandomAi>(seed);
    if (name == "VaskAi") return std::make_unique<VaskAi>(zub::ZubRandom(seed));
    if (name == "NewQueltAi") return std::make_unique<NewQueltAi>();
    // No known name matched, so the name is taken as a path. The script player gets no seed.
    return std::make_unique<LuaAi>(platform::ReadFile(name));
}

} // namespace QueltServerCore
