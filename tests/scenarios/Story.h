#pragma once

#include "engine/Scenario.h"

#include <nlohmann/json.hpp>

namespace QueltServerCore {

// One step of a story: a move in words, and what must be so after it.
//
//     ["play fire on Bob", {"Bob health": 25, "Ann fire zone": "Discard"}]
//
// docs/tools.md lists the words.
struct StoryStep {
    using Json = nlohmann::ordered_json;

    explicit StoryStep(const Json& step);

    std::string Name; // for messages
    Json Move;        // in words, or a move record
    Json Expected = Json::object();

    // The move as it is meant in this position.
    GameMovePtr FindMove(const GameContext& game) const;
    // What is otherwise than expected; empty when all is well. `happened` comes from PlayAndDescribe.
    std::string Differences(const Json& happened, const Scenario& story) const;
};

} // namespace QueltServerCore
