/*
 * Draws one plain rectangle for each entry in Places, coloured by the context's tint.
 */
#include "platform/ui/Highlight.h"

namespace platform {

const zub::MemberTable Highlight::Members{"Highlight", &Graphic::Members, {}};

void Highlight::Draw(const DrawContext& context) {
    for (Rect place : Places) context.List.DrawRectangle(place, context.Tint.Color);
}

} // namespace platform
