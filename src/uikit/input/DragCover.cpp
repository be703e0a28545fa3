/*
 * Has the cover put away when a drag starts on it, and then has the pointer press again.
 */
#include "uikit/input/DragCover.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Pointer.h"
#include "platform/ui/UserInterface.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&DragCover::OnOpen>("OnOpen")};

} // namespace

const zub::MemberTable DragCover::Members{"DragCover", &Component::Members, members};

void DragCover::OnBeginDrag(platform::PointerRecord&) {
    OnOpen.Raise();
    // Must follow OnOpen: while the cover still lies there, the new press would meet it again.
    platform::UserInterface::Current().Pointer().PressAnew();
}

} // namespace quelt
