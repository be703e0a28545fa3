/*
 * Turns a running game into a flat StateSnapshot and back, and tells beforehand whether that round
 * trip would lose anything. ToSnapshot copies the state record by record. FromSnapshot checks the
 * ids first, then writes the records over a state that already has its two players and their dealt
 * cards; only tokens are made anew. Delayed effects travel as a short type name, so effectType,
 * which picks the name, and restoredEffect, which rebuilds the effect from it, must know the same
 * names. IsComplete looks for what the records cannot hold, so a new piece of game state needs
 * either a field that both directions handle or a test there.
 */
#include "engine/StateSnapshot.h"

#include "cards/CardRepository.h"
#include "cards/Deck.h"
#include "cards/DeckRepository.h"
#include "engine/effects/CompositeEffects.h"
#include "engine/effects/Condition.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/MovementEffects.h"
#include "engine/GameContext.h"
#include "engine/GamePhase.h"
#include "engine/QueltConfig.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

// BuffTiming::Permanent is left out here and in buffTimings, so such properties and buffs are not
// saved; IsComplete looks for them instead. The order of this list is the order in which
// properties are saved and later added again.
constexpr BuffTiming propertyTimings[] = {BuffTiming::Continuous, BuffTiming::TillEndOfCombat,
                                          BuffTiming::TillEndOfTurn, BuffTiming::TillRemoveFromPlay,
                                          BuffTiming::TillStartOfTurn};
// The same five timings as in propertyTimings, but in another order: TillRemoveFromPlay comes
// second here and fourth there. Using one list for both would change the order of the saved
// records.
constexpr BuffTiming buffTimings[] = {BuffTiming::Continuous, BuffTiming::TillRemoveFromPlay,
                                      BuffTiming::TillEndOfCombat, BuffTiming::TillEndOfTurn,
                                      BuffTiming::TillStartOfTurn};

// --- Writing ---

SnapshotPlayerData playerData(const GamePlayer& player) {
    // The values go in by position, so their order must follow that of SnapshotPlayerData;
    // restorePlayer reads them back by name.
    return {player.Health,   player.Gold,       player.WildGold,    player.SageGold,  player.EvilGold,
            player.GoodGold, player.TurnNumber, player.CardsPlayed, player.Banished()};
}

// Where a card is and whose it is, but not its base controller, which isRestoredWhole therefore
// compares with the owner.
SnapshotCardData cardData(const GameCard& card, const GameState& state) {
    SnapshotCardData data;
    data.Id = card.Id;
    // Only tokens get this id. On reading, its presence makes restoreCard build the card from the
    // repository instead of looking it up in the state.
    if (card.Is(state, PropertyId::Token)) data.TokenStringId = card.StringId();
    data.OwnerId = card.OwnerId;
    data.Location = card.Location;
    // Left unset for other cards; restoreToken refuses a token without it.
    if (card.IsChampion()) data.Position = card.Position;
    return data;
}

std::vector<SnapshotProperty> properties(const CardPropertyMap& map) {
    std::vector<SnapshotProperty> result;
    for (BuffTiming timing : propertyTimings)
        for (const CardProperty& p : map.AllProperties(timing))
            result.push_back({p.OwnerId, p.Name(), p.SourceId, p.SourceName, p.OwnedByPlayer, p.Duration});
    return result;
}

// The numbers of every kind of buff are copied without asking which of them matter; restoredBuff
// picks by BuffType. A ChampionStatsBuff, for example, is rebuilt from Offense and Defense, and
// its Modifier is not read.
SnapshotBuff buffData(const BuffBase& buff) {
    SnapshotBuff data;
    data.Name = buff.Name();
    data.BuffType = zub::ToText(buff.Kind);
    data.OwnerId = buff.OwnerId;
    data.SourceName = buff.SourceName;
    data.SourceId = buff.SourceId;
    data.Duration = buff.Duration;
    data.OwnedByPlayer = buff.OwnedByPlayer;
    data.Offense = buff.Offense;
    data.Defense = buff.Defense;
    data.ControllerId = buff.ControllerId;
    if (buff.Kind == BuffKind::ControllerBuff) data.ControllerName = buff.ControllerName.Text();
    data.Modifier = buff.Modifier;
    return data;
}

