/*
 * Applies changes to cards and players: stat and controller buffs, granted properties, counters
 * and positions, fired triggers and cards revealed from hand. Buff and Grant route their card
 * targets through Keep without looking at the zone, while BuffEffect, GrantEffect and
 * AddCounterEffect first filter them through Allowed. Those three change the state first, then
 * collect card views in SeenCards and show them in one action. The loyalty effects pick cards from
 * the hand by faction and show them, and LoyaltyXEffect then queues a follow-up built from the
 * number revealed. Each GetMembers links the class's own fields to a parent table.
 */
#include "engine/effects/StandingEffects.h"

#include "engine/effects/CompositeEffects.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/GameContext.h"
#include "engine/QueltLogger.h"

#include <algorithm>
#include <fmt/core.h>
#include <fmt/ranges.h>

namespace QueltServerCore {

namespace {

using zub::Field;
using zub::Member;
using zub::MemberTable;

// Cards as they looked when something happened to them; empty when nobody will see it.
class SeenCards {
public:
    explicit SeenCards(GameContext& context) : context_(context) {}

    // The view is taken at the moment of this call, so call it after the card's changes are in the
    // state. When the context records no actions nothing is stored, which also keeps Show silent.
    void Add(int cardId) {
        if (context_.RecordsActions) views_.push_back(context_.GetCardData(cardId));
    }
    // Continuous effects are shown when they are worked out anew.
    void Show(BuffTiming timing) {
        // The views are moved into the action, so one SeenCards serves one Show. The empty check
        // avoids an action without cards when no target passed the filter or nothing was recorded.
        if (timing != BuffTiming::Continuous && !views_.empty())
            context_.Show([&] { return SetCardsAction(std::move(views_)); });
    }

private:
    GameContext& context_;
    std::vector<CardData> views_;
};

// The buff that hands the card to the player whom the word names.
BuffBase controllerBuff(const GameState& state, TargetSelectorPlayerEnum word, int cardId,
                        const GameCard* source, BuffTiming timing) {
    // The word is resolved to a player now, and the buff receives that player's id and name rather
    // than the word. Callers leave out the None value before coming here.
    const GamePlayer& player = GameState_TargetSelectorPlayer::GetPlayer(state, word);
    return ControllerBuff(player.PlayerId(), player.Name(), cardId, source, timing);
}

// Shared by Grant and GrantEffect. The player is shown after the property is added, and for every
// timing, unlike cards, whose continuous changes SeenCards does not show.
void grantToPlayer(PropertyId property, BuffTiming timing, int playerId, GameContext& context,
                   const GameCard* source) {
    // The true goes with a player id; the calls that grant to a card pass false in the same place.
    context.AddPlayerProperty(CardProperties::Get(playerId, property, true, timing, source));
    context.ShowPlayer(playerId);
}

} // namespace

// Keeps the order of the targets and drops those in other zones without an error. With the default
// list of InPlay alone, targets in play, in hand and in play give the first and third. An empty
// AllowedLocations lets no card through.
CardList LocationRestrictedTargetedEffect::Allowed(const CardList& targets) const {
    CardList allowed;
    std::ranges::copy_if(targets, std::back_inserter(allowed), [&](const GameCard& card) {
        return std::ranges::find(AllowedLocations, card.Location) != AllowedLocations.end();
    });
    return allowed;
}

const MemberTable& LocationRestrictedTargetedEffect::GetMembers() const {
    static const Member members[] = {
        Field<&LocationRestrictedTargetedEffect::AllowedLocations>("AllowedLocations")};
    // Both statics are built on the first call, so the returned reference stays valid afterwards.
    // The second argument chains to the parent's table, which is why only this class's own fields
    // are listed.
    static const MemberTable table{"LocationRestrictedTargetedEffect", &TargetedEffect::GetMembers(),
                                   members};
    return table;
}

bool Buff::Keep(GameContext& context, const GameCard* source, const CardList& cards, const PlayerIds&) const {
    // Skips buffs that would change nothing. The two fields are tested separately, so Offense -1
    // with Defense 1 still adds a buff. The result is true on either path.
    if (Offense == 0 && Defense == 0) return true;
    for (const GameCard& card : cards)
        context.AddCardBuff(ChampionStatsBuff(Offense, Defense, card.Id, source, Timing));
    return true;
}

void Buff::ApplyCardEffect(const CardList& targets, GameContext& context,
                           const TargetedEffectContext& instance) const {
    // Goes through Keep so that both ways in add the same buffs. The player list is empty because
    // only cards are targeted here.
    Keep(context, instance.SourceCard(), targets, {});
}

const MemberTable& Buff::GetMembers() const {
    static const Member members[] = {Field<&Buff::Defense>("Defense"), Field<&Buff::Offense>("Offense"),
                                     Field<&Buff::Timing>("Timing")};
    static const MemberTable table{"Buff", &TargetedEffect::GetMembers(), members};
    return table;
}

void BuffEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                 const TargetedEffectContext& instance) const {
    SeenCards seen(context);
    for (const GameCard& card : Allowed(targets)) {
        // Stats and controller are separate buffs, each added only when set, so one card can get
        // two, one or none. A card that gets none is still put among the seen ones.
        if (Offense != 0 || Defense != 0)
            context.AddCardBuff(ChampionStatsBuff(Offense, Defense, card.Id, instance.SourceCard(), Timing));
        if (Controller != TargetSelectorPlayerEnum::None)
            context.AddCardBuff(
                controllerBuff(context.State, Controller, card.Id, instance.SourceCard(), Timing));
        // Comes after both buffs so that the view can include them.
        seen.Add(card.Id);
    }
    seen.Show(Timing);
}

