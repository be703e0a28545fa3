/*
 * Sets whether the arrow can be pressed, and the alpha of its graphics: 1 or 0.35.
 */
#include "shell/widgets/PageArrow.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"

namespace quelt {

void OfferPage(platform::Button& arrow, bool isThere) {
    constexpr float dimmed = 0.35f;
    arrow.SetInteractable(isThere);
    for (const auto& sign : arrow.Owner().OnChildren<platform::Graphic>())
        sign->SetAlpha(isThere ? 1 : dimmed);
}

} // namespace quelt
