#pragma once

#include "board/input/BoardInput.h"

#include <vector>

namespace quelt {

class Battleboard;

// Makes moves of what the player decides about his cards and about what effects ask.
//
// A card from the hand goes into the middle of the table first, and its prompts are answered there: only then
// one move carries the play with all answers. Until then the player can take the card back.
class CardPlays {
public:
    using EffectInfoPtr = QueltServerCore::EffectInfoPtr;
    using EffectInfos = std::vector<EffectInfoPtr>;
    using ChoicePtr = std::shared_ptr<const QueltServerCore::ChoiceEffectInfo>;
    using TargetedPtr = std::shared_ptr<const QueltServerCore::TargetedEffectInfo>;

    static constexpr int NoPower = -1;

    explicit CardPlays(Battleboard& board) : board_(board) {}

    void Play(const ActionCardPtr& card);
    void PlayPower(const ActionCardPtr& card, int powerId);
    // Puts the next prompts of a play; without any, the play is complete.
    void GoOn(const EffectInfos& effects, const ActionCardPtr& card);
    void TakeBack(const ActionCardPtr& card);

    // Without a card the game itself asks.
    void ChooseEffect(const EffectInfos& queue, bool cancelable, const ActionCardPtr& card);
    void Choose(const ChoicePtr& choice, const ActionCardPtr& card);
    void ChooseTargets(TargetedPtr effect, const ActionCardPtr& card, bool canCancel, int powerId);
    void AssignDamage(const std::shared_ptr<const QueltServerCore::AssignDamageEffectInfo>& effect,
                      const ActionCardPtr& card, int powerId);

private:
    using Answers = ISelectTargetForEffectInput::Answers;

    bool IsOffered(const ActionCardPtr& card) const;
    bool IsBeyondTable(const QueltServerCore::EffectInfo& effect) const;
    void Ask(const EffectInfoPtr& effect, const ActionCardPtr& card);
    Answers AnswersForGame(const TargetedPtr& effect, bool canCancel);
    Answers AnswersForPlay(const TargetedPtr& effect, const ActionCardPtr& card);
    Answers AnswersForPower(const TargetedPtr& effect, int powerId, std::function<void()> cancel);
    void MoveTo(QueltServerCore::CardLocation location, const ActionCardPtr& card);

    Battleboard& board_;
};

} // namespace quelt