std::vector<SnapshotBuff> buffs(const BuffMap& map) {
    std::vector<SnapshotBuff> result;
    for (BuffTiming timing : buffTimings)
        for (const BuffBase& buff : map.AllBuffs(timing)) result.push_back(buffData(buff));
    return result;
}

// The buffs of a counter are saved inside it, in the same form as those of cards and players, and
// restoreCounter reads them back with the same restoredBuff.
std::vector<SnapshotCounter> counters(const GameState& state, int cardId) {
    std::vector<SnapshotCounter> result;
    for (const CounterPtr& counter : state.Counters.AllCounters(cardId)) {
        SnapshotCounter data{counter->Id, counter->OwnerId, {}};
        std::ranges::transform(counter->Buffs, std::back_inserter(data.Buffs), buffData);
        result.push_back(std::move(data));
    }
    return result;
}

// The kind of a delayed effect that a snapshot can hold.
std::optional<std::string> effectType(const EffectContext& effect) {
    // This one is known by the class of its context and by its source card, not by its effect, so
    // it is tested before the effect is looked at.
    if (dynamic_cast<const TargetedEffectContext*>(&effect) && effect.Source &&
        effect.Source->StringId() == "psionic_assault")
        return "PsionicAssault";
    // The cast gives null both for another class and for a missing effect, and either way the kind
    // stays unknown. For a selector, the class of the final effect alone decides the name; its
    // settings are not saved, and restoredEffect fills in fixed ones.
    const auto* selector = dynamic_cast<const SelectorEffect*>(effect.Effect.get());
    if (!selector) return {};
    if (dynamic_cast<const MoveCardEffect*>(selector->FinalEffect.get())) return "Turn";
    if (dynamic_cast<const BreakTargetChampionEffect*>(selector->FinalEffect.get())) return "FinalTask";
    if (dynamic_cast<const TargetedSeqEffect*>(selector->FinalEffect.get())) return "Serith";
    return {};
}

// The discard of Psionic Assault comes back, but not for a hand of one card, and nothing reacts to it.
bool isRestoredWhole(const EffectContext& effect) {
    // An effect without a type fails too, since restoreEffect has nothing to rebuild it from.
    const std::optional<std::string> type = effectType(effect);
    return type && type != "PsionicAssault";
}

// An effect of unknown kind becomes an empty record, so the snapshot still has one record for each
// waiting effect; restoreEffect does nothing for a record without a type.
SnapshotEffect effectData(const EffectContextPtr& effect) {
    const std::optional<std::string> type = effectType(*effect);
    if (!type) return {};
    return {type, effect->Id, effect->PlayerId, effect->Source ? effect->Source->Id : -1, effect->Queue};
}

// --- Reading ---

// States keep lists with a place for every card id, so damaged ids must not get that far. Owners may have
// left the game, but all were in it once.
class IdCheck {
public:
    // The limit is tested before any card id, because it is the bound for all of them. Both 0 and
    // 10000 pass, but with 0 every card id is refused.
    IdCheck(const GameState& state, int nextCardId) : state_(state), nextCardId_(nextCardId) {
        if (nextCardId < 0 || nextCardId > most) fail("NextCardId", nextCardId);
    }

    void Check(const StateSnapshot& snapshot) const {
        for (const SnapshotPlayerData* data : {&snapshot.P1Data, &snapshot.P2Data})
            for (int id : data->Banished) card(id);
        // A comma expression: both checks run for each card, the card id first.
        for (const SnapshotCardData& data : snapshot.Cards) card(data.Id), player(data.OwnerId);
        for (const SnapshotProperty& property : snapshot.CardProperties) card(property.OwnerId);
        for (const SnapshotProperty& property : snapshot.PlayerProperties) player(property.OwnerId);
        for (const SnapshotBuff& data : snapshot.CardBuffs) buff(data);
        // The owner of these buffs is a player, so they cannot go through buff(), which takes the
        // owner for a card.
        for (const SnapshotBuff& data : snapshot.PlayerBuffs) player(data.OwnerId);
        for (const auto& [cardId, counters] : snapshot.Counters)
            for (const SnapshotCounter& counter : counters) {
                // The card id paired with the list is not checked, because reading ignores it and
                // goes by the OwnerId of the counter.
                card(counter.OwnerId);
                for (const SnapshotBuff& data : counter.Buffs) buff(data);
            }
        for (const SnapshotEffect& effect : snapshot.Effects) player(effect.EffectPlayer);
    }

private:
    static constexpr int most = 10'000; // long games need some hundred
    const GameState& state_;
    int nextCardId_;

