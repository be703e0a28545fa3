/*
 * Reads and writes typed settings directly in the plain or the secure store, without caching.
 * Every access asks the virtual Key() again, so a user setting moves to another entry as soon as
 * the signed-in name changes. Float and text writes save the plain store at once, while bool
 * writes and Delete do not.
 */
#include "foundation/Prefs.h"

#include "foundation/Settings.h"
#include "foundation/Text.h"

namespace zub {

namespace {

// For user `Anna` the key `music` becomes `anna|music`; with nobody signed in it stays `music`.
std::string userKey(const std::string& key) {
    std::optional<std::string> user = SignedInUser::Name();
    return user ? ToLower(*user + "|" + key) : key;
}

SignedInUser::NameSource& nameSource() {
    static SignedInUser::NameSource source;
    return source;
}

} // namespace

PrefBase::PrefBase(std::string_view key, bool secure) : key_(ToLower(key)), secure_(secure) {}

KeyValueStore& PrefBase::Store() const {
    return secure_ ? Settings::Secure() : Settings::Plain();
}

void PrefBase::SaveIfPlain() {
    if (!secure_) Settings::Plain().Save();
}

bool PrefBase::Exists() const {
    return Store().HasKey(Key());
}
void PrefBase::Delete() {
    Store().DeleteKey(Key());
}

bool PrefBool::Value() const {
    return Exists() ? Store().GetInt(Key()) == 1 : defaultValue_;
}
void PrefBool::SetValue(bool value) {
    Store().SetInt(Key(), value ? 1 : 0);
}

float PrefFloat::Value() const {
    return Exists() ? Store().GetFloat(Key()) : defValue_;
}

void PrefFloat::SetValue(float value) {
    Store().SetFloat(Key(), value);
    SaveIfPlain();
}

std::optional<std::string> PrefString::StringValue() const {
    return Exists() ? std::optional(Store().GetText(Key())) : std::nullopt;
}

void PrefString::SetStringValue(std::optional<std::string> value) {
    if (value)
        Store().SetText(Key(), std::move(*value));
    else
        Delete();
    // Covers both branches, since Delete alone does not save.
    SaveIfPlain();
}

std::string UserPrefBool::Key() const {
    // The qualified call fetches the bare key; a virtual call would end up here again without end.
    return userKey(PrefBool::Key());
}
std::string UserPrefString::Key() const {
    return userKey(PrefString::Key());
}

std::optional<std::string> SignedInUser::Name() {
    return nameSource() ? nameSource()() : std::nullopt;
}
void SignedInUser::SetNameSource(NameSource source) {
    nameSource() = std::move(source);
}

} // namespace zub
