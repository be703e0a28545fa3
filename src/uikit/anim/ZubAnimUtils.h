#pragma once

#include "foundation/Errors.h"
#include "foundation/Routine.h"
#include "platform/core/scene/Object.h"

#include <map>
#include <string>
#include <vector>

namespace quelt::ZubAnimUtils {

// Takes every routine one step further and drops those that have ended. True while any remain.
bool StepAnim(std::vector<zub::Routine>& routines);

// The first T of each direct child, in order; children without one are skipped.
template <class T>
std::vector<platform::Handle<T>> GetChildren(const platform::Object& object) {
    return object.OnChildren<T>();
}

// The same by the child's name. Throws when two children share a name.
template <class T>
std::map<std::string, platform::Handle<T>> GetChildrenLookup(const platform::Object& object) {
    std::map<std::string, platform::Handle<T>> lookup;
    for (const platform::Handle<platform::Object>& child : object.Children()) {
        platform::Handle<T> found = child->template Get<T>();
        if (found && !lookup.emplace(child->Name(), found).second)
            throw zub::ArgumentError("An item with the same key has already been added. Key: " +
                                     child->Name());
    }
    return lookup;
}

} // namespace quelt::ZubAnimUtils
