/*
 * Reads an integer setting when the component starts and switches its two targets accordingly.
 */
#include "client/PrefEnabler.h"

#include "foundation/Settings.h"
#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&PrefEnabler::pref>("pref"),
    Field<&PrefEnabler::enableIfPrefSet>("enableIfPrefSet"),
    Field<&PrefEnabler::target>("target"),
    Field<&PrefEnabler::targetBehavior>("targetBehavior"),
};

} // namespace

const zub::MemberTable PrefEnabler::Members{"PrefEnabler", &Component::Members, members};

void PrefEnabler::OnStart() {
    bool isSet = zub::Settings::Plain().GetInt(pref) != 0;
    // With enableIfPrefSet false the sense is turned round: a stored 0 gives false == false, so
    // the targets go on, and a stored 1 turns them off.
    bool isOn = isSet == enableIfPrefSet;
    if (target) target->SetActive(isOn);
    if (targetBehavior) targetBehavior->SetEnabled(isOn);
}

} // namespace quelt
