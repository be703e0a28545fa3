/*
 * Raises the action of a key in the frame in which it goes down; holding the key doesn't repeat
 * it. Frames without a new key end before the list is searched.
 */
#include "shell/input/ZubKeyMap.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Input.h"

#include <algorithm>

using zub::Field;

namespace quelt {

namespace {

const zub::Member itemMembers[] = {Field<&KeyMapItem::key>("key"), Field<&KeyMapItem::action>("action")};
const zub::Member mapMembers[] = {Field<&ZubKeyMap::inputKeyItems>("inputKeyItems")};

} // namespace

const zub::MemberTable KeyMapItem::Members{"KeyMapItem", nullptr, itemMembers};
const zub::MemberTable ZubKeyMap::Members{"ZubKeyMap", &Component::Members, mapMembers};

void ZubKeyMap::OnFrame() {
    const platform::Input& keys = platform::Input::KeysFor(Owner());
    if (!keys.AnyKeyWentDown()) return;
    // The first match in list order wins. If two listed keys go down together, only the earlier
    // entry acts, and a second entry for the same key is not reached.
    const auto item =
        std::ranges::find_if(inputKeyItems, [&](const KeyMapItem& one) { return keys.WentDown(one.key); });
    if (item == inputKeyItems.end()) return;
    zub::ZubLogger::Log("FireAction for key '{0}'", platform::KeyName(item->key));
    item->action.Raise();
}

} // namespace quelt
