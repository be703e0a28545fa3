/*
 * Converts the values of scene files between text, JSON and C++, and runs the calls that those
 * files wire to events. A pair of parse and print overloads is wrapped by textType into one
 * zub::ValueType, which ValueTypeOf hands out by the type of its pointer. References get their
 * parse function from outside and can be read from text only. Wired calls are checked against
 * their target while the text is read, and looked up again by name at each Run, components first
 * and the object's own operations after them.
 */
#include "platform/core/scene/SceneValues.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/scene/Attributes.h"
#include "platform/core/scene/ClassTable.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/Object.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace platform {

namespace {

// The numbers of a text, at least as many as asked for; what comes behind them is left out.
template <std::size_t Count>
std::array<float, Count> numbersIn(std::string_view text) {
    std::vector<std::string_view> parts = zub::Split(text, ',');
    // More parts than needed pass: "1,2,3" read as two numbers gives 1 and 2, and the third part
    // is never parsed.
    if (parts.size() < Count)
        throw zub::FormatError(fmt::format("'{}' should be {} numbers with commas between", text, Count));
    std::array<float, Count> numbers{};
    for (std::size_t i = 0; i < Count; ++i) numbers[i] = zub::ParseFloat(parts[i]);
    return numbers;
}

// A type whose JSON form is its text form.
template <class Value, void (*Parse)(Value&, std::string_view), std::string (*Print)(const Value&)>
zub::ValueType textType(std::string_view name) {
    // The functions stand in the order read text, write text, read JSON, write JSON. The void
    // pointers must point to a Value, since the casts cannot check it.
    return {name, [](void* value, std::string_view text) { Parse(*static_cast<Value*>(value), text); },
            [](const void* value) { return Print(*static_cast<const Value*>(value)); },
            [](void* value, const nlohmann::ordered_json& json) {
                // JSON that is no string throws in get, before Parse sees it.
                Parse(*static_cast<Value*>(value), json.get<std::string>());
            },
            [](const void* value, nlohmann::ordered_json& json) {
                json = Print(*static_cast<const Value*>(value));
            }};
}

void parse(Vector2& value, std::string_view text) {
    auto [x, y] = numbersIn<2>(text);
    value = {x, y};
}
std::string print(const Vector2& value) {
    return fmt::format("{},{}", value.x, value.y);
}

void parse(Vector3& value, std::string_view text) {
    auto [x, y, z] = numbersIn<3>(text);
    value = {x, y, z};
}
std::string print(const Vector3& value) {
    return fmt::format("{},{},{}", value.x, value.y, value.z);
}

void parse(Vector4& value, std::string_view text) {
    auto [x, y, z, w] = numbersIn<4>(text);
    value = {x, y, z, w};
}
std::string print(const Vector4& value) {
    return fmt::format("{},{},{},{}", value.x, value.y, value.z, value.w);
}

void parse(Quaternion& value, std::string_view text) {
    Vector3 degrees;
    parse(degrees, text);
    value = Quaternion::FromEuler(degrees);
}
// The angles are worked out anew from the quaternion, so they can differ from those that were read
// and still mean the same rotation.
std::string print(const Quaternion& value) {
    return print(value.ToEuler());
}

void parse(Color& value, std::string_view text) {
    value = Color::Parse(text);
}
std::string print(const Color& value) {
    return value.ToHex();
}

// Splitting at "+" first leaves commas free for the colours: "0:1,0,0+1:#FFFFFF" gives two keys.
// Keys stay in the order of the text.
void parse(Gradient& value, std::string_view text) {
    value.Keys.clear();
    for (std::string_view key : zub::Split(text, '+')) {
        std::size_t colon = key.find(':');
        if (colon == key.npos) throw zub::FormatError(fmt::format("'{}' should be time:colour", key));
        value.Keys.push_back({zub::ParseFloat(key.substr(0, colon)), Color::Parse(key.substr(colon + 1))});
    }
}
std::string print(const Gradient& value) {
    std::vector<std::string> keys;
    for (const Gradient::Key& key : value.Keys)
        keys.push_back(fmt::format("{}:{}", key.Time, key.Color.ToHex()));
    return zub::Join(keys, "+");
}

// Keys without tangents are joined by straight lines.
void straighten(Curve& curve, const std::vector<bool>& hasTangents) {
    // Works on pairs of neighbours, so the first InTangent and the last OutTangent keep what they
    // were. "0:0+0.5:2+1:0" gives the slopes 4 and -4: the middle key comes in with 4 and leaves
    // with -4. Writing i + 1 on the left keeps an empty curve from wrapping around.
    for (std::size_t i = 0; i + 1 < curve.Keys.size(); ++i) {
        Curve::Key& from = curve.Keys[i];
        Curve::Key& to = curve.Keys[i + 1];
        // Keys at the same time, or running backwards, get slope 0 instead of a division by zero
        // or a reversed slope.
        float slope = to.Time > from.Time ? (to.Value - from.Value) / (to.Time - from.Time) : 0;
        if (!hasTangents[i]) from.OutTangent = slope;
        if (!hasTangents[i + 1]) to.InTangent = slope;
    }
}

// The two names must be the whole text, in any case, and give curves from (0, 0) to (1, 1).
// Otherwise the keys are read in full before straighten runs, since a slope needs the key that
// follows.
void parse(Curve& value, std::string_view text) {
    if (zub::EqualsIgnoreCase(text, "linear")) {
        value = Curve::Linear(0, 0, 1, 1);
        return;
    }
    if (zub::EqualsIgnoreCase(text, "easeinout")) {
        value = Curve::EaseInOut(0, 0, 1, 1);
        return;
    }
    value.Keys.clear();
    std::vector<bool> hasTangents;
    for (std::string_view key : zub::Split(text, '+')) {
        std::vector<std::string_view> parts = zub::Split(key, ':');
        if (parts.size() != 2 && parts.size() != 4)
            throw zub::FormatError(fmt::format("'{}' should be time:value or time:value:in:out", key));
        // Kept in step with value.Keys, because straighten uses one index for both.
        hasTangents.push_back(parts.size() == 4);
        value.Keys.push_back({zub::ParseFloat(parts[0]), zub::ParseFloat(parts[1]),
                              hasTangents.back() ? zub::ParseFloat(parts[2]) : 0,
                              hasTangents.back() ? zub::ParseFloat(parts[3]) : 0});
    }
    straighten(value, hasTangents);
}
// Writes all four numbers even for keys that came without tangents, so reading the text again
// takes the slopes as given and does not work them out.
std::string print(const Curve& value) {
    std::vector<std::string> keys;
    for (const Curve::Key& key : value.Keys)
        keys.push_back(fmt::format("{}:{}:{}:{}", key.Time, key.Value, key.InTangent, key.OutTangent));
    return zub::Join(keys, "+");
}

// In "#Popup.DoAction(ok)" the dot is at 6 and the bracket at 15, so the operation has 15 - 6 - 1
// = 8 characters and the argument 19 - 15 - 2 = 2.
WiredCall parseCall(std::string_view text) {
    std::size_t bracket = text.find('(');
    // Searching backwards from the bracket passes over dots in the argument, as in "#A.Set(1.5)",
    // and lets the object's name contain dots. Without a bracket the search starts at the end of
    // the text.
    std::size_t dot = text.rfind('.', bracket);
    if (dot == text.npos || (bracket != text.npos && text.back() != ')'))
        throw zub::FormatError(fmt::format("'{}' should be #Name.Operation or #Name.Operation(value)", text));
    WiredCall call;
    call.Target = detail::Referenced(zub::Trim(text.substr(0, dot)));
    call.Operation = zub::Trim(text.substr(dot + 1, bracket == text.npos ? text.npos : bracket - dot - 1));
    if (bracket != text.npos) call.Argument = text.substr(bracket + 1, text.size() - bracket - 2);
    // Needs Target and Operation filled. A misspelt operation thus fails while the file is read
    // and not when the event fires.
    call.Check();
    return call;
}

// Calls have ";" between them, but not within their values.
void parse(std::vector<WiredCall>& value, std::string_view text) {
    value.clear();
    while (!text.empty()) {
        std::size_t end = text.find(';');
        // A bracket before the ";" means that this ";" may belong to the value, so the search
        // starts again behind the closing bracket. In "#A.Say(x;y);#B.Close" the end moves from 8
        // to 11. With no closing bracket the rest of the text counts as one call.
        if (std::size_t bracket = text.find('('); bracket < end)
            end = text.find(';', text.find(')', bracket));
        if (std::string_view one = zub::Trim(text.substr(0, end)); !one.empty())
            value.push_back(parseCall(one));
        // Removes the call and its ";". For the last call end is npos, and npos + 1 would be 0 and
        // loop forever; the minimum removes all that is left instead.
        text.remove_prefix(std::min(end, text.size() - 1) + 1);
    }
}
// The brackets are written even without an argument; parseCall reads "()" back as an empty one.
std::string print(const std::vector<WiredCall>& value) {
    std::vector<std::string> calls;
    for (const WiredCall& call : value)
        calls.push_back(
            fmt::format("#{}.{}({})", call.Target ? call.Target->Name() : "", call.Operation, call.Argument));
    return zub::Join(calls, ";");
}

// Holds one instance for each Value, made at the first call; the name counts only then.
// WiredCall::Run compares types by address, so a second instance for the same type would not
// match.
template <class Value>
const zub::ValueType& typeNamed(std::string_view name) {
    static const zub::ValueType type = textType<Value, parse, print>(name);
    return type;
}

} // namespace

