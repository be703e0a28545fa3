#pragma once

#include "platform/core/scene/Component.h"
#include "screens/profile/IProfileScreenNet.h"

namespace quelt {

// Stands where no view hides it: hidden components get no answers.
class ProfileScreenNet : public platform::Component, public IProfileScreenNet {
public:
    static constexpr const char* FetchProfileDataEndpoint = "/Profiles/UserProfile2";

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void FetchProfileData(std::function<void(const JsonProfile_Root&)> onSuccess,
                          std::function<void(const HttpStatusException&)> onError) override;
};

} // namespace quelt
