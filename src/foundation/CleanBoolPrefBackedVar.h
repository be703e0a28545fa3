#pragma once

#include "foundation/Signal.h"

#include <string>

namespace zub {

// A flag that leaves no trace in the settings while it is off.
class CleanBoolPrefBackedVar {
public:
    // The key is used as it is.
    explicit CleanBoolPrefBackedVar(std::string key) : key_(std::move(key)) {}

    bool Value() const;
    void SetValue(bool value);

    // Raised after every write.
    Signal<> ValueChanged;

private:
    std::string key_;
};

} // namespace zub