// The pointer only selects the overload and is never read, so callers can pass null.
const zub::ValueType& ValueTypeOf(Vector2*) {
    return typeNamed<Vector2>("pair");
}
const zub::ValueType& ValueTypeOf(Vector3*) {
    return typeNamed<Vector3>("triple");
}
const zub::ValueType& ValueTypeOf(Vector4*) {
    return typeNamed<Vector4>("quad");
}
const zub::ValueType& ValueTypeOf(Quaternion*) {
    return typeNamed<Quaternion>("rotation");
}
const zub::ValueType& ValueTypeOf(Color*) {
    return typeNamed<Color>("color");
}
const zub::ValueType& ValueTypeOf(Gradient*) {
    return typeNamed<Gradient>("gradient");
}
const zub::ValueType& ValueTypeOf(Curve*) {
    return typeNamed<Curve>("curve");
}
const zub::ValueType& ValueTypeOf(std::vector<WiredCall>*) {
    return typeNamed<std::vector<WiredCall>>("event");
}

namespace detail {

// Stands for operations without a value: empty text passes, other text throws, and JSON is ignored
// in both directions.
const zub::ValueType& NothingType() {
    static const zub::ValueType type{
        "nothing",
        [](void*, std::string_view text) {
            if (!text.empty()) throw zub::FormatError("The operation takes no value: " + std::string(text));
        },
        [](const void*) { return std::string(); }, [](void*, const nlohmann::ordered_json&) {},
        [](const void*, nlohmann::ordered_json&) {}};
    return type;
}

// Printing gives a fixed word and JSON gets null, so neither form can be read back into the
// reference.
zub::ValueType ReferenceType(void (*parse)(void*, std::string_view)) {
    return {"reference", parse, [](const void*) { return std::string("reference"); },
            [](void*, const nlohmann::ordered_json&) {
                throw zub::FormatError("References to objects are read from scene files only");
            },
            [](const void*, nlohmann::ordered_json& json) { json = nullptr; }};
}

void ThrowNoSuchPart(std::string_view text, const std::type_info& type) {
    throw zub::FormatError(fmt::format("{} has no {}", text, ClassText(type)));
}

// Follows the order of the components, so with several that fit, the first one wins.
void EachComponentOf(std::string_view text, const std::function<bool(HandleTarget&)>& accept) {
    for (const Handle<Component>& component : Referenced(text)->Components())
        if (accept(*component)) return;
}

// Blank parts are dropped: "#A, ,#B" gives two references and an empty text gives an empty list.
// The parts are views into the text, which must outlive them.
std::vector<std::string_view> SplitReferences(std::string_view text) {
    std::vector<std::string_view> parts;
    for (std::string_view part : zub::Split(text, ','))
        if (!zub::Trim(part).empty()) parts.push_back(zub::Trim(part));
    return parts;
}

} // namespace detail

