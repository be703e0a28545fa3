#pragma once

#include "engine/effects/TargetedEffect.h"

#include <string>

namespace QueltServerCore {

class DrawCardsEffect : public TargetedEffect {
public:
    explicit DrawCardsEffect(int cardsToDraw = 0) : CardsToDraw(cardsToDraw) { CanCancel = false; }
    int CardsToDraw;

    std::string Description() const override;
    void ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                           const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

class DiscardCardEffect : public TargetedEffect {
public:
    DiscardCardEffect();
    // Discards from the current player's hand.
    DiscardCardEffect(int minTargets, int maxTargets, bool endOfTurn);
    bool EndOfTurn = false; // then no card minds being discarded

    int Discards() const override { return MinTargets; }
    std::string Description() const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    std::shared_ptr<TargetedEffect> SetTargetSelector(TargetSelectorPtr selector) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Plays the first target as if from hand, and pays for it.
class PlayCardEffect : public TargetedEffect {
public:
    std::string Description() const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

class PutIntoPlayEffect : public TargetedEffect {
public:
    bool IgnorePlayTriggers = true;
    bool PayPlayCosts = false;

    std::string Description() const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

class MoveCardEffect : public TargetedEffect {
public:
    CardLocation Loc = CardLocation::Hand;
    bool OnlyIfOwnerChanged = false; // only champions that somebody else controls
    TargetSelectorPlayerEnum Player =
        TargetSelectorPlayerEnum::Current; // cards stay with their player all the same
    bool Bottom = false;
    MoveCardReason Reason = MoveCardReason::Move;
    CardPosition Position = CardPosition::Prepared; // None keeps a champion's position

    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

class BanishTargetEffect : public TargetedEffect {
public:
    std::string Description() const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    std::shared_ptr<TargetedEffect> SetTargetSelector(TargetSelectorPtr selector) const override;
    std::vector<EffectTarget> GetTargets(const CardProcessRequest& request, int queuePlayerId) const override;
    const zub::MemberTable& GetMembers() const override;
};

class BreakTargetChampionEffect : public TargetedEffect {
public:
    std::string Description() const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    std::vector<EffectTarget> GetTargets(const CardProcessRequest& request, int queuePlayerId) const override;
    const zub::MemberTable& GetMembers() const override;
};

// Returns the effect's own card from the discard pile to the hand.
class Recall : public Effect {
public:
    void Execute(GameContext& context, const EffectContext& instance) const override;
    std::string Description() const override;
    const zub::MemberTable& GetMembers() const override;
};

class PutTokenIntoPlay : public TargetedEffect {
public:
    std::string TokenType;   // "wolf" makes the card wolf_token
    std::string Count = "1"; // a number, or a selector text whose cards are counted
    bool Blitz = false;
    CardPosition Position = CardPosition::Prepared;

    std::string Description() const override;
    void ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                           const TargetedEffectContext& instance) const override;
    int GetCount(const GameState& state) const;
    const zub::MemberTable& GetMembers() const override;
};

// Banishes champions and gives their controllers tokens instead. The effects among its children then act on
// each token.
class TransformEffect : public TargetedEffect {
public:
    std::string TokenType;
    CardPosition Position = CardPosition::Prepared;

    std::string Description() const override;
    void ApplyCardEffect(const CardList& targets, GameContext& context,
                         const TargetedEffectContext& instance) const override;
    const zub::MemberTable& GetMembers() const override;
};

// --- Steps that playing a card by a move shares with these effects ---

// A new token of that kind, which has not entered any zone yet.
GameCard LoadToken(GameState& state, const std::string& tokenType, int ownerId);
// The card's controller pays one gold. Test before whether that is possible.
void PayForCard(GameContext& context, const GameCard& card);
// The initiative player's other cards hear that an ally was played.
void TriggerAllies(GameContext& context, const GameCard& played);
// Shows the event card to all and queues its effect, and after it the step that discards the card.
void CastEvent(GameContext& context, const GameCard& card);

} // namespace QueltServerCore
