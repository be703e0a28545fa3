#pragma once

#include "engine/effects/EffectInfo.h"
#include "engine/Enums.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class GameContext;
class GameMove;
class GamePlayer;
class GameState;
struct ActionCard;
struct GameCard;
struct PowerData;

// Where a pass of the acting player leads, for display.
struct NextPhaseInfo {
    int PhasePlayerId = 0;
    GamePhaseEnum Phase = GamePhaseEnum::Cur_MainPhase;
    bool Endturn = false;
};

enum class PropertyId : int;

// What a card may do in a phase, or what any card may.
struct CardActions {
    bool Play = false, UsePowers = false, Attack = false, Block = false, TakeDamage = false;
    bool Any() const { return Play || UsePowers || Attack || Block || TakeDamage; }
};

// How the game goes on once a phase has dealt with a pass.
enum class AfterPass : int {
    Wait,          // for a move of the initiative player
    Pass,          // the new phase is passed at once
    ResolveEffects // the waiting effects are resolved
};

// One step of a turn: what a pass does in it, what a card may do in it, what the acting player is warned of.
// There are two objects of each phase for the whole program, entered for the first time or again, so a phase
// is held by reference.
class GamePhase {
public:
    // Throws an OutOfRangeError for a number that is no phase.
    static const GamePhase& Get(GamePhaseEnum name, bool firstTime);
    virtual ~GamePhase() = default;

    const bool FirstTime; // changes only where a pass is shown to lead
    virtual GamePhaseEnum Name() const = 0;
    // The acting player passes. Call GameContext::Pass, which also does what follows.
    virtual AfterPass Process(GameContext& context) const = 0;
    virtual std::vector<std::string> GetWarnings(const GameState& state) const;
    NextPhaseInfo NextPhase(const GameState& state) const;
    CardActions ActionsOf(const GameCard& card, const GameState& state) const;
    // The same, given as `can`, with the card's powers. `fast` leaves out the prompts that playing it would
    // raise.
    ActionCard GetActionCard(const GameCard& card, CardActions can, const GameState& state, bool fast) const;
    // The same for a computer player that looks ahead: of powers it tells the ids only.
    static ActionCard GetBareActionCard(const GameCard& card, CardActions can, const GameState& state);

    bool Is(GamePhaseEnum name) const { return Name() == name; }
    bool Is(std::initializer_list<GamePhaseEnum> names) const;

    bool CanPlay(const GameCard& card, const GameState& state, bool ignoreLocation, bool ignorePhase,
                 bool ignoreCost, bool useActingPlayer) const;
    bool CanUsePowers(const GameCard& card, const GameState& state) const;
    bool CanAttack(const GameCard& card, const GameState& state) const;
    bool CanBlock(const GameCard& card, const GameState& state, bool ignorePhase, bool ignoreLocation) const;
    std::vector<PowerData> GetCardPowers(const GameCard& card, const GameState& state) const;
    std::vector<EffectInfoPtr> GetEffects(const GameCard& card, const GameState& state) const;
    // The prompts that the move would put to the acting player, ready to be cancelled and continued. `move`
    // may be null.
    std::vector<EffectInfoPtr> GetEffectInfo(const GameState& state, const GameMove* move) const;

protected:
    explicit GamePhase(bool firstTime) : FirstTime(firstTime) {}

    // What cards may do in the phase.
    virtual CardActions Allowed() const { return {}; }

    // Whether the game passes for a player who can do nothing.
    static bool AutoPass(const GameContext& context);
    // A player who passes for the whole turn is left alone.
    static void ResetPassType(GameContext& context, TargetSelectorPlayerEnum player, bool clearAttackers);
    // Gives the initiative to the player in a new phase. It is passed at once when the player is to pass
    // without being asked, or `passOn` is set.
    static AfterPass Enter(GameContext& context, GamePhaseEnum phase, bool firstTime,
                           TargetSelectorPlayerEnum player, bool passOn = false);
    static bool PassesUnasked(const GameContext& context, TargetSelectorPlayerEnum player);
    static AfterPass ReturnToMainPhase(GameContext& context, bool firstTime);
    static AfterPass EndCombat(GameContext& context, bool firstTime);
    // Adds the text and the card that gave the player the property, if the player has it.
    static void AddPropertyWarning(std::vector<std::string>& warnings, const GameState& state, int playerId,
                                   PropertyId property, std::string_view text);

private:
    std::vector<EffectInfoPtr> promptsOf(const GameState& before, const GameContext& play) const;
};

} // namespace QueltServerCore
