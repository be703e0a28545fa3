#include "client/BuildManifest.h"

#include "foundation/Text.h"
#include "platform/core/TextResources.h"

#include <nlohmann/json.hpp>

namespace quelt {

std::optional<BuildManifest> BuildManifest::Load(const platform::TextResources& resources) {
    if (!resources.Exists("buildmanifest")) return std::nullopt;
    auto json = nlohmann::json::parse(resources.Load("buildmanifest"));
    return BuildManifest{json.value("scmCommitId", ""), json.value("buildNumber", "")};
}

int BuildManifest::GetBuildNumberInt() const {
    return zub::ParseInt(buildNumber);
}

} // namespace quelt