    [[noreturn]] static void fail(std::string_view what, int id) {
        throw zub::FormatError(fmt::format("A snapshot holds an impossible {}: {}", what, id));
    }
    // Valid ids run from 0 to NextCardId - 1: with a NextCardId of 61, card 60 passes and 61 is
    // refused.
    void card(int id) const {
        if (id < 0 || id >= nextCardId_) fail("card", id);
    }
    // Asks the state and not a range, so the players must be in the state before the check runs.
    void player(int id) const {
        if (!state_.FindPlayer(id)) fail("player", id);
    }
    // For buffs on cards, also those inside counters. A ControllerBuff names a player as well; the
    // kind is compared as the text that buffData wrote.
    void buff(const SnapshotBuff& data) const {
        card(data.OwnerId);
        if (data.BuffType == "ControllerBuff") player(data.ControllerId);
    }
};

// Players are matched by their place in the list, not by id. A copy is changed and handed back
// through WithPlayer, so whatever the snapshot does not hold, such as the deck options, stays as
// the state had it.
void restorePlayer(GameState& state, std::size_t index, const SnapshotPlayerData& data) {
    GamePlayer player = state.Players().at(index);
    player.Health = data.Health;
    player.Gold = data.Gold;
    player.WildGold = data.WildGold;
    player.SageGold = data.SageGold;
    player.EvilGold = data.EvilGold;
    player.GoodGold = data.GoodGold;
    player.TurnNumber = data.TurnNumber;
    player.CardsPlayed = data.CardsPlayed;
    // Added to what the copied player already holds; nothing here empties that list first.
    for (int id : data.Banished) player.AddBanished(id);
    state.WithPlayer(std::move(player));
}

// Tokens are not part of a dealt deck, so the card is loaded by its string id and given its saved
// id, which other records refer to. Call it only with TokenStringId set, as restoreCard does. The
// test comes before AddCard, so a bad token never enters the state.
void restoreToken(GameState& state, const SnapshotCardData& data) {
    GameCard token =
        state.CardRepository().LoadCard(*data.TokenStringId, data.OwnerId, data.Location, state, data.Id);
    if (!token.IsChampion() || !data.Position)
        throw zub::FormatError("A token in a snapshot must be a champion with a position");
    token.Position = *data.Position;
    // The variant is not saved, so it is worked out again from the state.
    token.Variant = state.CheckFoil(token.StringId()) ? "foil" : "regular";
    state.AddCard(token);
}

// Any card but a token must already be in the state under the same id; only its location and
// position are overwritten.
void restoreCard(GameState& state, const SnapshotCardData& data) {
    // An empty id counts as none, so such a card is looked up like any other.
    if (data.TokenStringId && !data.TokenStringId->empty()) return restoreToken(state, data);
    GameCard card = state.GetCard(data.Id);
    card.Location = data.Location;
    if (card.IsChampion() && data.Position) card.Position = *data.Position;
    state.SetCard(card); // to the end: the saved order comes about card by card
}

// Stands for the card that gave a property or buff: only its name and id are known.
GameCard sourceCard(const std::string& name, int id) {
    return GameCard::EventCard(name, id);
}

CardProperty restoredProperty(const SnapshotProperty& data) {
    const GameCard source = sourceCard(data.SourceName, data.SourceId);
    return CardProperties::Get(data.OwnerId, data.Name, data.OwnedByPlayer, data.Duration, &source);
}

// The inverse of buffData. The three damage and heal kinds all come back as a DamageBuff made from
// Modifier, which is why IsComplete refuses a state with a PlayerDamageBuff. An unknown type
// throws, so a new BuffKind needs a branch here.
BuffBase restoredBuff(const SnapshotBuff& data) {
    const GameCard source = sourceCard(data.SourceName, data.SourceId);
    BuffBase buff;
    if (data.BuffType == "ChampionStatsBuff")
        buff = ChampionStatsBuff(data.Offense, data.Defense, data.OwnerId, &source, data.Duration);
    else if (data.BuffType == "ControllerBuff")
        buff = ControllerBuff(data.ControllerId, data.ControllerName.value_or(""), data.OwnerId, &source,
                              data.Duration);
    else if (data.BuffType == "DamageBuff" || data.BuffType == "PlayerDamageBuff" ||
             data.BuffType == "PlayerHealBuff")
        buff = DamageBuff(data.Modifier, data.OwnerId, &source, data.Duration);
    else
        throw zub::FormatError("Error serializing - unknown type");
    // None of the constructors above takes this flag, so it is set once for all kinds.
    buff.OwnedByPlayer = data.OwnedByPlayer;
    return buff;
}

