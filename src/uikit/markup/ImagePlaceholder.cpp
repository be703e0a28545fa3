/*
 * Lists the component's two handles for the member system, on top of those of Component; neither
 * is marked as required, so users must test both.
 */
#include "uikit/markup/ImagePlaceholder.h"

#include "platform/core/scene/SceneValues.h"
#include "platform/ui/Fitters.h"
#include "platform/ui/Image.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&ImagePlaceholder::target>("target"),
                               zub::Field<&ImagePlaceholder::fitter>("fitter")};

} // namespace

const zub::MemberTable ImagePlaceholder::Members{"ImagePlaceholder", &Component::Members, members};

} // namespace quelt
