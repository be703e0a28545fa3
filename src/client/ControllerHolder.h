#pragma once

#include "platform/core/scene/Handle.h"

namespace platform {
class Object;
}

namespace quelt {

// The object "Controllers", to which components without a place of their own are added. Made when there is
// none.
platform::Handle<platform::Object> GetControllerHolder();

} // namespace quelt
