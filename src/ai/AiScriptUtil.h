#pragma once

#include "foundation/Exceptional.h"
#include "foundation/Option.h"
#include "foundation/Text.h"

#include <algorithm>
#include <functional>
#include <iostream>
#include <string>
#include <string_view>
#include <vector>

// Finding the one thing that a script or scripted player describes.
namespace QueltServerCore::AiScriptUtil {

// Whether the first text contains the second in any letter case.
inline bool ContainsLower(std::string_view text, std::string_view part) {
    return zub::ToLower(text).find(zub::ToLower(part)) != std::string::npos;
}

template <class T>
zub::Exceptional<T> WrongCount(std::ptrdiff_t count) {
    return zub::Exceptional<T>::Raise(std::make_exception_ptr(
        zub::InvalidOperationError("Expected one result, got " + std::to_string(count))));
}

// The one element that passes; a failure when there are none or several.
template <class T, class Test>
zub::Exceptional<T> SelectSingle(const std::vector<T>& elements, Test&& test) {
    const auto count = std::ranges::count_if(elements, test);
    return count == 1 ? zub::Exceptional<T>(*std::ranges::find_if(elements, test)) : WrongCount<T>(count);
}

template <class T, class Test>
zub::Exceptional<T> SelectFirst(const std::vector<T>& elements, Test&& test) {
    const auto found = std::ranges::find_if(elements, test);
    return found == elements.end() ? WrongCount<T>(0) : zub::Exceptional<T>(*found);
}

// The place of the one element that passes; none when there are several.
template <class T, class Test>
zub::Option<int> FindSingleIdx(const std::vector<T>& elements, Test&& test) {
    if (std::ranges::count_if(elements, test) != 1) return {};
    return zub::Option<int>(static_cast<int>(std::ranges::find_if(elements, test) - elements.begin()));
}

// --- For scripted players to come: nothing uses these today ---

template <class T, class Test>
zub::Option<T> FindFirst(const std::vector<T>& elements, Test&& test) {
    const auto found = std::ranges::find_if(elements, test);
    return found == elements.end() ? zub::Option<T>() : zub::Option<T>(*found);
}

// The value if the script's function says yes; that is only asked when there is one.
template <class T>
zub::Option<T> SomeIfTrue(const zub::Option<T>& value, const std::function<bool()>& condition) {
    return value.IsSome() && condition() ? value : zub::Option<T>();
}

template <class T>
zub::Option<T> DebugPrint(const zub::Option<T>& value, std::string_view prefix) {
    std::cout << prefix << ' ' << value.ToString() << std::endl;
    return value;
}

} // namespace QueltServerCore::AiScriptUtil
