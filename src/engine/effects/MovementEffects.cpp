/*
 * Carries out the effects that draw, discard, play, banish, break, recall and transform cards, and
 * those that create tokens. The targeted effects receive their chosen cards or players in
 * ApplyCardEffect or ApplyPlayerEffect, while Recall works on its own source in Execute. They pass
 * the actual changes to GameContext, and the functions at the end share the work of loading
 * tokens, paying, triggering allies and casting events. Some follow-up work is queued instead of
 * done at once, so it takes effect when the effects queue is resolved. GetMembers ties each class
 * to its base class's member table.
 */
#include "engine/effects/MovementEffects.h"

#include "cards/CardRepository.h"
#include "engine/effects/CompositeEffects.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/EngineLog.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"
#include "foundation/StringUtils.h"
#include "foundation/Text.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

using zub::Field;
using zub::Member;
using zub::MemberTable;

// Builds the token but leaves it outside every zone the players use: LoadToken gives it the Null
// location, and the caller has to move it into play. The foil check needs the loaded card's
// StringId, so it comes after loading.
GameCard makeToken(GameContext& context, const std::string& tokenType, int ownerId, CardPosition position) {
    GameState& state = context.State;
    GameCard token = LoadToken(state, tokenType, ownerId);
    token.Position = position;
    static const zub::InternedText foil = "foil", regular = "regular";
    token.Variant = state.CheckFoil(token.StringId()) ? foil : regular;
    return token;
}

// Puts a played event card, its source, into the discard pile.
EffectPtr makeDiscardPlayed() {
    // The Self selector makes the move act on whatever card is the source when the effect is
    // queued, so one shared instance can serve every cast event.
    const auto move = std::make_shared<MoveCardEffect>();
    move->Loc = CardLocation::Discard;
    move->Player = TargetSelectorPlayerEnum::Owner;
    move->Reason = MoveCardReason::Discard;
    return std::make_shared<SelectorEffect>(move, TargetSelector::Self());
}

} // namespace

std::string DrawCardsEffect::Description() const {
    return fmt::format("Draw {} cards", CardsToDraw);
}

void DrawCardsEffect::ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                                        const TargetedEffectContext&) const {
    context.DrawCards(target.PlayerId(), CardsToDraw);
}

