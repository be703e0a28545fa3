#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace quelt {

// Tells the maker's event service what happens in the game. A component that may be absent: find it with
// `platform::Find<ITelemetry>()`.
class ITelemetry {
public:
    // Numbers stay numbers; no value becomes null.
    using Value = std::variant<std::monostate, std::string, double>;

    virtual ~ITelemetry() = default;
    // Goes along with every later event.
    virtual void SetProp(const std::string& key, std::optional<std::string> value) = 0;
    // Names and values in turn; the names are texts.
    virtual void Submit(const std::string& eventname, const std::vector<Value>& parms) = 0;
};

} // namespace quelt
