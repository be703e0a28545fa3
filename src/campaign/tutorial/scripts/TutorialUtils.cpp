/*
 * Creates the script object for a tutorial number from 1 to 5 and hands it to the caller, who owns
 * it.
 */
#include "campaign/tutorial/scripts/TutorialScripts.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"

namespace quelt {

std::unique_ptr<TutorialScript> TutorialUtils::GetTutorialScriptByNumber(int number) {
    switch (number) {
    case 1:
        return std::make_unique<Tutorial1Script>();
    case 2:
        return std::make_unique<Tutorial2Script>();
    case 3:
        return std::make_unique<Tutorial3Script>();
    case 4:
        return std::make_unique<Tutorial4Script>();
    case 5:
        return std::make_unique<Tutorial5Script>();
    default:
        // Zero, negative numbers and 6 or more end here, so a caller gets an exception and no null
        // pointer.
        throw zub::OutOfRangeError(zub::Format("tutorial {0} doesn't implemented", number));
    }
}

} // namespace quelt
