#pragma once

#include "platform/core/scene/Component.h"

#include <string>
#include <vector>

namespace quelt {

struct ReparenterItem : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string condition;
    platform::Handle<platform::Object> rect;
};

// Moves a popup between prepared places, each known by a condition such as "left" or "tutorial".
class ConditionalPopupReparenter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The component's own object when the scene names none.
    platform::Handle<platform::Object> target;
    std::vector<ReparenterItem> items;

    // Letter case does not count; an unknown condition changes nothing.
    void Reparent(platform::Object& rect, std::string_view condition) const;
    void Reparent(std::string condition) { Reparent(Target(), condition); }
    // On to the next place in the list.
    void Switch();
    // Empty when the target is in none of the places.
    std::string CurrentCondition();

private:
    platform::Object& Target();
    // The end of the list when it is in none.
    std::vector<ReparenterItem>::const_iterator CurrentItem();
};

} // namespace quelt
