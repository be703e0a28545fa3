#pragma once

#include "board/input/BoardInput.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class AIDebugInput;

class ZubInputMode;

// The input modes of a board, by what they are for.
class InputModesManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Nothing can be done: while a move is carried out, and while the opponent acts.
    platform::Handle<ZubInputMode> nullInputMode, nullInputOppMode;
    platform::Handle<IStandardInput> standardInputMode;
    platform::Handle<IDeclareAttakersInput> declareAttakersInput;
    platform::Handle<IDeclareBlockersInput> declareBlockersInput;
    platform::Handle<ISelectTargetForEffectInput> selectTargetForEffectInput;
    // For cards that are dropped on the discard pile.
    platform::Handle<ISelectTargetForEffectInput> selectTargetForDiscardInput;
    platform::Handle<IAssignDamageInput> assignDamageInput, assignDamageEventInput;
    // While a list of effects is open.
    platform::Handle<ZubInputMode> choiceEffectInput;
    // Cards can be looked at.
    platform::Handle<ZubInputMode> viewInputMode;
    platform::Handle<ZubInputMode> winInputMode;
    // For developers; may be missing.
    platform::Handle<AIDebugInput> aiDebugInputMode;

protected:
    // Keys belong to the present mode, also after a click on a button.
    void OnFrame() override;
};

} // namespace quelt