const MemberTable& BuffEffect::GetMembers() const {
    static const Member members[] = {
        Field<&BuffEffect::Controller>("Controller"), Field<&BuffEffect::Defense>("Defense"),
        Field<&BuffEffect::Offense>("Offense"), Field<&BuffEffect::Timing>("Timing")};
    static const MemberTable table{"BuffEffect", &LocationRestrictedTargetedEffect::GetMembers(), members};
    return table;
}

// Cards and players are handled independently, and either list may be empty. Players are shown at
// once through grantToPlayer, while cards only get the property.
bool Grant::Keep(GameContext& context, const GameCard* source, const CardList& cards,
                 const PlayerIds& players) const {
    for (const GameCard& card : cards)
        context.AddCardProperty(CardProperties::Get(card.Id, Property, false, Timing, source));
    for (int playerId : players) grantToPlayer(Property, Timing, playerId, context, source);
    return true;
}

void Grant::ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                              const TargetedEffectContext& instance) const {
    grantToPlayer(Property, Timing, target.PlayerId(), context, instance.SourceCard());
}

void Grant::ApplyCardEffect(const CardList& targets, GameContext& context,
                            const TargetedEffectContext& instance) const {
    Keep(context, instance.SourceCard(), targets, {});
}

const MemberTable& Grant::GetMembers() const {
    static const Member members[] = {Field<&Grant::Timing>("Timing"), Field<&Grant::Property>("Property")};
    static const MemberTable table{"Grant", &TargetedEffect::GetMembers(), members};
    return table;
}

void GrantEffect::ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                                    const TargetedEffectContext& instance) const {
    // The timing is fixed here, so the Timing field affects only the cards this effect targets.
    grantToPlayer(Property, BuffTiming::TillEndOfTurn, target.PlayerId(), context, instance.SourceCard());
}

void GrantEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                  const TargetedEffectContext& instance) const {
    SeenCards seen(context);
    for (const GameCard& card : Allowed(targets)) {
        context.AddCardProperty(CardProperties::Get(card.Id, Property, false, Timing, instance.SourceCard()));
        seen.Add(card.Id);
    }
    seen.Show(Timing);
}

const MemberTable& GrantEffect::GetMembers() const {
    static const Member members[] = {Field<&GrantEffect::Timing>("Timing"),
                                     Field<&GrantEffect::Property>("Property")};
    static const MemberTable table{"GrantEffect", &LocationRestrictedTargetedEffect::GetMembers(), members};
    return table;
}

void AddCounterEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                       const TargetedEffectContext& instance) const {
    // The filtered list is kept because it is walked twice: once to add counters and once to
    // collect the views.
    const CardList cards = Allowed(targets);
    for (const GameCard& card : cards) {
        // Damage replaces Count only for champions. With the flag set, a champion with 3 damage
        // gets 3 counters even if Count is 1, and a card that is no champion gets Count. Zero or
        // less adds none.
        const int count = UseDamageTakenAsCount && card.IsChampion() ? card.Damage(context.State) : Count;
        for (int i = 0; i < count; ++i) {
            // Each counter is a separate object carrying its own buffs, so the effect adds up: 3
            // counters with Offense 1 hold three buffs of 1. A counter with no stats and no
            // controller is still added, with an empty buff list.
            auto counter = std::make_shared<Counter>();
            counter->Id = CounterId;
            counter->OwnerId = card.Id;
            if (Offense != 0 || Defense != 0)
                counter->Buffs.push_back(
                    ChampionStatsBuff(Offense, Defense, card.Id, instance.SourceCard(), Timing));
            if (Controller != TargetSelectorPlayerEnum::None)
                counter->Buffs.push_back(
                    controllerBuff(context.State, Controller, card.Id, instance.SourceCard(), Timing));
            context.State.Counters.Add(std::move(counter));
        }
    }
    // The views are taken after all counters on all targets are in the state, so an earlier card's
    // view can reflect counters put on later ones. Cards that received no counter are shown too.
    SeenCards seen(context);
    for (const GameCard& card : cards) seen.Add(card.Id);
    seen.Show(Timing);
}

const MemberTable& AddCounterEffect::GetMembers() const {
    static const Member members[] = {Field<&AddCounterEffect::Controller>("Controller"),
                                     Field<&AddCounterEffect::Count>("Count"),
                                     Field<&AddCounterEffect::Defense>("Defense"),
                                     Field<&AddCounterEffect::Offense>("Offense"),
                                     Field<&AddCounterEffect::Timing>("Timing"),
                                     Field<&AddCounterEffect::UseDamageTakenAsCount>("UseDamageTakenAsCount"),
                                     Field<&AddCounterEffect::CounterId>("CounterId")};
    static const MemberTable table{"AddCounterEffect", &LocationRestrictedTargetedEffect::GetMembers(),
                                   members};
    return table;
}

void PositionTargetEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                           const TargetedEffectContext&) const {
    std::vector<int> changed;
    for (const GameCard& target : targets) {
        // A card already in the wanted position is left alone: it is not written back, not shown
        // and does not cause continuous effects to be updated.
        if (target.Position == Position) continue;
        // The target is const, so a copy is changed, and the new position counts only once SetCard
        // stores it.
        GameCard card = target;
        card.Position = Position;
        context.State.SetCard(card);
        changed.push_back(card.Id);
        // Both flags are raised because a change of position may matter to a continuous ability,
        // whether it acts on cards or on players.
        if (card.Definition->HasContinuousAbility)
            context.State.CardContinuousNeedUpdate = context.State.PlayerContinuousNeedUpdate = true;
    }
    context.ShowCards(changed);
}

std::shared_ptr<TargetedEffect> PositionTargetEffect::SetTargetSelector(TargetSelectorPtr selector) const {
    // Returns a new effect with the given selector and leaves this one unchanged.
    return copyWith(*this, std::move(selector));
}

