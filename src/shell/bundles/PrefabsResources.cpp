/*
 * Finds templates in bundles by path and name and remembers them in one shared instance.
 * GetPrefabByFullName splits its text and passes on to GetPrefab, which asks the cache first and
 * then the bundle manager through ReadAssetFromResources. Only finds are stored, so a template
 * that was missing is looked for again on the next call.
 */
#include "shell/bundles/PrefabsResources.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "shell/bundles/BundleManager.h"

namespace quelt {

using zub::ZubLogger;

namespace {

constexpr const char* defaultPath = "prefabs";

} // namespace

PrefabsResources& PrefabsResources::Instance() {
    // Created on first use and not deleted, so it can still be used while other static objects are
    // destroyed at exit.
    static auto* instance = new PrefabsResources;
    return *instance;
}

PrefabsResources::Prefab PrefabsResources::GetPrefabByFullName(const std::string& fullName) {
    const auto parts = zub::Split(fullName, '/');
    if (parts.size() != 2) throw zub::ArgumentError("[GetPrefabByFullName] error. Incorrect fullName format");
    // The path comes first in the text but second in the call: "cards/minion" asks for "minion" in
    // "cards". A text without a slash is refused.
    return GetPrefab(std::string(parts[1]), std::string(parts[0]));
}

PrefabsResources::Prefab PrefabsResources::GetPrefab(const std::string& name, std::string path) {
    // Done before the key is built, so an empty path and "prefabs" share one cache entry.
    if (path.empty()) path = defaultPath;
    if (Prefab known = GetAssetFromCache(path + name)) return known;
    const Prefab found = ReadAssetFromResources(name, path);
    if (found) {
        ZubLogger::LogWarning("[PrefabsResources] [GetPrefab] is found '" + found->Name() + "'");
        cache_[path + name] = found;
    } else {
        ZubLogger::LogWarning("[PrefabsResources] [GetPrefab] cannot find asset by name '" + name +
                              "' and path '" + path + "'");
    }
    return found;
}

// The key is path and name joined directly, as GetPrefab builds it. Uses find, so a miss adds no
// empty entry.
PrefabsResources::Prefab PrefabsResources::GetAssetFromCache(const std::string& key) const {
    const auto found = cache_.find(key);
    return found == cache_.end() ? Prefab() : found->second;
}

PrefabsResources::Prefab PrefabsResources::ReadAssetFromResources(const std::string& name,
                                                                  const std::string& path) const {
    const Prefab found = BundleManager::Instance().LoadAsset<platform::Object>(path, name);
    ZubLogger::Log("[PrefabsResources] [ReadAssetFromResources] asset '" + name + "' is loaded from assets");
    if (!found)
        ZubLogger::LogError("[PrefabsResources] [ReadAssetFromResources] cannot get asset by name '" + name +
                            "' and path '" + path + "'");
    return found;
}

} // namespace quelt
