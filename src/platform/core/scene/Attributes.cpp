/*
 * Turns a name and a text into a change on an object or one of its components. SetAttribute tries
 * the object's own words first, then the members of the components that are there, and at last
 * adds a component of the class that the factory finds for the name. GiveMember sets component
 * members and puts a ReferringScope around the reading, because Referenced starts its search at
 * the object in `referring`. That variable is shared by all scopes, so they must end in the
 * reverse order of their start.
 */
#include "platform/core/scene/Attributes.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/scene/ComponentFactory.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/core/scene/Template.h"

#include <algorithm>
#include <fmt/format.h>

namespace platform {

namespace {

// The object whose attributes are being read: references begin their search there.
const Object* referring = nullptr;

// Goes depth first, the object before its children. A fitting name whose rest leads nowhere does
// not end the search: for "A/B" an A without a B is passed over, and an A further down that has
// one is found.
const Object* findBelow(const Object& object, std::string_view name, std::string_view rest) {
    if (object.Name() == name) {
        if (rest.empty()) return &object;
        if (Handle<Object> inner = object.Child(rest)) return inner.Get();
    }
    for (const Handle<Object>& child : object.Children())
        if (const Object* found = findBelow(*child, name, rest)) return found;
    return nullptr;
}

// Searches the object's own subtree, then its parent's and so on upwards, so of several objects
// with one name the nearest branch wins. The other roots of the scene come last.
const Object* findNearest(const Object& from, std::string_view path) {
    std::string_view name = path.substr(0, path.find('/'));
    // "A/B/C" gives "A" and "B/C". For "A" alone the position after the name would lie past the
    // end, where substr throws; the cut makes the rest empty.
    std::string_view rest = path.substr(std::min(name.size() + 1, path.size()));
    for (const Object* place = &from; place; place = place->Parent().Get())
        if (const Object* found = findBelow(*place, name, rest)) return found;
    for (const Handle<Object>& root : from.GetScene().Roots())
        if (const Object* found = findBelow(*root, name, rest)) return found;
    return nullptr;
}

template <class Value>
Value parsed(std::string_view text) {
    Value value{};
    zub::TypeOf<Value>().Parse(&value, text);
    return value;
}

Vector3 parsedScale(std::string_view text) {
    // "2" becomes 2,2,2; a comma means that each axis is given.
    if (text.find(',') != text.npos) return parsed<Vector3>(text);
    float scale = zub::ParseFloat(text);
    return {scale, scale, scale};
}

// The share of the parent at which a corner, an edge or the middle lies. Distances from it count inwards;
// from the middle, to the right and down.
struct Tie {
    std::string_view Name;
    Vector2 Anchor;
};
constexpr Tie ties[] = {{"UpperLeft", {0, 1}},     {"UpperCenter", {0.5f, 1}},     {"UpperRight", {1, 1}},
                        {"MiddleLeft", {0, 0.5f}}, {"MiddleCenter", {0.5f, 0.5f}}, {"MiddleRight", {1, 0.5f}},
                        {"LowerLeft", {0, 0}},     {"LowerCenter", {0.5f, 0}},     {"LowerRight", {1, 0}}};

// "x,y,width,height" from the upper left corner, or with the name of another tie in front.
void placeBox(Object& object, std::string_view value) {
    Vector2 anchor{0, 1};
    for (const Tie& tie : ties) {
        // No tie's name is the beginning of another's, so the order of the table does not matter.
        if (!value.starts_with(tie.Name)) continue;
        anchor = tie.Anchor;
        value.remove_prefix(std::min(tie.Name.size() + 1, value.size()));
        break;
    }
    Vector4 numbers = parsed<Vector4>(value);
    RectTransform& box = object.Box();
    box.SetAnchorMin(anchor);
    box.SetAnchorMax(anchor);
    box.SetPivot(anchor);
    box.SetSizeDelta({numbers.z, numbers.w});
    // The vertical axis points up, so down from the top is negative: "20,40,300,42" gives 20,-40,
    // and with "LowerRight" in front -20,40.
    box.SetAnchoredPosition({anchor.x == 1 ? -numbers.x : numbers.x, anchor.y == 0 ? numbers.y : -numbers.y});
}

// The attributes that every object has.
struct ObjectWord {
    std::string_view Name;
    void (*Apply)(Object& object, std::string_view value);
    bool IsForBox = false;
};

// Names must fit here in exact letter case, unlike those of component members.
const ObjectWord objectWords[] = {
    {"name", [](Object& o, std::string_view value) { o.SetName(std::string(value)); }},
    {"active", [](Object& o, std::string_view value) { o.SetActive(zub::ParseBool(value)); }},
    {"tag", [](Object& o, std::string_view value) { o.SetTag(std::string(value)); }},
    {"layer", [](Object& o, std::string_view value) { o.SetLayer(std::string(value)); }},
    {"position",
     [](Object& o, std::string_view value) { o.Place().SetLocalPosition(parsed<Vector3>(value)); }},
    {"rotation",
     [](Object& o, std::string_view value) { o.Place().SetLocalRotation(parsed<Quaternion>(value)); }},
    {"scale", [](Object& o, std::string_view value) { o.Place().SetLocalScale(parsedScale(value)); }},
    {"place", &placeBox, true},
    {"sizedelta", [](Object& o, std::string_view value) { o.Box().SetSizeDelta(parsed<Vector2>(value)); },
     true},
    {"anchoredposition",
     [](Object& o, std::string_view value) { o.Box().SetAnchoredPosition(parsed<Vector2>(value)); }, true},
    {"anchormin", [](Object& o, std::string_view value) { o.Box().SetAnchorMin(parsed<Vector2>(value)); },
     true},
    {"anchormax", [](Object& o, std::string_view value) { o.Box().SetAnchorMax(parsed<Vector2>(value)); },
     true},
    {"pivot", [](Object& o, std::string_view value) { o.Box().SetPivot(parsed<Vector2>(value)); }, true},
};

const ObjectWord* objectWord(std::string_view name) {
    for (const ObjectWord& word : objectWords)
        if (word.Name == name) return &word;
    return nullptr;
}

} // namespace

ReferringScope::ReferringScope(const Object& object) : outer_(std::exchange(referring, &object)) {}

ReferringScope::~ReferringScope() {
    referring = outer_;
}

namespace detail {

Handle<Object> Referenced(std::string_view text) {
    if (!text.starts_with('#')) {
        if (Handle<Object> found = Template::Load(text)) return found;
        throw zub::FormatError(fmt::format("There is no template '{}'", text));
    }
    // Outside a ReferringScope there is no place to start, which ends in the same error as an
    // unknown name.
    const Object* found = referring ? findNearest(*referring, text.substr(1)) : nullptr;
    if (!found) throw zub::FormatError(fmt::format("There is no object '{}'", text));
    return const_cast<Object*>(found);
}

} // namespace detail

// The table of the class itself comes before those of its bases, so its member hides a base's of
// the same name.
const zub::Member* FindAttribute(const zub::Bindable& target, std::string_view name,
                                 const zub::MemberTable* last) {
    for (const zub::MemberTable* table = &target.GetMembers(); table && table != last; table = table->Base)
        for (const zub::Member& member : table->Members)
            if (zub::EqualsIgnoreCase(member.AttributeName(), name)) return &member;
    return nullptr;
}

void GiveMember(Component& component, const zub::Member& member, std::string_view value) {
    ReferringScope scope(component.Owner());
    zub::SetMember(component, member, value);
    // Noted only after the value was taken, so a member whose text failed still counts as missing.
    // MissingMembers compares addresses, so this must be the row in the table, not a copy.
    if (member.IsRequired) component.given_.push_back(&member);
}

bool IsForBox(std::string_view attribute) {
    const ObjectWord* word = objectWord(attribute);
    return word && word->IsForBox;
}

void SetAttribute(Object& object, std::string_view name, std::string_view value) {
    if (const ObjectWord* word = objectWord(name)) return word->Apply(object, value);
    bool isKnown = false;
    for (const Handle<Component>& component : object.Components()) {
        // Leaving out Component's own table keeps "enabled" from reaching every component of the
        // object at once.
        const zub::Member* member = FindAttribute(*component, name, &Component::Members);
        if (!member) continue;
        GiveMember(*component, *member, value);
        isKnown = true;
    }
    if (isKnown) return;
    const ComponentClass* missing = ComponentFactory::FindForAttribute(name);
    if (!missing)
        throw zub::KeyNotFoundError(
            fmt::format("Nothing in '{}' has an attribute '{}'", object.Path(), name));
    Component* added = object.AddComponent(missing->Make);
    // The class was chosen by this attribute, so a member must be found here.
    GiveMember(*added, *FindAttribute(*added, name), value);
}

} // namespace platform
