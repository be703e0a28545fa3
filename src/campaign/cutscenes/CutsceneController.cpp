#include "campaign/cutscenes/CutsceneController.h"

#include "platform/core/scene/Object.h"
#include "platform/world/Animator.h"

namespace quelt {

namespace {

constexpr const char* START_ANIM_TRIGGER = "StartAnim";
constexpr const char* FINISH_ANIM_TRIGGER = "FinishAnim";

} // namespace

const zub::MemberTable CutsceneController::Members{"CutsceneController", &Component::Members, {}};

void CutsceneController::OnWake() {
    animator = Owner().Get<platform::Animator>();
}

void CutsceneController::StartAnim() {
    if (animator) animator->SetTrigger(START_ANIM_TRIGGER);
}

void CutsceneController::ResetState() {
    if (animator) animator->SetTrigger(FINISH_ANIM_TRIGGER);
}

} // namespace quelt
