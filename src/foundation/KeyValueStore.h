#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

namespace zub {

// Settings: integers, floats and texts under text keys whose letter case counts. A change is seen at once by
// every later read; what makes it last beyond the program's end is up to the derived stores. This one forgets
// everything. Main thread only.
class KeyValueStore {
public:
    using Value = std::variant<std::int32_t, float, std::string>;

    KeyValueStore() = default;
    virtual ~KeyValueStore() = default;
    KeyValueStore(const KeyValueStore&) = delete;
    KeyValueStore& operator=(const KeyValueStore&) = delete;

    bool HasKey(std::string_view key) const;

    // The default also stands for a value of another kind.
    std::int32_t GetInt(std::string_view key, std::int32_t defaultValue = 0) const;
    float GetFloat(std::string_view key, float defaultValue = 0) const;
    std::string GetText(std::string_view key, std::string_view defaultValue = {}) const;
    // Tells a missing text from an empty one.
    std::optional<std::string> FindText(std::string_view key) const;

    void SetInt(std::string_view key, std::int32_t value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }
    void DeleteKey(std::string_view key);

    // Keeps all changes made so far.
    virtual void Save() {}

protected:
    // Called after a change; no value means deleted.
    virtual void OnChanged(const std::string& /*key*/, const Value* /*value*/) {}

    std::map<std::string, Value, std::less<>> entries_;

private:
    void Set(std::string_view key, Value value);
};

} // namespace zub
