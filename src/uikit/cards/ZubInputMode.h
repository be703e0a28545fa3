#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/cards/ZubInputModeKeyHandler.h"

#include <functional>
#include <string>
#include <vector>

namespace quelt {

class GameObjectActiver;
class IZubInputStateEvaluator;
class ZubCardSystem;
class ZubInputAssignment;

// What the player can do at a time: gives every card the pointer handlers of its input state, and shows the
// objects that belong to the mode. A card system keeps the modes in a stack.
class ZubInputMode : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Those on the direct children when left empty.
    std::vector<platform::Handle<ZubInputAssignment>> assignments;
    // For cards whose input state has none; without it they ignore the pointer.
    platform::Handle<ZubInputAssignment> defaultAssignment;
    // Instead of the name of the card's zone.
    platform::Handle<IZubInputStateEvaluator> evaluator;
    // The one on the same object when left empty.
    platform::Handle<GameObjectActiver> activer;
    platform::Event<> OnActivated;
    platform::Event<> OnDeactivated;
    // For HandleKeys, in order of precedence.
    std::vector<ZubInputModeKeyHandler> keyHandlers;

    virtual void Dispose() { Deactivate(); }
    virtual void Activate();
    virtual void Deactivate();
    virtual std::string EvaluateState(platform::Handle<platform::Object> card);
    // Lets the first handler act whose key went down in this frame. For modes that ask for keys every frame.
    virtual void HandleKeys();
    bool IsActive() const { return isActive_; }

    // Activates the mode and assigns all cards by this rule.
    void ActivateFor(ZubCardSystem& cardSystem,
                     const std::function<std::string(platform::Handle<platform::Object>)>& evaluate);
    void Apply(platform::Handle<platform::Object> o);
    void Assign(platform::Handle<platform::Object> card, const std::string& state);

    // No key asked for, or it is held.
    static bool IsControl(bool controlkey);

    // On the scene's card system, for controls: whoever clicks twice while the queue is busy enters the mode
    // once, and leaves only this one.
    void PushInputMode();
    void PopInputMode();

protected:
    void OnWake() override;

private:
    bool isActive_ = false;
};

} // namespace quelt
