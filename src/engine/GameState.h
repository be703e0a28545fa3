#pragma once

#include "engine/Buff.h"
#include "engine/CardPropertyMap.h"
#include "engine/CardsMap.h"
#include "engine/Damage.h"
#include "engine/effects/EffectContext.h"
#include "engine/Enums.h"
#include "engine/GameConfig.h"
#include "engine/GamePlayer.h"
#include "engine/LoggerItem.h"
#include "foundation/ZubRandom.h"

#include <concepts>
#include <functional>
#include <memory>
#include <vector>

namespace QueltServerCore {

class CardRepository;
class GamePhase;
struct PlayerData;

// The whole of one two-player game at one moment. A value: a copy keeps the position it was taken from, and
// shares with it what hardly ever changes. The small lists that every move changes are copied, so a state
// that takes over another's value is quicker than a new copy: it has the memory already. The rules change the
// state inside a GameContext; computer players, saved games and the battle log keep copies.
class GameState {
public:
    // Tells whether a token made during the game is shown as foil, by the card's string id.
    using FoilCheck = std::function<bool(const std::string&)>;

    GameState(const zub::ZubRandom& random, GameConfig config,
              std::shared_ptr<QueltServerCore::CardRepository> repository, FoilCheck checkFoil);

    // --- Players ---
    const std::vector<GamePlayer>& Players() const { return players_; }
    // Throws an ArgumentError for an id that no player has.
    const GamePlayer& GetPlayer(int playerId) const {
        if (const GamePlayer* player = FindPlayer(playerId)) return *player;
        failOnPlayer(playerId);
    }
    const GamePlayer* FindPlayer(int playerId) const {
        for (const GamePlayer& player : players_)
            if (player.PlayerId() == playerId) return &player;
        return nullptr;
    }
    const GamePlayer& OtherPlayer(int playerId) const;
    int CurrentPlayerId() const { return currentPlayerId_; }
    const GamePlayer& CurrentPlayer() const { return GetPlayer(currentPlayerId_); }
    const GamePlayer& NextPlayer() const { return OtherPlayer(currentPlayerId_); }
    int NextPlayerId() const { return NextPlayer().PlayerId(); }
    int InitiativePlayerId() const { return initiativePlayerId_; }
    const GamePlayer& InitiativePlayer() const { return GetPlayer(initiativePlayerId_); }
    // Who must act now: the resolving player while prompts wait, else the initiative player.
    const GamePlayer& ActingPlayer() const;
    // Puts the player in the place of the one with its id, or adds it.
    void WithPlayer(GamePlayer player);
    // Changes one player in place.
    GamePlayer& EditPlayer(int playerId);
    void SetCurrentPlayer(int playerId) { currentPlayerId_ = playerId; }
    void SetInitiativePlayer(int playerId) { initiativePlayerId_ = playerId; }

