/*
 * Gives cards their pointer handlers while the mode is in force. Apply and ActivateFor find the
 * input state of a card, and both end in Assign, which picks the matching ZubInputAssignment and
 * lets it set the handlers. Activate and Deactivate switch the mode's objects and tell listeners,
 * and HandleKeys turns key presses into events. Pushing and popping go through the queue of the
 * ZubCardSystem.
 */
#include "uikit/cards/ZubInputMode.h"

#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Input.h"
#include "uikit/cards/GameObjectActiver.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputAssignment.h"
#include "uikit/cards/ZubInputStateEvaluator.h"
#include "uikit/input/FlexEventTrigger.h"

#include <algorithm>

using platform::Handle;
using platform::Object;
using platform::Operation;
using zub::Field;

namespace quelt {

namespace {

const zub::Member keyMembers[] = {
    Field<&ZubInputModeKeyHandler::key>("key"),
    Field<&ZubInputModeKeyHandler::OnKeyPress>("OnKeyPress"),
    Field<&ZubInputModeKeyHandler::ControlKey>("ControlKey"),
};
const zub::Member members[] = {
    Field<&ZubInputMode::assignments>("assignments"),
    Field<&ZubInputMode::defaultAssignment>("defaultAssignment"),
    Field<&ZubInputMode::evaluator>("evaluator"),
    Field<&ZubInputMode::activer>("activer"),
    Field<&ZubInputMode::OnActivated>("OnActivated"),
    Field<&ZubInputMode::OnDeactivated>("OnDeactivated"),
    Field<&ZubInputMode::keyHandlers>("keyHandlers"),
    Operation<&ZubInputMode::Activate>("Activate"),
    Operation<&ZubInputMode::Deactivate>("Deactivate"),
    Operation<&ZubInputMode::HandleKeys>("HandleKeys"),
    Operation<&ZubInputMode::PushInputMode>("PushInputMode"),
    Operation<&ZubInputMode::PopInputMode>("PopInputMode"),
};

} // namespace

// Has no base table, unlike the mode, which builds on that of Component.
const zub::MemberTable ZubInputModeKeyHandler::Members{"ZubInputModeKeyHandler", nullptr, keyMembers};
const zub::MemberTable ZubInputMode::Members{"ZubInputMode", &Component::Members, members};

void ZubInputMode::OnWake() {
    if (!activer) activer = Owner().Get<GameObjectActiver>();
    if (assignments.empty()) assignments = Owner().OnChildren<ZubInputAssignment>();
}

void ZubInputMode::Activate() {
    // Set before the event is raised, so that listeners already see the new state; Deactivate
    // keeps the same order.
    isActive_ = true;
    if (activer) activer->SetListActive(true);
    OnActivated.Raise();
}

void ZubInputMode::Deactivate() {
    isActive_ = false;
    if (activer) activer->SetListActive(false);
    OnDeactivated.Raise();
}

std::string ZubInputMode::EvaluateState(Handle<Object> card) {
    // Without an evaluator the state comes from ZoneName.
    return evaluator ? evaluator->EvaluateState(card) : ZubInputStateEvaluator::ZoneName(card);
}

// Like Activate followed by Apply on the cards, but with the caller's function in place of the
// evaluator.
void ZubInputMode::ActivateFor(ZubCardSystem& cardSystem,
                               const std::function<std::string(Handle<Object>)>& evaluate) {
    Activate();
    for (const Handle<Object>& card : cardSystem.AllGameObjects())
        if (card) Assign(card, evaluate(card));
}

void ZubInputMode::Apply(Handle<Object> o) {
    if (!o) throw zub::ArgumentNullError("o");
    Assign(o, EvaluateState(o));
}

void ZubInputMode::Assign(Handle<Object> card, const std::string& state) {
    auto found = std::find_if(assignments.begin(), assignments.end(), [&state](const auto& assignment) {
        return assignment && assignment->InputState == state;
    });
    // The first assignment with this state wins, and missing entries are skipped. With assignments
    // for "Hand" and "Deck", a card in state "Discard" gets defaultAssignment. If that is missing
    // too, the triggers are cleared, or the card would keep the handlers of the mode before.
    if (Handle<ZubInputAssignment> assignment = found != assignments.end() ? *found : defaultAssignment) {
        // Must be set before Assign, which takes the card from there.
        assignment->target = card;
        assignment->Assign();
    } else if (Handle<FlexEventTrigger> trigger = card->Get<FlexEventTrigger>()) {
        trigger->triggers.clear();
    }
}

bool ZubInputMode::IsControl(bool controlkey) {
    // A handler that does not ask for Control also fires while Control is held.
    return !controlkey || platform::Input::Current().IsControlHeld();
}

void ZubInputMode::HandleKeys() {
    const platform::Input& keys = platform::Input::KeysFor(Owner());
    for (const ZubInputModeKeyHandler& handler : keyHandlers) {
        if (!keys.WentDown(handler.key) || !IsControl(handler.ControlKey)) continue;
        handler.OnKeyPress.Raise();
        // One press serves one handler at most. For the same key, a handler with ControlKey
        // therefore has to stand before one without, or it is never reached.
        return;
    }
}

void ZubInputMode::PushInputMode() {
    // Calling this again while the mode is on top has no effect, since EnterInputMode tests for
    // that at its turn.
    platform::Find<ZubCardSystem>()->EnterInputMode(this);
}

void ZubInputMode::PopInputMode() {
    platform::Find<ZubCardSystem>()->LeaveInputMode(this);
}

} // namespace quelt
