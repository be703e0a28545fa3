// The answers that the search player considers when a prompt waits for it.
#include "ai/GameContextInput.h"
#include "ai/VaskAi2.h"
#include "engine/effects/Ability.h"
#include "engine/effects/DamageEffects.h"
#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "foundation/Combinations.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

// So many targets make trying every pair too slow.
constexpr std::size_t manyTargets = 6;
// The largest number of cards that one mulligan answer names; bigger exchanges are not tried.
constexpr int largestMulligan = 5;
// A hand from which half must be discarded has millions of answers: more than these would take too long.
constexpr std::size_t mostAnswers = 5000;

// Cards whose second alternative sweeps the board.
constexpr std::string_view sweepers[] = {"zombie_apocalypse", "wave_of_transformation",
                                         "divine_judgment",   "plague",
                                         "reap_or_sow",       "apocalypse",
                                         "new_dawn",          "martial_law"};

using Targets = std::vector<EffectTarget>;

GameMovePtr answer(const EffectInfo& prompt, Targets targets) {
    return std::make_shared<ResolveTargetedEffectMove>(prompt.Id, std::move(targets));
}

void addSingles(VaskAi2::Moves& moves, const EffectInfo& prompt, const Targets& targets) {
    for (const EffectTarget& target : targets) moves.push_back(answer(prompt, {target}));
}

void addCombinations(VaskAi2::Moves& moves, const EffectInfo& prompt, const Targets& targets, int size) {
    for (const Targets& picked : zub::Combinations::Combination(targets, size)) {
        // The limit counts everything already in the list, not just this call's answers. When
        // several sizes are added in a row, the smaller ones therefore get their place first.
        if (moves.size() >= mostAnswers) return;
        moves.push_back(answer(prompt, picked));
    }
}

bool isPlayer(const DamageTarget& target) {
    return target.Type == TargetType::Player;
}

// Targets that are no champions, or that the state cannot find, are dropped silently, so the
// result can be shorter than the target list or empty.
template <class Test>
CardList championsAmong(const Targets& targets, const GameState& state, Test test) {
    CardList champions;
    for (const EffectTarget& target : targets)
        if (target.IsChampion)
            if (const GameCard* card = state.FindCard(target.Id); card && test(*card))
                champions.push_back(*card);
    return champions;
}

} // namespace

VaskAi2::Moves VaskAi2::EnumerateMoves(const GameContextInput& input, const GameContext& context) {
    // InputType alone decides the casts below. They are static, so an input whose type value does
    // not match its class would be read wrongly without any error.
    switch (input.InputType) {
    case GameContextInputType::CardInput:
        return EnumerateCardInputs(static_cast<const GameContextCardInput&>(input), context);
    case GameContextInputType::ResolveTrigger:
        // The queue must hold at least one effect, because front() has no defined result on an
        // empty one. The candidates answer its first effect.
        return EnumerateEffect(*static_cast<const GameContextEffectInput&>(input).EffectQueue.front(),
                               context.State);
    default:
        return {};
    }
}

VaskAi2::Moves VaskAi2::EnumerateEffect(const EffectInfo& prompt, const GameState& state) {
    if (const auto* choice = dynamic_cast<const ChoiceEffectInfo*>(&prompt))
        return EnumerateChoice(*choice, state);
    if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&prompt))
        return EnumerateTargets(*targeted, state);
    if (const auto* damage = dynamic_cast<const AssignDamageEffectInfo*>(&prompt))
        return EnumerateDamage(*damage, state);
    // A prompt that wants no choice, no targets and no damage split leaves nothing to decide, so
    // resolving it is the single candidate.
    return {std::make_shared<ResolveEffectMove>(prompt.Id)};
}

// Equal counts do not qualify: with three cards on each side the result is false, and a sweeping
// alternative stays among the candidates.
bool VaskAi2::hasMoreInPlay(const GameState& state) const {
    return state.CountCards(CardLocation::InPlay, aiPlayerId_) >
           state.CountCards(CardLocation::InPlay, oppId_);
}