    // --- Cards. What these return are copies, or pointers that are good until the state changes. ---
    const CardsMap& Cards() const { return cards_; }
    // Without copying; good until the state changes.
    std::span<const GameCard> AllCards(CardLocation location) const { return cards_.AllCards(location); }
    // All cards in their order across zones. Mostly one zone will do.
    CardList AllCards() const {
        return cards_.Select([](const GameCard&) { return true; });
    }
    const GameCard* FindCard(int cardId) const { return cards_.Find(cardId); }
    // Throws an InvalidOperationError naming the id when there is no such card.
    GameCard GetCard(int cardId) const;
    CardList GetCards(CardLocation location) const {
        return {AllCards(location).begin(), AllCards(location).end()};
    }
    // Those that the player controls, in the order of the zone.
    CardList GetCards(CardLocation location, int playerId) const;
    template <std::predicate<const GameCard&> Predicate>
    CardList GetCards(const Predicate& predicate) const {
        return cards_.Select(predicate);
    }
    template <std::predicate<const GameCard&> Predicate>
    CardList GetCards(std::initializer_list<CardLocation> zones, const Predicate& predicate) const {
        return cards_.Select(zones, predicate);
    }
    template <std::predicate<const GameCard&> Predicate>
    CardList GetCards(CardLocation location, const Predicate& predicate) const {
        CardList result;
        for (const GameCard& card : AllCards(location))
            if (predicate(card)) result.push_back(card);
        return result;
    }
    int CountCards(CardLocation location, int playerId) const;
    std::vector<CardPower> AllPowers() const;
    // The champions in play that the player controls and that attack or block.
    CardList GetCombatants(int playerId) const;
    bool IsCombatantOf(const GameCard& inPlay, int playerId) const {
        return inPlay.IsChampion() && inPlay.IsCombatant(*this) && inPlay.ControllerId(*this) == playerId;
    }
    void AddCard(const GameCard& card, bool bottom = false);
    void AddCards(const CardList& cards);
    void RemoveCard(int cardId) { cards_.Remove(cardId); }
    // Stores the changed card; it goes to the end of its zone, the top of a deck.
    void SetCard(const GameCard& card);
    // Prepares all cards in play that pass.
    template <std::predicate<const GameCard&> Predicate>
    void PrepareCards(const Predicate& predicate) {
        for (GameCard& card : GetCards(CardLocation::InPlay, predicate)) {
            card.Position = CardPosition::Prepared;
            cards_.Replace(card);
        }
    }

    // --- Stores. Change them through the context where the board must see it. ---
    CardPropertyMap CardProperties, PlayerProperties;
    BuffMap CardBuffs, PlayerBuffs;
    CountersMap Counters;

    // --- Phase and turn ---
    const GamePhase& Phase() const { return *phase_; }
    GamePhaseEnum LastGamePhase() const { return lastGamePhase_; }
    // Keeps the present phase when it has the same name.
    void SetPhase(const GamePhase& phase);
    bool IsAttacking = false;
    bool ActionTaken = false; // a card was played or a power used in this phase
    bool CardContinuousNeedUpdate = false, PlayerContinuousNeedUpdate = false;
    bool HasContinuousInGame = false;
    bool HasContinuousCardInPlay() const;

    // --- Waiting effects and prompts ---
    const std::vector<EffectContextPtr>& Effects() const { return effects_; }
    std::vector<EffectContextPtr>& EditEffects() { return effects_; }
    // Null when no waiting effect has that id. Good until the effects change.
    const EffectContextPtr& GetEffectContext(int contextId) const;
    const std::vector<EffectInfoPtr>& EffectsQueue() const { return prompts_; }
    EffectQueueEnum ResolvingQueue() const { return resolvingQueue_; }
    int ResolvingPlayerId() const { return resolvingPlayerId_; }
    // Whether the game waits for an answer.
    bool ResolvingTriggers() const { return !prompts_.empty(); }
    void SetResolvingTriggers(EffectQueueEnum queue, int playerId, std::vector<EffectInfoPtr> prompts);
    int NextEffectId() { return nextEffectId_++; }
    int PeekNextEffectId() const { return nextEffectId_; }
    void SetNextEffectId(int id) { nextEffectId_ = id; }
    // Cards and powers share one sequence of ids.
    int NextCardId() { return nextCardId_++; }
    int PeekNextCardId() const { return nextCardId_; }
    void SetNextCardId(int id) { nextCardId_ = id; }

    // --- Combat ---
    const std::vector<DamageAssignment>& DamageAssignments() const { return damageAssignments_; }
    void AddDamageAssignments(const std::vector<DamageAssignment>& assignments);
    void ClearDamageAssignments() { damageAssignments_.clear(); }
    // Attackers that were declared one at a time and still wait.
    const std::vector<int>& Attackers() const { return attackers_; }
    bool HasAttackers() const { return !attackers_.empty(); }
    void SetAttackers(std::vector<int> cardIds);
    // Throws an InvalidOperationError when none waits.
    int NextAttacker();
    void ClearAttackers() { attackers_.clear(); }

