/*
 * Works out which state a control is in and shows it. Pointer and focus handlers change a flag
 * where they need to, and the state is then derived afresh from the flags, the lock, the groups
 * around it and the focus. RefreshState passes it on to DoStateTransition only when it differs or
 * when an instant showing is asked for. OnFrame asks again while the control runs, which catches
 * changes that no handler reports.
 */
#include "platform/ui/Selectable.h"

#include "platform/core/scene/Event.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/UserInterface.h"

namespace platform {

namespace {

constexpr float HoverSeconds = 0.09f;
constexpr float PressSeconds = 0.06f;

// The numbers must follow the order of the enum Transition.
constexpr zub::EnumName transitionNames[] = {
    {"None", 0}, {"ColorTint", 1}, {"SpriteSwap", 2}, {"Animation", 3}, {"Look", 4}};

// The row of a value within one of the records.
template <auto Record, auto Field>
zub::Member partRow(std::string_view name) {
    using Value = std::remove_reference_t<decltype(std::declval<Selectable>().*Record.*Field)>;
    // Record and Field are template arguments, so the functions here need no captures and each row
    // gets its own pair.
    zub::Member member{name, &zub::TypeOf<Value>(), [](zub::Bindable& object) -> void* {
                           return &(static_cast<Selectable&>(object).*Record.*Field);
                       }};
    member.Copy = [](zub::Bindable& to, const zub::Bindable& from) {
        static_cast<Selectable&>(to).*Record.*Field = static_cast<const Selectable&>(from).*Record.*Field;
    };
    return member;
}

// Everything that belongs to this control and to no other one within it.
void showState(Object& object, ControlState state, float seconds, bool isRoot) {
    // A control nested in this one shows its own state, so the walk stops there. The root is let
    // through, as it is a Selectable itself.
    if (!isRoot && object.Get<Selectable>()) return;
    if (Handle<Graphic> graphic = object.Get<Graphic>()) graphic->ShowState(state, seconds);
    for (int i = 0; i < object.ChildCount(); ++i) showState(*object.Child(i), state, seconds, false);
}

} // namespace

std::span<const zub::EnumName> NamesOf(Transition) {
    return transitionNames;
}

const zub::Member Selectable::members_[] = {
    Property<&Selectable::HasInteractableFlag, &Selectable::SetInteractable>("interactable"),
    zub::Field<&Selectable::Transition>("transition"),
    zub::Field<&Selectable::TargetGraphic>("targetgraphic"),
    partRow<&Selectable::Colors, &ColorBlock::Normal>("color.normal"),
    partRow<&Selectable::Colors, &ColorBlock::Highlighted>("color.highlight"),
    partRow<&Selectable::Colors, &ColorBlock::Pressed>("color.pressed"),
    partRow<&Selectable::Colors, &ColorBlock::Disabled>("color.disabled"),
    partRow<&Selectable::Colors, &ColorBlock::Multiplier>("color.multiplier"),
    partRow<&Selectable::Colors, &ColorBlock::FadeDuration>("color.fade"),
    partRow<&Selectable::Sprites, &SpriteState::Highlighted>("sprite.highlight"),
    partRow<&Selectable::Sprites, &SpriteState::Pressed>("sprite.pressed"),
    partRow<&Selectable::Sprites, &SpriteState::Disabled>("sprite.disabled"),
    zub::Field<&Selectable::ClickSound>("sound"),
    zub::Field<&Selectable::HoverSound>("hoversound"),
    zub::Field<&Selectable::TakesFocus>("takesfocus"),
    zub::Field<&Selectable::TakesEnter>("takesenter"),
    zub::Field<&Selectable::TakesEscape>("takesescape")};
const zub::MemberTable Selectable::Members{"Selectable", &Component::Members, members_};

Color ColorBlock::For(ControlState state) const {
    // Indexed by the state's number, so the order must match ControlState; ShowSprite has a list
    // of the same kind.
    const Color colors[] = {Normal, Highlighted, Pressed, Disabled};
    return colors[int(state)];
}

bool Selectable::IsInteractable() const {
    return isInteractable_ && !lockable_.IsLocked() && CanvasGroup::Allows(Owner());
}

void Selectable::SetInteractable(bool interactable) {
    isInteractable_ = interactable;
    // Before it runs there is nothing to update: OnEnabled shows the state in any case.
    if (IsRunning()) RefreshState();
}

bool Selectable::IsSelected() const {
    return UserInterface::Exists() && UserInterface::Current().Focus().Selected() == &Owner();
}

void Selectable::Select() {
    UserInterface::Current().Focus().Select(Owner());
}

void Selectable::PlaySound(const std::string& sound) const {
    if (sound.empty() || !UserInterface::Exists()) return;
    if (const auto& play = UserInterface::Current().PlaySound) play(sound);
}

ControlState Selectable::FindState() const {
    if (!IsInteractable()) {
        // A control held back by a lock alone looks Normal, so a short lock does not make it flash
        // into the disabled look. Only its own flag or a group that disables it does that.
        const bool isDisabled = !isInteractable_ || CanvasGroup::Disables(Owner());
        return isDisabled ? ControlState::Disabled : ControlState::Normal;
    }
    // Sliding off while the button is held ends the pressed look, and sliding back brings it
    // again, as isPressed_ stays set.
    if (isPressed_ && isHovered_) return ControlState::Pressed;
    // Having the focus is not enough to be highlighted: the focus must also be shown at the
    // moment.
    bool isFocusSeen = IsSelected() && UserInterface::Current().Focus().IsShown();
    return isHovered_ || isFocusSeen ? ControlState::Highlighted : ControlState::Normal;
}

void Selectable::RefreshState(bool instant) {
    ControlState state = FindState();
    // Makes the call in each frame cheap, and keeps fades and triggers from starting over while
    // nothing changes.
    if (state == state_ && !instant) return;
    // Stored first, so that State() already gives the new state inside an overridden
    // DoStateTransition.
    state_ = state;
    DoStateTransition(state, instant);
}

void Selectable::DoStateTransition(ControlState state, bool instant) {
    Handle<Graphic> target = TargetGraphic ? TargetGraphic : Owner().Get<Graphic>();
    if (Transition == platform::Transition::Look) {
        // Going into Pressed is quicker than any other change, including the way back out of it.
        float seconds = instant ? 0 : state == ControlState::Pressed ? PressSeconds : HoverSeconds;
        showState(Owner(), state, seconds, true);
    } else if (Transition == platform::Transition::ColorTint && target) {
        target->CrossFade(Colors.For(state) * Colors.Multiplier, instant ? 0 : Colors.FadeDuration);
    } else if (Transition == platform::Transition::SpriteSwap) {
        ShowSprite(state);
    } else if (Transition == platform::Transition::Animation) {
        // Fires the trigger named after the state. Like the sprite swap it takes no notice of
        // instant.
        WiredCall{&Owner(), "SetTrigger", zub::ToText(state)}.Run();
    }
}

void Selectable::ShowSprite(ControlState state) {
    Handle<Graphic> target = TargetGraphic ? TargetGraphic : Owner().Get<Graphic>();
    auto* image = dynamic_cast<Image*>(target.Get());
    if (!image) return;
    // Kept before the first swap, since afterwards the image holds the sprite of another state and
    // the way back to Normal would be lost.
    if (!normalSprite_) normalSprite_ = image->Sprite();
    const SpritePtr sprites[] = {normalSprite_, Sprites.Highlighted, Sprites.Pressed, Sprites.Disabled};
    image->SetSprite(sprites[int(state)]);
}

void Selectable::OnPointerDown(PointerRecord& record) {
    if (record.Button != PointerButton::Left || !IsInteractable()) return;
    // Set before Select, so that a refresh set off by the change of focus already finds the
    // control pressed.
    isPressed_ = true;
    Select();
    RefreshState();
}

void Selectable::OnPointerUp(PointerRecord&) {
    isPressed_ = false;
    RefreshState();
}

void Selectable::OnPointerCancelled(PointerRecord&) {
    // Shown by the refresh in the next OnFrame.
    isPressed_ = false;
}

void Selectable::OnPointerEnter(PointerRecord&) {
    // Noted even while the control cannot be used, so that it is highlighted at once when it
    // becomes usable under the pointer. Only the sound depends on that.
    isHovered_ = true;
    if (IsInteractable()) PlaySound(HoverSound);
    RefreshState();
}

void Selectable::OnPointerExit(PointerRecord&) {
    isHovered_ = false;
    RefreshState();
}

void Selectable::OnSelect() {
    RefreshState();
}

void Selectable::OnDeselect() {
    RefreshState();
}

void Selectable::OnEnabled() {
    // Instant, so that it appears in its state without a fade, and is shown even when the state
    // equals the stored one.
    RefreshState(true);
}

void Selectable::OnStart() {
    if (TakesFocus && UserInterface::Exists()) Select();
}

void Selectable::OnDisabled() {
    // Otherwise it could come back pressed or hovered when it is enabled again.
    isPressed_ = isHovered_ = false;
}

void Selectable::OnFrame() {
    // Groups around it may have changed.
    RefreshState();
}

} // namespace platform
