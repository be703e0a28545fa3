#pragma once

#include "engine/CardData.h"
#include "foundation/Format.h"
#include "foundation/Text.h"

#include <functional>
#include <limits>
#include <string>
#include <utility>
#include <vector>

// A search for the best attack or block that plays no cards: it knows of champions only how strong they are
// and what they are worth. The attacking side may attack again with whoever is still prepared; the other side
// only blocks.
namespace QueltServerCore::ABLogic2 {

// A champion as the search sees it. Whoever searches keeps the definitions alive: two are the same champion
// only when they are the same object.
struct ChampionDef {
    float ChampionValue = 0, ExpendedChampionValue = 0;
    int Offense = 0, Defense = 0;
    CardData Data;

    std::string ToString() const;
};

using ChampionDefs = std::vector<const ChampionDef*>;

struct ChampionState {
    const ChampionDef* Def;
    CardPosition Position = CardPosition::Prepared;
    int Damage = 0;

    bool Is(PropertyId property) const { return Def->Data.Is(property); }
};

struct BoardState {
    int AttackerHealth = 0, BlockerHealth = 0;
    std::vector<ChampionState> AttackerChampions, BlockerChampions;
};

struct ABSetup {
    // What a board is worth to the attacker.
    std::function<float(const BoardState&)> EvalFunc = Evaluate;
    bool LogDebug = false;

    static float Evaluate(const BoardState& board);
    // How much the board counts for a player of this health.
    static float fx(float health);
};

// Who attacks or blocks, and what that leads to.
struct ABMove {
    float EvalValue = 0;
    ChampionDefs Moves;
};

} // namespace QueltServerCore::ABLogic2

namespace QueltServerCore::ABLogic2::ABLogic {

namespace detail {

template <class T, class Visit>
void visitSubsets(const std::vector<T>& list, std::size_t first, std::vector<std::size_t>& chosen,
                  const Visit& visit) {
    for (std::size_t i = first; i < list.size(); ++i) {
        chosen.push_back(i);
        visitSubsets(list, i + 1, chosen, visit);
        chosen.pop_back();
    }
    visit(chosen);
}

} // namespace detail

// Every subset once: grouped by its first element in the list, the empty one last. Each lists its elements
// from the last to the first.
template <class T>
std::vector<std::vector<T>> AllCombinations(const std::vector<T>& list) {
    std::vector<std::vector<T>> subsets;
    std::vector<std::size_t> chosen;
    detail::visitSubsets(list, 0, chosen, [&](const std::vector<std::size_t>& places) {
        std::vector<T>& subset = subsets.emplace_back();
        for (auto place = places.rbegin(); place != places.rend(); ++place) subset.push_back(list[*place]);
    });
    return subsets;
}

// What `best` makes of the highest score and the first element that has it; of a null pointer when there is
// no element.
template <class List, class Score, class Best>
auto MaxOf(const List& elements, Score&& score, Best&& best) {
    float highest = std::numeric_limits<float>::lowest();
    const typename List::value_type* found = nullptr;
    for (const auto& element : elements) {
        const float value = score(element);
        if (value <= highest) continue;
        highest = value;
        found = &element;
    }
    return best(highest, found);
}

// The same for the lowest score.
template <class List, class Score, class Best>
auto MinOf(const List& elements, Score&& score, Best&& best) {
    return MaxOf(
        elements, [&](const auto& element) { return -score(element); },
        [&](float value, const auto* element) { return best(-value, element); });
}

template <class T>
std::string tos(const std::vector<T>& list) {
    std::vector<std::string> texts;
    for (const T& element : list) texts.push_back(zub::Format("{0}", element));
    return zub::Join(texts, ",");
}

// The best attack within so many attacks in a row.
ABMove EvalAttack(const ABSetup& setup, int depth, const BoardState& state);
// The best answer to an attack.
ABMove EvalBlock(const ABSetup& setup, int depth, const BoardState& state, const ChampionDefs& attackers);

// The steps of the search.
ChampionDefs GetValidAttackers(const BoardState& state);
ChampionDefs GetValidBlockers(const BoardState& state, const ChampionDefs& attackers);
BoardState ResolveCombat(const BoardState& start, const ChampionDefs& attackers,
                         const ChampionDefs& blockers);
// What is left of the champions when they take the damage together.
std::vector<ChampionState> BestBreak(std::vector<ChampionState> champions, int damage);

} // namespace QueltServerCore::ABLogic2::ABLogic
