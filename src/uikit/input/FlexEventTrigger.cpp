#include "uikit/input/FlexEventTrigger.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&FlexEventTrigger::triggers>("triggers"),
    Field<&FlexEventTrigger::eventsEnabled>("eventsEnabled"),
};

} // namespace

const zub::MemberTable FlexEventTrigger::Members{"FlexEventTrigger", &Component::Members, members};

} // namespace quelt
