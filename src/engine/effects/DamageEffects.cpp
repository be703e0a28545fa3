/*
 * Carries out the effects that hurt or heal, give gold or end the game. The two hurting effects
 * share hurtCards and hurtPlayer and pass a flag that tells damage from lost health; after the
 * base class has run the effect on its targets, a second pass resolves the champions that were
 * hit. Hurting, healing and gold change the state first and tell the display afterwards, so that
 * it shows the new values. What a righteous source earns is not given on the spot but queued as an
 * effect of its own, which reaches HealPlayer once it is resolved.
 */
#include "engine/effects/DamageEffects.h"

#include "engine/effects/CompositeEffects.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/EngineLog.h"
#include "foundation/StringUtils.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

using zub::Field;
using zub::Member;
using zub::MemberTable;

// What the two hurting effects share. `isDamage` tells dealt damage, which righteous cards and the records of
// the turn care about, from lost health.
struct Hurt {
    // Both helpers take it as it is: an amount of 0 still goes through the logging, the buff for
    // cards and the display.
    int Amount;
    // Borrowed from the effect, so a Hurt must not outlive it; the callers build one for a single
    // call.
    const std::string& UiEffectId;
    bool IsDamage;
};

// Hurts the cards one after the other, then shows them in a single action. No health is subtracted
// here: a card gets a buff that holds the amount, for lost health as well as for damage.
void hurtCards(const Hurt& hurt, const CardList& targets, GameContext& context, const GameCard& source) {
    std::vector<std::pair<EffectTarget, int>> damage;
    std::vector<DamageLogData> hits;
    std::vector<int> hitIds;
    for (const GameCard& card : targets) {
        // Comes before everything else, so such a card gets no buff and earns a righteous source
        // nothing. It holds for lost health too.
        if (card.Is(context.State, PropertyId::Undamageable)) continue;
        LogInfo(context, "{} {} to {}", hurt.IsDamage ? "Dealing" : "Losing health", hurt.Amount,
                card.Name());
        // Runs once for each card hit: a righteous source that deals 2 to three cards queues three
        // heals of 2. The amount is the one dealt, even if the card had less health left.
        if (hurt.IsDamage && source.Is(context.State, PropertyId::Righteous))
            QueueRighteousHeal(context, source, hurt.Amount);
        context.AddCardBuff(DamageBuff(hurt.Amount, card.Id, &source, BuffTiming::TillEndOfTurn));
        // The lists serve just the display. This must stay below the buff, or cards would go
        // unhurt whenever actions are not recorded.
        if (!context.RecordsActions) continue;
        hitIds.push_back(card.Id);
        damage.emplace_back(EffectTarget(card.Id, TargetType::Card), hurt.Amount);
        // Health is asked for with the buff already in the state, so the record can tell what the
        // hit left.
        hits.push_back({source.Name(), source.StringId(), card.Name(), card.StringId(),
                        card.Health(context.State), hurt.Amount});
    }
    context.Show([&] { return DealDamageAction(damage, hits, hurt.UiEffectId); });
    context.ShowCards(hitIds);
}

// A player's health is lowered directly, where a card gets a buff. The buff that damage adds here
// is for the records of the turn, so lost health goes without it.
void hurtPlayer(const Hurt& hurt, const GamePlayer& target, GameContext& context, const GameCard& source) {
    const int playerId = target.PlayerId();
    LogInfo(context, "{} {} to {}", hurt.IsDamage ? "Dealing" : "Losing health", hurt.Amount, target.Name());
    if (hurt.IsDamage && source.Is(context.State, PropertyId::Righteous))
        QueueRighteousHeal(context, source, hurt.Amount);
    // The action below reads Health from this edited player and not from `target`, after the
    // amount has been taken off.
    GamePlayer& player = context.State.EditPlayer(playerId);
    player.AddHealth(-hurt.Amount);
    if (hurt.IsDamage)
        context.AddPlayerBuff(PlayerDamageBuff(hurt.Amount, playerId, &source, BuffTiming::TillEndOfTurn));
    context.Show([&] {
        return DealDamageAction(
            {{EffectTarget(playerId, TargetType::Player), hurt.Amount}},
            {{source.Name(), source.StringId(), player.Name(), {}, player.Health, hurt.Amount}},
            hurt.UiEffectId);
    });
    context.ShowPlayer(playerId);
}

