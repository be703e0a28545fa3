#pragma once

#include "engine/Enums.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace QueltServerCore {

class IXmlLoader;

// The switches of a game type, with the loader of the game's text resources.
struct GameConfig {
    explicit GameConfig(std::shared_ptr<IXmlLoader> loader) : XmlLoader(std::move(loader)) {}
    static GameConfig GetConfig(GameType gameType, std::shared_ptr<IXmlLoader> loader);

    bool AutoPass = false; // the phases pass for a player who has nothing to do
    // Those who attack one at a time stay out of it when they have left play, or changed sides, before their
    // turn. The game server sends them all the same, so online games must do it, too.
    bool SkipsLostAttackers = false;
    std::shared_ptr<IXmlLoader> XmlLoader;
};

// A prepared board for scripted games: cards by string id with their positions.
struct BoardSetup {
    using Cards = std::vector<std::pair<std::string, CardPosition>>;
    bool EmptyHands = false; // no opening hands are drawn
    Cards P1InPlay, P2InPlay;
};

} // namespace QueltServerCore
