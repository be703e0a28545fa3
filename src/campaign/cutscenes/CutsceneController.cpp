#include "campaign/cutscenes/CutsceneController.h"

#include "platform/core/scene/Bindings.h"
#include "platform/world/Animator.h"

namespace quelt {

namespace {

constexpr const char* START_ANIM_TRIGGER = "StartAnim";
constexpr const char* FINISH_ANIM_TRIGGER = "FinishAnim";

const zub::Member members[] = {zub::Field<&CutsceneController::animator>("animator")};

} // namespace

const zub::MemberTable CutsceneController::Members{"CutsceneController", &Component::Members, members};

void CutsceneController::StartAnim() {
    if (animator) animator->SetTrigger(START_ANIM_TRIGGER);
}

void CutsceneController::ResetState() {
    if (animator) animator->SetTrigger(FINISH_ANIM_TRIGGER);
}

} // namespace quelt