const MemberTable& DrawCardsEffect::GetMembers() const {
    // Both tables are built on the first call and kept. The name is a separate string, so renaming
    // the C++ field does not rename the member.
    static const Member members[] = {Field<&DrawCardsEffect::CardsToDraw>("CardsToDraw")};
    static const MemberTable table{"DrawCardsEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

DiscardCardEffect::DiscardCardEffect() {
    // The member hides the enum of the same name inside the class, hence the namespace in front.
    AiTargetMode = QueltServerCore::AiTargetMode::Ai;
    TargetEffectType = "Discard";
}

// Delegates first so that the defaults are set, then fills in the limits. The hand selector is
// parsed once, and every effect built here uses that same one.
DiscardCardEffect::DiscardCardEffect(int minTargets, int maxTargets, bool endOfTurn) : DiscardCardEffect() {
    static const TargetSelectorPtr hand = CardRepository::ParseCardsTargetSelector("Current.Hand", false);
    MinTargets = minTargets;
    MaxTargets = maxTargets;
    EndOfTurn = endOfTurn;
    TargetSelector = hand;
}

// A custom text wins. Otherwise only the maximum counts: MaxTargets 1 ends in "card", 2 in
// "cards", and MinTargets plays no part.
std::string DiscardCardEffect::Description() const {
    if (!Text.empty()) return Text;
    return fmt::format("Discard {} card{}", zub::StringUtils::NumberToWords(MaxTargets),
                       MaxTargets >= 2 ? "s" : "");
}

void DiscardCardEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                        const TargetedEffectContext& instance) const {
    for (const GameCard& card : targets) {
        context.MoveCard(card, CardLocation::Discard, MoveCardReason::Discard, false, false);
        // The discard trigger is for cards lost to an opponent's effect. With a source controlled
        // by player 0, a discarded card of player 1 triggers, but one of player 0 does not. End of
        // turn discards and effects without a source never trigger it.
        if (EndOfTurn || !instance.Source) continue;
        if (instance.Source->ControllerId(context.State) != card.ControllerId(context.State))
            context.DoTriggers(card, TriggerTime::ThisCardDiscarded);
    }
}

// Works on a copy, so this effect keeps its own selector and flag. Clearing EndOfTurn lets
// discards made through the copy fire ThisCardDiscarded.
std::shared_ptr<TargetedEffect> DiscardCardEffect::SetTargetSelector(TargetSelectorPtr selector) const {
    DiscardCardEffect effect = *this;
    effect.EndOfTurn = false;
    return copyWith(effect, std::move(selector));
}

const MemberTable& DiscardCardEffect::GetMembers() const {
    static const MemberTable table{"DiscardCardEffect", &TargetedEffect::GetMembers()};
    return table;
}

std::string PlayCardEffect::Description() const {
    return Text.empty() ? "Return Target to Play" : Text;
}

// Plays the first target and ignores any others; an empty list does nothing. Unlike
// PutIntoPlayEffect, this goes through the steps of a normal play: payment, casting for events,
// the count of cards played, and resolving the queue.
void PlayCardEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                     const TargetedEffectContext&) const {
    if (targets.empty()) return;
    GameCard card = targets.front();
    // The target may be an outdated copy, so the card is fetched again from the state by its id. A
    // card that is gone, or that the initiative player does not control, is an error and not a
    // silent skip.
    if (const GameCard* stored = context.State.FindCard(card.Id);
        !stored || stored->ControllerId(context.State) != context.State.InitiativePlayerId())
        throw zub::InvalidOperationError(fmt::format("No such card. Id = {}", card.Id));
    else
        card = *stored;

    context.AddCardProperty(
        CardProperties::Get(card.Id, PropertyId::PlayedThisTurn, false, BuffTiming::TillEndOfTurn, nullptr));
    // Free cards skip both the check and the payment. If the player can't pay, the card stays
    // where it is and CardsPlayed is not raised.
    if (card.GoldCost() > 0) {
        if (!context.State.ActingPlayer().CanPay(card, context.State, false)) return;
        PayForCard(context, card);
    }
    // Read before the card moves, so the play is counted for the player who controlled it at that
    // point.
    const int controller = card.ControllerId(context.State);
    if (card.IsChampion()) {
        // Set on the local copy, which MoveCard then receives, so the champion enters play
        // prepared.
        card.Position = CardPosition::Prepared;
        context.MoveCard(card, CardLocation::InPlay, MoveCardReason::Play, false, false);
    } else if (card.Definition->MainEffect) {
        // This puts the event's effect and its later discard in the queue; they run in
        // ResolveEffectsQueue below.
        CastEvent(context, card);
    }
    ++context.State.EditPlayer(controller).CardsPlayed;
    // Continuous effects are brought up to date first, so queued effects resolve against a state
    // that already reflects the new card.
    EffectsExtension::ResolveContinuousEffects(context);
    EffectsExtension::ResolveEffectsQueue(context);
}

const MemberTable& PlayCardEffect::GetMembers() const {
    static const MemberTable table{"PlayCardEffect", &TargetedEffect::GetMembers()};
    return table;
}

std::string PutIntoPlayEffect::Description() const {
    return Text.empty() ? "Return Target to Play" : Text;
}

// Puts every target into play. Costs are charged only when PayPlayCosts is set and the card costs
// more than zero; in that case allies are triggered too, before the card itself arrives.
// IgnorePlayTriggers is handed on to MoveCard.
void PutIntoPlayEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                        const TargetedEffectContext&) const {
    for (const GameCard& card : targets) {
        if (PayPlayCosts && card.GoldCost() > 0) {
            PayForCard(context, card);
            TriggerAllies(context, card);
        }
        context.MoveCard(card, CardLocation::InPlay, MoveCardReason::Play, false, IgnorePlayTriggers);
    }
}

