#pragma once

#include "foundation/Errors.h"
#include "foundation/Option.h"

#include <exception>
#include <type_traits>
#include <utility>
#include <vector>

namespace zub {

// A value, or the failure that prevented it. A failure is passed on as it is, so that the end of a chain of
// calls sees the first one.
template <class T>
class Exceptional {
public:
    explicit Exceptional(T value, std::exception_ptr exception = nullptr)
        : value_(std::move(value)), exception_(std::move(exception)) {}

    static Exceptional With(T value) { return Exceptional(std::move(value)); }
    static Exceptional Raise(std::exception_ptr exception) { return Exceptional(T{}, std::move(exception)); }
    static Exceptional Raise(const std::string& message) {
        return Raise(std::make_exception_ptr(Error(message)));
    }
    static Exceptional Uninitialized() { return Raise("Uninitialized Exceptional"); }
    // The function's result, or what it throws. Nothing else here catches.
    template <class Function>
    static Exceptional From(Function&& function) {
        try {
            return Exceptional(function());
        } catch (...) {
            return Raise(std::current_exception());
        }
    }

    bool IsException() const { return exception_ != nullptr; }
    std::exception_ptr Exception() const {
        if (!IsException()) throw InvalidOperationError("There is a value and no exception");
        return exception_;
    }
    // Throws the failure when there is one.
    const T& Value() const {
        if (IsException()) std::rethrow_exception(exception_);
        return value_;
    }

    // What the function makes of the value.
    template <class Function>
    auto Select(Function&& function) const {
        using Result = Exceptional<std::remove_cvref_t<std::invoke_result_t<Function, const T&>>>;
        return IsException() ? Result::Raise(exception_) : Result(function(value_));
    }
    template <class Function>
    auto Map(Function&& function) const {
        return Select(std::forward<Function>(function));
    }

    // For functions that return an Exceptional themselves.
    template <class Function>
    auto SelectMany(Function&& function) const {
        using Result = std::remove_cvref_t<std::invoke_result_t<Function, const T&>>;
        return IsException() ? Result::Raise(exception_) : function(value_);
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

    // Calls exactly one of the two.
    template <class Success, class Failure>
    auto Match(Success&& onSuccess, Failure&& onFailure) const {
        return IsException() ? onFailure(exception_) : onSuccess(value_);
    }
    template <class Success, class Failure>
    void MatchAction(Success&& onSuccess, Failure&& onFailure) const {
        if (IsException())
            onFailure(exception_);
        else
            onSuccess(value_);
    }

    Option<T> ToOption() const { return IsException() ? Option<T>() : Option<T>(value_); }
    std::vector<T> ToEnumerable() const { return IsException() ? std::vector<T>{} : std::vector<T>{value_}; }

private:
    T value_;
    std::exception_ptr exception_;
};

} // namespace zub
