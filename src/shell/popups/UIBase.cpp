#include "shell/popups/UIBase.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&UIBase::canvasGroup>("canvasGroup"),
    Field<&UIBase::OnPpEnable>("OnPpEnable"),
    Field<&UIBase::OnPpDisable>("OnPpDisable"),
};

} // namespace

const zub::MemberTable UIBase::Members{"UIBase", &Component::Members, members};

UIBase::UIBase() : Logger(zub::ZubLogger::GetLog("UI")) {}

platform::CanvasGroup& UIBase::Group() {
    if (!canvasGroup) canvasGroup = Owner().GetOrAdd<platform::CanvasGroup>();
    return *canvasGroup;
}

} // namespace quelt
