/*
 * Gathers the graphics that are to follow a button's state, either the list from the scene or
 * those found around the target graphic, and reports transitions that do not fit.
 */
#include "shell/widgets/StateButton.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&StateButton::colorTransitionAdditionalGraphics>("colorTransitionAdditionalGraphics"),
    Field<&StateButton::useAllGraphicsAutomatically>("useAllGraphicsAutomatically"),
};

} // namespace

const zub::MemberTable StateButton::Members{"StateButton", &Button::Members, members};

const std::vector<platform::Handle<platform::Graphic>>& StateButton::AllGraphics() {
    // Empty means not found yet, so without a target graphic or a parent the next call searches
    // again. Once filled, the list stays as it is, even if graphics are added later.
    if (m_allGraphics.empty() && TargetGraphic)
        if (const auto around = TargetGraphic->Owner().Parent())
            m_allGraphics = around->AllInChildren<platform::Graphic>(platform::Search::All);
    return m_allGraphics;
}

void StateButton::CheckTransition() const {
    using platform::Transition;
    if (this->Transition == Transition::None || this->Transition == Transition::Animation)
        zub::ZubLogger::LogError("Transition Is Not Supported");
}

} // namespace quelt
