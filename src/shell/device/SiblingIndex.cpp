/*
 * Lists index under its name in a member table that extends the one of Component.
 */
#include "shell/device/SiblingIndex.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&SiblingIndex::index>("index")};

} // namespace

const zub::MemberTable SiblingIndex::Members{"SiblingIndex", &Component::Members, members};

} // namespace quelt
