/*
 * Searches components by class, casting each candidate with CastTo. Get looks at one object, in
 * the order its components were added; the wider searches do the same along the parents or
 * children. Finding nothing gives an empty handle or list, except in Need, which throws, and
 * GetOrAdd, which adds one.
 */
#pragma once

// The bodies of the searches by class: included by Object.h.

#include "platform/core/scene/ClassTable.h"
#include "platform/core/scene/Object.h"

namespace platform {

template <class T>
Handle<T> Object::Get() const {
    for (const auto& component : components_)
        if (T* found = detail::CastTo<T>(*component)) return found;
    return {};
}

template <class T>
std::vector<Handle<T>> Object::GetAll() const {
    std::vector<Handle<T>> found;
    for (const auto& component : components_)
        if (T* one = detail::CastTo<T>(*component)) found.push_back(one);
    return found;
}

template <class T>
T& Object::Need() const {
    Handle<T> found = Get<T>();
    if (!found) detail::ThrowNoComponent(*this, typeid(T));
    return *found;
}

template <class T>
Handle<T> Object::GetOrAdd() {
    Handle<T> found = Get<T>();
    return found ? found : Add<T>();
}

template <class T>
Handle<T> Object::InParents(Search search) const {
    for (const Object* object = this; object; object = object->parent_) {
        // Skips only this object: an inactive one can still have an active ancestor.
        if (search == Search::Active && !object->isActive_) continue;
        if (Handle<T> found = object->Get<T>()) return found;
    }
    return {};
}

template <class T>
Handle<T> Object::InChildren(Search search) const {
    // Ends the whole branch, since nothing below an inactive object is active.
    if (search == Search::Active && !isActive_) return {};
    if (Handle<T> found = Get<T>()) return found;
    for (const Object* child : children_)
        if (Handle<T> found = child->InChildren<T>(search)) return found;
    return {};
}

template <class T>
std::vector<Handle<T>> Object::AllInChildren(Search search) const {
    std::vector<Handle<T>> found;
    Collect(found, search);
    return found;
}

template <class T>
void Object::Collect(std::vector<Handle<T>>& found, Search search) const {
    // One list is passed down the recursion, so an object's own components come before those of
    // its children.
    if (search == Search::Active && !isActive_) return;
    for (const auto& component : components_)
        if (T* one = detail::CastTo<T>(*component)) found.push_back(one);
    for (const Object* child : children_) child->Collect(found, search);
}

template <class T>
std::vector<Handle<T>> Object::OnChildren() const {
    std::vector<Handle<T>> found;
    // Activity is not checked here, so inactive children count too.
    for (const Object* child : children_)
        if (Handle<T> one = child->Get<T>()) found.push_back(one);
    return found;
}

} // namespace platform
