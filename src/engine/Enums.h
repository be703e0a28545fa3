#pragma once

#include "foundation/ValueTypes.h"

// The enumerations of the rules. Their numbers are stored in snapshots and their names in move records and
// card definitions: neither may change.
namespace QueltServerCore {

enum class CardLocation : int {
    Null = -1, // not yet placed
    Hand,
    Deck,
    Discard,
    InPlay,
    SpellCast,
    RemovedFromGame,
    RevealDeck
};

enum class CardPosition : int { Prepared, Expended, Flipped, None };
enum class CardType : int { Event, Champion };

// Names a player relative to the state of the game, a card and the player whose effect resolves.
enum class TargetSelectorPlayerEnum : int {
    Current,
    Next,
    Initiative,
    Owner,
    Controller,
    Opponent,
    Queue,
    None
};

// There is no phase 8.
enum class GamePhaseEnum : int {
    Cur_MainPhase = 0,
    Opp_EndPhase = 1,
    EndPhase_ResolveEffects = 2,
    Attack_Cur_Events = 3,
    Attack_Opp_Events = 4,
    Block = 5,
    Block_Cur_Events = 6,
    Block_Opp_Events = 7,
    Assign_Damage_Cur = 9,
    Assign_Damage_Opp = 10,
    Deal_Damage_ResolveEffects = 11
};

// How long a player keeps passing. Combat and Auto mean the same to the rules; Turn lasts until the turn
// ends.
enum class PassEnum : int { Normal, Combat, Auto, Turn };

enum class EndGameReason : int { ZeroHealth, DeckEmpty, TutorialEnd, Concede, Timer, Left, AltWin };

// The queues in which effects wait, in the order in which they are served. The delayed ones are served at the
// end of the turn only.
enum class EffectQueueEnum : int {
    High,
    Normal,
    Low,
    Trigger1,
    Trigger2,
    DelayedEndOfTurnTrigger,
    DelayedEndOfTurnEffect
};

enum class DelayedEffectTime : int { Normal, Next, EndOfTurnTrigger, EndOfTurnEffect, EndCombat };

// When a buff or property ends.
enum class BuffTiming : int {
    Permanent,
    Continuous,
    TillEndOfTurn,
    TillRemoveFromPlay,
    TillStartOfTurn,
    TillEndOfCombat
};

// Where a property counts.
enum class PropertyLifeTime : int { Everywhere, InPlay };

enum class MoveCardReason : int {
    Draw,
    Discard,
    Play,
    Break,
    Attack,
    Block,
    AddToken,
    RemoveToken,
    Cast,
    Reveal,
    Banish,
    AddCard,
    Recall,
    Move,
    Mulligan,
    RevealDeck,
    TricksterReveal
};

// The moments at which triggered abilities act.
enum class TriggerTime : int {
    EntersPlay,
    StartOfTurn,
    StartOfYourTurn,
    ChampionIsBroken,
    ThisCardAttacks,
    DealsDamage,
    DamagesAnOpponent,
    EndOfTurn,
    WhenExpended,
    CardLeavesDiscardPile,
    CardRecalled,
    Tribute,
    Loyalty,
    EndOfCombat,
    AllyPlayedSage,
    AllyPlayedWild,
    AllyPlayedGood,
    AllyPlayedEvil,
    EntersDiscardPile,
    ThisCardBlocks,
    ThisChampionBroken,
    ThisCardDiscarded,
    NonZombieIsBroken,
    YouDrawACard,
    ThisCardBlocked,
    WolfBroken
};

enum class DamageType : int { Normal, Breakthrough, DeathTouch };
enum class TargetType : int { Player, Card };
enum class AiTargetMode : int { Opponent, Ai, Any };
enum class PowerCostEnum : int { Coin, Break, Expend, Health };
enum class PileCompareType : int { More, EqualOrMore, Less };
enum class AiActionType : int { Play, UsePower, Attack, Block, Target };
enum class GameType : int { Asynchronous, Realtime, Campaign, AI };
enum class CardDataType : int { Property, Buff };
enum class MoveValidationResult : int { Valid, AiInPlay, IncorrectSender, InvalidAction };

zub::EnumNames NamesOf(CardLocation);
zub::EnumNames NamesOf(CardPosition);
zub::EnumNames NamesOf(CardType);
zub::EnumNames NamesOf(TargetSelectorPlayerEnum);
zub::EnumNames NamesOf(GamePhaseEnum);
zub::EnumNames NamesOf(PassEnum);
zub::EnumNames NamesOf(EndGameReason);
zub::EnumNames NamesOf(EffectQueueEnum);
zub::EnumNames NamesOf(DelayedEffectTime);
zub::EnumNames NamesOf(BuffTiming);
zub::EnumNames NamesOf(PropertyLifeTime);
zub::EnumNames NamesOf(MoveCardReason);
zub::EnumNames NamesOf(TriggerTime);
zub::EnumNames NamesOf(DamageType);
zub::EnumNames NamesOf(TargetType);
zub::EnumNames NamesOf(AiTargetMode);
zub::EnumNames NamesOf(PowerCostEnum);
zub::EnumNames NamesOf(PileCompareType);
zub::EnumNames NamesOf(AiActionType);
zub::EnumNames NamesOf(GameType);
zub::EnumNames NamesOf(CardDataType);
zub::EnumNames NamesOf(MoveValidationResult);

} // namespace QueltServerCore
