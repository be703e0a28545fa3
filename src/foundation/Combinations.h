#pragma once

#include "foundation/Errors.h"

#include <iterator>
#include <utility>
#include <vector>

// All ways to pick so many things of a list, in lexicographic order of their places. Each is made when asked
// for: `for (const auto& picked : Combinations::Combination(cards, 3))`.
namespace zub::Combinations {

// Walks the picks of m of the places 0 to n - 1.
class Walk {
public:
    Walk(int m, int n) : n_(n), isDone_(m < 1 || m > n), picked_(isDone_ ? 0 : m) {
        for (int i = 0; i < static_cast<int>(picked_.size()); ++i) picked_[i] = i;
    }

    bool IsDone() const { return isDone_; }
    const std::vector<int>& Picked() const { return picked_; }

    void Advance() {
        const int m = static_cast<int>(picked_.size());
        int i = m - 1;
        while (i >= 0 && picked_[i] == n_ - m + i) --i;
        isDone_ = i < 0;
        if (isDone_) return;
        ++picked_[i];
        while (++i < m) picked_[i] = picked_[i - 1] + 1;
    }

private:
    int n_;
    bool isDone_;
    std::vector<int> picked_;
};

// The picks as a sequence to loop over; every loop starts afresh.
template <class Project>
class Sequence {
public:
    class Iterator {
    public:
        Iterator(Walk walk, const Project& project) : walk_(std::move(walk)), project_(&project) {}
        auto operator*() const { return (*project_)(walk_.Picked()); }
        Iterator& operator++() {
            walk_.Advance();
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return walk_.IsDone(); }

    private:
        Walk walk_;
        const Project* project_;
    };

    Sequence(int m, int n, Project project) : m_(m), n_(n), project_(std::move(project)) {}
    Iterator begin() const { return {Walk(m_, n_), project_}; }
    std::default_sentinel_t end() const { return {}; }

private:
    int m_, n_;
    Project project_;
};

// The places themselves, ascending in each pick.
inline auto CombinationsRosettaWoRecursion(int m, int n) {
    return Sequence(m, n, [](const std::vector<int>& places) { return places; });
}

// The elements at these places. The list must outlive the sequence.
template <class T>
auto Combination(const std::vector<T>& list, int m) {
    return Sequence(m, static_cast<int>(list.size()), [&list](const std::vector<int>& places) {
        std::vector<T> elements;
        elements.reserve(places.size());
        for (int place : places) elements.push_back(list[place]);
        return elements;
    });
}

// The same; a number of elements that cannot be picked is an error.
template <class T>
auto CombinationsRosettaWoRecursion(const std::vector<T>& list, int m) {
    if (static_cast<int>(list.size()) < m)
        throw ArgumentError("Array length can't be less than number of selected elements");
    if (m < 1) throw ArgumentError("Number of selected elements can't be less than 1");
    return Combination(list, m);
}

} // namespace zub::Combinations
