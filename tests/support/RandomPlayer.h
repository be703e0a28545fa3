#pragma once

#include "cards/CardDatabaseV2.h"
#include "cards/CardRepository.h"
#include "cards/XmlLoaders.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "foundation/ListExtensions.h"

namespace QueltServerCore {

// The game's own cards, read once.
struct Cards {
    std::shared_ptr<IXmlLoader> Loader = std::make_shared<OrvelXmlLoader>();
    std::shared_ptr<CardDatabaseV2> Database = std::make_shared<CardDatabaseV2>(*Loader);
    std::shared_ptr<CardRepository> Repository = std::make_shared<CardRepository>(Loader, Database);
};

inline Cards& RealCards() {
    static Cards cards;
    return cards;
}

// A game with two decks of 30 random cards, ready for the first answer to the mulligans.
inline GameContext NewRandomGame(int seed, GameType type) {
    std::vector<GamePlayer> players;
    for (int id : {0, 1}) {
        GamePlayer::Identity identity;
        identity.PlayerId = id;
        identity.Name = id == 0 ? "Ann" : "Bob";
        players.emplace_back(identity, 30);
    }
    GameState state(zub::ZubRandom(seed), GameConfig::GetConfig(type, RealCards().Loader),
                    RealCards().Repository, [](const std::string&) { return false; });
    GameContext context(std::move(state), players);
    context.StartGame2(*RealCards().Database, nullptr);
    return context;
}

// Does anything that is allowed. Picks moves with a generator of its own, so that the game's is left to the
// rules.
class RandomPlayer {
public:
    explicit RandomPlayer(int seed) : random_(seed) {}

    GameMovePtr NextMove(const GameContext& context) {
        const GameState& state = context.State;
        if (!state.ResolvingTriggers()) return act(context);
        const std::vector<EffectInfoPtr>& prompts = state.EffectsQueue();
        const EffectInfoPtr& prompt = prompts[random_.Range(static_cast<int>(prompts.size()))];
        if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(prompt.get())) {
            std::vector<EffectTarget> targets = targeted->Targets;
            zub::ShuffleList(targets, random_);
            const int offered = static_cast<int>(targets.size());
            const int least = std::min(targeted->Optional ? 0 : targeted->MinTargets, offered);
            const int most = std::max(std::min(targeted->MaxTargets, offered), least);
            targets.resize(static_cast<std::size_t>(least + random_.Range(most - least + 1)));
            return std::make_shared<ResolveTargetedEffectMove>(prompt->Id, targets);
        }
        if (const auto* choice = dynamic_cast<const ChoiceEffectInfo*>(prompt.get())) {
            std::vector<int> available;
            for (std::size_t i = 0; i < choice->Choices.size(); ++i)
                if (choice->Choices[i].Available) available.push_back(static_cast<int>(i));
            if (available.empty()) available = {0};
            return std::make_shared<ResolveChoiceEffectMove>(
                prompt->Id, available[std::size_t(random_.Range(static_cast<int>(available.size())))]);
        }
        if (const auto* split = dynamic_cast<const AssignDamageEffectInfo*>(prompt.get())) {
            std::vector<DamageAssignment> answer = split->Assignments;
            if (split->EventEffect)
                for (std::size_t i = 0; i < split->Sources.size(); ++i)
                    answer.push_back({split->Sources[i].CardId, split->Targets[i].Id, split->Targets[i].Type,
                                      split->Sources[i].Damage, split->Sources[i].DamageType});
            return std::make_shared<ResolveAssignDamageEffectMove>(prompt->Id, answer);
        }
        return std::make_shared<ResolveEffectMove>(prompt->Id);
    }

private:
    zub::ZubRandom random_;

    GameMovePtr act(const GameContext& context) {
        std::vector<GameMovePtr> moves{std::make_shared<PassMove>()};
        std::vector<int> attackers, blockers;
        for (const ActionCard& card : context.GetActionCards(true)) {
            if (card.CanPlay) moves.push_back(std::make_shared<PlayCardMove>(card.Id, EffectInputs{}, false));
            for (const PowerData& power : card.Powers)
                moves.push_back(std::make_shared<PlayPowerMove>(power.Id, nullptr));
            if (card.CanAttack && random_.Range(2)) attackers.push_back(card.Id);
            if (card.CanBlock && random_.Range(2)) blockers.push_back(card.Id);
        }
        if (!attackers.empty())
            moves.push_back(std::make_shared<DeclareAttackersMove>(attackers, random_.Range(3) == 0));
        if (!blockers.empty()) moves.push_back(std::make_shared<DeclareBlockersMove>(blockers));
        return moves[std::size_t(random_.Range(static_cast<int>(moves.size())))];
    }
};

} // namespace QueltServerCore
