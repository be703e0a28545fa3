#include "client/ITelemetry.h"

#include "platform/core/scene/SceneManager.h"

namespace quelt {

ITelemetry& ITelemetry::Instance() {
    static NullTelemetry nothing;
    const platform::Handle<ITelemetry> found = platform::Find<ITelemetry>();
    return found ? *found : nothing;
}

} // namespace quelt
