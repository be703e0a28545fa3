/*
 * Holds one whole game position and answers questions about it: players, cards, waiting effects,
 * combat lists and log. Queries about control pass the state itself to each card, because buffs
 * and counters can change the controller. Who acts depends on the prompts: while some wait it is
 * the resolving player, otherwise the initiative player. Both players must be added through
 * WithPlayer before anything asks for an opponent, and the current and initiative ids must name
 * one of them. The targeting helpers at the end translate words into players through these same
 * lookups.
 */
#include "engine/GameState.h"

#include "cards/CardRepository.h"
#include "engine/CardData.h"
#include "engine/effects/TargetedEffect.h"
#include "engine/GamePhase.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

// Selects by controller, not by owner, so a card that changed sides is listed with the player who
// controls it now.
std::vector<CardData> viewsOf(const GameState& state, CardLocation location, int playerId) {
    std::vector<CardData> views;
    for (const GameCard& card : state.GetCards(location, playerId)) views.push_back(card.CardData(state));
    return views;
}

// Being noreturn lets the functions below, which return a reference, end in this call without a
// return statement.
[[noreturn]] void failOn(TargetSelectorPlayerEnum which) {
    throw zub::OutOfRangeError("Specified argument was out of the range of valid values: " +
                               zub::ToText(which));
}

} // namespace

GameState::LogNode::~LogNode() {
    // Without this, dropping a long log would nest one destructor call for each line.
    std::shared_ptr<const LogNode> next = std::move(Before);
    // A count of 1 means that only this loop still holds the node. A node that another state's log
    // shares stops the walk, and the rest of the chain stays alive for that copy.
    while (next && next.use_count() == 1) {
        // Empties the link before the node dies, so the destructor run by the next line finds
        // nothing to follow. With lines A, B, C, dropping C frees B first and then A, never one
        // inside the other. The cast is allowed because AddLogItem creates the nodes as non-const
        // objects.
        std::shared_ptr<const LogNode> before = std::move(const_cast<LogNode&>(*next).Before);
        next = std::move(before);
    }
}

// The phase is set directly here, since SetPhase compares with the present phase and needs a valid
// pointer. The surroundings sit behind one shared pointer, so copying a state doesn't copy the
// config or the repository.
GameState::GameState(const zub::ZubRandom& random, GameConfig config,
                     std::shared_ptr<QueltServerCore::CardRepository> repository, FoilCheck checkFoil)
    : Random(random), surroundings_(std::make_shared<const Surroundings>(
                          Surroundings{std::move(config), std::move(repository), std::move(checkFoil)})),
      phase_(&GamePhase::Get(GamePhaseEnum::Cur_MainPhase, true)) {}

void GameState::failOnPlayer(int playerId) {
    throw zub::ArgumentError(std::to_string(playerId));
}

// Needs both players: with only one in the list, even that player's own id throws.
const GamePlayer& GameState::OtherPlayer(int playerId) const {
    if (players_.size() >= 2) {
        if (players_[0].PlayerId() == playerId) return players_[1];
        if (players_[1].PlayerId() == playerId) return players_[0];
    }
    failOnPlayer(playerId);
}

const GamePlayer& GameState::ActingPlayer() const {
    return GetPlayer(ResolvingTriggers() ? resolvingPlayerId_ : initiativePlayerId_);
}

// Adding may move the list to new memory, so references obtained from GetPlayer or EditPlayer must
// not be used after a player was added. Replacing keeps the place in the list, and earlier
// references then show the new values.
void GameState::WithPlayer(GamePlayer player) {
    const auto present = std::ranges::find(players_, player.PlayerId(), &GamePlayer::PlayerId);
    if (present == players_.end())
        players_.push_back(std::move(player));
    else
        *present = std::move(player);
}

GamePlayer& GameState::EditPlayer(int playerId) {
    // Reuses the const lookup and its exception for unknown ids. The cast is sound because this
    // method is non-const and the list belongs to this state.
    return const_cast<GamePlayer&>(GetPlayer(playerId));
}

GameCard GameState::GetCard(int cardId) const {
    if (const GameCard* card = FindCard(cardId)) return *card;
    throw zub::InvalidOperationError(fmt::format("There is no card with the id {}", cardId));
}

CardList GameState::GetCards(CardLocation location, int playerId) const {
    return GetCards(location, [&](const GameCard& card) { return card.ControllerId(*this) == playerId; });
}

// Applies the same control test as GetCards but copies no cards.
int GameState::CountCards(CardLocation location, int playerId) const {
    return static_cast<int>(std::ranges::count_if(
        AllCards(location), [&](const GameCard& card) { return card.ControllerId(*this) == playerId; }));
}

