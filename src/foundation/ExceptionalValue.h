#pragma once

#include <exception>
#include <functional>

namespace zub {

// The outcome of a function: its result, or what it threw.
template <class T>
struct ExceptionalValue {
    T Value{};
    std::exception_ptr Exception;

    static ExceptionalValue From(const std::function<T()>& function) {
        try {
            return {function(), nullptr};
        } catch (...) {
            return {T{}, std::current_exception()};
        }
    }
};

} // namespace zub
