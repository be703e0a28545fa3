#pragma once

#include "foundation/Errors.h"
#include "foundation/Format.h"

#include <concepts>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace zub {

// Pointers, and whatever else can be null.
template <class T>
concept Nullable = requires(const T& value) {
    { value == nullptr } -> std::convertible_to<bool>;
};

template <class T>
bool IsNull(const T& value) {
    if constexpr (Nullable<T>)
        return value == nullptr;
    else
        return false;
}

// A value that may be absent. A null pointer counts as absent; 0 and the empty text are values.
template <class T>
class Option {
public:
    using ValueType = T;

    Option() = default;
    explicit Option(T value) {
        if (!IsNull(value)) value_ = std::move(value);
    }
    static Option None() { return {}; }

    bool IsSome() const { return value_.has_value(); }
    bool IsNone() const { return !IsSome(); }
    // Throws an InvalidProgramError when there is none.
    const T& Value() const {
        if (IsNone()) throw InvalidProgramError("No value");
        return *value_;
    }

    // What the function makes of the value; none stays none.
    template <class Function>
    auto Select(Function&& function) const {
        using Result = Option<std::remove_cvref_t<std::invoke_result_t<Function, const T&>>>;
        return IsSome() ? Result(function(*value_)) : Result();
    }
    template <class Function>
    auto Map(Function&& function) const {
        return Select(std::forward<Function>(function));
    }

    // For functions that return an option themselves.
    template <class Function>
    auto SelectMany(Function&& function) const {
        using Result = std::remove_cvref_t<std::invoke_result_t<Function, const T&>>;
        return IsSome() ? function(*value_) : Result();
    }
    // The second function makes the result of this value and the first function's.
    template <class Binder, class Project>
    auto SelectMany(Binder&& binder, Project&& project) const {
        return SelectMany([&](const T& value) {
            return binder(value).Select([&](const auto& second) { return project(value, second); });
        });
    }
    template <class Function>
    auto Bind(Function&& function) const {
        return SelectMany(std::forward<Function>(function));
    }
    template <class Function, class NoneFunction>
    auto Bind(Function&& function, NoneFunction&& none) const {
        return Match(std::forward<Function>(function), std::forward<NoneFunction>(none));
    }

    // This option, or the function's when this one is empty.
    template <class Function>
    Option BindNone(Function&& function) const {
        return IsSome() ? *this : function();
    }
    // The value, or the function's when there is none.
    template <class Function>
    T MatchNone(Function&& none) const {
        return IsSome() ? *value_ : none();
    }

    // Calls exactly one of the two.
    template <class Some, class NoneFunction>
    auto Match(Some&& some, NoneFunction&& none) const {
        return IsSome() ? some(*value_) : none();
    }
    template <class Some, class NoneFunction>
    void MatchAction(Some&& some, NoneFunction&& none) const {
        if (IsSome())
            some(*value_);
        else
            none();
    }
    template <class Some>
    void MatchAction(Some&& some) const {
        if (IsSome()) some(*value_);
    }

    // The value alone, or nothing.
    std::vector<T> ToEnumerable() const { return IsSome() ? std::vector<T>{*value_} : std::vector<T>{}; }
    std::string ToString() const { return IsSome() ? Format("Some {0}", *value_) : "None"; }

private:
    std::optional<T> value_;
};

// The option of a value, null included.
template <class T>
Option<T> Some(T value) {
    return Option<T>(std::move(value));
}

} // namespace zub
