#pragma once

#include "board/StartBattleboardDetails.h"
#include "engine/GameContext.h"
#include "engine/IGameController.h"
#include "engine/ViewManager.h"

#include <functional>
#include <memory>
#include <optional>

namespace quelt {

// A game as its board sees it, whoever runs it: where it stands, what the players see of it, and what
// developers change in it. Those changes are no moves: a saved game goes on without them.
class BoardGame : public QueltServerCore::IGameController {
public:
    using GameContext = QueltServerCore::GameContext;
    using GameMovePtr = QueltServerCore::GameMovePtr;
    using GameState = QueltServerCore::GameState;

    // These two are there once the game has been set up.
    const StartBattleboardDetails& Details() const { return *details_; }
    const GameState& State() const { return context_->State; }

    // Tells the players again what they can do, and what they must.
    void AnnounceInput();

    std::string GetLog() override;
    void Draw(int amount, QueltServerCore::TargetSelectorPlayerEnum player) override;
    void Discard(int amount, bool opponent) override;
    // Of both players.
    void SetGold(int amount) override;
    // Always into the hand.
    void AddCardToLocation(const std::string& cardName, QueltServerCore::CardLocation location) override;

protected:
    void SetUp(StartBattleboardDetails details);
    // The local player's view. Nobody watches for the opponent.
    void RegisterView(std::shared_ptr<QueltServerCore::IView> view);
    // Shows the table as it is before that which the context has still to show.
    void InitUi(const GameContext& start);
    // Shows what the context has recorded; its state becomes that of the game.
    void Show(GameContext context);
    virtual void ShowAction(const QueltServerCore::ViewAction& action) { views_.Execute(action); }
    // The same, and the game goes on from there.
    virtual void ShowAndGoOn(GameContext context) = 0;
    // False while the game goes on. The players are told once that it has ended.
    bool AnnounceEnd();

    std::optional<GameContext> context_;

private:
    void Edit(const std::function<void(GameContext&)>& change);
    void ShowDemands(GameContext& seen);

    std::optional<StartBattleboardDetails> details_;
    QueltServerCore::ViewManager views_;
    bool hasEnded_ = false;
};

} // namespace quelt
