/*
 * Creates the effects of single cards by class name and carries out their rules.
 * MakeSingleCardEffect picks the type; Execute or ApplyPlayerEffect then reads the chosen targets
 * from the instance and changes the game through the context. What needs another choice, or has to
 * wait its turn, is built as a new effect and put into one of the queues, often with a NextEffect
 * for the step after it. Values that a break, banish or move could change are read before it
 * happens.
 */
#include "engine/effects/SingleCardEffects.h"

#include "cards/CardRepository.h"
#include "engine/effects/ChoiceEffect.h"
#include "engine/effects/CompositeEffects.h"
#include "engine/effects/DamageEffects.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/MovementEffects.h"
#include "engine/effects/StandingEffects.h"
#include "engine/EngineLog.h"
#include "engine/GamePhase.h"
#include "engine/QueltLogger.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <fmt/ranges.h>

// Each class here is the rules text of one card that general effects cannot express. What may be chosen
// stands in the card's definition; what happens to it stands here.
namespace QueltServerCore {

namespace {

using zub::MemberTable;
using Word = TargetSelectorPlayerEnum;

// Gives a class its name and its fixed rules text.
template <class Base, class Self>
class Written : public Base {
public:
    // Self is still incomplete when this base is instantiated, but a member body is compiled
    // later, so the constants of the derived class can be read here. Each derived class has to
    // declare ClassName and RulesText.
    std::string Description() const override { return Self::RulesText; }
    const MemberTable& GetMembers() const override {
        // One table for each card class, built at the first call and linked to the table of Base,
        // where the inherited fields are listed.
        static const MemberTable table{Self::ClassName, &Base::GetMembers()};
        return table;
    }
};

// Keeps the order of choice and leaves out players. The cast to a reference throws std::bad_cast
// if the instance carries no targets, so this is only for effects that run with a
// TargetedEffectContext.
std::vector<int> cardTargets(const EffectContext& instance) {
    std::vector<int> ids;
    for (const EffectTarget& target : dynamic_cast<const TargetedEffectContext&>(instance).Targets)
        if (target.TargetType == TargetType::Card) ids.push_back(target.Id);
    return ids;
}

// The first chosen card as it is now, if there is one.
std::optional<GameCard> firstCard(const GameContext& context, const EffectContext& instance) {
    const std::vector<int> ids = cardTargets(instance);
    const GameCard* card = ids.empty() ? nullptr : context.State.FindCard(ids.front());
    // Returned as a copy, so callers can still read the card after they have moved or broken it.
    // The result is empty both when no card was chosen and when the state no longer finds it.
    return card ? std::optional(*card) : std::nullopt;
}

// Queues an effect for the controller of the card that causes it.
void queueFor(GameContext& context, EffectPtr effect, const GameCard& source, EffectQueueEnum queue) {
    // The controller is looked up now, so a later change of control does not change who the effect
    // is queued for.
    EffectsExtension::AddEffect(context, std::move(effect), &source, source.ControllerId(context.State),
                                queue);
}

// Makes the list for an Ids filter in a selector text: 4, 7 and 9 become "4,7,9".
std::string joined(const std::vector<int>& ids) {
    return fmt::format("{}", fmt::join(ids, ","));
}

std::size_t countChampions(const CardList& cards) {
    return static_cast<std::size_t>(std::ranges::count_if(cards, &GameCard::IsChampion));
}

// Cards that cannot be broken are left out here, so callers may also count this list as the cards
// they break.
CardList breakableInPlay(const GameState& state) {
    return state.GetCards(CardLocation::InPlay,
                          [&](const GameCard& card) { return !card.Is(state, PropertyId::Unbreakable); });
}

// The top cards of a deck; its last one is the top.
CardList topCards(const GameState& state, int playerId, std::size_t count) {
    CardList deck = state.GetCards(CardLocation::Deck, playerId);
    // With eight cards and a count of 3, the first five are erased and three stay, the top one
    // last. A deck no larger than count is returned whole, which also keeps the end of the erased
    // range from falling before its start.
    if (deck.size() > count) deck.erase(deck.begin(), deck.end() - static_cast<std::ptrdiff_t>(count));
    return deck;
}

// A played event's own step to the discard pile waits in the Low queue; a card that goes elsewhere drops it.
void dropDiscardStep(GameContext& context) {
    // Takes the first Low effect it finds, without a look at what it does. A card must therefore
    // call this before it queues a Low step of its own, as ArcaneResearch does. With no Low effect
    // waiting, nothing happens.
    const auto& effects = context.State.Effects();
    const auto step =
        std::ranges::find(effects, EffectQueueEnum::Low, [](const auto& effect) { return effect->Queue; });
    if (step != effects.end()) context.RemoveEffect((*step)->Id);
}

// The selector is the same for every call and is built once. The effect is new each time, because
// its damage differs and the caller hangs a NextEffect on it.
std::shared_ptr<TargetedEffect> championDamage(int damage) {
    static const TargetSelectorPtr champions = [] {
        // The parsed selector is copied first, so the change to TargetPlayers stays in this copy.
        auto selector = std::make_shared<TargetSelector>(
            *CardRepository::ParseCardsTargetSelector("Current+Next.InPlay.IsChampion", true));
        selector->TargetPlayers = {std::make_shared<TargetSelectorPlayer>()};
        return selector;
    }();
    auto effect = std::make_shared<DealDamageToTargetEffect>();
    effect->Damage = damage;
    effect->TargetEffectType = "Damage";
    effect->TargetSelector = champions;
    return effect;
}

// Banishes at once and queues the damage, with the health gain as its next effect, so that the
// champion is chosen only after the cards are gone.
struct UnquenchableThirst : Written<TargetedEffect, UnquenchableThirst> {
    static constexpr const char* ClassName = "UnquenchableThirst";
    static constexpr const char* RulesText =
        "Banish X evil cards from your discard pile. Deal X+1 damage to target "
        "champion. Gain X+1 health.";
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing Unquenchable Thirst effect {}", ClassName);
        const std::vector<int> chosen = cardTargets(instance);
        CardList banished = context.State.GetCards(CardLocation::Discard, context.State.InitiativePlayerId());
        // Leaves only chosen cards that lie in the discard pile of the initiative player.
        erase_if(banished,
                 [&](const GameCard& card) { return std::ranges::find(chosen, card.Id) == chosen.end(); });
        context.Banish(banished, false);

