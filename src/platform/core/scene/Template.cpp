/*
 * Copies trees of objects and hands out the templates that such copies are made from. CopyTree
 * builds objects and components through CopyObjects, noting each original and its copy in a
 * CopyScope, and then copies the members. Meanwhile CounterpartOf lets references within the tree
 * be turned to the copies. Copy and CopyAt finish by entering the new root into the world.
 */
#include "platform/core/scene/Template.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Copying.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/SceneManager.h"

namespace platform {

namespace detail {

namespace {

// One pointer for the whole program, so copying has to stay on one thread.
CopyScope* currentScope = nullptr;

} // namespace

// Scopes nest like a stack: each remembers the one before it and puts it back at its end, so they
// must end in reverse order.
CopyScope::CopyScope() : outer_(currentScope) {
    currentScope = this;
}

CopyScope::~CopyScope() {
    currentScope = outer_;
}

// Asks the innermost scope only. Null tells CopyValue to keep the reference to the original, as
// for objects outside of the tree.
HandleTarget* CounterpartOf(HandleId original) {
    if (!currentScope) return nullptr;
    auto found = currentScope->counterparts_.find(original);
    return found == currentScope->counterparts_.end() ? nullptr : found->second;
}

} // namespace detail

// The whole tree is made first, so that members can refer to any part of it, and enters the world last.
Handle<Object> SceneManager::CopyTree(const Object& source, Handle<Object> parentHandle) {
    Object* parent = Object::ParentIn(parentHandle);
    detail::CopyScope scope;
    std::vector<std::pair<const Component*, Component*>> components;
    Scene& scene = parent ? parent->GetScene() : ActiveScene();
    Object* copy = CopyObjects(source, scene, scope, components);
    // Only the root gets the ending; the children keep their names.
    copy->name_ += "(Clone)";
    copy->Attach(parent);
    copy->ResetActive();
    // Each pair holds the source first and the copy second, while CopyMembers takes the copy
    // first. The scope must still be alive here.
    for (const auto& pair : components) Guarded([&] { zub::CopyMembers(*pair.second, *pair.first); });
    return copy;
}

// Calls itself for each child and returns a copy without a parent, which the caller then links.
// Members of components are not copied yet, only noted in the list.
Object* SceneManager::CopyObjects(const Object& source, Scene& scene, detail::CopyScope& scope,
                                  std::vector<std::pair<const Component*, Component*>>& components) {
    auto* copy = new Object(source.name_, scene);
    scope.Add(source, *copy);
    copy->tag_ = source.tag_;
    copy->layer_ = source.layer_;
    copy->isActiveSelf_ = source.isActiveSelf_;
    copy->place_.CopyNumbers(source.place_);
    if (source.box_) copy->Box().CopyNumbers(*source.box_);
    for (const auto& component : source.components_) {
        Component* added = copy->AddComponent(component->maker_);
        added->given_ = component->given_;
        scope.Add(*component, *added);
        components.emplace_back(component.get(), added);
    }
    for (Object* child : source.children_) {
        Object* added = CopyObjects(*child, scene, scope, components);
        added->parent_ = copy;
        // Taken before push_back, so the first child gets 0 and each index equals its place in
        // children_.
        added->siblingIndex_ = static_cast<int>(copy->children_.size());
        copy->children_.push_back(added);
    }
    return copy;
}

Handle<Object> Copy(Handle<Object> source, Handle<Object> parent) {
    SceneManager& scenes = SceneManager::Current();
    Handle<Object> copy = scenes.CopyTree(*source, parent);
    scenes.Enter({copy.Get()});
    return copy;
}

// The placement is set before Enter, so that whatever wakes there already finds the copy at its
// position and rotation.
Handle<Object> CopyAt(Handle<Object> source, Vector3 position, Quaternion rotation, Handle<Object> parent) {
    SceneManager& scenes = SceneManager::Current();
    Handle<Object> copy = scenes.CopyTree(*source, parent);
    copy->Place().SetPosition(position);
    copy->Place().SetRotation(rotation);
    scenes.Enter({copy.Get()});
    return copy;
}

Handle<Object> Template::Load(std::string_view path) {
    return SceneManager::Current().LoadTemplate(path);
}

Handle<Object> Template::Need(std::string_view path) {
    if (Handle<Object> found = Load(path)) return found;
    zub::ZubLogger::LogError("There is no template '" + std::string(path) + "'");
    return SceneManager::Current().PlaceholderTemplate(path);
}

} // namespace platform