void restoreCounter(GameState& state, const SnapshotCounter& data) {
    auto counter = std::make_shared<Counter>();
    counter->Id = data.Id;
    counter->OwnerId = data.OwnerId;
    std::ranges::transform(data.Buffs, std::back_inserter(counter->Buffs), restoredBuff);
    state.Counters.Add(std::move(counter));
}

// Shared by two kinds that differ only in who gets the card: "Turn" passes the side of the
// effect's player, "Serith" the owner.
std::shared_ptr<MoveCardEffect> moveIntoPlay(TargetSelectorPlayerEnum player) {
    auto move = std::make_shared<MoveCardEffect>();
    move->Loc = CardLocation::InPlay;
    move->Player = player;
    move->Reason = MoveCardReason::Move;
    move->Position = CardPosition::None;
    return move;
}

EffectPtr psionicAssault(TargetSelectorPlayerEnum side) {
    auto discard = std::make_shared<DiscardCardEffect>(2, 2, true);
    // The selector is put together as text, the name of the side followed by ".Hand", so the
    // enum's names must be ones that the parser knows.
    discard->TargetSelector = CardRepository::ParseCardsTargetSelector(zub::ToText(side) + ".Hand", false);
    return discard;
}

// How a borrowed champion went home in older saved games; by now cards say it with Turn.
EffectPtr serith(const GameState& state, int sourceId) {
    auto move = moveIntoPlay(TargetSelectorPlayerEnum::Owner);
    // Limits the move to a card that is in play when the effect runs. The condition is made and
    // filled by name, so renaming the class or its member breaks this only at run time.
    const std::shared_ptr<Condition> isInPlay = Condition::GetInstance("CardLocation");
    zub::SetMember(*isInPlay, "Loc", "InPlay");
    move->Conditions = {isInPlay};
    auto sequence = std::make_shared<TargetedSeqEffect>();
    sequence->Effects = {std::move(move)};
    auto effect = std::make_shared<SelectorEffect>(std::move(sequence), nullptr);
    // The target is fixed here to the source card, and no selector is given. The card must
    // therefore be in the state already, one reason why effects are restored after cards.
    effect->Targets = {{EffectTarget(state.GetCard(sourceId), state)}};
    return effect;
}

// The counterpart of effectType: each name it can give has a branch here. A missing or unknown
// name gives null, which restoreEffect takes as nothing to do.
EffectPtr restoredEffect(const GameState& state, const SnapshotEffect& data) {
    const std::string type = data.EffectType.value_or("");
    const auto side = GameState_TargetSelectorPlayer::GetPlayerEnum(state, data.EffectPlayer);
    if (type == "PsionicAssault") return psionicAssault(side);
    if (type == "Turn") return std::make_shared<SelectorEffect>(moveIntoPlay(side), TargetSelector::Self());
    if (type == "FinalTask")
        return std::make_shared<SelectorEffect>(std::make_shared<BreakTargetChampionEffect>(),
                                                TargetSelector::Self());
    if (type == "Serith") return serith(state, data.SourceId);
    return nullptr;
}

void restoreEffect(GameState& state, const SnapshotEffect& data) {
    const EffectPtr effect = restoredEffect(state, data);
    if (!effect) return;
    const GameCard source = state.GetCard(data.SourceId);
    // AddEffect works on a context, so the state is moved into one and back out. In between, the
    // state parameter must not be read, which is why the effect and the source card are fetched
    // before.
    GameContext context(std::move(state));
    // The saved queue and id are passed on, so the effect keeps both instead of getting a new id.
    EffectsExtension::AddEffect(context, effect, &source, data.EffectPlayer, data.Queue, data.EffectId);
    state = std::move(context.State);
}

