/*
 * Reads the XML text of an animation into plain lists of states and ways, without touching the
 * scene. Animation::Parse lets pugixml build the document and gives its elements to stateOf and
 * wayOf, which cut the smaller texts apart with keysOf, easeOf and conditionOf. Errors are thrown,
 * so a caller gets a whole animation or none. Key values stay text here; the Animator parses them
 * when it binds a track.
 */
#include "platform/world/Animation.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "foundation/XmlExtensions.h"

#include <algorithm>
#include <fmt/format.h>
#include <pugixml.hpp>

namespace platform {

namespace {

struct NamedEase {
    std::string_view Name;
    platform::Ease Ease;
};

// Files can name only the eases with a row here; easeOf throws for others.
constexpr NamedEase eases[] = {
    {"Linear", Ease::Linear},   {"InQuad", Ease::InQuad},       {"OutQuad", Ease::OutQuad},
    {"InCubic", Ease::InCubic}, {"OutCubic", Ease::OutCubic},   {"InOutCubic", Ease::InOutCubic},
    {"InQuart", Ease::InQuart}, {"OutQuart", Ease::OutQuart},   {"InQuint", Ease::InQuint},
    {"OutCirc", Ease::OutCirc}, {"InExpo", Ease::InExpo},       {"OutExpo", Ease::OutExpo},
    {"OutBack", Ease::OutBack}, {"InOutBack", Ease::InOutBack}, {"InOutElastic", Ease::InOutElastic},
};

Ease easeOf(std::string_view name) {
    for (const NamedEase& known : eases)
        if (zub::EqualsIgnoreCase(known.Name, name)) return known.Ease;
    throw zub::FormatError(fmt::format("There is no ease '{}'", name));
}

// "0:0,0,0+0.6:-110,0,0" gives time 0 with "0,0,0" and time 0.6 with "-110,0,0". Nothing sorts the
// keys, so they have to be written in rising order of time for RunningTrack::At.
std::vector<Animation::Key> keysOf(std::string_view text) {
    std::vector<Animation::Key> keys;
    for (std::string_view key : zub::Split(text, '+')) {
        std::size_t colon = key.find(':');
        if (colon == key.npos) throw zub::FormatError(fmt::format("'{}' should be time:value", key));
        keys.push_back(
            {zub::ParseFloat(key.substr(0, colon)), std::string(zub::Trim(key.substr(colon + 1)))});
    }
    return keys;
}

// "Level=2" becomes Level, '=' and 2, "!Ready" becomes Ready with '!', and a bare "Open" gets ' '.
Animation::Condition conditionOf(std::string_view text) {
    text = zub::Trim(text);
    if (text.starts_with('!')) return {std::string(text.substr(1)), '!'};
    std::size_t sign = text.find_first_of("=<>");
    if (sign == text.npos) return {std::string(text), ' '};
    return {std::string(zub::Trim(text.substr(0, sign))), text[sign], zub::ParseInt(text.substr(sign + 1))};
}

Animation::State stateOf(const pugi::xml_node& element) {
    Animation::State state;
    state.Name = zub::XmlExtensions::GetRequiredAttribute(element, "name");
    state.Length = std::max(0.f, element.attribute("length").as_float());
    state.Loops = element.attribute("loops").as_bool();
    state.Next = element.attribute("next").value();
    for (const pugi::xml_node& child : zub::XmlExtensions::GetElements(element, "Track"))
        state.Tracks.push_back({child.attribute("part").value(),
                                zub::XmlExtensions::GetRequiredAttribute(child, "of"),
                                easeOf(child.attribute("ease").as_string("Linear")),
                                keysOf(zub::XmlExtensions::GetRequiredAttribute(child, "keys"))});
    for (const pugi::xml_node& child : zub::XmlExtensions::GetElements(element, "Call"))
        state.Calls.push_back(
            {child.attribute("at").as_float(), zub::XmlExtensions::GetRequiredAttribute(child, "do")});
    // Animator::Call goes through this list from front to back. The sort is stable, so calls of
    // the same time stay in the order of the file.
    std::stable_sort(state.Calls.begin(), state.Calls.end(),
                     [](const auto& a, const auto& b) { return a.Time < b.Time; });
    // The Animator divides by the length of a looping state, and the rounds in its Call would
    // never come to an end with a length of 0.
    if (state.Loops && state.Length <= 0)
        throw zub::FormatError(fmt::format("State '{}' loops, but has no length", state.Name));
    return state;
}

Animation::Way wayOf(const pugi::xml_node& element) {
    Animation::Way way{element.attribute("from").value(),
                       zub::XmlExtensions::GetRequiredAttribute(element, "to")};
    way.IsAtEnd = element.attribute("atend").as_bool();
    std::string_view conditions = element.attribute("when").value();
    if (!conditions.empty())
        for (std::string_view condition : zub::Split(conditions, ','))
            way.Conditions.push_back(conditionOf(condition));
    // Such a way would open in every frame, because an empty list of conditions counts as
    // fulfilled.
    if (way.Conditions.empty() && !way.IsAtEnd)
        throw zub::FormatError(fmt::format("The way to '{}' needs a condition", way.To));
    return way;
}

} // namespace

Animation Animation::Parse(std::string_view xml) {
    pugi::xml_document document;
    if (pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size()); !result)
        throw zub::FormatError(result.description());
    Animation animation;
    pugi::xml_node root = document.document_element();
    for (const pugi::xml_node& child : zub::XmlExtensions::GetElements(root, "State"))
        animation.States.push_back(stateOf(child));
    for (const pugi::xml_node& child : zub::XmlExtensions::GetElements(root, "Way"))
        animation.Ways.push_back(wayOf(child));

    // An empty name passes, as it means no next state or a way from any. The check runs after all
    // states are read, since a name may point further down the file.
    auto check = [&](const std::string& state) {
        if (!state.empty() && animation.Find(state) < 0)
            throw zub::FormatError(fmt::format("There is no state '{}'", state));
    };
    if (animation.States.empty()) throw zub::FormatError("There are no states");
    for (const State& state : animation.States) check(state.Next);
    for (const Way& way : animation.Ways) {
        check(way.From);
        check(way.To);
    }
    return animation;
}

// Compares with exact case, unlike easeOf, and gives the first of several states with the same
// name.
int Animation::Find(std::string_view state) const {
    for (std::size_t i = 0; i < States.size(); i++)
        if (States[i].Name == state) return int(i);
    return -1;
}

} // namespace platform
