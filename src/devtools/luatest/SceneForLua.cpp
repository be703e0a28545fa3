#include "devtools/luatest/SceneForLua.h"

#include "platform/core/scene/Attributes.h"
#include "platform/core/scene/Object.h"

#include <cctype>

namespace platform {

namespace {

// Operations have capital names; what else is only set, such as the text of a button, has small ones.
bool isOperation(const zub::Member& member) {
    return member.Set && !member.Copy && std::isupper(static_cast<unsigned char>(member.Name[0]));
}

LuaValue callOf(Handle<Component> component, const zub::Member& operation) {
    return ToLua([component, &operation](const LuaRest<LuaValue>& arguments) {
        // After a ":" the component comes first.
        const bool hasSelf = !arguments.empty() && arguments[0].TryGet<LuaObject>();
        const std::size_t value = hasSelf ? 1 : 0;
        GiveMember(*component, operation, value < arguments.size() ? arguments[value].Text() : "");
    });
}

const LuaClass<zub::Bindable>& bindable() {
    return LuaTypeOf(static_cast<const zub::Bindable*>(nullptr));
}

Handle<Component>& componentOf(void* object) {
    return *static_cast<Handle<Component>*>(object);
}

bool readMember(const std::shared_ptr<void>& object, std::string_view name, LuaValue& value) {
    const Handle<Component>& component = componentOf(object.get());
    const zub::Member* member = component->GetMembers().Find(name);
    if (!member) return false;
    zub::Bindable& fields = *component;
    if (isOperation(*member))
        value = callOf(component, *member);
    else if (member->Type->Name == "record") // as text: it would be gone with its component
        value = ToLua(member->Type->Print(member->Address(fields)));
    else
        return bindable().ReadOther({std::shared_ptr<void>(), &fields}, name, value);
    return true;
}

bool writeMember(void* object, std::string_view name, const LuaValue& value) {
    zub::Bindable& fields = *componentOf(object);
    return bindable().WriteOther(&fields, name, value);
}

} // namespace

const LuaClass<Handle<Object>>& LuaTypeOf(const Handle<Object>*) {
    using Self = const Handle<Object>&;
    static const LuaClass<Handle<Object>> type{
        "object",
        {
            LuaProperty("Name", [](Self self) { return self->Name(); }),
            LuaProperty("IsActive", [](Self self) { return self->IsActive(); }),
            LuaMethod("Child", [](Self self, const std::string& path) { return self->Child(path); }),
        }};
    return type;
}

const LuaClass<Handle<Component>>& LuaTypeOf(const Handle<Component>*) {
    static const LuaClass<Handle<Component>> type = [] {
        LuaClass<Handle<Component>> shown{"component",
                                          {LuaProperty("Owner", [](const Handle<Component>& self) {
                                              return Handle<Object>(self->Owner());
                                          })}};
        shown.ReadOther = &readMember;
        shown.WriteOther = &writeMember;
        return shown;
    }();
    return type;
}

const LuaClass<ComponentClass>& LuaTypeOf(const ComponentClass*) {
    static const LuaClass<ComponentClass> type{"type", {LuaProperty("Name", &ComponentClass::Name)}};
    return type;
}

} // namespace platform
