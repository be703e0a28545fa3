#include "Failures.h"

#include "Calls.h"
#include "foundation/Text.h"

#include <algorithm>
#include <iterator>

namespace standin {

namespace {

constexpr const char* names[] = {
    "silent",          "dropped",         "lost",         "late",          "refused",
    "rubbish",         "message-dropped", "message-late", "message-twice", "message-swapped",
    "message-rubbish", "message-cut"};

} // namespace

const char* FailureName(Failure::Kind kind) {
    return names[kind];
}

Failure::Kind FailureKind(const std::string& name) {
    const auto found = std::ranges::find(names, zub::ToLower(name));
    if (found == std::end(names))
        throw standin::Refused(400,
                               "Kinds of failures: " + zub::Join({std::begin(names), std::end(names)}, ", "));
    return static_cast<Failure::Kind>(found - std::begin(names));
}

std::vector<Failure> Failures::All() const {
    std::vector<Failure> all;
    for (const Rule& rule : rules_) all.push_back(rule.What);
    return all;
}

std::optional<Failure> Failures::Strike(const std::string& address, bool isMessage) {
    const std::string lower = zub::ToLower(address);
    for (auto rule = rules_.begin(); rule != rules_.end(); ++rule) {
        const Failure& failure = rule->What;
        if ((failure.What >= Failure::MessageDropped) != isMessage ||
            lower.find(zub::ToLower(failure.Address)) == lower.npos)
            continue;
        // Not the library's distributions: they differ from one machine to the next.
        if (chance_() >= failure.Chance * 4294967296.0) continue;
        const Failure struck = failure;
        if (rule->Left > 0 && --rule->Left == 0) rules_.erase(rule);
        return struck;
    }
    return std::nullopt;
}

} // namespace standin
