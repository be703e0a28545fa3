/*
 * Numbers the C++ classes of components and makes their names readable for messages.
 */
#include "platform/core/scene/ClassTable.h"

#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"

#include <cstdlib>
#include <cxxabi.h>
#include <typeindex>
#include <unordered_map>

namespace platform::detail {

// The size is taken before the insertion, so new classes get 0, 1, 2 and so on without gaps, fit
// to index a vector.
int ClassNumberOf(const std::type_info& type) {
    static std::unordered_map<std::type_index, int> numbers;
    return numbers.try_emplace(type, static_cast<int>(numbers.size())).first->second;
}

std::string ClassText(const std::type_info& type) {
    int status = 0;
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = readable ? readable : type.name();
    std::free(readable);
    // Without a colon rfind gives npos, and npos + 1 wraps to 0: the whole name stays.
    return name.substr(name.rfind(':') + 1);
}

void ThrowNoComponent(const Object& object, const std::type_info& type) {
    throw zub::KeyNotFoundError("Object '" + object.Path() + "' has no " + ClassText(type));
}

} // namespace platform::detail
