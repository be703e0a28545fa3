/*
 * Lists target in the member table without the Required mark, so it may stay unset.
 */
#include "shell/device/BehaviorEnabler.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&BehaviorEnabler::target>("target")};

} // namespace

const zub::MemberTable BehaviorEnabler::Members{"BehaviorEnabler", &Component::Members, members};

} // namespace quelt