std::vector<CardPower> GameState::AllPowers() const {
    std::vector<CardPower> result;
    for (const GameCard& card : AllCards())
        for (const CardPower& power : card.Powers()) result.push_back(power);
    return result;
}

CardList GameState::GetCombatants(int playerId) const {
    return GetCards(CardLocation::InPlay,
                    [&](const GameCard& card) { return IsCombatantOf(card, playerId); });
}

void GameState::AddCard(const GameCard& card, bool bottom) {
    // The end of a zone is its top, so the bottom is the front.
    bottom ? cards_.Prepend(card) : cards_.Add(card);
}

void GameState::AddCards(const CardList& cards) {
    for (const GameCard& card : cards) AddCard(card);
}

void GameState::SetCard(const GameCard& card) {
    const GameCard changed = card; // `card` may lie in the map that we change
    cards_.Remove(changed.Id);
    cards_.Add(changed);
}

void GameState::SetPhase(const GamePhase& phase) {
    // Leaving early also protects lastGamePhase_: setting the same phase twice would otherwise
    // make it name the present phase. MainPhase::Process reads it to recognise a return from
    // Opp_EndPhase.
    if (phase.Name() == phase_->Name()) return;
    lastGamePhase_ = phase_->Name();
    phase_ = &phase;
}

bool GameState::HasContinuousCardInPlay() const {
    return std::ranges::any_of(AllCards(CardLocation::InPlay),
                               [](const GameCard& card) { return card.Definition->HasContinuousAbility; });
}

const EffectContextPtr& GameState::GetEffectContext(int contextId) const {
    // The result is a reference, so the null answer has to outlive the call.
    static const EffectContextPtr none;
    const auto effect =
        std::ranges::find(effects_, contextId, [](const EffectContextPtr& e) { return e->Id; });
    return effect == effects_.end() ? none : *effect;
}

// A non-empty list makes ResolvingTriggers true and hands the move to playerId. An empty list ends
// the waiting, and ActingPlayer falls back to the initiative player whatever playerId says.
void GameState::SetResolvingTriggers(EffectQueueEnum queue, int playerId,
                                     std::vector<EffectInfoPtr> prompts) {
    resolvingQueue_ = queue;
    resolvingPlayerId_ = playerId;
    prompts_ = std::move(prompts);
}

void GameState::AddDamageAssignments(const std::vector<DamageAssignment>& assignments) {
    std::ranges::copy(assignments, std::back_inserter(damageAssignments_));
}

void GameState::SetAttackers(std::vector<int> cardIds) {
    attackers_ = std::move(cardIds);
}

// Takes attackers in the order in which they were set: with 4 and 9 waiting it returns 4 and
// leaves 9.
int GameState::NextAttacker() {
    if (!HasAttackers()) throw zub::InvalidOperationError("No attacker waits");
    const int next = attackers_.front();
    attackers_.erase(attackers_.begin());
    return next;
}

// GameEnded tests only for -1, so player 0 is a valid winner and any id other than -1 ends the
// game.
void GameState::EndGame(int winnerId, QueltServerCore::EndGameReason reason) {
    winnerId_ = winnerId;
    endGameReason_ = reason;
}

std::vector<LoggerItem> GameState::Log() const {
    std::vector<LoggerItem> items(LogSize());
    auto place = items.rbegin();
    // The chain runs from newest to oldest, so the list is filled from its back: three lines go
    // into places 2, 1 and 0. Each node's Size counts itself and all before it, which is why the
    // places fit exactly.
    for (const LogNode* node = log_.get(); node; node = node->Before.get()) *place++ = node->Item;
    return items;
}

std::size_t GameState::LogSize() const {
    return log_ ? log_->Size : 0;
}

void GameState::AddLogItem(LoggerItem item) {
    // Must be read before the next line moves log_ away, after which LogSize would give 0.
    const std::size_t size = LogSize() + 1;
    log_.reset(new LogNode{std::move(item), std::move(log_), size});
}

