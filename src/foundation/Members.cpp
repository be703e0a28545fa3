#include "foundation/Members.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"

namespace zub {

const Member* MemberTable::Find(std::string_view name) const {
    for (const MemberTable* table = this; table; table = table->Base)
        for (const Member& member : table->Members)
            if (EqualsIgnoreCase(member.Name, name)) return &member;
    return nullptr;
}

void SetMember(Bindable& object, std::string_view name, std::string_view text) {
    const Member* member = object.GetMembers().Find(name);
    if (!member) throw KeyNotFoundError("There is no member " + std::string(name));
    SetMember(object, *member, text);
}

void SetMember(Bindable& object, const Member& member, std::string_view text) {
    void* value = member.Address(object);
    member.Type->Parse(value, text);
    if (member.Set) member.Set(object, value);
}

void CopyMembers(Bindable& to, const Bindable& from) {
    for (const MemberTable* table = &from.GetMembers(); table; table = table->Base)
        for (const Member& member : table->Members)
            if (member.Copy) member.Copy(to, from);
}

} // namespace zub
