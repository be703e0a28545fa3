#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

// The names of the card sets as players read them.
struct ExpansionsExtensions {
    // Knows "coreset", "Bramble", "Cinder" and "Thistle", in just this spelling; throws for any other text.
    static std::string ExpansionToReadable(std::string_view set);
    static std::vector<std::string> ExpansionsArrayToReadable(const std::vector<std::string>& sets);
};

} // namespace QueltServerCore
