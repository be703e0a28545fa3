#pragma once

#include "ai/GameContextInput.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "engine/scripting/ScriptViews.h"
#include "foundation/Exceptional.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QueltServerCore {

class ICardDatabaseV2;
class IXmlLoader;

// Lets a script play a game move by move, without a board. A step that fails raises a script error and leaves
// the game as it was. The host that wants such games makes the object and hands it to its script.
class ScriptGame {
public:
    using Texts = std::vector<std::string>;

    explicit ScriptGame(GameContext context) : gameContext(std::move(context)) {}
    // With a loader the script can also begin a game of its own.
    ScriptGame(GameContext context, std::shared_ptr<IXmlLoader> loader);

    GameContext gameContext; // after the last operation

    // A new game. Hands are lists such as {"2 gorm", "1 ceasefire"}; the decks hold the same cards. Without a
    // second hand both players have the first one's.
    void Init(const Texts& p1Hand, const std::optional<Texts>& p2Hand) { InitWith(30, p1Hand, 30, p2Hand); }
    void InitWith(int health1, const Texts& p1Hand, int health2, const std::optional<Texts>& p2Hand);

    void ExecuteMove(const GameMove& move);
    void Pass();
    void PassAs(PassEnum type);
    void PassTillPhase(const ScriptGamePlayer& player, GamePhaseEnum phase);
    // The computer player makes the move of whoever must act.
    void DoAi();

    GameContextInputType GetInputType() const;
    GamePhaseEnum GetPhase() const;

    // Cards are named by string id, powers and choices by a part of their description.
    void PlayCard(const std::string& stringId);
    void PlayCardWithInputs(const std::string& stringId, int choiceIndex);
    void DeclareAttackers(const ScriptCards& cards);
    void DeclareAttackersSeparate(const ScriptCards& cards);
    // Does nothing when the first card cannot block every attacker.
    void DeclareBlockers(const ScriptCards& cards);
    void ActivatePower(const ScriptCard& card, const std::string& description);
    void Discard(TargetSelectorPlayerEnum player, int count);
    void Draw(TargetSelectorPlayerEnum player, int count);

    // Answers to the prompts of a source card.
    void ChooseEffect(const std::string& sourceStringId, const std::string& description);
    void SelectTarget(const std::string& sourceStringId, const std::optional<ScriptCard>& card);
    void SelectTargetOf(const std::string& sourceStringId, const ScriptCard& card,
                        const std::string& description);
    void SelectTargetPlayer(const std::string& sourceStringId, TargetSelectorPlayerEnum player);
    void SelectTargets(const std::string& sourceStringId, const ScriptCards& cards);

private:
    std::shared_ptr<IXmlLoader> _loader;
    std::shared_ptr<ICardDatabaseV2> cardDB;

    std::shared_ptr<const DeckOptions> readHand(const Texts& hand) const;
    void execute(const zub::Exceptional<GameMovePtr>& move);
};

const platform::LuaClass<ScriptGame>& LuaTypeOf(const ScriptGame*);

} // namespace QueltServerCore