        // X is the number of chosen cards: two give 3 damage and 3 health, and none still gives 1
        // of each.
        const int amount = static_cast<int>(chosen.size()) + 1;
        const auto damage = championDamage(amount);
        damage->NextEffect = std::make_shared<SelectorEffect>(std::make_shared<GainHealthEffect>(amount),
                                                              PlayerSelector(Word::Controller));
        queueFor(context, damage, SourceOf(instance), EffectQueueEnum::Normal);
    }
};

struct Vilify : Written<TargetedEffect, Vilify> {
    static constexpr const char* ClassName = "Vilify";
    static constexpr const char* RulesText =
        "Break target 0-cost champion and gain health equal to its defense.";
    // A text set on the effect takes the place of the fixed one.
    std::string Description() const override { return Text.empty() ? RulesText : Text; }
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing Vilify effect {}", ClassName);
        const auto champion = firstCard(context, instance);
        if (!champion) return;
        // Defense is worked out from the state, which the break changes, so it has to be read
        // first. Afterwards the champion's counters or buffs could be gone and the gain would be
        // wrong.
        const int defense = champion->Defense(context.State), receiver = context.State.InitiativePlayerId();
        context.Break({*champion});
        HealPlayer(context, receiver, defense, SourceOf(instance));
    }
};

struct VitalMission : Written<TargetedEffect, VitalMission> {
    static constexpr const char* ClassName = "VitalMission";
    static constexpr const char* RulesText =
        "Banish target champion. Its controller gains health equal to its offense. If "
        "you were the champion's controller, draw two cards.";
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing VitalMission effect {}", ClassName);
        const auto champion = firstCard(context, instance);
        if (!champion) return;
        // Offense and controller are both read while the champion is still in play. After the
        // banish, its controller may no longer be the one who is to gain the health.
        const int offense = champion->Offense(context.State, true),
                  receiver = champion->ControllerId(context.State);
        context.Banish({*champion}, false);
        HealPlayer(context, receiver, offense, SourceOf(instance));
        // The same player is receiver here, so whoever banishes their own champion gets the health
        // and the two cards.
        if (SourceOf(instance).ControllerId(context.State) == receiver) context.DrawCards(receiver, 2);
    }
};

