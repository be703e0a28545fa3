/*
 * Lists RootCanvas under its name in a member table that extends the one of Component.
 */
#include "shell/nav/BackdropFader.h"

#include "platform/ui/CanvasGroup.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&BackdropFader::RootCanvas>("RootCanvas")};

} // namespace

const zub::MemberTable BackdropFader::Members{"BackdropFader", &Component::Members, members};

} // namespace quelt