VaskAi2::Moves VaskAi2::EnumerateChoice(const ChoiceEffectInfo& prompt, const GameState& state) {
    const bool isSweeper = std::ranges::find(sweepers, prompt.SourceStringId) != std::end(sweepers);
    Moves moves;
    // The loop runs over unavailable choices too, because the move carries the position in the
    // full list. Counting just the available ones would shift the numbers and select a different
    // choice.
    for (int i = 0; i < static_cast<int>(prompt.Choices.size()); ++i) {
        // With four cards in play against three, the second alternative of a sweeper is skipped,
        // since the player would lose more than the opponent. The other alternatives are not
        // affected.
        const bool wouldHurt = isSweeper && i == 1 && hasMoreInPlay(state);
        if (prompt.Choices[static_cast<std::size_t>(i)].Available && !wouldHurt)
            moves.push_back(std::make_shared<ResolveChoiceEffectMove>(prompt.Id, i));
    }
    return moves;
}

// Other targets keep their order and come first. After them each token kind adds at most three:
// its first attacker, its first blocker and its first token that does neither. Two attacking
// wolves and an idle one shrink to two targets.
std::vector<EffectTarget> VaskAi2::DeTokenizeTargets(const Targets& targets) {
    Targets flat;
    std::ranges::copy_if(targets, std::back_inserter(flat),
                         [](const EffectTarget& target) { return !target.IsToken; });
    const auto addFirst = [&](auto isWanted) {
        const auto found = std::ranges::find_if(targets, isWanted);
        if (found != targets.end()) flat.push_back(*found);
    };
    for (PropertyId kind : TokenKinds) {
        const auto has = [](const EffectTarget& target, PropertyId property) {
            // The numeric value of the property is the index into the target's flags.
            return target.Properties[static_cast<std::size_t>(property)];
        };
        const auto isOfKind = [&](const EffectTarget& t) { return t.IsToken && has(t, kind); };
        const auto attacks = [&](const EffectTarget& t) { return has(t, PropertyId::Attacker); };
        const auto blocks = [&](const EffectTarget& t) { return has(t, PropertyId::Blocker); };
        addFirst([&](const EffectTarget& t) { return isOfKind(t) && attacks(t); });
        addFirst([&](const EffectTarget& t) { return isOfKind(t) && blocks(t); });
        addFirst([&](const EffectTarget& t) { return isOfKind(t) && !attacks(t) && !blocks(t); });
    }
    return flat;
}

VaskAi2::Moves VaskAi2::EnumerateTargets(const TargetedEffectInfo& prompt, const GameState& state) {
    // The number of targets that can really be picked: a prompt for up to three with two targets
    // on offer counts as two.
    const int count = std::min(prompt.MaxTargets, static_cast<int>(prompt.Targets.size()));
    // With nothing to pick, an empty answer is still given, so that the prompt can be resolved and
    // the game goes on.
    if (count <= 0) return {answer(prompt, {})};
    Moves moves;
    // A fully optional prompt first gets one answer with as many targets as allowed that the
    // player does not control, in the order of the prompt. With a maximum of 2 and enemy targets
    // a, b and c, that is a and b.
    if (prompt.Optional && prompt.MinTargets == 0) {
        Targets others;
        for (const EffectTarget& target : prompt.Targets)
            if (target.ControllerId != aiPlayerId_ && static_cast<int>(others.size()) < prompt.MaxTargets)
                others.push_back(target);
        moves.push_back(answer(prompt, std::move(others)));
    }
    // Declining is a candidate of its own, also for an optional prompt whose minimum is above
    // zero.
    if (prompt.Optional || prompt.MinTargets == 0) moves.push_back(answer(prompt, {}));

    const Targets flat = DeTokenizeTargets(prompt.Targets);
    const bool singlesSuffice = count == 1 || (count == 2 ? prompt.MinTargets == 0 : prompt.MinTargets >= 1);
    if (singlesSuffice) addSingles(moves, prompt, flat);
    if (count == 2) {
        // Pairs are built from the prompt's own targets and not from the flat list, so like tokens
        // are not merged there.
        std::ranges::move(Enumerate2Targets(prompt, count, state), std::back_inserter(moves));
    } else if (count > 2 && prompt.SourceName == "Mulligan") {
        // For seven cards the sizes 1 to 5 give 7 + 21 + 35 + 35 + 21 = 119 answers, well below
        // the limit.
        for (int size = 1; size <= largestMulligan; ++size) addCombinations(moves, prompt, flat, size);
    } else if (count > 2) {
        // Just the full number of targets is combined. Three out of ten make 120 answers, while
        // four out of forty would make 91390 and are cut off by the limit.
        addCombinations(moves, prompt, flat, count);
    }
    return moves;
}