// Breaks first and counts afterwards, the reverse of DemonicRising: the tokens depend on the whole
// discard pile and not on what was broken. A player with two champions there, joined by one broken
// now, gets three zombies.
struct ZombieApocalypse : Written<Effect, ZombieApocalypse> {
    static constexpr const char* ClassName = "ZombieApocalypse";
    static constexpr const char* RulesText =
        "Break all champions, then each player puts a zombie token into play for each "
        "champion in their discard pile.";
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing Zombie Apocalypse effect {}", ClassName);
        context.Break(breakableInPlay(context.State));
        for (Word side : {Word::Current, Word::Next}) {
            // Current and Next are turned into a player id for the count, while the token step
            // keeps the word itself.
            const int player = GameState_TargetSelectorPlayer::GetPlayer(context.State, side).PlayerId();
            const std::size_t count = countChampions(context.State.GetCards(CardLocation::Discard, player));
            queueFor(context, TokenStep("Zombie", count, side), SourceOf(instance), EffectQueueEnum::Normal);
        }
    }
};

// Counts before it breaks, since a broken card may lose the controller who is to get the token.
// Cards that were in the discard pile before do not matter here.
struct DemonicRising : Written<Effect, DemonicRising> {
    static constexpr const char* ClassName = "DemonicRising";
    static constexpr const char* RulesText =
        "Break all champions. For each champion broken this way, its controller puts a "
        "demon token into play. Demons have blitz this turn.";
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing Demonic Rising effect {}", ClassName);
        const CardList broken = breakableInPlay(context.State);
        const int current = context.State.CurrentPlayerId();
        // Whatever the current player does not control is put down to the next player. Of five
        // broken cards, two controlled by the current player give two demons to that side and 5 -
        // 2 = 3 to the other.
        const auto ofCurrent = static_cast<std::size_t>(std::ranges::count_if(
            broken, [&](const GameCard& card) { return card.ControllerId(context.State) == current; }));
        context.Break(broken);
        queueFor(context, TokenStep("Demon", ofCurrent, Word::Current), SourceOf(instance),
                 EffectQueueEnum::High);
        queueFor(context, TokenStep("Demon", broken.size() - ofCurrent, Word::Next), SourceOf(instance),
                 EffectQueueEnum::High);
    }
};

// Banishes the chosen cards, then queues one zombie for each champion among them. Other cards may
// be chosen, but they bring no token.
struct EagerNecromancer : Written<TargetedEffect, EagerNecromancer> {
    static constexpr const char* ClassName = "EagerNecromancer";
    static constexpr const char* RulesText =
        "Banish up to three target cards from an opponent's discard pile. Put a zombie "
        "token into play for each champion banished this way.";
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing EagerNecromancer effect {}", ClassName);
        const auto& targets = dynamic_cast<const TargetedEffectContext&>(instance).Targets;
        // Counted from the targets themselves, which know whether they are champions, so the count
        // does not depend on where the cards are by now. Two champions and one event give two
        // zombies.
        const auto champions =
            static_cast<std::size_t>(std::ranges::count_if(targets, &EffectTarget::IsChampion));
        std::vector<int> ids = cardTargets(instance);
        ids.push_back(SourceOf(instance).Id);
        // Started here with this effect's own instance and not through queueFor, so it goes ahead
        // of the token step.
        BanishStep(fmt::format("Opponent.Discard.Ids(ids:{})", joined(ids)))->Execute(context, instance);
        queueFor(context, TokenStep("Zombie", champions, Word::Current), SourceOf(instance),
                 EffectQueueEnum::High);
    }
};

