/*
 * Makes the label components' handles and operations known by name. Both handles are marked as
 * required, since SetText and SetValue use them without a check. SetValue reaches the label by way
 * of TextSetter.
 */
#include "shell/widgets/TextSetter.h"

#include "platform/core/scene/Object.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member setterMembers[] = {Required(Field<&TextSetter::textMesh>("textMesh")),
                                     Operation<&TextSetter::SetText>("SetText")};
const zub::Member effectMembers[] = {Required(Field<&TextEffect::damageText>("damageText")),
                                     Operation<&TextEffect::SetValue>("SetValue")};

} // namespace

const zub::MemberTable TextSetter::Members{"TextSetter", &Component::Members, setterMembers};
const zub::MemberTable TextEffect::Members{"TextEffect", &Component::Members, effectMembers};

} // namespace quelt
