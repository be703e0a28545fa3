/*
 * Lets an animation handle attributes of different types through one form, a Vector4. Of finds an
 * attribute by name and returns a pair of functions that read and write it as four numbers; Parse
 * turns written values into the same form. The toNumbers and fromNumbers overloads do the
 * conversion, and the types they cover limit what can be animated. Both functions hold a handle,
 * so once the target is gone reading gives a default Vector4 and writing does nothing.
 */
#include "platform/world/AnimatedValue.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/scene/Attributes.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/core/scene/ThemeValues.h"

#include <cmath>
#include <fmt/format.h>

namespace platform {

namespace {

// How values of each type become four numbers.
Vector4 toNumbers(float value) {
    return {value};
}
Vector4 toNumbers(int value) {
    return {float(value)};
}
Vector4 toNumbers(bool value) {
    return {value ? 1.f : 0.f};
}
Vector4 toNumbers(Vector2 value) {
    return {value.x, value.y};
}
Vector4 toNumbers(Vector3 value) {
    return {value.x, value.y, value.z};
}
Vector4 toNumbers(Vector4 value) {
    return value;
}
Vector4 toNumbers(Color value) {
    return {value.r, value.g, value.b, value.a};
}

void fromNumbers(float& value, Vector4 n) {
    value = n.x;
}
void fromNumbers(int& value, Vector4 n) {
    // Rounds to the nearest whole number, halves away from zero: 2.5 becomes 3. Cutting off the
    // fraction would hold a value animated from 0 to 1 at 0 until the very end.
    value = int(std::lround(n.x));
}
void fromNumbers(bool& value, Vector4 n) {
    // A switch flips halfway through an animation: 0.49 is still false, 0.5 is true.
    value = n.x >= 0.5f;
}
void fromNumbers(Vector2& value, Vector4 n) {
    value = {n.x, n.y};
}
void fromNumbers(Vector3& value, Vector4 n) {
    value = {n.x, n.y, n.z};
}
void fromNumbers(Vector4& value, Vector4 n) {
    value = n;
}
void fromNumbers(Color& value, Vector4 n) {
    value = {n.x, n.y, n.z, n.w};
}

// Of an object's own attributes.
template <auto Get, auto Set>
AnimatedValue own(Object& object) {
    Handle<Object> handle(object);
    return {[=] { return handle ? toNumbers(Get(*handle)) : Vector4(); },
            [=](Vector4 numbers) {
                if (!handle) return;
                // The type comes from what Get returns, so a new attribute needs both conversions
                // for that type and a Set that accepts it.
                std::remove_cvref_t<decltype(Get(*handle))> value;
                fromNumbers(value, numbers);
                Set(*handle, value);
            }};
}

struct OwnAttribute {
    std::string_view Name;
    AnimatedValue (*Make)(Object&);
};

using O = Object;

// Of searches this table before the components, so these names hide component attributes that are
// called the same.
const OwnAttribute ownAttributes[] = {
    {"position", own<[](O& o) { return o.Place().LocalPosition(); },
                     [](O& o, Vector3 v) { o.Place().SetLocalPosition(v); }>},
    {"rotation",
     own<[](O& o) { return o.Place().LocalEuler(); }, [](O& o, Vector3 v) { o.Place().SetLocalEuler(v); }>},
    {"scale",
     own<[](O& o) { return o.Place().LocalScale(); }, [](O& o, Vector3 v) { o.Place().SetLocalScale(v); }>},
    {"active", own<[](O& o) { return o.IsActiveSelf(); }, [](O& o, bool v) { o.SetActive(v); }>},
    {"anchoredposition", own<[](O& o) { return o.Box().AnchoredPosition(); },
                             [](O& o, Vector2 v) { o.Box().SetAnchoredPosition(v); }>},
    {"sizedelta",
     own<[](O& o) { return o.Box().SizeDelta(); }, [](O& o, Vector2 v) { o.Box().SetSizeDelta(v); }>},
};

// The member is captured by reference and must outlive the returned value, while the component is
// held through a handle and may go earlier.
template <class Value>
AnimatedValue ofMember(Component& component, const zub::Member& member) {
    Handle<Component> handle(component);
    return {[=, &member] {
                return handle ? toNumbers(*static_cast<const Value*>(member.Address(*handle))) : Vector4();
            },
            [=, &member](Vector4 numbers) {
                if (!handle) return;
                auto* value = static_cast<Value*>(member.Address(*handle));
                fromNumbers(*value, numbers);
                // The field already holds the new value at this point. A member with a Set
                // function gets a pointer to that same field, so Set cannot learn the old value
                // from it.
                if (member.Set) member.Set(*handle, value);
            }};
}

struct NumberType {
    const zub::ValueType* Type;
    AnimatedValue (*Make)(Component&, const zub::Member&);
};

// Pairs a type's description with the ofMember made for it. Of compares descriptions by address,
// so a match guarantees that the cast in ofMember fits the field.
template <class Value>
NumberType numberType() {
    return {&zub::TypeOf<Value>(), ofMember<Value>};
}

} // namespace

AnimatedValue AnimatedValue::Of(Object& object, std::string_view attribute) {
    for (const OwnAttribute& known : ownAttributes)
        if (zub::EqualsIgnoreCase(known.Name, attribute)) return known.Make(object);

    static const NumberType types[] = {numberType<float>(),   numberType<int>(),     numberType<bool>(),
                                       numberType<Vector2>(), numberType<Vector3>(), numberType<Vector4>(),
                                       numberType<Color>()};
    // The first component that has the attribute decides. If its type is not in the list, the
    // search ends with an error even if a later component has a suitable attribute of that name.
    for (const Handle<Component>& component : object.Components()) {
        const zub::Member* member = FindAttribute(*component, attribute);
        if (!member) continue;
        for (const NumberType& type : types)
            if (member->Type == type.Type) return type.Make(*component, *member);
        throw zub::FormatError(fmt::format("'{}' of '{}' cannot be animated", attribute, object.Path()));
    }
    throw zub::KeyNotFoundError(
        fmt::format("Nothing in '{}' has an attribute '{}'", object.Path(), attribute));
}

Vector4 AnimatedValue::Parse(std::string_view text) {
    // Resolved first, so that the checks below see the theme's value and not the text that refers
    // to it.
    std::string value = ThemeValues::Resolve(text);
    if (value.starts_with('#')) return toNumbers(Color::Parse(value));
    if (zub::EqualsIgnoreCase(value, "true")) return {1};
    if (zub::EqualsIgnoreCase(value, "false")) return {};
    auto parts = zub::Split(value, ',');
    if (parts.size() > 4) throw zub::FormatError(fmt::format("'{}' should be up to four numbers", text));
    // Numbers left out keep these defaults: "0.5" gives 0.5, 0, 0, 1 and "1,2" gives 1, 2, 0, 1.
    // The fourth is 1 so that a color written with three numbers is opaque.
    float numbers[4] = {0, 0, 0, 1};
    for (std::size_t i = 0; i < parts.size(); i++) numbers[i] = zub::ParseFloat(parts[i]);
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

} // namespace platform
