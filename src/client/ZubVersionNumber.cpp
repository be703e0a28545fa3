/*
 * Puts together the version text from text resources: a base number, or QUELT_VERSION when that
 * resource is missing, followed by the start of the commit. The constructor adds the commit
 * itself, so its argument must be the bare number.
 */
#include "client/ZubVersionNumber.h"

#include "client/BuildManifest.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"

// The build gives the version of the program.
#ifndef QUELT_VERSION
#define QUELT_VERSION "0"
#endif

namespace quelt {

namespace {

constexpr std::size_t shownCommitLetters = 4;

// A text file ends with a line break, which is not part of the version.
std::string textOr(const ZubVersionNumber::Resources& resources, const char* name, const char* otherwise) {
    return resources.Exists(name) ? std::string(zub::Trim(resources.Load(name))) : otherwise;
}

} // namespace

ZubVersionNumber ZubVersionNumber::Instance(const Resources& resources) {
    return ZubVersionNumber(textOr(resources, "cloudbuildversion", QUELT_VERSION), resources);
}

ZubVersionNumber::ZubVersionNumber(std::string s, const Resources& resources)
    : mVerStr(std::move(s) + ScmCommitId(resources)) {}

std::string ZubVersionNumber::ScmCommitId(const Resources& resources) {
    try {
        std::optional<BuildManifest> manifest = BuildManifest::Load(resources);
        if (!manifest) return {};
        if (manifest->scmCommitId.size() < shownCommitLetters)
            throw zub::FormatError("The build names no commit");
        // Commit "3f2a91c" gives ".3f2a"; the size check above lets no shorter part through.
        return "." + manifest->scmCommitId.substr(0, shownCommitLetters);
    } catch (...) {
        // A bad manifest costs only the commit part: the error, also the one thrown above, is
        // logged and the version still comes out.
        zub::ZubLogger::LogException(std::current_exception());
        return {};
    }
}

std::string ZubVersionNumber::CoreVersion(const Resources& resources) {
    return textOr(resources, "coreversion", "0");
}

} // namespace quelt
