/*
 * Shows one label out of four on a state change and hides the others, then lets StateButton do its
 * own transition and brings the further graphics into line. The normal label is the master copy of
 * the text: Text reads it, and each transition copies it to the label about to be seen.
 */
#include "shell/widgets/ButtonWithTextMesh.h"

#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

using This = ButtonWithTextMesh;

const zub::Member members[] = {
    Field<&This::textNormalState>("textNormalState"),
    Field<&This::textHighlightedState>("textHighlightedState"),
    Field<&This::textPressedState>("textPressedState"),
    Field<&This::textDisabledState>("textDisabledState"),
    Field<&This::spriteSwapAdditionalGraphics>("spriteSwapAdditionalGraphics"),
    platform::Uncopied(platform::Property<&This::Text, &This::SetText>("text")),
    platform::Operation<&This::SetText>("SetText"),
};

} // namespace

const zub::MemberTable ButtonWithTextMesh::Members{"ButtonWithTextMesh", &StateButton::Members, members};

void ButtonWithTextMesh::SetText(std::string text) {
    for (const Label& label : Labels())
        if (label) label->SetText(text);
}

void ButtonWithTextMesh::DoStateTransition(platform::ControlState state, bool instant) {
    if (!Owner().IsActive()) return;
    const std::array<Label, 4> labels = Labels();
    const Label& shown = labels[static_cast<std::size_t>(state)];
    if (shown && textNormalState) shown->SetText(textNormalState->Text());
    // All go off before the shown one goes on, since two states may share a label: in the other
    // order it would be hidden again.
    for (const Label& label : labels)
        if (label) label->Owner().SetActive(false);
    if (shown) shown->Owner().SetActive(true);

    CheckTransition();
    StateButton::DoStateTransition(state, instant);
    if (Transition == platform::Transition::SpriteSwap)
        for (const SpriteSwapAdd& image : spriteSwapAdditionalGraphics) image.Show(state);
    // For tints, further graphics that are texts take the colour of the shown label, after the
    // base class has had its turn.
    if (Transition != platform::Transition::ColorTint || !shown) return;
    for (const auto& graphic : FollowingGraphics())
        if (auto* text = dynamic_cast<platform::TextMesh*>(graphic.Get())) text->SetColor(shown->Color());
}

} // namespace quelt
