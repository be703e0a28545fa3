#include "client/IQuitGuard.h"

#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/SceneManager.h"

namespace quelt {

IQuitGuard::Leaving IQuitGuard::Leaving::TheProgram() {
    return {"", "Quit", [] { platform::FrameLoop::Current().Quit(); }, true};
}

bool IQuitGuard::AllAllowQuit(const Leaving& leaving) {
    bool isAllowed = true;
    // One that fails must not keep the window open for ever.
    for (const auto& guard : platform::FindAll<IQuitGuard>())
        platform::Guarded([&] { isAllowed = guard->AllowsQuit(leaving) && isAllowed; });
    return isAllowed;
}

} // namespace quelt