namespace {

// What scene files can do with any object, whatever its components are.
struct ObjectOperation {
    std::string_view Name;
    void (*Run)(Object& object, std::string_view argument);
};

// Names match in any case. Only SetActive reads its argument; the others ignore whatever stands in
// the brackets.
constexpr ObjectOperation objectOperations[] = {
    {"SetActive", [](Object& object, std::string_view value) { object.SetActive(zub::ParseBool(value)); }},
    {"Show", [](Object& object, std::string_view) { object.SetActive(true); }},
    {"Hide", [](Object& object, std::string_view) { object.SetActive(false); }},
    {"Destroy", [](Object& object, std::string_view) { object.Destroy(); }},
};

const ObjectOperation* objectOperation(std::string_view name) {
    for (const ObjectOperation& operation : objectOperations)
        if (zub::EqualsIgnoreCase(operation.Name, name)) return &operation;
    return nullptr;
}

} // namespace

// A call without a target does nothing. The first component that has the member takes the call, so
// a component with a member named Show hides the object operation of that name.
void WiredCall::Run(const void* eventValue) const {
    if (!Target) return;
    // An argument written in the file goes before the event's value: "#Popup.DoAction(ok)" gets
    // "ok" whatever the event carries.
    bool passesValue = eventValue && EventType && Argument.empty();
    for (const Handle<Component>& component : Target->Components()) {
        const zub::Member* member = component->GetMembers().Find(Operation);
        if (!member) continue;
        // The value is handed over directly only when both types are the same object. Otherwise
        // the member gets the argument, which is empty if the event had a value to pass.
        if (passesValue && member->Type == EventType && member->Set)
            return member->Set(*component, eventValue);
        return GiveMember(*component, *member, Argument);
    }
    // Object operations take text, so the event's value is printed first: a bool event wired to
    // SetActive goes through Print and then ParseBool.
    if (const ObjectOperation* operation = objectOperation(Operation))
        return operation->Run(*Target, passesValue ? EventType->Print(eventValue) : Argument);
    throw zub::KeyNotFoundError(fmt::format("Object '{}' has no operation {}", Target->Path(), Operation));
}

// Searches the same places as Run but looks at the name only; an argument that does not fit shows
// up at Run. Target must be set.
void WiredCall::Check() const {
    for (const Handle<Component>& component : Target->Components())
        if (component->GetMembers().Find(Operation)) return;
    if (!objectOperation(Operation))
        throw zub::KeyNotFoundError(
            fmt::format("Object '{}' has no operation {}", Target->Path(), Operation));
}

} // namespace platform
