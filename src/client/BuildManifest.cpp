#include "client/BuildManifest.h"

#include "foundation/Text.h"
#include "platform/core/TextResources.h"

#include <nlohmann/json.hpp>

namespace quelt {

std::optional<BuildManifest> BuildManifest::Load(const platform::TextResources& resources) {
    if (!resources.Exists("buildmanifest")) return std::nullopt;
    auto json = nlohmann::json::parse(resources.Load("buildmanifest"));
    // Some builds note it as a text, some as a number.
    const auto number = json.value("buildNumber", nlohmann::json(""));
    return BuildManifest{json.value("scmCommitId", ""),
                         number.is_string() ? number.get<std::string>() : number.dump()};
}

int BuildManifest::GetBuildNumberInt() const {
    return zub::ParseInt(buildNumber);
}

} // namespace quelt
