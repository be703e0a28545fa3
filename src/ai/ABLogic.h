#pragma once

#include "foundation/Format.h"
#include "foundation/Text.h"

#include <limits>
#include <string>
#include <utility>
#include <vector>

// Searching all subsets of a list for the best one.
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

} // namespace QueltServerCore::ABLogic2::ABLogic
