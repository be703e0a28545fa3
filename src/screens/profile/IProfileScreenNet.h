#pragma once

#include "screens/profile/ProfileRecords.h"

#include <functional>

namespace quelt {

class HttpStatusException;

class IProfileScreenNet {
public:
    virtual ~IProfileScreenNet() = default;
    // A success always has a profile.
    virtual void FetchProfileData(std::function<void(const JsonProfile_Root&)> onSuccess,
                                  std::function<void(const HttpStatusException&)> onError) = 0;
};

} // namespace quelt
