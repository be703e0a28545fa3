#include "client/IQuitGuard.h"

#include "platform/core/scene/SceneManager.h"

#include <algorithm>

namespace quelt {

bool IQuitGuard::AllAllowQuit() {
    return std::ranges::all_of(platform::FindAll<IQuitGuard>(),
                               [](const auto& guard) { return guard->AllowsQuit(); });
}

} // namespace quelt