// Queues the main effect of an event from the discard pile, then has both the event and this card
// banished from the SpellCast zone.
struct LessonLearned : Written<TargetedEffect, LessonLearned> {
    static constexpr const char* ClassName = "LessonLearned";
    static constexpr const char* RulesText =
        "Play an event from your discard pile without paying its cost, then banish it "
        "and this card.";
    bool LooksBack() const override { return true; }
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing Lesson Learned effect {}", ClassName);
        const auto event = firstCard(context, instance);
        if (!event) return;
        // An event without a main effect has nothing to queue and is not moved to SpellCast
        // either.
        if (const EffectPtr& effect = event->Definition->MainEffect) {
            // The state kept in the instance tells who had the initiative when the effect was
            // created, and goes before the present one. The present state is used only if none was
            // kept.
            const int before =
                instance.State ? instance.State->InitiativePlayerId() : context.State.InitiativePlayerId();
            const int player = effect->ExecutingPlayerId(context.State, &*event, before);
            // The event goes to SpellCast before its effect is queued, and the banish below looks
            // for it in that zone.
            context.MoveCard(*event, CardLocation::SpellCast, MoveCardReason::Cast, false, false);
            EffectsExtension::AddEffect(context, effect, &*event, player, EffectQueueEnum::Normal);
        }
        // This card is banished, so its waiting step to the discard pile must not run as well.
        dropDiscardStep(context);
        BanishStep(fmt::format("Initiative.SpellCast.Ids(ids:{},{})", event->Id, SourceOf(instance).Id))
            ->Execute(context, instance);
    }
};

// Reveals as many cards as are banished, lets the player take one and banishes the others. The
// choice is a queued effect of its own, because the player has to see the cards before choosing.
struct ArcaneResearch : Written<TargetedEffect, ArcaneResearch> {
    static constexpr const char* ClassName = "ArcaneResearch";
    static constexpr const char* RulesText =
        "Banish this card and any number of cards from your discard pile. For each card banished this way, "
        "reveal a card "
        "from the top of your deck. Put one of them into your hand and banish the rest.";
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing ArcaneResearch effect {}", ClassName);
        std::vector<int> ids = cardTargets(instance);
        // This card is banished too and counts: two chosen cards reveal three, and none chosen
        // still reveals one.
        ids.push_back(SourceOf(instance).Id);
        const int player = context.State.InitiativePlayerId();
        // Read before the banished cards come under the deck, or a small deck would reveal them.
        const CardList revealed = topCards(context.State, player, ids.size());
        dropDiscardStep(context);
        // The selector covers two zones, since the chosen cards lie in the discard pile and this
        // card is still in SpellCast.
        BanishStep(fmt::format("Initiative.Discard+SpellCast.Ids(ids:{})", joined(ids)))
            ->Execute(context, instance);
        context.MoveCards(revealed, CardLocation::RevealDeck, MoveCardReason::RevealDeck, false);
        for (const GameCard& card : revealed)
            context.Show([&] {
                return StatusTextAction(context.State.GetPlayer(card.OwnerId).Name() + " reveals " +
                                            QueltLogger::CreateCardLink(card.Name()),
                                        false);
            });

        // The choice looks at the RevealDeck zone when it runs, so the cards have to be there
        // already. Its next effect uses the same zone and banishes what the move to the hand has
        // left behind.
        auto recover = std::make_shared<MoveCardEffect>();
        recover->Loc = CardLocation::Hand;
        recover->Player = Word::Initiative;
        recover->Reason = MoveCardReason::Reveal;
        recover->TargetSelector = CardRepository::ParseCardsTargetSelector("Initiative.RevealDeck", false);
        // The player has to take a card, as a cancelled choice would leave the cards in the reveal
        // zone.
        recover->CanCancel = false;
        recover->Text = "Put one of cards into your hand and banish the rest.";
        recover->TargetEffectType = "Recover";
        recover->NextEffect = BanishStep("Initiative.RevealDeck");
        EffectsExtension::AddEffect(context, std::move(recover), instance.SourceCard(), player,
                                    EffectQueueEnum::Low);
    }
};

// Reveals the top card of the chosen player's deck and either banishes it at once, if it cannot be
// played, or offers the acting player the choice between banishing and playing it.
struct FairyTrickster : Written<TargetedEffect, FairyTrickster> {
    static constexpr const char* ClassName = "FairyTrickster";
    static constexpr const char* RulesText = "Play a card from target player's deck";
    static constexpr const char* EMPTY_EFFECT = "Play card (paying all costs)";

    FairyTrickster() {
        // Parsed once and shared by all instances, since the choice of player does not depend on
        // the card.
        static const TargetSelectorPtr players =
            CardRepository::ParsePlayerTargetSelector("Current+Next", true);
        TargetSelector = players;
    }

