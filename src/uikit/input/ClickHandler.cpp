/*
 * Turns pointer callbacks into events that carry an object. ClickHandler passes on the object that
 * the record names as pressed, while ClickHelper passes its own owner. The tables give the events
 * the names under which scenes wire them.
 */
#include "uikit/input/ClickHandler.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member clickMembers[] = {
    Field<&ClickHandler::LeftClick>("LeftClick"),     Field<&ClickHandler::RightClick>("RightClick"),
    Field<&ClickHandler::LeftDown>("LeftDown"),       Field<&ClickHandler::RightDown>("RightDown"),
    Field<&ClickHandler::LeftUp>("LeftUp"),           Field<&ClickHandler::RightUp>("RightUp"),
    Field<&ClickHandler::DoubleClick>("DoubleClick"),
};
const zub::Member pointerMembers[] = {
    Field<&PointerHandler::pointerEnter>("pointerEnter"),
    Field<&PointerHandler::pointerExit>("pointerExit"),
};
const zub::Member helperMembers[] = {Field<&ClickHelper::OnClick>("OnClick")};

} // namespace

const zub::MemberTable ClickHandler::Members{"ClickHandler", &Component::Members, clickMembers};
const zub::MemberTable PointerHandler::Members{"PointerHandler", &Component::Members, pointerMembers};
const zub::MemberTable ClickHelper::Members{"ClickHelper", &Component::Members, helperMembers};

// The log names the owner, but listeners get the pressed object from the record.
void ClickHandler::OnLeftClick(platform::PointerRecord& record) {
    zub::ZubLogger::Log("OnLeftClick() " + Owner().Name());
    LeftClick.Raise(record.Pressed);
}

// The record is ignored: listeners get the owner, whatever the pointer is over at the release.
void ClickHelper::OnPointerUp(platform::PointerRecord&) {
    OnClick.Raise(Owner());
}

} // namespace quelt
