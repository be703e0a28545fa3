/*
 * Builds a two-player game in memory, so that a rule can be tried without card files. A definition
 * is drafted first; adding a card copies and completes that draft, hands out ids, grants the
 * properties and puts the card into the state. Effects are plain functions that hang on those
 * definitions, and the lookups read the same state that the engine changes.
 */
#pragma once

#include "cards/IXmlLoader.h"
#include "engine/effects/Ability.h"
#include "engine/effects/TargetSelector.h"
#include "engine/GameContext.h"
#include "engine/GamePhase.h"

#include <deque>

namespace QueltServerCore {

// A game between two players, ids 0 and 1 with 20 health each, whose cards are made on the spot. It stands in
// the main phase of player 0's second turn, with nothing on the board.
class HandMadeGame {
public:
    // The repository is needed only for tokens.
    explicit HandMadeGame(GameType type = GameType::Realtime,
                          std::shared_ptr<CardRepository> repository = nullptr)
        : Context(newState(type, std::move(repository)), {player(0, true), player(1, false)}) {
        State().SetInitiativePlayer(0);
        State().EditPlayer(0).TurnNumber = 1;
    }

    // Holds the one state of the game; State() is a way into it, not a second copy.
    GameContext Context;
    GameState& State() { return Context.State; }

    // Fill the definition before cards are made of it.
    CardDefinition& Champion(int offense, int defense, std::vector<PropertyId> properties = {}) {
        // The new entry is counted already, so the first name is "Champion 1". Since Add stores a
        // copy as well, the second call of AddChampion drafts "Champion 3".
        CardDefinition& definition = definitions_.emplace_back();
        definition.Type = CardType::Champion;
        definition.Name = "Champion " + std::to_string(definitions_.size());
        definition.OriginalOffense = offense;
        definition.OriginalDefense = defense;
        definition.Properties = std::move(properties);
        return definition;
    }

    // The type keeps its default. Other fields can be set through the returned reference until Add
    // copies the definition.
    CardDefinition& Event(EffectPtr effect) {
        CardDefinition& definition = definitions_.emplace_back();
        definition.Name = "Event " + std::to_string(definitions_.size());
        definition.MainEffect = std::move(effect);
        return definition;
    }

    // A new card of that kind; returns its id. Each one has a definition of its own.
    int Add(CardDefinition definition, int ownerId, CardLocation location) {
        // The parameter is a copy, so changing the draft afterwards does not reach this card.
        CardDefinition& own = definitions_.emplace_back(std::move(definition));
        own.Complete();
        GameCard card(own);
        card.Id = State().NextCardId();
        // The powers get the ids right after the card's own. If the card is 7 and the next free id
        // is 8, two powers take 8 and 9, and the counter goes on at 10.
        card.FirstPowerId = State().PeekNextCardId();
        State().SetNextCardId(card.FirstPowerId + static_cast<int>(own.Powers.size()));
        card.OwnerId = card.BaseControllerId = ownerId;
        card.Location = location;
        // Properties are granted through the context under the card's id, which therefore has to
        // be set before this step.
        for (PropertyId property : own.Properties) Give(card.Id, property, BuffTiming::Permanent);
        State().AddCard(card);
        // Only a card that starts in play raises the flag here. It is not raised for one that is
        // added to a deck, for instance.
        if (own.HasContinuousAbility && location == CardLocation::InPlay) State().HasContinuousInGame = true;
        return card.Id;
    }

    int AddChampion(int ownerId, int offense, int defense, std::vector<PropertyId> properties = {}) {
        return Add(Champion(offense, defense, std::move(properties)), ownerId, CardLocation::InPlay);
    }

    void FillDeck(int ownerId, int count) {
        // Each turn stores a draft and its copy, so a deck of 30 cards leaves 60 definitions
        // behind.
        for (int i = 0; i < count; ++i) Add(Champion(1, 1), ownerId, CardLocation::Deck);
    }

    void Give(int cardId, PropertyId property, BuffTiming timing) {
        Context.AddCardProperty(CardProperties::Get(cardId, property, false, timing, nullptr));
    }

    // Returns a copy: changes to it do not reach the game, and it does not follow later moves.
    GameCard Card(int id) { return State().GetCard(id); }
    CardLocation Zone(int id) { return Card(id).Location; }
    const GamePlayer& Player(int id) { return State().GetPlayer(id); }
    GamePhaseEnum Phase() { return State().Phase().Name(); }
    std::vector<int> IdsIn(CardLocation location, int playerId) {
        std::vector<int> ids;
        for (const GameCard& card : State().GetCards(location, playerId)) ids.push_back(card.Id);
        return ids;
    }

    // The kinds of everything recorded so far, without clearing it.
    std::vector<std::string> Shown() {
        std::vector<std::string> kinds;
        for (const ViewActionPtr& action : Context.Actions()) kinds.push_back(action->Kind());
        return kinds;
    }

private:
    // Answers each request for a file with one JSON object that maps the phase names to empty
    // texts, whatever path is asked for. Names A and B would give {"A":"","B":""}.
    struct PhaseNames : IXmlLoader {
        std::string LoadFile(const std::string&, const std::string&) override {
            std::string texts;
            for (const zub::EnumName& name : NamesOf(GamePhaseEnum{}))
                texts += (texts.empty() ? "{\"" : ",\"") + std::string(name.Name) + "\":\"\"";
            return texts + "}";
        }
        std::vector<std::string> LoadFileLines(const std::string&, const std::string&) override { return {}; }
    };

    static GameState newState(GameType type, std::shared_ptr<CardRepository> repository) {
        // The seed is fixed, so that a test does not depend on the run.
        return GameState(zub::ZubRandom(1), GameConfig::GetConfig(type, std::make_shared<PhaseNames>()),
                         std::move(repository), [](const std::string&) { return false; });
    }

    static GamePlayer player(int id, bool isFirst) {
        GamePlayer::Identity identity;
        identity.PlayerId = id;
        identity.Name = id == 0 ? "Ann" : "Bob";
        GamePlayer player(identity, 20);
        player.IsFirst = isFirst;
        return player;
    }

    // A deque keeps references to its elements valid while more are appended. Champion and Event
    // hand out such references, which a growing vector would break.
    std::deque<CardDefinition> definitions_;
};

// An effect that does what the test says.
class TestEffect : public Effect {
public:
    using Action = std::function<void(GameContext&, const EffectContext&)>;
    // An empty function is accepted here and throws std::bad_function_call once the effect is
    // executed.
    explicit TestEffect(Action action) : action_(std::move(action)) {}
    void Execute(GameContext& context, const EffectContext& instance) const override {
        action_(context, instance);
    }

private:
    Action action_;
};

// Cards as the targets of an answer.
inline std::vector<EffectTarget> CardTargets(const std::vector<int>& cardIds) {
    std::vector<EffectTarget> targets;
    for (int id : cardIds) targets.emplace_back(id, TargetType::Card);
    return targets;
}

// The ability is shared and can still be changed, so a test can set further fields before or after
// hanging it on a definition.
inline std::shared_ptr<TriggeredAbility> Trigger(TriggerTime time, EffectPtr effect) {
    auto ability = std::make_shared<TriggeredAbility>();
    ability->TriggerTime = {time};
    ability->Effect = std::move(effect);
    return ability;
}

} // namespace QueltServerCore
