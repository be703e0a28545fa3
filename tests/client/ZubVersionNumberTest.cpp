/*
 * Checks how the displayed version is put together from a version file and a build manifest, and
 * that the noted core version agrees with the rules.
 */
#include "client/ZubVersionNumber.h"

#include "client/BuildManifest.h"
#include "engine/QueltConfig.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace quelt;

namespace {

// A null argument leaves the file out, while an empty string creates an empty one, so both
// conditions can be tested.
std::string versionWith(const char* version, const char* manifest) {
    TemporaryFolder folder;
    if (version) std::ofstream(folder.Path() / "cloudbuildversion.txt") << version;
    if (manifest) std::ofstream(folder.Path() / "buildmanifest.json") << manifest;
    platform::TextResources resources({folder.Path()});
    return ZubVersionNumber::Instance(resources).ToString();
}

TEST(ZubVersionNumber, IsTheVersionWithTheBeginningOfTheCommit) {
    // The first four characters of the commit are appended. A manifest that is broken, lacks the
    // commit, or has one that is too short or not text leaves the plain version.
    EXPECT_EQ(versionWith("1.2.3\n", R"({"scmCommitId": "abcdef0123"})"), "1.2.3.abcd");
    EXPECT_EQ(versionWith("1.2.3", R"({"scmCommitId": "abcdef0123", "buildNumber": 42})"), "1.2.3.abcd");
    EXPECT_EQ(versionWith("1.2.3", nullptr), "1.2.3");
    for (const char* unusable :
         {"", "{", "[]", "{}", R"({"scmCommitId": "abc"})", R"({"scmCommitId": 12345})"})
        EXPECT_EQ(versionWith("1.2.3", unusable), "1.2.3") << unusable;
    EXPECT_NE(versionWith(nullptr, nullptr), "");
}

TEST(ZubVersionNumber, TheNotedCoreVersionIsThatOfTheRules) {
    // Reads the real resources, so the noted number and the constant must be changed together.
    platform::TextResources resources({std::filesystem::path(QUELT_SOURCE_DIR) / "resources"});
    EXPECT_EQ(ZubVersionNumber::CoreVersion(resources),
              std::to_string(QueltServerCore::QueltConfig::coreVersion));
}

} // namespace
