#pragma once

namespace QueltServerCore {

class GameState;
struct GameCard;

// What it is worth to the opponent of a card's controller to break this card in combat. The rules use it to
// propose how combat damage is split, so it must come out the same as on the game server.
float BreakCombatTargetValue(const GameCard& card, const GameState& state);

} // namespace QueltServerCore