VaskAi2::Moves VaskAi2::Enumerate2Targets(const TargetedEffectInfo& prompt, int targetsCount,
                                          const GameState& state) {
    // The start of the description is tested before the number of targets, so these two kinds of
    // prompt skip the search through pairs altogether. Here the first two targets in prompt order
    // are weighed against taking none.
    if (prompt.Description.starts_with("Loyalty")) {
        const auto end = prompt.Targets.begin() + std::min<std::ptrdiff_t>(2, std::ssize(prompt.Targets));
        return {answer(prompt, {prompt.Targets.begin(), end}), answer(prompt, {})};
    }
    if (prompt.Description.starts_with("Recycle")) {
        Targets targets = prompt.Targets;
        // Cards that act from the discard pile move to the back, so they are taken only when fewer
        // than two others exist. From A, B, C and D, where A and C act from there, the order
        // becomes B, D, A, C and the answer is B and D. A card that the state cannot find counts
        // as not acting.
        std::stable_partition(targets.begin(), targets.end(), [&](const EffectTarget& target) {
            const GameCard* card = state.FindCard(target.Id);
            return !card || !card->Definition->ActsFromDiscard;
        });
        targets.resize(std::min<std::size_t>(2, targets.size()));
        return {answer(prompt, std::move(targets))};
    }
    // Five targets give at most 5 singles and 10 pairs, which are all tried. From six on, the
    // effect types below get a short list, and other types still go through every combination.
    if (prompt.Targets.size() >= manyTargets) {
        if (prompt.TargetEffectType == "Damage") return pairsForDamage(prompt, state);
        const auto isBreakable = [&](const GameCard& card) {
            return !card.Is(state, PropertyId::Unbreakable);
        };
        if (prompt.TargetEffectType == "BreakCombat")
            return cheapestTwo(prompt, championsAmong(prompt.Targets, state, isBreakable), state);
        // Champions that react to Tribute are no candidates for erasing.
        const auto staysAway = [](const GameCard& card) {
            return !card.Definition->ReactsTo(TriggerTime::Tribute);
        };
        if (prompt.TargetEffectType == "Erase")
            return cheapestTwo(prompt, championsAmong(prompt.Targets, state, staysAway), state);
    }
    Moves moves;
    // The sizes start at one even if the minimum is zero, because EnumerateTargets has already
    // listed the empty answer.
    for (int size = std::max(1, prompt.MinTargets); size <= targetsCount; ++size)
        addCombinations(moves, prompt, prompt.Targets, size);
    return moves;
}

// Gives a single answer with the one or two champions of the fewest points. No champions means no
// move at all, not an empty answer.
VaskAi2::Moves VaskAi2::cheapestTwo(const TargetedEffectInfo& prompt, CardList champions,
                                    const GameState& state) {
    if (champions.empty()) return {};
    Targets targets;
    for (const GameCard& card : byPoints(std::move(champions), state))
        if (targets.size() < 2) targets.emplace_back(card, state);
    return {answer(prompt, std::move(targets))};
}

