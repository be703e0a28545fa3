#pragma once

#include "platform/core/scene/Handle.h"
#include "platform/core/WebForm.h"

#include <vector>

namespace platform {
class Object;
}

namespace quelt {

// What a player has filled in on a page.
class UxmlForm {
public:
    // The names and values of all fields, choices and switches that are active, in the order of the page.
    static platform::WebPairs GetFormParameters(const platform::Object& target);
    static std::vector<platform::Handle<platform::Object>> GetChildren(const platform::Object& object);
};

} // namespace quelt
