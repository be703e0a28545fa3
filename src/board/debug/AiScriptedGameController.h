#pragma once

#include "board/debug/GameController.h"
#include "engine/GameConfig.h"
#include "shell/popups/ButtonInfo.h"

namespace quelt {

class Battleboard;
class BattleboardUIController;

// Games against the computer that a StartGameBase starts. They go on from saved moves, and developers can
// look at how the computer decides.
class AiScriptedGameController : public GameController {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<BattleboardUIController> uiController;
    platform::Handle<Battleboard> battleboard;

    // What whoever starts the game sets.
    std::optional<QueltServerCore::BoardSetup> BoardSetup;
    ButtonInfo Reset; // for a game that can't go on
    std::function<void()> onExit;

    void StartGame() override;
    // Throws what a person's move failed with, so that he gets his input back.
    void ExecuteMove(GameMovePtr move, bool isOpp) override;
    // Builds the table and goes on after these moves. The last turns are shown, all before is not.
    void ReplayEvents(const std::vector<GameMovePtr>& moves, const ViewPtr& view);
    void OnAbnormalSituation() override;

protected:
    void SetAIDebugInput(const GameContext& context, Continuation onDone) override;

private:
    using EffectInfoPtr = std::shared_ptr<const QueltServerCore::EffectInfo>;

    bool ShowMoves(const std::vector<GameMovePtr>& moves, const ViewPtr& view);
    // What the developer is to look at; false when there is nothing.
    bool ShowThoughts(const GameContext& context, const Continuation& onDone);
    void PushDebugInput(const Continuation& onDone, EffectInfoPtr prompt);
};

} // namespace quelt
