#pragma once

#include "ai/AiGameExtensions.h"
#include "ai/DefaultAnswers.h"
#include "engine/GameContext.h"

#include <functional>

namespace QueltServerCore {

// A player made of rules. Whoever runs it tries one after the other: the first that finds a move decides, and
// later ones do nothing. Good for one decision.
class RuleBasedAi : public DefaultAnswers {
public:
    explicit RuleBasedAi(const GameContext& context)
        : RuleBasedAi(context, AiGameExtensions::GetInput(context, false)) {}
    // With what the game waits for, where that is known. The cards need their evaluations.
    RuleBasedAi(const GameContext& context, GameContextInputPtr input)
        : mGameContext(context), mInput(std::move(input)) {}

    const GameContextInput& Input() const { return *mInput; }
    bool IsEnded() const { return mInput->InputType == GameContextInputType::GameEnded; }
    // Null until a rule has found one.
    const GameMovePtr& Move() const { return mMove; }

    void TryMove(const std::function<GameMovePtr()>& rule) {
        if (!mMove) mMove = rule();
    }
    using DefaultAnswers::GetDefaultMove;
    GameMovePtr GetDefaultMove() { return GetDefaultMove(mGameContext.State); }

protected:
    const GameState& state() const { return mGameContext.State; }
    // What cards may do, and the prompts that wait. One of them is empty.
    const std::vector<ActionCard>& actions() const {
        static const std::vector<ActionCard> none;
        const auto* input = dynamic_cast<const GameContextCardInput*>(mInput.get());
        return input ? input->Actions : none;
    }
    const std::vector<EffectInfoPtr>& prompts() const { return state().EffectsQueue(); }

    GameContext mGameContext;

private:
    GameContextInputPtr mInput;
    GameMovePtr mMove;
};

} // namespace QueltServerCore
