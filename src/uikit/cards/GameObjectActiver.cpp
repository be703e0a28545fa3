/*
 * Switches objects and components together, and lets a current condition decide which further
 * objects take part. SetListActive sets the plain lists first and then calls ActivateCondition
 * with the stored condition, which goes through the conditional items in order. The condition is
 * remembered, so a later switch or Toggle uses it again.
 */
#include "uikit/cards/GameObjectActiver.h"

#include "platform/core/scene/Object.h"

#include <algorithm>

using platform::Handle;
using platform::Object;
using platform::Operation;
using zub::Field;

namespace quelt {

namespace {

const zub::Member itemMembers[] = {
    Field<&ConditionalActiverItem::condition>("condition"),
    Field<&ConditionalActiverItem::isTrue>("isTrue"),
    Field<&ConditionalActiverItem::stopOnActivate>("stopOnActivate"),
    Field<&ConditionalActiverItem::objects>("objects"),
};
const zub::Member members[] = {
    Field<&GameObjectActiver::list>("list"),
    Field<&GameObjectActiver::behaviours>("behaviours"),
    Field<&GameObjectActiver::DeactivateOnWake>("DeactivateOnWake"),
    Field<&GameObjectActiver::condition>("condition"),
    Field<&GameObjectActiver::conditionalItems>("conditionalItems"),
    Operation<&GameObjectActiver::SetListActive>("SetListActive"),
    Operation<&GameObjectActiver::Toggle>("Toggle"),
};

bool isAnyActive(const std::vector<Handle<Object>>& objects) {
    return std::any_of(objects.begin(), objects.end(),
                       [](const Handle<Object>& object) { return object && object->IsActiveSelf(); });
}

} // namespace

const zub::MemberTable ConditionalActiverItem::Members{"ConditionalActiverItem", nullptr, itemMembers};
const zub::MemberTable GameObjectActiver::Members{"GameObjectActiver", &Component::Members, members};

// With condition "A" and isTrue false, a current "B" gives true and "A" gives false. No current
// condition equals no text, so it too gives true for such an item, and false for one with isTrue
// set.
bool ConditionalActiverItem::ConditionResult(const std::optional<std::string>& current) const {
    return (current == condition) == isTrue;
}

void GameObjectActiver::OnStart() {
    if (!DeactivateOnWake) return;
    SetListActive(false);
    // The call before has already hidden everything; this one also clears the stored condition.
    // Until a new one is given, switching on shows only those conditional items whose isTrue is
    // false.
    ActivateCondition({}, false);
}

void GameObjectActiver::SetListActive(bool on) {
    for (const Handle<Object>& object : list)
        if (object) object->SetActive(on);
    for (const Handle<Component>& behaviour : behaviours)
        if (behaviour) behaviour->SetEnabled(on);
    ActivateCondition(condition, on);
}

// The order of the items matters when they share an object, because the last one to set it wins.
// An item with stopOnActivate that shows its last object keeps later items from hiding it again.
// When switching off, no item stops the loop, as its last object has just been hidden.
void GameObjectActiver::ActivateCondition(std::optional<std::string> current, bool on) {
    condition = std::move(current);
    for (const ConditionalActiverItem& item : conditionalItems) {
        for (const Handle<Object>& object : item.objects)
            if (object) object->SetActive(on && item.ConditionResult(condition));
        // An item without objects, or with an empty handle at the end, never stops the loop.
        bool isShown = !item.objects.empty() && item.objects.back() && item.objects.back()->IsActive();
        if (item.stopOnActivate && isShown) return;
    }
}

// One active object is enough, so Toggle switches a partly shown set off. The components in
// behaviours are not asked.
bool GameObjectActiver::IsListActive() const {
    return isAnyActive(list) ||
           std::any_of(conditionalItems.begin(), conditionalItems.end(),
                       [](const ConditionalActiverItem& item) { return isAnyActive(item.objects); });
}

} // namespace quelt
