#pragma once

#include <atomic>
#include <memory>
#include <utility>

namespace zub {

// A value that is cheap to copy: copies share one object until one of them is changed. Whoever holds a copy
// keeps seeing the value as it was; only a value that nobody else holds is changed in place.
template <class T>
class Shared {
public:
    Shared() = default;
    Shared(T value) : value_(std::make_shared<T>(std::move(value))) {}

    const T& operator*() const { return value_ ? *value_ : Empty(); }
    const T* operator->() const { return &**this; }

    // The object to change. References taken earlier through this Shared may no longer see it.
    T& Edit() {
        if (!value_) {
            value_ = std::make_shared<T>();
        } else if (value_.use_count() == 1) {
            // Another thread may just have dropped its copy: what it read must have happened before we write.
            std::atomic_thread_fence(std::memory_order_acquire);
        } else {
            value_ = std::make_shared<T>(std::as_const(*value_));
        }
        return *value_;
    }

    void Clear() { value_.reset(); }
    // Whether both are copies of one another with no change in between. Unequal objects may hold equal
    // values.
    bool IsSameAs(const Shared& other) const { return value_ == other.value_; }

private:
    static const T& Empty() {
        static const T empty{};
        return empty;
    }

    std::shared_ptr<T> value_;
};

} // namespace zub
