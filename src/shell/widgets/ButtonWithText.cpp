/*
 * Gives the label its new colour at once on a state change, then hands over to StateButton, or for
 * tints fades the further graphics here. An object that is not active is left as it was.
 */
#include "shell/widgets/ButtonWithText.h"

#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ButtonWithText::text>("label"),
    Field<&ButtonWithText::textNormalColor>("textNormalColor"),
    Field<&ButtonWithText::textHighlightedColor>("textHighlightedColor"),
    Field<&ButtonWithText::textPressedColor>("textPressedColor"),
    Field<&ButtonWithText::textDisabledColor>("textDisabledColor"),
};

} // namespace

const zub::MemberTable ButtonWithText::Members{"ButtonWithText", &StateButton::Members, members};

void ButtonWithText::DoStateTransition(platform::ControlState state, bool instant) {
    if (!Owner().IsActive()) return;
    // The number of the state is the index, so the order here must stay that of ControlState.
    const platform::Color labelColors[] = {textNormalColor, textHighlightedColor, textPressedColor,
                                           textDisabledColor};
    if (text) text->SetColor(labelColors[static_cast<int>(state)] * Colors.Multiplier);
    CheckTransition();
    if (Transition != platform::Transition::ColorTint) return StateButton::DoStateTransition(state, instant);
    // The target graphic is not tinted here, yet without one the further graphics keep their tint
    // as well.
    if (!TargetGraphic) return;
    for (const auto& graphic : FollowingGraphics())
        if (graphic)
            graphic->CrossFade(Colors.For(state) * Colors.Multiplier, instant ? 0 : Colors.FadeDuration);
}

} // namespace quelt
