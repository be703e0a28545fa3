#include "client/IQuitGuard.h"

#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/SceneManager.h"

namespace quelt {

bool IQuitGuard::AllAllowQuit() {
    bool isAllowed = true;
    // One that fails must not keep the window open for ever.
    for (const auto& guard : platform::FindAll<IQuitGuard>())
        platform::Guarded([&] { isAllowed = guard->AllowsQuit() && isAllowed; });
    return isAllowed;
}

} // namespace quelt
