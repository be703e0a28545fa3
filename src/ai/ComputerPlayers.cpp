#include "ai/ComputerPlayers.h"

#include "ai/LuaScriptAi.h"
#include "ai/NewQueltAi.h"
#include "ai/RandomAi.h"
#include "ai/VaskAi.h"
#include "ai/VaskAi2.h"
#include "platform/core/DataFiles.h"

namespace QueltServerCore {

namespace {

// The search is made anew for each decision.
struct SearchPlayer : IQueltAi {
    GameMovePtr NextMove(const GameContext& context) override {
        return VaskAi2(context.State).NextMove(context);
    }
};

} // namespace

std::unique_ptr<IQueltAi> MakeComputerPlayer(const std::string& name, int seed) {
    if (name == "search") return std::make_unique<SearchPlayer>();
    if (name == "random") return std::make_unique<RandomAi>(seed);
    if (name == "VaskAi") return std::make_unique<VaskAi>(zub::ZubRandom(seed));
    if (name == "NewQueltAi") return std::make_unique<NewQueltAi>();
    return std::make_unique<LuaAi>(platform::ReadFile(name));
}

} // namespace QueltServerCore
