#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"
#include "platform/ui/ControlState.h"
#include "platform/ui/Focus.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/PointerEvents.h"
#include "platform/ui/Sprite.h"

#include <string>
#include <vector>

namespace platform {

// How a control shows its state.
enum class Transition {
    None,
    // The target graphic takes the tint of the state.
    ColorTint,
    // The image of the target graphic changes.
    SpriteSwap,
    // The animator on the object gets the trigger "Normal", "Highlighted", "Pressed" or "Disabled".
    Animation,
    // Everything in the control takes the look that the theme has for the state.
    Look
};
std::span<const zub::EnumName> NamesOf(Transition);

struct ColorBlock {
    Color Normal = White;
    Color Highlighted{0.96f, 0.96f, 0.96f, 1};
    Color Pressed{0.78f, 0.78f, 0.78f, 1};
    Color Disabled{0.78f, 0.78f, 0.78f, 0.5f};
    float Multiplier = 1;
    float FadeDuration = 0.1f;

    Color For(ControlState state) const;
};

struct SpriteState {
    SpritePtr Highlighted;
    SpritePtr Pressed;
    SpritePtr Disabled;
};

// The base of all controls: something that the pointer can use and that can have the focus.
class Selectable : public Component, public PressHandler, public HoverHandler, public SelectHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Its own flag, and whether all groups around it agree and nothing is locked.
    bool IsInteractable() const;
    // Without it the control is seen to be disabled. For a moment take a lock.
    void SetInteractable(bool interactable);
    ControlLock Lock() const { return lockable_.Lock(); }

    platform::Transition Transition = platform::Transition::Look;
    // The object's own graphic when it is not given.
    Handle<Graphic> TargetGraphic;
    ColorBlock Colors;
    SpriteState Sprites;
    // Names for UserInterface::PlaySound; empty for silence.
    std::string ClickSound = "button";
    std::string HoverSound;
    // Has the focus when its screen appears, so that the player can go on by keys.
    bool TakesFocus = false;
    // The main button of a form: Enter presses it from any text field.
    bool TakesEnter = false;
    // Escape presses it: the way back from a screen or out of a box (FocusScope.h).
    bool TakesEscape = false;

    ControlState State() const { return state_; }
    // Whether it has the focus.
    bool IsSelected() const;
    void Select();
    // The control below it; missing when there is none.
    Handle<Selectable> FindBelow() const { return Focus::Next(*this, FocusWay::Down); }

    void OnPointerDown(PointerRecord& record) override;
    void OnPointerUp(PointerRecord& record) override;
    void OnPointerCancelled(PointerRecord& record) override;
    void OnPointerEnter(PointerRecord& record) override;
    void OnPointerExit(PointerRecord& record) override;
    void OnSelect() override;
    void OnDeselect() override;

protected:
    // Called whenever the state changes, to show it.
    virtual void DoStateTransition(ControlState state, bool instant);
    // Looks again what state it has.
    void RefreshState(bool instant = false);
    void PlaySound(const std::string& sound) const;

    void OnEnabled() override;
    void OnStart() override;
    void OnDisabled() override;
    void OnFrame() override;
    bool NeedsBox() const override { return true; }

private:
    bool HasInteractableFlag() const { return isInteractable_; }
    ControlState FindState() const;
    void ShowSprite(ControlState state);
    static const zub::Member members_[];

    bool isInteractable_ = true;
    Lockable lockable_;
    bool isPressed_ = false;
    bool isHovered_ = false;
    ControlState state_ = ControlState::Normal;
    // What the target image showed before its sprite was first swapped.
    SpritePtr normalSprite_;
};

} // namespace platform
