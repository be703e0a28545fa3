#pragma once

#include "engine/scripting/ScriptViews.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QueltServerCore {

class GameMove;
class IXmlLoader;
enum class GameContextInputType : int;

// Lets a script play a game move by move, without a board. Whoever runs scripted games makes one and hands it
// to the script. What fails leaves the game as it was and becomes an error of the script.
class ScriptGame {
public:
    // The loader is needed for Init only.
    explicit ScriptGame(GameContext context, std::shared_ptr<IXmlLoader> loader = nullptr);

    GameContext gameContext;

    // A player who is seen in the newest state of the game.
    ScriptGamePlayer Player(int playerId) const;

    // Starts a new game. A hand lists texts such as "2 gorm"; the deck holds equal numbers of these cards.
    // Without a second hand both players have the same.
    using Hand = std::vector<std::string>;
    void Init(int health1, const Hand& hand1, int health2, const std::optional<Hand>& hand2);

    void ExecuteMove(const GameMove& move);
    void Pass();
    void Pass(PassEnum passType);
    void PassTillPhase(const ScriptGamePlayer& initiativePlayer, GamePhaseEnum phase);
    // The computer player makes the next move for whoever must act.
    void DoAi();

    GameContextInputType GetInputType() const;
    GamePhaseEnum GetPhase() const;

    // Cards and prompts are named by the string ids of cards, powers and choices by a part of their text.
    void PlayCard(const std::string& cardId);
    void PlayCardWithInputs(const std::string& cardId, int choiceIndex);
    void DeclareAttackers(const ScriptCards& attackers, bool separate);
    // Does nothing unless the first card can block every attacker.
    void DeclareBlockers(const ScriptCards& blockers);
    void ActivatePower(const ScriptCard& card, const std::string& description);
    void ChooseEffect(const std::string& sourceId, const std::string& description);
    void Discard(TargetSelectorPlayerEnum player, int count);
    void Draw(TargetSelectorPlayerEnum player, int count);
    // Without a card an optional prompt is declined.
    void SelectTarget(const std::string& sourceId, const std::optional<ScriptCard>& card);
    void SelectTarget(const std::string& sourceId, const ScriptCard& card, const std::string& description);
    void SelectTargetPlayer(const std::string& sourceId, TargetSelectorPlayerEnum player);
    void SelectTargets(const std::string& sourceId, const ScriptCards& cards);

private:
    void apply(const std::function<void(GameContext&)>& operation);

    std::shared_ptr<IXmlLoader> loader_;
};

const platform::LuaClass<ScriptGame>& LuaTypeOf(const ScriptGame*);

} // namespace QueltServerCore
