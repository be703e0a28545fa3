#include "board/input/damage/AssignDamageInput.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/cards/BoardLog.h"
#include "board/input/damage/AssignDamagePhasePopup.h"
#include "board/input/damage/CardAssignDamagePopup.h"
#include "board/input/damage/DamageMarks.h"
#include "board/ViewCard.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputMode.h"
#include "uikit/input/DragHandler.h"

#include <algorithm>

using platform::Operation;
using platform::Required;
using QueltServerCore::CardLocation;
using zub::Field;

namespace quelt {

namespace {

using Input = AssignDamageInput;

const zub::Member members[] = {
    Required(Field<&Input::assignDamagePhasePopup>("assignDamagePhasePopup")),
    Required(Field<&Input::cardAssignDamagePopup>("cardAssignDamagePopup")),
    Required(Field<&Input::dragAssignDamage>("dragAssignDamage")),
    Required(Field<&Input::marks>("marks")),
    Operation<&Input::SourceClick>("SourceClick"),
    Operation<&Input::TargetClick>("TargetClick"),
    Operation<&Input::DragAndDropAssignDamage>("DragAndDropAssignDamage"),
    Operation<&Input::ApplyDamage>("ApplyDamage"),
    Operation<&Input::Reset>("Reset"),
    Operation<&Input::Cancel>("Cancel"),
    Operation<&Input::Escape>("Escape"),
    Operation<&Input::CardAssignDamagePlus>("Plus"),
    Operation<&Input::CardAssignDamageMinus>("Minus"),
    Operation<&Input::Confirm>("Confirm"),
};

} // namespace

const zub::MemberTable Input::Members{"AssignDamageInput", &BoardInputMode::Members, members};
const zub::MemberTable AssignDamageEventInput::Members{"AssignDamageEventInput", &Input::Members, {}};

InputModeEnd Input::Initialize(ZubCardSystem&, EffectPtr effect, Apply onApply,
                               std::function<void()> onCancel) {
    EnableButtonsLater();
    Ui().SetInputStatus(true);
    state_ = std::make_unique<AssignDamageState>(*battleboard, effect);
    onApply_ = std::move(onApply);
    onCancel_ = std::move(onCancel);
    battleboard->Answers.Open(AnswerGate::Question::Prompt);
    assignDamagePhasePopup->Init(this, bool(onCancel_));
    cardAssignDamagePopup->Init(this);
    Introduce(*effect);
    Refresh();
    return [this, prompt = ++prompt_, mode = inputMode] {
        if (mode) mode->Dispose();
        if (prompt != prompt_) return;
        state_.reset();
        marks->Clear();
        assignDamagePhasePopup->HideInstantly();
        cardAssignDamagePopup->HideInstantly();
    };
}

void Input::Refresh() {
    Activate(*battleboard->cardSystem, [this](const Object& object) { return EvaluateState(object); });
    dragAssignDamage->dropZones.clear();
    for (const AssignDamageState::Target& target : state_->Targets())
        if (state_->IsOpen(target)) dragAssignDamage->dropZones.push_back(target.What);
    marks->Show(*state_);
    ShowPopups();
}

void Input::RefreshLater() {
    battleboard->Queue().Add([this, prompt = prompt_] {
        if (IsOpen() && prompt == prompt_) Refresh();
    });
}

std::string Input::EvaluateState(const Object& object) const {
    if (object == state_->selectedSource) return "SelectedSource";
    if (object == state_->selectedTarget) return "SelectedTarget";
    const AssignDamageState::Target* target = state_->FindTarget(object);
    if (target && !state_->IsOpen(*target)) return "NotSelectable";
    if (target) return state_->TargetDamage(object) > 0 ? "TargetHasDamage" : "Target";
    const ViewCard* view = KnownCard(object);
    if (!view) return NotViewable;
    if (state_->FindSource(object)) return "Source";
    const bool isHidden = !IsMine(*view->Card()) && view->Card()->Location == CardLocation::Hand;
    return isHidden ? NotViewable : "NotSelectable";
}

void Input::ShowPopups() {
    assignDamagePhasePopup->AllowApplyStatus(state_->IsComplete());
    assignDamagePhasePopup->ShowRest(state_->Left());
    if (state_->FindSource(state_->selectedSource) && state_->FindTarget(state_->selectedTarget)) {
        assignDamagePhasePopup->HideInstantly();
        cardAssignDamagePopup->ShowInstantly();
        cardAssignDamagePopup->UpdateData(*state_);
    } else {
        cardAssignDamagePopup->HideInstantly();
        assignDamagePhasePopup->ShowInstantly();
    }
}

// --- What the player does ---

void Input::SourceClick(Object source) {
    if (!IsOpen() || source == state_->selectedSource || !state_->FindSource(source)) return;
    state_->selectedSource = source;
    RefreshLater();
}

void Input::TargetClick(Object target) {
    if (!IsOpen() || !state_->FindTarget(target)) return;
    if (target == state_->selectedTarget) {
        state_->selectedTarget = nullptr;
    } else {
        state_->selectedTarget = target;
        if (state_->TargetDamage(target) == 0) {
            if (!state_->selectedSource) state_->selectedSource = state_->Sources().front().Card;
            state_->AssignAllAvailableDamageToTarget(target);
        }
    }
    RefreshLater();
}

void Input::DragAndDropAssignDamage(Object source) {
    const Object target = std::exchange(dragAssignDamage->activeDropZone, {});
    if (!IsOpen() || !target || !state_->FindSource(source)) return;
    state_->selectedSource = source;
    Drop(target);
    RefreshLater();
}

void Input::Drop(const Object& target) {
    state_->selectedTarget = target;
}

void Input::ApplyDamage() {
    zub::ZubLogger::Log("#inputs# [ApplyDamage]");
    if (!IsOpen() || !state_->IsComplete() || !Accepts(state_->Answer())) return;
    if (battleboard->Answers.Take()) onApply_(state_->Answer());
}

void Input::Reset() {
    zub::ZubLogger::Log("#inputs# [Reset]");
    if (!IsOpen()) return;
    state_->Reset();
    RefreshLater();
}

void Input::Cancel() {
    zub::ZubLogger::Log("#inputs# [Cancel]");
    if (!onCancel_) return BoardLog().LogWarning("[Cancel] there is nothing to cancel");
    if (!IsOpen() || !battleboard->Answers.Take()) return;
    onCancel_();
}

void Input::Escape() {
    onCancel_ ? Cancel() : Ui().Escape();
}

void Input::CardAssignDamagePlus() {
    if (!IsOpen() || state_->SelectedRest() <= 0) return;
    state_->Plus();
    RefreshLater();
}

void Input::CardAssignDamageMinus() {
    if (!IsOpen() || state_->SelectedDamage() <= 0) return;
    state_->Minus();
    RefreshLater();
}

void Input::CardAssignDamageDone() {
    if (!IsOpen()) return;
    state_->selectedTarget = nullptr;
    RefreshLater();
}

void Input::Confirm() {
    if (IsOpen() && state_->selectedTarget)
        CardAssignDamageDone();
    else
        ApplyDamage();
}

// --- Events ---

void AssignDamageEventInput::Introduce(const QueltServerCore::AssignDamageEffectInfo& effect) {
    assignDamagePhasePopup->SetTexts(effect.SourceName, effect.Description);
}

void AssignDamageEventInput::TargetClick(Object target) {
    if (!State().FindTarget(target) || State().FindTarget(target)->IsClosed) return;
    if (State().HasSeveralAmounts()) {
        State().PlaceAmount(target);
    } else {
        State().selectedTarget = target == State().selectedTarget ? Object() : target;
    }
    RefreshLater();
}

void AssignDamageEventInput::Drop(const Object& target) {
    if (State().HasSeveralAmounts()) {
        State().PlaceAmount(target);
    } else {
        // When all together can stand less than the damage, the rest goes to whoever is hit next.
        State().AssignDamageToTarget(target, State().selectedSource, !State().HasRoom());
    }
    State().selectedTarget = nullptr;
}

} // namespace quelt