// Breaks what the damage has broken.
void resolveBreaks(GameContext& context, const EffectContext& instance) {
    // Targets that the state no longer finds are left out, and so are cards that are not
    // champions. If only players were hit, the list stays empty.
    CardList champions;
    // The cast throws std::bad_cast for a context of another kind, so `instance` has to be a
    // targeted one.
    for (const EffectTarget& target : dynamic_cast<const TargetedEffectContext&>(instance).Targets)
        if (target.TargetType == TargetType::Card)
            if (const GameCard* card = context.State.FindCard(target.Id); card && card->IsChampion())
                champions.push_back(*card);
    context.ResolveDamageResults(champions, false);
}

} // namespace

// The breaks wait until the base has finished, so that two champions hit by the same effect are
// resolved in one call and not one between the hits.
void DealDamageToTargetEffect::Execute(GameContext& context, const EffectContext& instance) const {
    TargetedEffect::Execute(context, instance);
    resolveBreaks(context, instance);
}

std::string DealDamageToTargetEffect::Description() const {
    return Text.empty() ? fmt::format("Deal {} Damage", Damage) : Text;
}

void DealDamageToTargetEffect::ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                                                 const TargetedEffectContext& instance) const {
    hurtPlayer({Damage, UiEffectId, true}, target, context, SourceOf(instance));
}

void DealDamageToTargetEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                               const TargetedEffectContext& instance) const {
    hurtCards({Damage, UiEffectId, true}, targets, context, SourceOf(instance));
}

// Effects are shared and must not change, so the other selector goes into a copy and this effect
// keeps its own.
std::shared_ptr<TargetedEffect>
DealDamageToTargetEffect::SetTargetSelector(TargetSelectorPtr selector) const {
    return copyWith(*this, std::move(selector));
}

