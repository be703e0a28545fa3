#pragma once

#include "foundation/DeviceKey.h"
#include "foundation/KeyValueStore.h"
#include "foundation/SettingsFile.h"

namespace zub {

// The store of ordinary settings. Changes are written when somebody saves, and when the store closes.
class PlainStore : public KeyValueStore {
public:
    explicit PlainStore(const std::filesystem::path& file);
    ~PlainStore() override;

    void Save() override;

protected:
    void OnChanged(const std::string& key, const Value* value) override;

private:
    SettingsFile file_;
    SettingsFile::Changes pending_;
};

// The store of secrets, such as the token of the signed-in user: values are encrypted, and every change is
// written at once. What the disk had no room for is tried again with the next change, and at the end.
class SecureStore : public KeyValueStore {
public:
    // The key that encrypts the values is made when its file is missing.
    SecureStore(const std::filesystem::path& file, const std::filesystem::path& keyFile);
    ~SecureStore() override;

    // Only tries again what could not be written before.
    void Save() override;

protected:
    void OnChanged(const std::string& key, const Value* value) override;

private:
    DeviceKey key_;
    SettingsFile file_;
    SettingsFile::Changes pending_;
};

} // namespace zub
