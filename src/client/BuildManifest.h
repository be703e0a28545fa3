#pragma once

#include <optional>
#include <string>

namespace platform {
class TextResources;
}

namespace quelt {

// What the build has noted about itself in the text resource "buildmanifest".
struct BuildManifest {
    // None when the build has left no note; throws when it cannot be read.
    static std::optional<BuildManifest> Load(const platform::TextResources& resources);

    const std::string& GetBuildNumber() const { return buildNumber; }
    int GetBuildNumberInt() const;

    std::string scmCommitId;
    std::string buildNumber;
};

} // namespace quelt