    // --- End ---
    int WinnerId() const { return winnerId_; }
    bool GameEnded() const { return winnerId_ != -1; }
    QueltServerCore::EndGameReason EndGameReason() const { return endGameReason_; }
    void EndGame(int winnerId, QueltServerCore::EndGameReason reason);

    // --- Log, chance, surroundings ---
    // Oldest first.
    std::vector<LoggerItem> Log() const;
    std::size_t LogSize() const;
    void AddLogItem(LoggerItem item);
    // Drawing advances this state only: copies taken before repeat the draw, copies taken after go on from
    // it.
    zub::ZubRandom Random;
    const GameConfig& Config() const { return surroundings_->Config; }
    QueltServerCore::CardRepository& CardRepository() const { return *surroundings_->Repository; }
    bool CheckFoil(const std::string& stringId) const { return surroundings_->CheckFoil(stringId); }

    PlayerData GetPlayerData(int playerId, bool full) const;
    std::string ToString() const;

private:
    struct Surroundings {
        GameConfig Config;
        std::shared_ptr<QueltServerCore::CardRepository> Repository;
        FoilCheck CheckFoil;
    };
    // The log only grows: copies share what was written before they parted.
    struct LogNode {
        LoggerItem Item;
        std::shared_ptr<const LogNode> Before;
        std::size_t Size;
        ~LogNode();
    };

    std::shared_ptr<const Surroundings> surroundings_;
    std::vector<GamePlayer> players_;
    CardsMap cards_;
    std::vector<EffectContextPtr> effects_;
    std::vector<EffectInfoPtr> prompts_;
    std::vector<DamageAssignment> damageAssignments_;
    std::vector<int> attackers_;
    std::shared_ptr<const LogNode> log_;
    const GamePhase* phase_;
    GamePhaseEnum lastGamePhase_ = GamePhaseEnum::Cur_MainPhase;
    EffectQueueEnum resolvingQueue_ = EffectQueueEnum::High;
    int resolvingPlayerId_ = 0;
    int currentPlayerId_ = 0, initiativePlayerId_ = 0;
    int nextEffectId_ = 0, nextCardId_ = 0;
    int winnerId_ = -1;
    QueltServerCore::EndGameReason endGameReason_ = QueltServerCore::EndGameReason::ZeroHealth;

    [[noreturn]] static void failOnPlayer(int playerId);
};

inline PropertySet GameCard::Properties(const GameState& state) const {
    const PropertySet held = state.CardProperties.AllPropertyIds(Id);
    return Location == CardLocation::InPlay ? held : held & CardProperties::Everywhere();
}

inline int GameCard::ControllerId(const GameState& state) const {
    return state.CardBuffs.HasController() || !state.Counters.IsEmpty() ? buffedControllerId(state)
                                                                        : BaseControllerId;
}

inline bool GameCard::Is(const GameState& state, PropertyId property) const {
    return state.CardProperties.Has(Id, property) &&
           (Location == CardLocation::InPlay ||
            CardProperties::Definition(property).LifeTime == PropertyLifeTime::Everywhere);
}

// Which player a targeting word means.
struct GameState_TargetSelectorPlayer {
    // Current, Next, Initiative or Opponent (of the acting player); others throw an OutOfRangeError.
    static const GamePlayer& GetPlayer(const GameState& state, TargetSelectorPlayerEnum which);
    // Relative to a card (may be null where the word needs none) and to the player whose effect resolves (-1:
    // none).
    static const GamePlayer& GetPlayerFor(const GameState& state, TargetSelectorPlayerEnum which,
                                          const GameCard* card, int queuePlayerId = -1);
    static TargetSelectorPlayerEnum GetPlayerEnum(const GameState& state, int playerId);
};

} // namespace QueltServerCore
