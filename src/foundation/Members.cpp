#include "foundation/Members.h"

#include "foundation/Text.h"

namespace zub {

const Member* MemberTable::Find(std::string_view name) const {
    for (const MemberTable* table = this; table; table = table->Base)
        for (const Member& member : table->Members)
            if (EqualsIgnoreCase(member.Name, name)) return &member;
    return nullptr;
}

} // namespace zub
