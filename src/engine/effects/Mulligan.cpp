/*
 * Offers the opening hand as targets, then swaps the chosen cards for new ones at a price in
 * health. GetTargets builds the choice from the hand of the source card's owner, and Execute works
 * on the targets that come back. It checks every one before it moves, draws or charges anything,
 * so an invalid target leaves the game as it was.
 */
#include "engine/effects/Mulligan.h"

#include "engine/effects/EffectContext.h"
#include "engine/EngineLog.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"

namespace QueltServerCore {

Mulligan::Mulligan() {
    MinTargets = 0;
    MaxTargets = 5;
    Public = false;
    AiTargetMode = QueltServerCore::AiTargetMode::Ai;
}

std::string Mulligan::Description() const {
    return "Choose any number of cards and put them on the bottom of your deck. Draw that many cards. Lose 1 "
           "health for each card chosen.";
}

std::vector<EffectTarget> Mulligan::GetTargets(const CardProcessRequest& request, int) const {
    std::vector<EffectTarget> targets;
    for (const GameCard& card : request.State.GetCards(CardLocation::Hand, request.Card->OwnerId))
        targets.emplace_back(card, request.State);
    return targets;
}

void Mulligan::Execute(GameContext& context, const EffectContext& instance) const {
    LogInfo(context, "Executing Mulligan effect {}", GetMembers().ClassName);
    const auto& chosen = dynamic_cast<const TargetedEffectContext&>(instance).Targets;
    if (chosen.empty()) return;
    GameState& state = context.State;
    const int playerId = instance.Source->OwnerId;
    CardList cards;
    for (const EffectTarget& target : chosen) {
        const GameCard* card = state.FindCard(target.Id);
        if (!card || card->Location != CardLocation::Hand || card->ControllerId(state) != playerId)
            throw zub::InvalidOperationError("Invalid target");
        cards.push_back(*card);
    }
    // Shuffled, so that the order under the deck does not follow the order of choice.
    zub::ShuffleList(cards, state.Random);
    context.MoveCards(cards, CardLocation::Deck, MoveCardReason::Mulligan, true);

    const int count = static_cast<int>(cards.size());
    // Drawn after the move, so a short deck can deal the same cards again. Three chosen cards mean
    // three drawn and 3 health lost.
    context.DrawCards(playerId, count);
    const int health = count * HealthForEach;
    context.AddPlayerBuff(PlayerHealBuff(-health, playerId, nullptr, BuffTiming::Permanent));
    state.EditPlayer(playerId).AddHealth(-health);
    context.ShowPlayer(playerId);
}

const zub::MemberTable& Mulligan::GetMembers() const {
    static const zub::MemberTable table{"Mulligan", &TargetedEffect::GetMembers()};
    return table;
}

} // namespace QueltServerCore
