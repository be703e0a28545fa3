/*
 * Adds to the text button an object that is switched on and off. The button keeps no flag of its
 * own: the getter asks Indicator for its state, so both methods need that handle to be set.
 */
#include "shell/widgets/TextMeshButtonWithIndicator.h"

#include "platform/core/scene/Object.h"

namespace quelt {

namespace {

using This = TextMeshButtonWithIndicator;

const zub::Member members[] = {
    platform::Required(zub::Field<&This::Indicator>("Indicator")),
    platform::Operation<&This::SetActiveIndicator>("ActiveIndicator"),
};

} // namespace

const zub::MemberTable TextMeshButtonWithIndicator::Members{"TextMeshButtonWithIndicator",
                                                            &ButtonWithTextMesh::Members, members};

bool TextMeshButtonWithIndicator::ActiveIndicator() const {
    return Indicator->IsActiveSelf();
}
void TextMeshButtonWithIndicator::SetActiveIndicator(bool isActive) {
    Indicator->SetActive(isActive);
}

} // namespace quelt