const MemberTable& PositionTargetEffect::GetMembers() const {
    static const Member members[] = {Field<&PositionTargetEffect::Position>("Position")};
    static const MemberTable table{"PositionTargetEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

void PullTriggerEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                        const TargetedEffectContext&) const {
    for (const GameCard& card : targets) context.DoTriggers(card, Trigger);
}

const MemberTable& PullTriggerEffect::GetMembers() const {
    static const Member members[] = {Field<&PullTriggerEffect::Property>("Property"),
                                     Field<&PullTriggerEffect::Trigger>("Trigger")};
    static const MemberTable table{"PullTriggerEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

std::string LoyaltyEffect::Description() const {
    // MaxTargets supplies the number, so Loyalty2Effect reads "Loyalty 2: " followed by the
    // reward's text. Without a next effect the text ends after the colon.
    return fmt::format("Loyalty {}: {}", MaxTargets, NextEffect ? NextEffect->Description() : std::string());
}

void LoyaltyEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                    const TargetedEffectContext&) const {
    // Sends two actions per call, first the cards and then a line of text with their links. It
    // needs at least one card, since the first card's owner names the player. With no targets the
    // loop below never calls it, and three targets give three separate reveals.
    const auto reveal = [&](const CardList& cards) {
        context.Show([&] {
            std::vector<CardData> views;
            for (const GameCard& card : cards) views.push_back(card.CardData(context.State));
            return MoveCardsAction(std::move(views), MoveCardReason::Reveal);
        });
        context.Show([&] {
            std::vector<std::string> links;
            for (const GameCard& card : cards) links.push_back(QueltLogger::CreateCardLink(card.Name()));
            return StatusTextAction(fmt::format("{} reveals {}",
                                                context.State.GetPlayer(cards[0].OwnerId).Name(),
                                                fmt::join(links, ", ")),
                                    false);
        });
    };
    // A pair is shown together.
    if (targets.size() == 2)
        reveal(targets);
    else
        for (const GameCard& card : targets) reveal({card});
}

std::vector<EffectTarget> LoyaltyEffect::GetTargets(const CardProcessRequest& request,
                                                    int queuePlayerId) const {
    // Without a card there are no factions to compare, so there are no targets.
    if (!request.Card) return {};
    const std::vector<PropertyId> factions = request.Card->Factions(request.State);
    std::vector<EffectTarget> targets;
    // Searches the hand of the queue's player and takes a card that shares at least one faction
    // with the requested card, not necessarily all of them.
    for (const GameCard& card : request.State.GetCards(CardLocation::Hand, queuePlayerId))
        if (card.IsAny(request.State, factions)) targets.emplace_back(card, request.State);
    return targets;
}

const MemberTable& LoyaltyEffect::GetMembers() const {
    static const MemberTable table{"LoyaltyEffect", &TargetedEffect::GetMembers()};
    return table;
}

const MemberTable& Loyalty2Effect::GetMembers() const {
    // Links straight to TargetedEffect's table; LoyaltyEffect's own table adds no fields, so none
    // are lost.
    static const MemberTable table{"Loyalty2Effect", &TargetedEffect::GetMembers()};
    return table;
}

LoyaltyXEffect::LoyaltyXEffect(Generator generator) : generator_(std::move(generator)) {
    // A minimum of 0 permits revealing nothing, and 200 serves as the upper limit on the choice.
    MinTargets = 0;
    MaxTargets = 200;
}

std::string LoyaltyXEffect::Description() const {
    return "Select any number of cards";
}

void LoyaltyXEffect::ProcessNextEffect(GameContext& context, const TargetedEffectContext& instance) const {
    if (!generator_) return;
    // The reward is built only now, when the number of chosen targets is known; choosing 3 cards
    // calls the generator with 3. The generator may return null to give no reward.
    const EffectPtr effect = generator_(static_cast<int>(instance.Targets.size()));
    if (!effect) return;
    // Drops a reward that can take no target, such as one whose MaxTargets was set to a count of
    // 0. Effects that are not targeted fail the cast and go on to the queue.
    if (auto* targeted = dynamic_cast<const TargetedEffect*>(effect.get());
        targeted && targeted->MaxTargets == 0)
        return;
    const GameCard& source = SourceOf(instance);
    EffectsExtension::AddEffect(context, effect, &source, EffectQueueEnum::High);
}

const MemberTable& LoyaltyXEffect::GetMembers() const {
    // The generator has no entry in the table, so code that reads only the table does not see it.
    static const MemberTable table{"LoyaltyXEffect", &TargetedEffect::GetMembers()};
    return table;
}

} // namespace QueltServerCore