VaskAi2::Moves VaskAi2::pairsForDamage(const TargetedEffectInfo& prompt, const GameState& state) {
    // The prompt itself does not tell the amount of damage, so it is read from the effect behind
    // the prompt's id. If the context is of another kind or its effect deals no such damage,
    // dealsDamage is null.
    const auto effect =
        std::dynamic_pointer_cast<const TargetedEffectContext>(state.GetEffectContext(prompt.Id));
    const auto* dealsDamage =
        effect ? dynamic_cast<const DealDamageToTargetEffect*>(effect->Targeted.get()) : nullptr;
    // Without an amount nobody is known to fall: then the two cheapest have to do.
    const auto isKillable = [&](const GameCard& card) {
        // Damage already taken counts: a champion with defense 5 and 2 damage has 3 left, so an
        // effect of 3 breaks it.
        return !card.Is(state, PropertyId::Unbreakable) &&
               (!dealsDamage || dealsDamage->Damage >= card.Defense(state) - card.Damage(state));
    };
    const CardList killable = championsAmong(prompt.Targets, state, isKillable);
    const auto face = std::ranges::find_if(prompt.Targets, [&](const EffectTarget& target) {
        return target.TargetType == TargetType::Player && !state.GetPlayer(target.Id).IsAi();
    });
    Moves moves;
    // The human player becomes a target only when the amount is known and reaches the remaining
    // health.
    if (face != prompt.Targets.end() && dealsDamage &&
        dealsDamage->Damage >= state.GetPlayer(face->Id).Health) {
        // A lethal hit is paired with each champion that falls as well, then offered alone. Two
        // such champions give three answers, followed by the cheapest pair.
        for (const GameCard& card : killable)
            moves.push_back(answer(prompt, {*face, EffectTarget(card, state)}));
        moves.push_back(answer(prompt, {*face}));
    }
    std::ranges::move(cheapestTwo(prompt, killable, state), std::back_inserter(moves));
    return moves;
}

// --- Damage ---

namespace {

constexpr int lightningStormDamage = 6;

DamageAssignment assign(const DamageTarget& target, const DamageSource& source, int damage) {
    return {source.CardId, target.Id, target.Type, damage, source.DamageType};
}

} // namespace

// There is one candidate here, not a choice of splits. The two named events have their split
// worked out; other prompts keep the assignments that they came with.
VaskAi2::Moves VaskAi2::EnumerateDamage(const AssignDamageEffectInfo& prompt, const GameState& state) {
    std::vector<DamageTarget> targets = prompt.Targets;
    // Only what the opponent controls may be hit by a split that is worked out here.
    std::erase_if(targets, [&](const DamageTarget& target) { return target.ControllerId != oppId_; });
    std::vector<DamageAssignment> split = prompt.Assignments;
    if (prompt.EventEffect && prompt.SourceStringId == "rain_of_fire")
        split = FindDamageTargets(std::move(targets), prompt.Sources, state);
    else if (prompt.EventEffect && prompt.SourceStringId == "lightning_storm")
        split = GetLightningStormAssignments(
            std::move(targets), {prompt.SourceId, lightningStormDamage, {DamageType::Normal}}, state);
    return {std::make_shared<ResolveAssignDamageEffectMove>(prompt.Id, std::move(split))};
}

DamageTarget VaskAi2::opponentAsTarget(const GameState& state) const {
    return {oppId_, TargetType::Player, state.GetPlayer(oppId_).Health, oppId_};
}

