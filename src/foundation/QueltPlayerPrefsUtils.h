#pragma once

#include "foundation/DateTime.h"

#include <string>
#include <string_view>

namespace zub {

// Reads and writes plain settings in the forms in which the user options are stored. Every write is saved.
class QueltPlayerPrefsUtils {
public:
    static void SavePrefValue(std::string_view key, float value);
    static void SavePrefValue(std::string_view key, std::int32_t value);
    static void SavePrefValue(std::string_view key, bool value);
    static void SavePrefValue(std::string_view key, std::string value);
    static void SavePrefValue(std::string_view key, const char* value) {
        SavePrefValue(key, std::string(value));
    }
    static void SavePrefValue(std::string_view key, DateTime value);

    // Every stored number but 0 is true.
    static bool GetBoolPref(std::string_view key, bool defaultValue);
    // To the second, also for the default.
    static DateTime GetDateTimePref(std::string_view key, DateTime defaultValue);
};

} // namespace zub
