/*
 * Stores a flag as the text "true" or as no key at all; a missing key or any other text reads as
 * false.
 */
#include "foundation/CleanBoolPrefBackedVar.h"

#include "foundation/Settings.h"

namespace zub {

bool CleanBoolPrefBackedVar::Value() const {
    return Settings::Plain().GetText(key_) == "true";
}

void CleanBoolPrefBackedVar::SetValue(bool value) {
    KeyValueStore& store = Settings::Plain();
    if (value)
        store.SetText(key_, "true");
    else
        store.DeleteKey(key_);
    store.Save();
    ValueChanged();
}

} // namespace zub
