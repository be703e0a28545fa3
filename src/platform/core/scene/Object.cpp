/*
 * Keeps the tree of objects: children are held by plain pointer, components are owned, and roots
 * are listed by their scene. Detach, MoveToScene and Attach run in that order, because the list an
 * object stands in is found through parent_ and scene_, and siblingIndex_ must match its position
 * there. Activity is stored in every object and pushed down when a flag or parent changes.
 * Entering the world, waking, starting and destruction are handed to SceneManager.
 */
#include "platform/core/scene/Object.h"

#include "foundation/Errors.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/SceneManager.h"

#include <algorithm>

namespace platform {

Object::Object(std::string name, Scene& scene) : name_(std::move(name)), scene_(&scene), place_(*this) {}

Object::~Object() {
    // Takes the whole subtree along, but does not leave the siblings' list: a child deleted alone
    // must be detached first.
    for (Object* child : children_) delete child;
}

Object* Object::ParentIn(const Handle<Object>& handle) {
    // Compares ids because a handle tests false both when empty and when its object is gone;
    // dereferencing the latter throws.
    return handle.Id() == detail::HandleId() ? nullptr : &*handle;
}

Handle<Object> Object::Make(std::string name, Handle<Object> parentHandle) {
    Object* parent = ParentIn(parentHandle);
    SceneManager& scenes = SceneManager::Current();
    auto* object = new Object(std::move(name), parent ? parent->GetScene() : scenes.ActiveScene());
    object->Attach(parent);
    object->isActive_ = !parent || parent->isActive_;
    if (parent && parent->HasBox()) object->Box();
    scenes.Enter({object});
    return object;
}

std::string Object::Path() const {
    return parent_ ? parent_->Path() + "/" + name_ : name_;
}

const std::string& Object::Layer() const {
    static const std::string usual = "default";
    for (const Object* place = this; place; place = place->parent_)
        if (!place->layer_.empty()) return place->layer_;
    return usual;
}

void Object::SetActive(bool active) {
    if (isActiveSelf_ == active) return;
    isActiveSelf_ = active;
    UpdateActive();
}

void Object::UpdateActive() {
    // Flags are settled in the whole subtree before any component is told, so its code sees a
    // consistent tree. That code may destroy components or this object, hence the handles and the
    // IsAlive test.
    std::vector<Handle<Component>> affected;
    MarkActive(affected);
    for (const auto& component : affected)
        if (component) component->UpdateRunning();
    if (IsAlive() && isActive_) SceneManager::Current().QueueStarts(*this);
}

void Object::ResetActive() {
    isActive_ = isActiveSelf_ && (!parent_ || parent_->isActive_);
    for (Object* child : children_) child->ResetActive();
}

void Object::MarkActive(std::vector<Handle<Component>>& affected) {
    bool active = isActiveSelf_ && (!parent_ || parent_->isActive_);
    // An unchanged result cannot alter anything below, so the walk stops: a child whose own flag
    // is off stays off when its parent turns on, and its subtree is skipped.
    if (active == isActive_) return;
    isActive_ = active;
    for (const auto& component : components_) affected.push_back(component.get());
    for (Object* child : children_) child->MarkActive(affected);
}

RectTransform& Object::Box() {
    if (!box_) {
        // Read before the rectangle exists and written back afterwards, so that the object keeps
        // its local position.
        Vector3 position = place_.LocalPosition();
        box_.reset(new RectTransform(*this));
        place_.Changed();
        place_.SetLocalPosition(position);
    }
    return *box_;
}

std::vector<Object*>& Object::Siblings() const {
    return parent_ ? parent_->children_ : scene_->roots_;
}

void Object::Renumber(std::vector<Object*>& siblings) {
    for (std::size_t i = 0; i < siblings.size(); ++i) siblings[i]->siblingIndex_ = static_cast<int>(i);
}

void Object::Attach(Object* parent) {
    parent_ = parent;
    std::vector<Object*>& siblings = Siblings();
    siblingIndex_ = static_cast<int>(siblings.size());
    siblings.push_back(this);
}

void Object::Detach() {
    std::vector<Object*>& siblings = Siblings();
    // Relies on siblingIndex_ being the exact position. Removing index 1 of four moves the last
    // two from 2 and 3 to 1 and 2, which Renumber records.
    siblings.erase(siblings.begin() + siblingIndex_);
    Renumber(siblings);
    parent_ = nullptr;
}

void Object::MoveToScene(Scene& scene) {
    scene_ = &scene;
    for (Object* child : children_) child->MoveToScene(scene);
}

void Object::SetParent(Handle<Object> parentHandle, Keep keep) {
    Object* parent = ParentIn(parentHandle);
    if (parent == parent_ || isDying_) return;
    // The checks come before any change, so a throw leaves the tree as it was. IsInside does not
    // count the object itself, hence the separate test.
    if (parent && (parent == this || parent->IsInside(*this)))
        throw zub::InvalidOperationError("Object '" + Path() + "' cannot become part of itself");
    if (isInWorld_ && parent && !parent->isInWorld_)
        throw zub::InvalidOperationError("Object '" + Path() + "' cannot move into '" + parent->Path() +
                                         "', which is a template or has been destroyed");
    // World values must be read while the old parent still applies.
    Vector3 position = place_.Position();
    Quaternion rotation = place_.Rotation();
    Vector3 scale = place_.Scale();

    Scene& scene = parent ? parent->GetScene() : *scene_;
    Detach();
    if (&scene != scene_) MoveToScene(scene);
    Attach(parent);
    place_.Changed();

    if (keep == Keep::WorldPlace) {
        place_.SetPosition(position);
        place_.SetRotation(rotation);
        Vector3 outer = parent ? parent->place_.Scale() : Vector3(1, 1, 1);
        // Divides the new parent's scale out of the wanted one: 2 below a parent of 4 gives 0.5.
        // An axis where the parent has 0 keeps the world value.
        auto share = [](float own, float whole) { return whole == 0 ? own : own / whole; };
        place_.SetLocalScale({share(scale.x, outer.x), share(scale.y, outer.y), share(scale.z, outer.z)});
    }
    UpdateActive();
    if (!isInWorld_) SceneManager::Current().Enter({this});
}

Handle<Object> Object::Child(int index) const {
    if (index < 0 || index >= ChildCount())
        throw zub::OutOfRangeError("Object '" + Path() + "' has no child " + std::to_string(index));
    return children_[static_cast<std::size_t>(index)];
}

std::vector<Handle<Object>> Object::Children() const {
    return {children_.begin(), children_.end()};
}

Handle<Object> Object::Child(std::string_view path) const {
    std::string_view first = path.substr(0, path.find('/'));
    for (Object* child : children_) {
        // Siblings may share a name, so a failed search goes on: for "Hand/Card" a first Hand
        // without a Card is passed over for a second one that has it.
        if (child->name_ != first) continue;
        if (first.size() == path.size()) return child;
        if (Handle<Object> found = child->Child(path.substr(first.size() + 1))) return found;
    }
    return {};
}

bool Object::IsInside(const Object& ancestor) const {
    for (const Object* object = parent_; object; object = object->parent_)
        if (object == &ancestor) return true;
    return false;
}

void Object::SetSiblingIndex(int index) {
    if (isDying_) return;
    std::vector<Object*>& siblings = Siblings();
    siblings.erase(siblings.begin() + siblingIndex_);
    // Counted after the removal: in A, B, C, D, moving A to 2 gives B, C, A, D, and an index above
    // 3 becomes 3.
    index = std::clamp(index, 0, static_cast<int>(siblings.size()));
    siblings.insert(siblings.begin() + index, this);
    Renumber(siblings);
}

void Object::SurviveLoads() {
    if (isDying_) return;
    if (parent_)
        throw zub::InvalidOperationError("Object '" + Path() +
                                         "' has a parent: only roots can survive loads");
    Detach();
    MoveToScene(SceneManager::Current().survivors_);
    Attach(nullptr);
}

bool Object::IsTemplate() const {
    return scene_ == &SceneManager::Current().templates_;
}

Component* Object::AddComponent(ComponentMaker maker) {
    components_.push_back(maker());
    // Owner, maker, class number and rectangle are in place before Wake, whose code may use them
    // or add further components; this pointer outlasts a reallocation of the vector.
    Component* added = components_.back().get();
    added->owner_ = this;
    added->maker_ = maker;
    added->classNumber_ = detail::ClassNumberOf(typeid(*added));
    if (added->NeedsBox()) Box();
    if (isInWorld_) {
        SceneManager::Current().Wake({added});
        SceneManager::Current().QueueStart(*added);
    }
    return added;
}

std::vector<Handle<Component>> Object::Components() const {
    std::vector<Handle<Component>> all;
    for (const auto& component : components_) all.push_back(component.get());
    return all;
}

void Object::Destroy() {
    if (!isDying_) SceneManager::Current().Destroy(*this);
}

void Object::Destroy(double afterSeconds) {
    FrameLoop::Current().Calls().Schedule(this, nullptr, afterSeconds, 0, [this] { Destroy(); });
}

void Object::DestroyChildren() {
    // Walks a copy, since destroying a child changes children_; the test skips one that an earlier
    // step already took along.
    for (const Handle<Object>& child : Children())
        if (child) child->Destroy();
}

} // namespace platform
