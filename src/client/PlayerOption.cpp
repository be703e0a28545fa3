/*
 * Reads and writes the user options, with one specialization for each stored type. An option holds
 * just its key and default; each read asks the settings anew, so a write shows at the next read.
 */
#include "client/PlayerOption.h"

#include "foundation/Clock.h"
#include "foundation/QueltPlayerPrefsUtils.h"
#include "foundation/Settings.h"

using zub::QueltPlayerPrefsUtils;
using zub::Settings;

namespace quelt {

template <>
bool PlayerOption<bool>::Value() const {
    return QueltPlayerPrefsUtils::GetBoolPref(Key, defaultValue_);
}
template <>
void PlayerOption<bool>::SetValue(bool value) const {
    QueltPlayerPrefsUtils::SavePrefValue(Key, value);
}

template <>
std::int32_t PlayerOption<std::int32_t>::Value() const {
    return Settings::Plain().GetInt(Key, defaultValue_);
}
template <>
void PlayerOption<std::int32_t>::SetValue(std::int32_t value) const {
    QueltPlayerPrefsUtils::SavePrefValue(Key, value);
}

template <>
float PlayerOption<float>::Value() const {
    return Settings::Plain().GetFloat(Key, defaultValue_);
}
template <>
void PlayerOption<float>::SetValue(float value) const {
    QueltPlayerPrefsUtils::SavePrefValue(Key, value);
}

template <>
OptionalText PlayerOption<OptionalText>::Value() const {
    OptionalText text = Settings::Plain().FindText(Key);
    return text ? text : defaultValue_;
}

template <>
void PlayerOption<OptionalText>::SetValue(OptionalText value) const {
    // Only a present text goes this way; a missing one falls through to the deletion.
    if (value) return QueltPlayerPrefsUtils::SavePrefValue(Key, std::move(*value));
    Settings::Plain().DeleteKey(Key);
    // The deletion does not pass through SavePrefValue, so it is saved here.
    Settings::Plain().Save();
}

zub::DateTime PlayerOption<zub::DateTime>::Value() const {
    // Worked out at each call, so it moves with the clock. One day ago lies before today's
    // midnight, so QueltClientConfig::HighlightStore is true until a visit is stored.
    return QueltPlayerPrefsUtils::GetDateTimePref(Key, zub::Clock::Current().UtcNow().AddDays(-1));
}

void PlayerOption<zub::DateTime>::SetValue(zub::DateTime value) const {
    QueltPlayerPrefsUtils::SavePrefValue(Key, value);
}

} // namespace quelt
