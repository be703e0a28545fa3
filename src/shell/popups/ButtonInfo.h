#pragma once

#include <functional>
#include <string>

namespace quelt {

// One button of a message that somebody else is to show.
struct ButtonInfo {
    std::string Text;
    std::function<void()> Action;
};

} // namespace quelt
