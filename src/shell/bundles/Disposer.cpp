/*
 * Ties disposable things to the life of a scene object. All owners on one object share a single
 * Disposer, whose list grows with each call and is worked off on destruction.
 */
#include "shell/bundles/Disposer.h"

#include "platform/core/scene/Object.h"

namespace quelt {

const zub::MemberTable Disposer::Members{"Disposer", &Component::Members};

void Disposer::DisposeOnDestroy(platform::Component& owner,
                                const std::vector<std::shared_ptr<IDisposable>>& disposables) {
    auto& list = owner.Owner().GetOrAdd<Disposer>()->toDispose;
    list.insert(list.end(), disposables.begin(), disposables.end());
}

void Disposer::OnDestroyed() {
    // The list is emptied before the first call, so a second run finds nothing to do.
    for (const auto& disposable : std::exchange(toDispose, {})) disposable->Dispose();
}

} // namespace quelt
