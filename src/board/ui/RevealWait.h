#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"
#include "uikit/anim/ZubAnimHelper.h"

#include <vector>

namespace platform {
class Selectable;
}

namespace quelt {

class ZubBaseScroller;

// Holds the board until the player has seen what is shown: he presses OK, or the time is over. Meanwhile the
// cards of one zone can still be moved.
class RevealWait : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // With what is said about the cards; only there during a wait.
    platform::Handle<platform::Object> okButton;
    platform::Handle<ZubBaseScroller> scroller;
    // Cannot be used during a wait.
    std::vector<platform::Handle<platform::Selectable>> disableButtons;
    // In seconds as the player feels them.
    double duration = 15;
    ZubAnimHelper animHelper;

    AnimPtr CreateAnim();
    // For the OK button.
    void EndWait();

protected:
    void OnWake() override;

private:
    zub::Routine WaitRoutine();
    void SetButtonsInteractable(bool isInteractable);
    void DropPrivateQueue();

    // The queue of the zone during the current wait.
    platform::Handle<ZubAnimController> animController;
};

} // namespace quelt