    void ApplyPlayerEffect(const GamePlayer& target, GameContext& context,
                           const TargetedEffectContext&) const override {
        LogInfo(context, "Executing FairyTrickster effect {}", ClassName);
        const int owner = target.PlayerId();
        const CardList top = topCards(context.State, owner, 1);
        // An empty deck simply ends the effect, without the loss of the game that GarbageGolem
        // brings.
        if (top.empty()) return;
        context.MoveCards(top, CardLocation::RevealDeck, MoveCardReason::TricksterReveal, false);
        // Read again by its id, because the copy in top was made before the move and still has the
        // old location.
        const GameCard card = context.State.GetCard(top.front().Id);
        if (!context.State.Phase().CanPlay(card, context.State, true, true, false, true)) {
            context.Banish({card}, false);
            return;
        }
        // The card stays in the reveal zone of the deck's owner, who need not be the acting
        // player, so the selector has to name that side.
        const std::string revealed =
            owner == context.State.CurrentPlayerId() ? "Current.RevealDeck" : "Next.RevealDeck";
        auto banish = BanishStep(revealed);
        banish->Text = "Banish " + card.Name();
        auto choice = std::make_shared<ChoiceEffect>();
        choice->Choices = {std::move(banish), playRevealed(revealed)};
        // The revealed card is the source of the choice, which goes to the acting player even when
        // the deck belongs to the opponent.
        EffectsExtension::AddEffect(context, std::move(choice), &card,
                                    context.State.ActingPlayer().PlayerId(), EffectQueueEnum::High);
    }

private:
    // Takes control of the revealed card and plays it.
    static EffectPtr playRevealed(const std::string& selectorText) {
        // Control lasts until the card is removed from play. The allowed locations follow the
        // card's way: it is in RevealDeck when it changes sides, then goes to InPlay as a champion
        // or to SpellCast as an event.
        auto control = std::make_shared<BuffEffect>();
        control->Controller = Word::Initiative;
        control->Timing = BuffTiming::TillRemoveFromPlay;
        control->AllowedLocations = {CardLocation::RevealDeck, CardLocation::InPlay, CardLocation::SpellCast};
        auto steps = std::make_shared<TargetedSeqEffect>();
        steps->MinTargets = 0;
        steps->Optional = true;
        // The order matters: control has to change first, so that the card is played, and paid
        // for, by its new controller and not by the owner of the deck.
        steps->Effects = {std::move(control), std::make_shared<PlayCardEffect>()};
        auto play = std::make_shared<SelectorEffect>(
            std::move(steps), CardRepository::ParseCardsTargetSelector(selectorText, false));
        play->Text = EMPTY_EFFECT;
        return play;
    }
};

// Does nothing to the champion right away. It plans a move that puts the champion into play at the
// end of the turn, on the side of the player who controls it now.
struct Turn : Written<TargetedEffect, Turn> {
    static constexpr const char* ClassName = "Turn";
    static constexpr const char* RulesText = "";
    // Goes past Written to the general description, so this class does not show a fixed text.
    std::string Description() const override { return TargetedEffect::Description(); }
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing Turn effect {}", ClassName);
        const auto champion = firstCard(context, instance);
        if (!champion) return;
        auto back = std::make_shared<MoveCardEffect>();
        back->Loc = CardLocation::InPlay;
        back->Reason = MoveCardReason::Move;
        // None keeps the position that the champion has at that time, where the default would make
        // it prepared.
        back->Position = CardPosition::None;
        // Fixed now, because somebody else may control the champion when the turn ends.
        back->Player = GameState_TargetSelectorPlayer::GetPlayerEnum(context.State,
                                                                     champion->ControllerId(context.State));
        // The champion is given as the source and not this card, so that the Self selector finds
        // the champion when the delayed effect runs.
        const EffectContext waiting(context.State.InitiativePlayerId(),
                                    std::make_shared<SelectorEffect>(std::move(back), TargetSelector::Self()),
                                    &*champion, EffectQueueEnum::DelayedEndOfTurnEffect, context.State);
        context.AddEffect(waiting.WithId(context.State.NextEffectId()));
    }
};

