#pragma once

#include "platform/core/scene/Event.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Scene.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Loads and unloads scenes, knows every object in them, and finds objects and components in all of them.
//
// A scene is the text resource "scenes/<name>" (see SceneFile.h), or one that code builds (`Define`).
class SceneManager {
public:
    using Builder = std::function<void(Scene&)>;

    SceneManager();
    ~SceneManager();

    // The one of the running FrameLoop.
    static SceneManager& Current();

    // Replaces all loaded scenes by this one. The change comes between two frames: an unknown or broken scene
    // is an error in the log then, and what was loaded stays.
    std::shared_ptr<SceneChange> Load(std::string name);
    // Loads it beside the others. Two copies of one scene may be loaded together.
    std::shared_ptr<SceneChange> LoadBeside(std::string name);
    std::shared_ptr<SceneChange> Unload(Handle<Scene> scene);
    // A scene that code builds: the builder fills it with objects, which wake when it returns.
    void Define(std::string name, Builder builder);

    // In order of loading. Objects that survive loads are in none of them.
    std::vector<Handle<Scene>> Scenes() const;
    int SceneCount() const { return static_cast<int>(scenes_.size()); }
    // Where new objects go: the scene that was last loaded alone.
    Scene& ActiveScene();

    // Everything in the scene is awake, nothing has started.
    Event<Handle<Scene>> SceneLoaded;

    // Finding goes through all scenes in order of loading, then the surviving objects, depth first. Only
    // objects that are active in the hierarchy are found, but on them also components that are disabled or
    // have not woken yet. Cheap enough for every frame.
    template <class T>
    Handle<T> Find() const;
    template <class T>
    std::vector<Handle<T>> FindAll() const;
    Handle<Object> FindObject(std::string_view name) const;
    Handle<Object> FindTagged(std::string_view tag) const;
    std::vector<Handle<Object>> FindAllTagged(std::string_view tag) const;

    // The frame loop's part.
    void ApplyChanges();
    void StartComponents();
    void StepComponents();
    void SendQuit();
    void SendResumed();
    // Frees what was destroyed; no code of theirs may be running.
    void FreeDestroyed();

private:
    friend class Object;
    friend class Component;

    // The components of each C++ class, by class number, in no order.
    std::vector<std::vector<Component*>> byClass_;
    std::vector<std::unique_ptr<Scene>> scenes_;
};

// The same in short, for the running program: `Find<LoginInfo>()`.
template <class T>
Handle<T> Find() {
    return SceneManager::Current().Find<T>();
}
template <class T>
std::vector<Handle<T>> FindAll() {
    return SceneManager::Current().FindAll<T>();
}

} // namespace platform
