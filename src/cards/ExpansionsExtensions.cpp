/*
 * Turns keys of card sets into display names by searching a small fixed table, for one key or a
 * list of them.
 */
#include "cards/ExpansionsExtensions.h"

#include "foundation/Errors.h"

namespace QueltServerCore {

std::string ExpansionsExtensions::ExpansionToReadable(std::string_view set) {
    static constexpr std::pair<std::string_view, const char*> names[] = {
        {"coreset", "Core Set"}, {"Bramble", "Bramble"}, {"Cinder", "Cinder"}, {"Thistle", "Thistle"}};
    for (const auto& [key, name] : names)
        if (key == set) return name;
    throw zub::ArgumentError("Unknown expansion " + std::string(set));
}

std::vector<std::string>
ExpansionsExtensions::ExpansionsArrayToReadable(const std::vector<std::string>& sets) {
    std::vector<std::string> names;
    // Order and duplicates are kept, so names[i] belongs to sets[i]. One unknown set throws and no
    // partial list is returned.
    for (const std::string& set : sets) names.push_back(ExpansionToReadable(set));
    return names;
}

} // namespace QueltServerCore