// Replaces each side's cards in play with as many wolves. Unbreakable cards go too, since they are
// banished and not broken.
struct WaveOfTransformation : Written<Effect, WaveOfTransformation> {
    static constexpr const char* ClassName = "WaveOfTransformation";
    static constexpr const char* RulesText = "Transform each champion into a wolf token.";
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing Wave Of Transformation effect {}", ClassName);
        for (Word side : {Word::Current, Word::Next}) {
            const int player = GameState_TargetSelectorPlayer::GetPlayer(context.State, side).PlayerId();
            const CardList cards = context.State.GetCards(CardLocation::InPlay, player);
            context.Banish(cards, true);
            // The count comes from the list taken before the banish, so four cards banished give
            // four wolves on the same side.
            queueFor(context, TokenStep("Wolf", cards.size(), side), SourceOf(instance),
                     EffectQueueEnum::Normal);
        }
    }
};

// Turns the next effect into one that is aimed at the target's name and queues that one in its
// place.
struct Wither : Written<TargetedEffect, Wither> {
    static constexpr const char* ClassName = "Wither";
    static constexpr const char* RulesText =
        "Deal 3 damage to target champion and all other champions with the same name. "
        "Champions damaged by this card get -3 offense this turn.";
    // The next effect, which the card's definition supplies, acts on every champion of the target's name.
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing Wither effect {}", ClassName);
        const auto champion = firstCard(context, instance);
        // Without a target or a next effect there is nothing to aim, and the effect ends quietly.
        // A next effect of the wrong kind is an error in the definition and throws.
        if (!champion || !NextEffect) return;
        const auto* next = dynamic_cast<const SelectorEffect*>(NextEffect.get());
        if (!next || !next->TargetSelector || next->TargetSelector->Locs.empty())
            throw zub::CastError("The next effect of Wither must select cards");

        // Location, selector and effect are each copied before they change. The originals are
        // shared through the definition, and a name written into them would still be there when
        // the card is played again.
        auto location = std::make_shared<TargetSelectorLoc>(*next->TargetSelector->Locs.front());
        // These two filters replace those of the definition, and only the first location is kept.
        // The target has its own name, so it is hit along with the others.
        location->CardFilters = {CardRepository::GetFilter("IsChampion", ""),
                                 CardRepository::GetFilter("Named", "Names:" + champion->StringId())};
        auto selector = std::make_shared<QueltServerCore::TargetSelector>(*next->TargetSelector);
        selector->Locs = {std::move(location)};
        auto effect = std::make_shared<SelectorEffect>(*next);
        effect->TargetSelector = std::move(selector);
        const GameCard& source = SourceOf(instance);
        EffectsExtension::AddEffect(context, effect, &source, EffectQueueEnum::High);
    }
};

// Breaks everything in play but the target and the champion that the first stage spared (-1: none).
template <class Self>
struct LastStanding : Written<TargetedEffect, Self> {
    int ChampionId = 0;
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing {} effect {}", Self::CardName, Self::ClassName);
        const std::vector<int> chosen = cardTargets(instance);
        // One survivor is enough to go on. With 7 spared and no target, all but 7 break; with
        // neither, nothing breaks.
        if (chosen.empty() && ChampionId == -1) return;
        // Here -1 means that no card is spared by choice, so the test below then rests on
        // ChampionId alone.
        const int target = chosen.empty() ? -1 : chosen.front();
        context.Break(context.State.GetCards(CardLocation::InPlay, [&](const GameCard& card) {
            return card.Id != target && card.Id != ChampionId;
        }));
    }
};

// Spares the chosen champion; the opponent then chooses another one.
template <class Self, class Second>
struct FirstStage : Written<TargetedEffect, Self> {
    // Runs after the first player's choice and builds the second stage with that choice stored in
    // it. Nothing breaks before the second stage runs, so the opponent still chooses among all the
    // cards.
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing {} effect {}", Second::CardName, Self::ClassName);
        const std::vector<int> chosen = cardTargets(instance);
        const GameCard& source = SourceOf(instance);
        auto second = std::make_shared<Second>();
        // The second stage has a context of its own with its own targets, so the first choice has
        // to travel inside the effect.
        second->ChampionId = chosen.empty() ? -1 : chosen.front();
        second->TargetSelector = CardRepository::ParseCardsTargetSelector(Second::Selector, false);
        const int opponent = context.State.OtherPlayer(source.ControllerId(context.State)).PlayerId();
        // If the opponent has nothing to choose, the second stage runs at once on this instance.
        // It then reads the first player's target again, so target and ChampionId are the same
        // card and only that one survives.
        if (second->GetTargets({&source, context.State}, opponent).empty())
            second->Execute(context, instance);
        else
            EffectsExtension::AddEffect(context, std::move(second), &source, opponent,
                                        EffectQueueEnum::Normal);
    }
};

