#pragma once

#include "foundation/Errors.h"
#include "foundation/ImmutableList.h"

#include <utility>

namespace zub {

// A queue that never changes: adding and taking give the changed queue and leave this one as it was.
template <class T>
class ImmutableQueue {
public:
    using value_type = T;
    using const_iterator = typename std::vector<T>::const_iterator;

    ImmutableQueue() = default;
    // The first element is the front.
    explicit ImmutableQueue(ImmutableList<T> elements) : elements_(std::move(elements)) {}

    bool IsEmpty() const { return elements_.empty(); }
    std::size_t size() const { return elements_.size(); }
    const_iterator begin() const { return elements_.begin(); }
    const_iterator end() const { return elements_.end(); }

    // The front.
    const T& Peek() const {
        if (IsEmpty()) throw InvalidOperationError("The queue is empty");
        return elements_[0];
    }
    ImmutableQueue Enqueue(T element) const { return ImmutableQueue(elements_.Add(std::move(element))); }
    // Without the front.
    ImmutableQueue Dequeue() const {
        Peek();
        return ImmutableQueue(elements_.RemoveAt(0));
    }

private:
    ImmutableList<T> elements_;
};

template <class List>
auto ToImmutableQueue(const List& list) {
    using T = std::decay_t<decltype(*std::begin(list))>;
    return ImmutableQueue<T>(std::vector<T>(std::begin(list), std::end(list)));
}

} // namespace zub
