/*
 * Lists the members that the table names: the required animation controller, and Pop, the one
 * change that needs no mode.
 */
#include "uikit/input/InputModeBehaviour.h"

#include "platform/core/scene/Object.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&InputModeBehaviour::AnimController>("AnimController")),
    platform::Operation<&InputModeBehaviour::Pop>("Pop"),
};

} // namespace

const zub::MemberTable InputModeBehaviour::Members{"InputModeBehaviour", &Component::Members, members};

} // namespace quelt