const MemberTable& PutIntoPlayEffect::GetMembers() const {
    static const Member members[] = {Field<&PutIntoPlayEffect::IgnorePlayTriggers>("IgnorePlayTriggers"),
                                     Field<&PutIntoPlayEffect::PayPlayCosts>("PayPlayCosts")};
    static const MemberTable table{"PutIntoPlayEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

void MoveCardEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                     const TargetedEffectContext&) const {
    for (const GameCard& target : targets) {
        // With this flag set, a target whose controller has not changed is left alone, while the
        // other targets still move.
        if (OnlyIfOwnerChanged && !target.ChampionControllerChanged(context.State)) continue;
        GameCard card = target;
        // Only champions carry a position worth setting, and None means keep the present one. The
        // copy is stored before the move so that the state and the moved card agree.
        if (card.IsChampion()) {
            if (Position != CardPosition::None) card.Position = Position;
            context.State.SetCard(card);
        }
        context.MoveCard(card, Loc, Reason, Bottom, false);
    }
}

const MemberTable& MoveCardEffect::GetMembers() const {
    static const Member members[] = {Field<&MoveCardEffect::Player>("Player"),
                                     Field<&MoveCardEffect::Position>("Position"),
                                     Field<&MoveCardEffect::Reason>("Reason"),
                                     Field<&MoveCardEffect::Bottom>("Bottom"),
                                     Field<&MoveCardEffect::Loc>("Loc"),
                                     Field<&MoveCardEffect::OnlyIfOwnerChanged>("OnlyIfOwnerChanged")};
    static const MemberTable table{"MoveCardEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

std::string BanishTargetEffect::Description() const {
    return Text.empty() ? "Banish target" : Text;
}

void BanishTargetEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                         const TargetedEffectContext&) const {
    CardList cards = targets;
    // Unbanishable protects a card in play; the same card in another zone is still banished. The
    // filter runs before the count below: four targets of which two are protected leave two, and
    // those are banished one at a time.
    erase_if(cards, [&](const GameCard& card) {
        return card.Location == CardLocation::InPlay && card.Is(context.State, PropertyId::Unbanishable);
    });
    // Few cards are shown leaving one by one, many together.
    if (cards.size() > 2)
        context.Banish(cards, false);
    else
        for (const GameCard& card : cards) context.Banish({card}, false);
}

std::shared_ptr<TargetedEffect> BanishTargetEffect::SetTargetSelector(TargetSelectorPtr selector) const {
    return copyWith(*this, std::move(selector));
}

// Protected champions stay in the list and can still be shown as choices, but carry a warning.
// ApplyCardEffect is what drops them if they are in play.
std::vector<EffectTarget> BanishTargetEffect::GetTargets(const CardProcessRequest& request,
                                                         int queuePlayerId) const {
    static const zub::InternedText warning = "This champion is unbanishable";
    std::vector<EffectTarget> targets = TargetedEffect::GetTargets(request, queuePlayerId);
    for (EffectTarget& target : targets)
        if (target.IsUnbanishable) target.Warning = warning;
    return targets;
}

const MemberTable& BanishTargetEffect::GetMembers() const {
    static const MemberTable table{"BanishTargetEffect", &TargetedEffect::GetMembers()};
    return table;
}

std::string BreakTargetChampionEffect::Description() const {
    return Text.empty() ? "Break target champion" : Text;
}

// Passes all targets on in one call and, unlike banishing, filters nothing here.
void BreakTargetChampionEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                                const TargetedEffectContext&) const {
    context.Break(targets);
}

// Only adds a warning to unbreakable champions; the list keeps its length and order.
std::vector<EffectTarget> BreakTargetChampionEffect::GetTargets(const CardProcessRequest& request,
                                                                int queuePlayerId) const {
    static const zub::InternedText warning = "This champion is unbreakable";
    std::vector<EffectTarget> targets = TargetedEffect::GetTargets(request, queuePlayerId);
    for (EffectTarget& target : targets)
        if (target.IsUnbreakable) target.Warning = warning;
    return targets;
}

const MemberTable& BreakTargetChampionEffect::GetMembers() const {
    static const MemberTable table{"BreakTargetChampionEffect", &TargetedEffect::GetMembers()};
    return table;
}

void Recall::Execute(GameContext& context, const EffectContext& instance) const {
    // The source is looked up again because the card may have moved since the effect was created.
    // Unless it is in the discard pile now, recalling does nothing.
    const GameCard* card = context.State.FindCard(SourceOf(instance).Id);
    if (!card || card->Location != CardLocation::Discard) return;
    // Copied because the triggers below can change the state that the pointer refers to. They run
    // before the move, so the card is still in the discard pile when they fire.
    const GameCard recalled = *card;
    context.DoTriggers(recalled, TriggerTime::CardRecalled);
    context.MoveCard(recalled, CardLocation::Hand, MoveCardReason::Recall, false, false);
}

std::string Recall::Description() const {
    return "Recall";
}

const MemberTable& Recall::GetMembers() const {
    static const MemberTable table{"Recall", &Effect::GetMembers()};
    return table;
}

std::string PutTokenIntoPlay::Description() const {
    return fmt::format("Put a {} token into play", zub::ToLower(TokenType));
}

// Count holds either a number or a card selector. "3" gives 3; text that isn't a number is parsed
// as a selector, and the result is how many cards it matches, so "Current.Hand" matching four
// cards gives 4.
int PutTokenIntoPlay::GetCount(const GameState& state) const {
    if (const auto count = zub::TryParseInt(Count)) return *count;
    const CardProcessRequest request{nullptr, state};
    return static_cast<int>(
        CardRepository::ParseCardsTargetSelector(Count, false)->GetCardTargets(request).size());
}

void PutTokenIntoPlay::ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                                         const TargetedEffectContext& instance) const {
    const int owner = target.PlayerId();
    CardList tokens;
    // The count is taken once, before any token exists, so the new tokens can't raise it. Zero or
    // a negative number creates none.
    for (int left = GetCount(context.State); left > 0; --left) {
        // Blitz is attached to the token's id before the tokens move, so they already have it on
        // entering play. It lasts until the end of the turn.
        tokens.push_back(makeToken(context, TokenType, owner, Position));
        if (Blitz)
            context.AddCardProperty(CardProperties::Get(tokens.back().Id, PropertyId::Blitz, false,
                                                        BuffTiming::TillEndOfTurn, instance.SourceCard()));
    }
    // All tokens enter in a single move, after the whole list has been built.
    context.MoveCards(tokens, CardLocation::InPlay, MoveCardReason::AddToken, false);
}

