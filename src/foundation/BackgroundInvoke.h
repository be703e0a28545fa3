#pragma once

#include "foundation/Routine.h"

#include <optional>
#include <type_traits>

namespace zub {

namespace detail {
Routine RunInBackground(std::function<void()> work, std::function<void()> onSuccess,
                        std::function<void(std::exception_ptr)> onError);
}

// The routine behind BackgroundInvoke, for callers that start it themselves.
template <class Function, class OnSuccess>
Routine BackgroundCall(Function function, OnSuccess onSuccess,
                       std::function<void(std::exception_ptr)> onError) {
    auto result = std::make_shared<std::optional<std::invoke_result_t<Function&>>>();
    return detail::RunInBackground(
        [result, function = std::move(function)]() mutable { result->emplace(function()); },
        [result, onSuccess = std::move(onSuccess)]() mutable { onSuccess(std::move(**result)); },
        std::move(onError));
}

// Runs a function on a thread of its own and hands what it returns to onSuccess, or what it throws to
// onError: exactly one of them, on the main thread, in the next frame at the earliest. There is no way to
// cancel it. When the owner's routines are stopped, neither is called and the thread works on for nothing.
//
// The thread is never waited for, not even when the program ends: the function must hold everything it uses
// by value or through shared pointers to what nobody changes, and main must end with EndProgram. It has a
// large stack, for deep searches.
template <class Function, class OnSuccess>
void BackgroundInvoke(RoutineOwner& owner, Function function, OnSuccess onSuccess,
                      std::function<void(std::exception_ptr)> onError) {
    owner.StartRoutine(BackgroundCall(std::move(function), std::move(onSuccess), std::move(onError)));
}

} // namespace zub
