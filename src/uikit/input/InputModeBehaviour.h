/*
 * Joins a stack of input modes to an animation controller: the manager turns each change into an
 * animation, which is queued at once.
 */
#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/input/InputModeManagerV2.h"

namespace quelt {

// The input modes of a scene: changes go straight into its animation queue.
class InputModeBehaviour : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubAnimController> AnimController;
    // Whoever changes modes through this must queue the returned animation, or the change does not
    // happen.
    InputModeManagerV2& InputModeManager() { return manager_; }

    void Push(InputModePtr newtop) { AnimController->Add(manager_.Push(std::move(newtop))); }
    void Pop() { AnimController->Add(manager_.Pop()); }
    void ReplaceTop(InputModePtr newtop) { AnimController->Add(manager_.ReplaceTop(std::move(newtop))); }
    void Reset(InputModePtr newtop) { AnimController->Add(manager_.Reset(std::move(newtop))); }

private:
    // Goes with the component; changes still waiting in the queue then do nothing.
    InputModeManagerV2 manager_;
};

} // namespace quelt
