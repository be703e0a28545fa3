#pragma once

#include "foundation/Errors.h"
#include "foundation/ZubRandom.h"

#include <algorithm>
#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>
#include <vector>

// Operations on lists whose ties and draws are fixed, so that every machine gets the same result.
namespace zub {

// Shuffles in place and returns the list. The draws are part of what the game server relies on: from the end
// of the list, one for every element but the first.
template <class List>
List& ShuffleList(List& list, ZubRandom& random) {
    using std::swap;
    for (int n = static_cast<int>(list.size()); n > 1; --n) swap(list[random.Range(n)], list[n - 1]);
    return list;
}
// The same with draws that nobody can repeat.
template <class List>
List& ShuffleList(List& list) {
    ZubRandom clockSeeded;
    return ShuffleList(list, clockSeeded);
}

// Numbers by size; what is no number is smaller than all of them.
struct DefaultLess {
    template <class Key>
    bool operator()(const Key& a, const Key& b) const {
        if constexpr (std::is_floating_point_v<Key>)
            return a < b || (a != a && b == b);
        else
            return a < b;
    }
};

namespace detail {

// The first element whose key no later one beats; the list's end when it is empty. Asks each key once.
template <class List, class Selector, class Beats>
auto bestBy(const List& list, Selector& selector, Beats beats) {
    auto best = std::begin(list);
    if (best == std::end(list)) return best;
    auto bestKey = selector(*best);
    for (auto element = std::next(best); element != std::end(list); ++element) {
        auto key = selector(*element);
        if (!beats(key, bestKey)) continue;
        best = element;
        bestKey = std::move(key);
    }
    return best;
}

template <class List, class Iterator>
auto found(const List& list, Iterator element) {
    if (element == std::end(list)) throw InvalidOperationError("Sequence contains no elements");
    return *element;
}

} // namespace detail

// The element with the greatest key, the first of them when several have it.
template <class List, class Selector, class Less = DefaultLess>
auto MaxBy(const List& list, Selector&& selector, Less less = {}) {
    return detail::found(list, detail::bestBy(list, selector, [&](auto& a, auto& b) { return less(b, a); }));
}
template <class List, class Selector, class Less = DefaultLess>
auto MinBy(const List& list, Selector&& selector, Less less = {}) {
    return detail::found(list, detail::bestBy(list, selector, less));
}
// Like MaxBy; an empty list gives the type's default, which for pointers is null.
template <class List, class Selector, class Less = DefaultLess>
auto MaxByOrDefault(const List& list, Selector&& selector, Less less = {}) {
    auto best = detail::bestBy(list, selector, [&](auto& a, auto& b) { return less(b, a); });
    return best == std::end(list) ? std::decay_t<decltype(*best)>{} : *best;
}

// Whether there are elements and all of them meet the condition.
template <class List, class Condition>
bool Every(const List& list, Condition&& condition) {
    return std::begin(list) != std::end(list) && std::all_of(std::begin(list), std::end(list), condition);
}

// The elements by key, which may also be a member: lists of the same kind, in the order of their first
// elements.
template <class List, class Selector>
auto GroupBy(const List& list, Selector&& selector) {
    using Element = std::decay_t<decltype(*std::begin(list))>;
    using Key = std::decay_t<std::invoke_result_t<Selector, const Element&>>;
    std::vector<std::pair<Key, List>> groups;
    for (const Element& element : list) {
        const Key& key = std::invoke(selector, element);
        auto group = std::ranges::find(groups, key, [](const auto& g) { return g.first; });
        if (group == groups.end()) group = groups.insert(group, {key, {}});
        group->second.push_back(element);
    }
    return groups;
}

// The last n elements, or all when there are fewer.
template <class T>
std::vector<T> TakeLast(const std::vector<T>& list, int n) {
    if (n < 0) throw OutOfRangeError("n must be 0 or greater");
    return {list.end() - std::min<std::ptrdiff_t>(n, std::ssize(list)), list.end()};
}

// Taking an element out of a list, either closing the gap ("Remove") or leaving an empty value in its place
// ("MakeNull"). Where the element is looked up by its value, the first equal one gives way.
template <class T>
T GetAndMakeNull(std::vector<T>& list, std::size_t index) {
    if (index >= list.size()) throw OutOfRangeError("There is no element at this index");
    return std::exchange(list[index], T{});
}
template <class T>
T GetAndRemove(std::vector<T>& list, std::size_t index) {
    T element = GetAndMakeNull(list, index);
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(index));
    return element;
}

namespace detail {

template <class T, class Condition>
std::size_t indexWhere(const std::vector<T>& list, Condition&& condition) {
    auto element = std::find_if(list.begin(), list.end(), condition);
    if (element == list.end()) throw InvalidOperationError("Sequence contains no matching element");
    return element - list.begin();
}
template <class T>
std::size_t indexOfLast(const std::vector<T>& list) {
    if (list.empty()) throw InvalidOperationError("Sequence contains no elements");
    return std::find(list.begin(), list.end(), list.back()) - list.begin();
}

} // namespace detail

template <class T, class Condition>
T FindAndRemove(std::vector<T>& list, Condition&& condition) {
    return GetAndRemove(list, detail::indexWhere(list, condition));
}
template <class T, class Condition>
T FindAndMakeNull(std::vector<T>& list, Condition&& condition) {
    return GetAndMakeNull(list, detail::indexWhere(list, condition));
}
template <class T>
T FirstAndRemove(std::vector<T>& list) {
    return list.empty() || list.front() == T{} ? T{} : GetAndRemove(list, 0);
}
template <class T>
T LastAndRemove(std::vector<T>& list) {
    return GetAndRemove(list, detail::indexOfLast(list));
}
template <class T>
T LastAndMakeNull(std::vector<T>& list) {
    return GetAndMakeNull(list, detail::indexOfLast(list));
}

} // namespace zub
