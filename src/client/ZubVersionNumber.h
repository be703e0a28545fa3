#pragma once

#include "platform/core/TextResources.h"

#include <string>

namespace quelt {

// The version as players see it and as reports name it: "1.0.0.3f2a", the last part being the beginning of
// the commit that was built.
class ZubVersionNumber {
public:
    using Resources = platform::TextResources;

    static ZubVersionNumber Instance(const Resources& resources = Resources::Shared());
    explicit ZubVersionNumber(std::string s, const Resources& resources = Resources::Shared());

    const std::string& ToString() const { return mVerStr; }

    // With a full stop in front; empty when it is not known.
    static std::string ScmCommitId(const Resources& resources = Resources::Shared());
    // The version of the rules that the build has noted, or "0".
    static std::string CoreVersion(const Resources& resources = Resources::Shared());

private:
    std::string mVerStr;
};

} // namespace quelt