// A player whom the damage kills, else the most valuable champion that it breaks, else the end.
std::vector<DamageTarget>::iterator VaskAi2::findDamageTarget(std::vector<DamageTarget>& targets, int damage,
                                                              const GameState& state) {
    auto best = std::ranges::find_if(
        targets, [&](const DamageTarget& target) { return isPlayer(target) && target.MaxDamage <= damage; });
    if (best != targets.end()) return best;
    float bestPoints = 0;
    // Players no longer matter in this loop: one whom the damage kills was returned above, and the
    // others need more than the damage and are skipped.
    for (auto target = targets.begin(); target != targets.end(); ++target) {
        const GameCard* card = target->MaxDamage <= damage ? state.FindCard(target->Id) : nullptr;
        if (!card) continue;
        const float points = eval_->GetInPlayCardPoints(*card, state);
        // The first champion that falls is taken whatever its points are, even zero or less. After
        // that a tie keeps the earlier one.
        if (best != targets.end() && points <= bestPoints) continue;
        best = target;
        bestPoints = points;
    }
    return best;
}

// Each source spends its whole damage on one target, and a target is used once. Take two sources
// of 3, a player with 20 health and a champion that needs 3: the first source breaks the champion
// and the second hits the player. Sources beyond the number of targets get no assignment.
std::vector<DamageAssignment> VaskAi2::FindDamageTargets(std::vector<DamageTarget> targets,
                                                         const std::vector<DamageSource>& sources,
                                                         const GameState& state) {
    std::vector<DamageAssignment> split;
    for (const DamageSource& source : sources) {
        if (targets.empty()) break;
        auto target = findDamageTarget(targets, source.Damage, state);
        // When nothing falls, the damage goes to a player if one is left, else to the first
        // target.
        if (target == targets.end()) target = std::ranges::find_if(targets, isPlayer);
        if (target == targets.end()) target = targets.begin();
        split.push_back(assign(*target, source, source.Damage));
        targets.erase(target);
    }
    std::ranges::reverse(split); // the last source comes first
    return split;
}

// One source is shared out, each victim getting exactly what it needs. With 6 damage, a player at
// 20 and champions that need 4 and 3, of which the first is worth more, 4 go to that champion. The
// remaining 2 break nothing and go to the player.
std::vector<DamageAssignment> VaskAi2::findLSDamageTarget(std::vector<DamageTarget> targets,
                                                          DamageSource source, const GameState& state) {
    std::vector<DamageAssignment> split;
    while (source.Damage >= 1 && !targets.empty()) {
        const auto target = findDamageTarget(targets, source.Damage, state);
        // Nothing falls to what is left, so the rest goes to one target in one piece and the loop
        // ends.
        if (target == targets.end()) {
            const bool canHitPlayer = std::ranges::any_of(targets, isPlayer);
            split.push_back(
                assign(canHitPlayer ? opponentAsTarget(state) : targets.front(), source, source.Damage));
            break;
        }
        split.push_back(assign(*target, source, target->MaxDamage));
        source.Damage = std::max(0, source.Damage - target->MaxDamage);
        // Removing the target keeps it from being served twice and lets the loop end even if it
        // needed no damage.
        targets.erase(target);
    }
    std::ranges::reverse(split);
    return split;
}

std::vector<DamageAssignment> VaskAi2::GetLightningStormAssignments(std::vector<DamageTarget> targets,
                                                                    DamageSource source,
                                                                    const GameState& state) {
    std::vector<DamageAssignment> split;
    while (source.Damage >= 1) {
        const std::vector<DamageAssignment> step = findLSDamageTarget(targets, source, state);
        if (step.empty()) break; // nobody is left
        for (const DamageAssignment& served : step) {
            source.Damage -= served.Damage;
            // The helper worked on its own copy of the list, so its victims must be removed here
            // too, or a further round could serve them again. The type is compared along with the
            // id to tell a player from a champion with the same number.
            std::erase_if(targets, [&](const DamageTarget& target) {
                return target.Id == served.TargetId && target.Type == served.TargetType;
            });
        }
        split.insert(split.begin(), step.begin(), step.end());
    }
    return split;
}

} // namespace QueltServerCore
