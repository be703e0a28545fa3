/*
 * Pairs the enumerators of the engine's enums with their texts, one overload of NamesOf for each
 * enum. The argument has no name because its type alone picks the overload; its value is ignored.
 * The numbers come from the enumerators themselves, so the order of the lines is free and a
 * renumbered enum needs no change here. Nothing checks that a table is complete: a new enumerator
 * has no text until it gets a line.
 */
#include "engine/Enums.h"

namespace QueltServerCore {

// Eight zones, as many as CardsMap has vectors. It finds the vector by the zone's number plus one,
// so a new zone needs room there and a place in CardsMap::Select, besides its line here.
zub::EnumNames NamesOf(CardLocation) {
    using enum CardLocation;
    // The table is static so that it outlives the call, and constexpr so that it is built at
    // compile time. The other overloads do the same.
    static constexpr zub::EnumName names[] = {{"Null", int(Null)},
                                              {"Hand", int(Hand)},
                                              {"Deck", int(Deck)},
                                              {"Discard", int(Discard)},
                                              {"InPlay", int(InPlay)},
                                              {"SpellCast", int(SpellCast)},
                                              {"RemovedFromGame", int(RemovedFromGame)},
                                              {"RevealDeck", int(RevealDeck)}};
    return names;
}

// None is an entry with a text of its own, not a sign that a name was not found. A card that
// leaves play is set to Prepared.
zub::EnumNames NamesOf(CardPosition) {
    using enum CardPosition;
    static constexpr zub::EnumName names[] = {{"Prepared", int(Prepared)},
                                              {"Expended", int(Expended)},
                                              {"Flipped", int(Flipped)},
                                              {"None", int(None)}};
    return names;
}

// The two types part ways in damage: the DealsDamage trigger and the results of a combat are for
// champions, which that code asks for with IsChampion.
zub::EnumNames NamesOf(CardType) {
    using enum CardType;
    static constexpr zub::EnumName names[] = {{"Event", int(Event)}, {"Champion", int(Champion)}};
    return names;
}

// These are relative to the turn. In a combat Current is the attacking side and Next the defending
// one, whoever is being asked at the moment.
zub::EnumNames NamesOf(TargetSelectorPlayerEnum) {
    using enum TargetSelectorPlayerEnum;
    static constexpr zub::EnumName names[] = {{"Current", int(Current)},       {"Next", int(Next)},
                                              {"Initiative", int(Initiative)}, {"Owner", int(Owner)},
                                              {"Controller", int(Controller)}, {"Opponent", int(Opponent)},
                                              {"Queue", int(Queue)},           {"None", int(None)}};
    return names;
}

// The lines don't follow the order of play. After Block comes Block_Opp_Events and then
// Block_Cur_Events, and these two may alternate before Assign_Damage_Cur. A combat ends by way of
// Deal_Damage_ResolveEffects in Cur_MainPhase.
zub::EnumNames NamesOf(GamePhaseEnum) {
    using enum GamePhaseEnum;
    static constexpr zub::EnumName names[] = {
        {"Cur_MainPhase", int(Cur_MainPhase)},
        {"Opp_EndPhase", int(Opp_EndPhase)},
        {"EndPhase_ResolveEffects", int(EndPhase_ResolveEffects)},
        {"Attack_Cur_Events", int(Attack_Cur_Events)},
        {"Attack_Opp_Events", int(Attack_Opp_Events)},
        {"Block", int(Block)},
        {"Block_Cur_Events", int(Block_Cur_Events)},
        {"Block_Opp_Events", int(Block_Opp_Events)},
        {"Assign_Damage_Cur", int(Assign_Damage_Cur)},
        {"Assign_Damage_Opp", int(Assign_Damage_Opp)},
        {"Deal_Damage_ResolveEffects", int(Deal_Damage_ResolveEffects)}};
    return names;
}

// Normal is also an enumerator of EffectQueueEnum, DelayedEffectTime and DamageType. The using
// declaration stands inside each function for that reason: side by side in one scope, the names
// would clash.
zub::EnumNames NamesOf(PassEnum) {
    using enum PassEnum;
    static constexpr zub::EnumName names[] = {
        {"Normal", int(Normal)}, {"Combat", int(Combat)}, {"Auto", int(Auto)}, {"Turn", int(Turn)}};
    return names;
}

zub::EnumNames NamesOf(EndGameReason) {
    using enum EndGameReason;
    static constexpr zub::EnumName names[] = {
        {"ZeroHealth", int(ZeroHealth)}, {"DeckEmpty", int(DeckEmpty)}, {"TutorialEnd", int(TutorialEnd)},
        {"Concede", int(Concede)},       {"Timer", int(Timer)},         {"Left", int(Left)},
        {"AltWin", int(AltWin)}};
    return names;
}

// The two Delayed entries are the queues from which InPlayTransit erases the effects of a card
// that leaves play. The damage splits of a combat go to Normal.
zub::EnumNames NamesOf(EffectQueueEnum) {
    using enum EffectQueueEnum;
    static constexpr zub::EnumName names[] = {{"High", int(High)},
                                              {"Normal", int(Normal)},
                                              {"Low", int(Low)},
                                              {"Trigger1", int(Trigger1)},
                                              {"Trigger2", int(Trigger2)},
                                              {"DelayedEndOfTurnTrigger", int(DelayedEndOfTurnTrigger)},
                                              {"DelayedEndOfTurnEffect", int(DelayedEndOfTurnEffect)}};
    return names;
}

// The end-of-turn texts lack the word Delayed that their counterparts in EffectQueueEnum have, so
// the text of one enum does not fit the other.
zub::EnumNames NamesOf(DelayedEffectTime) {
    using enum DelayedEffectTime;
    static constexpr zub::EnumName names[] = {{"Normal", int(Normal)},
                                              {"Next", int(Next)},
                                              {"EndOfTurnTrigger", int(EndOfTurnTrigger)},
                                              {"EndOfTurnEffect", int(EndOfTurnEffect)},
                                              {"EndCombat", int(EndCombat)}};
    return names;
}

// The timing decides which call ends a buff or property. Damage is recorded with TillEndOfTurn,
// Deploying with TillStartOfTurn and DeathTouched with TillEndOfCombat, which ends with the combat
// or when the card leaves play.
zub::EnumNames NamesOf(BuffTiming) {
    using enum BuffTiming;
    static constexpr zub::EnumName names[] = {{"Permanent", int(Permanent)},
                                              {"Continuous", int(Continuous)},
                                              {"TillEndOfTurn", int(TillEndOfTurn)},
                                              {"TillRemoveFromPlay", int(TillRemoveFromPlay)},
                                              {"TillStartOfTurn", int(TillStartOfTurn)},
                                              {"TillEndOfCombat", int(TillEndOfCombat)}};
    return names;
}

// A second measure beside BuffTiming: InPlayTransit ends the InPlay ones with ExpireLifeTime,
// apart from its calls for timings. CardLocation has an InPlay, too, which is a zone.
zub::EnumNames NamesOf(PropertyLifeTime) {
    using enum PropertyLifeTime;
    static constexpr zub::EnumName names[] = {{"Everywhere", int(Everywhere)}, {"InPlay", int(InPlay)}};
    return names;
}

// Three of these steer CardTransit. AddCard and AddToken put a new card into the state instead of
// moving one, and RemoveToken replaces the caller's reason when a token would end up outside play.
// The others pass through and group the cards that are shown together.
zub::EnumNames NamesOf(MoveCardReason) {
    using enum MoveCardReason;
    static constexpr zub::EnumName names[] = {{"Draw", int(Draw)},
                                              {"Discard", int(Discard)},
                                              {"Play", int(Play)},
                                              {"Break", int(Break)},
                                              {"Attack", int(Attack)},
                                              {"Block", int(Block)},
                                              {"AddToken", int(AddToken)},
                                              {"RemoveToken", int(RemoveToken)},
                                              {"Cast", int(Cast)},
                                              {"Reveal", int(Reveal)},
                                              {"Banish", int(Banish)},
                                              {"AddCard", int(AddCard)},
                                              {"Recall", int(Recall)},
                                              {"Move", int(Move)},
                                              {"Mulligan", int(Mulligan)},
                                              {"RevealDeck", int(RevealDeck)},
                                              {"TricksterReveal", int(TricksterReveal)}};
    return names;
}

// Close names are separate times: ThisCardBlocks and ThisCardBlocked differ in one letter.
// EntersDiscardPile fires for a card moved to the discard pile whatever the reason, so it is wider
// than a discard. A card entering play fires EntersPlay, Tribute and Loyalty in that order.
zub::EnumNames NamesOf(TriggerTime) {
    using enum TriggerTime;
    static constexpr zub::EnumName names[] = {{"EntersPlay", int(EntersPlay)},
                                              {"StartOfTurn", int(StartOfTurn)},
                                              {"StartOfYourTurn", int(StartOfYourTurn)},
                                              {"ChampionIsBroken", int(ChampionIsBroken)},
                                              {"ThisCardAttacks", int(ThisCardAttacks)},
                                              {"DealsDamage", int(DealsDamage)},
                                              {"DamagesAnOpponent", int(DamagesAnOpponent)},
                                              {"EndOfTurn", int(EndOfTurn)},
                                              {"WhenExpended", int(WhenExpended)},
                                              {"CardLeavesDiscardPile", int(CardLeavesDiscardPile)},
                                              {"CardRecalled", int(CardRecalled)},
                                              {"Tribute", int(Tribute)},
                                              {"Loyalty", int(Loyalty)},
                                              {"EndOfCombat", int(EndOfCombat)},
                                              {"AllyPlayedSage", int(AllyPlayedSage)},
                                              {"AllyPlayedWild", int(AllyPlayedWild)},
                                              {"AllyPlayedGood", int(AllyPlayedGood)},
                                              {"AllyPlayedEvil", int(AllyPlayedEvil)},
                                              {"EntersDiscardPile", int(EntersDiscardPile)},
                                              {"ThisCardBlocks", int(ThisCardBlocks)},
                                              {"ThisChampionBroken", int(ThisChampionBroken)},
                                              {"ThisCardDiscarded", int(ThisCardDiscarded)},
                                              {"NonZombieIsBroken", int(NonZombieIsBroken)},
                                              {"YouDrawACard", int(YouDrawACard)},
                                              {"ThisCardBlocked", int(ThisCardBlocked)},
                                              {"WolfBroken", int(WolfBroken)}};
    return names;
}

// DamageAssignment::ToString joins these texts with commas, so a text with a comma in it would
// blur the list. DeathTouch is the one that hitCard looks for.
zub::EnumNames NamesOf(DamageType) {
    using enum DamageType;
    static constexpr zub::EnumName names[] = {
        {"Normal", int(Normal)}, {"Breakthrough", int(Breakthrough)}, {"DeathTouch", int(DeathTouch)}};
    return names;
}

// Tells how the id of a damage target is to be read: as that of a player or that of a card.
zub::EnumNames NamesOf(TargetType) {
    using enum TargetType;
    static constexpr zub::EnumName names[] = {{"Player", int(Player)}, {"Card", int(Card)}};
    return names;
}

// Opponent occurs in TargetSelectorPlayerEnum as well. The numbers need not agree, as each table
// takes them from its own enum.
zub::EnumNames NamesOf(AiTargetMode) {
    using enum AiTargetMode;
    static constexpr zub::EnumName names[] = {
        {"Opponent", int(Opponent)}, {"Ai", int(Ai)}, {"Any", int(Any)}};
    return names;
}

// Expend is a cost, while Expended in CardPosition is a state of the card; the texts are not
// interchangeable.
zub::EnumNames NamesOf(PowerCostEnum) {
    using enum PowerCostEnum;
    static constexpr zub::EnumName names[] = {
        {"Coin", int(Coin)}, {"Break", int(Break)}, {"Expend", int(Expend)}, {"Health", int(Health)}};
    return names;
}

zub::EnumNames NamesOf(PileCompareType) {
    using enum PileCompareType;
    static constexpr zub::EnumName names[] = {
        {"More", int(More)}, {"EqualOrMore", int(EqualOrMore)}, {"Less", int(Less)}};
    return names;
}

// Block is a name in GamePhaseEnum and MoveCardReason, too, so a logged text means little without
// its enum.
zub::EnumNames NamesOf(AiActionType) {
    using enum AiActionType;
    static constexpr zub::EnumName names[] = {{"Play", int(Play)},
                                              {"UsePower", int(UsePower)},
                                              {"Attack", int(Attack)},
                                              {"Block", int(Block)},
                                              {"Target", int(Target)}};
    return names;
}

// The text AI is in capitals here but Ai in AiTargetMode, a difference that an exact comparison
// sees.
zub::EnumNames NamesOf(GameType) {
    using enum GameType;
    static constexpr zub::EnumName names[] = {{"Asynchronous", int(Asynchronous)},
                                              {"Realtime", int(Realtime)},
                                              {"Campaign", int(Campaign)},
                                              {"AI", int(AI)}};
    return names;
}

// A hit can leave both kinds on a champion: the damage as a buff, and the mark of death touch as a
// property.
zub::EnumNames NamesOf(CardDataType) {
    using enum CardDataType;
    static constexpr zub::EnumName names[] = {{"Property", int(Property)}, {"Buff", int(Buff)}};
    return names;
}

// Valid has a text like the rest, so a result can be written out without asking first whether the
// move passed.
zub::EnumNames NamesOf(MoveValidationResult) {
    using enum MoveValidationResult;
    static constexpr zub::EnumName names[] = {{"Valid", int(Valid)},
                                              {"AiInPlay", int(AiInPlay)},
                                              {"IncorrectSender", int(IncorrectSender)},
                                              {"InvalidAction", int(InvalidAction)}};
    return names;
}

} // namespace QueltServerCore
