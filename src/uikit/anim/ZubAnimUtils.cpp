/*
 * Advances several routines side by side, rebuilding their list in the same order from those whose
 * Step returned true.
 */
#include "uikit/anim/ZubAnimUtils.h"

namespace quelt::ZubAnimUtils {

bool StepAnim(std::vector<zub::Routine>& routines) {
    std::vector<zub::Routine> running;
    for (zub::Routine& routine : routines)
        if (routine.Step()) running.push_back(std::move(routine));
    routines = std::move(running);
    return !routines.empty();
}

} // namespace quelt::ZubAnimUtils
