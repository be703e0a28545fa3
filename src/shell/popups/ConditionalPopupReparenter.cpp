/*
 * Moves an object between parents that are listed with a condition each. Nothing records the
 * current choice: CurrentItem derives it from the target's actual parent, and Switch and
 * CurrentCondition build on that. A target whose parent is not listed has no current item, so
 * Switch leaves it where it is.
 */
#include "shell/popups/ConditionalPopupReparenter.h"

#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"

#include <algorithm>

using platform::Operation;
using zub::Field;

namespace quelt {

namespace {

using This = ConditionalPopupReparenter;

const zub::Member itemMembers[] = {
    Field<&ReparenterItem::condition>("condition"),
    Field<&ReparenterItem::rect>("rect"),
};
const zub::Member members[] = {
    Field<&This::target>("target"),
    Field<&This::items>("items"),
    Operation<static_cast<void (This::*)(std::string)>(&This::Reparent)>("Reparent"),
    Operation<&This::Switch>("Switch"),
};

} // namespace

const zub::MemberTable ReparenterItem::Members{"ReparenterItem", nullptr, itemMembers};
const zub::MemberTable This::Members{"ConditionalPopupReparenter", &Component::Members, members};

platform::Object& ConditionalPopupReparenter::Target() {
    // Falls back to the component's own object and keeps that as the target from then on.
    if (!target) target = Owner();
    return *target;
}

// Takes the first item whose condition matches, whatever the case of its letters; without a match
// the object stays in place.
void ConditionalPopupReparenter::Reparent(platform::Object& rect, std::string_view condition) const {
    const auto item = std::find_if(items.begin(), items.end(), [&](const ReparenterItem& one) {
        return zub::EqualsIgnoreCase(one.condition, condition);
    });
    if (item == items.end()) return;
    zub::ZubLogger::Log("Reparenting {0} to {1}", rect.Name(), condition);
    rect.SetParent(item->rect, platform::Keep::LocalPlace);
    // With the pivot of the new parent and a local position of zero, the old offset is gone.
    rect.Box().SetPivot(item->rect->Box().Pivot());
    rect.Place().SetLocalPosition({});
}

std::vector<ReparenterItem>::const_iterator ConditionalPopupReparenter::CurrentItem() {
    const auto parent = Target().Parent();
    // An item without a rect must not match a target without a parent.
    return std::find_if(items.cbegin(), items.cend(),
                        [&](const ReparenterItem& item) { return item.rect && item.rect == parent; });
}

void ConditionalPopupReparenter::Switch() {
    auto item = CurrentItem();
    if (item == items.cend()) return;
    // Goes round: after the last item comes the first.
    if (++item == items.cend()) item = items.cbegin();
    Reparent(item->condition);
}

std::string ConditionalPopupReparenter::CurrentCondition() {
    const auto item = CurrentItem();
    return item == items.cend() ? std::string() : item->condition;
}

} // namespace quelt
