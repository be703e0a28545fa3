#pragma once

#include "platform/core/scene/Event.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Scene.h"

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

namespace detail {
class CopyScope;
}
class TextResources;

// Loads and unloads scenes, knows every object in them, and finds objects and components in all of them.
//
// A scene is the text resource "scenes/<name>", told in SceneFile.h, or one that code builds (`Define`).
class SceneManager {
public:
    using Builder = std::function<void(Scene&)>;

    SceneManager();
    ~SceneManager();

    // The one of the running FrameLoop.
    static SceneManager& Current();

    // Replaces all loaded scenes by this one. The change comes between two frames; an unknown scene is an
    // error in the log then, and what was loaded stays.
    std::shared_ptr<SceneChange> Load(std::string name);
    // Loads it beside the others. Two copies of one scene may be loaded together.
    std::shared_ptr<SceneChange> LoadBeside(std::string name);
    std::shared_ptr<SceneChange> Unload(Handle<Scene> scene);
    // A scene that code builds: the builder fills it with objects, which wake when it returns.
    void Define(std::string name, Builder builder);

    // Where scene files, templates, shared assets and the theme are read from; the game's own at first.
    const TextResources& Texts() const { return *texts_; }
    void SetTexts(const TextResources& texts) { texts_ = &texts; }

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

private:
    friend class Object;
    friend class Component;
    friend class Template;
    friend class FrameLoop;

    // The end of everything.
    void DropAll();
    void ApplyChanges();
    void StartComponents();
    void StepComponents();
    void SendQuit();
    void SendResumed();
    // Frees what was destroyed; no code of theirs may be running.
    void FreeDestroyed();

    struct Request {
        // Empty for an unload.
        std::string Name;
        bool IsAlone = false;
        Handle<Scene> Leaving;
        std::shared_ptr<SceneChange> Change;
    };

    std::shared_ptr<SceneChange> Ask(Request request);
    void Apply(const Request& request);
    // The scene's objects, all asleep. Throws when the scene is unknown or broken.
    std::unique_ptr<Scene> Build(const Request& request);
    Handle<Object> LoadTemplate(std::string_view path);
    Handle<Object> PlaceholderTemplate(std::string_view path);
    // Runs the work, which makes objects, with this scene as the one that new objects go to.
    void MakeIn(Scene& scene, const std::function<void()>& work);
    void Drop(Scene& scene);
    void DropObjects(Scene& scene);

    // Objects that have just got their place: wakes them and all below them, unless that place is asleep.
    void Enter(const std::vector<Object*>& roots);
    void Wake(const std::vector<Handle<Component>>& components);
    // Children before their parents.
    void QueueStarts(Object& root);
    void QueueStart(Component& component);

    Handle<Object> CopyTree(const Object& source, Handle<Object> parent);
    Object* CopyObjects(const Object& source, Scene& scene, detail::CopyScope& scope,
                        std::vector<std::pair<const Component*, Component*>>& components);
    friend Handle<Object> Copy(Handle<Object>, Handle<Object>);
    friend Handle<Object> CopyAt(Handle<Object>, Vector3, Quaternion, Handle<Object>);

    // Parents before their children.
    template <class Visit>
    static void Walk(Object& root, const Visit& visit);
    void Destroy(Object& root);
    void Remove(Component& component);
    void Leave(const std::vector<Component*>& components);
    void Register(Component& component);
    void Unregister(Component& component);

    static bool IsActive(const Component& component);
    // In the order in which things are found.
    static bool IsBefore(const Component& a, const Component& b);
    static bool IsBefore(const Object& a, const Object& b);
    template <class Matches>
    std::vector<Handle<Object>> FindObjects(const Matches& matches, std::size_t limit) const;
    template <class T, class Visit>
    void EachActive(Visit visit) const;

    // The components of each C++ class, by class number, in no order.
    std::vector<std::vector<Component*>> byClass_;
    std::vector<std::unique_ptr<Scene>> scenes_;
    Scene survivors_{"Survivors"};
    Scene templates_{"Templates"};
    Handle<Scene> active_;
    int lastSceneNumber_ = 0;
    std::map<std::string, Builder, std::less<>> builders_;
    const TextResources* texts_;
    // By path; missing ones are not asked for again.
    std::map<std::string, Handle<Object>, std::less<>> loadedTemplates_;
    std::vector<Request> requests_;

    std::vector<Handle<Component>> starting_;
    std::vector<Handle<Component>> stepping_;

    // Destroyed things whose code may still be running.
    std::vector<std::unique_ptr<Object>> deadObjects_;
    std::vector<std::unique_ptr<Component>> deadComponents_;
    std::vector<std::unique_ptr<Scene>> deadScenes_;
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

template <class T, class Visit>
void SceneManager::EachActive(Visit visit) const {
    for (const std::vector<Component*>& components : byClass_) {
        // All of one class, so one answer holds for all.
        if (components.empty() || !detail::CastTo<T>(*components.front())) continue;
        for (Component* component : components)
            if (IsActive(*component)) visit(component);
    }
}

template <class T>
Handle<T> SceneManager::Find() const {
    Component* first = nullptr;
    EachActive<T>([&](Component* component) {
        if (!first || IsBefore(*component, *first)) first = component;
    });
    return first ? detail::CastTo<T>(*first) : nullptr;
}

template <class T>
std::vector<Handle<T>> SceneManager::FindAll() const {
    std::vector<Component*> components;
    EachActive<T>([&](Component* component) { components.push_back(component); });
    std::stable_sort(components.begin(), components.end(),
                     [](const Component* a, const Component* b) { return IsBefore(*a, *b); });
    std::vector<Handle<T>> found;
    for (Component* component : components) found.push_back(detail::CastTo<T>(*component));
    return found;
}

} // namespace platform