// Phases that go on differently when they were entered from one certain phase; the snapshot does not tell
// which it was.
constexpr std::pair<GamePhaseEnum, GamePhaseEnum> remembersLastPhase[] = {
    {GamePhaseEnum::Cur_MainPhase, GamePhaseEnum::Opp_EndPhase},
    {GamePhaseEnum::Attack_Cur_Events, GamePhaseEnum::Attack_Opp_Events},
    {GamePhaseEnum::Block_Opp_Events, GamePhaseEnum::Block_Cur_Events}};

// The powers of a token that is made anew get new ids.
bool isRestoredWhole(const GameCard& card, const GameState& state) {
    // A card under another base controller than its owner would lose that on reading. Powers
    // matter only for tokens, because other cards are looked up in the state and keep the powers
    // they have there.
    return card.BaseControllerId == card.OwnerId &&
           (card.Definition->Powers.empty() || !card.Is(state, PropertyId::Token));
}

bool hasGrantedForGood(const CardPropertyMap& map) {
    return std::ranges::any_of(map.AllProperties(BuffTiming::Permanent),
                               [](const CardProperty& property) { return property.SourceId != -1; });
}

// Cards that a prepared board or a developer has added come with no deck, and nobody would deal them again.
bool hasAddedCards(const GameState& state, const GamePlayer& player) {
    const DeckOptions* options = player.DeckOptions().get();
    // No options or an empty deck stand for a random deck. With a deck of 40, a player who owns 40
    // cards besides tokens passes and one with 41 has added cards; fewer than 40 is no sign of it.
    const int inDeck = options ? options->Source().CardCount() : 0;
    return std::ranges::count_if(state.AllCards(), [&](const GameCard& card) {
               return card.OwnerId == player.PlayerId() && !card.Is(state, PropertyId::Token);
           }) > (inDeck > 0 ? inDeck : DeckRepository::RandomDeckSize);
}

// Some cards ask who damaged a player this turn. A snapshot brings the damage back, but not as a player's.
bool remembersDamage(const GameState& state) {
    return std::ranges::any_of(state.PlayerBuffs.All(),
                               [](const BuffBase& buff) { return buff.Kind == BuffKind::PlayerDamageBuff; });
}

} // namespace

// Needs two players, as at() throws otherwise. MoveOrder, CoreVersion, EndGameReason and WinnerId
// are for whoever reads the snapshot; FromSnapshot does not put them back.
StateSnapshot StateSnapshotExtensions::ToSnapshot(const GameState& state, int moveOrder) {
    StateSnapshot snapshot;
    snapshot.MoveOrder = moveOrder;
    snapshot.CoreVersion = QueltConfig::coreVersion;
    // Randomness is saved as this one number, from which FromSnapshot starts a new generator.
    snapshot.RandomSeed = state.Random.Seed;
    snapshot.P1Data = playerData(state.Players().at(0));
    snapshot.P2Data = playerData(state.Players().at(1));
    snapshot.CurrentPlayerId = state.CurrentPlayerId();
    snapshot.InitiativePlayerId = state.InitiativePlayerId();
    snapshot.Phase = state.Phase().Name();
    snapshot.PhaseFirst = state.Phase().FirstTime;
    snapshot.ActionTaken = state.ActionTaken;
    snapshot.CardContinuousNeedUpdate = state.CardContinuousNeedUpdate;
    snapshot.PlayerContinuousNeedUpdate = state.PlayerContinuousNeedUpdate;
    snapshot.HasContinuousInGame = state.HasContinuousInGame;
    snapshot.IsAttacking = state.IsAttacking;
    snapshot.EndGameReason = state.EndGameReason();
    snapshot.WinnerId = state.WinnerId();
    snapshot.NextEffectId = state.PeekNextEffectId();
    snapshot.NextCardId = state.PeekNextCardId();
    // The order matters: restoreCard puts each card at the end in turn, so the cards come back in
    // the order saved here.
    for (const GameCard& card : state.AllCards()) snapshot.Cards.push_back(cardData(card, state));
    snapshot.CardProperties = properties(state.CardProperties);
    snapshot.PlayerProperties = properties(state.PlayerProperties);
    snapshot.CardBuffs = buffs(state.CardBuffs);
    snapshot.PlayerBuffs = buffs(state.PlayerBuffs);
    for (int cardId : state.Counters.CardIds())
        snapshot.Counters.emplace_back(cardId, counters(state, cardId));
    snapshot.Logs = state.Log();
    std::ranges::transform(state.Effects(), std::back_inserter(snapshot.Effects), effectData);
    return snapshot;
}

