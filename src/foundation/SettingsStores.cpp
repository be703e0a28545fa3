/*
 * Keeps typed settings in memory and carries them to a SettingsFile as bytes. The constructors
 * fill entries_ from the file, OnChanged packs a changed value into pending_, and write hands that
 * batch on. The plain store waits for Save or its destructor; the secure one seals the packed
 * bytes with its key and saves within OnChanged.
 */
#include "foundation/SettingsStores.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"

namespace zub {

namespace {

// In files a value is a letter for its kind and its text: "i45", "f0.75", "sHello".
std::string pack(const KeyValueStore::Value& value) {
    if (const auto* number = std::get_if<std::int32_t>(&value)) return "i" + std::to_string(*number);
    if (const auto* number = std::get_if<float>(&value)) return "f" + NumberText(*number);
    return "s" + std::get<std::string>(value);
}

std::optional<KeyValueStore::Value> unpack(std::string_view bytes) {
    if (bytes.empty()) return std::nullopt;
    std::string_view text = bytes.substr(1);
    try {
        switch (bytes.front()) {
        case 'i':
            return ParseInt(text);
        case 'f':
            return ParseFloat(text);
        case 's':
            return std::string(text);
        default:
            return std::nullopt;
        }
    } catch (const FormatError&) {
        // A broken number counts as no value, so a single bad entry does not keep a store from
        // opening.
        return std::nullopt;
    }
}

void write(SettingsFile& file, SettingsFile::Changes& pending) {
    // After a failed write the batch stays and goes out with the next call. Until then a newer
    // change to a key replaces the older one.
    if (!pending.empty() && file.Write(pending)) pending.clear();
}

} // namespace

PlainStore::PlainStore(const std::filesystem::path& file) : file_(file) {
    // Entries that unpack refuses are missing in memory but stay in the file, as nothing about
    // them enters pending_.
    for (const auto& [key, bytes] : file_.Read())
        if (auto value = unpack(bytes)) entries_.emplace(key, std::move(*value));
}

PlainStore::~PlainStore() {
    write(file_, pending_);
}

void PlainStore::Save() {
    write(file_, pending_);
}

void PlainStore::OnChanged(const std::string& key, const Value* value) {
    // An absent value is kept as an entry of its own, because that is what deletes the key in the
    // file.
    pending_[key] = value ? std::optional(pack(*value)) : std::nullopt;
}

SecureStore::SecureStore(const std::filesystem::path& file, const std::filesystem::path& keyFile)
    : key_(keyFile), file_(file) {
    for (const auto& [key, sealed] : file_.Read()) {
        std::optional<std::string> bytes = key_.Open(key, sealed);
        if (!bytes) ZubLogger::LogWarning("The secure setting " + key + " cannot be read on this device");
        if (auto value = unpack(bytes.value_or(""))) entries_.emplace(key, std::move(*value));
    }
}

SecureStore::~SecureStore() {
    write(file_, pending_);
}

void SecureStore::Save() {
    write(file_, pending_);
}

void SecureStore::OnChanged(const std::string& key, const Value* value) {
    pending_[key] = value ? std::optional(key_.Seal(key, pack(*value))) : std::nullopt;
    Save();
}

} // namespace zub
