#include "foundation/Settings.h"

#include "foundation/SettingsStores.h"

namespace zub {

namespace {

struct Stores {
    std::unique_ptr<KeyValueStore> Plain = std::make_unique<KeyValueStore>();
    std::unique_ptr<KeyValueStore> Secure = std::make_unique<KeyValueStore>();
};

Stores& stores() {
    static Stores stores;
    return stores;
}

} // namespace

KeyValueStore& Settings::Plain() {
    return *stores().Plain;
}
KeyValueStore& Settings::Secure() {
    return *stores().Secure;
}

void Settings::Open(const std::filesystem::path& folder) {
    Close();
    stores().Plain = std::make_unique<PlainStore>(folder / "settings.db");
    stores().Secure = std::make_unique<SecureStore>(folder / "secure.db", folder / "device.key");
}

void Settings::Close() {
    stores() = {};
}

} // namespace zub