// The statics are made at the first call and then stay, which keeps the returned reference valid.
// The table points to that of the base, so inherited fields are not repeated here.
const MemberTable& DealDamageToTargetEffect::GetMembers() const {
    static const Member members[] = {Field<&DealDamageToTargetEffect::Damage>("Damage"),
                                     Field<&DealDamageToTargetEffect::UiEffectId>("UiEffectId")};
    static const MemberTable table{"DealDamageToTargetEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

// Needs the second pass as much as damage does, since hurtCards puts the same buff on a champion
// for lost health.
void LoseHealthForTargetEffect::Execute(GameContext& context, const EffectContext& instance) const {
    TargetedEffect::Execute(context, instance);
    resolveBreaks(context, instance);
}

std::string LoseHealthForTargetEffect::Description() const {
    return Text.empty() ? fmt::format("Lose {} health", Health) : Text;
}

void LoseHealthForTargetEffect::ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                                                  const TargetedEffectContext& instance) const {
    // The false leaves out the righteous heal and the damage buff; the health is taken and shown
    // just as for damage.
    hurtPlayer({Health, UiEffectId, false}, target, context, SourceOf(instance));
}

void LoseHealthForTargetEffect::ApplyCardEffect(const CardList& targets, GameContext& context,
                                                const TargetedEffectContext& instance) const {
    hurtCards({Health, UiEffectId, false}, targets, context, SourceOf(instance));
}

const MemberTable& LoseHealthForTargetEffect::GetMembers() const {
    static const Member members[] = {Field<&LoseHealthForTargetEffect::Health>("Health"),
                                     Field<&LoseHealthForTargetEffect::UiEffectId>("UiEffectId")};
    static const MemberTable table{"LoseHealthForTargetEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

// Built from the amount even when Text is set: an amount of 3 gives "Gain 3 health".
std::string GainHealthEffect::Description() const {
    return fmt::format("Gain {} health", HealthToGain);
}

void GainHealthEffect::ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                                         const TargetedEffectContext& instance) const {
    HealPlayer(context, target.PlayerId(), HealthToGain, SourceOf(instance));
}

const MemberTable& GainHealthEffect::GetMembers() const {
    static const Member members[] = {Field<&GainHealthEffect::HealthToGain>("HealthToGain")};
    static const MemberTable table{"GainHealthEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

// The 1 is fixed here and again in ApplyPlayerEffect; the two must stay equal.
std::string GainGoldEffect::Description() const {
    return fmt::format("Gain 1 {} gold", Alignment);
}

void GainGoldEffect::ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                                       const TargetedEffectContext& instance) const {
    const GameCard& source = SourceOf(instance);
    context.State.EditPlayer(target.PlayerId()).AddGold(1, Alignment);
    context.Show([&] {
        return GainGoldAction(Alignment, source.StringId(), source.Name(), target.PlayerId(), target.Name(),
                              {});
    });
    context.ShowPlayer(target.PlayerId());
}

const MemberTable& GainGoldEffect::GetMembers() const {
    static const Member members[] = {Field<&GainGoldEffect::Alignment>("Alignment")};
    static const MemberTable table{"GainGoldEffect", &TargetedEffect::GetMembers(), members};
    return table;
}

std::string WinGameEffect::Description() const {
    return "Win the game!";
}

// The id passed on is that of the target, whoever controls the card, so the target selection
// decides for whom the game ends.
void WinGameEffect::ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                                      const TargetedEffectContext&) const {
    context.State.EndGame(target.PlayerId(), EndGameReason::AltWin);
}

// There are no fields of its own, so the table has just a name and its base.
const MemberTable& WinGameEffect::GetMembers() const {
    static const MemberTable table{"WinGameEffect", &TargetedEffect::GetMembers()};
    return table;
}

// Adds a permanent buff as the record of the heal and raises the health itself separately; the
// buff for damage, in contrast, ends with the turn. The amount is not capped here.
void HealPlayer(GameContext& context, int playerId, int amount, const GameCard& source) {
    context.AddPlayerBuff(PlayerHealBuff(amount, playerId, &source, BuffTiming::Permanent));
    GamePlayer& player = context.State.EditPlayer(playerId);
    player.AddHealth(amount);
    context.Show([&] {
        HealLogData heal;
        heal.SourceName = source.Name();
        heal.SourceStringId = source.StringId();
        heal.TargetName = player.Name();
        heal.Heal = amount;
        return GainHealthAction({{EffectTarget(player), amount}}, {heal}, {});
    });
    context.ShowPlayer(playerId);
}

// Wraps a plain heal in a selector that finds the controller again when the effect is resolved.
// Until then the player's health is unchanged.
void QueueRighteousHeal(GameContext& context, const GameCard& source, int damage) {
    static const TargetSelectorPtr current = PlayerSelector(TargetSelectorPlayerEnum::Current),
                                   next = PlayerSelector(TargetSelectorPlayerEnum::Next);
    const int controller = source.ControllerId(context.State);
    // The selectors are relative to the turn, so the controller has to be put in those terms. In a
    // game of two, if player 1's card deals damage during player 2's turn, player 1 is not current
    // and is reached as the next one.
    const bool isCurrent = controller == context.State.CurrentPlayerId();
    auto heal = std::make_shared<SelectorEffect>(std::make_shared<GainHealthEffect>(damage),
                                                 isCurrent ? current : next);
    EffectsExtension::AddEffect(context, std::move(heal), &source, controller, EffectQueueEnum::Normal);
}

} // namespace QueltServerCore
