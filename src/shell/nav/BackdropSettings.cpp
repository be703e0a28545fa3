/*
 * Lists the component's one field for its member table, which builds on that of Component.
 */
#include "shell/nav/BackdropSettings.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&BackdropSettings::background>("background")};

} // namespace

const zub::MemberTable BackdropSettings::Members{"BackdropSettings", &Component::Members, members};

} // namespace quelt
