#pragma once

#include "foundation/Members.h"

#include <string_view>

namespace platform {

class Component;
class Object;

// Gives an object one attribute, in the words that scene files and markup pages share: one of its own (name,
// active, tag, layer, position, rotation, scale, place, anchormin, anchormax, pivot, sizedelta,
// anchoredposition), or one of its components. When several components have it, all get it. Throws a
// FormatError when the value has the wrong form, and a KeyNotFoundError when there is no such attribute.
//
// "place" sets a rectangle at once: "20,40,300,42" is its distance from the parent's left and upper edge, its
// width and its height. "LowerRight,20,40,300,42" counts from the right and the lower edge, and stays there
// when the parent grows. The other ties are UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter,
// MiddleRight, LowerLeft and LowerCenter.
void SetAttribute(Object& object, std::string_view name, std::string_view value);

// An object with this attribute is a rectangle.
bool IsForBox(std::string_view attribute);

// The member that an attribute of this name feeds, in any letter case; null when there is none. Tables from
// `last` on are left out.
const zub::Member* FindAttribute(const zub::Bindable& target, std::string_view name,
                                 const zub::MemberTable* last = nullptr);
// Sets a member of a component from its text, references included.
void GiveMember(Component& component, const zub::Member& member, std::string_view value);

// While it lives, references "#Name" are searched for from this object.
class ReferringScope {
public:
    explicit ReferringScope(const Object& object);
    ~ReferringScope();
    ReferringScope(const ReferringScope&) = delete;
    ReferringScope& operator=(const ReferringScope&) = delete;

private:
    const Object* outer_;
};

} // namespace platform
