#include "campaign/core/CampaignBattle.h"

namespace QueltCampaignCore {

using namespace QueltServerCore;

namespace {

std::string dealt(const DeckOptions& options, int seed) {
    zub::ZubRandom random(seed);
    return options.GetDeck(&random).ToJson();
}

} // namespace

CampaignBattle::CampaignBattle(const CampaignState& state, const CampaignStepEncounter& mission,
                               const quelt::LocalGame::Person& person) {
    const DeckOptions own = mission.PlayerDecks.size() == 1 ? mission.PlayerDecks[0].GetDeck() : *state.Deck;
    Game = {state.RandomSeed,
            dealt(own, state.RandomSeed),
            dealt(mission.AiDeck, state.RandomSeed),
            quelt::AiGameType::Constructed,
            {}};

    // The enemy's cards come as the mission has put them.
    DeckOptions enemyDeck(Game.P2Deck);
    enemyDeck.Shuffle = false;
    constexpr int startHealth = 30;
    Players = {GamePlayer({0, person.Name, person.Avatar, person.Playmat,
                           std::make_shared<const DeckOptions>(Game.P1Deck), false, 0},
                          startHealth),
               GamePlayer({1, mission.AiName, mission.AiAvatar, mission.AiPlaymat,
                           std::make_shared<const DeckOptions>(std::move(enemyDeck)), true, 0},
                          mission.AiHealth)};
    Players[0].IsFirst = true;
    for (const auto& [card, location] : mission.AiInPlay)
        Board.P2InPlay.emplace_back(card, CardPosition::Prepared);
}

Scenario CampaignBattle::AsScenario() const {
    Scenario start;
    start.Seed = Game.Seed;
    start.GameType = GameType::Campaign;
    start.Board = Board;
    for (const GamePlayer& player : Players)
        start.Players.push_back({.Name = player.Name(),
                                 .First = player.IsFirst,
                                 .IsAi = true,
                                 .Health = player.Health,
                                 .Deck = player.DeckOptions()});
    return start;
}

} // namespace QueltCampaignCore
