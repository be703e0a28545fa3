#pragma once

#include "foundation/Logging.h"
#include "platform/core/scene/SceneManager.h"

namespace quelt {

// The base of components of which the program has exactly one. It is made when it is first asked for, and
// stays when scenes change.
template <class T>
class SingletonAsComponent : public platform::Component {
public:
    static platform::Handle<T> Instance() {
        if (!instance_) instance_ = FindInScenes();
        if (!instance_) instance_ = Make();
        return instance_;
    }
    static void SetInstance(platform::Handle<T> instance) { instance_ = instance; }

    // There is one, and the program is not ending.
    static bool IsAlive() { return instance_ && instance_->_alive; }

protected:
    void OnDestroyed() override { _alive = false; }
    void OnQuit() override { _alive = false; }

private:
    static std::string Name() { return std::string(T::Members.ClassName); }

    static platform::Handle<T> FindInScenes() {
        std::vector<platform::Handle<T>> found = platform::FindAll<T>();
        if (found.empty()) return {};
        if (found.size() == 1) return found.front();
        zub::ZubLogger::LogError("You have more than one " + Name() +
                                 " in the scene. You only need 1, it's a singleton!");
        for (const platform::Handle<T>& one : found)
            if (one) one->Owner().Destroy();
        return {};
    }

    static platform::Handle<T> Make() {
        platform::Handle<platform::Object> object = platform::Object::Make(Name());
        object->SurviveLoads();
        return object->template Add<T>();
    }

    static inline platform::Handle<T> instance_;
    bool _alive = true;
};

} // namespace quelt
