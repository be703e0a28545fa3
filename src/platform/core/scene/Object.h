#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Handle.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/Transform.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Scene;
class SceneManager;

// What happens to an object's placement when it gets another parent.
enum class Keep {
    WorldPlace, // it stays where it is seen
    LocalPlace  // its numbers stay, so it moves along with the new parent
};

enum class Search {
    Active, // only what is active in the hierarchy
    All
};

// A thing in a scene: a name, a place, children, and components that give it looks and behaviour.
//
//     Handle<Object> row = Object::Make("Row", list);
//     row->Add<Text>()->SetText("Hello");
//     row->Place().SetLocalPosition({0, 40});
//     Handle<Button> ok = panel->InChildren<Button>();
//
// A reference or pointer to an object or component is good until the current call returns (or the current
// routine waits); to keep one longer, store a Handle.
class Object final : public HandleTarget {
public:
    // A new, empty object: the last child of the parent, else the last root of the active scene. Below a
    // rectangle it is a rectangle, too.
    static Handle<Object> Make(std::string name, Handle<Object> parent = {});
    ~Object() override;

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    const std::string& Tag() const { return tag_; }
    void SetTag(std::string tag) { tag_ = std::move(tag); }
    // Cameras choose by the name of its layer what they show: "popups". One without a name of its own lies on
    // that of its parent, and else on "default".
    const std::string& Layer() const;
    void SetLayer(std::string name) { layer_ = std::move(name); }
    // The names from the root down, for messages: "Board/Hand/Card".
    std::string Path() const;

    // Its own flag. An object takes part only if this is set for it and all its ancestors.
    bool IsActiveSelf() const { return isActiveSelf_; }
    bool IsActive() const { return isActive_; }
    void SetActive(bool active);

    Transform& Place() { return place_; }
    const Transform& Place() const { return place_; }
    // Its rectangle; an object without one gets it here.
    RectTransform& Box();
    bool HasBox() const { return box_ != nullptr; }

    Handle<Object> Parent() const { return parent_; }
    // Becomes the last child of the new parent, or with null a root of its scene.
    void SetParent(Handle<Object> parent, Keep keep = Keep::WorldPlace);
    int ChildCount() const { return static_cast<int>(children_.size()); }
    Handle<Object> Child(int index) const;
    // A list of its own, so that children may come and go while it is walked.
    std::vector<Handle<Object>> Children() const;
    // The direct child of this name, or with slashes one further down; missing when there is none.
    Handle<Object> Child(std::string_view path) const;
    bool IsInside(const Object& ancestor) const;
    // Later siblings are drawn on top. An index past the end means last.
    int SiblingIndex() const { return siblingIndex_; }
    void SetSiblingIndex(int index);

    Scene& GetScene() const { return *scene_; }
    // Stays when scenes are replaced. Only for objects without parent.
    void SurviveLoads();
    // Templates sleep: they and their components are never woken, found, stepped or drawn, only copied.
    bool IsTemplate() const;

    // Makes a component, which wakes inside this call when the object is awake.
    template <class T>
    Handle<T> Add() {
        return static_cast<T*>(AddComponent(&MakeComponent<T>));
    }
    Component* AddComponent(ComponentMaker maker);
    // All components, in the order in which they were added.
    std::vector<Handle<Component>> Components() const;

    // The first component that is a T, a class or an interface; missing when there is none. Disabled
    // components count.
    template <class T>
    Handle<T> Get() const;
    template <class T>
    std::vector<Handle<T>> GetAll() const;
    // As Get, but without one the object cannot do: throws a KeyNotFoundError that names object and class.
    template <class T>
    T& Need() const;
    // The one it has, else a new one.
    template <class T>
    Handle<T> GetOrAdd();
    // The nearest one on the object itself or an ancestor.
    template <class T>
    Handle<T> InParents(Search search = Search::Active) const;
    // On the object itself and everything below it, depth first.
    template <class T>
    Handle<T> InChildren(Search search = Search::Active) const;
    template <class T>
    std::vector<Handle<T>> AllInChildren(Search search = Search::Active) const;
    // The first one of each direct child, in order; children without one are skipped.
    template <class T>
    std::vector<Handle<T>> OnChildren() const;

    // Takes the object and everything below it out of the world, now or after that much game time. From then
    // on it is nobody's child, cannot be found, and its routines, timed calls and tweens end without
    // callbacks. Code of its own that is running goes on to its end.
    void Destroy();
    void Destroy(double afterSeconds);
    void DestroyChildren();

private:
    friend class SceneManager;
    friend class Transform;
    friend class RectTransform;
    friend class Component;

    Object(std::string name, Scene& scene);

    // An empty handle means no parent; one of a destroyed object is a mistake and throws.
    static Object* ParentIn(const Handle<Object>& handle);
    std::vector<Object*>& Siblings() const;
    static void Renumber(std::vector<Object*>& siblings);
    void Attach(Object* parent);
    void Detach();
    void MoveToScene(Scene& scene);
    void UpdateActive();
    // For an object that has not woken yet.
    void ResetActive();
    void MarkActive(std::vector<Handle<Component>>& affected);

    template <class T>
    void Collect(std::vector<Handle<T>>& found, Search search) const;

    std::string name_;
    std::string tag_;
    std::string layer_;
    bool isActiveSelf_ = true;
    bool isActive_ = true;
    // Its components have woken or are just waking. Never so for templates and what has been destroyed.
    bool isInWorld_ = false;
    bool isDying_ = false;
    Scene* scene_;
    Object* parent_ = nullptr;
    int siblingIndex_ = 0;
    std::vector<Object*> children_;
    std::vector<std::unique_ptr<Component>> components_;
    Transform place_;
    std::unique_ptr<RectTransform> box_;
};

} // namespace platform

#include "platform/core/scene/ObjectSearch.h"
