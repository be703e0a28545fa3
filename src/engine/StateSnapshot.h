#pragma once

#include "engine/Enums.h"
#include "engine/LoggerItem.h"

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace QueltServerCore {

class GamePlayer;
class GameState;

// A copy of a running game that can be written down, so that a game against the computer can be resumed
// without playing all its moves again. Names and order of the fields are those of the JSON form.
struct SnapshotPlayerData {
    int Health = 0, Gold = 0, WildGold = 0, SageGold = 0, EvilGold = 0, GoodGold = 0;
    int TurnNumber = 0, CardsPlayed = 0;
    std::vector<int> Banished;
};

struct SnapshotCardData {
    int Id = 0;
    std::optional<std::string> TokenStringId; // tokens are made anew, other cards come with the decks
    int OwnerId = 0;
    CardLocation Location = CardLocation::Hand;
    std::optional<CardPosition> Position; // champions only
};

struct SnapshotProperty {
    int OwnerId = 0;
    std::string Name;
    int SourceId = 0;
    std::string SourceName;
    bool OwnedByPlayer = false;
    BuffTiming Duration = BuffTiming::Permanent;
};

struct SnapshotBuff {
    std::string Name, BuffType;
    int OwnerId = 0;
    std::string SourceName;
    int SourceId = 0;
    BuffTiming Duration = BuffTiming::Permanent;
    bool OwnedByPlayer = false;
    int Offense = 0, Defense = 0;
    int ControllerId = 0;
    std::optional<std::string> ControllerName;
    int Modifier = 0;
};

struct SnapshotCounter {
    std::string Id;
    int OwnerId = 0;
    std::vector<SnapshotBuff> Buffs;
};

struct SnapshotEffect {
    std::optional<std::string> EffectType; // none for an effect that a snapshot cannot hold
    int EffectId = 0, EffectPlayer = 0, SourceId = 0;
    EffectQueueEnum Queue = EffectQueueEnum::High;
};

struct StateSnapshot {
    int MoveOrder = 0; // the moves made so far
    int CoreVersion = 0;
    int RandomSeed = 0;
    SnapshotPlayerData P1Data, P2Data;
    int CurrentPlayerId = 0, InitiativePlayerId = 0;
    GamePhaseEnum Phase = GamePhaseEnum::Cur_MainPhase;
    bool PhaseFirst = false, ActionTaken = false;
    bool CardContinuousNeedUpdate = false, PlayerContinuousNeedUpdate = false, HasContinuousInGame = false;
    bool IsAttacking = false;
    QueltServerCore::EndGameReason EndGameReason = QueltServerCore::EndGameReason::ZeroHealth;
    int WinnerId = 0;
    int NextEffectId = 0, NextCardId = 0;
    std::vector<SnapshotCardData> Cards;
    std::vector<SnapshotProperty> CardProperties, PlayerProperties;
    std::vector<SnapshotBuff> CardBuffs, PlayerBuffs;
    std::vector<std::pair<int, std::vector<SnapshotCounter>>> Counters; // by card id
    std::vector<LoggerItem> Logs;
    std::vector<SnapshotEffect> Effects;

    std::string ToJson() const;
    // Throws a FormatError for a text that is no snapshot.
    static StateSnapshot FromJson(std::string_view json);
};

struct StateSnapshotExtensions {
    static StateSnapshot ToSnapshot(const GameState& state, int moveOrder);
    // Whether a game restored from a snapshot of this state goes on exactly like this one. A few rare things
    // do not fit into a snapshot; keep an older one then and replay the moves after it.
    static bool IsComplete(const GameState& state);
    // Overwrites a state that was dealt from the same decks (GameContext::StartSnapshotGame). Throws when the
    // snapshot does not fit; the state is then of no use.
    static void FromSnapshot(GameState& state, const StateSnapshot& snapshot);
};

} // namespace QueltServerCore
