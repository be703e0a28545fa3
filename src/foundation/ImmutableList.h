#pragma once

#include "foundation/Shared.h"

#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <utility>
#include <vector>

namespace zub {

// A list that never changes: every operation gives the changed list and leaves this one as it was. Copies
// share their elements and may be used from several threads. `list = std::move(list).Add(x)` reuses the
// memory when nobody else holds the list.
template <class T>
class ImmutableList {
public:
    using value_type = T;
    using const_iterator = typename std::vector<T>::const_iterator;

    ImmutableList() = default;
    ImmutableList(std::vector<T> elements) : elements_(std::move(elements)) {}
    ImmutableList(std::initializer_list<T> elements) : elements_(std::vector<T>(elements)) {}

    std::size_t size() const { return elements_->size(); }
    bool empty() const { return elements_->empty(); }
    const T& operator[](std::size_t index) const { return (*elements_)[index]; }
    const_iterator begin() const { return elements_->begin(); }
    const_iterator end() const { return elements_->end(); }

    // -1 when no element is equal.
    int IndexOf(const T& element) const {
        auto place = std::find(begin(), end(), element);
        return place == end() ? -1 : static_cast<int>(place - begin());
    }
    bool Contains(const T& element) const { return IndexOf(element) >= 0; }

    ImmutableList Add(T element) const& { return ImmutableList(*this).Add(std::move(element)); }
    ImmutableList Add(T element) && {
        elements_.Edit().push_back(std::move(element));
        return std::move(*this);
    }
    ImmutableList AddRange(const ImmutableList& more) const {
        std::vector<T> all;
        all.reserve(size() + more.size());
        all.insert(all.end(), begin(), end());
        all.insert(all.end(), more.begin(), more.end());
        return all;
    }
    ImmutableList Insert(std::size_t index, T element) const {
        ImmutableList changed = *this;
        std::vector<T>& elements = changed.elements_.Edit();
        elements.insert(elements.begin() + static_cast<std::ptrdiff_t>(index), std::move(element));
        return changed;
    }
    ImmutableList SetItem(std::size_t index, T element) const& {
        return ImmutableList(*this).SetItem(index, std::move(element));
    }
    ImmutableList SetItem(std::size_t index, T element) && {
        elements_.Edit()[index] = std::move(element);
        return std::move(*this);
    }
    // Without the first element equal to this one; the same list when there is none.
    ImmutableList Remove(const T& element) const {
        const int index = IndexOf(element);
        return index < 0 ? *this : RemoveAt(index);
    }
    ImmutableList RemoveAt(std::size_t index) const {
        ImmutableList changed = *this;
        std::vector<T>& elements = changed.elements_.Edit();
        elements.erase(elements.begin() + static_cast<std::ptrdiff_t>(index));
        return changed;
    }
    // Without all elements that meet the condition; the same list when none does.
    template <class Condition>
    ImmutableList RemoveAll(Condition&& condition) const {
        if (std::none_of(begin(), end(), condition)) return *this;
        ImmutableList changed = *this;
        std::erase_if(changed.elements_.Edit(), condition);
        return changed;
    }

    // Whether nothing lies between the two: quicker than comparing elements.
    bool IsSameAs(const ImmutableList& other) const { return elements_.IsSameAs(other.elements_); }
    friend bool operator==(const ImmutableList& a, const ImmutableList& b) {
        return a.IsSameAs(b) || *a.elements_ == *b.elements_;
    }

private:
    Shared<std::vector<T>> elements_;
};

} // namespace zub