// The opponent chooses among the cards of the initiative player, so each player decides what the
// other one keeps.
struct SoulStorm : LastStanding<SoulStorm> {
    static constexpr const char* ClassName = "SoulStorm";
    static constexpr const char* CardName = "SoulStorm";
    static constexpr const char* Selector = "Initiative.InPlay";
    static constexpr const char* RulesText =
        "Choose opponent's champion. All other opponent's champions will be broken.";
};

// Both stages show the same text, since each player reads it from their own side.
struct SoulStormStageOne : FirstStage<SoulStormStageOne, SoulStorm> {
    static constexpr const char* ClassName = "SoulStormStageOne";
    static constexpr const char* RulesText = SoulStorm::RulesText;
};

// Differs from SoulStorm in the selector: the second stage is queued for the opponent, who here
// chooses among their own cards.
struct StandAlone : LastStanding<StandAlone> {
    static constexpr const char* ClassName = "StandAlone";
    static constexpr const char* CardName = "StandAlone";
    static constexpr const char* Selector = "Queue.InPlay";
    static constexpr const char* RulesText = "Choose your champion. All your other champions will be broken.";
};

// The first player's choice is spared in the same way as in SoulStormStageOne; only the second
// stage is another.
struct StandAloneStageOne : FirstStage<StandAloneStageOne, StandAlone> {
    static constexpr const char* ClassName = "StandAloneStageOne";
    static constexpr const char* RulesText = StandAlone::RulesText;
};

// The card goes through the reveal zone so that all players see it, and from there to the hand.
// Only the extra card for sage is a normal draw.
struct GarbageGolem : Written<Effect, GarbageGolem> {
    static constexpr const char* ClassName = "GarbageGolem";
    static constexpr const char* RulesText =
        "Reveal (show) the top card of your deck to all players and draw it. If it was "
        "sage, draw another card.";
    void Execute(GameContext& context, const EffectContext&) const override {
        LogInfo(context, "Executing GarbageGolem effect {}", ClassName);
        const int player = context.State.InitiativePlayerId();
        const CardList top = topCards(context.State, player, 1);
        // With no card left to reveal, the game ends here with the deck as the reason, and nothing
        // else is done.
        if (top.empty()) {
            context.State.EndGame(player, EndGameReason::DeckEmpty);
            return;
        }
        // Only the id is kept across the two moves. The card is read again after each, because a
        // copy would still show the zone it came from.
        const int id = top.front().Id;
        context.MoveCards(top, CardLocation::RevealDeck, MoveCardReason::RevealDeck, false);
        context.MoveCards({context.State.GetCard(id)}, CardLocation::Hand, MoveCardReason::Move, false);
        if (context.State.GetCard(id).Is(context.State, PropertyId::FactionSage))
            context.DrawCards(player, 1);
    }
};

// Settles the draw before the champion returns to the hand, as both conditions are about the
// champion in play.
struct HastyRetreat : Written<TargetedEffect, HastyRetreat> {
    static constexpr const char* ClassName = "HastyRetreat";
    static constexpr const char* RulesText =
        "Return target attacking champion to its owner's hand. If it was attacking you "
        "and was unblocked, its controller draws a card.";
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing HastyRetreat effect {}", ClassName);
        const auto champion = firstCard(context, instance);
        if (!champion) return;
        const int controller = champion->ControllerId(context.State);
        // An attack on "you" is read from control: the champion's controller must be another
        // player than this card's. Your own champion therefore returns without a draw.
        if (controller != SourceOf(instance).ControllerId(context.State) &&
            !champion->Is(context.State, PropertyId::Blocked))
            context.DrawCards(controller, 1);
        // Moved last, since being blocked and being controlled by somebody can end when the
        // champion leaves play.
        context.MoveCard(*champion, CardLocation::Hand, MoveCardReason::Move, false, false);
    }
};