PlayerData GameState::GetPlayerData(int playerId, bool full) const {
    const GamePlayer& player = GetPlayer(playerId);
    PlayerData data;
    data.Id = playerId;
    data.Name = player.Name();
    data.Avatar = player.Avatar();
    data.Playmat = player.Playmat();
    data.Health = player.Health;
    data.TotalOffense = player.TotalOffense;
    data.TotalBreakthrough = player.TotalBreakthrough;
    data.Gold = player.Gold;
    data.EvilGold = player.EvilGold;
    data.GoodGold = player.GoodGold;
    data.SageGold = player.SageGold;
    data.WildGold = player.WildGold;
    // The deck is counted by owner, unlike the zones below, which go by controller.
    data.DeckCount =
        static_cast<int>(std::ranges::count(AllCards(CardLocation::Deck), playerId, &GameCard::OwnerId));
    for (const CardProperty& property : PlayerProperties.AllProperties(playerId)) {
        data.Properties.push_back(property.Name());
        data.PropertiesData.emplace_back(property);
    }
    for (const EffectContextPtr& effect : Effects()) {
        // These effects are the ones that endTurn wakes, so the sum announces discards that are
        // still to come this turn.
        if (effect->PlayerId == playerId && effect->Queue == EffectQueueEnum::DelayedEndOfTurnTrigger)
            data.Discarding += effect->Effect->Discards();
    }
    // Ids stay in the player's list, but a card is shown only while it lies in the deck or hand;
    // one that moved elsewhere or no longer exists is skipped.
    for (int cardId : player.Banished())
        if (const GameCard* card = FindCard(cardId);
            card && (card->Location == CardLocation::Deck || card->Location == CardLocation::Hand))
            data.Banished.push_back(card->CardData(*this));
    if (data.Banished.size() > 1) {
        // The order must not tell where in the deck they lie; the game's own generator stays out of it.
        zub::ZubRandom clockSeeded;
        zub::ShuffleList(data.Banished, clockSeeded);
    }
    if (full) {
        data.DiscardPile = viewsOf(*this, CardLocation::Discard, playerId);
        data.Hand = viewsOf(*this, CardLocation::Hand, playerId);
        data.InPlay = viewsOf(*this, CardLocation::InPlay, playerId);
        data.SpellCast = viewsOf(*this, CardLocation::SpellCast, playerId);
    }
    return data;
}

std::string GameState::ToString() const {
    std::string text;
    for (const GamePlayer& player : Players()) text += (text.empty() ? "" : ",") + player.ToString();
    return text;
}

const GamePlayer& GameState_TargetSelectorPlayer::GetPlayer(const GameState& state,
                                                            TargetSelectorPlayerEnum which) {
    switch (which) {
    case TargetSelectorPlayerEnum::Current:
        return state.CurrentPlayer();
    case TargetSelectorPlayerEnum::Next:
        return state.NextPlayer();
    case TargetSelectorPlayerEnum::Initiative:
        return state.InitiativePlayer();
    case TargetSelectorPlayerEnum::Opponent:
        // Measured from the acting player, so the answer can change as soon as prompts start or
        // stop waiting.
        return state.OtherPlayer(state.ActingPlayer().PlayerId());
    default:
        failOn(which);
    }
}

const GamePlayer& GameState_TargetSelectorPlayer::GetPlayerFor(const GameState& state,
                                                               TargetSelectorPlayerEnum which,
                                                               const GameCard* card, int queuePlayerId) {
    switch (which) {
    case TargetSelectorPlayerEnum::Current:
        return state.CurrentPlayer();
    case TargetSelectorPlayerEnum::Next:
        return state.NextPlayer();
    case TargetSelectorPlayerEnum::Initiative:
        return state.InitiativePlayer();
    case TargetSelectorPlayerEnum::Opponent:
        // Here the opponent is that of the card's controller. Without a card it is that of the
        // initiative player, even while another player resolves prompts.
        return state.OtherPlayer(card ? card->ControllerId(state) : state.InitiativePlayerId());
    case TargetSelectorPlayerEnum::Owner:
        if (card) return state.GetPlayer(card->OwnerId);
        break;
    case TargetSelectorPlayerEnum::Controller:
        if (card) return state.GetPlayer(card->ControllerId(state));
        break;
    case TargetSelectorPlayerEnum::Queue:
        // Player ids are 0 and 1, so the default of -1 finds nobody and ends in the exception
        // below, as Owner and Controller do without a card.
        if (const GamePlayer* player = state.FindPlayer(queuePlayerId)) return *player;
        break;
    default:
        break;
    }
    failOn(which);
}

// Answers only with Current or Next; any id other than the current player's gives Next.
TargetSelectorPlayerEnum GameState_TargetSelectorPlayer::GetPlayerEnum(const GameState& state, int playerId) {
    return playerId == state.CurrentPlayerId() ? TargetSelectorPlayerEnum::Current
                                               : TargetSelectorPlayerEnum::Next;
}

} // namespace QueltServerCore
