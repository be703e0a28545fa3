#pragma once

#include <string>

namespace QueltServerCore {

// One line of the battle log, in rich text.
struct LoggerItem {
    std::string Text;
    int Owner = 0; // the player it belongs to; -1 for neither

    bool IsEmpty() const { return Text.find_first_not_of(" \t\r\n\f\v") == std::string::npos; }
};

} // namespace QueltServerCore
