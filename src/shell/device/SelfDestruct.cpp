/*
 * Lists selfdestruct_in under its name in a member table that extends the one of Component.
 */
#include "shell/device/SelfDestruct.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&SelfDestruct::selfdestruct_in>("selfdestruct_in")};

} // namespace

const zub::MemberTable SelfDestruct::Members{"SelfDestruct", &Component::Members, members};

} // namespace quelt
