#include "client/ControllerHolder.h"

#include "platform/core/scene/SceneManager.h"

namespace quelt {

platform::Handle<platform::Object> GetControllerHolder() {
    constexpr const char* name = "Controllers";
    platform::Handle<platform::Object> holder = platform::SceneManager::Current().FindObject(name);
    return holder ? holder : platform::Object::Make(name);
}

} // namespace quelt
