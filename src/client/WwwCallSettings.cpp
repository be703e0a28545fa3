#include "client/WwwCallSettings.h"

#include "client/QueltClientConfig.h"
#include "platform/core/Build.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    zub::Field<&WwwCallSettings::ServerUrl>("ServerUrl"),
    zub::Field<&WwwCallSettings::DevServerUrl>("DevServerUrl"),
    zub::Field<&WwwCallSettings::forceProductionInEditor>("forceProductionInEditor")};

} // namespace

const zub::MemberTable WwwCallSettings::Members{"WwwCallSettings", nullptr, members};
const zub::MemberTable WwwQueltSettings::Members{"WwwQueltSettings", &WwwCallSettings::Members};

std::string WwwCallSettings::GetServerUrl() const {
    const bool isForced = platform::ThisBuild.IsEditor && forceProductionInEditor;
    const bool isForDevelopers = platform::IsDevelopmentBuild() || platform::ThisBuild.IsEditor;
    return isForDevelopers && !isForced && !DevServerUrl.empty() ? DevServerUrl : ServerUrl;
}

std::string WwwQueltSettings::GetServerUrl() const {
    return QueltClientConfig::GameServerUrl();
}

} // namespace quelt
