#pragma once

#include "engine/Enums.h"

#include <string>
#include <vector>

namespace QueltServerCore {
class GameState;
}

namespace quelt {

// What a player should think of in a phase, worked out from the state of the game.
struct TipsGenerator {
    using State = QueltServerCore::GameState;
    using Lines = std::vector<std::string>;
    using Ids = std::vector<int>;

    struct PhaseTipsResult {
        Lines Tips;
    };

    // The blockers are those that are not declared yet. Phases without advice give no lines.
    static PhaseTipsResult GetPhaseTips(QueltServerCore::GamePhaseEnum phase, const State& state,
                                        const Ids& blockerIds = {});

    static Lines Main(const State& state);
    static Lines End(const State& state);
    static Lines AttackCurEvents();
    static Lines AttackOppEvents(const State& state);
    static Lines Block(const State& state, const Ids& blockerIds);
    static Lines BlockCurEvents(const State& state);
    static Lines BlockOppEvents(const State& state);
};

} // namespace quelt