const MemberTable& PutTokenIntoPlay::GetMembers() const {
    static const Member members[] = {
        Field<&PutTokenIntoPlay::Blitz>("Blitz", "GrantBlitz"), Field<&PutTokenIntoPlay::Count>("Count"),
        Field<&PutTokenIntoPlay::Position>("Position"), Field<&PutTokenIntoPlay::TokenType>("TokenType")};
    static const MemberTable table{"PutTokenIntoPlay", &TargetedEffect::GetMembers(), members};
    return table;
}

std::string TransformEffect::Description() const {
    return Text.empty() ? fmt::format("Transform target champion into a {} token.", zub::ToLower(TokenType))
                        : Text;
}

// Works in a fixed order: build a token for each target, banish the targets, move the tokens into
// play, then queue the child effects for them. A token goes to the target's controller, not its
// owner: a champion owned by player 0 but controlled by player 1 is replaced by a token for player
// 1.
void TransformEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                      const TargetedEffectContext& instance) const {
    CardList tokens;
    for (const GameCard& card : targets) {
        LogInfo(context, "Transforming {} to {}", card.Name(), TokenType);
        // Done before the banishing below, while the state still tells who controls each target.
        tokens.push_back(makeToken(context, TokenType, card.ControllerId(context.State), Position));
    }
    // Cards are handled in one batch per owner, first the banished originals and then the arriving
    // tokens.
    for (const auto& [owner, cards] : zub::GroupBy(targets, &GameCard::OwnerId)) context.Banish(cards, true);
    for (const auto& [owner, cards] : zub::GroupBy(tokens, &GameCard::OwnerId))
        context.MoveCards(cards, CardLocation::InPlay, MoveCardReason::AddToken, false);

    // Each targeted child effect is queued once per token, so two effects and three tokens make
    // six entries. Children that are not targeted effects are skipped, as a selector can't be put
    // on them.
    for (const EffectPtr& child : Effects) {
        const auto effect = std::dynamic_pointer_cast<const TargetedEffect>(child);
        if (!effect) continue;
        for (const GameCard& token : tokens) {
            // The selector names the token's id, so a token with id 57 gives
            // "Current+Next.InPlay.Id(Id:57)" and the effect can't spread to other cards.
            TargetSelectorPtr itself = CardRepository::ParseCardsTargetSelector(
                fmt::format("Current+Next.InPlay.Id(Id:{})", token.Id), true);
            EffectsExtension::AddEffect(context, std::make_shared<SelectorEffect>(effect, std::move(itself)),
                                        instance.SourceCard(), context.State.ActingPlayer().PlayerId(),
                                        EffectQueueEnum::High);
        }
    }
}

