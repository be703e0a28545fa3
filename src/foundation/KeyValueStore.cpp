/*
 * Typed reads and change notices over one ordered map. Reads go through a lookup that also checks
 * the kind held, and fall back to the caller's default. Writes and deletions change the map first
 * and then call OnChanged, so an override already sees the new state.
 */
#include "foundation/KeyValueStore.h"

namespace zub {

namespace {

template <class T, class Entries>
const T* find(const Entries& entries, std::string_view key) {
    auto entry = entries.find(key);
    // Null both for a missing key and for a value of another kind; get_if does not convert, so an
    // integer 1 is not found as a float.
    return entry == entries.end() ? nullptr : std::get_if<T>(&entry->second);
}

} // namespace

bool KeyValueStore::HasKey(std::string_view key) const {
    return entries_.contains(key);
}

std::int32_t KeyValueStore::GetInt(std::string_view key, std::int32_t defaultValue) const {
    const auto* value = find<std::int32_t>(entries_, key);
    return value ? *value : defaultValue;
}

float KeyValueStore::GetFloat(std::string_view key, float defaultValue) const {
    const auto* value = find<float>(entries_, key);
    return value ? *value : defaultValue;
}

std::string KeyValueStore::GetText(std::string_view key, std::string_view defaultValue) const {
    const auto* value = find<std::string>(entries_, key);
    return value ? *value : std::string(defaultValue);
}

std::optional<std::string> KeyValueStore::FindText(std::string_view key) const {
    const auto* value = find<std::string>(entries_, key);
    return value ? std::optional(*value) : std::nullopt;
}

void KeyValueStore::Set(std::string_view key, Value value) {
    // The value is copied here, not moved, since the comparison below still needs it when the key
    // exists.
    auto [entry, isNew] = entries_.try_emplace(std::string(key), value);
    if (!isNew) {
        // An equal value of the same kind causes no notice.
        if (entry->second == value) return;
        entry->second = std::move(value);
    }
    OnChanged(entry->first, &entry->second);
}

void KeyValueStore::DeleteKey(std::string_view key) {
    auto entry = entries_.find(key);
    if (entry == entries_.end()) return;
    entries_.erase(entry);
    OnChanged(std::string(key), nullptr);
}

} // namespace zub
