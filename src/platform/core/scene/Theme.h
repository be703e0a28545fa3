#pragma once

#include "platform/core/scene/Color.h"

#include <string>
#include <string_view>

namespace platform {

// The colours, fonts and sizes that screens share, from the text resource "theme" (JSON). Entries of inner
// objects are named with points between: "text.muted". Scene files use an entry by writing "$text.muted" as a
// value.
class Theme {
public:
    // As text; lists have commas between. Throws a KeyNotFoundError when there is no such entry.
    static std::string Text(std::string_view name);
    static platform::Color Color(std::string_view name);
    static float Number(std::string_view name);

    // Replaces a value "$name", also within a list with commas, by the entry of that name.
    static std::string Resolve(std::string_view value);
};

} // namespace platform
