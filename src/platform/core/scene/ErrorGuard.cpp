/*
 * Passes errors that Guarded has caught on to the log.
 */
#include "platform/core/scene/ErrorGuard.h"

#include "foundation/Logging.h"

namespace platform {

void ReportError(std::exception_ptr error) {
    zub::LogConsole::WriteException(error);
}

} // namespace platform
