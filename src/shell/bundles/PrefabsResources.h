#pragma once

#include "platform/core/scene/Handle.h"

#include <map>
#include <string>

namespace platform {
class Object;
}

namespace quelt {

// The templates of things that scenes make copies of, by path and name. One that was found is kept for the
// whole run.
class PrefabsResources {
public:
    using Prefab = platform::Handle<platform::Object>;

    static PrefabsResources& Instance();

    // Takes "path/name"; throws an ArgumentError for any other form.
    Prefab GetPrefabByFullName(const std::string& fullName);
    // Missing, with a line in the log, when there is none. No path means "prefabs".
    Prefab GetPrefab(const std::string& name, std::string path = {});
    Prefab GetAssetFromCache(const std::string& key) const;
    Prefab ReadAssetFromResources(const std::string& name, const std::string& path) const;

private:
    std::map<std::string, Prefab> cache_;
};

} // namespace quelt