const MemberTable& TransformEffect::GetMembers() const {
    static const Member members[] = {Field<&TransformEffect::Position>("Position"),
                                     Field<&TransformEffect::TokenType>("TokenType")};
    static const MemberTable table{"TransformEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

// Token definitions are found by the lower-case type plus a suffix, so "Wolf" loads "wolf_token".
// The Null location means the card is in no zone until the caller moves it.
GameCard LoadToken(GameState& state, const std::string& tokenType, int ownerId) {
    return state.CardRepository().LoadCard(zub::ToLower(tokenType) + "_token", ownerId, CardLocation::Null,
                                           state);
}

// The cost falls on the card's controller, which can differ from its owner. The player is shown
// after paying, so the display has the new gold.
void PayForCard(GameContext& context, const GameCard& card) {
    const int controllerId = card.ControllerId(context.State);
    context.State.EditPlayer(controllerId).PayGold(card, context.State);
    context.ShowPlayer(controllerId);
}

// Fires the ally triggers that the played card sets off. Allies are cards of the initiative
// player, in play or in the discard pile, that react to the trigger; the played card never counts
// as its own ally.
void TriggerAllies(GameContext& context, const GameCard& played) {
    const int playerId = context.State.InitiativePlayerId();
    for (TriggerTime time : played.GetAllyTriggers(context.State)) {
        const auto isAlly = [&](const GameCard& card) {
            return card.Definition->ReactsTo(time) && card.Id != played.Id &&
                   card.ControllerId(context.State) == playerId;
        };
        // Collected anew for each trigger time, because triggers fired in an earlier round may
        // have moved cards or changed their controller.
        const CardList allies = context.State.GetCards({CardLocation::Discard, CardLocation::InPlay}, isAlly);
        context.DoTriggers(allies, time);
    }
}

// Moves the event to the SpellCast zone and queues its work without resolving it; the caller has
// to resolve the queue. A card without a main effect is still cast and then discarded.
void CastEvent(GameContext& context, const GameCard& card) {
    static const EffectPtr discardPlayed = makeDiscardPlayed();
    const EffectPtr& effect = card.Definition->MainEffect;
    // Settled before the move, while the card is still in its old zone. The discard effect stands
    // in when there is no main effect, so there is always an effect to ask.
    const int playerId = (effect ? effect : discardPlayed)
                             ->ExecutingPlayerId(context.State, &card, context.State.InitiativePlayerId());
    context.MoveCard(card, CardLocation::SpellCast, MoveCardReason::Cast, false, false);
    if (effect) EffectsExtension::AddEffect(context, effect, &card, playerId, EffectQueueEnum::Normal);
    // Queued as Low, behind the Normal main effect, so the card goes to the discard pile after its
    // own effect has had its turn.
    EffectsExtension::AddEffect(context, discardPlayed, &card, playerId, EffectQueueEnum::Low);
}

} // namespace QueltServerCore
