#pragma once

#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/Object.h"

// How events find the components that take them: these implement an interface such as PointerClickHandler.

namespace platform {

template <class Handler>
bool HasHandler(const Object& object) {
    for (const Handle<Component>& component : object.Components())
        if (detail::CastTo<Handler>(*component) && component->IsRunning()) return true;
    return false;
}

// The object or its nearest ancestor that takes one of these kinds of events.
template <class... Handler>
Handle<Object> FindHandler(Handle<Object> from) {
    for (; from; from = from->Parent())
        if ((HasHandler<Handler>(*from) || ...)) return from;
    return {};
}

// Calls all running handlers of an object, which may be missing. Each may destroy whatever it likes; what one
// throws ends only its own call.
template <class Handler, class Call>
void CallHandlers(const Handle<Object>& object, Call call) {
    if (!object) return;
    for (const Handle<Component>& component : object->Components()) {
        if (!component || !component->IsRunning()) continue;
        if (Handler* handler = detail::CastTo<Handler>(*component)) Guarded([&] { call(*handler); });
    }
}

} // namespace platform