// Works out the gain at once and queues two steps, first the health and then the banish of the
// pile.
struct HeinousFeast : Written<TargetedEffect, HeinousFeast> {
    static constexpr const char* ClassName = "HeinousFeast";
    static constexpr const char* RulesText =
        "Gain 1 health for each champion card in target player's discard pile. Banish "
        "that discard pile.";
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing HeinousFeast effect {}", ClassName);
        const auto& targets = dynamic_cast<const TargetedEffectContext&>(instance).Targets;
        // Looks for a player among the targets, so cardTargets is of no use here. Without one,
        // neither step is queued.
        const auto target = std::ranges::find(targets, TargetType::Player, &EffectTarget::TargetType);
        if (target == targets.end()) return;
        const GameCard& source = SourceOf(instance);
        const GameState& state = context.State;
        // The number is fixed now and stored in the health effect, so the gain stays the same
        // whatever happens to the pile before the queued steps run.
        const std::size_t champions = countChampions(state.GetCards(CardLocation::Discard, target->Id));
        // Queued steps select players by word and not by id, so both ids are turned into words
        // first.
        const Word healed = GameState_TargetSelectorPlayer::GetPlayerEnum(state, source.ControllerId(state));
        const Word emptied = GameState_TargetSelectorPlayer::GetPlayerEnum(state, target->Id);
        queueFor(context,
                 std::make_shared<SelectorEffect>(
                     std::make_shared<GainHealthEffect>(static_cast<int>(champions)), PlayerSelector(healed)),
                 source, EffectQueueEnum::Normal);
        // The word becomes the first part of the selector text, as in "Next.Discard".
        queueFor(context, BanishStep(zub::ToText(emptied) + ".Discard"), source, EffectQueueEnum::Normal);
    }
};

// Reveals the cards now and queues the choice, which then takes its targets from the reveal zone.
struct MistGuideHerald : Written<Effect, MistGuideHerald> {
    static constexpr const char* ClassName = "MistGuideHerald";
    static constexpr const char* RulesText =
        "Reveal the top 5 cards of your deck. You may choose a champion card among them "
        "and put it into play. Banish the rest.";
    void Execute(GameContext& context, const EffectContext& instance) const override {
        LogInfo(context, "Executing MistGuideHerald effect {}", ClassName);
        const int player = context.State.InitiativePlayerId();
        // A deck with fewer than five cards is revealed whole, and an empty one reveals nothing.
        context.MoveCards(topCards(context.State, player, 5), CardLocation::RevealDeck,
                          MoveCardReason::RevealDeck, false);

        auto choose = std::make_shared<PutIntoPlayEffect>();
        choose->TargetSelector =
            CardRepository::ParseCardsTargetSelector("Initiative.RevealDeck.IsChampion", false);
        // Taking a champion is optional, and the selector offers no other kind of card, even
        // though all five are shown.
        choose->Optional = true;
        choose->CanCancel = false;
        // The default would skip the triggers for playing a card, but here they are wanted.
        choose->IgnorePlayTriggers = false;
        choose->Text = "Choose a champion card and put it into play";
        choose->TargetEffectType = "PutToPlay";
        // Selects without the champion filter, so it takes everything that is still revealed by
        // then.
        choose->NextEffect = BanishStep("Initiative.RevealDeck");
        EffectsExtension::AddEffect(context, std::move(choose), instance.SourceCard(), player,
                                    EffectQueueEnum::High);
    }
};

template <class... Types>
std::shared_ptr<Effect> makeOneOf(std::string_view type) {
    // Stays null if no name fits, and the caller has to expect that. The comma in the fold makes
    // each match count as true, so the search stops at the first one and creates a single object.
    std::shared_ptr<Effect> made;
    ((type == Types::ClassName && (made = std::make_shared<Types>(), true)) || ...);
    return made;
}

} // namespace

// A new card class can be created by name only once it is added to this list. The second stages
// stand here next to the first ones, so they can be made by name as well; ChampionId then keeps
// its default until it is set.
std::shared_ptr<Effect> MakeSingleCardEffect(std::string_view type) {
    return makeOneOf<UnquenchableThirst, Vilify, VitalMission, ZombieApocalypse, DemonicRising,
                     EagerNecromancer, LessonLearned, ArcaneResearch, FairyTrickster, Turn,
                     WaveOfTransformation, Wither, SoulStormStageOne, SoulStorm, StandAloneStageOne,
                     StandAlone, GarbageGolem, HastyRetreat, HeinousFeast, MistGuideHerald>(type);
}

} // namespace QueltServerCore