// True only when each test passes; one that fails means that a game restored from the snapshot
// could go on differently.
bool StateSnapshotExtensions::IsComplete(const GameState& state) {
    const std::pair phases{state.Phase().Name(), state.LastGamePhase()};
    // Once an action has been taken, the way into the phase no longer matters. Cur_MainPhase
    // entered from Opp_EndPhase, for example, counts as incomplete only until then.
    const bool dependsOnLastPhase =
        !state.ActionTaken && std::ranges::find(remembersLastPhase, phases) != std::end(remembersLastPhase);
    // The snapshot holds IsAttacking but not the attackers, and FromSnapshot always resets the
    // resolving of triggers, so neither may be under way.
    return !dependsOnLastPhase && !state.HasAttackers() && !state.ResolvingTriggers() &&
           std::ranges::all_of(state.Players(),
                               [&](const GamePlayer& p) {
                                   // PassType has no field in the snapshot, so only its normal
                                   // value can be taken for granted after reading.
                                   return p.PassType == PassEnum::Normal && !hasAddedCards(state, p);
                               }) &&
           std::ranges::all_of(state.AllCards(),
                               [&](const GameCard& c) { return isRestoredWhole(c, state); }) &&
           std::ranges::all_of(state.Effects(),
                               [](const EffectContextPtr& e) { return isRestoredWhole(*e); }) &&
           !remembersDamage(state) && !state.CardBuffs.HasAny(BuffTiming::Permanent) &&
           !hasGrantedForGood(state.CardProperties) && !hasGrantedForGood(state.PlayerProperties);
}

// The ids are checked before the first change, so an impossible one leaves the state as it was.
// Other errors, such as an unknown buff type, come up later, when part of the state has already
// been set.
void StateSnapshotExtensions::FromSnapshot(GameState& state, const StateSnapshot& snapshot) {
    IdCheck(state, snapshot.NextCardId).Check(snapshot);
    state.Random = zub::ZubRandom(snapshot.RandomSeed);
    restorePlayer(state, 0, snapshot.P1Data);
    restorePlayer(state, 1, snapshot.P2Data);
    state.SetCurrentPlayer(state.GetPlayer(snapshot.CurrentPlayerId).PlayerId());
    state.SetInitiativePlayer(state.GetPlayer(snapshot.InitiativePlayerId).PlayerId());
    state.SetPhase(GamePhase::Get(snapshot.Phase, snapshot.PhaseFirst));
    state.ActionTaken = snapshot.ActionTaken;
    state.CardContinuousNeedUpdate = snapshot.CardContinuousNeedUpdate;
    state.PlayerContinuousNeedUpdate = snapshot.PlayerContinuousNeedUpdate;
    state.HasContinuousInGame = snapshot.HasContinuousInGame;
    state.IsAttacking = snapshot.IsAttacking;
    // Set before cards and effects are restored, so ids handed out from here on start beyond the
    // saved card ids, which IdCheck has held below NextCardId.
    state.SetNextCardId(snapshot.NextCardId);
    state.SetNextEffectId(snapshot.NextEffectId);
    for (const SnapshotCardData& card : snapshot.Cards) restoreCard(state, card);
    for (const SnapshotProperty& property : snapshot.CardProperties)
        state.CardProperties.Add(restoredProperty(property));
    for (const SnapshotProperty& property : snapshot.PlayerProperties)
        state.PlayerProperties.Add(restoredProperty(property));
    for (const SnapshotBuff& buff : snapshot.CardBuffs) state.CardBuffs.Add(restoredBuff(buff));
    for (const SnapshotBuff& buff : snapshot.PlayerBuffs) state.PlayerBuffs.Add(restoredBuff(buff));
    for (const auto& [cardId, list] : snapshot.Counters)
        for (const SnapshotCounter& counter : list) restoreCounter(state, counter);
    for (const LoggerItem& item : snapshot.Logs) state.AddLogItem(item);
    // Effects come after the cards, because rebuilding one looks up its source card, and each
    // passes the whole state through a context.
    for (const SnapshotEffect& effect : snapshot.Effects) restoreEffect(state, effect);
    state.SetResolvingTriggers(EffectQueueEnum::Normal, -1, {}); // as after every move that asks nothing
}

} // namespace QueltServerCore
