#pragma once

#include "engine/CardData.h"
#include "engine/Damage.h"
#include "engine/effects/EffectTarget.h"
#include "engine/Enums.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace QueltServerCore {

class GameState;
struct PhaseInfo;

// What a rule operation tells the board to show. Rules append these to the game context in the order in which
// things happen; the board plays them back as animations. Never changed after construction.
struct ViewAction {
    explicit ViewAction(std::string description) : Description(std::move(description)) {}
    virtual ~ViewAction() = default;
    // The name of the kind, such as "PassAction".
    virtual const char* Kind() const = 0;

    std::string Description;
};

using ViewActionPtr = std::shared_ptr<const ViewAction>;

struct StatusTextAction : ViewAction {
    StatusTextAction(std::string message, bool isOwner);
    const char* Kind() const override { return "StatusTextAction"; }

    std::string Message;
    bool IsOwner;
};

// Gives one player's view of the board its starting data.
struct InitUiAction : ViewAction {
    InitUiAction(PlayerData player, PlayerData opponent);
    const char* Kind() const override { return "InitUiAction"; }

    PlayerData Player, Opponent;
};

struct SetPlayerAction : ViewAction {
    explicit SetPlayerAction(PlayerData player);
    const char* Kind() const override { return "SetPlayerAction"; }

    PlayerData Player;
};

struct SetCardsAction : ViewAction {
    explicit SetCardsAction(CardData card);
    explicit SetCardsAction(std::vector<CardData> cards);
    const char* Kind() const override { return "SetCardsAction"; }
    // Whether both refresh one and the same single card, so that the newer one is enough.
    static bool Equals(const SetCardsAction& a, const SetCardsAction& b);

    std::vector<CardData> Cards;
};

// One hit, for the battle log.
struct DamageLogData {
    std::string SourceName, SourceStringId;
    std::string TargetName, TargetStringId; // no string id for a player
    int TargetHealth = 0;                   // after the hit
    int Damage = 0;
};

struct DealDamageAction : ViewAction {
    DealDamageAction(std::vector<std::pair<EffectTarget, int>> damageData, std::vector<DamageLogData> logData,
                     std::string uiEffectId);
    const char* Kind() const override { return "DealDamageAction"; }

    std::string UiEffectId;                               // the visual effect to play; empty for combat
    std::vector<std::pair<EffectTarget, int>> DamageData; // total per target
    std::vector<QueltServerCore::DamageLogData> DamageLogData;
};

struct MoveCardsAction : ViewAction {
    using ZoneCards = std::pair<CardLocation, std::vector<int>>;
    MoveCardsAction(std::vector<CardData> cards, MoveCardReason reason, ZoneCards source = {},
                    ZoneCards target = {});
    const char* Kind() const override { return "MoveCardsAction"; }

    std::vector<CardData> Cards;
    MoveCardReason Reason;
    ZoneCards Source, Target; // the zones left and entered, with the cards in them after the move
};

struct PhaseChangeAction : ViewAction {
    PhaseChangeAction(std::shared_ptr<const QueltServerCore::PhaseInfo> phase, GamePhaseEnum lastPhase,
                      const GameState& state);
    const char* Kind() const override { return "PhaseChangeAction"; }

    std::shared_ptr<const QueltServerCore::PhaseInfo> PhaseInfo;
    GamePhaseEnum LastPhase;
};

struct PassAction : ViewAction {
    PassAction(int playerId, const GameState& state);
    const char* Kind() const override { return "PassAction"; }

    int PlayerId;
};

struct TargetsSelectedAction : ViewAction {
    explicit TargetsSelectedAction(std::vector<EffectTarget> targets);
    const char* Kind() const override { return "TargetsSelectedAction"; }

    std::vector<EffectTarget> Targets;
};

struct ChoiceSelectedAction : ViewAction {
    ChoiceSelectedAction(int cardId, int choiceIdx);
    const char* Kind() const override { return "ChoiceSelectedAction"; }

    int CardId, ChoiceIdx;
};

struct DamageAssignedAction : ViewAction {
    explicit DamageAssignedAction(std::vector<DamageAssignment> assignments);
    const char* Kind() const override { return "DamageAssignedAction"; }

    std::vector<DamageAssignment> Assignments;
};

struct GainGoldAction : ViewAction {
    GainGoldAction(std::string alignment, std::string_view sourceId, std::string_view sourceName,
                   int playerId, std::string playerName, std::string uiEffectId);
    const char* Kind() const override { return "GainGoldAction"; }

    std::string UiEffectId, Alignment;
    int PlayerId;
    std::string PlayerName;
};

// One heal, for the battle log.
struct HealLogData {
    int PlayerId = 0;
    std::string SourceName, SourceStringId;
    std::string TargetName, TargetStringId;
    int Heal = 0;
};

struct GainHealthAction : ViewAction {
    GainHealthAction(std::vector<std::pair<EffectTarget, int>> healData, std::vector<HealLogData> logData,
                     std::string uiEffectId);
    const char* Kind() const override { return "GainHealthAction"; }

    std::string UiEffectId;
    std::vector<std::pair<EffectTarget, int>> HealData;
    std::vector<QueltServerCore::HealLogData> HealLogData;
};

struct PropertyChangedAction : ViewAction {
    PropertyChangedAction(int cardId, std::string propertyName, bool added);
    const char* Kind() const override { return "PropertyChangedAction"; }

    int CardId;
    bool Added;
    std::string PropertyName;
};

struct EndGameAction : ViewAction {
    EndGameAction(int winnerId, const GameState& state);
    const char* Kind() const override { return "EndGameAction"; }

    int WinnerId;
};

struct LogViewAction : ViewAction {
    explicit LogViewAction(std::string message);
    const char* Kind() const override { return "LogViewAction"; }

    std::string Message;
};

} // namespace QueltServerCore
