#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/anim/ZubAnimHelper.h"
#include "uikit/cards/InputModeManager.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace quelt {

class ZubBaseScroller;
class ZubInputMode;
class ZubScrollerTransition;

// The root of a card table: knows its zones by name ("Hand", "Player.InPlay"), what cards play on their way
// from zone to zone, and the stack of input modes.
//
// Every change of the input mode waits for its turn in the animation queue: the player can act when all that
// happened before has been seen.
class ZubCardSystem : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Everything below the object when left empty.
    std::vector<platform::Handle<ZubBaseScroller>> scrollers;
    ZubAnimHelper animController;
    // Those on the direct children when left empty.
    std::vector<platform::Handle<ZubScrollerTransition>> transitions;

    // Missing, with an error in the log, when there is no zone of this name.
    platform::Handle<ZubBaseScroller> GetScroller(const std::string& name) const;
    // Lets a zone answer to a name, also to that of another one.
    void SetScroller(const std::string& name, platform::Handle<ZubBaseScroller> scroller);

    // The cards of all zones in `scrollers`, in order.
    std::vector<platform::Handle<platform::Object>> AllGameObjects() const;
    void EachCard(const std::function<void(platform::Handle<platform::Object>)>& action) const;
    void DestroyCards();

    void PushInputMode(platform::Handle<ZubInputMode> mode);
    void PushInputMode(InputModeFunction fn, std::string name);
    void PopInputMode();
    // The same unless the mode is on top already, or no longer, when the turn comes.
    void EnterInputMode(platform::Handle<ZubInputMode> mode);
    void LeaveInputMode(platform::Handle<ZubInputMode> mode);
    // Activates the mode again, for cards that have come or moved; or puts another one in its place.
    void RefreshInputMode();
    void RefreshInputMode(InputModeFunction fn);
    // Leaves only this mode.
    void SetInputMode(platform::Handle<ZubInputMode> mode);
    void SetInputMode(InputModeFunction fn, std::string name);

    InputModeManager& InputManager() { return mInputModeManager; }
    static InputModeFunction inputModeBridge(platform::Handle<ZubCardSystem> cardSystem,
                                             platform::Handle<ZubInputMode> mode);

protected:
    void OnWake() override;

private:
    void Queue(std::function<void(InputModeManager&)> step);

    std::map<std::string, platform::Handle<ZubBaseScroller>> mScrollerLookup;
    InputModeManager mInputModeManager;
};

} // namespace quelt
