#pragma once

#include <functional>
#include <string>
#include <vector>

namespace zub {

// A flag that leaves no trace in the settings while it is off.
class CleanBoolPrefBackedVar {
public:
    // The key is used as it is.
    explicit CleanBoolPrefBackedVar(std::string key) : key_(std::move(key)) {}

    bool Value() const;
    void SetValue(bool value);

    // Called in order after every write.
    std::vector<std::function<void()>> ValueChanged;

private:
    std::string key_;
};

} // namespace zub
