/*
 * Stores options in the plain settings and saves after each write. Bools and dates have no form of
 * their own: they go through the number and text overloads. Keys are passed on as given, whereas
 * PrefBase lower-cases its own.
 */
#include "foundation/QueltPlayerPrefsUtils.h"

#include "foundation/Errors.h"
#include "foundation/Settings.h"

namespace zub {

void QueltPlayerPrefsUtils::SavePrefValue(std::string_view key, float value) {
    Settings::Plain().SetFloat(key, value);
    Settings::Plain().Save();
}

void QueltPlayerPrefsUtils::SavePrefValue(std::string_view key, std::int32_t value) {
    Settings::Plain().SetInt(key, value);
    Settings::Plain().Save();
}

void QueltPlayerPrefsUtils::SavePrefValue(std::string_view key, bool value) {
    SavePrefValue(key, value ? 1 : 0);
}

void QueltPlayerPrefsUtils::SavePrefValue(std::string_view key, std::string value) {
    Settings::Plain().SetText(key, std::move(value));
    Settings::Plain().Save();
}

void QueltPlayerPrefsUtils::SavePrefValue(std::string_view key, DateTime value) {
    SavePrefValue(key, value.ToText());
}

bool QueltPlayerPrefsUtils::GetBoolPref(std::string_view key, bool defaultValue) {
    // A stored 2 is true here, but a PrefBool would read it as false.
    return Settings::Plain().GetInt(key, defaultValue ? 1 : 0) != 0;
}

DateTime QueltPlayerPrefsUtils::GetDateTimePref(std::string_view key, DateTime defaultValue) {
    // The default takes the same way through text as a stored date, so both come back equally
    // precise, also when the stored text cannot be parsed.
    std::string defaultText = defaultValue.ToText();
    try {
        return DateTime::Parse(Settings::Plain().GetText(key, defaultText));
    } catch (const FormatError&) {
        return DateTime::Parse(defaultText);
    }
}

} // namespace zub
