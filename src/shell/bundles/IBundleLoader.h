#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <memory>
#include <string>

namespace quelt {

class AssetBundle;
using BundlePtr = std::shared_ptr<AssetBundle>;

// The component whose routines do the work: when it goes, the work ends.
using RoutineHost = platform::Handle<platform::Component>;

using OnBundle = std::function<void(BundlePtr)>;
using OnFailure = std::function<void()>;

template <class... Args, class... Given>
void CallIfSet(const std::function<void(Args...)>& callback, Given&&... given) {
    if (callback) callback(std::forward<Given>(given)...);
}

// Brings bundles into memory. Once its routine has ended, one of the two callbacks has been called; both may
// be absent.
class IBundleLoader {
public:
    virtual ~IBundleLoader() = default;
    virtual zub::Routine LoadBundleAsync(RoutineHost owner, std::string bundleName, OnBundle onSuccess,
                                         OnFailure onFailure) = 0;
};

using BundleLoaderPtr = std::shared_ptr<IBundleLoader>;

} // namespace quelt
