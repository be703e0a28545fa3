#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace quelt {

// Tells the maker's event service what happens in the game: `ITelemetry::Instance().Submit(...)`.
class ITelemetry {
public:
    // Numbers stay numbers; no value becomes null.
    using Value = std::variant<std::monostate, std::string, double>;

    virtual ~ITelemetry() = default;
    // The component of the running game, else one that does nothing. Good until the current call returns.
    static ITelemetry& Instance();
    // Goes along with every later event.
    virtual void SetProp(const std::string& key, std::optional<std::string> value) = 0;
    // Names and values in turn; the names are texts.
    virtual void Submit(const std::string& eventname, const std::vector<Value>& parms) = 0;
};

class NullTelemetry : public ITelemetry {
public:
    void SetProp(const std::string&, std::optional<std::string>) override {}
    void Submit(const std::string&, const std::vector<Value>&) override {}
};

} // namespace quelt
